/** The charm room in Chromium: a busy moment, a thousand echoes and comments, and fifty visits. */
import { loadavg } from 'node:os';
import type { Browser } from 'playwright-core';
import { enterHall } from '../test/browser/enterRoom.ts';
import { logOn } from '../test/browser/logOn.ts';
import { Player } from '../test/browser/player.ts';
import { inBrowser } from './browser.ts';
import type {} from './charm/page.ts';
import { type Figure, median } from './figure.ts';
import { gaugeFrames, takeFrames } from './gauge.ts';
import { countGraphics, dataHeld, roundTrips } from './tables.ts';

const STEP_MS = 1000 / 30;
/** Of each. A round lasts as long as a banner needs for its way: 16 s. */
const ROUND = 100;

async function enter(browser: Browser, address: string, prepare: () => void) {
  const page = await browser.newPage({ viewport: { width: 960, height: 640 } });
  page.on('pageerror', console.error);
  await page.addInitScript(prepare);
  await page.goto(address);
  const player = await logOn(new Player(page, []), 'monthly');
  await player.tap('CheckBoxMatch');
  await enterHall(player);
  return player;
}

async function busyMoment({ page }: Player): Promise<Figure[]> {
  // The first round fetches pictures and sounds.
  for (const [banners, milliseconds] of [
    [10, 5000],
    [0, 2800],
  ]) {
    await takeFrames(page);
    await page.evaluate((banners) => charmBench.stir(20, banners), banners);
    await page.waitForTimeout(milliseconds);
  }
  const frames = await takeFrames(page);
  const steps = (frames[frames.length - 1][0] - frames[0][0]) / STEP_MS;
  const script = frames.reduce((sum, [, ms]) => sum + ms, 0) / Math.min(steps, frames.length);
  const gap = median(frames.slice(1).map(([moment], i) => moment - frames[i][0]));
  const detail = `at a load of ${loadavg()[0].toFixed(0)}`;
  return [
    { name: 'script time a step with 20 flights and 10 banners', value: script, unit: 'ms', limit: 3 },
    { name: 'from frame to frame with them', value: gap, unit: 'ms', limit: 34, detail },
  ];
}

async function leftBehind(player: Player): Promise<Figure[]> {
  const { page } = player;
  const devtools = await page.context().newCDPSession(page);
  async function heldAfter(rounds: number) {
    for (let i = 0; i < rounds; i++) {
      await page.evaluate((count) => charmBench.stir(count, count), ROUND);
      await page.waitForFunction((count) => charmBench.pooled() === count, ROUND, { timeout: 0 });
    }
    return dataHeld(devtools);
  }
  // PixiJS fills its own caches first.
  const before = await heldAfter(3);
  const grown = ((await heldAfter(1000 / ROUND)) - before) / 1000;
  const visits = await roundTrips(player, devtools, async () => {
    await player.tap('Leave');
    await player.reaches('LobbyScene');
    await enterHall(player);
  });
  return [{ name: 'memory grown by a thousand echoes and comments', value: grown, unit: 'kB', limit: 100 }, ...visits];
}

/** The gauge of frames allocates, so memory is measured in a page without it. */
async function figures(browser: Browser, address: string) {
  const player = await enter(browser, address, gaugeFrames);
  const busy = await busyMoment(player);
  await player.page.close();
  return [...busy, ...(await leftBehind(await enter(browser, address, countGraphics)))];
}

export function measure() {
  process.env.LOCAL_BOTS = '0';
  return inBrowser('bench/charm/page.html', figures, 'test');
}
