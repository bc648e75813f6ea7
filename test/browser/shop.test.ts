/** Paying in Chromium: the window that a tap opens, its page, and the way back into the game. */
import type { Page } from 'playwright-core';
import { test, vi } from 'vitest';
import { openPage } from './harness.ts';
import { logOn } from './logOn.ts';
import { comeBack, payPageOf } from './paying.ts';

// `vi.hoisted` runs before the imports are evaluated, so the variable is set before any imported
// module can read it.
vi.hoisted(() => Object.assign(process.env, { LOCAL_DELAY: '0.3' }));

test('a cancelled order gives nothing; one that is paid in two tabs and reloaded gives its gold once', async () => {
  const player = await logOn(await openPage(), 'player4');
  await player.tap('ButtonAddGold');
  const first = await payPageOf(player, 'Tile0/ButtonBuy');
  await first.waitForLoadState('networkidle');
  await first.screenshot({ path: 'shots/browser/pay-page.png' });
  await first.getByRole('button', { name: '取消' }).click();
  // The wait starts together with the click, because the close event comes only once and could be
  // over before a later wait began.
  await Promise.all([first.waitForEvent('close'), first.getByRole('button', { name: '返回游戏' }).click()]);

  await player.tap('Window/Close');
  await player.tap('ButtonAddGold');
  const page = await payPageOf(player, 'Tile2/ButtonBuy');
  const twin = await player.page.context().newPage();
  await twin.goto(page.url());
  // The twin was sent to the same address, so both tabs show one order, and both clicks go out
  // without waiting for each other. Each tab must end at the heading for a paid order, whichever
  // payment came first.
  await Promise.all([page, twin].map((tab) => tab.getByRole('button', { name: '确认支付' }).click()));
  for (const tab of [page, twin]) await tab.getByRole('heading', { name: '订单已支付' }).waitFor();
  // Asking for the page again, or stepping back to it, must not add the gold a second time: the
  // 60500 read below stands for a single payment.
  await page.reload();
  await twin.goBack();
  for (const tab of [page, twin]) await tab.close();
  await player.reads('60500', '商城/Gold');
  await player.shot('shop');

  await comeBack(player);
  await player.reaches('LobbyScene');
  await player.reads('60500', 'Counter');
});

test.each([
  ['no second window opens', false, 'player2', '18.0万'],
  ["an application's web view has one window", true, 'player1', '94.0万'],
])('where %s, the pay page takes the place of the game, and the way back leads to the goods', async (...line) => {
  const [, hasTouch, account, gold] = line;
  // Playwright sends this function to the page as source text, so its flag has to come as an
  // argument and not from the scope of the test.
  const replaceOpen = (isOneWindow: boolean) => {
    // The browser's own function is kept first, or the replacement below would call itself without
    // end.
    const { open } = globalThis;
    // With true, the address loads in the same window. With false, the caller gets null, which is
    // what a browser returns for a window that it blocks.
    globalThis.open = (address) => (isOneWindow ? open(address, '_self') : null);
  };
  // An init script runs again at each navigation, so the replacement is also in place when the
  // game loads anew after the pay page.
  const prepare = (page: Page) => page.addInitScript(replaceOpen, hasTouch);
  const player = await logOn(await openPage({ hasTouch, isMobile: hasTouch, prepare }), account);
  const { page } = player;
  await player.tapAll('ButtonAddGold', 'Tile2/ButtonBuy');
  await page.getByRole('button', { name: '确认支付' }).click();
  await page.getByRole('heading', { name: '订单已支付' }).waitFor();
  await page.waitForLoadState('networkidle');
  await page.screenshot({ path: 'shots/browser/paid-page.png' });
  await page.getByRole('button', { name: '返回游戏' }).click();
  await player.reaches('LobbyScene');
  await player.reads(gold, 'Counter');

  // This second order is left unpaid: the browser's own back step, not the page's button, must
  // lead to the lobby too.
  await player.tapAll('ButtonAddGold', 'Tile2/ButtonBuy');
  await page.getByRole('button', { name: '确认支付' }).waitFor();
  await page.goBack();
  await player.reaches('LobbyScene');
});

test('the simulated iOS host opens the pay page in a browser window', async () => {
  const player = await logOn(await openPage({ path: '?platform=ios' }), 'player3');
  await player.tapAll('ButtonAddGold', 'Tab_diamond', 'Tile11/ButtonBuy');
  const page = await payPageOf(player, 'ButtonWX');
  await page.getByRole('button', { name: '确认支付' }).click();
  await player.reads('88', '商城/Diamond');
});
