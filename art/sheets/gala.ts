/** The charm room: an evening gala in plum and gold. */
import { material, palette } from '../../src/Public/kit/palette.ts';
import { box, disc, glow, icon, lettering, piece, place, ramp, shape } from '../kit/pen.ts';
import { rays } from '../kit/play.ts';
import { centred, each, picture, type Sheet } from '../sheet.ts';

/**
 * Draws the hall, podium, light beam, signs and lucky bag of the gala. The larger scenes are
 * composed from small pieces, with many repeating a mark by index and place moving it. Everything
 * is computed from fixed numbers, so the same drawing comes out on each run.
 */
const { gold, plum } = material;
/**
 * The arch, its lamps and the glow on the floor use the literal middle of 700, and the swags a
 * literal step of 140. A new width means changing those too.
 */
const [W, H, FLOOR] = [1400, 640, 470];
const DUSK = '#23102F';

/**
 * The index starts at 0. The results stay a nested array, which the drawing lists here accept next
 * to single marks.
 */
const many = <Mark>(count: number, draw: (i: number) => Mark) => Array.from({ length: count }, (_, i) => draw(i));

const sparkle = (x: number, y: number, scale: number) =>
  place({ x, y, scale, alpha: 0.8 }, shape({ d: 'M0 -8 Q1 -1 8 0 Q1 1 0 8 Q-1 1 -8 0 Q-1 -1 0 -8', fill: gold.light }));

/** The left one, gathered by a cord. */
const drape = [
  many(6, (i) =>
    shape({
      d: `M0 0 H${300 - i * 48} Q${280 - i * 46} 250 ${120 - i * 20} 380 Q${170 - i * 28} 460 ${176 - i * 29} 540 H0 Z`,
      fill: i % 2 ? '#5B2470' : '#74308A',
    }),
  ),
  shape({ d: 'M0 392 Q64 402 124 380', stroke: gold.face, width: 9 }),
];

/**
 * Ten swags of 140 fill the width of 1400 exactly. Each starts 50 above its own origin, which
 * stands at 50, so the cloth reaches the top edge. The knot is at the left end only; the next swag
 * supplies the one on the right.
 */
const swag = (i: number) =>
  place({ x: i * 140, y: 50 }, [
    shape({ d: 'M0 -50 V20 Q70 62 140 20 V-50 Z', fill: ramp('#3A1748', '#6A2A80') }),
    shape({ d: 'M0 20 Q70 62 140 20', stroke: gold.base, width: 4 }),
    disc({ y: 22, r: 6, fill: gold.face }),
  ]);

/**
 * Painted from back to front: wall, arch, rays, lamps, sparkles, floor, then the drapes, with the
 * swags last over their tops. The remainders scatter the sparkles without chance: number 3 lands
 * at 1761 - 1400 = 361 across and 100 + (699 - 680) = 119 down, at scale 1. They cannot go below
 * 439, so they stay above the floor at 470. The right drape is the left one mirrored, each x
 * becoming 1400 - x.
 */
const hall = [
  box({ w: W, h: H, fill: ramp(DUSK, '#4C2A68', '#6A3C8E') }),
  shape({ d: `M484 ${FLOOR} V300 A216 196 0 0 1 916 300 V${FLOOR} Z`, fill: ramp('#8A54B0', '#B066A8', '#E79A86') }),
  shape({ d: `M484 ${FLOOR} V300 A216 196 0 0 1 916 300 V${FLOOR}`, stroke: gold.base, width: 12 }),
  rays({ x: 700, y: 230, r: 230, alpha: 0.8 }),
  many(17, (i) => {
    // Sixteen equal steps of angle carry seventeen lamps along the arch, using its own radii of
    // 216 and 196. Lamp 0 is at 484, 300, lamp 8 at the crown at 700, 104, and lamp 16 at 916,
    // 300. Change the arch path and these numbers together.
    const at = { x: 700 - 216 * Math.cos((i * Math.PI) / 16), y: 300 - 196 * Math.sin((i * Math.PI) / 16) };
    return [disc({ ...at, r: 16, fill: glow(gold.face) }), disc({ ...at, r: 4.5, fill: '#FFF6D0' })];
  }),
  many(46, (i) => sparkle((i * 587) % W, 100 + ((i * 233) % 340), 0.4 + (i % 4) * 0.2)),
  box({ y: FLOOR, w: W, h: H - FLOOR, fill: ramp('#3E1F55', DUSK) }),
  box({ y: FLOOR, w: W, h: 3, fill: gold.base, alpha: 0.6 }),
  disc({ x: 700, y: 515, r: 400, ry: 70, fill: glow('#E79A86'), alpha: 0.8 }),
  drape,
  `<g transform="translate(${W} 0) scale(-1 1)">${place({}, drape)}</g>`,
  many(10, swag),
];

