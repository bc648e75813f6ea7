/** The three blessings, what each gives off, and what shows at a seat. */
import { material, palette } from '../../src/Public/kit/palette.ts';
import { box, disc, glow, icon, lettering, mirrored, place, ramp, ring, shape, text } from '../kit/pen.ts';
import { rays } from '../kit/play.ts';
import { centred, each, type Sheet } from '../sheet.ts';

const { amber, gold, lacquer, wine } = palette;
const [light, deep, skin, hair] = [material.gold.light, '#9A5A0C', '#FFD9B0', '#2B1B16'];
/**
 * Shared by the ingot, the basin, the burner and the god's hat, so a change here recolours them
 * all.
 */
const gilt = ramp(light, gold, amber);

/**
 * Goes first in each of the three large pictures, as later marks cover earlier ones. Its radius of
 * 118 stays just inside their half width of 120.
 */
const halo = disc({ r: 118, fill: glow('#FFE9AE'), alpha: 0.7 });

/**
 * Drawn around its own middle, from y -16 to 17, so that it can be a picture by itself and also be
 * placed, turned and scaled over the basin.
 */
const drop = [
  shape({ d: 'M0 -16 Q12 0 11 6 A11 11 0 0 1 -11 6 Q-12 0 0 -16Z', fill: ramp('#D5F5FF', '#4DBBE3') }),
  shape({ d: 'M-6 4 Q-6 10 -1 11', stroke: '#FFFFFF', width: 2.5 }),
];

/**
 * The body comes last because its curved upper edge has to hide the lower part of the opening and
 * of the mound. The god reuses these marks at two scales.
 */
const ingot = [
  disc({ y: -8, r: 25, ry: 7, fill: deep }),
  disc({ y: -10, r: 14, ry: 12, fill: ramp('#FFF6C8', gold) }),
  shape({ d: 'M-30 -13 Q0 6 30 -13 Q28 16 0 16 Q-28 16 -30 -13Z', fill: gilt, stroke: amber, width: 1.5 }),
  shape({ d: 'M-21 -2 Q-16 7 -7 9', stroke: '#FFF6C8', width: 2.5 }),
];

/**
 * Painted from back to front: feet and handles go before the body, which covers their joints. The
 * rim is two equal discs 5 apart in y, so the amber one shows only as a lip beneath the bright
 * one. The ripples are flattened by 4.6, close to the 86 to 20 of the water, or they would not
 * seem to lie on it.
 */
const basin = [
  halo,
  shape({ d: 'M-40 72 L-54 96 Q0 110 54 96 L40 72Z', fill: ramp(deep, gold), stroke: amber }),
  mirrored(ring({ x: 92, y: 46, r: 14, stroke: amber, width: 6 })),
  shape({ d: 'M-96 10 Q-88 84 0 84 Q88 84 96 10Z', fill: gilt, stroke: amber }),
  shape({ d: 'M-80 46 Q0 76 80 46', stroke: deep, width: 2, alpha: 0.5 }),
  disc({ y: 13, r: 108, ry: 32, fill: amber }),
  disc({ y: 8, r: 108, ry: 32, fill: ramp('#FFF6C8', gold) }),
  disc({ y: 8, r: 90, ry: 23, fill: deep }),
  disc({ y: 11, r: 86, ry: 20, fill: ramp('#2FA3D0', '#A8EBFA') }),
  [66, 44].map((r) => ring({ y: 11, r, ry: r / 4.6, stroke: '#FFFFFF', alpha: 0.6 })),
  place({ y: 61 }, disc({ r: 14, fill: lacquer }), box({ x: -5, y: -5, w: 10, h: 10, r: 1, fill: light })),
  icon({ y: -34, size: 112, name: 'lotus' }),
  mirrored(place({ x: 74, y: -44, turn: 205 }, drop), place({ x: 50, y: -84, turn: 195, scale: 0.7 }, drop)),
];

