/** A new player's waits on the way into the lobby and its daily panel, on this machine and on a phone's line. */
import type { Browser, Page } from 'playwright-core';
import { READY_PASSWORD } from '../localserver/people/readyAccounts.ts';
import type {} from '../src/engine/probe.ts';
import { desktop, inBrowser, mobile } from './browser.ts';
import { type Figure, median } from './figure.ts';

/** Between two taps: far shorter than a player needs for a field. */
const PAUSE_MS = 300;

/** Runs in the page: the moment at which a node shows or a scene runs, and the kilobytes that have come by then. */
async function arrival(name: string) {
  while (!globalThis.probe?.isShown(name) && globalThis.probe?.scene() !== name)
    await new Promise(requestAnimationFrame);
  const files = [...performance.getEntriesByType('navigation'), ...performance.getEntriesByType('resource')];
  const bytes = (files as PerformanceResourceTiming[]).reduce((sum, file) => sum + file.transferSize, 0);
  return { ms: performance.now(), kB: bytes / 1000 };
}

/** Runs in the page: waits until a finger can reach the node and it has come to rest. */
async function restingSpot(path: string) {
  for (let before: unknown; ; await new Promise(requestAnimationFrame)) {
    try {
      const point = probe.spot(path);
      if (point.x === before) return { ...point, ms: performance.now() };
      before = point.x;
    } catch {}
  }
}

async function tap(page: Page, path: string, text = '') {
  await page.waitForTimeout(PAUSE_MS);
  const { x, y, ms } = await page.evaluate(restingSpot, path);
  await page.mouse.click(x, y);
  if (text) await page.keyboard.insertText(text);
  return ms;
}

async function visit(browser: Browser, address: string, line?: typeof mobile) {
  const page = await browser.newPage(desktop);
  if (line) await (await page.context().newCDPSession(page)).send('Network.emulateNetworkConditions', line);
  await page.goto(address, { waitUntil: 'commit' });
  const usable = await page.evaluate(arrival, 'agree');
  await tap(page, 'agree');
  await tap(page, 'ButtonPasswd');
  await tap(page, 'Form/Account', 'player1');
  await tap(page, 'Form/Password', READY_PASSWORD);
  const pressed = await tap(page, 'Form/Login');
  const lobby = await page.evaluate(arrival, 'LobbyScene');
  const greeted = await page.evaluate(arrival, 'DayLayer');
  await page.reload({ waitUntil: 'commit' });
  const again = await page.evaluate(arrival, 'LobbyScene');
  await page.close();
  return {
    usable: usable.ms,
    toLobby: lobby.ms - pressed,
    toPanel: greeted.ms - lobby.ms,
    again: again.ms,
    kB: greeted.kB,
  };
}

async function figures(browser: Browser, address: string): Promise<Figure[]> {
  const found: Figure[] = [];
  for (const [where, line, slack] of [
    ['same machine', undefined, 1],
    ['10 Mbit/s and 50 ms', mobile, 2],
  ] as const) {
    const visits: Awaited<ReturnType<typeof visit>>[] = [];
    for (let i = 0; i < 3; i++) visits.push(await visit(browser, address, line));
    const of = (key: keyof (typeof visits)[number]) => median(visits.map((each) => each[key]));
    found.push(
      { name: `navigation to a usable logon, ${where}`, value: of('usable'), unit: 'ms', limit: 1750 * slack },
      { name: `"log on" to the lobby, ${where}`, value: of('toLobby'), unit: 'ms', limit: 1000 * slack },
      { name: `lobby to daily panel, ${where}`, value: of('toPanel'), unit: 'ms', limit: 500 * slack },
      { name: `reload to the lobby, ${where}`, value: of('again'), unit: 'ms', limit: 2000 * slack },
    );
    if (line) found.push({ name: 'downloaded until the daily panel', value: of('kB'), unit: 'kB', limit: 3000 });
  }
  return found;
}

export const measure = () => inBrowser('index.html', figures, 'test', { LOCAL_SIGNED: '0' });
