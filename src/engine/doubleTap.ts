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

/** From when on a finger means the running scene, by the clock of the page's frames and events. */
let sceneMeantFrom = 0;

/** For the page to say that a scene has come, and then when its first picture was on the screen. */
export function noteScene(seenAt = Infinity) {
  sceneMeantFrom = seenAt + REACTION_MILLISECONDS;
}

/** Whether a finger that came down at that time means the scene before. */
export const meansLastScene = (time: number) => time < sceneMeantFrom;

const moves = new WeakMap<Node, number>();
const meanings = new WeakMap<Node, number>();

/**
 * Other buttons lie under a finger in this node from now on, though each still means what it meant: one that is held
 * counts. One that appears where none was needs no word.
 */
export function noteMove(node: Node) {
  moves.set(node, now());
}

/** The buttons in this node mean something else from now on, and one that is held has been pressed for nothing. */
export function noteChange(node: Node) {
  noteMove(node);
  meanings.set(node, (meanings.get(node) ?? 0) + 1);
}

/** Another number than before once a button means something else. */
export const meaningOf = (node: Node): number => (meanings.get(node) ?? 0) + (node.parent ? meaningOf(node.parent) : 0);

/** Whether a finger that now comes down on the node means what was there before. */
export function hasJustChanged(node: Node): boolean {
  const since = now() - (moves.get(node) ?? 0);
  return (since >= 0 && since < REACTION_MILLISECONDS) || (!!node.parent && hasJustChanged(node.parent));
}
