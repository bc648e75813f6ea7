/** Takes the components of a subtree through their life. Callbacks may change the tree at any point of it. */
import { turns } from './component.ts';
import { resumeActions } from './motion.ts';
import type { Node } from './node.ts';
import { cancelLostTouches } from './touch.ts';

type Turn = (typeof turns)[keyof typeof turns];

let depth = 0;

/** Whether an activation is under way, so that a node may be on without being loaded. */
export const activating = () => depth > 0;

/** Parents first. Each node is asked anew before each turn, for the callback before may have switched it. */
function pass(node: Node, turn: Turn, due: (node: Node) => boolean) {
  if (!due(node)) return;
  for (const component of node.components) if (due(node)) turn(component);
  for (const child of node.children) if (child.parent === node) pass(child, turn, due);
}

const isOn = (node: Node) => node.activeInTree;
const isOff = (node: Node) => !node.activeInTree;

function resume(node: Node) {
  resumeActions(node);
  for (const child of node.children) if (child.active) resume(child);
}

/** Every `onLoad` of the subtree, then every `onEnable`. */
export function activate(node: Node) {
  if (!node.activeInTree) return;
  resume(node);
  depth += 1;
  try {
    pass(node, turns.load, isOn);
    pass(node, turns.enable, isOn);
  } finally {
    depth -= 1;
  }
}

export function deactivate(node: Node) {
  cancelLostTouches();
  pass(node, turns.disable, isOff);
}

/** Every `onDisable` of the subtree, then every `onDestroy`. */
export function finish(node: Node) {
  deactivate(node);
  pass(node, turns.destroy, isOff);
}
