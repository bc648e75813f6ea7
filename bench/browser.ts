/** Gives a bench a real build in a real browser, with local servers of its own. */
import type { Browser, BrowserContextOptions } from 'playwright-core';
import { once } from '../src/engine/once.ts';
import { logOn } from '../test/browser/logOn.ts';
import { Player } from '../test/browser/player.ts';
import { buildSite, launchBrowser, serveSite } from '../test/browser/site.ts';

/** A page that is isolated from other origins gets a finer clock. */
const headers = { 'Cross-Origin-Opener-Policy': 'same-origin', 'Cross-Origin-Embedder-Policy': 'require-corp' };

/** 10 Mbit/s, 50 ms away. */
export const mobile = { offline: false, latency: 50, downloadThroughput: 1_250_000, uploadThroughput: 250_000 };

export const desktop = { viewport: { width: 1138, height: 640 } };
export const phone = { viewport: { width: 844, height: 390 }, deviceScaleFactor: 2 };
/** The desktop with a sixteenth of its pixels: filling them is most of software GL's work. */
export const coarse = { ...desktop, deviceScaleFactor: 0.25 };

/** The client with handles on what no single player can do. */
export const WITH_HANDLES = 'bench/client/page.html';

type Work<Result> = (browser: Browser, address: string) => Promise<Result>;
type Switches = Record<`LOCAL_${string}`, string>;

const builds = new Map<string, ReturnType<typeof buildSite>>();
let lastStart: Promise<unknown> = Promise.resolve();

export const discardBuilds = () => Promise.allSettled([...builds.values()].map(async (site) => (await site).discard()));

/** The servers read their switches from the environment, so only one starts at a time. */
function start(folder: string, switches: Switches) {
  const started = lastStart.then(() => {
    const before = process.env;
    process.env = { ...before, ...switches };
    return Promise.all([serveSite(folder, { headers }), launchBrowser()]).finally(() => (process.env = before));
  });
  lastStart = Promise.allSettled([started]);
  return started;
}

/** A page is built once in a run. A test build is the real one with the probe, which finds nodes for a bench to tap. */
export async function inBrowser<Result>(
  page: string,
  work: Work<Result>,
  mode: 'test' | 'production' = 'production',
  switches: Switches = {},
) {
  const { folder } = await once(builds, `${mode} ${page}`, () => buildSite([page], mode));
  const [server, browser] = await start(folder, switches);
  try {
    return await work(browser, server.address + page);
  } finally {
    await Promise.all([browser.close(), server.close()]);
  }
}

export interface Setting {
  page?: string;
  screen: BrowserContextOptions;
  /** Runs in the page before the client does. */
  prepare?(): void;
  switches?: Switches;
}

/** Opens a fresh page at the logon screen, and closes it after the player's deeds. */
export type Visit = <Result>(deeds: (player: Player) => Promise<Result>) => Promise<Result>;

/** For several visits to the same servers. */
export function withVisits<Result>(setting: Setting, work: (visit: Visit) => Promise<Result>) {
  const { screen, prepare, switches } = setting;
  const visits: Work<Result> = (browser, address) =>
    work(async (deeds) => {
      const page = await browser.newPage(screen);
      page.on('pageerror', console.error);
      if (prepare) await page.addInitScript(prepare);
      await page.goto(address);
      const player = new Player(page, []);
      await player.reaches('LogonScene');
      return deeds(player).finally(() => page.close());
    });
  return inBrowser(setting.page ?? 'index.html', visits, 'test', { LOCAL_SEED: '3', ...switches });
}

/** One visit, from the lobby on. */
export const asPlayer = <Result>(setting: Setting & { account?: string }, deeds: (player: Player) => Promise<Result>) =>
  withVisits(setting, (visit) => visit((player) => logOn(player, setting.account).then(deeds)));
