/** Mahjong among friends in Chromium: an invitation, talk, a present, a refused vote, a hand, a reload, and the same bill. */
import { expect, test, vi } from 'vitest';
import { openPage, type Player, shapes } from './harness.ts';
import { logOn } from './logOn.ts';
import { takeTurn } from './mahjongHand.ts';

// Vitest lifts this above the imports, so the variables are set before any imported module is
// evaluated.
vi.hoisted(() => Object.assign(process.env, { LOCAL_SEED: '3', LOCAL_SPEED: '5' }));

/**
 * Button_No has two roles in this test: the proposer taps it here to send the proposal, and the
 * guest taps it later to refuse one.
 */
const proposeDissolving = (player: Player) => player.tapAll('ImageBottom/ButtonDiss', 'Button_No');

/** The rows' texts, in an order that does not depend on the player's own chair. */
const billOf = async ({ page }: Player) => (await page.evaluate(() => probe.texts('EndNodePanel'))).sort();

test('two friends and a bot, from the invitation to the bill', async () => {
  // Promise.all keeps the order of the accounts, so player1 with shapes[0] becomes the owner and
  // player2 with shapes[1] the guest.
  const both = await Promise.all(
    ['player1', 'player2'].map(async (account, at) => logOn(await openPage({ viewport: shapes[at] }), account)),
  );
  const [owner, guest] = both;
  await owner.tapAll('CheckBoxDiamond', 'ButtonFCreate', 'TabCMJ', 'style_2', 'Sure');
  await owner.reaches('GameScene');
  await owner.tapAll('Player3/Head/SeatBtn', '100002/Invite');
  await guest.isTold('邀请你进入', 'btn_ok');
  await guest.reaches('GameScene');
  await owner.tap('ButtonReady');
  await guest.tap('ButtonReady');
  await guest.reads('三人 两房牌', 'DialogLayer');

  await owner.tapAll('ChatBtn', 'CheckBoxTalk', 'ImageChat_0');
  await guest.reads('搞快点嘛', 'Bubbles');
  await owner.tap('CheckBoxChat');
  await owner.type('ChatLayer/Line', '等你咯');
  await owner.tap('ChatLayer/ButtonSend');
  await guest.reads('等你咯', 'Bubbles');
  await owner.page.mouse.click(200, 320);
  await owner.tapAll('Player3/Head/HeadBack/Portrait', 'TabProps', 'CheckBoxGift_2', 'ButtonSendAll');
  await guest.sees('CharmValue');
  await owner.tap('FriendInfoLayer/ImageInfoBack/Header/Return');
  await guest.tap('Button_Yes');
  await owner.sees('HandMah2_0');

  await proposeDissolving(owner);
  await guest.reads('申请解散房间', 'DissRoomLayer');
  await guest.tap('Button_No');
  // The refusal is told to both, also to the guest who gave it, and each box must be answered on
  // its own page.
  for (const player of both) await player.isTold('拒绝了解散房间请求');

  // Both pages must play at the same time. One after the other, the first loop would wait for
  // moves that nobody makes on the second page. Each loop ends when takeTurn sees TextWinLose and
  // gives undefined.
  await Promise.all(
    both.map(async (player) => {
      while (await takeTurn(player, 'TextWinLose'));
    }),
  );
  await owner.spot('EndButtons/ButtonReady');
  await owner.reads('房费', 'EndLayer');
  await owner.shot('mahjong-series-hand');
  await owner.tap('EndButtons/ButtonReady');
  // The guest drops out between two hands, and finds the way back to the same room from the lobby.
  await guest.page.reload();
  await guest.reaches('LobbyScene');
  await guest.tap('CheckBoxDiamond');
  await guest.reads('返回房间');
  await guest.tap('ButtonFJoin');
  await guest.reaches('GameScene');

  await proposeDissolving(owner);
  await guest.tap('Button_Yes');
  // billOf reads at once and does not wait, so both pages must show their bill before the two are
  // compared.
  for (const player of both) await player.spot('ButtonCopyBill');
  await guest.shot('mahjong-series-bill');
  expect(await billOf(guest)).toEqual(await billOf(owner));
  await guest.tap('EndButtons/ButtonDiss');
  await guest.reaches('LobbyScene');
});
