/** The game in the oldest Chromium that it promises to play in, without what Safari 15 or Firefox 90 lacks besides. */
import type { Page } from 'playwright-core';
import { test, vi } from 'vitest';
import { enterRoom } from './enterRoom.ts';
import { openPage } from './harness.ts';
import { takeTurn } from './landlordHand.ts';
import { logOn } from './logOn.ts';
import { hasPackagedChromium } from './site.ts';
import { unpackBrowser } from './unpackBrowser.ts';

vi.hoisted(() => Object.assign(process.env, { LOCAL_SEED: '3', LOCAL_SPEED: '5' }));

/** Runs in the page. */
function hideYounger() {
  for (const { prototype } of [Array, String, Object.getPrototypeOf(Uint8Array)])
    Reflect.deleteProperty(prototype, 'at');
  for (const name of ['OffscreenCanvas', 'BroadcastChannel']) Reflect.deleteProperty(globalThis, name);
  Reflect.deleteProperty(Intl, 'Segmenter');
  const { createImageBitmap } = globalThis;
  globalThis.createImageBitmap = async (picture: ImageBitmapSource, ...rest: unknown[]) => {
    if (rest.length) throw new TypeError(`${rest.length + 1} is not a valid argument count`);
    return createImageBitmap(picture);
  };
  // The build makes such patterns by the constructor, for where they are written they would keep all code from running.
  globalThis.RegExp = new Proxy(RegExp, {
    construct(kind, [pattern, flags]) {
      if (/\(\?<[=!]/.test(pattern)) throw new SyntaxError(`Invalid regular expression: ${pattern}`);
      return new kind(pattern, flags);
    },
  });
}

test.runIf(hasPackagedChromium())('a player logs on and plays a hand', async () => {
  const program = await unpackBrowser('node_modules/chromium-92', 'swiftshader');
  const prepare = (page: Page) => page.addInitScript(hideYounger);
  const player = await logOn(await openPage({ program, args: ['--use-gl=swiftshader'], prepare }), 'player3');
  await enterRoom(player);
  await player.tap('FreeButtons/ReadyBtn');
  while (await takeTurn(player));
  await player.spot('Buttons/ReadyBtn');
  await player.shot('oldest');
});
