/** A brush that paints on a body: it takes points of the straight body, and puts them where its pose has them. */
import { disc, type Marks, shape, together } from '../pen.ts';

export type XY = [x: number, y: number];

/** Draws a creature around its middle. `turn` goes from 0 to 1 over the half stroke that is drawn. */
export type Plan = (width: number, height: number, turn: number) => Marks;

export const count = (length: number) => Array.from({ length }, (_, i) => i);
/** From 0 to 1. */
export const shares = (steps: number) => count(steps + 1).map((i) => i / steps);
export const both = (draw: (side: number) => Marks) => [draw(-1), draw(1)];
/** Points as SVG spells them: `x,y x,y`. `side` −1 mirrors them. */
export const path = (points: string, side = 1) =>
  points.split(' ').map((point): XY => {
    const [x, y] = point.split(',').map(Number);
    return [x, side * y];
  });

/** One side of an outline, followed by the other. */
export const mirrored = (half: XY[]): XY[] => [...half, ...half.map(([x, y]): XY => [x, -y]).reverse()];

const spelt = ([x, y]: XY) => `${x.toFixed(1)} ${y.toFixed(1)}`;
const halfway = (a: XY, b: XY): XY => [(a[0] + b[0]) / 2, (a[1] + b[1]) / 2];

/** Rounds every corner; a point given twice stays sharp. */
function curve(points: XY[], closed: boolean) {
  const last = points[points.length - 1];
  const bends = points.map(
    (point, i) => `Q${spelt(point)} ${spelt(halfway(point, points[i + 1] ?? (closed ? points[0] : last)))}`,
  );
  return `M${spelt(closed ? halfway(last, points[0]) : points[0])}${bends.join('')}${closed ? 'Z' : ''}`;
}

export function brush(warp: (point: XY) => XY, edge: string, edgeWidth: number) {
  const outline = (points: XY[]) => curve(points.map(warp), true);
  const line = (points: XY[], stroke: string, width: number, alpha = 1) =>
    shape({ d: curve(points.map(warp), false), stroke, width, alpha });
  const dot = (point: XY, r: number, fill: string, alpha = 1) => {
    const [x, y] = warp(point);
    return disc({ x, y, r, fill, alpha });
  };
  return {
    line,
    dot,
    patch: (points: XY[], fill: string, alpha = 1) => shape({ d: outline(points), fill, alpha }),
    part: (points: XY[], fill: string, alpha = 1) =>
      shape({ d: outline(points), fill, stroke: edge, width: edgeWidth, alpha }),
    limb: (points: XY[], fill: string, width: number) => [
      line(points, edge, width + 2 * edgeWidth),
      line(points, fill, width),
    ],

    /** A rounded body: its pattern keeps within it, and it darkens towards the rim. */
    body(points: XY[], fill: string, depth: number, ...pattern: Marks[]) {
      const d = outline(points);
      const id = `body${spelt(warp(points[0])).replace(/\W/g, '_')}_${d.length}`;
      const shading = [1, 0.66, 0.33].map((share) => shape({ d, stroke: edge, width: 2 * depth * share, alpha: 0.11 }));
      return [
        shape({ d, fill }),
        `<clipPath id="${id}"><path d="${d}"/></clipPath><g clip-path="url(#${id})">${together([pattern, shading])}</g>`,
        shape({ d, stroke: edge, width: edgeWidth }),
      ];
    },

    /** It looks along +x. */
    eye(point: XY, r: number, white = '#FFFFFF') {
      const [x, y] = warp(point);
      return [
        disc({ x, y, r: r + edgeWidth * 0.7, fill: edge }),
        disc({ x, y, r, fill: white }),
        disc({ x: x + r * 0.25, y, r: r * 0.62, fill: '#14202E' }),
        disc({ x: x + r * 0.45, y, r: r * 0.22, fill: '#FFFFFF' }),
      ];
    },
  };
}

export type Brush = ReturnType<typeof brush>;

/** An outline that is round, as points for the brush. */
export const oval = (x: number, y: number, rx: number, ry = rx): XY[] =>
  count(16).map((i) => [x + rx * Math.cos((i * Math.PI) / 8), y + ry * Math.sin((i * Math.PI) / 8)]);

/** Points of a limb's own space, turned by `degrees` about its root and put at `root`. */
export function hinged(root: XY, degrees: number, points: XY[], side = 1): XY[] {
  const [cos, sin] = [Math.cos((degrees * Math.PI) / 180), Math.sin((degrees * Math.PI) / 180)];
  return points.map(([x, y]) => [root[0] + x * cos - y * sin, side * (root[1] + x * sin + y * cos)]);
}
