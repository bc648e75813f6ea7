/** The eight presents, each dearer than the one before, and the empty box. */
import { material, palette } from '../../src/Public/kit/palette.ts';
import { box, disc, glow, icon, type Marks, place, ramp, ring, shape } from '../kit/pen.ts';
import { centred, type Sheet } from '../sheet.ts';

/**
 * Light must come first: the pair is spread into ramp in that order, and band picks its two tones
 * by index.
 */
type Tones = [light: string, dark: string];
const sapphire: Tones = ['#8CCBFF', '#1850C4'];
const jadeite: Tones = ['#8FF0B8', '#0E8A52'];
const agate: Tones = ['#FF9A80', '#B3122A'];
const silver: Tones = ['#F4F8FB', '#8494A6'];
const gold: Tones = ['#FFE680', '#D08412'];

/**
 * Setting, stone and glint, each painted over the one before. With r = 10 the setting is a disc of
 * 12.2 that shows as a rim of 2.2, and the glint sits 3 to the left and 4.2 above the centre.
 * Callers allowing for space must count the setting, not just r.
 */
const stone = (x: number, y: number, r: number, tones: Tones, setting = gold) => [
  disc({ x, y, r: r * 1.22, fill: ramp(...setting) }),
  disc({ x, y, r, fill: ramp(...tones) }),
  disc({ x: x - r * 0.3, y: y - r * 0.42, r: r * 0.34, ry: r * 0.2, fill: '#FFFFFF', alpha: 0.8 }),
];

/**
 * Lays small stones on a circle of radius reach whose centre is at x 0 and the given y. A count of
 * 0 yields an empty array.
 */
const brilliants = (count: number, y: number, reach: number) =>
  Array.from({ length: count }, (_, i) => {
    // Dividing by count and not by count - 1 keeps the last stone from landing on the first: with
    // 12 stones the step is 30 degrees and the last is at 330.
    const angle = (i / count) * 2 * Math.PI;
    // Since y grows downwards, the stones run clockwise from the right: for brilliants(12, 0,
    // 20.5) the stone with i = 3 is at the bottom, at (0, 20.5).
    return stone(Math.cos(angle) * reach, y + Math.sin(angle) * reach, 3.4, ['#FFFFFF', '#A9DDF5'], silver);
  });

/**
 * The dark ring is 2 wider and 1 lower than the bright one over it. The two outlines meet at the
 * top, while at the bottom 2 of the dark ring shows, which gives the metal its thickness. The
 * order must stay dark, then bright.
 */
const band = (metal: Tones, width: number) => [
  ring({ y: 14, r: 21, stroke: metal[1], width: width + 2 }),
  ring({ y: 13, r: 21, stroke: ramp(metal[0], metal[0], metal[1]), width }),
];

/**
 * Takes the first count places from a fixed list, so a dearer present keeps the sparks of a
 * cheaper one and adds to them. The list holds four; a larger count still gives four.
 */
const sparks = (count: number) =>
  [
    [30, -28, 1],
    [-31, -16, 0.7],
    [33, 20, 0.6],
    [-29, 27, 0.8],
  ]
    .slice(0, count)
    .map(([x, y, scale]) =>
      place({ x, y, scale }, shape({ d: 'M0 -9Q1 -1 9 0Q1 1 0 9Q-1 1 -9 0Q-1 -1 0 -9Z', fill: '#FFB300' })),
    );

/**
 * A flat drawing of its own, not the ingot from the lobby kit. The pale top shares the edge at y
 * -4 with the front, so both must be changed together.
 */
const ingot = (x: number, y: number) =>
  place(
    { x, y },
    shape({ d: 'M-19 10 L-14 -4 H14 L19 10 Z', fill: ramp('#FFD24D', '#D08412'), stroke: palette.amber, width: 1.5 }),
    shape({ d: 'M-14 -4 L-10 -11 H10 L14 -4 Z', fill: '#FFF0B0', stroke: palette.amber, width: 1.5 }),
  );

