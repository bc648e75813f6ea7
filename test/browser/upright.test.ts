/** A phone that is held upright, from the first picture to a table. */
import type { Page } from 'playwright-core';
import { expect, test, vi } from 'vitest';
import { READY_PASSWORD } from '../../localserver/people/readyAccounts.ts';
import { enterRoom } from './enterRoom.ts';
import { openPage } from './harness.ts';
import { takeTurn } from './landlordHand.ts';

// Vitest runs this ahead of the imports, so a module that reads these settings while it loads
// finds them already there.
vi.hoisted(() => Object.assign(process.env, { LOCAL_SEED: '3', LOCAL_SPEED: '5' }));

/** Gives the page another window on a screen that is held so. A keyboard, too, only takes of the window. */
async function fitInto(page: Page, size: { width: number; height: number }, held: 'portrait' | 'landscape') {
  const screenOrientation = { type: `${held}Primary`, angle: 0 } as const;
  const device = await page.context().newCDPSession(page);
  await device.send('Emulation.setDeviceMetricsOverride', {
    ...size,
    screenOrientation,
    deviceScaleFactor: 1,
    mobile: true,
  });
}

test('an upright phone plays on a page that lies across its screen, and a keyboard does not turn it', async () => {
  const viewport = { width: 390, height: 844 };
  const player = await openPage({ viewport, hasTouch: true, isMobile: true });
  const { page } = player;
  const screen = async () => {
    // This box is measured after any turning of the body, whereas `clientWidth` below is its width
    // before that. An upright window of 390 by 844 whose body is laid out 844 wide gives a box of
    // 390 by 844 and a side of 844, and so it lies.
    const { width, height } = await page.evaluate(() => document.body.getBoundingClientRect());
    const side = await page.evaluate(() => document.body.clientWidth);
    return { width, height, lies: side === height && side !== width };
  };
  const write = async (path: string, text: string) => {
    await player.tap(path);
    // With the keyboard up the window is wider than it is high, though the phone is still upright.
    // A page that went by the window's shape alone would turn back here.
    const keyboard = { width: 390, height: 340 };
    await fitInto(page, keyboard, 'portrait');
    await expect.poll(screen).toEqual({ ...keyboard, lies: true });
    const field = await page.locator('input:focus').boundingBox();
    // On a page that lies, a wide field stands on its end. A field without a box fails here, too,
    // as its height is undefined.
    expect(field?.height).toBeGreaterThan(field?.width ?? 0);
    await page.keyboard.type(text);
    // The window must have its full height again before the next tap looks for its target.
    await fitInto(page, viewport, 'portrait');
    await expect.poll(screen).toEqual({ ...viewport, lies: true });
  };
  await player.reaches('LogonScene');
  await player.tap('agree');
  await player.tap('ButtonPasswd');
  await write('Form/Account', 'player3');
  await write('Form/Password', READY_PASSWORD);
  await player.shot('upright-logon');
  await player.tap('Form/Login');
  await player.reaches('LobbyScene');
  await player.tapAll('ButtonActive', 'Poster');
  const promotion = page.frameLocator('iframe').getByRole('button', { name: '推广有奖' });
  await promotion.waitFor();
  await player.shot('upright-activity');
  await promotion.tap();
  await player.reads('已累计推广达成: 0人');
  await player.tapAll('PromoteLayer2/Panel/Close', 'ActiveLayer/Panel/Close');

  await enterRoom(player, 110, 1);
  await player.tap('FreeButtons/ReadyBtn');
  // Plays on up to the first turn that answers 'btnNode/out', so that the picture shows a table in
  // play. The loop after it goes on until no turn is left.
  while ((await takeTurn(player)) !== 'btnNode/out');
  await player.shot('upright-table');
  while (await takeTurn(player));
  await player.spot('Buttons/ReadyBtn');

  await page.setViewportSize({ width: 844, height: 390 });
  await expect.poll(screen).toEqual({ width: 844, height: 390, lies: false });
  await player.tap('Buttons/ReadyBtn');
  await player.sees('selfHand/card0');
});

test('the page lies only where it gains by that, and never on a screen held across, from the first paint on', async () => {
  // An older browser on a phone that also takes a pen tells of that alone.
  const pen = 'availablePointerTypes=4,primaryPointerType=4,availableHoverTypes=1,primaryHoverType=1';
  const player = await openPage({ args: [`--blink-settings=${pen}`], isMobile: true });
  await player.reaches('LogonScene');
  const look = () =>
    player.page.evaluate(() => {
      const { style } = document.body;
      // Reading `clientWidth` makes the browser lay the page out at once, so the second call
      // already sees the body without its inline style.
      const lies = () => document.body.clientWidth === innerHeight;
      const [laid, now] = [style.cssText, lies()];
      // Without what the engine has set, the page lies as at its first paint.
      style.cssText = '';
      const atFirst = lies();
      // Put back within the same task, so neither a frame nor the engine comes in between.
      style.cssText = laid;
      return { width: innerWidth, height: innerHeight, now, atFirst };
    });
  // The second and third rows stand on both sides of a limit: 804 / 700 is just under 1.15, and
  // 805 / 700 is exactly that. The last two have the same window and differ only in how the screen
  // is held.
  for (const [width, height, held, lies] of [
    [390, 844, 'portrait', true],
    [700, 804, 'portrait', false],
    [700, 805, 'portrait', true],
    [500, 800, 'landscape', false],
    // Turned, and heard of only after the new size.
    [500, 800, 'portrait', true],
  ] as const) {
    await fitInto(player.page, { width, height }, held);
    await expect.poll(look).toEqual({ width, height, now: lies, atFirst: lies });
  }
});
