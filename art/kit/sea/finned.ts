/** The plan of all that beats a tail. Its points are `along` from nose (0) to tail tip (1), and across from −1 to 1. */
import type { Marks } from '../pen.ts';
import { type Brush, both, brush, count, mirrored, type Plan, path, shares, type XY } from './brush.ts';

/** One half of each, from the root outwards and back to the middle, in shares of the tail's length and spread. */
const TAILS = {
  fork: path('0,0.15 0.45,0.75 1,1 1,1 0.8,0.35 0.55,0'),
  fan: path('0,0.15 0.4,0.7 0.85,1.1 1,0.5 1,0'),
  veil: path('0,0.12 0.2,0.7 0.55,1.1 0.85,1 1.03,0.8 0.85,0.55 1.03,0.3 0.8,0.12 0.6,0'),
  moon: path('0,0.14 0.4,0.7 1,1 1,1 0.65,0.4 0.58,0'),
  point: path('0,0.8 0.4,1 0.8,0.6 1,0'),
} satisfies Record<string, XY[]>;

/**
 * `along`, `chord` and `sweep` are shares of the length, `reach` is in half heights. [0.3, 0.15,
 * 1, 0.14] is rooted at 0.3 with its tip near 0.44; a negative sweep points forward.
 */
type Fin = [along: number, chord: number, reach: number, sweep: number];
/**
 * Points given to the pen are bent with the body, but radii and line widths are plain units.
 * `unit`, half the height, converts shares across into them.
 */
export type Paint = (brush: Brush & { unit: number; turn: number }) => Marks;

export interface Finned {
  colors: [skin: string, fins: string, edge: string];
  /** Where the body ends, how wide it gets, where it is widest, and how blunt its nose is (1 round, 2 pointed). */
  body: [end: number, girth: number, peak?: number, point?: number];
  tail: [kind: keyof typeof TAILS, spread: number];
  fins: Fin[];
  /** Fins are pointed and solid, not soft and rayed. */
  stiff?: boolean;
  /**
   * `across` is given for one side and mirrored; `size` is a radius in units, not a share.
   */
  eyes: [along: number, across: number, size: number, white?: string];
  /** How far the tail swings, and how much of a wave the body holds. */
  swing?: number;
  waves?: number;
  /** Where the body begins, and how thick it ends. */
  nose?: number;
  waist?: number;
  /**
   * `pattern` is clipped to the body, `under` lies behind fins and body, and `over` lies on top of
   * all but the eyes.
   */
  pattern?: Paint;
  under?: Paint;
  over?: Paint;
}

function outlineOf({ body: [end, girth, peak = 0.38, point = 1], nose = 0, waist = 0.2 }: Finned) {
  // Both halves give 1 at `peak`, so the outline has no step there. Halfway to the peak a round
  // nose (1) is at 0.87 of the girth, a pointed one (2) at 0.75.
  const widthAt = (t: number) =>
    t < peak
      ? (1 - (1 - t / peak) ** 2) ** (point / 2)
      : waist + ((1 - waist) * (1 + Math.cos((Math.PI * (t - peak)) / (1 - peak)))) / 2;
  // The power 1.5 crowds points at the nose, where the width changes fastest: a quarter of the
  // steps covers only an eighth of the body.
  return mirrored(shares(22).map((share): XY => [nose + (end - nose) * share ** 1.5, girth * widthAt(share ** 1.5)]));
}

