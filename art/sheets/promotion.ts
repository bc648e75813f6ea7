/** The referral promotion's banner and chests, and the marks of its and the activities' empty pages. */
import { type Material, material, palette } from '../../src/Public/kit/palette.ts';
import { confetti, litField } from '../kit/festive.ts';
import { friendsAtTable } from '../kit/lobby.ts';
import { pandaHead } from '../kit/panda.ts';
import { box, disc, icon, lettering, piece, place, ramp, shape, text } from '../kit/pen.ts';
import { centred, picture, type Sheet } from '../sheet.ts';

/**
 * The chests take two of these looks at a time, one for the wood and one for the metal: stone with
 * IRON, lacquer with gold.
 */
const { gold, jade, lacquer, stone } = material;
/**
 * Built on stone so that it is a complete look for the chest helpers. Light, face and base must
 * follow the spread to replace stone's own.
 */
const IRON = { ...stone, light: '#F1ECE1', face: '#9C927E', base: '#7A705E' };

/**
 * Two straps that mirror each other, from -38 to -26 and from 26 to 38. The columns are fixed here
 * while callers give the height, so the straps of the lid line up with those of the trunk.
 */
const bands = (y: number, h: number, metal: Material) =>
  [-38, 26].map((x) => box({ x, y, w: 12, h, r: 3, fill: ramp(metal.light, metal.face) }));

/**
 * Shared by the closed and the opened chest, so the lower half stays put when one picture replaces
 * the other. The wood runs from y -2 to 44 and the straps end at 42, a little above its foot.
 */
const trunk = (wood: Material, metal: Material) => [
  piece({ x: -48, y: -2, w: 96, h: 46, r: 9, look: wood }),
  bands(-2, 44, metal),
];

/**
 * The lid meets the trunk at y -2, and its straps end at -1. The two bars come last because they
 * cover that join: the base tone spans -6 to 6 and the face -8 to 2, which leaves 4 of the darker
 * tone as a lower edge.
 */
const closedChest = (wood: Material, metal: Material) => [
  trunk(wood, metal),
  shape({ d: 'M-50 -2 V-18 Q-50 -42 -24 -42 H24 Q50 -42 50 -18 V-2 Z', fill: ramp(wood.light, wood.face) }),
  bands(-41, 40, metal),
  box({ x: -53, y: -6, w: 106, h: 12, r: 5, fill: metal.base }),
  box({ x: -53, y: -8, w: 106, h: 10, r: 5, fill: metal.face }),
];

/**
 * The locked and ready chests are one drawing in other materials, with the lock or the clasp added
 * on top. The opened chest reverses the order: the lid and its dark lining come before the trunk
 * so that they stand behind it, then the gold rim from y -14 to 4 and the dark opening within it,
 * from -11 to -1. In the banner the confetti starts at x 580 and is 240 wide, ending at 820 of
 * 830, and the panel at 304 is painted over its first 14.
 */
export default {
  'promotion/banner': picture(
    { w: 830, h: 104 },
    piece({ w: 830, h: 104, r: 24, look: { ...lacquer, face: ramp('#EE6644', '#C93A24') } }),
    place({ x: 580 }, confetti({ w: 240, h: 98, count: 12 })),
    box({ x: 304, y: 12, w: 290, h: 74, r: 18, fill: palette.wine, alpha: 0.55 }),
    pandaHead({ x: 72, y: 44, size: 116, turn: -8 }),
  ),
  'promotion/offer': picture(
    { w: 340, h: 330, scale: 1.5 },
    litField({ w: 340, h: 330, r: 24, y: 130 }, jade),
    lettering({ x: 170, y: 256, size: 40, words: '免费领月会员', fill: palette.gold, edge: jade.base }),
    text({ x: 170, y: 300, size: 18, words: '绑定好友的推广码，两个人都有奖', fill: palette.ivory }),
  ),
  'promotion/chest/locked': centred(
    { w: 112, h: 104 },
    closedChest(stone, IRON),
    icon({ y: 2, size: 46, name: 'locked' }),
  ),
  'promotion/chest/ready': centred(
    { w: 112, h: 104 },
    closedChest(lacquer, gold),
    piece({ x: -12, y: -16, w: 24, h: 30, r: 8, look: gold, depth: 3 }),
    disc({ y: -3, r: 4, fill: gold.ink }),
    icon({ x: 46, y: -38, size: 34, name: 'sparkles' }),
  ),
  'promotion/chest/opened': centred(
    { w: 112, h: 104 },
    shape({
      d: 'M-44 -8 L-50 -40 Q-50 -50 -38 -50 H38 Q50 -50 50 -40 L44 -8 Z',
      fill: lacquer.face,
      stroke: gold.face,
      width: 5,
    }),
    shape({ d: 'M-36 -12 L-40 -41 H40 L36 -12 Z', fill: lacquer.base }),
    trunk(lacquer, gold),
    box({ x: -50, y: -14, w: 100, h: 18, r: 7, fill: gold.face }),
    box({ x: -43, y: -11, w: 86, h: 10, r: 5, fill: '#5A160E' }),
  ),
  'promotion/nobody': centred({ w: 200, h: 170 }, place({ alpha: 0.6, scale: 1.1 }, friendsAtTable())),
  'promotion/quiet': centred(
    { w: 200, h: 170 },
    pandaHead({ size: 160, turn: -10 }),
    icon({ x: 92, y: -52, size: 56, name: 'zzz' }),
  ),
} satisfies Sheet;
