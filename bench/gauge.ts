/** Counts a page's script time by frames. */
import type { Page } from 'playwright-core';
import type {} from './client/page.ts';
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
 * From a frame's script to its last pixel, on a page with handles: the median of all stretches of sixty frames. Where
 * plain PixiJS needs more than a frame's time for its layers, the machine fills pixels slowly, and drawing counts for less.
 */
export async function wholeFrame(when: string, page: Page, deed: () => Promise<unknown>): Promise<Figure> {
  const stop = () => page.evaluate(() => drawingBench.stop());
  const [frames] = await Promise.all([page.evaluate(() => drawingBench.watch()), deed().then(stop)]);
  const times = frames.map(([script, drawing, bare]) => script + drawing * Math.min(1, FRAME_MS / bare));
  const length = Math.min(60, times.length);
  const stretches = times.slice(length - 1).map((_, i) => mean(times.slice(i, i + length)));
  const [script, drawing, bare] = [0, 1, 2].map((i) => median(frames.map((frame) => frame[i])).toFixed(1));
  const detail = `script ${script} ms, drawing ${drawing} ms, bare ${bare} ms`;
  return { name: `whole frame ${when}`, value: median(stretches), unit: 'ms', limit: FRAME_MS, detail };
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
