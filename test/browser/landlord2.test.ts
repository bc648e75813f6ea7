/** A whole hand of two-player landlord in Chromium, with the line cut in the bidding and in play. */
import { expect, test, vi } from 'vitest';
import { enterRoom } from './enterRoom.ts';
import { fragileSockets } from './fragileSockets.ts';
import { openPage, shapes } from './harness.ts';
import { cardsHeld, takeTurn } from './landlordHand.ts';
import { logOn } from './logOn.ts';

vi.hoisted(() => Object.assign(process.env, { LOCAL_SEED: '3', LOCAL_SPEED: '2', LOCAL_DELAY: '0.3' }));

test('from the lobby through the bids, two cuts and the result into the next hand', async () => {
  const visit = await openPage({ viewport: shapes[1], prepare: (page) => page.addInitScript(fragileSockets) });
  const player = await enterRoom(await logOn(visit, 'player3'), 110, 1);
  const figure = async (path: string) => Number(await player.page.evaluate((path) => probe.texts(path)[0], path));
  // Waits for the word of the reconnection first, since the choice from before the cut could still
  // be in view. Then the same choice must be offered again.
  const cutAt = async (choice: string) => {
    await player.page.evaluate(() => dispatchEvent(new Event('cut')));
    await player.reads('重新连接游戏成功');
    await player.sees(choice);
  };
  await player.tap('FreeButtons/ReadyBtn');
  // Which of the two comes first is left open. The one that is seen becomes the choice that must
  // survive the cut.
  await cutAt(await player.seesAny('BtnJiao', 'BtnQiang'));
  await player.shot('landlord2-bidding');
  while ((await takeTurn(player)) !== 'btnNode/out');

  await player.sees('btnNode/out');
  const held = await cardsHeld(player);
  // This second cut comes after the player's first play, so a hand already begun has to be
  // restored, with its hint and its number of cards.
  await cutAt('btnNode/out');
  await player.seesAny('RangHint', 'BeiRangHint');
  expect(await cardsHeld(player)).toBe(held);
  await player.shot('landlord2-reconnected');

  while (await takeTurn(player));
  await player.spot('Buttons/ReadyBtn');
  // Cards count from 0, so card8 is the ninth.
  await player.sees('ImageBack/Unused/freeHand/card8');
  await player.shot('landlord2-result');
  const gain = await figure('ImageBack/Player1/Result');
  // With a DiFen of 100 and a BeiNum of 12, the gain must be 1200 or -1200.
  expect(Math.abs(gain)).toBe((await figure('DiFen')) * (await figure('Breakdown/BeiNum')));

  await player.tap('Buttons/ReadyBtn');
  await player.sees('selfHand/card0');
  expect(await cardsHeld(player)).toBe(17);
});
