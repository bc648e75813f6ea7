/*
 * Checks what a player sees before and while the game starts, mostly when something goes wrong. A
 * test usually bends the network or the page in the prepare step of openPage, then waits either
 * for the logon scene or for the words that the opening page shows instead. Errors that a test
 * provokes on purpose are taken off the page's list before it ends.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { openPage, shapes } from './harness.ts';
import { logOn } from './logOn.ts';
import { colorsOf } from './pixels.ts';

/** What shows where nothing is drawn. */
const bare = '#062F2E';

test.each(shapes)('the first scene fills a screen of $width × $height', async ({ width, height }) => {
  const player = await openPage({ viewport: { width, height } });
  await player.reaches('LogonScene');
  // The opening picture lies over the scene, and its colours would otherwise be measured in place
  // of the scene's.
  await player.page.locator('#opening').waitFor({ state: 'hidden' });
  const at = await colorsOf(await player.shot(`first-${width}x${height}`));
  expect([at(0, 0), at(width - 1, 0), at(0, height - 1), at(width - 1, height - 1)]).not.toContain(bare);
  // A hundred points from the top left corner to 99% of both sides, so none falls outside the
  // picture. More than 30 colours among them rule out a plain or empty screen.
  const diagonal = Array.from({ length: 100 }, (_, i) => at((i * width) / 100, (i * height) / 100));
  expect(new Set(diagonal).size).toBeGreaterThan(30);
});

test.each(['art', 'assets'])('a start whose %s cannot be fetched says so and offers another try', async (folder) => {
  const { page, errors } = await openPage({
    prepare: (page) => page.route(`**/${folder}/**`, (route) => route.abort()),
  });
  await page.getByText('加载失败').waitFor();
  expect(errors.splice(0).join()).toMatch(/Failed to (fetch|load)/);
  // The network must be whole again before the tap, or the second try would fail like the first.
  await page.unrouteAll();
  await page.getByText('加载失败').click();
  await page.waitForFunction(() => globalThis.probe?.scene() === 'LogonScene');
});

