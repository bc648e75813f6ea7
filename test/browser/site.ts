/** Builds pages, serves them with the local servers, and starts a browser: for the browser tests and the benches. */
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import shipped from '@sparticuz/chromium';
import { chromium } from 'playwright-core';
import { build, type PreviewOptions, preview } from 'vite';

/** Each build has a folder of its own, so that runs side by side leave each other alone. */
export async function buildSite(pages: string[], mode: 'test' | 'production') {
  const folder = await mkdtemp(join(tmpdir(), 'parlour-'));
  const discard = () => rm(folder, { recursive: true, force: true });
  try {
    await build({ mode, logLevel: 'error', build: { outDir: folder, rolldownOptions: { input: pages } } });
  } catch (error) {
    await discard();
    throw error;
  }
  return { folder, discard };
}

/** On a free port, unless the options name one. The servers start with fresh accounts. */
export async function serveSite(folder: string, options: PreviewOptions = {}) {
  const server = await preview({
    mode: 'test',
    logLevel: 'error',
    build: { outDir: folder },
    preview: { host: '127.0.0.1', port: 0, open: false, ...options },
  });
  return { address: server.resolvedUrls?.local[0] ?? '', close: () => server.close() };
}

/** The Chromium that comes with the packages, or the one that the variable CHROMIUM names. */
export const chromiumPath = async () => process.env.CHROMIUM || (await shipped.executablePath());

/** On a busy machine Chromium now and then crashes while it starts, before it has seen a page of ours. */
export async function launchBrowser() {
  const executablePath = await chromiumPath();
  const launch = () => chromium.launch({ executablePath });
  return launch().catch(launch);
}
