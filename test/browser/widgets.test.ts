/*
 * Works the sample page `widgets.html` in a real browser, to check typing, pointers, drawing,
 * fonts and embedded web pages. A test opens the page through `openPage`, acts by taps, keys or
 * messages of the DevTools protocol, and then reads nodes through the player or `probe`, or
 * colours from a screenshot. The node 'heard' gathers what the page was told, in order, so its
 * text shows both what came and what did not. Where the browser itself has to behave differently,
 * `prepare` installs a script that runs before the page's own.
 */
import type { Frame, Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { openPage } from './harness.ts';
import { colorsOf } from './pixels.ts';

const path = 'test/browser/widgets.html';

test('a phone taps, and types with an input method into a field that lies on its node', async () => {
  const phone = { viewport: { width: 720, height: 480 }, deviceScaleFactor: 2, hasTouch: true, isMobile: true };
  const player = await openPage({ ...phone, path });
  const { x, y } = await player.spot('field');
  await player.page.touchscreen.tap(x, y);
  const box = await player.page.locator('input:focus').boundingBox();
  // The spot is the middle of the node, so an input of 198 by 36 begins 99 to the left of it and
  // 18 above.
  expect(box).toEqual({ x: x - 99, y: y - 18, width: expect.closeTo(198), height: expect.closeTo(36) });

  const keyboard = await player.page.context().newCDPSession(player.page);
  await keyboard.send('Input.imeSetComposition', { text: 'ni hao', selectionStart: 6, selectionEnd: 6 });
  // Commits five signs in place of the composed letters. Only the first four are heard below, so
  // the field's limit also holds for an input method.
  await keyboard.send('Input.insertText', { text: '你好熊猫馆' });
  const row = await player.spot('row1');
  await player.page.touchscreen.tap(row.x, row.y);
  await player.reads('row1;', 'heard');
  // `reads` is content with a part of the text, so the whole is compared once more.
  expect(await player.page.evaluate(() => probe.texts('heard'))).toEqual(['你好熊猫;row1;']);
  expect(await player.page.locator('input').count()).toBe(0);
});

test('a tap on the rim of a field calls the keyboard by a new focus, and keeps what is selected and composed', async () => {
  const player = await openPage({ path, hasTouch: true });
  const { page } = player;
  const { x, y } = await player.spot('field');
  await page.touchscreen.tap(x, y);
  await page.keyboard.insertText('熊猫');
  await page.locator('input').evaluate((input: HTMLInputElement) => {
    input.setSelectionRange(0, 1);
    // Added after the first tap, so the title counts only the focuses that the two taps on the rim
    // bring about.
    input.addEventListener('focus', () => (input.title += 'focus;'));
  });
  // The input reaches only 99 from the middle, so 138 is beside it but still on the field's node.
  await page.touchscreen.tap(x + 138, y);
  const keyboard = await page.context().newCDPSession(page);
  // Takes the place of the selected first sign, which turns 熊猫 into mao猫. Had the tap lost the
  // selection, both signs would still be there.
  await keyboard.send('Input.imeSetComposition', { text: 'mao', selectionStart: 3, selectionEnd: 3 });
  await page.touchscreen.tap(x + 138, y);
  await player.reads('熊猫;mao猫;', 'heard');
  expect(await page.locator('input:focus').getAttribute('title')).toBe('focus;focus;');
});

test('Enter sends a line, also while the keyboard still composes its word, but not where it picks a sign', async () => {
  const player = await openPage({ path, hasTouch: true, isMobile: true });
  const { page } = player;
  const keyboard = await page.context().newCDPSession(page);
  const compose = (text: string) =>
    keyboard.send('Input.imeSetComposition', { text, selectionStart: text.length, selectionEnd: text.length });
  await player.tap('field');
  await compose('mao');
  // Browsers give the code 229 to a key that the input method takes for itself. This Enter only
  // picks the sign, and so no 'enter;' is heard for it.
  await keyboard.send('Input.dispatchKeyEvent', { type: 'rawKeyDown', key: 'Enter', windowsVirtualKeyCode: 229 });
  await keyboard.send('Input.insertText', { text: '猫' });
  await compose('ok');
  // An ordinary Enter while 'ok' is still being composed: the line goes out with these letters and
  // is not held back.
  await page.keyboard.press('Enter');
  await player.reads('猫;猫ok;enter;', 'heard');
  // Some send it without any key.
  await player.tap('field');
  await page.keyboard.insertText('\n');
  // The text has not changed since it was last heard, so only 'enter;' is added.
  await player.reads('猫;猫ok;enter;enter;', 'heard');
});

test('who turns to another window finds the field open, and nothing pressed', async () => {
  const player = await openPage({ path });
  const { page } = player;
  await player.tap('field');
  const { x, y } = await player.spot('row0');
  await page.mouse.move(x, y);
  await page.mouse.down();
  await page.evaluate(() => {
    // A browser whose window loses the focus tells the element and the window of it, yet the
    // element stays the active one. Events made by hand do just that, while a real `blur()` would
    // take the focus away.
    document.activeElement?.dispatchEvent(new FocusEvent('blur'));
    dispatchEvent(new FocusEvent('blur'));
  });
  // The button went down on the row before the window was left, so letting it go now must not
  // count as a press.
  await page.mouse.up();
  await page.keyboard.insertText('熊猫');
  await player.tap('row1');
  await player.reads('熊猫;row1;', 'heard');
  // A 'row0;' in front would have slipped through `reads`, which also finds a part.
  expect(await page.evaluate(() => probe.texts('heard'))).toEqual(['熊猫;row1;']);
});

test('a finger of whose end nobody tells is gone at the end of the next tap, and the mouse stays pressed', async () => {
  const player = await openPage({ path, hasTouch: true });
  const { page } = player;
  const row = await player.spot('row0');
  await page.evaluate(() => {
    // Capturing at the window comes before any listener on the canvas. Each type is swallowed
    // once, so the page learns of the first finger's start but never of its end.
    for (const type of ['pointerup', 'touchend'])
      addEventListener(type, (event) => event.stopImmediatePropagation(), { capture: true, once: true });
  });
  // Rows are 58 high, so the mouse holds row1 while the fingers tap row0.
  await page.mouse.move(row.x, row.y + 58);
  await page.mouse.down();
  // The second is one finger too many on a row that is still held.
  for (let i = 0; i < 3; i++) await page.touchscreen.tap(row.x, row.y);
  await page.mouse.up();
  await player.reads('row0;row1;', 'heard');
});

test('a finger that comes down right after another presses, too, where it gets the same number', async () => {
  const player = await openPage({ path, hasTouch: true });
  // Playwright sends this function to the page as text, so it may use nothing but its argument.
  const tapTwice = async ({ x, y }: { x: number; y: number }) => {
    const canvas = document.querySelector('canvas');
    const finger = { pointerId: 7, pointerType: 'touch', clientX: x, clientY: y, bubbles: true };
    const tell = (type: string) => canvas?.dispatchEvent(new PointerEvent(type, finger));
    tell('pointerdown');
    tell('pointerup');
    canvas?.dispatchEvent(new TouchEvent('touchend', { bubbles: true }));
    tell('pointerdown');
    // Lets the page do what it has put off since the 'touchend' while the second finger is down.
    // If that cleared away finger 7 by its number alone, the second press would be lost.
    await new Promise((passed) => setTimeout(passed));
    tell('pointerup');
  };
  await player.page.evaluate(tapTwice, await player.spot('row0'));
  await player.reads('row0;row0;', 'heard');
});

test('a browser that darkens pages darkens what is typed and its ground alike', async () => {
  const player = await openPage({ path });
  const { x, y } = await player.spot('field');
  await player.tap('field');
  const ground = async () => {
    const at = await colorsOf(await player.shot());
    // The first point is on the input, which is an element of the page, and the second beside it,
    // where the canvas shows through.
    return [at(x, y), at(x + 138, y)];
  };
  expect(await ground()).toEqual(['#F4E8CF', '#F4E8CF']);
  const browser = await player.page.context().newCDPSession(player.page);
  await browser.send('Emulation.setAutoDarkModeOverride', { enabled: true });
  // The browser darkens elements but not the canvas. The input's own ground therefore has to
  // change along with its letters, while the point beside it keeps its colour.
  await expect.poll(ground).toEqual([expect.not.stringMatching('#F4E8CF'), '#F4E8CF']);
});

test('each pixel of the canvas is one of the screen, in a window whose size has fractions', async () => {
  // 1003 / 1.25 is 802.4, so the window is no whole number of CSS pixels wide. Without a
  // `viewport` of its own, Playwright leaves the size to the window.
  const args = ['--force-device-scale-factor=1.25', '--window-size=1003,705'];
  const player = await openPage({ path, args, viewport: null });
  await player.reaches('Widgets');
  const sizes = await player.page.evaluate(async () => {
    const [canvas] = document.getElementsByTagName('canvas');
    // An observer reports once as soon as it begins, and this box is in true pixels of the screen,
    // already rounded as the browser does it.
    const [{ devicePixelContentBoxSize }] = await new Promise<ResizeObserverEntry[]>((resolve) =>
      new ResizeObserver(resolve).observe(canvas, { box: 'device-pixel-content-box' }),
    );
    const [{ inlineSize, blockSize }] = devicePixelContentBoxSize;
    return { canvas: [canvas.width, canvas.height], screen: [inlineSize, blockSize], page: document.body.clientWidth };
  });
  expect(sizes.canvas).toEqual(sizes.screen);
  // Makes sure that the case is worth testing: `clientWidth` is rounded, and here multiplying it
  // by the scale must miss the true width.
  expect(sizes.screen[0]).not.toBe(sizes.page * 1.25);
});

test('the picture fits a window that has turned, or has moved to a finer screen, without a word of it', async () => {
  const prepare = (page: Page) =>
    page.addInitScript(() => addEventListener('resize', (event) => event.stopImmediatePropagation()));
  const player = await openPage({ path, prepare });
  await player.reaches('Widgets');
  const canvas = () => player.page.evaluate(() => document.querySelector('canvas')?.width);
  await player.page.setViewportSize({ width: 720, height: 960 });
  await expect.poll(canvas).toBe(720);
  const screen = await player.page.context().newCDPSession(player.page);
  // The size in CSS pixels stays at 720 by 960, and only the density changes. The canvas has to
  // become 900 and then 1440 wide.
  for (const deviceScaleFactor of [1.25, 2]) {
    const metrics = { width: 720, height: 960, deviceScaleFactor, mobile: false };
    await screen.send('Emulation.setDeviceMetricsOverride', metrics);
    await expect.poll(canvas).toBe(720 * deviceScaleFactor);
  }
});

test('a touch at a side of the window is kept from the browser, which would swipe to the page before', async () => {
  const player = await openPage({ path, hasTouch: true });
  await player.reaches('Widgets');
  // Not awaited yet, for it is settled only by the four taps below.
  const touched = player.page.evaluate(() => {
    // A page's first touch may come too late to be kept. Chromium calls the attempt an error.
    const [canvas] = document.getElementsByTagName('canvas');
    const first = new Touch({ identifier: 0, target: canvas, clientX: 20 });
    canvas.dispatchEvent(new TouchEvent('touchstart', { changedTouches: [first], view: window }));
    return new Promise<boolean[]>((done) => {
      const kept: boolean[] = [];
      // `push` returns the new length, so the fourth touch ends the wait. At the window the event
      // has already passed the canvas, and `defaultPrevented` tells what was decided there.
      addEventListener('touchstart', (event) => kept.push(event.defaultPrevented) === 4 && done(kept));
    });
  });
  for (const x of [20, 30, 930, 940]) await player.page.touchscreen.tap(x, 320);
  // Touches at 20 and 940 are kept from the browser, those at 30 and 930 are not, so the strips at
  // the sides end in between.
  expect(await touched).toEqual([true, false, false, true]);
});

test('a page that is left keeps what is being written', async () => {
  const player = await openPage({ path });
  await player.tap('field');
  await player.page.keyboard.insertText('熊猫');
  // `persisted` says that the page may come back from the browser's cache, so its state has to be
  // in order now. The input must go, and its text must be in the node.
  await player.page.evaluate(() => void dispatchEvent(new PageTransitionEvent('pagehide', { persisted: true })));
  expect(await player.page.locator('input').count()).toBe(0);
  expect(await player.page.evaluate(() => probe.texts('field'))).toEqual(['熊猫']);
});

test('a name in rare signs is drawn again when their font has come', async () => {
  const player = await openPage({ path, drawsAll: true });
  await player.reaches('Widgets');
  // Fonts that are already on their way have to arrive first, or the change seen later might be
  // theirs.
  await player.page.evaluate(() => document.fonts.ready);
  let letFontsCome = () => {};
  const held = new Promise<void>((resolve) => (letFontsCome = resolve));
  await player.page.route('**/*.woff2', (route) => held.then(() => route.continue()));
  const drawn = async () => {
    // Asks the browser directly, since Playwright's own screenshot waits for fonts, and these are
    // held back until `letFontsCome`.
    const canvas = await player.page.context().newCDPSession(player.page);
    await player.page.evaluate(() => new Promise(requestAnimationFrame));
    return (await canvas.send('Page.captureScreenshot')).data;
  };
  await player.type('field', '龘靐齉爨');
  // Taken while the font is held, as the picture that has to change once it has come.
  const without = await drawn();
  letFontsCome();
  await expect.poll(drawn).not.toBe(without);
  await player.page.evaluate(() => document.fonts.ready);
  await player.shot('rare-signs');
});

test('a font that could not be fetched is fetched again for the next text', async () => {
  const player = await openPage({ path });
  await player.reaches('Widgets');
  await player.page.route('**/*.woff2', (route) => route.abort());
  // The wait begins before the typing, or a quick failure would go unnoticed.
  const failure = player.page.waitForEvent('requestfailed');
  await player.type('field', '龘');
  await failure;
  await player.page.unrouteAll();
  await player.type('field', '龘龘');
  // `check` is true only when the font files that this sign needs are loaded, so a failure that
  // was remembered for good would time out here.
  await expect.poll(() => player.page.evaluate(() => document.fonts.check('24px "Noto Sans SC"', '龘'))).toBe(true);
  // `splice(0)` also empties the list, so the errors that this test provokes do not stay with the
  // player.
  expect(player.errors.splice(0).join()).toMatch('Failed to load');
});

test('wheel, clipping, sectors, captures and a very long text work on the graphics card', async () => {
  const player = await openPage({ path, drawsAll: true });
  await player.tap('card');
  await player.tap('row0');
  // Twenty rows of 58 bring row21 into reach.
  await player.page.mouse.wheel(0, 58 * 20);
  await player.tap('row21');
  await player.reads('row0;row21;');
  const at = await colorsOf(await player.shot('widgets'));
  expect(at(900, 620)).toBe('#FFFFFF');
  // Four points of the copied picture, clockwise from the top left. A copy that was upside down
  // would have its red at the top.
  const copy = [at(710, 450), at(750, 450), at(750, 490), at(710, 490)];
  expect(copy).toEqual(['#000000', '#0000FF', '#FF0000', '#FF0000']);
  expect([at(140, 150), at(140, 190), at(140, 490)]).toEqual(['#000000', '#C97A12', '#000000']);
});

test('a page gets its pixels on the graphics card when it is drawn, and again after it was freed', async () => {
  const fetched: string[] = [];
  const prepare = async (page: Page) =>
    page.on('request', (request) => request.url().endsWith('.webp') && fetched.push(request.url()));
  const player = await openPage({ path: `${path}?scene=Here`, prepare, drawsAll: true });
  const middle = async () => (await colorsOf(await player.shot('late-pixels')))(480, 320);
  // The index is also the number of pictures fetched so far: 0, 1 and 2. Each scene starts black
  // and fetches nothing until 'on' is tapped, even 'Here' on its second visit.
  for (const [before, scene] of ['Here', 'There', 'Here'].entries()) {
    await player.reaches(scene);
    expect([await middle(), fetched.length]).toEqual(['#000000', before]);
    await player.tap('on');
    await expect.poll(middle).not.toBe('#000000');
    // The first tap showed the picture, and this one leads on to the next scene.
    await player.tap('on');
  }
});

test('a tap that waited while a scene was built and first drawn presses nothing there', async () => {
  const player = await openPage({ path: `${path}?scene=Here` });
  await player.tap('on');
  // All of it runs inside the page, because taps sent from outside could not be timed to a single
  // frame.
  const late = await player.page.evaluate(
    async ({ x, y }) => {
      const nextFrame = () => new Promise(requestAnimationFrame);
      const tap = (clientX: number) => {
        for (const type of ['pointerdown', 'pointerup'])
          document
            .querySelector('canvas')
            ?.dispatchEvent(new PointerEvent(type, { clientX, clientY: y, bubbles: true }));
      };
      tap(x);
      while (probe.scene() !== 'There') await nextFrame();
      // Too far from the last one for a double tap.
      tap(x + 60);
      await nextFrame();
      tap(x + 60);
      return [probe.scene(), probe.isShown('coin')];
    },
    await player.spot('on'),
  );
  expect(late).toEqual(['There', false]);
  // The same spot does answer a little later, so the taps before were dropped and did not simply
  // miss.
  await player.tap('on');
  expect(await player.isShown('coin')).toBe(true);
});

test.each(['', '?platform=ios'])('a web view hears only its own page, at its own origin %s', async (query) => {
  const player = await openPage({ path: path + query, viewport: { width: 720, height: 480 } });
  const { page } = player;
  // Answers for every host under `.example`, so nothing goes out to a network.
  await page.route('http://*.example/**', (route) => route.fulfill({ contentType: 'text/html', body: '<p>fair' }));
  await player.reaches('Widgets');
  await page.evaluate(() => (location.hash = 'http://fair.example/'));
  await player.reads('loading;loaded;', 'heard');
  await page.locator('iframe').waitFor();
  expect(await page.locator('iframe').boundingBox()).toEqual({ x: 397.5, y: 195, width: 225, height: 90 });

  const [shown] = page.mainFrame().childFrames();
  const post = (from: Frame, ...data: unknown[]) =>
    from.evaluate((data) => data.map((each) => top?.postMessage(each, '*')), data);
  // The inner frame has the same origin but is another window, so checking the origin alone would
  // let its message in.
  await shown.setContent('<iframe src="/inner"></iframe>');
  await post(shown.childFrames()[0], 'game://another-window');
  await post(page.mainFrame(), 'game://ourselves');
  // An object and another scheme must be passed over. The good message comes last, so once it is
  // heard, those before it from this frame have been dealt with.
  await post(shown, { address: 'game://no-text' }, 'https://game', 'game://pay=5');
  await player.reads('game://pay=5;', 'heard');
  await shown.goto('http://other.example/');
  // Still the same window, but now at another origin, and therefore not heard. After the return to
  // the first origin it is heard again.
  await post(shown, 'game://moved');
  await shown.goto('http://fair.example/back');
  await post(shown, 'game://close');
  await player.reads('game://close;', 'heard');
  const [heard] = await page.evaluate(() => probe.texts('heard'));
  // Notices of loading are taken out, as their number is not the point here. What is left must be
  // exactly the two good messages.
  expect(heard.replace(/load(ing|ed);/g, '')).toBe('game://pay=5;game://close;');
  await page.evaluate(() => (location.hash = ''));
  await page.locator('iframe').waitFor({ state: 'detached' });
});

test('a page in the game opens windows, dialogs and forms, and cannot take the place of the game', async () => {
  const player = await openPage({ path });
  const { page, errors } = player;
  const markup = `<a target="_blank" href="/window">窗口</a> <a target="_top" href="/top">离开</a>
    <button onclick="alert('你好')">提示</button> <form action="/sent" method="post"><button>提交</button></form>`;
  await page
    .context()
    .route('http://fair.example/**', (route) =>
      route.fulfill({ contentType: 'text/html; charset=utf-8', body: markup }),
    );
  await player.reaches('Widgets');
  await page.evaluate(() => (location.hash = 'http://fair.example/'));
  const fair = page.frameLocator('iframe');
  // The wait for the window has to begin along with the click, or it could miss it.
  const [opened] = await Promise.all([page.waitForEvent('popup'), fair.getByText('窗口').click()]);
  // In a window of its own this link replaces only that window, which is allowed.
  await opened.getByText('离开').click();
  await opened.waitForURL('http://fair.example/top');
  // An alert holds the page until it is answered, so the answer is prepared before the click.
  const dialog = page.waitForEvent('dialog').then((shown) => shown.accept());
  await fair.getByText('提示').click();
  await dialog;
  await fair.getByText('提交').click();
  await page.frame({ url: 'http://fair.example/' })?.waitForURL('http://fair.example/sent');
  // Comes last, for some browsers log it again when the frame's page changes.
  await fair.getByText('离开').click();
  await expect.poll(() => errors.splice(0).join()).toMatch('Unsafe attempt to initiate navigation');
  await player.reaches('Widgets');
});

declare global {
  /** The sources that the page has had compiled. */
  var shaders: string[];
}

/** Runs in the page. A phone's graphics card may draw 2D canvases, too, and WebGL takes them before they are drawn. */
function drawLettersLate() {
  globalThis.shaders = [];
  const gl = WebGL2RenderingContext.prototype;
  const { texImage2D, shaderSource } = gl;
  gl.texImage2D = function (this: WebGL2RenderingContext, ...args: unknown[]) {
    // In the forms of this call that take a picture, it is the last argument.
    const picture = args.at(-1);
    // A canvas made with `willReadFrequently` is taken as drawn at once. An upload from any other
    // is dropped, so its text would be missing from the screen.
    const isLate =
      picture instanceof HTMLCanvasElement && !picture.getContext('2d')?.getContextAttributes().willReadFrequently;
    if (!isLate) Reflect.apply(texImage2D, this, args);
  };
  gl.shaderSource = function (shader, source) {
    shaders.push(source);
    shaderSource.call(this, shader, source);
  };
}

test('on a phone texts are there, and pictures have smooth edges but cheap colours', async () => {
  const prepare = (page: Page) => page.addInitScript(drawLettersLate);
  const player = await openPage({ path, prepare, drawsAll: true });
  await player.reaches('Widgets');
  expect((await colorsOf(await player.shot()))(900, 620)).toBe('#FFFFFF');
  const drawing = (await player.page.evaluate(() => shaders)).filter((source) => source.includes('uTextures'));
  // Exactly one such shader may be there. Its default precision is high, for exact edges, and only
  // the colour is handed over in medium.
  expect(drawing).toEqual([expect.stringMatching(/precision highp float;.* in mediump vec4 vColor;/s)]);
});

/** Runs in the page. Apple's browsers read a whole page of pictures back for any part of it. */
function refuseStrips() {
  // Only Apple's engine has this class, so a page that looks for it takes this browser for one of
  // Apple's.
  Object.assign(globalThis, { GestureEvent: class {} });
  const gl = WebGL2RenderingContext.prototype;
  const { texSubImage2D } = gl;
  gl.texSubImage2D = function (this: WebGL2RenderingContext, ...args: unknown[]) {
    // In the long form of the call the height is argument 5 and the picture argument 8. 64 rows of
    // a picture of 1024 would throw, and shorter forms have no picture at that place and pass.
    const [rows, , , picture] = args.slice(5);
    if (picture instanceof ImageBitmap && rows !== picture.height) throw new Error(`${rows} rows of ${picture.height}`);
    Reflect.apply(texSubImage2D, this, args);
  };
}

test("Apple's browsers get a page of pictures in one piece", async () => {
  const prepare = (page: Page) => page.addInitScript(refuseStrips);
  const player = await openPage({ path: `${path}?scene=Here`, prepare, drawsAll: true });
  await player.tap('on');
  await expect.poll(async () => (await colorsOf(await player.shot()))(480, 320)).not.toBe('#000000');
});

/** Runs in the page. Against fingerprints, some browsers have no WebGL and hand out no true pixels. */
function guardFingerprints() {
  const { getContext } = HTMLCanvasElement.prototype;
  HTMLCanvasElement.prototype.getContext = function (this: HTMLCanvasElement, kind: string, ...rest: unknown[]) {
    // Only the kinds that begin with 'webgl' are refused, so the page can still draw on a 2D
    // canvas.
    return kind.startsWith('webgl') ? null : Reflect.apply(getContext, this, [kind, ...rest]);
  };
  const { getImageData } = CanvasRenderingContext2D.prototype;
  CanvasRenderingContext2D.prototype.getImageData = function (...where) {
    const image = getImageData.apply(this, where);
    // Each byte becomes its index modulo 251, whatever was drawn. As 251 is no multiple of 4, the
    // pattern shifts from pixel to pixel, and colours worked out from it would be plainly wrong.
    image.data.set(Array.from(image.data, (_, i) => i % 251));
    return image;
  };
}

test('a tinted picture has its colours where the page may not read pixels', async () => {
  const prepare = (page: Page) => page.addInitScript(guardFingerprints);
  const player = await openPage({ path, prepare, drawsAll: true });
  await player.tap('card');
  const at = await colorsOf(await player.shot());
  // The same two points have the same colours as in the test on the graphics card.
  expect([at(750, 450), at(750, 490)]).toEqual(['#0000FF', '#FF0000']);
});
