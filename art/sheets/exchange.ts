/** The goods exchange: its goods, as plain objects of no maker, and the signs of its tabs. */
import * as Goods from '../../src/base/vocabulary/goods.ts';
import { type Material, material, palette } from '../../src/Public/kit/palette.ts';
import { box, disc, icon, lettering, type Marks, piece, place, ramp, shape, text } from '../kit/pen.ts';
import { diamond, ticket } from '../kit/people.ts';
import { centred, each, type Sheet } from '../sheet.ts';

/**
 * Draws the goods, the tab signs and the closed picture of the exchange. Cards and devices come
 * from functions that take their size or colours, while the power bank, rice and oil are fixed
 * lists of marks. All of them are laid out around a middle at 0, so the export can centre each in
 * the same square of 160. Within a drawing, later marks cover earlier ones, and several joints
 * rely on that order.
 */
const { gold, jade, lacquer, sea, plum, leaf } = material;
const WHITE = '#FFFFFF';

/**
 * The tilt applies to the whole card, so the parts inside are placed as if it were upright. The
 * chip spans -60 to -32 and -30 to -6, and its two lines cross at its middle, -46 and -18. The
 * lower words at 24 are the middle of the band from 14 to 34; move them together.
 */
const creditCard = (words: string, look: Material) =>
  place(
    { turn: -8 },
    piece({ x: -72, y: -50, w: 144, h: 98, r: 14, look }),
    box({ x: -72, y: 14, w: 144, h: 20, fill: look.base, alpha: 0.45 }),
    box({ x: -60, y: -30, w: 28, h: 24, r: 5, fill: ramp(gold.light, gold.face) }),
    shape({ d: 'M-60 -18 H-32 M-46 -30 V-6', stroke: gold.base, width: 1.5 }),
    lettering({ x: 6, y: -16, size: 44, words, edge: look.base }),
    text({ x: 50, y: -8, size: 20, words: '元', fill: WHITE }),
    text({ y: 24, size: 14, words: '话费充值卡', fill: WHITE }),
  );

/** A slab with hills and a sun on its screen. */
function device(w: number, h: number, body: string, look: Material, turn: number) {
  // Half the width and height of the screen, leaving a border of 6 at the sides and 12 above and
  // below. A device of 72 by 132 gives 30 and 54, a screen of 60 by 108.
  const [x, y] = [w / 2 - 6, h / 2 - 12];
  // The sun and hills are placed as fractions of the half sizes, so they follow a screen of
  // another shape. The hills close along y, the lower edge of the screen. The small dot at -y - 6
  // sits halfway up the border of 12 above it.
  return place(
    { turn },
    box({ x: 3 - w / 2, y: 4 - h / 2, w, h, r: 13, fill: palette.ink, alpha: 0.3 }),
    box({ x: -w / 2, y: -h / 2, w, h, r: 13, fill: body }),
    box({ x: -x, y: -y, w: 2 * x, h: 2 * y, r: 3, fill: ramp(look.light, look.face) }),
    disc({ x: x * 0.35, y: -y * 0.4, r: 11, fill: gold.light }),
    shape({
      d: `M${-x} ${y} V${y * 0.4} Q${-x * 0.4} ${-y * 0.3} ${x * 0.2} ${y * 0.45} Q${x * 0.6} 0 ${x} ${y * 0.3} V${y} Z`,
      fill: look.base,
    }),
    disc({ y: -y - 6, r: 2, fill: palette.inkSoft }),
  );
}

/**
 * The cable comes first so that the body hides its start at -14, -52. Its other end, at -56, meets
 * the middle of the plug, which is drawn over it and spans -63 to -49.
 */
const powerBank = place(
  { turn: 10 },
  shape({ d: 'M-14 -52 C-14 -80 -62 -76 -58 -36 S-60 10 -56 24', stroke: palette.inkSoft, width: 5 }),
  box({ x: -63, y: 22, w: 14, h: 22, r: 4, fill: palette.ink }),
  piece({ x: -36, y: -56, w: 84, h: 122, r: 16, look: jade }),
  shape({ d: 'M12 -34 L-12 4 H4 L0 30 L24 -8 H8 Z', fill: gold.face, stroke: gold.face, width: 3 }),
  [-12, 0, 12, 24].map((x) => disc({ x, y: 46, r: 3, fill: leaf.light })),
);

