/** The choice of mallet, and auto-hit's button, badge and explanation. */
import { bind, Figures, node, Sprite, sprite } from '../../engine/index.ts';
import {
  chip,
  glassPill,
  label,
  type Press,
  palette,
  panel,
  pill,
  roundButton,
  smallButton,
  tally,
} from '../../Public/kit/index.ts';
import { AimClock } from '../../Public/table/AimClock.ts';
import { malletPicture } from '../effects.ts';

/**
 * Builds the mallet picker, the auto-hit corner and the explanation of auto-hit as separate trees.
 * The caller's `press` is spread into each button, so one handler serves them all and tells them
 * apart by `data`. The badge is the only part bound to a component here; the code that uses the
 * rest has to find its nodes by name.
 */
export const malletChoice = (press: Press) =>
  node('Mallets', { x: -28, y: -278, edge: 'bottom', isolated: true }, [
    pill('Rim', { w: 80, h: 80, y: 12, scale: 1.2, color: palette.gold }),
    pill('Disc', { w: 80, h: 80, y: 12, scale: 1.06, color: palette.ivory }),
    sprite('ImageHammer', { picture: malletPicture(1), y: 16, scale: 0.62, angle: 28 }),
    glassPill('Price', { y: -23, w: 112, h: 32 }, [
      sprite('Coin', { picture: 'ui/coin', x: -39, w: 22, h: 22 }),
      tally('TextFontHammer', { x: 11, length: 6, size: 22, color: palette.gold }),
    ]),
    roundButton('Button_lefft', { mark: 'minus', x: -96, data: 'left', ...press }),
    roundButton('Button_right', { mark: 'plus', x: 96, data: 'right', ...press }),
  ]);

/**
 * Starts hidden. The sector fill lets `AimClock` show the ring in part, with the figures on top of
 * it.
 */
function autoHitBadge() {
  const tree = node('ZdzNode', { y: 2, active: false }, [
    pill('Face', { w: 78, h: 78, color: palette.night }),
    sprite('aim_clock', { picture: 'zodiac/clock', fillMode: 'sector' }),
    tally('aim_clock_label', { length: 5, size: 26, color: palette.ivory }),
    chip('Badge', { text: '自动中', y: -48, scale: 0.9 }),
  ]);
  return bind(tree, AimClock, (at) => ({
    ring: at('aim_clock', Sprite),
    aim_clock_label: at('aim_clock_label', Figures),
  }));
}

/**
 * The badge comes after the button and is wider, 78 against 64, so it covers the button while it
 * is active.
 */
export const autoHitCorner = (press: Press) =>
  node('AutoHit', { x: 432, y: -160, edge: 'bottom right', order: 10, isolated: true }, [
    roundButton('ZdBtn', { icon: 'zodiac/icon/robot', size: 64, data: 'zd', ...press }),
    chip('Name', { text: '自动', look: 'jade', y: -46, scale: 0.9 }),
    autoHitBadge(),
  ]);

/**
 * Hidden until it is activated. Its order of 50 puts it above the corner's 10 where both share a
 * parent.
 */
export const autoHitExplanation = (press: Press) =>
  panel('ZiDongDes', { x: 214, y: -130, w: 340, h: 180, edge: 'bottom right', order: 50, active: false }, [
    label('Text', { text: '正在自动敲打选中的动物，\n手动敲打任意动物即可取消。', y: 38, lineHeight: 32 }),
    smallButton('kickDes', { text: '知道了', y: -34, w: 128, data: 'kickDes', isExit: true, ...press }),
  ]);
