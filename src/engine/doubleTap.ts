/** Keeps a hasty finger from what has come up under it: by its own first tap, or since it made up its mind. */
import type { Point } from './app.ts';
import type { Node } from './node.ts';
import { nodeAt } from './touch.ts';
import { now } from './world.ts';

const DOUBLE_TAP = { milliseconds: 350, reach: 32 };
/** So long a finger still means what it saw before. */
const REACTION_MILLISECONDS = 350;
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

const changes = new WeakMap<Node, number>();

/** The buttons in this node mean something else from now on. One that appears where none was needs no word. */
export function noteChange(node: Node) {
  changes.set(node, now());
}

/** Whether a finger that now comes down on the node means what was there before. */
export function hasJustChanged(node: Node): boolean {
  const since = now() - (changes.get(node) ?? 0);
  return (since >= 0 && since < REACTION_MILLISECONDS) || (!!node.parent && hasJustChanged(node.parent));
}
