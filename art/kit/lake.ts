/** The lake at dusk, behind the log-on, the lobby and the rooms. */
import { palette } from '../../src/Public/kit/palette.ts';
import { box, disc, type Given, glow, place, ramp, shape } from './pen.ts';

/**
 * The horizon, as a y in the 640-high scene. Mountains, sky, water, mirror image, ripples and sun
 * path are all measured from it, but the pagoda and the boats have heights of their own and must
 * be moved by hand.
 */
const waterLine = 462;

/** Steep round mountains, each given as [middle, width, height]. */
const peaks = (fill: string, list: number[][]) =>
  list.map(([x, w, h]) => {
    // Turns shares of a mountain into a point: `across` in widths from its middle, `up` in heights
    // above the water. The feet lie at 0.75 to either side, so [330, 220, 70] stands from 165 to
    // 495 with its summit at y 392.
    const at = (across: number, up: number) => `${x + across * w} ${waterLine - up * h}`;
    const d = `M${at(-0.75, 0)} C${at(-0.4, 0.08)} ${at(-0.38, 0.42)} ${at(-0.26, 0.58)} C${at(-0.18, 0.7)} ${at(-0.17, 1)} ${at(0, 1)}
      C${at(0.15, 1)} ${at(0.15, 0.76)} ${at(0.24, 0.68)} C${at(0.42, 0.54)} ${at(0.36, 0.1)} ${at(0.75, 0)} Z`;
    return shape({ d, fill });
  });

const far = [
  [40, 200, 210],
  [190, 170, 150],
  [610, 150, 130],
  [730, 190, 200],
  [880, 170, 150],
  [1040, 210, 240],
  [1200, 170, 170],
  [1350, 220, 230],
];
const middle = [
  [-10, 220, 150],
  [120, 170, 180],
  [330, 220, 70],
  [670, 190, 96],
  [810, 170, 128],
  [970, 220, 88],
  [1140, 190, 164],
  [1290, 200, 116],
];
/**
 * The hill at 256 rises to y 400 and is painted after the pagoda, whose walls end at 408, so it
 * hides the foot. Move the two together.
 */
const near = [
  [30, 300, 76],
  [256, 230, 62],
  [900, 300, 30],
  [1080, 260, 54],
  [1250, 240, 72],
  [1400, 240, 128],
];

/** `x`, `y` is the left end of its flat underside; it is 150 wide. */
export const cloud = ({ x = 0, y = 0, scale = 1 }: Given) =>
  place(
    { x, y, scale },
    shape({
      d: 'M0 0 H150 A16 16 0 0 0 134 -18 H118 A30 30 0 0 0 62 -26 A22 22 0 0 0 30 -16 H14 A14 14 0 0 0 0 0 Z',
      fill: ramp('#FFF9EC66', '#FFF9EC14'),
    }),
  );

function pagoda({ x, y }: Given) {
  const fill = '#124F49';
  // Each floor is smaller than the one below, so it also climbs less: the lifts are 0, 31.4 and
  // 59.6 at scales 1, 0.85 and 0.7.
  const floor = (i: number) =>
    place(
      { y: -i * 33 + i * i * 1.6, scale: 1 - i * 0.15 },
      box({ x: -21, y: -32, w: 42, h: 34, fill }),
      shape({ d: 'M-42 -33 Q-24 -28 -10 -48 H10 Q24 -28 42 -33 Q36 -23 20 -24 H-20 Q-36 -23 -42 -33 Z', fill }),
      disc({ y: -13, r: 26, fill: glow('#FFC061'), alpha: 0.35 }),
      [-13, -3, 7].map((left) => box({ x: left, y: -19, w: 6, h: 11, r: 2, fill: '#FFD98A' })),
    );
  // The mast comes first, so that the top roof covers its lower end; the floors follow from the
  // ground up, each overlapping the roof beneath it.
  return place({ x, y }, box({ x: -1.2, y: -112, w: 2.4, h: 26, fill }), [0, 1, 2].map(floor));
}

const boat = ({ x, y, scale }: Given) =>
  place(
    { x, y, scale },
    disc({ y: 12, r: 44, ry: 4, fill: palette.jadeDeep, alpha: 0.25 }),
    shape({ d: 'M-44 -4 Q0 6 46 -7 Q36 10 0 10 Q-32 10 -44 -4 Z M-20 2 C-20 -20 16 -20 16 2 Z', fill: '#124F49' }),
    disc({ x: 29, y: -12, r: 18, fill: glow('#FFC061'), alpha: 0.7 }),
    disc({ x: 29, y: -12, r: 3.4, ry: 4.2, fill: '#FFE2A0' }),
  );

