/** Plays the built page in Chromium, by the paths of its nodes. Each test file has its own servers and browser. */
import type { BrowserContextOptions, Page } from 'playwright-core';
import { afterAll, expect, inject, onTestFinished } from 'vitest';
import { PATIENCE_MS } from '../patience.ts';
import { Player } from './player.ts';
import { launchBrowser, serveSite } from './site.ts';
import { thriftyDrawing } from './thriftyDrawing.ts';

export { Player };

/** The design size, a phone and a tablet. */
export const shapes = [
  { width: 960, height: 640 },
  { width: 1138, height: 640 },
  { width: 960, height: 720 },
];

// However fast a test has the bots play, its own player gets more time than the clock shows, for the machine may be busy.
process.env.LOCAL_PATIENT ??= '5';

/** A lost connection is the browser's own line, and the client's to deal with. */
const LOST_CONNECTION = /^WebSocket|^Failed to load resource: net::ERR_(CONNECTION_|EMPTY_RESPONSE)/;

/** Or the next free one. It lies below those that the system hands out, so that nobody takes it during a restart. */
const FIRST_PORT = 20_000 + (process.pid % 10_000);

const [firstServer, browser] = await Promise.all([serveSite(inject('site'), { port: FIRST_PORT }), launchBrowser()]);
let server = firstServer;
afterAll(() => Promise.all([browser.close(), server.close()]));

/** Cuts every connection, as a crash would, and serves again on the same port once `meanwhile` has ended. */
export async function restartServer(meanwhile?: () => Promise<unknown>) {
  const port = Number(new URL(server.address).port);
  await server.close();
  try {
    await meanwhile?.();
  } finally {
    server = await serveSite(inject('site'), { port, strictPort: true });
  }
}

interface Visit extends BrowserContextOptions {
  /** What follows the server's address. */
  path?: string;
  /** Chromium's switches, for a page that needs a browser of its own. */
  args?: string[];
  /** The path of another Chromium than that of all tests. */
  program?: string;
  /** Every frame reaches the screen, and not only those that are looked at. */
  drawsAll?: boolean;
  /** Runs before the page loads. */
  prepare?(page: Page): Promise<unknown>;
}

/** Opens the page with an empty store for the length of a test, which fails if the page throws or logs an error. */
export async function openPage({ path = '', prepare, args, program, drawsAll, ...options }: Visit = {}) {
  const own = args && (await launchBrowser(args, program));
  const context = await (own ?? browser).newContext({ viewport: shapes[0], ...options });
  context.setDefaultTimeout(PATIENCE_MS);
  const page = await context.newPage();
  const errors: string[] = [];
  page.on('pageerror', (error) => errors.push(error.stack ?? error.message));
  page.on(
    'console',
    (line) => line.type() === 'error' && !LOST_CONNECTION.test(line.text()) && errors.push(line.text()),
  );
  onTestFinished(async () => {
    await context.close();
    await own?.close();
    expect(errors, `errors of the page: ${errors.join('\n')}`).toEqual([]);
  });
  if (!drawsAll) await page.addInitScript(thriftyDrawing);
  await prepare?.(page);
  await page.goto(server.address + path);
  return new Player(page, errors, options.hasTouch);
}
