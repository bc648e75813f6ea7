/** The banner over a finished hand, and the player's own account of it. Both leave the table's buttons free. */
import { bind, column, Label, node, row, Sprite, sprite } from '../../engine/index.ts';
import {
  closeButton,
  figures,
  label,
  listRow,
  note,
  PopIn,
  palette,
  titledPanel,
  turningRays,
  type,
} from '../../Public/kit/index.ts';
import { Spring } from '../../Public/table/headParts.ts';
import { WinLoseNode } from '../WinLoseNode.ts';
import { ABOVE_BANNER } from './plan.ts';

/** It leaves the neighbours' heads free. */
const [W, H] = [664, 400];

/** In the order in which they stand, each with the number of chairs that it sits after the player's own. */
const LINES = [
  ['Shang', '上家', 1],
  ['Xia', '下家', 3],
  ['Dui', '对家', 2],
  ['Zi', '自己', 0],
] as const;

/**
 * The names serve twice, for the figures made below and for the lookups at the end of resultLayer,
 * so both must change together.
 */
const SUMS = [
  ['TextBase', '底注'],
  ['TextGangFan', '刮风下雨'],
  ['TextAllFan', '总倍数'],
  ['TextWinLose', '输赢'],
] as const;

/**
 * The rays come first so that the outcome and the score lie over them.
 */
function banner() {
  const rays = turningRays({ picture: 'table/result/rays', w: 460, h: 460, opacity: 150 }, 360);
  return bind(node('Banner', { y: 124 }, [rays, sprite('ImageWinLose'), sprite('ImageScore', { y: 54 })]), Spring);
}

/**
 * Only the player's own line, with offset 0, gets the marked background; for the others the spread
 * of false adds nothing. The names of the fans wrap at 280, from -124 to 156, which keeps them
 * clear of the multiple. That ends at 204 and its factors begin at 208, so the two read as one
 * however long either grows.
 */
const line = ([key, caption, offset]: (typeof LINES)[number]) =>
  listRow(key, { w: W - 48, h: 52, ...(offset === 0 && { picture: 'ui/rowChosen' }) }, [
    note('Caption', { text: caption, x: -280 }),
    label(`Text${key}Name`, { x: -254, align: 'left' }),
    label(`Text${key}Jia`, {
      x: -124,
      align: 'left',
      size: type.small,
      wrap: 280,
      even: true,
      lineHeight: 21,
      color: palette.jade,
    }),
    figures(`Text${key}Fan`, { x: 204, align: 'right' }),
    figures(`Text${key}CT`, { x: 208, align: 'left', size: type.small, color: palette.inkSoft }),
  ]);

/**
 * Builds two parts that WinLoseNode can show separately: the banner, which springs in, and the
 * account, which pops up. The four lines hang from y = 130 and take 4 × 52 + 3 × 6 = 226, down to
 * -96, which leaves room for the sums at -134.
 */
export function resultLayer() {
  const result = new WinLoseNode();
  const account = titledPanel('Detail', { y: 72, w: W, h: H, title: '本局详情' }, [
    note('TextTitle', { y: 148 }),
    column('Lines', { y: 130, anchor: [0.5, 1], gap: 6 }, LINES.map(line)),
    row(
      'Sums',
      { y: -134, gap: 30 },
      SUMS.map(([name, text]) =>
        row(`Sum${name}`, { gap: 8 }, [note('Caption', { text }), figures(name, { size: type.button })]),
      ),
    ),
    closeButton('Close', {
      x: W / 2 - 20,
      y: H / 2 - 14,
      data: '关闭',
      sound: 'scene',
      // Runs only on a press, so it may refer to the component before bind has given it its
      // fields.
      onClick: (sender, data) => result.onClickEvent(sender, data),
    }),
  ]);
  // The layer starts hidden. Each line keeps its offset because the lines do not stand in chair
  // order: 1, 3, 2, 0. Filling them by their index instead would swap the names and results of the
  // seats.
  return bind(
    node('WinLoseNode', { order: ABOVE_BANNER, active: false, isolated: true }, [banner(), bind(account, PopIn)]),
    result,
    (at) => ({
      m_pImgBack: at('Banner'),
      outcome: at('ImageWinLose', Sprite),
      stars: at('ImageScore', Sprite),
      rays: at('Rays'),
      m_pImgEndBack: account,
      title: at('TextTitle', Label),
      base: at('TextBase', Label),
      kongs: at('TextGangFan', Label),
      total: at('TextAllFan', Label),
      gold: at('TextWinLose', Label),
      lines: LINES.map(([key, , offset]) => ({
        offset,
        node: at(key),
        name: at(`Text${key}Name`, Label),
        fanNames: at(`Text${key}Jia`, Label),
        multiple: at(`Text${key}Fan`, Label),
        factors: at(`Text${key}CT`, Label),
      })),
    }),
  );
}
