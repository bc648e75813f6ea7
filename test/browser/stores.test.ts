/** Buying dress in Chromium, being seen in it by a second window, and trading tickets for goods. */
import { expect, test, vi } from 'vitest';
import { lingerIn } from './enterRoom.ts';
import { openPage, type Player, shapes } from './harness.ts';
import { logOn } from './logOn.ts';

// Bots wear frames too.
vi.hoisted(() => Object.assign(process.env, { LOCAL_BOTS: '0' }));

async function buy(player: Player, tab: number, item: number) {
  await player.tapAll(`checkNode${tab}`, `Dress${item}`, 'infoBuy', 'exchangeDress');
  await player.reads('3天后过期', 'SuccessCard');
  // The place is not used: the call serves as a wait, so that the picture includes the button.
  await player.spot('Take');
  await player.shot(`store-card-${item}`);
  await player.tap('Take');
  // Nothing is tapped between taking the dress and this mark, so a bought item must be put on by
  // itself.
  await player.sees(`Dress${item}/Used`);
  await player.reads('剩余时间:', 'Info');
}

test('a bought frame is worn in the lobby, and seen at the table', async () => {
  // `map` starts both log-ons at once, and the next line waits for the two together.
  const opening = ['player1', 'player2'].map(async (name) => logOn(await openPage({ viewport: shapes[1] }), name));
  const [buyer, other] = await Promise.all(opening);
  await buyer.tapAll('ButtonAddGold', 'Tab_dress');
  await buy(buyer, 1, 5016);
  expect(await buyer.page.evaluate(() => probe.isShown('Dress5016/Lock'))).toBe(false);
  await buy(buyer, 2, 9004);
  await buy(buyer, 3, 8013);
  // The sum left after all three purchases, so a wrong price in any of them shows here.
  await buyer.reads('642', '商城/Diamond');
  await buyer.shot('store');
  await buyer.tap('Window/Close');
  await buyer.sees('ImageTXKAni');

  await Promise.all([buyer, other].map((player) => lingerIn(player)));
  await other.reads('竹林小侠');
  // With the bots' frames out of the way and nothing bought in this window, the frame is to be the
  // buyer's.
  await other.sees('TXKAni');
  await buyer.tapAll('ChatBtn', 'CheckBoxTalk', 'ImageChat_2');
  await other.sees('Bubble/Body');
  await other.shot('store-table');
});

test('an activity page opens the exchange, where the collector saves an address and takes both bags of rice', async () => {
  const player = await logOn(await openPage(), 'collector');
  await player.tapAll('ButtonActive', 'Poster');
  // The activity page sits in an iframe, which locators of the outer page do not reach into.
  await player.page.frameLocator('iframe').getByRole('button', { name: '兑换奖品' }).click();
  await player.reads('剩余 999', 'Goods100');
  await player.tap('Tab_Address');
  await player.type('sj', '13900000009');
  await player.tap('ButtonOK');
  await player.reads('修改兑换信息成功');

  await player.tap('Tab_DailyUse');
  // Two bags are left to take, one in each round.
  for (const left of ['剩余 1', '已兑完']) {
    await player.tap('Goods4/Exchange');
    const { x, y } = await player.spot('btn_ok');
    // The second click of the pair must not order again: if it did, the first round would already
    // read 已兑完 in place of 剩余 1.
    await player.page.mouse.dblclick(x, y);
    await player.reads(left, 'Goods4');
  }
  await player.reads('99400', 'MissionLayer/Gift');
  await player.tap('Tab_History');
  // The number typed in the address form must turn up in the history, which ties the exchange to
  // the saved address.
  await player.reads('13900000009', 'HistoryList');
  await player.shot('exchange');
  // The exchange was opened from the activity layer, so the two are closed in reverse order.
  await player.tap('MissionLayer/Window/Close');
  await player.tap('ActiveLayer/Panel/Close');
});
