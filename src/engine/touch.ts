/**
 * Hands touches to nodes. The topmost node that listens gets the start and keeps the touch to its end;
 * nodes without a listener never swallow one. Points are in world space.
 */
import { type Point, pixelsPerUnit } from './app.ts';
import { type Touch, touchTypes, wayOf } from './events.ts';
import type { Node } from './node.ts';

/** Sees every touch that starts on its node or below, stopped or not, and may take it away from its target. */
export interface TouchWatcher {
  /** Whether the touch is its own from the start, and presses nothing. */
  began(): boolean;
  wants(touch: Touch): boolean;
  moved(touch: Touch): void;
  released(): void;
}
export const watchers = new WeakMap<Node, TouchWatcher>();

/** How far, in the page's pixels, a finger strays inside a watcher's node before it presses nothing any more. */
const stray = 30;
/** Has a finger that has strayed, until a watcher wants it. */
const nobody: TouchWatcher = { began: () => false, wants: () => false, moved() {}, released() {} };

/** The node that holds the keyboard lets go before a touch elsewhere ends. */
export const focus: { node?: Node; release?: () => void } = {};
/**
 * Touches elsewhere, each with its root. The keyboard stays until they lift, for the page may move when it goes, and
 * the button from under the finger.
 */
const leaving = new Map<number, Node>();

interface Held {
  readonly touch: Touch;
  node: Node;
  takenBy?: TouchWatcher;
}
const held = new Map<number, Held>();
let hovered: Node | undefined;

/** The topmost listening node at a point of the space of `node`'s parent. */
export function nodeAt(node: Node, point: Point): Node | undefined {
  if (!node.active || !node.scaleX || !node.scaleY || !(node.listeners || node.children.length)) return undefined;
  const local = node.fromParent(point);
  const inside = node.holds(local);
  if (node.clip !== false && !inside) return undefined;
  const children = node.childrenInDrawOrder;
  for (let i = children.length - 1; i >= 0; i--) {
    const hit = nodeAt(children[i], local);
    if (hit) return hit;
  }
  return inside && node.listeners?.hasAny(touchTypes) ? node : undefined;
}

/** Innermost first. */
function* watchersAround(inner: Node) {
  for (let node: Node | undefined = inner; node; node = node.parent) {
    const watcher = watchers.get(node);
    if (watcher) yield { node, watcher };
  }
}

const isHeld = (node: Node) => [...held.values()].some((other) => other.node === node);

export function touchStart(root: Node, id: number, { x, y }: Point) {
  touchCancel(id);
  const node = nodeAt(root, { x, y });
  if (focus.node && focus.node !== node) leaving.set(id, root);
  if (!node || (isHeld(node) && !node.takesAllFingers)) return;
  const touch: Touch = { id, x, y, start: { x, y }, delta: { x: 0, y: 0 }, kept: false };
  const entry: Held = { touch, node };
  held.set(id, entry);
  for (const around of watchersAround(node))
    if (around.watcher.began() && !entry.takenBy) Object.assign(entry, { node: around.node, takenBy: around.watcher });
  if (!entry.takenBy) node.emit('touchstart', touch);
}

function follow(touch: Touch, { x, y }: Point) {
  Object.assign(touch, { x, y, delta: { x: x - touch.x, y: y - touch.y } });
}

export function touchMove(id: number, point: Point) {
  const entry = held.get(id);
  if (!entry) return;
  follow(entry.touch, point);
  if ((!entry.takenBy || entry.takenBy === nobody) && !entry.touch.kept) offerToWatchers(entry);
  if (held.get(id) !== entry) return;
  if (entry.takenBy) entry.takenBy.moved(entry.touch);
  else entry.node.emit('touchmove', entry.touch);
}

function offerToWatchers(entry: Held) {
  const { node: target, touch, takenBy } = entry;
  const around = [...watchersAround(target)];
  const taker = around.find(({ node, watcher }) => (node === target || !isHeld(node)) && watcher.wants(touch));
  if (taker) Object.assign(entry, { node: taker.node, takenBy: taker.watcher });
  else if (around.length && wayOf(touch) * pixelsPerUnit() >= stray) entry.takenBy = nobody;
  if (!takenBy && entry.takenBy) target.emit('touchcancel', touch);
}

/** Released outside its node, a touch ends with a cancel. */
export function touchEnd(id: number, point: Point) {
  const root = leaving.get(id);
  if (root) {
    const before = nodeAt(root, point);
    focus.release?.();
    // A message about what was written may have come up over the button.
    if (nodeAt(root, point) !== before) touchCancel(id);
    leaving.delete(id);
  }
  const entry = held.get(id);
  if (!entry) return;
  follow(entry.touch, point);
  release(entry, entry.node.hits(point) ? 'touchend' : 'touchcancel');
}

export function touchCancel(id: number) {
  leaving.delete(id);
  const entry = held.get(id);
  if (entry) release(entry, 'touchcancel');
}

function release({ touch, node, takenBy }: Held, type: 'touchend' | 'touchcancel') {
  held.delete(touch.id);
  if (takenBy) takenBy.released();
  else node.emit(type, touch);
}

/** Cancels the touches of nodes that have been switched off. */
export function cancelLostTouches() {
  for (const entry of held.values()) if (!entry.node.activeInTree) release(entry, 'touchcancel');
}

/** For a player who turns away from the game. */
export function cancelAllTouches() {
  for (const [id, { touch }] of held) {
    touch.isLost = true;
    touchCancel(id);
  }
  leaving.clear();
}

/** `way` is how far the content should move. */
export function wheel(root: Node, point: Point, way: Point) {
  nodeAt(root, point)?.emit('wheel', way);
}

/** Tells nodes of a mouse that comes and goes, and gives the one under it. */
export function hover(root: Node, point: Point | undefined) {
  const node = point && nodeAt(root, point);
  if (node === hovered) return node;
  hovered?.emit('hoverend');
  hovered = node;
  node?.emit('hoverstart');
  return node;
}
