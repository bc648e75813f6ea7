/** The panda who runs the house: it greets at the door, cheers at a win and waits on empty pages. */
import { palette } from '../../src/Public/kit/palette.ts';
import { disc, type Given, glow, type Marks, mirrored, place, ramp, ring, shape } from './pen.ts';

/**
 * This is a reference to a gradient, which exists only in a document made by `svgDocument`. The
 * gradient spans the box of the shape that uses it, so keep it for filled shapes: a straight level
 * or upright line has an empty box and would not be painted.
 */
const dark = ramp('#454B5C', '#23262F');
const pad = '#F5B5B0';
/**
 * The sleeves are thick strokes in flat reds of their own, in `pandaArm` and `pandaBody`, so a new
 * jacket colour has to be matched there too.
 */
const jacket = ramp('#F0694A', '#C3331F');

/**
 * The head draws this outline twice: in a shade, then in white at 0.975 and 3 higher. The white
 * chin ends at 74 * 0.975 - 3, about 69, which leaves a shaded rim of nearly 5 below and almost
 * none above.
 */
const skull = 'M0 -76 C54 -76 88 -40 94 6 C100 52 58 74 0 74 C-58 74 -100 52 -94 6 C-88 -40 -54 -76 0 -76 Z';

/**
 * The sign of `x` moves the pupil 1 towards the nose: the eye at -37 shifts right, the one at 37
 * left. The highlights keep the same side in both eyes, as from a single light; drawn through
 * `mirrored`, one pair would flip.
 */
const eye = (x: number) =>
  place(
    { x, y: 2 },
    disc({ r: 12, ry: 13, fill: '#FFFFFF' }),
    disc({ x: -Math.sign(x), y: 0.5, r: 9.6, ry: 10.8, fill: ramp('#17181E', '#5A3420') }),
    disc({ x: 2.6, y: -4, r: 3.8, fill: '#FFFFFF' }),
    disc({ x: -4, y: 4.6, r: 1.7, fill: '#FFFFFF', alpha: 0.85 }),
  );

/** `x`, `y` is its middle; `size` its width. */
export const pandaHead = ({ x = 0, y = 0, size = 196, turn = 0 }: Given) =>
  place(
    { x, y, turn, scale: size / 196 },
    mirrored(disc({ x: 64, y: -58, r: 30, fill: dark }), disc({ x: 65, y: -58, r: 16, fill: '#14161C', alpha: 0.55 })),
    shape({ d: skull, fill: '#DCCFB8' }),
    place({ y: -3, scale: 0.975 }, shape({ d: skull, fill: ramp('#FFFFFF', '#FFFFFF', '#F6EEDC') })),
    shape({
      d: 'M-12 -72 C-12 -84 -4 -88 2 -90 C0 -84 2 -81 4 -79 C7 -84 12 -85 16 -84 C12 -80 12 -76 12 -72 Z',
      fill: '#FFFFFF',
    }),
    mirrored(
      disc({ x: 66, y: 38, r: 22, ry: 16, fill: glow('#FF8F80'), alpha: 0.75 }),
      shape({ d: 'M17 -4 C18 -22 38 -27 53 -14 C68 -1 71 22 56 29 C40 36 16 18 17 -4 Z', fill: dark }),
      place({ x: 33, y: -35, turn: 14 }, disc({ r: 8, ry: 4, fill: '#C9BEA9' })),
    ),
    eye(-37),
    eye(37),
    shape({ d: 'M-15 39 Q0 42 15 39 C15 62 -15 62 -15 39 Z', fill: '#7E2420' }),
    shape({ d: 'M-9 52 C-6 45 6 45 9 52 C5 57.6 -5 57.6 -9 52 Z', fill: '#FF8F8A' }),
    shape({ d: 'M0 34 Q-8 43 -17 38 V34 H17 V38 Q8 43 0 34 Z', fill: '#FBF7EE' }),
    shape({ d: 'M0 26 V33 M-21 34 C-15 43 -4 42 0 33 C4 42 15 43 21 34', stroke: '#23262F', width: 3.2 }),
    shape({ d: 'M-12 19 C-12 12 12 12 12 19 C12 25 4 29 0 29 C-4 29 -12 25 -12 19 Z', fill: dark }),
    disc({ x: -2, y: 17.4, r: 5, ry: 1.8, fill: '#FFFFFF', alpha: 0.5 }),
  );

