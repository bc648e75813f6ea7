/** Keeps a hasty finger's second tap from what its first has brought up, such as a room's card under a game's tile. */
import type { Point } from './app.ts';
import type { Node } from './node.ts';
import { nodeAt } from './touch.ts';
import { now } from './world.ts';

const DOUBLE_TAP = { milliseconds: 350, reach: 32 };
let lastClick: { node: Node; at: Point; time: number } | undefined;

/** For a button to say that it has been tapped. */
export function noteClick(node: Node, { x, y }: Point) {
  lastClick = { node, at: { x, y }, time: now() };
}

/** A button that is still there can be tapped as fast as anyone likes. */
export function isEcho(root: Node, { x, y }: Point) {
  if (!lastClick || Math.abs(now() - lastClick.time) > DOUBLE_TAP.milliseconds) return false;
  const { node, at } = lastClick;
  return Math.hypot(x - at.x, y - at.y) <= DOUBLE_TAP.reach && nodeAt(root, at) !== node;
}
