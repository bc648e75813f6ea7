/** Time: steps at a fixed rate, whatever the display does. */
import { inBackground } from './app.ts';
import { stepComponents } from './component.ts';
import { stepActions } from './motion.ts';
import { enterDueScene, sceneIsDue } from './scenes.ts';

const usualRate = 60;
/** In milliseconds. What a slow frame loses beyond this is not caught up. */
const longestFrame = 250;

let rate = usualRate;
let dt = 1 / rate;
/** In thousandths of a step: whole numbers, for each fraction of each frame would be garbage. */
let debt = 0;

export const frameRate = () => rate;
/** Steps a second. Every scene starts at 60. */
export function setFrameRate(stepsPerSecond: number) {
  rate = stepsPerSecond;
  dt = 1 / rate;
}

/** One step: starts, schedules, updates, actions, then a waiting scene change. Says whether there was one. */
export function step() {
  stepComponents(dt);
  stepActions(dt);
  if (!sceneIsDue()) return false;
  setFrameRate(usualRate);
  debt = 0;
  enterDueScene();
  return true;
}

/** Runs the steps that are due after some milliseconds, and stops at a scene change, of which it tells. */
export function advance(milliseconds: number) {
  if (inBackground()) return false;
  debt += Math.min(milliseconds, longestFrame) * rate;
  // The quarter gives a display of the same rate exactly one step a frame, in spite of jitter.
  while (debt + 250 >= 1000) {
    debt -= 1000;
    if (step()) return true;
  }
  // No display runs at quite that rate, so the debt would drift onto the edge. Each frame draws it to the middle of its
  // range, by a 32nd of the way, rounded.
  debt += (250 - debt + 16) >> 5;
  return false;
}
