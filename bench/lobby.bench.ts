/** The lobby on a phone's screen in Chromium: the longest frame that each first press causes, its handler included. */
import type { Browser } from 'playwright-core';
import { logOn } from '../test/browser/logOn.ts';
import { Player } from '../test/browser/player.ts';
import { inBrowser } from './browser.ts';
import { type Figure, median } from './figure.ts';
import { gaugeFrames, takeFrames } from './gauge.ts';

const FRAME_MS = 16;
const VISITS = 5;
/** Until the fades have ended. */
const AFTERMATH_MS = 1000;
const PRESSES = [
  ['the first room list', 'Game106'],
  ['back to the games', 'ButtonReturn'],
  ['the friend tab', 'CheckBoxDiamond'],
  ['the contest tab', 'CheckBoxMatch'],
  ['the gold tab', 'CheckBoxGold'],
  ['the sort window', 'ButtonSort'],
];

async function visit(browser: Browser, address: string) {
  const page = await browser.newPage({ viewport: { width: 844, height: 390 }, deviceScaleFactor: 2 });
  await page.addInitScript(gaugeFrames);
  await page.goto(address);
  // No award pops up for this account.
  const player = await logOn(new Player(page, []), 'monthly');
  await page.waitForTimeout(AFTERMATH_MS);
  const longest: number[] = [];
  for (const [, path] of PRESSES) {
    const { x, y } = await player.spot(path);
    await takeFrames(page);
    await page.mouse.click(x, y);
    await page.waitForTimeout(AFTERMATH_MS);
    longest.push(Math.max(...(await takeFrames(page)).map(([, ms]) => ms)));
  }
  await page.close();
  return longest;
}

async function figures(browser: Browser, address: string): Promise<Figure[]> {
  const visits: number[][] = [];
  for (let i = 0; i < VISITS; i++) visits.push(await visit(browser, address));
  return PRESSES.map(([name], i) => {
    const times = visits.map((longest) => longest[i]);
    const detail = times.map((ms) => ms.toFixed(1)).join(', ');
    return { name: `longest frame: ${name}`, value: median(times), unit: 'ms', limit: FRAME_MS, detail };
  });
}

export const measure = () => inBrowser('index.html', figures, 'test');
