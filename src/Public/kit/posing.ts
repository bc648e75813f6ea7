/** For clips that pose their parts as a function of time. */
import { type Clip, clamp, type Node } from '../../engine/index.ts';

/** How far `time` has come between two moments, from 0 to 1. */
export const between = (time: number, from: number, to: number) => clamp((time - from) / (to - from));
/** Opaque between two moments, with a quick way in and a slower one out. */
export const seen = (time: number, from: number, to: number) =>
  255 * Math.min(between(time, from, from + 0.06), 1 - between(time, to - 0.25, to));

export function put(part: Node, x: number, y: number, scale: number, opacity: number, angle = 0) {
  part.setPosition(x, y);
  part.scale = scale;
  part.opacity = opacity;
  part.angle = angle;
}

export type Pose = (time: number, parts: readonly Node[]) => void;

export const clip = (name: string, length: number, parts: string[], pose: Pose) =>
  ({ name, length, parts, pose: (_node, share, nodes) => pose(share * length, nodes) }) satisfies Clip;
