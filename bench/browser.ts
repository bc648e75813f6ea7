/** Gives a bench a real build in a real browser. */
import type { Browser } from 'playwright-core';
import { buildSite, launchBrowser, serveSite } from '../test/browser/site.ts';

/** A page that is isolated from other origins gets a finer clock. */
const headers = { 'Cross-Origin-Opener-Policy': 'same-origin', 'Cross-Origin-Embedder-Policy': 'require-corp' };

export async function inBrowser<Result>(page: string, work: (browser: Browser, address: string) => Promise<Result>) {
  const site = await buildSite([page], 'production');
  const [server, browser] = await Promise.all([serveSite(site.folder, { headers }), launchBrowser()]);
  try {
    return await work(browser, server.address + page);
  } finally {
    await Promise.all([browser.close(), server.close()]);
    await site.discard();
  }
}
