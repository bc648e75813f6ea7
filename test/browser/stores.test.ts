/** Buying dress in Chromium, and being seen in it by a second window. */
import { expect, test, vi } from 'vitest';
import { enterRoom } from './enterRoom.ts';
import { openPage, type Player, shapes } from './harness.ts';
import { logOn } from './logOn.ts';

// Bots wear frames too.
vi.hoisted(() => Object.assign(process.env, { LOCAL_BOTS: '0' }));

async function buy(player: Player, tab: number, item: number) {
  for (const path of [`checkNode${tab}`, `Dress${item}`, 'infoBuy', 'exchangeDress']) await player.tap(path);
  await player.reads('3天后过期', 'SuccessCard');
  await player.spot('Take');
  await player.shot(`store-card-${item}`);
  await player.tap('Take');
  await player.sees(`Dress${item}/Used`);
  await player.reads('剩余时间:', 'Info');
}

test('a bought frame is worn in the lobby, and seen at the table', async () => {
  const opening = ['player1', 'player2'].map(async (name) => logOn(await openPage({ viewport: shapes[1] }), name));
  const [buyer, other] = await Promise.all(opening);
  for (const path of ['ButtonAddGold', 'Tab_dress']) await buyer.tap(path);
  await buy(buyer, 1, 5016);
  expect(await buyer.page.evaluate(() => probe.isShown('Dress5016/Lock'))).toBe(false);
  await buy(buyer, 2, 9004);
  await buy(buyer, 3, 8013);
  await buyer.reads('642', '商城/Diamond');
  await buyer.shot('store');
  await buyer.tap('Window/Close');
  await buyer.sees('ImageTXKAni');

  await Promise.all([buyer, other].map((player) => enterRoom(player)));
  await other.reads('竹林小侠');
  await other.sees('TXKAni');
  for (const path of ['ChatBtn', 'CheckBoxTalk', 'ImageChat_2']) await buyer.tap(path);
  await other.sees('Bubble/Body');
  await other.shot('store-table');
}, 120_000);
