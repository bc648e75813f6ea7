/** Furniture: lanterns, the lobby's shelf, the felt table. */
import { palette } from '../../src/Public/kit/palette.ts';
import { box, disc, type Given, glow, place, ramp, ring, shape } from './pen.ts';

/**
 * Units from top to bottom of a scene. The shelf, unless told otherwise, takes what is left below
 * its own `y`: 640 − 564 = 76.
 */
const height = 640;

/** A paper lantern on a cord from `y`. */
export const lantern = ({ x = 0, y = 0, scale = 1, cord = 40 }: Given & { cord?: number }) =>
  place(
    { x, y, scale },
    box({ x: -1, w: 2, h: cord, fill: palette.wine }),
    place(
      { y: cord + 36 },
      disc({ r: 90, fill: glow('#FFB45A'), alpha: 0.4 }),
      shape({ d: 'M0 34 V62 M-5 36 V56 M5 36 V56', stroke: palette.gold, width: 2.5 }),
      disc({ r: 40, ry: 31, fill: ramp('#F0694A', '#C9351F') }),
      disc({ r: 24, ry: 31, fill: '#FF9A5C', alpha: 0.45 }),
      disc({ r: 9, ry: 31, fill: '#FFD98A', alpha: 0.6 }),
      box({ x: -17, y: -36, w: 34, h: 9, r: 4, fill: palette.gold }),
      box({ x: -17, y: 28, w: 34, h: 9, r: 4, fill: palette.gold }),
    ),
  );

/** The wooden shelf along the lower edge, where things stand. */
export const shelf = ({ w, y = 564, h = height - y }: Given<'w'>) =>
  place(
    { y },
    box({ y: -8, w, h: 10, fill: palette.night, alpha: 0.25 }),
    box({ w, h, fill: palette.wood }),
    box({ w, h: 3, fill: '#B4603C' }),
    box({ y: 9, w, h: 2.5, fill: palette.gold, alpha: 0.75 }),
    box({ y: 12, w, h: h - 12, fill: ramp('#6A2A1A', '#4E1D12') }),
  );

// The table

/** Clouds woven into the felt. */
export const weave = ({ x, y }: Given<'x' | 'y'>) =>
  place(
    { x, y, alpha: 0.14 },
    ring({ r: 118, stroke: palette.night, width: 5 }),
    ring({ r: 104, stroke: palette.night }),
    [0, 90, 180, 270].map((turn) =>
      place(
        { turn },
        shape({
          d:
            'M0 -14 V-44 C-2 -66 -34 -66 -34 -46 C-34 -32 -16 -32 -16 -44' +
            ' M0 -44 C2 -66 34 -66 34 -46 C34 -32 16 -32 16 -44 M-20 -74 H20',
          stroke: palette.night,
          width: 6,
        }),
      ),
    ),
  );

/**
 * Taken from the jade cloth, so another cloth needs the same four keys. `room` and `felt` are
 * plain arrays of colours, free in length, and are spread into `ramp` in their order.
 */
export type Cloth = typeof JADE_CLOTH;

const JADE_CLOTH = {
  room: [palette.jadeDeep, '#07312F'],
  seam: '#0A4139',
  felt: ['#1F8A75', palette.jade, '#0F5B4E'],
  light: '#7FE0BE',
};

/** A felt table in a dark room. Its round corners leave room for buttons; between them it stretches. */
export function tableScene({ w, cloth = JADE_CLOTH }: Given<'w'> & { cloth?: Cloth }) {
  // One layer of the table. `inset` moves the sides in and takes as much off the radius, so nested
  // corners keep a common centre: inset 17 gives radius 133. The height stays 760, which puts the
  // lower edge at 782 or deeper, below the 640 of the scene, so the table seems to run on.
  const sheet = ({ inset = 0, drop = 0, fill }: Given<'fill'> & { inset?: number; drop?: number }) =>
    box({ x: 10 + inset, y: 22 + inset + drop, w: w - 20 - 2 * inset, h: 760, r: 150 - inset, fill });
  // Later layers cover earlier ones, and the small offsets are what stays visible: 2 units of
  // lighter rim above the wood, 2.5 of gold between insets 17 and 19.5, and 5 of seam above the
  // felt.
  return place(
    {},
    box({ w, h: height, fill: ramp(...cloth.room) }),
    sheet({ drop: 8, fill: palette.night }),
    sheet({ fill: '#A4502F' }),
    sheet({ drop: 2, fill: palette.wood }),
    sheet({ inset: 17, fill: palette.gold }),
    sheet({ inset: 19.5, fill: cloth.seam }),
    sheet({ inset: 19.5, drop: 5, fill: ramp(...cloth.felt) }),
    disc({ x: w / 2, y: 290, r: w * 0.42, ry: 230, fill: glow(cloth.light), alpha: 0.22 }),
  );
}