/**
 * Behind the last three presents. It must be the first mark in each, since the glow would
 * otherwise tint the present itself.
 */
const halo = disc({ r: 42, fill: glow('#FFC93C') });

/**
 * The position in this array becomes the number in the path, so inserting or reordering entries
 * would give existing numbers other pictures. Stones are set last to hide joins: the flower's
 * petals begin 8 from the middle, and the stone's setting of 12.2 covers their ends. On the watch
 * the brilliants at 20.5 fit between the dial of 16.5 and the case of 25.
 */
const presents: Marks[] = [
  place({ scale: 0.85 }, band(silver, 5), stone(0, -13, 10, sapphire, silver)),
  [ingot(-19, 16), ingot(19, 16), ingot(0, -5)],
  [
    shape({ d: 'M-31 27 L30 -26', stroke: palette.amber, width: 3 }),
    [0, 60, 120, 180, 240, 300].map((turn) =>
      place({ turn }, shape({ d: 'M0 -8 Q13 -20 0 -32 Q-13 -20 0 -8', fill: ramp(...jadeite), stroke: '#E0A526' })),
    ),
    stone(0, 0, 10, jadeite),
  ],
  [band(silver, 6), brilliants(10, -15, 16), stone(0, -15, 11, jadeite, silver), sparks(1)],
  [band(gold, 9), stone(-19, -5, 4, agate), stone(19, -5, 4, agate), stone(0, -15, 15, agate), sparks(2)],
  [
    halo,
    box({ x: -13, y: -38, w: 26, h: 76, r: 7, fill: ramp(gold[1], gold[0], gold[1]) }),
    [-32, -26, 26, 32].map((y) => shape({ d: `M-12 ${y} H12`, stroke: '#A8650A', width: 1 })),
    box({ x: 23, y: -4, w: 7, h: 8, r: 2, fill: gold[1] }),
    disc({ r: 25, fill: ramp(gold[0], '#B8700C') }),
    brilliants(12, 0, 20.5),
    disc({ r: 16.5, fill: ramp('#17806C', '#062F2E') }),
    shape({ d: 'M-7 -6 L0 0 L9 -9', stroke: gold[0], width: 2.4 }),
    sparks(2),
  ],
  [halo, band(gold, 10), brilliants(14, -13, 21), stone(0, -13, 15, agate), sparks(3)],
  [
    halo,
    disc({ y: -2, r: 26, ry: 24, fill: ramp('#E2394A', '#8E1024') }),
    shape({ d: 'M-28 24 L-36 -14 L-16 4 L0 -26 L16 4 L36 -14 L28 24 Z', fill: ramp(...gold), stroke: '#B8700C' }),
    box({ x: -31, y: 19, w: 62, h: 13, r: 5, fill: ramp(...gold) }),
    [-22, -11, 0, 11, 22].map((x, i) => stone(x, 25.5, 3.4, i % 2 ? sapphire : jadeite)),
    [stone(0, 5, 7.5, agate), stone(-35, -16, 4, sapphire), stone(35, -16, 4, sapphire), stone(0, -29, 5.5, agate)],
    sparks(4),
  ],
];

/**
 * The frame reaches 40 from the middle on each side, and the farthest spark ends at 30 + 9 = 39.
 * For the empty box, the faded icon lies under a jade disc whose white cross is centred on the
 * same point, (22, 22).
 */
export default {
  ...Object.fromEntries(presents.map((marks, id) => [`textures/lobby/friend/${id}`, centred({ w: 80 }, marks)])),
  'textures/lobby/friend/hdnoliwu': centred(
    { w: 80 },
    place({ alpha: 0.35 }, icon({ size: 62, name: 'wrapped-gift' })),
    disc({ x: 22, y: 22, r: 13, fill: material.jade.face }),
    shape({ d: 'M16 22 H28 M22 16 V28', stroke: '#FFFFFF', width: 3.5 }),
  ),
} satisfies Sheet;
