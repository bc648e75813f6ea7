/** Plays the built page in Chromium, by the paths of its nodes. Each test file has its own servers and browser. */
import type { BrowserContextOptions, Page } from 'playwright-core';
import { afterAll, expect, inject, onTestFinished } from 'vitest';
import type {} from '../../src/engine/probe.ts';
import { launchBrowser, serveSite } from './site.ts';

/** The design size, a phone and a tablet. */
export const shapes = [
  { width: 960, height: 640 },
  { width: 1138, height: 640 },
  { width: 960, height: 720 },
];

const patience = { timeout: 20_000, interval: 30 };
const [firstServer, browser] = await Promise.all([serveSite(inject('site')), launchBrowser()]);
let server = firstServer;
afterAll(() => Promise.all([browser.close(), server.close()]));

/** Cuts every connection, as a crash would, and serves again on the same port. */
export async function restartServer() {
  const port = Number(new URL(server.address).port);
  await server.close();
  server = await serveSite(inject('site'), { port, strictPort: true });
}

export class Player {
  constructor(
    readonly page: Page,
    /** What the page has thrown or logged as an error. A test that expects some takes them out. */
    readonly errors: string[],
  ) {}

  /** Waits until the scene runs and no other is on its way. */
  async reaches(scene: string) {
    await expect.poll(() => this.page.evaluate(() => globalThis.probe?.scene()), patience).toBe(scene);
  }

  async sees(path: string) {
    const isShown = () => this.page.evaluate((path) => globalThis.probe?.isShown(path), path);
    await expect.poll(isShown, { ...patience, message: `"${path}" is shown` }).toBe(true);
  }

  /** Waits until a label, anywhere or below a path, says something that holds this text. */
  async reads(text: string, path?: string) {
    const texts = () => this.page.evaluate((path) => probe.texts(path).join('\n'), path);
    await expect.poll(texts, patience).toContain(text);
  }

  /** The middle of a node on the page, as soon as a finger can reach it there and it has come to rest. */
  async spot(path: string) {
    let point = { x: 0, y: 0 };
    const rests = async () => {
      const [before, after] = await this.page.evaluate(async (path) => {
        const first = probe.spot(path);
        for (let i = 0; i < 2; i++) await new Promise(requestAnimationFrame);
        return [first, probe.spot(path)];
      }, path);
      point = after;
      return Math.hypot(after.x - before.x, after.y - before.y);
    };
    await expect.poll(rests, patience).toBeLessThan(2);
    return point;
  }

  async tap(path: string) {
    const { x, y } = await this.spot(path);
    await this.page.mouse.click(x, y);
  }

  /** Replaces the text of an edit box, and leaves it. */
  async type(path: string, text: string) {
    await this.tap(path);
    const input = this.page.locator('input, textarea');
    await input.fill(text);
    await input.evaluate((element) => element.blur());
  }

  /** Writes shots/browser/<name>.png, and gives the picture. */
  async shot(name: string) {
    await this.page.evaluate(() => new Promise(requestAnimationFrame));
    return this.page.screenshot({ path: `shots/browser/${name}.png`, animations: 'disabled' });
  }
}

interface Visit extends BrowserContextOptions {
  /** What follows the server's address. */
  path?: string;
  /** Runs before the page loads. */
  prepare?(page: Page): Promise<unknown>;
}

/** Opens the page with an empty store for the length of a test, which fails if the page throws or logs an error. */
export async function openPage({ path = '', prepare, ...options }: Visit = {}) {
  const context = await browser.newContext({ viewport: shapes[0], ...options });
  const page = await context.newPage();
  const errors: string[] = [];
  page.on('pageerror', (error) => errors.push(error.stack ?? error.message));
  // A refused connection is the browser's own line, and the client's to deal with.
  page.on('console', (line) => line.type() === 'error' && !/^WebSocket/.test(line.text()) && errors.push(line.text()));
  onTestFinished(async () => {
    await context.close();
    expect(errors, 'errors of the page').toEqual([]);
  });
  await prepare?.(page);
  await page.goto(server.address + path);
  return new Player(page, errors);
}