const bird = ([x, y, scale]: number[]) =>
  place(
    { x, y, scale },
    shape({ d: 'M-12 -3 Q-5 -7 0 1 Q5 -8 13 -5 Q5 -4 0 4 Q-5 -3 -12 -3 Z', fill: '#14564E', alpha: 0.7 }),
  );

/** Spreads things evenly without a pattern that the eye would find. */
const scattered = (i: number, over: number) => ((i * over) % 1) ** 1.1;

const stars = () =>
  Array.from({ length: 56 }, (_, i) => {
    // Squaring `i` here but not for `x` keeps the two from running in step. The result stays below
    // 170, so the alpha fades from 0.6 to about 0.07 and can't turn negative.
    const y = scattered(i * i, 0.4142) * 170;
    return disc({
      x: scattered(i, 0.618) * 1400,
      y,
      r: 0.9 + (i % 3) * 0.4,
      fill: palette.ivory,
      alpha: 0.6 - y / 320,
    });
  });

const ripples = () =>
  Array.from({ length: 34 }, (_, i) => {
    // Distance below the horizon stands for nearness: the further down, the longer and thicker the
    // stroke. At 100 it is 64 to 94 long and about 2.5 thick.
    const down = scattered(i * i, 0.4142) * 170;
    const d = `M${scattered(i, 0.618) * 1400} ${waterLine + 8 + down} h${24 + down * 0.4 + (i % 4) * 10}`;
    return shape({ d, stroke: '#DDF5DC', width: 1.6 + down / 110, alpha: 0.2 });
  });

/** A soft sheen, for panels often hide the sun itself, and hard strokes would then look stray. */
const sunPath = (x: number) => [
  disc({ x, y: waterLine + 34, r: 210, ry: 70, fill: glow('#FFEDB8'), alpha: 0.5 }),
  Array.from({ length: 12 }, (_, i) =>
    disc({
      x: x + (scattered(i * i, 0.4142) - 0.45) * 90,
      y: waterLine + 7 + i * 6 + i * i * 0.25,
      r: 130 - i * 6,
      ry: 2 + i * 0.12,
      fill: glow('#FFF6DA'),
      alpha: 0.7 - i * 0.05,
    }),
  ),
];

/** 1400 x 640; what matters lies in the middle 960. */
export function lakeScene() {
  const sun = 450;
  // Kept as one piece because it is painted twice, upright and as its own reflection.
  const land = place(
    {},
    peaks(ramp('#6DB79C', '#D9E2B0'), far),
    peaks(ramp('#348F7C', '#97CBA4'), middle),
    pagoda({ x: 262, y: 406 }),
    peaks(ramp('#17635A', '#2C8672'), near),
  );
  // Later marks cover earlier ones, so the reflection has to follow the water. It maps y to 693 -
  // y / 2, which leaves 462 in place and puts a summit at 222 down at 582, half as deep as it is
  // high.
  return place(
    {},
    box({ w: 1400, h: waterLine, fill: ramp('#0A4544', '#146660', '#3E9C89', '#C9D9A2', '#FFE3A6') }),
    stars(),
    disc({ x: sun, y: 310, r: 380, fill: glow('#FFEDB8'), alpha: 0.6 }),
    disc({ x: sun, y: 276, r: 196, fill: '#FFF6DA', alpha: 0.13 }),
    disc({ x: sun, y: 276, r: 168, fill: ramp('#FFF8E0', '#FFD88F'), alpha: 0.92 }),
    [
      [640, 236, 1],
      [672, 252, 0.75],
      [618, 262, 0.6],
    ].map(bird),
    land,
    box({ y: waterLine, w: 1400, h: 640 - waterLine, fill: ramp('#A5D2A8', '#3E9C89', '#17685E') }),
    `<g transform="translate(0 ${waterLine * 1.5}) scale(1 -0.5)" opacity="0.3">${land}</g>`,
    box({ y: waterLine - 1, w: 1400, h: 2, fill: '#F3EDC0', alpha: 0.5 }),
    ripples(),
    sunPath(sun),
    boat({ x: 668, y: 486, scale: 0.7 }),
    boat({ x: 1222, y: 506, scale: 1 }),
  );
}