/** From the podium's middle. All three stand on the same floor. */
const step = (rank: number, x: number, top: number, metal: string) => [
  box({ x: x - 72, y: top, w: 144, h: 112 - top, r: 8, fill: ramp(plum.face, plum.base, '#381C50') }),
  box({ x: x - 72, y: top + 84, w: 144, h: 2, fill: metal, alpha: 0.5 }),
  piece({ x: x - 75, y: top - 4, w: 150, h: 16, r: 7, depth: 4, look: { ...gold, face: metal } }),
  lettering({ x, y: (top + 190) / 2, size: 56 - rank * 6, words: `${rank}`, fill: metal, edge: DUSK }),
];

/**
 * Every step reaches down to 112, and the base drawn last covers their feet from 104. The first
 * place comes after the other two because its slab, 75 to each side, overlaps theirs by 4. The
 * numeral follows the top: for the first, (-124 + 190) / 2 = 33 at size 50; for the third, 73 at
 * size 38.
 */
const podium = [
  step(2, -146, -76, '#E3E6F0'),
  step(3, 146, -44, '#F0A46C'),
  step(1, 0, -124, gold.face),
  piece({ x: -224, y: 104, w: 448, h: 24, r: 11, look: gold }),
];

/**
 * Keys name the doors in the picture paths; values are only the icons and can be swapped freely.
 */
const doors = {
  raise: 'sparkling-heart',
  lookup: 'magnifying-glass-tilted-left',
  log: 'scroll',
  chat: 'speech-balloon',
  table: 'rose',
};

/**
 * The beam is six shapes with the same narrow top, each 13 further in at either side of the foot,
 * from 200 wide down to 70. Their faint fills add up, so the middle is brightest and the edges
 * soft. All take their fill from the gradient defined in the same picture, so its id and the
 * reference to it must match. The glass rim is 1.5 wide, which takes the inner radius from 20 to
 * 18.5.
 */
export default {
  'gala/hall': picture({ w: W, h: H, scale: 1.4, whole: true }, hall),
  'gala/podium': centred({ w: 452, h: 264 }, podium),
  'gala/beam': picture(
    { w: 200, h: 560, scale: 0.5, whole: true },
    many(6, (i) => shape({ d: `M96 0 H104 L${200 - i * 13} 560 H${i * 13} Z`, fill: 'url(#beam)' })),
    '<linearGradient id="beam" x2="0" y2="1"><stop stop-color="#FFE9AE" stop-opacity=".08"/><stop offset="1" stop-color="#FFE9AE" stop-opacity="0"/></linearGradient>',
  ),
  'gala/crown': centred({ w: 72 }, icon({ size: 72, name: 'crown' })),
  'gala/glass': picture(
    { w: 44, slice: 21 },
    box({ w: 44, h: 44, r: 20, fill: gold.base }),
    box({ x: 1.5, y: 1.5, w: 41, h: 41, r: 18.5, fill: DUSK }),
  ),
  ...each('gala/door/', doors, (name) => centred({ w: 68 }, icon({ size: 66, name }))),
  'textures/lobby/friend/qiangweisai_icon_fudai': centred(
    { w: 68 },
    shape({
      d: 'M-9 -16 L-17 -31 Q0 -25 17 -31 L9 -16 Z',
      fill: material.lacquer.light,
      stroke: material.lacquer.light,
    }),
    shape({ d: 'M-9 -18 Q-34 0 -29 19 Q-25 32 0 32 Q25 32 29 19 Q34 0 9 -18 Z', fill: ramp('#F2603F', palette.wine) }),
    shape({ d: 'M-11 -17 H11', stroke: gold.face, width: 5 }),
    lettering({ y: 10, size: 27, words: '福', fill: gold.face }),
  ),
} satisfies Sheet;
