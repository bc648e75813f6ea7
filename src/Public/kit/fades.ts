/** Ways for a node to come, go and catch the eye. A fade ends the one that the node was in. */
import { act, type Node } from '../../engine/index.ts';

const TAG = 'fade';

export function fadeIn(node: Node, seconds: number, delay = 0) {
  node.stopActions(TAG);
  node.active = true;
  node.opacity = 0;
  node.run([act.wait(delay), act.fadeIn(seconds)], TAG);
  return node;
}

export function fadeAway(node: Node, seconds: number) {
  node.stopActions(TAG);
  node.run([act.fadeOut(seconds), act.hide()], TAG);
}

/** Shrinks away and comes back every few seconds. */
export function pulse(badge: Node, on: boolean) {
  badge.stopActions();
  badge.active = on;
  badge.scale = 1;
  if (on) badge.run(act.forever(act.scaleTo(1, 0), act.scaleTo(1, 1), act.wait(5)));
}
