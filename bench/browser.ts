/** Gives a bench a real build in a real browser. */
import type { Browser } from 'playwright-core';
import { buildSite, launchBrowser, serveSite } from '../test/browser/site.ts';

/** A page that is isolated from other origins gets a finer clock. */
const headers = { 'Cross-Origin-Opener-Policy': 'same-origin', 'Cross-Origin-Embedder-Policy': 'require-corp' };

/** 10 Mbit/s, 50 ms away. */
export const mobile = { offline: false, latency: 50, downloadThroughput: 1_250_000, uploadThroughput: 250_000 };

/** A test build is the real one with the probe, through which a bench can find and tap nodes. */
export async function inBrowser<Result>(
  page: string,
  work: (browser: Browser, address: string) => Promise<Result>,
  mode: 'test' | 'production' = 'production',
) {
  const site = await buildSite([page], mode);
  const [server, browser] = await Promise.all([serveSite(site.folder, { headers }), launchBrowser()]);
  try {
    return await work(browser, server.address + page);
  } finally {
    await Promise.all([browser.close(), server.close()]);
    await site.discard();
  }
}
