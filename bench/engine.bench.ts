/** The engine's script time per frame against plain PixiJS doing the same, and the change to a scene of 600 nodes. */
import { inBrowser } from './browser.ts';
import type {} from './engine/page.ts';
import { type Figure, medians } from './figure.ts';

/** A turn's first frame fetches what the other side has driven out of the processor's caches, so a turn has several. */
const races = [
  { race: 'moved', name: '1,000 sprites moved by one update', limit: 1.25, rounds: 105, frames: 12 },
  { race: 'labels', name: '200 changing labels', limit: 1.25, rounds: 60, frames: 1 },
  { race: 'still', name: '3,000 static nodes', limit: 1.25, rounds: 210, frames: 8 },
  { race: 'acting', name: '1,000 sprites with an action each', limit: 2.2, rounds: 210, frames: 4 },
] as const;

const inPage = () =>
  inBrowser('bench/engine/page.html', async (browser, address) => {
    const page = await browser.newPage();
    page.on('pageerror', console.error);
    await page.goto(address);
    await page.waitForFunction(() => globalThis.engineBench);
    const figures: Figure[] = [];
    for (const { name, limit, ...job } of races) {
      const result = await page.evaluate((job) => engineBench.race(job.race, job.rounds, job.frames), job);
      const detail = `${result.ours.toFixed(3)} ms, bare ${result.bare.toFixed(3)} ms`;
      figures.push({ name, value: result.ratio, unit: '×', limit, detail });
    }
    const { change, firstFrame } = await page.evaluate(() => engineBench.changeScenes(15));
    // The change may cost one frame, and drawing its 200 texts for the first time a tenth of a second.
    figures.push({ name: 'change to a scene of 600 nodes', value: change, unit: 'ms', limit: 16 });
    figures.push({ name: 'its first frame, with 200 new texts', value: firstFrame, unit: 'ms', limit: 100 });
    return figures;
  });

/** On one page a race may come out a tenth above the next. */
export const measure = () => medians(3, inPage);
