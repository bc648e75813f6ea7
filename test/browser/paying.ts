/** To the pay page, and back into the game. */
import type { Player } from './player.ts';

export async function payPageOf(player: Player, button: string) {
  const opened = player.page.context().waitForEvent('page');
  await player.tap(button);
  const page = await opened;
  await page.getByText('模拟支付，不会扣除任何真实费用').waitFor();
  return page;
}

/** The game reloads when its page is shown again. */
export async function comeBack(player: Player) {
  // A browser without a screen never hides its pages.
  const reloaded = player.page.waitForEvent('load');
  await player.page.evaluate(() => {
    for (const hidden of [true, false]) {
      Object.defineProperty(document, 'hidden', { value: hidden, configurable: true });
      document.dispatchEvent(new Event('visibilitychange'));
    }
  });
  await reloaded;
}

/** The whole way. */
export async function pay(player: Player, button: string) {
  const page = await payPageOf(player, button);
  await page.getByRole('button', { name: '确认支付' }).click();
  await page.getByRole('heading', { name: '订单已支付' }).waitFor();
  await page.close();
  await comeBack(player);
}
