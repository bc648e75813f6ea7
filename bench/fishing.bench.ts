/** The hardest load: 80 fish, 160 bullets and eight bursts of coins, against plain PixiJS in the same run. */
import type { Page } from 'playwright-core';
import { inBrowser } from './browser.ts';
import { type Figure, median } from './figure.ts';
import type {} from './fishing/page.ts';
import { allocated, countGraphics, dataHeld } from './memory.ts';

/**
 * Sampled bytes and draw calls are both divided by this, so it has to match the number of frames
 * that seaBench.run is given.
 */
const FRAMES = 120;
const VISITS = 3;

declare global {
  var drawCalls: number;
}

/** Runs in the page. */
function countDraws() {
  // The patch sits on the shared prototype, so the count covers the sea's renderer and plain
  // PixiJS alike. Whoever reads it has to take the difference around one side's run.
  globalThis.drawCalls = 0;
  const { drawElements } = WebGL2RenderingContext.prototype;
  WebGL2RenderingContext.prototype.drawElements = function (mode, count, type, offset) {
    drawCalls += 1;
    drawElements.call(this, mode, count, type, offset);
  };
}

/** A hitch that a species causes comes with every fresh page, and one of the machine does not. */
async function firstEntries(page: Page, address: string): Promise<Figure> {
  const visits: number[][] = [];
  for (let i = 0; i < VISITS; i++) {
    await page.goto(address);
    // The page sets seaBench in its last statement, after its awaited renderers, fonts and sheets.
    await page.waitForFunction(() => globalThis.seaBench);
    visits.push(await page.evaluate(() => seaBench.meetSpecies()));
  }
  // Turns the lists by page into lists by species. Times of 12, 30 and 13 ms for one species give
  // 13, so a hitch on a single page drops out.
  const bySpecies = visits[0].map((_, i) => median(visits.map((times) => times[i])));
  const detail = `medians of ${VISITS} pages, the worst of all ${Math.max(...visits.flat()).toFixed(1)} ms`;
  return {
    name: "the worst frame of a species' first entry",
    value: Math.max(...bySpecies),
    unit: 'ms',
    limit: 16,
    detail,
  };
}

async function speed(page: Page): Promise<Figure[]> {
  // Has to come before the race: until then the bare side is an empty function, and the ratio
  // would compare against nothing.
  await page.evaluate(() => seaBench.warmUp());
  // The index 593 below belongs to these 600 frames: in rising order it is the 594th time, which
  // leaves six slower ones, 1 in 100.
  const { ours, bare } = await page.evaluate(() => seaBench.race(600));
  const mean = ours.reduce((a, b) => a + b) / ours.length;
  // Frame by frame, for what slows the machine for a while slows both sides of a pair.
  const ratio = median(ours.map((time, i) => time / bare[i]));
  const detail = `${median(ours).toFixed(2)} ms, bare ${median(bare).toFixed(2)} ms`;
  return [
    { name: 'script time a frame, mean', value: mean, unit: 'ms', limit: 3 },
    { name: '99 frames in 100 stay under', value: ours.toSorted((a, b) => a - b)[593], unit: 'ms', limit: 8 },
    { name: 'against plain PixiJS', value: ratio, unit: '×', limit: 2, detail },
  ];
}

async function memory(page: Page): Promise<Figure[]> {
  const devtools = await page.context().newCDPSession(page);
  async function kBAFrame(side: 'ours' | 'bare') {
    // Without these flags the profile holds only what is still alive at the end, and a frame's
    // short-lived garbage would be missed.
    const everything = { includeObjectsCollectedByMajorGC: true, includeObjectsCollectedByMinorGC: true };
    await devtools.send('HeapProfiler.startSampling', { samplingInterval: 256, ...everything });
    await page.evaluate(([side, frames]) => seaBench.run(side, frames), [side, FRAMES] as const);
    return allocated((await devtools.send('HeapProfiler.stopSampling')).profile.head) / FRAMES / 1000;
  }
  // The sounds that have been asked for are let go first.
  const settled = () => page.waitForTimeout(3000).then(() => dataHeld(devtools));
  const made = () => page.evaluate(() => seaBench.nodes() + graphicsAlive);
  const draws = () => page.evaluate(() => drawCalls);

  // Read before any run here. The nodes and graphics are compared again at the very end, after all
  // the firing and table changes.
  const [madeBefore, drawsBefore] = [await made(), await draws()];
  const ours = await kBAFrame('ours');
  // Read before the bare run, whose draws would land in the same counter.
  const calls = ((await draws()) - drawsBefore) / FRAMES;
  const bare = await kBAFrame('bare');
  // Until every tune and cry has been decoded, which the sound player keeps.
  await page.evaluate(() => [seaBench.changeTables(50), seaBench.fire(300)]);
  // Three readings follow one another, and each figure is the difference of two neighbours, so the
  // order of these steps matters.
  const held = [await settled()];
  await page.evaluate(() => seaBench.fire(600));
  held.push(await settled());
  await page.evaluate(() => seaBench.changeTables(50));
  held.push(await settled());
  return [
    {
      name: 'allocated a frame beyond plain PixiJS',
      value: ours - bare,
      unit: 'kB',
      limit: 16,
      detail: `${ours.toFixed(1)} kB, bare ${bare.toFixed(1)} kB`,
    },
    { name: 'draw calls a frame', value: calls, unit: '', limit: 30 },
    { name: 'nodes, textures and buffers made once warm', value: (await made()) - madeBefore, unit: '', limit: 0 },
    { name: 'memory kept by ten minutes of fire', value: (held[1] - held[0]) / 1000, unit: 'kB', limit: 100 },
    { name: 'memory kept by fifty changes of table', value: (held[2] - held[1]) / 1000, unit: 'kB', limit: 100 },
  ];
}

export const measure = () =>
  inBrowser('bench/fishing/page.html', async (browser, address) => {
    // One page serves all three parts in turn. Speed and memory go on with the last page that the
    // first entries loaded, already warm.
    const page = await browser.newPage();
    page.on('pageerror', console.error);
    // Init scripts run again at each navigation, ahead of the page's own, so both counters start
    // from zero on every visit.
    await page.addInitScript(countGraphics);
    await page.addInitScript(countDraws);
    return [await firstEntries(page, address), ...(await speed(page)), ...(await memory(page))];
  });
