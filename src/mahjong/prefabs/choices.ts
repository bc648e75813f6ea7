/** What stands above the player's own hand: claims, declarations, and the tiles that would win. */
import { bind, Label, Layout, node, row, Sprite, sprite, times } from '../../engine/index.ts';
import {
  button,
  figures,
  kinds,
  label,
  lettering,
  PopIn,
  type Press,
  palette,
  patch,
  type,
} from '../../Public/kit/index.ts';
import type { Kind } from '../../Public/kit/palette.ts';
import { ButtonBar } from '../../Public/table/ButtonBar.ts';
import { ActionNode } from '../ActionNode.ts';
import { MAX_JIAO_CNT } from '../common/GameData.ts';
import { HuTips, MahHuTipNode } from '../HuTips.ts';
import type { Declaration, PlayerActions } from '../PlayerActions.ts';
import { TileRow } from '../TileRow.ts';
import { BUTTON_Y } from './plan.ts';
import { withTiles } from './tiles.ts';

const KEY_HEIGHT = 64;
const MELD_KEY_WIDTH = 188;
const KONG_COLUMNS = 3;
/**
 * Anchored at its right end, so that keys which come and go move the left end only. With BUTTON_Y
 * at -170 the line lies at -158.
 */
const line = {
  // Kongs pile up beside the round buttons.
  x: 430,
  // Above the marks on the player's own tiles.
  y: BUTTON_Y + 12,
  h: KEY_HEIGHT,
  anchor: [1, 0.5],
  gap: 8,
  edge: 'bottom right',
  isolated: true,
} as const;

const word = (text: string, kind: Kind, x = 0) =>
  lettering('Word', { text, x, y: 6, size: 44, color: kinds[kind].ink });

/**
 * The component is made before the tree because the keys' handler needs it; bind gives it its
 * fields afterwards. One handler serves every key and tells them apart by their data.
 */
export function claimPanel(actions: PlayerActions) {
  const panel = new ActionNode();
  const press: Press = { sound: 'scene', onClick: (sender, data) => panel.OnClickEvent(sender, data) };
  // The data is also the word on the key, so changing the caption changes what OnClickEvent
  // receives.
  const key = (name: string, data: string, kind: Kind) =>
    button(name, { kind, w: 88, h: KEY_HEIGHT, data, ...press }, [word(data, kind)]);
  // Centres the tiles around x = 26 at 28 apart: three stand at -2, 26 and 54, four at -16, 12, 40
  // and 68. The word takes only the first character of the data, so "杠2" reads "杠" while the
  // handler still gets the number.
  const meldKey = (name: string, data: string, count: number, y = 0) => {
    const tiles = times(count, (i) => sprite(`Tile${i}`, { x: 26 + (i - (count - 1) / 2) * 28, y: 5, w: 28, h: 42 }));
    const props = { kind: 'secondary', y, w: MELD_KEY_WIDTH, h: KEY_HEIGHT, data, ...press } as const;
    return withTiles(button(name, props, [word(data[0], 'secondary', -60), tiles]), tiles);
  };
  // The first key lies on the line and the others above it, at 64 and 128. Their step equals their
  // height, so they touch without overlapping.
  const kongs = times(KONG_COLUMNS, (k) => meldKey(`ButtonGang${k}`, `杠${k}`, 4, k * KEY_HEIGHT));
  // The kongs sit in a node as wide as one key, so the row counts the whole stack as a single
  // place.
  const tree = row('ActionNode', { ...line, active: false }, [
    node('Kongs', { w: MELD_KEY_WIDTH }, kongs),
    meldKey('ButtonPeng', '碰', 3),
    key('ButtonHu', '胡', 'primary'),
    key('ButtonCancel', '过', 'plain'),
  ]);
  // The kong rows keep the order in which they were made, so the index in m_pBtnGang is the number
  // in the key's data.
  return bind(bind(tree, PopIn), panel, (at) => ({
    send: (action, tile) => actions.ActionCommon(action, tile),
    m_pBtnPeng: at('ButtonPeng', TileRow),
    m_pBtnGang: kongs.map((kong) => kong.need(TileRow)),
    kongColumn: at('Kongs'),
    m_pBtnHu: at('ButtonHu'),
  }));
}

/** With what each multiplies a win by. */
const DECLARATIONS: [name: string, data: Declaration, kind: Kind, factor?: number][] = [
  ['ButtonBaoJiao', '报叫', 'secondary'],
  ['ButtonChangGe', '唱歌', 'secondary', 2],
  ['ButtonTiaoWu', '跳舞', 'primary', 4],
  ['ButtonQuXiao', '取消', 'plain'],
];

/**
 * All keys start hidden. Each hands its own word to declare, the same that it shows. Only 唱歌 and
 * 跳舞 carry a factor, ×2 and ×4; the test against undefined leaves the badge off the other two.
 */
export function declarationPanel(actions: PlayerActions) {
  const keys = DECLARATIONS.map(([name, data, kind, factor]) =>
    button(
      name,
      { kind, w: 124, h: KEY_HEIGHT, data, sound: 'scene', onClick: () => actions.declare(data), active: false },
      [
        lettering('Word', { text: data, y: 6, size: 38, color: kinds[kind].ink }),
        factor !== undefined &&
          figures('Factor', { text: `×${factor}`, x: 44, y: 36, color: palette.ivory, rim: palette.lacquer }),
      ],
    ),
  );
  return bind(row('TingNode', line, keys), ButtonBar);
}

/**
 * The fan stands in gold above the count of tiles in ivory, both to the right of the picture.
 */
const winningTile = (i: number) =>
  bind(
    node(`${i}`, { w: 82, h: 56 }, [
      sprite('ImageMah', { x: -23, w: 36, h: 54 }),
      label('TextNumberFan', { x: -1, y: 13, align: 'left', size: type.small, color: palette.gold }),
      label('TextNumberZhang', { x: -1, y: -12, align: 'left', size: type.small, color: palette.ivory }),
    ]),
    MahHuTipNode,
    (at) => ({
      m_pImgMah: at('ImageMah', Sprite),
      m_pTextFan: at('TextNumberFan', Label),
      m_pTextCount: at('TextNumberZhang', Label),
    }),
  );

/** "HuTips/Strip". The strip is as long as what it holds, and steps up over the claims. */
export function hintStrip() {
  // All places are made once, up to the largest number of waits, and HuTips gets them in the order
  // in which they stand.
  const tips = times(MAX_JIAO_CNT, winningTile);
  const strip = patch('Strip', { h: 72, color: palette.night, active: false }, [
    sprite('ImageHu', { picture: 'mahjong/call/hu', w: 56, h: 56 }),
    tips,
  ]);
  // The strip is given no width of its own; the layout derives it from the children, with 14 of
  // padding and 6 between them.
  strip.addComponent(Layout, { kind: 'row', gap: 6, padding: 14 });
  bind(strip, HuTips, { tips: tips.map((tip) => tip.need(MahHuTipNode)) });
  // Only the strip inside starts hidden. The holder stays active and keeps the place at y = -170 +
  // 25 = -145.
  return node('HuTips', { y: BUTTON_Y + 25, edge: 'bottom', order: 11, isolated: true }, [strip]);
}
