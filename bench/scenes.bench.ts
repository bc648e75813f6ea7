/** Changes of scene on a phone's screen in Chromium: the longest frame of script from the press until all stands. */
import type { Page } from 'playwright-core';
import { logOn } from '../test/browser/logOn.ts';
import { phone, type Visit, withVisits } from './browser.ts';
import { type Figure, medians } from './figure.ts';
import { gaugeFrames, longestFrame } from './gauge.ts';
import { places } from './places.ts';

const LIMIT_MS = 100;

/** Runs in the page. The gauge misses modules and promises, but the browser tells all scripts of a frame over 50 ms. */
function longestToldSince(start: number) {
  const frames = performance.getEntriesByType('long-animation-frame') as (PerformanceEntry & {
    scripts?: PerformanceEntry[];
  })[];
  const scripts = frames.filter(({ startTime }) => startTime >= start).map(({ scripts = [] }) => scripts);
  return Math.max(0, ...scripts.map((all) => all.reduce((sum, { duration }) => sum + duration, 0)));
}

async function change(name: string, page: Page, deed: () => unknown): Promise<Figure> {
  const start = await page.evaluate(() => performance.now());
  const gauged = await longestFrame(name, page, deed, LIMIT_MS);
  return { ...gauged, value: Math.max(gauged.value, await page.evaluate(longestToldSince, start)) };
}

/** Each table is the first of its page, so that none finds the code warmed up by another. */
async function changeAll(visit: Visit) {
  const figures: Figure[] = [];
  for (const [name, place] of Object.entries(places))
    await visit(async (player) => {
      const { page } = player;
      figures.push(
        await change('from the logon to the lobby', page, () => logOn(player, 'monthly')),
        await change(`from the lobby to ${name}`, page, () => place.enter(player)),
        await change('from a table to the lobby', page, () => place.leave(player)),
      );
    });
  return figures;
}

export const measure = () =>
  withVisits({ screen: phone, prepare: gaugeFrames }, (visit) => medians(3, () => changeAll(visit)));
