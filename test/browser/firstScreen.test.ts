import { expect, test } from 'vitest';
import { openPage, shapes } from './harness.ts';
import { colorsOf } from './pixels.ts';

/** What shows where nothing is drawn. */
const bare = '#062F2E';

test.each(shapes)('the first scene fills a screen of $width × $height', async ({ width, height }) => {
  const player = await openPage({ viewport: { width, height } });
  await player.reaches('LogonScene');
  await player.page.locator('#opening').waitFor({ state: 'hidden' });
  const at = await colorsOf(await player.shot(`first-${width}x${height}`));
  expect([at(0, 0), at(width - 1, 0), at(0, height - 1), at(width - 1, height - 1)]).not.toContain(bare);
  const diagonal = Array.from({ length: 100 }, (_, i) => at((i * width) / 100, (i * height) / 100));
  expect(new Set(diagonal).size).toBeGreaterThan(30);
});

test('a start that fails says so and offers another try', async () => {
  const { page, errors } = await openPage({ prepare: (page) => page.route('**/art/**', (route) => route.abort()) });
  await page.getByText('加载失败').waitFor();
  expect(errors.splice(0).join()).toContain('Failed to fetch');
  await page.unrouteAll();
  await page.getByText('加载失败').click();
  await page.waitForFunction(() => globalThis.probe?.scene() === 'LogonScene');
});