test('the other try leads past a copy of the page that an application keeps, and whose files are gone', async () => {
  // Matches only the bare address, such as one ending in :5000/, and stays in force throughout.
  // The other try can reach the scene only by asking for an address that this pattern does not
  // catch.
  const keptCopy = /:\d+\/$/;
  const { page, errors } = await openPage({
    prepare: (page) =>
      page.route(keptCopy, async (route) => {
        const response = await route.fetch();
        // Turns assets/index.js into assets/former-index.js, a name under which the server has no
        // script.
        await route.fulfill({ response, body: (await response.text()).replace(/assets\//g, '$&former-') });
      }),
  });
  await page.getByText('加载失败，点击重试').click();
  await page.waitForFunction(() => globalThis.probe?.scene() === 'LogonScene');
  errors.length = 0;
});

test('two fingers zoom into neither a field nor the first picture, which leaves the game its touches as it fades', async () => {
  const player = await openPage({ hasTouch: true });
  const { page } = player;
  // Playwright's own touchscreen can only tap, so a pinch has to go through the DevTools protocol.
  const fingers = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...places: number[][]) =>
    fingers.send('Input.dispatchTouchEvent', { type, touchPoints: places.map(([x, y], id) => ({ x, y, id })) });
  const scaleAfterPinch = async (x: number, y: number) => {
    await player.shot();
    await touch('touchStart', [x - 9, y], [x + 9, y]);
    // The fingers begin 18 pixels apart and end 360 apart, in nine steps. A page that took the
    // gesture for itself would then report a scale above 1.
    for (let way = 20; way < 200; way += 20) await touch('touchMove', [x - way, y], [x + way, y]);
    await touch('touchEnd');
    return page.evaluate(() => visualViewport?.scale);
  };
  await player.reaches('LogonScene');
  await page.touchscreen.tap(10, 300);
  await player.tapAll('agree', 'ButtonPasswd', 'Form/Account');
  const { x, y } = await player.spot('Form/Account');
  expect(await scaleAfterPinch(x, y)).toBe(1);
  // Without this attribute the opening picture comes back over the running scene, and the second
  // pinch lands on it.
  await page.evaluate(() => delete document.documentElement.dataset.state);
  await page.locator('#opening').waitFor();
  expect(await scaleAfterPinch(480, 320)).toBe(1);
});

test("a start without web fonts shows the player's own, and labels fetch the game's as soon as they can", async () => {
  const player = await openPage({ prepare: (page) => page.route('**/*.woff2', (route) => route.abort()) });
  const { page, errors } = player;
  await player.reaches('LogonScene');
  await page.unrouteAll();
  // The check is false as long as a font that these characters need is not loaded, so it turns
  // true only once a label has fetched it after the network's return.
  await expect.poll(() => page.evaluate(() => document.fonts.check('18px "Noto Sans SC"', '适龄提醒'))).toBe(true);
  expect(errors.splice(0).join()).toMatch('Failed to load');
});

/**
 * Each entry makes Chromium fail in one way as an older browser would: a script that does not
 * parse, no sign of module support, or pictures that cannot be decoded. The key completes the
 * test's title.
 */
const oldBrowsers: Record<string, (page: Page) => Promise<unknown>> = {
  'the syntax': (page) =>
    page.route('**/assets/*.js', (route) => route.fulfill({ contentType: 'text/javascript', body: 'newer words' })),
  async modules(page) {
    // The page can then no longer tell that modules are supported. Chromium would still run them,
    // which is why the assets are held back as well.
    await page.addInitScript(() => Reflect.deleteProperty(HTMLScriptElement.prototype, 'noModule'));
    await page.route('**/assets/**', (route) => route.abort());
  },
  async 'the pictures'(page) {
    await page.route(/:\d+\/$/, async (route) => {
      const response = await route.fetch();
      // Four more characters at the head of the base64 text push the picture's data back by three
      // bytes, so that its header is not where a decoder looks for it.
      await route.fulfill({ response, body: (await response.text()).replace('image/webp;base64,', '$&AAAA') });
    });
    await page.route('**/art/*.webp', (route) => route.fulfill({ body: 'newer pixels' }));
  },
};

test.each(Object.entries(oldBrowsers))(
  'a browser that does not know %s reads that it is too old',
  async (_, prepare) => {
    const { page, errors } = await openPage({ prepare });
    await page.getByText('浏览器版本过低，请升级后再来').waitFor();
    // Leaving the page first keeps it from adding further errors after the list is emptied.
    await page.goto('about:blank');
    errors.length = 0;
  },
);

test('a page that was left while it loaded loads anew when the player comes back', async () => {
  const player = await openPage({ prepare: (page) => page.route('**/art/**', (route) => route.abort()) });
  const { page, errors } = player;
  await page.getByText('加载失败').waitFor();
  await page.unrouteAll();
  // A browser sends this event with persisted set when it brings a page back from its back/forward
  // cache, scripts and failed state included.
  await page.evaluate(() => void dispatchEvent(new PageTransitionEvent('pageshow', { persisted: true })));
  await player.reaches('LogonScene');
  expect(errors.splice(0).join()).toMatch('Failed to fetch');
});

test('what others have put into the page is not held against the browser', async () => {
  // A script that does not parse, and a script and a picture that do not load: the same signs by
  // which an old browser is known. As the game's own files fail too, the page must speak of failed
  // loading and not of the browser.
  const foreign = '<script>newer words</script><script src="advert"></script><img src="advert">';
  const { page, errors } = await openPage({
    bypassCSP: true,
    async prepare(page) {
      await page.route(/:\d+\/$/, async (route) => {
        const response = await route.fetch();
        await route.fulfill({ response, body: (await response.text()).replace('<body>', `$&${foreign}`) });
      });
      await page.route(/\/(advert|assets\/.+)$/, (route) => route.abort());
    },
  });
  await page.getByText('加载失败，点击重试').waitFor();
  await page.goto('about:blank');
  errors.length = 0;
});

test('a build works below a path', async () => {
  const FOLDER = 'games/panda/';
  const strays: string[] = [];
  const player = await openPage({
    path: FOLDER,
    prepare: (page) =>
      page.route(/\/(games|assets|art|fonts|sound)\//, async (route) => {
        const address = route.request().url();
        // A request without the folder is noted but still let through, so that the start goes on
        // and the list at the end names all such addresses. One with it loses it on the way:
        // games/panda/assets/a.js is asked of the server as assets/a.js.
        if (!address.includes(FOLDER)) strays.push(address);
        await route.continue({ url: address.replace(FOLDER, '') });
      }),
  });
  await logOn(player, 'player3');
  expect(strays).toEqual([]);
});
