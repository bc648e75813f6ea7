/** The decoded pictures that Chromium holds on a tour of all seven tables, with every window of theirs and the lobby's. */
import { asPlayer, coarse, WITH_HANDLES } from './browser.ts';
import type {} from './client/page.ts';
import { places } from './places.ts';

declare global {
  /** In bytes. */
  var decoded: { now: number; most: number };
}

/** Runs in the page. A sheet's page is a bitmap until it is closed; a picture by address counts for good. */
function countDecoded() {
  globalThis.decoded = { now: 0, most: 0 };
  function note({ width, height }: ImageBitmap | HTMLImageElement, sign = 1) {
    decoded.now += sign * 4 * width * height;
    decoded.most = Math.max(decoded.most, decoded.now);
  }
  const [create, { close }, { decode }] = [createImageBitmap, ImageBitmap.prototype, HTMLImageElement.prototype];
  globalThis.createImageBitmap = async (...args: unknown[]) => {
    const bitmap: ImageBitmap = await Reflect.apply(create, globalThis, args);
    note(bitmap);
    return bitmap;
  };
  ImageBitmap.prototype.close = function () {
    note(this, -1);
    close.call(this);
  };
  HTMLImageElement.prototype.decode = function () {
    return decode.call(this).then(() => note(this));
  };
}

export const count = () =>
  asPlayer({ page: WITH_HANDLES, screen: coarse, prepare: countDecoded, account: 'monthly' }, async (player) => {
    const held: number[] = [];
    async function openAll() {
      await player.page.evaluate(() => windowsBench.drawAll());
      held.push(await player.page.evaluate(() => decoded.now / 1e6));
    }
    await openAll();
    for (const place of Object.values(places)) {
      await place.enter(player);
      await openAll();
      await place.leave(player);
      await openAll();
    }
    const most = await player.page.evaluate(() => decoded.most / 1e6);
    const [name, value] = ['decoded pictures, wherever the tour ends', Math.max(...held)];
    return [{ name, value, unit: 'MB', limit: 130, detail: `${most.toFixed(0)} for a moment, between two scenes` }];
  });
