/** Counts a page's script time by frames. */
import type { Page } from 'playwright-core';
import { type Figure, mean, median } from './figure.ts';

/** Sixty frames a second, of which one may be late. */
const FRAME_MS = 17;
/** Until slides and fades have ended. */
const AFTERMATH_MS = 700;

type Frames = [moment: number, script: number][];

declare global {
  /** By the moment of the frame. */
  var scriptTimes: Map<number, number>;
}

/** Runs in the page. What a socket's message or a finger costs counts towards the frame that shows it. */
export function gaugeFrames() {
  globalThis.scriptTimes = new Map();
  let spent = 0;
  const timed =
    <Argument>(work: (argument: Argument) => unknown) =>
    (argument: Argument) => {
      const start = performance.now();
      work(argument);
      spent += performance.now() - start;
      if (typeof argument !== 'number') return;
      scriptTimes.set(argument, (scriptTimes.get(argument) ?? 0) + spent);
      spent = 0;
    };
  const [ask, listen] = [requestAnimationFrame, EventTarget.prototype.addEventListener];
  globalThis.requestAnimationFrame = (callback) => ask(timed(callback));
  EventTarget.prototype.addEventListener = function (type, listener, options) {
    const isFinger = type.startsWith('pointer') && typeof listener === 'function';
    listen.call(this, type, isFinger ? timed(listener) : listener, options);
  };
  Object.defineProperty(WebSocket.prototype, 'onmessage', {
    set(this: WebSocket, listener) {
      this.addEventListener('message', timed(listener));
    },
  });
}

/** The frames since the last call, each as its moment and its milliseconds of script. */
const takeFrames = (page: Page): Promise<Frames> =>
  page.evaluate(() => {
    const frames = [...scriptTimes];
    scriptTimes.clear();
    return frames;
  });

/** The frames of a deed, and of some time after it. */
export async function framesOf(page: Page, deed: () => unknown, milliseconds = AFTERMATH_MS) {
  await takeFrames(page);
  await deed();
  await page.waitForTimeout(milliseconds);
  return takeFrames(page);
}

/** In microseconds: when it began, how long it lasted, and for how much of that its thread ran. */
type Traced = { name: string; ts: number; dur: number; tdur?: number };

/**
 * The frames of a deed, each with the processor time of its script. Software GL takes the script's core in mid-frame in
 * one run and not in the next, which doubles the slowest frames by the wall's clock.
 */
export async function processorFrames(page: Page, deed: () => unknown) {
  const browser = page.context().browser();
  await browser?.startTracing(page, { categories: ['devtools.timeline'] });
  await deed();
  const events: Traced[] = JSON.parse(String(await browser?.stopTracing())).traceEvents;
  const frames: Frames = [];
  let [spent, called] = [0, false];
  for (const { name, ts, tdur = 0 } of events.filter(({ dur }) => dur).sort((a, b) => a.ts + a.dur - b.ts - b.dur)) {
    if (name === 'FunctionCall') spent += tdur;
    called ||= name === 'FireAnimationFrame';
    // A frame has several callbacks, and paints after the last. The page also paints between frames.
    if (name !== 'PrePaint' || !called) continue;
    frames.push([ts / 1000, spent / 1000]);
    [spent, called] = [0, false];
  }
  return frames;
}

export const scriptOf = (frames: Frames) => frames.map(([, script]) => script);

export async function longestFrame(name: string, page: Page, deed: () => unknown, limit = FRAME_MS): Promise<Figure> {
  const value = Math.max(...scriptOf(await framesOf(page, deed)));
  return { name: `longest frame: ${name}`, value, unit: 'ms', limit };
}

/**
 * The median of all stretches of sixty frames. Software GL draws on the cores that the machine's other work takes now
 * and then: that spoils a few stretches, whereas a screen that is too heavy spoils most.
 */
export function pace(when: string, frames: Frames, limit = FRAME_MS): Figure {
  const length = Math.min(60, frames.length - 1);
  const stretches = frames.slice(length).map(([end], i) => (end - frames[i][0]) / length);
  const detail = `${(1000 / mean(stretches)).toFixed(1)} a second in all`;
  return { name: `from frame to frame ${when}`, value: median(stretches), unit: 'ms', limit, detail };
}

/** Of `processorFrames`. */
export function scriptTime(when: string, frames: Frames): Figure[] {
  const times = scriptOf(frames).sort((a, b) => a - b);
  const at = (share: number) => times[Math.floor(share * (times.length - 1))];
  const detail = `${frames.length} frames; 99 in 100 under ${at(0.99).toFixed(1)} ms`;
  return [
    { name: `script time a frame ${when}, mean`, value: mean(times), unit: 'ms', limit: 2, detail },
    // A play lays cards and letters what has changed, and at a quick table every twentieth frame shows one.
    { name: 'the same, 95 frames in 100 stay under', value: at(0.95), unit: 'ms', limit: 2.5 },
  ];
}