/**
 * The red band is drawn after the tuft and the sack and hides the line at -46 where they meet. The
 * label's square is turned by 45 on its own; the word is a separate mark at the same height of 14
 * and so stays upright.
 */
const rice = [
  shape({ d: 'M-30 -46 L-40 -70 Q-20 -62 0 -70 Q20 -62 40 -70 L30 -46 Z', fill: palette.sand }),
  shape({
    d: 'M-28 -46 C-64 -14 -66 40 -54 62 Q0 76 54 62 C66 40 64 -14 28 -46 Z',
    fill: ramp(WHITE, palette.cream, palette.sand),
    stroke: '#B99B6B',
  }),
  box({ x: -34, y: -52, w: 68, h: 10, r: 5, fill: lacquer.face }),
  place({ y: 14, turn: 45 }, box({ x: -27, y: -27, w: 54, h: 54, r: 6, fill: lacquer.face })),
  text({ y: 14, size: 36, weight: 900, words: '米', fill: palette.ivory }),
];

/**
 * The label band is as wide as the bottle, -46 to 46, and has square corners, so it has to stay
 * where the sides are straight, between -8 and 58. It spans 4 to 52. The cap ends at -56 and
 * overlaps the neck, which begins at -58.
 */
const oil = [
  shape({ d: 'M12 -52 H36 Q46 -52 46 -40 V-16', stroke: lacquer.face, width: 8 }),
  shape({
    d: 'M-14 -58 H14 V-46 Q46 -36 46 -8 V58 Q46 72 32 72 H-32 Q-46 72 -46 58 V-8 Q-46 -36 -14 -46 Z',
    fill: ramp(gold.light, gold.face, '#F0A020'),
    stroke: gold.base,
  }),
  box({ x: -18, y: -74, w: 36, h: 18, r: 5, fill: lacquer.face }),
  shape({ d: 'M-34 -8 Q-34 -26 -18 -33', stroke: WHITE, width: 5, alpha: 0.8 }),
  box({ x: -46, y: 4, w: 92, h: 48, fill: leaf.face }),
  disc({ y: 28, r: 21, fill: palette.ivory }),
  text({ y: 28, size: 26, weight: 900, words: '油', fill: leaf.base }),
];

/**
 * The ids from the goods vocabulary become the picture names, so a changed id moves its picture.
 * In the diamond entry the large stone comes last, to lie in front of the two small ones.
 */
const goods: Record<number, Marks> = {
  [Goods.PHONECARD_20]: creditCard('20', sea),
  [Goods.PHONECARD_50]: creditCard('50', lacquer),
  [Goods.POWERBANK]: powerBank,
  [Goods.RICE]: rice,
  [Goods.OIL]: oil,
  [Goods.XIAOMI_PHONE]: device(72, 132, palette.ink, lacquer, -8),
  [Goods.IPAD_MINI2]: device(108, 136, WHITE, sea, 6),
  [Goods.IPHONE_7]: device(72, 140, gold.light, plum, 8),
  [Goods.DIAMOND_10]: [
    diamond({ x: -42, y: 26, size: 60 }),
    diamond({ x: 42, y: 26, size: 60 }),
    diamond({ size: 104 }),
  ],
};

/**
 * The keys end up in the picture names under exchange/tab/ exactly as they are spelled here,
 * capitals included.
 */
const signs = {
  PhoneCard: 'credit-card',
  DigitalProduct: 'mobile-phone',
  DailyUse: 'shopping-bags',
  History: 'scroll',
  Address: 'house',
};

/**
 * The gift is drawn after the tickets because it reaches 80 to each side, while the tickets begin
 * at 54 and tuck in behind it.
 */
export default {
  ...each('exchange/goods/', goods, (marks) => centred({ w: 160 }, marks)),
  ...each('exchange/tab/', signs, (name) => centred({ w: 36 }, icon({ size: 36, name }))),
  'exchange/closed': centred(
    { w: 280, h: 180 },
    ticket({ x: -92, y: 30, size: 76 }),
    ticket({ x: 92, y: 10, size: 76 }),
    icon({ size: 160, name: 'wrapped-gift' }),
  ),
} satisfies Sheet;
