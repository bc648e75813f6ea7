/** A whole hand of three-player landlord in Chromium, against seeded bots, with the line cut in the middle. */
import { expect, test, vi } from 'vitest';
import { enterRoom } from './enterRoom.ts';
import { fragileSockets } from './fragileSockets.ts';
import { openPage, shapes } from './harness.ts';
import { cardsHeld, takeTurn } from './landlordHand.ts';
import { logOn } from './logOn.ts';

// Runs before the imports, because harness.ts already starts the server while it is being loaded.
vi.hoisted(() => Object.assign(process.env, { LOCAL_SEED: '3', LOCAL_SPEED: '3', LOCAL_DELAY: '0.3' }));

test('from the logon through a hand and a reconnect to the result, and into the next hand', async () => {
  const visit = await openPage({ viewport: shapes[1], prepare: (page) => page.addInitScript(fragileSockets) });
  const player = await enterRoom(await logOn(visit, 'player3'), 106, 1);
  const figure = async (path: string) => Number(await player.page.evaluate((path) => probe.texts(path)[0], path));
  await player.reads('80000', 'Player_1');
  await player.tap('FreeButtons/ReadyBtn');
  // Bids and passes as they come up, and stops after the player's first play of cards.
  while ((await takeTurn(player)) !== 'btnNode/out');

  await player.sees('btnNode/out');
  // Counted on the player's own turn, so that no play lies between this number and the one after
  // the cut.
  const held = await cardsHeld(player);
  // The script added before the page loaded listens for this event.
  await player.page.evaluate(() => dispatchEvent(new Event('cut')));
  await player.reads('重新连接游戏成功');
  await player.reaches('GameScene106');
  await player.sees('btnNode/out');
  expect(await cardsHeld(player)).toBe(held);
  await player.shot('landlord-reconnected');

  while (await takeTurn(player));
  await player.spot('Buttons/ReadyBtn');
  await player.shot('landlord-result');
  const gains = await Promise.all([0, 1, 2].map((view) => figure(`ImageBack/Player${view}/Result`)));
  expect(gains[0] + gains[1] + gains[2]).toBe(0);
  // The player sits at view 1. If BeiNum reads 6, the gain must be 600 or -600, and ShengNum 80600
  // or 79400, from the 80000 read at the start.
  expect(Math.abs(gains[1])).toBe(100 * (await figure('BeiNum')));
  expect(await figure('ShengNum')).toBe(80_000 + gains[1]);

  await player.tap('Buttons/ReadyBtn');
  await player.sees('Player_0/Chair/Head/CardBack');
  // Of 54 cards each player is dealt 17, and three wait for the landlord.
  expect(await cardsHeld(player)).toBe(17);
});
