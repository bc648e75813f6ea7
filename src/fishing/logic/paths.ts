/** Where a fish swims: from the server's indices to points around the screen's middle, and along them. */
import { FishType, MAX_START_LEFT_POINT, type Point, type Size, TraceType } from './GameDefine311.ts';
import type { CMD_S_FishInfo } from './GameMessage311.ts';
import { SPECIES } from './species.ts';

const [distanceXPer, distanceYPer] = [0.0416, 0.0156];

export interface FishPath {
  start: Point;
  /** The end alone, or two control points and the end. */
  points: Point[];
  /** From left to right, or upwards. */
  heading: boolean;
}

export type PathInfo = Pick<CMD_S_FishInfo, 'fishType' | 'traceType' | 'nPointIndex' | 'nDirection'>;

/** Any other species that swims straight goes up or down. */
const CROSSING = [FishType.FT_PANGXIE, FishType.FT_BOSS_JINCHAN];

/** `crosses` sends a straight path from side to side, whatever the species. */
export function fishPathOf(
  info: PathInfo,
  { width, height }: Size,
  crosses = CROSSING.includes(info.fishType),
): FishPath {
  const [k0, k1, k2, k3] = info.nPointIndex;
  const heading = info.nDirection !== 1;
  const margin = SPECIES[info.fishType - 1].width;
  const side = (sign: number, k: number) => ({
    x: (sign * (width + margin)) / 2,
    y: (0.5 - distanceYPer * k) * height,
  });
  const edge = (sign: number, k: number) => ({
    x: ((k - MAX_START_LEFT_POINT) * distanceXPer - 0.5) * width,
    y: (sign * (height + margin)) / 2,
  });
  const control = (x: number, k: number) => ({ x: x * width, y: (0.5 - (0.1215 + 0.0158 * k)) * height });

  const isCurve = info.traceType === TraceType.TRACE_BEZIER;
  const ends = isCurve || crosses ? [side(-1, k0), side(1, isCurve ? k3 : k1)] : [edge(-1, k0), edge(1, k1)];
  const [start, end] = heading ? ends : ends.reverse();
  const controls = isCurve ? [control(0.16, heading ? k1 : k2), control(-0.15, heading ? k2 : k1)] : [];
  return { start, points: [...controls, end], heading };
}

/** Writes the place after a share of the path into `out`, and gives that. */
export function pointOn({ start, points }: FishPath, share: number, out: Point = { x: 0, y: 0 }) {
  const rest = 1 - share;
  if (points.length === 1) {
    out.x = rest * start.x + share * points[0].x;
    out.y = rest * start.y + share * points[0].y;
    return out;
  }
  const a = rest * rest * rest;
  const b = 3 * rest * rest * share;
  const c = 3 * rest * share * share;
  const d = share * share * share;
  out.x = a * start.x + b * points[0].x + c * points[1].x + d * points[2].x;
  out.y = a * start.y + b * points[0].y + c * points[1].y + d * points[2].y;
  return out;
}

/** The boss goes to the middle, stands, and goes on; all three in seconds. */
export interface BossWalk {
  move1: number;
  stay: number;
  move2: number;
  /** Of the place where he stands. */
  middleY: number;
}

/** As `pointOn`, after so many seconds of the boss's walk. A stretch without time is skipped. */
export function bossPointOn({ start, points }: FishPath, walk: BossWalk, seconds: number, out: Point = { x: 0, y: 0 }) {
  const end = points[points.length - 1];
  const leaving = seconds - walk.move1 - walk.stay;
  const outer = leaving > 0 ? end : start;
  const away = leaving > 0 ? Math.min(1, leaving / walk.move2) : seconds < walk.move1 ? 1 - seconds / walk.move1 : 0;
  out.x = away * outer.x + ((1 - away) * (start.x + end.x)) / 2;
  out.y = away * outer.y + (1 - away) * walk.middleY;
  return out;
}
