/** The ways out of what is open, for the browser's "back". */
import { visibleSize } from './app.ts';
import { Button } from './controls.ts';
import { sceneRoot } from './scenes.ts';
import { focus, nodeAt } from './touch.ts';

function isOpenExit({ node, enabled, exit }: Button) {
  if (exit === undefined || !enabled) return false;
  const { x, y } = node.toWorld(node.middle);
  const isOnScreen = x >= 0 && x <= visibleSize.width && y >= 0 && y <= visibleSize.height;
  // What takes the touch may be a part of the button.
  return isOnScreen && nodeAt(sceneRoot(), { x, y })?.getComponentAbove(Button)?.node === node;
}

/** The uppermost that a finger could reach now. */
export const exitInReach = () => sceneRoot().getComponentsBelow(Button).findLast(isOpenExit);

/** Presses the uppermost, and says whether there was any. */
export function pressExit() {
  const button = exitInReach();
  focus.release?.();
  // A message about what was written may have come up over the button.
  if (button && isOpenExit(button)) button.onClick?.(button, button.exit ?? '');
  return !!button;
}
