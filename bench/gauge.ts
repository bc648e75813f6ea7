/** Counts a page's script time by frames. */
import type { Page } from 'playwright-core';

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
export const takeFrames = (page: Page) =>
  page.evaluate(() => {
    const frames = [...scriptTimes];
    scriptTimes.clear();
    return frames;
  });
