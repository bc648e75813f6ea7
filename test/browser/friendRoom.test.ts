/** Friend rooms in Chromium: two friends play a series to the same bill, and a poor player buys a way into another. */
import { expect, test, vi } from 'vitest';
import { openPage, type Player, shapes } from './harness.ts';
import { logOn } from './logOn.ts';
import { pay } from './paying.ts';

// So fast that the clocks play the hands.
vi.hoisted(() => Object.assign(process.env, { LOCAL_SEED: '3', LOCAL_SPEED: '15', LOCAL_PATIENT: '0' }));

const textsOf = ({ page }: Player, path: string) => page.evaluate((path) => probe.texts(path), path);

/**
 * One tap for each digit: 45 becomes Key_4 and Key_5.
 */
const keys = (number: string) => [...number].map((digit) => `Key_${digit}`);

async function atFriendTab(account: string) {
  const player = await logOn(await openPage({ viewport: shapes[1] }), account);
  await player.tap('CheckBoxDiamond');
  return player;
}

/**
 * A player who left a running series lands in the lobby, where the button for joining now leads
 * back to the table without asking for a number.
 */
async function returnToTable(player: Player) {
  await player.reaches('LobbyScene');
  await player.reads('返回房间');
  await player.tap('ButtonFJoin');
  await player.reaches('GameScene106');
}

test('from the form and the keypad through a whole series, with a reload and a stroll, to the bill', async () => {
  const both = await Promise.all(['player1', 'player2'].map(atFriendTab));
  const [owner, guest] = both;
  await owner.tapAll('ButtonFCreate', 'TabDDZ', 'fd_16/Toggle', 'Sure');
  await owner.reaches('GameScene106');
  await owner.reads('450', 'RoomNumber');
  const [number] = await textsOf(owner, 'RoomNumber/Digits');
  await owner.shot('friend-room-table');

  // The last digit is replaced by one that always differs: 0 becomes 1, 4 becomes 5 and 9 becomes
  // 1. After the refusal the keypad still holds the number, so deleting one digit and typing the
  // right one is enough.
  await guest.tapAll('ButtonFJoin', ...keys(number.slice(0, 5) + ((Number(number[5]) % 9) + 1)));
  await guest.isTold('房间不存在');
  await guest.tapAll('Key_del', ...keys(number[5]));
  await guest.reaches('GameScene106');
  for (const player of both) await player.tap('FreeButtons/ReadyBtn');
  // Waits until the hand is under way, so that the reload falls into the middle of it.
  await owner.sees('Player_0/Chair/Head/CardBack');
  await owner.page.reload();
  await returnToTable(owner);

  // Each round sees one hand settled and the next begun. The first began above, so the series has
  // four, and the bill follows the last.
  for (let hand = 1; hand < 4; hand++) {
    await guest.sees('SettlementLayer');
    if (hand === 1) {
      await guest.tapAll('ImageBack/CloseBtn', 'ToolbarLayer/Leave');
      await guest.isTold('导致其他玩家等待', 'btn_ok');
      await returnToTable(guest);
    }
    // The ready button lies elsewhere for a guest who has just come back than for an owner who
    // stayed at the settlement.
    for (const player of both) await player.tap(await player.seesAny('Buttons/ReadyBtn', 'FreeButtons/ReadyBtn'));
    for (const player of both) await player.sees('Player_0/Chair/Head/CardBack');
  }
  for (const player of both) await player.spot('DeleteBtn');
  await owner.shot('friend-room-bill');
  const bill = await textsOf(owner, 'EndLayer/ImageBack/Players');
  expect(await textsOf(guest, 'EndLayer/ImageBack/Players')).toEqual(bill);
  // Picks the signed sums out of all the bill's texts. What one wins the others lose, as in +6, -2
  // and -4, so three of them must add up to 0; the last check rules out a bill of nothing but
  // zeros.
  const totals = bill.filter((text) => /^[+-]\d+$/.test(text)).map(Number);
  expect([totals.length, totals.reduce((sum, total) => sum + total), totals.some(Boolean)]).toEqual([3, 0, true]);
  await owner.tap('CopyBtn');
  await owner.isTold('请用手机截屏功能保存战绩！');
  await owner.tap('DeleteBtn');
  await owner.reaches('LobbyScene');
  await owner.reads('加入游戏');
  // The form is confirmed untouched this time, and the limit of 16 chosen for the first room must
  // still be set.
  await owner.tapAll('ButtonFCreate', 'Sure');
  await owner.reads('16倍封顶', 'RuleBack');
});

test('the quick top-up lets a poor player into a table for gold, which has a ranking', async () => {
  const player = await atFriendTab('player4');
  await player.tapAll('ButtonFJoin', ...keys('451000'));
  await player.isTold('金币不足', 'btn_ok');
  // Once paid, the player comes to the table without typing the number again.
  await pay(player, 'Offer/ButtonBuy');
  await player.reaches('GameScene106');
  await player.tap('RankBtn');
  await player.reads('小满', 'RankBg');
  await player.spot('closeBtn');
  await player.shot('friend-room-ranking');
});