/**
 * The turn pivots on y 40, below the ash, so the sticks fan out yet stay close together at the
 * foot. Upright, a stick runs from y -68 to 8; turned by 17, its foot moves only about 9 sideways,
 * still within the ash of the burner.
 */
const incense = (turn: number) =>
  place(
    { y: 40, turn },
    shape({ d: 'M0 -112 q-11 -10 0 -19 t0 -20', stroke: '#FFFFFF', width: 5, alpha: 0.7 }),
    box({ x: -3, y: -108, w: 6, h: 76, r: 3, fill: ramp(wine, lacquer) }),
    disc({ y: -108, r: 11, fill: glow('#FF9A2E') }),
    disc({ y: -108, r: 3.5, fill: '#FFF6C8' }),
  );

/**
 * Each handle is stroked twice along nearly the same path, 14 wide in amber and then 7 in gold,
 * which leaves the amber as an outline. The sticks follow the ash so that their feet stand in it,
 * and the sign comes last, on the front.
 */
const burner = [
  halo,
  mirrored(
    shape({ d: 'M34 76 Q62 84 50 106 H70 Q82 78 64 60Z', fill: ramp(gold, deep), stroke: amber }),
    shape({ d: 'M70 44 Q106 38 96 4 Q94 -10 108 -14', stroke: amber, width: 14 }),
    shape({ d: 'M70 42 Q104 36 95 4 Q93 -11 108 -15', stroke: gold, width: 7 }),
  ),
  shape({ d: 'M-13 84 L-10 110 H10 L13 84Z', fill: ramp(deep, gold), stroke: amber }),
  shape({ d: 'M-62 14 Q-104 92 0 92 Q104 92 62 14Z', fill: gilt, stroke: amber }),
  shape({ d: 'M-60 42 Q-64 60 -48 70', stroke: '#FFF6C8', width: 5, alpha: 0.8 }),
  disc({ y: 12, r: 76, ry: 17, fill: amber }),
  disc({ y: 7, r: 76, ry: 17, fill: ramp('#FFF6C8', gold) }),
  disc({ y: 7, r: 62, ry: 11, fill: ramp('#7D6650', '#D9C199') }),
  [-17, 0, 17].map(incense),
  disc({ y: 59, r: 23, fill: wine }),
  ring({ y: 59, r: 23, stroke: light }),
  lettering({ y: 58, size: 30, fill: light, words: '福' }),
];

/**
 * The order does the hiding: the face covers the inner halves of the ears, and the hat covers the
 * top of the face. The held ingot is scaled by 1.6, which puts its tips at 30 x 1.6 = 48 to either
 * side; the hands are centred on that x and painted last, so they seem to grip it. Move or scale
 * one and the other has to follow.
 */
const god = [
  halo,
  shape({ d: 'M-36 10 Q-92 30 -88 100 Q0 120 88 100 Q92 30 36 10Z', fill: ramp('#F26A4B', '#B92F1B'), stroke: wine }),
  shape({ d: 'M-86 97 Q0 116 86 97', stroke: gold, width: 7 }),
  mirrored(
    shape({ d: 'M40 -68 H72', stroke: amber, width: 6 }),
    place({ x: 90, y: -70, turn: -8 }, disc({ r: 23, ry: 15, fill: gilt }), disc({ r: 14, ry: 8, fill: lacquer })),
    disc({ x: 49, y: -18, r: 10, ry: 16, fill: '#F5BE8E' }),
  ),
  disc({ y: -22, r: 49, ry: 46, fill: ramp('#FFE8CC', skin) }),
  shape({ d: 'M-30 -78 Q-30 -112 0 -112 Q30 -112 30 -78Z', fill: ramp(lacquer, wine), stroke: gold, width: 3 }),
  shape({ d: 'M-50 -48 Q-54 -90 0 -90 Q54 -90 50 -48 Q0 -64 -50 -48Z', fill: ramp('#F26A4B', lacquer), stroke: wine }),
  shape({ d: 'M-48 -50 Q0 -66 48 -50', stroke: gold, width: 9 }),
  place({ y: -74, scale: 0.62 }, ingot),
  shape({ d: 'M-15 16 Q0 22 15 16 Q14 42 0 52 Q-14 42 -15 16Z', fill: hair }),
  shape({ d: 'M-12 1 Q0 20 12 1Z', fill: wine }),
  mirrored(
    disc({ x: 31, y: -10, r: 10, ry: 7, fill: '#FF8F7A', alpha: 0.7 }),
    shape({ d: 'M11 -24 Q20 -34 29 -24', stroke: hair, width: 4 }),
    shape({ d: 'M10 -40 Q22 -47 35 -37', stroke: hair, width: 5 }),
    shape({ d: 'M0 -7 Q22 -10 34 16 Q18 0 0 0Z', fill: hair, stroke: hair }),
  ),
  disc({ y: -12, r: 7, ry: 5, fill: '#F5B184' }),
  place({ y: 78, scale: 1.6 }, ingot),
  mirrored(shape({ d: 'M66 66 Q74 82 60 96', stroke: gold, width: 7 }), disc({ x: 48, y: 84, r: 13, fill: skin })),
];