/**
 * Serves as both feet and, at 0.78, as the raised paw. The toes point up before the turn, so -18
 * on the left foot and 18 on the right tilt them outwards. Values left out arrive as undefined,
 * for which `place` has defaults.
 */
const sole = ({ x, y, turn, scale = 1 }: Given) =>
  place(
    { x, y, turn, scale },
    disc({ r: 32, ry: 30, fill: dark }),
    shape({ d: 'M0 -3 C10 -3 18 8 16 14 C14 21 6 17 0 17 C-6 17 -14 21 -16 14 C-18 8 -10 -3 0 -3 Z', fill: pad }),
    [
      [-16, -9],
      [0, -16],
      [16, -9],
    ].map(([px, py]) => disc({ x: px, y: py, r: 5.4, ry: 6, fill: pad })),
  );

/**
 * `pandaBody` hands this straight to `map`, which also passes an index and the list, so a second
 * parameter would silently receive the index. The bar ends at 14, where the ring around 18 with
 * radius 4 begins. The discs come last and cover the seam between the mirrored halves.
 */
const knot = (y: number) =>
  place(
    { y },
    mirrored(
      shape({ d: 'M0 0 H14', stroke: palette.gold, width: 4 }),
      ring({ x: 18, r: 4, stroke: palette.gold, width: 3 }),
    ),
    disc({ y: 1, r: 6, fill: palette.amber }),
    disc({ r: 5.4, fill: '#FFDB6E' }),
  );

/**
 * Made to be stroked: the second part is an open hook inside the closed cloud, and a fill would
 * cover the jacket behind it. It lies mostly to the right of its origin, and `mirrored` supplies
 * the left one.
 */
const curl = 'M0 0 C-12 0 -14 -15 -3 -16 C-1 -27 16 -27 18 -15 C29 -15 28 0 17 0 Z M4 -8 C4 -14 12 -14 11 -8';

/** The raised arm. `x`, `y` is the shoulder, around which it waves. */
export const pandaArm = ({ x = 0, y = 0, scale = 1 }: Given) =>
  place(
    { x, y, scale },
    shape({ d: 'M0 0 C30 2 50 -10 58 -32', stroke: '#CF412A', width: 44 }),
    sole({ x: 66, y: -62, turn: 16, scale: 0.78 }),
    shape({ d: 'M41 -45 Q58 -32 78 -34', stroke: palette.amber, width: 12 }),
    shape({ d: 'M41 -47 Q58 -34 78 -36', stroke: palette.gold, width: 10 }),
  );

/** All but head and raised arm. `x`, `y` is where it sits; `holding` is a fragment for its paw. */
export const pandaBody = ({ x = 0, y = 0, scale = 1, holding }: Given & { holding?: Marks }) =>
  place(
    { x, y, scale },
    disc({ y: 6, r: 116, ry: 12, fill: palette.night, alpha: 0.35 }),
    shape({ d: 'M-52 -112 C-82 -104 -96 -88 -98 -70', stroke: '#C63B25', width: 42 }),
    disc({ y: -26, r: 74, ry: 34, fill: '#F1E7D2' }),
    shape({ d: 'M-78 -26 C-92 -70 -74 -130 -40 -142 H40 C74 -130 92 -70 78 -26 Q0 2 -78 -26 Z', fill: jacket }),
    mirrored(place({ x: 38, y: -62, alpha: 0.35 }, shape({ d: curl, stroke: palette.gold, width: 2.2 }))),
    shape({ d: 'M-78 -28 Q0 0 78 -28', stroke: palette.gold, width: 8 }),
    shape({ d: 'M0 -130 V-19', stroke: palette.wine, width: 3, alpha: 0.55 }),
    disc({ y: -128, r: 60, ry: 19, fill: palette.wine, alpha: 0.4 }),
    mirrored(shape({ d: 'M3 -118 Q26 -110 46 -130', stroke: palette.gold, width: 7 })),
    [-92, -66, -40].map(knot),
    holding && place({ x: -106, y: -62, turn: -14 }, holding),
    disc({ x: -92, y: -56, r: 21, ry: 19, fill: dark }),
    sole({ x: -60, y: -16, turn: -18 }),
    sole({ x: 60, y: -16, turn: 18 }),
  );
