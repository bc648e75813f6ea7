/** The promotion in the real lobby, against the local server. */

import { expect, test, vi } from 'vitest';
import { go } from '../../../test/fixtures/lobbyVisit.ts';
import { inLobbyAs } from '../../../test/fixtures/ownAccount.ts';
import { isShown, pass, texts, until } from '../../../test/stage.ts';
import { auxFor } from '../../base/auxServer/class_game_aux.ts';
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { JPQ_1_DAY, QFDJ_MAMMON_1_TIME } from '../../base/vocabulary/items.ts';
import { platform } from '../../platform/index.ts';
import { Device, simulate } from '../../platform/simulated/index.ts';
import { g_pRoomScene } from '../LobbyScene.ts';
import { fillOf } from './track.ts';

const DAY = 86_400;

/**
 * For presses that send a request: it waits until the loading layer is gone, then lets a little
 * more time pass before the test reads the screen. Presses that stay within the window use go
 * alone.
 */
async function ask(path: string) {
  go(path);
  await until(() => !g_pRoomScene.m_pLoadingLayer.node.active);
  pass(0.8);
}

function windowsAux() {
  const layer = g_pRoomScene.m_pPromoteLayer2;
  return auxFor(layer);
}

test('the bar reaches each chest with its milestone', () => {
  // Covers both ends and each side of the jumps: 9 gives 0.4 + 0.035 * 5 = 0.575, while 10 gives
  // 0.6. Rounding to three places removes floating-point noise.
  const fills = [-1, 0, 1, 3, 4, 9, 10, 11, 19, 20, 99].map((reached) => +fillOf(reached).toFixed(3));
  expect(fills).toEqual([0, 0, 0.1, 0.3, 0.4, 0.575, 0.6, 0.7, 0.844, 1, 1]);
});

test('a milestone pays what its captions promise, once; a member keeps their level', async () => {
  const { account, server, isTold } = await inLobbyAs('player1');
  // A copy, because the account changes in place as the server pays.
  const before = structuredClone(account);
  await ask('Button_Promote');
  expect(texts('GoPage/Reached')).toEqual(['已累计推广达成: 20人']);
  await ask('Milestone20/Ready');
  expect(texts('Stage')).toEqual(['20天月会员', '20天记牌器', '20个财神道具']);
  go('Take');
  // Claiming 20 must leave the milestone of 10 still to be claimed.
  expect({ isOpened: isShown('Milestone20/Opened'), isReady: isShown('Milestone10/Ready') }).toEqual({
    isOpened: true,
    isReady: true,
  });

  // The opened chest no longer offers a claim, so the request is sent past the window to see the
  // server itself refuse it.
  windowsAux().add_inviter_award();
  await isTold('您已经领取过该奖励');
  // Added days run from the counter's present end if that is still ahead, otherwise from the
  // server's current time.
  const counterFrom = Math.max(before.items[JPQ_1_DAY]?.until ?? 0, server.world.clock.now());
  expect({ level: account.memberOrder, lasts: account.memberUntil - before.memberUntil }).toEqual({
    level: 1,
    lasts: 20 * DAY,
  });
  // A precision of -1 allows a difference of less than 5 seconds, as the clock moves between the
  // payment and the reading.
  expect(account.items[JPQ_1_DAY].until - counterFrom).toBeCloseTo(20 * DAY, -1);
  expect(account.items[QFDJ_MAMMON_1_TIME].count - (before.items[QFDJ_MAMMON_1_TIME]?.count ?? 0)).toBe(20);
  expect(g_the_global_data.getMemberOverTime()).toBeGreaterThan(384 * DAY);
});

test('an invitee is paid only at the goal, and the mark then takes the place of the button', async () => {
  const { account, isTold } = await inLobbyAs('player3');
  // One short of the goal, so the page must say that 1 is lacking.
  account.charm = 9999;
  await ask('Button_Promote');
  await ask('TabCheck');
  // This player is already bound, so the tap must not bring up the pad.
  go('Field');
  expect({ lacks: texts('Lacks/Left'), hasKeys: isShown('Keys'), mayClaim: isShown('Form/Claim') }).toEqual({
    lacks: ['1'],
    hasKeys: false,
    mayClaim: false,
  });
  // No button offers this yet; the server must hold to the goal by itself.
  windowsAux().add_invitee_award();
  await isTold('魅力值达到10000才能领取');

  account.charm = 10_000;
  // Leaving the page and coming back is what fetches the new charm, since the invitee's page
  // requests its info whenever it is opened.
  go('TabGo');
  await ask('TabCheck');
  await ask('Form/Claim');
  go('Take');
  expect({ mayClaim: isShown('Form/Claim'), hasClaimed: isShown('Form/Claimed') }).toEqual({
    mayClaim: false,
    hasClaimed: true,
  });
  windowsAux().add_invitee_award();
  await isTold('您已经领取过该奖励');
  expect(g_the_global_data.getMemberOverTime()).toBeCloseTo(DAY, -1);
});

test('a dead aux server gives a message and a way back', async () => {
  const { server, isTold } = await inLobbyAs('player4');
  // Stopped before the window opens, so its very first request goes unanswered.
  await server.stop();
  go('Button_Promote');
  pass(10);
  // Either a failed connection or a timeout will do; what matters is that the player is told and
  // can still close the window.
  await isTold(/网络(连接异常|超时)，请重试/);
  go('PromoteLayer2/Panel/Close');
  expect(isShown('PromoteLayer2')).toBe(false);
});

test("the player's code is copied with the game's address, and in the mini-game runtime sent as a card", async () => {
  const { account } = await inLobbyAs('player4');
  const words = `推广码：${account.id}，免费领会员！`;
  const copies = vi.spyOn(platform, 'copyText').mockReturnValue(true);
  vi.spyOn(platform, 'navigate').mockReturnValue(undefined);
  await ask('Button_Promote');
  go('Banner/Share');
  expect(copies.mock.calls).toEqual([[`${words}游戏下载地址：${g_the_global_data.HTTP_H5_SHARE_URL}`]]);
  expect(texts()).toContain('复制成功');

  const device = new Device();
  // The platform changes while the window is open. The same button then shares a card, because the
  // layer checks the platform at every press.
  await simulate('minigame', device);
  go('Banner/Share');
  expect(await until(() => device.shared[0])).toMatchObject({ title: words, query: `type=2&userid=${account.id}` });
});
