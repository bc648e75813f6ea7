import { afterEach, expect, test, vi } from 'vitest';
import { Atlas, assetSource, clearPictureCache, frameOf, loadFrame, loadSheets } from './assets.ts';

const dot = `data:image/svg+xml,<svg xmlns="http://www.w3.org/2000/svg" width="3" height="2"/>`;
afterEach(() => vi.restoreAllMocks());

test('a path brings its sheet once, in design units, and a failed load can be tried again', async () => {
  const image = vi.spyOn(assetSource, 'image').mockRejectedValueOnce(new Error('offline'));
  await expect(loadFrame('ui/coin')).rejects.toThrow('did not load');
  expect(new Atlas('ui').frame('coin')).toBeNull();

  const [coin, panel] = await Promise.all([loadFrame('ui/coin'), loadFrame('ui/panel')]);
  expect(image).toHaveBeenCalledTimes(2);
  expect([coin.width, coin.height, coin.source.resolution]).toEqual([48, 48, 2]);
  expect(panel.defaultBorders).toBeDefined();
  expect(new Atlas('ui').frame('coin')).toBe(coin);
});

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
  expect([first.width, frameOf(dot), await loadFrame(dot)]).toEqual([3, first, first]);
  clearPictureCache();
  expect([frameOf(dot), first.destroyed, frameOf('ui/coin') === coin]).toEqual([null, false, true]);
  expect(await loadFrame(dot)).not.toBe(first);
});
