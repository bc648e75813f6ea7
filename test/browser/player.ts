/** A player at the page, who finds things by the paths of their nodes. It needs no test runner, so benches use it too. */
import { setTimeout } from 'node:timers/promises';
import type { Page } from 'playwright-core';
import type { Point } from '../../src/engine/app.ts';
import type {} from '../../src/engine/probe.ts';
import { PATIENCE_MS } from '../patience.ts';
import type {} from './thriftyDrawing.ts';

const INTERVAL_MS = 40;

/** Asks again and again, also after an error, until the answer is the wanted one. */
export async function waitFor<T>(what: string, ask: () => Promise<T>, isWanted: (answer: T) => unknown = Boolean) {
  const deadline = performance.now() + PATIENCE_MS;
  let last: unknown;
  do {
    try {
      const answer = await ask();
      if (isWanted(answer)) return answer;
      last = JSON.stringify(answer);
    } catch (error) {
      last = error;
    }
    await setTimeout(INTERVAL_MS);
  } while (performance.now() < deadline);
  throw new Error(`Waited in vain for ${what}. The last answer: ${last}`);
}

export class Player {
  constructor(
    readonly page: Page,
    /** What the page has thrown or logged as an error. A test that expects some takes them out. */
    readonly errors: string[],
    private readonly hasFingers = false,
  ) {}

  /** Waits until the scene runs and no other is on its way. */
  async reaches(scene: string) {
    const running = () =>
      this.page.evaluate((scene) => globalThis.probe?.soon(probe.scene, (name) => name === scene), scene);
    await waitFor(scene, running, (name) => name === scene);
  }

  isShown(path: string) {
    return this.page.evaluate((path) => probe.isShown(path), path);
  }

  async sees(path: string) {
    await this.seesAny(path);
  }

  /** Waits for any of these nodes, and gives the path of the first that is shown. */
  seesAny(...paths: string[]) {
    const first = () => this.page.evaluate((paths) => probe.soon(() => paths.find(probe.isShown) ?? ''), paths);
    return waitFor(paths.join(' or '), first);
  }

  /** Waits until a label, anywhere or below a path, says something that holds this text. */
  async reads(text: string, path?: string) {
    const texts = () =>
      this.page.evaluate(
        ({ path, text }) =>
          probe.soon(
            () => probe.texts(path).join('\n'),
            (all) => all.includes(text),
          ),
        { path, text },
      );
    await waitFor(`"${text}"`, texts, (all) => all.includes(text));
  }

  /** The middle of a node on the page, as soon as a finger can reach it there and it has come to rest. */
  async spot(path: string) {
    let point = { x: 0, y: 0 };
    const rests = async () => {
      const [before, after] = await this.page.evaluate(async (path) => {
        const first = await probe.soon(() => probe.spot(path));
        for (let i = 0; i < 2; i++) await new Promise(requestAnimationFrame);
        return [first, probe.spot(path)];
      }, path);
      point = after;
      return Math.hypot(after.x - before.x, after.y - before.y);
    };
    await waitFor(`${path} to come to rest`, rests, (way) => way < 2);
    return point;
  }

  async tap(path: string) {
    while (!(await this.click(path, await this.spot(path))));
  }

  /** For what may be gone by now: taps it if a finger can reach it at this moment, and says whether it has. */
  async tapIfThere(path: string) {
    const spot = await this.page.evaluate((path) => probe.spot(path), path).catch(() => undefined);
    return !!spot && this.click(path, spot);
  }

  /** False if the node has moved off or been covered meanwhile. Then nothing has been touched. */
  private async click(path: string, { x, y }: Point) {
    await this.page.evaluate((path) => probe.aimAt(path), path);
    await (this.hasFingers ? this.page.touchscreen.tap(x, y) : this.page.mouse.click(x, y));
    // The click may have ended the page.
    return !(await this.page.evaluate(() => probe.endAim()).catch(() => false));
  }

  async tapAll(...paths: string[]) {
    for (const path of paths) await this.tap(path);
  }

  /** Replaces the text of an edit box, and leaves it. */
  async type(path: string, text: string) {
    await this.tap(path);
    // Not by a locator, which the oldest browser does not know.
    const select = () => {
      const input = document.querySelector<HTMLInputElement | HTMLTextAreaElement>('input, textarea');
      input?.select();
      return !!input;
    };
    await waitFor('an edit box', () => this.page.evaluate(select));
    await this.page.keyboard.insertText(text);
    await this.page.evaluate(() => document.querySelector<HTMLElement>('input, textarea')?.blur());
  }

  /** Waits for a message box that holds this text, and answers it. */
  async isTold(text: string, answer = 'btn_sure') {
    await this.reads(text, 'TipNode');
    await this.tap(answer);
  }

  /** As when the player turns to another tab, or comes back from it. */
  async hide(hidden: boolean) {
    await this.page.evaluate((value) => {
      Object.defineProperty(document, 'hidden', { value, configurable: true });
      document.dispatchEvent(new Event('visibilitychange'));
    }, hidden);
  }

  /** Gives a picture of the page. With a name it is kept, as shots/browser/<name>.png. */
  async shot(name?: string) {
    await this.page.evaluate<unknown>(() => globalThis.drawScreen?.() ?? new Promise(requestAnimationFrame));
    return this.page.screenshot({ path: name && `shots/browser/${name}.png`, animations: 'disabled' });
  }
}
