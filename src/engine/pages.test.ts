/*
 * Checks when pages of pictures fetch their pixels, and when they give them up. Most tests show a
 * coin or open a scene, then call `middle()`, which paints and reads the colour there: painting
 * starts a fetch, and `arrival()` waits for it. `fetches` watches the real image source and is
 * shared by all tests, so its counts hold only because it is cleared after each.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { colorAt, openScene, pass, settle, show } from '../../test/stage.ts';
import { assetSource, canvas, frameOf, keepOnlySheets, loadSheets, registerScenes, sprite } from './index.ts';
import { PageSource, uploads } from './pages.ts';

const BLANK = '#000000';
const middle = () => colorAt({ x: 480, y: 320 });
const hasPixels = (path: string) => !!frameOf(path)?.source.resource;
const fetches = vi.spyOn(assetSource, 'image');

/** Waits for the fetches that have begun, and begins none. */
const arrival = () => Promise.allSettled(fetches.mock.results.map(({ value }) => value)).then(settle);

const coin = (active = true) => sprite('coin', { picture: 'ui/coin', active });
const listing =
  (...sheets: string[]) =>
  async () => ({ sheets, build: () => canvas([coin()]) });
// Each scene shows the same coin and they differ only in their sheets, so a coin can be drawn
// whose sheet the running scene does not list.
registerScenes({
  first: listing('common'),
  second: listing('cards'),
  third: listing('heads'),
  fourth: listing('common', 'zodiac'),
});

beforeEach(() => loadSheets([]));
afterEach(() => {
  show(canvas([]));
  keepOnlySheets([]);
  fetches.mockClear();
});

test('a hidden sprite has its size and fetches nothing; shown, it appears', async () => {
  const node = show(coin(false));
  expect({ width: node.width, color: middle(), fetches: fetches.mock.calls }).toEqual({
    width: 48,
    color: BLANK,
    fetches: [],
  });
  node.active = true;
  expect(middle()).toBe(BLANK);
  await arrival();
  expect(middle()).not.toBe(BLANK);
  expect(fetches).toHaveBeenCalledTimes(1);
});

test('after a failure it asks again in two seconds, however often it is painted meanwhile', async () => {
  // Only the next fetch fails; later ones reach the real source again.
  fetches.mockRejectedValueOnce(new Error('offline'));
  const node = show(coin());
  middle();
  await arrival();
  pass(1.9);
  // A new width marks the picture as changed, so the coin is painted again at 1.9 seconds, still
  // without a second fetch. The next 0.2 make 2.1, past the wait.
  node.width = 60;
  expect({ color: middle(), fetches: fetches.mock.calls.length }).toEqual({ color: BLANK, fetches: 1 });
  pass(0.2);
  middle();
  await arrival();
  expect(middle()).not.toBe(BLANK);
});

test("a third scene frees the first one's pages, which come again when drawn; one built anew frees none", async () => {
  const held = () => ['ui/coin', 'cards/00'].map(hasPixels);
  // Opening `second` twice must not count as two scenes, or the coin's page would already be gone.
  for (const name of ['first', 'second', 'second']) await openScene(name);
  expect(held()).toEqual([true, true]);
  const shown = middle();
  await openScene('third');
  expect({ held: held(), color: middle() }).toEqual({ held: [false, true], color: BLANK });
  await arrival();
  expect(middle()).toBe(shown);
  await openScene('third');
  expect(held()).toEqual([true, true]);
});

test('when memory runs short, the scene before gives up its pages, but for those that are drawn', async () => {
  for (const name of ['fourth', 'second']) await openScene(name);
  middle();
  const held = () => ['ui/coin', 'zodiac/meadow', 'cards/00'].map(hasPixels);
  await loadSheets(['lobby']);
  expect(held()).toEqual([true, true, true]);
  await loadSheets(['creatures', 'table', 'mahjong', 'gala']);
  // The coin's page stays because `middle()` painted it, and the cards belong to the running
  // scene.
  expect(held()).toEqual([true, false, true]);
});

test.each(['has come', 'is on its way'])('a page that is freed when it %s is closed and not uploaded', async (when) => {
  const close = vi.fn();
  const page = new PageSource([1, 1], 1, async () => ({ width: 1, height: 1, close }));
  const loading = page.load();
  // Otherwise `free()` runs first, and `load()` itself closes the late pixels. Either way that
  // happens once.
  if (when === 'has come') await loading;
  page.free();
  await loading;
  expect({ resource: page.resource, isWaiting: uploads.has(page), closed: close.mock.calls.length }).toEqual({
    resource: undefined,
    isWaiting: false,
    closed: 1,
  });
});
