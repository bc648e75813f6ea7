/** Time: steps at a fixed rate, whatever the display does. */
import { inBackground } from './app.ts';
import { stepComponents } from './component.ts';
import { stepActions } from './motion.ts';
import { enterDueScene, sceneIsDue } from './scenes.ts';

const usualRate = 60;
/** In seconds. What a slow frame loses beyond this is not caught up. */
const longestFrame = 0.25;

let rate = usualRate;
/** In steps. */
let debt = 0;

export const frameRate = () => rate;
/** Steps a second. Every scene starts at 60. */
export function setFrameRate(stepsPerSecond: number) {
  rate = stepsPerSecond;
}

/** One step: starts, schedules, updates, actions, then a waiting scene change. Says whether there was one. */
export function step() {
  const dt = 1 / rate;
  stepComponents(dt);
  stepActions(dt);
  if (!sceneIsDue()) return false;
  rate = usualRate;
  debt = 0;
  enterDueScene();
  return true;
}

/** Runs the steps that are due after some seconds, and stops at a scene change, of which it tells. */
export function advance(seconds: number) {
  if (inBackground()) return false;
  debt += Math.min(seconds, longestFrame) * rate;
  // The quarter gives a display of the same rate exactly one step a frame, in spite of jitter.
  while (debt + 0.25 >= 1) {
    debt -= 1;
    if (step()) return true;
  }
  return false;
}
