/** Profile and settings on a phone's screen in Chromium: their first opening, and a large photo under the finger. */
import type { Browser } from 'playwright-core';
import { logOn } from '../test/browser/logOn.ts';
import { choosePhoto, photo } from '../test/browser/photos.ts';
import { Player } from '../test/browser/player.ts';
import { inBrowser } from './browser.ts';
import { type Figure, median } from './figure.ts';
import { gaugeFrames, takeFrames } from './gauge.ts';

const FRAME_MS = 17;
const VISITS = 3;
/** Until the slides have ended. */
const AFTERMATH_MS = 1000;

async function visit(browser: Browser, address: string) {
  const page = await browser.newPage({ viewport: { width: 844, height: 390 }, deviceScaleFactor: 2 });
  await page.addInitScript(gaugeFrames);
  await page.goto(address);
  const player = await logOn(new Player(page, []));

  async function longestFrame(deed: () => Promise<unknown>) {
    await page.waitForTimeout(AFTERMATH_MS);
    await takeFrames(page);
    await deed();
    await page.waitForTimeout(AFTERMATH_MS);
    return Math.max(...(await takeFrames(page)).map(([, ms]) => ms));
  }

  const settings = await longestFrame(() => player.tap('ButtonSet'));
  await player.tap('SettingLayer/ImageInfoBack/Header/Return');
  const profile = await longestFrame(() => player.tap('Player/Head/Press'));
  await choosePhoto(player, photo(4000, 3000, '#F00'));
  await player.sees('Use');
  await page.mouse.move(480, 200);
  await page.mouse.down();
  const pan = await longestFrame(() => page.mouse.move(420, 200, { steps: 30 }));
  await page.close();
  return { 'the settings open': settings, 'the profile opens': profile, 'a 12 megapixel photo pans': pan };
}

async function figures(browser: Browser, address: string): Promise<Figure[]> {
  const visits: Record<string, number>[] = [];
  for (let i = 0; i < VISITS; i++) visits.push(await visit(browser, address));
  return Object.keys(visits[0]).map((name) => {
    const times = visits.map((longest) => longest[name]);
    const detail = times.map((ms) => ms.toFixed(1)).join(', ');
    return { name: `longest frame: ${name}`, value: median(times), unit: 'ms', limit: FRAME_MS, detail };
  });
}

export const measure = () => inBrowser('index.html', figures, 'test');
