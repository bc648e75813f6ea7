/*
 * Checks how frames, sheets and pictures by address are loaded and cached, with a spy on
 * `assetSource.image` to count and fail fetches. The module's caches last from test to test, so
 * the first test relies on "common" not having been loaded before it.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { Atlas, assetSource, clearPictureCache, frameOf, loadFrame, loadSheets } from './assets.ts';

const dot = `data:image/svg+xml,<svg xmlns="http://www.w3.org/2000/svg" width="3" height="2"/>`;
afterEach(() => vi.restoreAllMocks());

test('a frame has its size before its sheet has come; a sheet comes once, and can be tried again', async () => {
  // Only the first fetch fails; later ones reach the real source.
  const image = vi.spyOn(assetSource, 'image').mockRejectedValueOnce(new Error('offline'));
  const [coin, panel] = await Promise.all([loadFrame('ui/coin'), loadFrame('ui/panel')]);
  expect({
    width: coin.width,
    height: coin.height,
    resolution: coin.source.resolution,
    fetched: image.mock.calls,
  }).toEqual({ width: 48, height: 48, resolution: 2, fetched: [] });
  expect(panel.defaultBorders).toBeDefined();
  expect(new Atlas('ui').frame('coin')).toBe(coin);

  await expect(loadSheets(['common'])).rejects.toThrow('did not load');
  // Two loads at once share one fetch, which makes two with the failed one. The failure must not
  // be remembered, or this would reject as well.
  await Promise.all([loadSheets(['common']), loadSheets(['common'])]);
  expect(image).toHaveBeenCalledTimes(2);
  expect([coin.source.resourceWidth, coin.source.resourceHeight]).toEqual([
    coin.source.pixelWidth,
    coin.source.pixelHeight,
  ]);
});

// "constructor" would be found on any plain object, so the sheets must be looked up by their own
// names alone.
test('what no sheet has is refused by name', async () => {
  await expect(loadFrame('ui/nothing')).rejects.toThrow('"ui/nothing"');
  await expect(loadSheets(['constructor'])).rejects.toThrow('"constructor"');
});

test('progress counts pages up to their total', async () => {
  const seen: string[] = [];
  await loadSheets(['lake'], (completed, total) => seen.push(`${completed}/${total}`));
  expect(seen).toEqual(['0/2', '1/2', '2/2']);
});

test('a picture by address is kept until the cache is cleared, which spoils no frame in use', async () => {
  const [first, coin] = await Promise.all([loadFrame(dot), loadFrame('ui/coin')]);
  expect({ width: first.width, frame: frameOf(dot), loaded: await loadFrame(dot) }).toEqual({
    width: 3,
    frame: first,
    loaded: first,
  });
  // Clearing drops the cache entry but leaves the texture alive for sprites that show it. Frames
  // from sheets are not touched, and the next load of the address makes a new texture.
  clearPictureCache();
  expect({ frame: frameOf(dot), isDestroyed: first.destroyed, isKept: frameOf('ui/coin') === coin }).toEqual({
    frame: null,
    isDestroyed: false,
    isKept: true,
  });
  expect(await loadFrame(dot)).not.toBe(first);
});