/**
 * The triples are x, y and radius of the overlapping puffs. The tail runs to x 52, past the half
 * width of 50, and relies on the margin that `centred` leaves.
 */
const cloud = [
  [
    [-24, 6, 16],
    [0, -4, 23],
    [25, 7, 15],
  ].map(([x, y, r]) => disc({ x, y, r, fill: palette.ivory })),
  shape({ d: 'M-24 20 H26 Q44 22 52 12', stroke: palette.ivory, width: 5 }),
  shape({ d: 'M-12 8 A14 14 0 1 1 12 4 A8 8 0 1 1 2 -6', stroke: gold, width: 3 }),
];

/**
 * The keys match those of the large pictures below, so a blessing's picture and its wish share one
 * name under two prefixes.
 */
const wishes = { Xishou: '手气大开', Xianglu: '心想事成', Caishen: '财源滚滚' };

/**
 * Pictures are packed by scale, so the scales 2, 1.5 and 0.5 end on separate pages. The rays are
 * soft enough for 0.5, and `whole` holds them to their square: 600 units become 300 pixels. The
 * glow behind the hands reaches 44 where the half width is 30, which the usual margin of 32 takes
 * up. The square of 'blessings/luck' is 56 wide and turned by 45, so its corners reach at most 28
 * x 1.414, about 39.6, just inside 40.
 */
export default {
  ...each('blessings/', { Xishou: basin, Xianglu: burner, Caishen: god }, (marks) =>
    centred({ w: 240, scale: 2 }, marks),
  ),
  ...each('blessings/wish/', wishes, (words) =>
    centred({ w: 330, h: 90, scale: 1.5 }, lettering({ size: 72, spacing: 6, fill: '#FFE27A', edge: wine, words })),
  ),
  'blessings/drop': centred({ w: 36 }, drop),
  'blessings/cloud': centred({ w: 100, h: 60, scale: 1.5 }, cloud),
  'blessings/ingot': centred({ w: 64, h: 48 }, ingot),
  'blessings/rays': centred({ w: 600, scale: 0.5, whole: true }, rays({ alpha: 0.9 })),
  'blessings/spark': centred({ w: 20 }, icon({ size: 20, name: 'star' })),
  'blessings/hands': centred(
    { w: 60 },
    disc({ r: 44, fill: glow('#FFE9AE') }),
    icon({ size: 60, name: 'folded-hands' }),
  ),
  'blessings/luck': centred(
    { w: 80 },
    place(
      { turn: 45 },
      box({ x: -28, y: -28, w: 56, h: 56, r: 7, fill: gold }),
      box({ x: -25, y: -25, w: 50, h: 50, r: 5, fill: lacquer }),
    ),
    text({ size: 34, weight: 900, fill: light, words: '福' }),
  ),
} satisfies Sheet;