export const finned =
  (fish: Finned): Plan =>
  (width, height, turn) => {
    // `outlineOf` reads the fish itself and has its own default for `nose`; the two must stay
    // equal, or ridge and body part.
    const {
      colors: [skin, finColor, edge],
      body: [end, girth],
      stiff,
      swing = 0.085,
      waves = 0.6,
      nose = 0,
    } = fish;
    const phase = turn * Math.PI;
    // The swing grows from 0.14 at the nose to 1.49 at the tail tip: with swing 0.085 and width
    // 200, from 2.4 to 25 units. Subtracting the wave term makes the bend travel tailwards. At
    // turn 1 the spine is the mirror image of turn 0.
    const spine = (u: number) => swing * width * (0.14 + 1.35 * u ** 2) * Math.sin(phase - 2 * Math.PI * waves * u);
    const warp = ([u, v]: XY): XY => {
      // The slope of the spine, from a point just before and one just behind. Shares across are
      // laid off square to it, so the body keeps its thickness in a bend.
      const lean = Math.atan2(spine(u + 0.01) - spine(u - 0.01), 0.02 * width);
      return [(0.5 - u) * width + (Math.sin(lean) * v * height) / 2, spine(u) + (Math.cos(lean) * v * height) / 2];
    };
    const unit = height / 2;
    const pen = { ...brush(warp, edge, 1 + width / 260), unit, turn };
    // The point halfway is bent too, which lets a ray follow the curve of its fin.
    const rays = (root: XY, tips: XY[]) =>
      !stiff &&
      tips.map((tip) => pen.line([root, [(root[0] + tip[0]) / 2, (root[1] + tip[1]) / 2], tip], edge, 0.8, 0.3));

    // The tail starts a little inside the body, which is painted later and hides the joint.
    const root = end - 0.04;
    const tail = mirrored(TAILS[fish.tail[0]].map(([t, v]): XY => [root + t * (1 - root), v * fish.tail[1]]));
    const tailRays = [-0.7, -0.4, 0.4, 0.7].map((v): XY => [root + 0.75 * (1 - root), v * fish.tail[1]]);

    function fin([along, chord, reach, sweep]: Fin, side: number) {
      // The sign differs between the sides, so one fin spreads while the other folds. A soft fin
      // reaches from 0.82 to 1.08 of its `reach`.
      const flap = side * Math.cos(phase) * (stiff ? 0.05 : 0.13);
      const tip: XY = [along + sweep * (1 - 2 * flap), side * reach * (0.95 + flap)];
      // A point of the fin: `back` counts in chords, `out` runs from the root (0) to the tip (1).
      // Even the root lies at 0.15 of the reach, to be hidden by the body.
      const at = (back: number, out: number): XY => [
        along + back * chord + (tip[0] - along) * out ** 1.6,
        tip[1] * (0.15 + 0.85 * out),
      ];
      const points = stiff
        ? [at(-0.5, 0), at(-0.5, 0.7), tip, tip, at(0.35, 0.6), at(0.7, 0)]
        : [at(-0.3, 0), at(-0.6, 0.7), at(-0.1, 1.1), at(0.8, 0.95), at(0.7, 0.4), at(0.3, 0)];
      return [
        pen.part(points, finColor, stiff ? 1 : 0.92),
        rays(at(0, 0), [at(-0.15, 0.9), at(0.2, 0.92), at(0.5, 0.8)]),
      ];
    }

    const back = (from: number, to: number) =>
      shares(8).map((t): XY => [nose + (end - nose) * (from + t * (to - from)), 0]);
    // Zero at both ends and widest about a third of the way back, because the power 0.6 pulls the
    // bulge forward.
    const ridge = mirrored(
      back(0.42, 0.86).map(([u], i): XY => [u, girth * (stiff ? 0.16 : 0.12) * Math.sin(Math.PI * (i / 8) ** 0.6)]),
    );
    const [along, across, size, white] = fish.eyes;
    return [
      fish.under?.(pen),
      fish.fins.map((one) => both((side) => fin(one, side))),
      pen.part(tail, finColor, stiff ? 1 : 0.92),
      rays([root, 0], tailRays),
      pen.body(
        outlineOf(fish),
        skin,
        girth * unit * 0.5,
        fish.pattern?.(pen),
        [0.8, 0.5, 0.25].map((share) => pen.line(back(0.14, 0.6), '#FFFFFF', girth * unit * share, 0.1)),
      ),
      pen.part(ridge, finColor),
      fish.over?.(pen),
      both((side) => pen.eye([along, side * across], size, white)),
    ];
  };

// Patterns

export const bands =
  (color: string, width: number, ...places: number[]): Paint =>
  (pen) =>
    places.map((u) =>
      pen.line(
        [
          [u + 0.04, -1],
          [u - 0.03, 0],
          [u + 0.04, 1],
        ],
        color,
        width,
      ),
    );

export const stripes =
  (color: string, width: number, across: number): Paint =>
  (pen) =>
    both((side) =>
      pen.line(
        shares(10).map((t) => [0.12 + 0.75 * t, side * across * (1 - 0.85 * t * t)]),
        color,
        width,
      ),
    );

/**
 * `rows` must be at least 2, since one row would divide zero by zero. Odd rows sit nearer the
 * middle and are smaller.
 */
export const spots =
  (color: string, r: number, from: number, to: number, rows: number, across: number): Paint =>
  (pen) =>
    shares(rows - 1).map((t, i) =>
      both((side) =>
        pen.dot([from + t * (to - from), side * across * (i % 2 ? 0.45 : 1)], r * (i % 2 ? 0.75 : 1), color),
      ),
    );

export const scales =
  (color: string, from: number, to: number, rows: number, step: number): Paint =>
  (pen) =>
    shares(rows - 1).map((t, row) =>
      count(row % 2 ? 6 : 7).map((i) => {
        // Rows of 7 and 6 alternate, centred on 0, which shifts each row by half a step against
        // the last.
        const [u, v] = [from + t * (to - from), (i - (row % 2 ? 2.5 : 3)) * step];
        return pen.line(
          [
            [u, v - step / 2],
            [u + (1.1 * (to - from)) / rows, v],
            [u, v + step / 2],
          ],
          color,
          1.1,
          0.7,
        );
      }),
    );

export const gills =
  (color: string, from: number, across: number): Paint =>
  (pen) =>
    count(3).map((i) =>
      both((side) =>
        pen.line(
          [
            [from + i * 0.022, side * across * 0.55],
            [from + 0.012 + i * 0.022, side * across],
          ],
          color,
          1.8,
          0.7,
        ),
      ),
    );

export const all =
  (...paints: Paint[]): Paint =>
  (pen) =>
    paints.map((paint) => paint(pen));
