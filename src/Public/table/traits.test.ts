/** What a table can state about itself, and what the shared code makes of it. */
import { expect, test, vi } from 'vitest';
import { flow, headAt, useBareTable, useRunningTable } from '../../../test/fixtures/bareTable.ts';
import { boxText } from '../../../test/fixtures/messageBox.ts';
import { isShown, pass, tap, texts } from '../../../test/stage.ts';
import { NotificationCenter } from '../../base/events/NotificationCenter.ts';
import * as GF from '../../base/messages/frame/GlobalFrame.ts';
import * as GR from '../../base/messages/game/CMD_Game.ts';
import { UTF82GBK } from '../../base/text/textCodings.ts';
import * as Words from '../../base/vocabulary/index.ts';
import { sceneName } from '../../engine/index.ts';
import { HN_MODE_NORMAL } from '../Constant.ts';
import { friendCommands } from '../friends/FriendCommands.ts';
import { type Feature, throwProps } from './index.ts';

/**
 * Called detached from its class, so `postNotification` has to work without `this`.
 */
const post = NotificationCenter.postNotification;
const ROOM = 1;
const { SMT_INFO, SMT_EJECT, SMT_BROADCAST_INFO } = GR;
/**
 * Each throw asks for five sends; the counts of 1, 10 and 15 in later tests are measured against
 * this.
 */
const ROSE = { m_nSelIndex: Words.MLDJ_ROSE_1_TIME, m_nSendTimes: 5 };

/**
 * Builds the subcommand and body as a tuple that can be spread into `serverSays`. The text has to
 * be GBK bytes, as on the wire. `wMessageLength` is 1024 for every text, the empty one included,
 * so no case turns on it.
 */
function systemMessage(wMessageType: number, text: string) {
  const szContent = UTF82GBK(text);
  const whole = new GF.CMD_GF_Message({ wMessageType, wMessageLength: 1024, szContent });
  return [GF.SUB_GF_MESSAGE, whole] as const;
}

// Columns are message type, text, the table's features and the one outlet that may show the text;
// `undefined` means that nothing shows it. A box wins over the banner when both bits are set, a
// broadcast without a banner is dropped, and an empty text is shown nowhere.
test.each<[number, string, Feature[], string | undefined]>([
  [SMT_INFO, '金币不够', [], 'line'],
  [SMT_EJECT | SMT_BROADCAST_INFO, '请尽快操作', ['banner'], 'box'],
  [SMT_EJECT, '有人不想和你同桌。', [], undefined],
  [SMT_BROADCAST_INFO, '恭喜小满', ['banner'], 'banner'],
  [SMT_BROADCAST_INFO, '恭喜小满', [], undefined],
  [SMT_EJECT, '', [], undefined],
  [SMT_BROADCAST_INFO, '', ['banner'], undefined],
])('a system message of type %i, "%s", at a table with %j goes to: %s', async (type, text, has, to) => {
  // The notice is set for every row, but only the third row's text contains it, which is why that
  // ejection opens no box.
  const { visit, serverSays } = useRunningTable({}, { has, unspokenNotice: '不想和你同桌' });
  const scene = await visit(ROOM);
  // At a table without a banner the layer may be missing. `show` is then falsy, and `show?.` below
  // reads as `undefined`.
  const show = scene.m_pGameBroadCast && vi.spyOn(scene.m_pGameBroadCast, 'show');
  await serverSays(...systemMessage(type, text));
  const told = {
    box: boxText(),
    line: scene.m_pTastLayer.ShowMsg.mock.lastCall?.[0],
    banner: show?.mock.lastCall?.[0],
  };
  // `toEqual` ignores keys that are `undefined`, so naming one outlet also demands that the other
  // two stayed silent. For the second row `told` is the box text with `line` and `banner`
  // undefined, which equals `{ box: text }`.
  expect(told).toEqual(to ? { [to]: text } : {});
});

test('seats that do not turn: gifts fly between their chairs once and unpriced, and an emptied seat is hidden', async () => {
  // With no diamonds, a price check would stop the gift or open a box; neither may happen with
  // 'plainGifts'.
  const { visit, enter, serverSays } = useRunningTable({ diamonds: 0 }, { has: ['friends', 'plainGifts'] });
  const [first, second] = [enter().sit().look(), enter().sit().look()];
  const scene = await visit(ROOM);
  const send = vi.spyOn(scene, 'send_gift');
  const flown = vi.spyOn(scene.m_pGameAnimationLayer, 'PlayAnim');
  // A missing friend layer fails the test here, rather than leaving a spy that is never called.
  const card = vi.spyOn(scene.m_pFriendLayer?.FriendInfoLayer ?? expect.unreachable(), 'ShowLayer');
  // Five sends are asked for, and five seconds leave time for repeats, yet `send_gift` may be
  // called just once, with the receiver and the gift.
  post(Words.GAMEPROPSEND, { m_iNumID: first.id, m_nSelIndex: 3003, m_nSendTimes: 5 });
  pass(5);
  expect({ sent: send.mock.calls, box: boxText() }).toEqual({ sent: [[first.id, 3003]], box: undefined });

  await serverSays(GF.SUB_GF_SENDGIFT, new GF.CMD_GF_SendGift({ from: 2, to: 9, gift: 3003 }));
  expect(flown.mock.calls).toEqual([[headAt(2), headAt(0), 7, undefined]]);

  second.channel.close();
  await flow();
  // Both heads are clicked after seat 1 has emptied. The single card call, for `first`, shows that
  // view 0 answers and the hidden head does not.
  for (const view of [0, 1]) scene.OnClickHead(view);
  expect(['Head0', 'Head1', 'Head2'].map(isShown)).toEqual([true, false, true]);
  expect(card.mock.calls).toEqual([[true, first.id]]);
});

test('a table answers only for the services that it names', async () => {
  const { visit, enter, serverSays } = useRunningTable();
  const other = enter().sit().look();
  const scene = await visit(ROOM);
  // The spies have to be in place before the posts, since the test proves an absence. The kick
  // request posted below opens a refusal at a table with 'kicks'; here it must do nothing.
  const send = vi.spyOn(scene, 'send_data2');
  const flown = vi.spyOn(scene.m_pGameAnimationLayer, 'PlayAnim');
  post(Words.GAMEPROPSEND, { m_iNumID: other.id, ...ROSE });
  post(Words.MSG_TIREN_ACTION, { type: 1, userid: other.id });
  post(Words.MSG_AGREE_DISSMISS_TABLE);
  await serverSays(GF.SUB_GF_SEND_TABLE_ITEM, new GF.CMD_GF_SendTableItem({ toChairId: 1, charmAdd: 1 }));
  expect({ sent: send.mock.calls, box: boxText(), flown: flown.mock.calls }).toEqual({
    sent: [],
    box: undefined,
    flown: [],
  });
});

test('what the friend service refuses is told at a table without friends, and leaves a closed one its way out', async () => {
  const scene = await useRunningTable().visit(ROOM);
  friendCommands.refused('对方还不是您的好友');
  expect(boxText()).toBe('对方还不是您的好友');
  // The first refusal found no box open and got one. Now the closing box is the player's way out,
  // so the second refusal must go to the message line and leave that box standing.
  scene.on_game_close('牌桌已关闭');
  friendCommands.refused('服务器忙');
  expect({ box: boxText(), line: scene.m_pTastLayer.ShowMsg.mock.lastCall }).toEqual({
    box: '牌桌已关闭',
    line: ['服务器忙'],
  });
});

test('a table without the membership offer refuses a kick in words', async () => {
  // 'kicks' without 'membershipOffer': the request is understood, but the refusal can only be a
  // plain box.
  const { visit, enter } = useRunningTable({}, { has: ['kicks'] });
  const other = enter().sit().look();
  await visit(ROOM);
  post(Words.MSG_TIREN_ACTION, { type: 1, userid: other.id });
  expect(boxText()).toBe('只有会员才能踢人！');
});

test('a room without seats throws bursts side by side, outlives a gap, and is left unasked', async () => {
  const { visit, line } = useRunningTable({ gold: 5000 }, {}, 0);
  const scene = await visit(ROOM);
  const send = vi.fn();
  // Ten sends in six seconds are two bursts of five running at once, for 7 and 8. There is no room
  // in that count for a third burst, so id 0 adds nothing here.
  for (const m_iNumID of [7, 8, 0]) throwProps(scene, { m_iNumID, ...ROSE }, send);
  pass(6);
  expect(send).toHaveBeenCalledTimes(10);

  // The line is closed right after the burst starts. All five sends still come, 10 + 5 = 15, and
  // the only message shown is that of the reconnection.
  throwProps(scene, { m_iNumID: 7, ...ROSE }, send);
  line().close();
  await flow();
  pass(6);
  expect(send).toHaveBeenCalledTimes(15);
  expect(scene.m_pTastLayer.ShowMsg.mock.calls).toEqual([['重新连接游戏成功']]);
  scene.LeaveGame();
  await flow();
  expect(sceneName()).toBe('LobbyScene');
});

test('a table clears itself for another, and may ask its own question before it is left', async () => {
  const { visit, enter } = useRunningTable();
  enter().sit().look();
  const scene = await visit(ROOM);
  // Read afresh on each call, because the own seat changes with the table; `before` has to be
  // taken ahead of `changeTable`.
  const tableId = () => scene.get_self_user_data()?.wTableID;
  const [before, send] = [tableId(), vi.fn()];
  // Five throws are started, but only the one made at once is counted: the change of table ends
  // the rest, although five seconds pass.
  throwProps(scene, { m_iNumID: 0, ...ROSE }, send);
  scene.changeTable();
  await flow();
  pass(5);
  expect({
    isNewTable: tableId() !== before,
    cleared: scene.clearForNewTable.mock.calls.length,
    thrown: send.mock.calls.length,
  }).toEqual({ isNewTable: true, cleared: 1, thrown: 1 });

  // Set on the running scene, so `LeaveGame` has to look for the question at the moment of
  // leaving. The lobby comes only after the button and its short delay.
  scene.leavingQuestion = () => '确定要离开吗？';
  scene.LeaveGame();
  expect(boxText()).toBe('确定要离开吗？');
  tap('btn_ok');
  pass(0.2);
  await flow();
  expect(sceneName()).toBe('LobbyScene');
});

test('a hand ends at a card table that has no buttons between hands', async () => {
  const scene = await useBareTable().visit(ROOM);
  // Going from playing to free is what ends a hand.
  for (const status of [GF.GS_PLAYING, GF.GS_FREE]) scene.set_game_status(status);
  // `buttons` is left out of the expected object because `toEqual` treats a missing key as
  // `undefined`: this table has no `freeButtons`, and the change of status must cope with that.
  expect({ buttons: scene.freeButtons, status: scene.get_game_status() }).toEqual({ status: GF.GS_FREE });
});

test('a chair that does not play has no vote, and is not offered when it falls empty', async () => {
  const { visit, enter, serverSays } = useBareTable({ nickname: '我' });
  const scene = await visit(ROOM);
  const [passer] = [enter().sit().look(), enter(ROOM, { nickname: '老张' }).sit().look()];
  await flow();
  // Has to be set before the passer's connection closes, so that chair 1 already counts as not
  // playing when its head is redrawn.
  scene.isPlayingChair = (chair) => chair !== 1;
  passer.channel.close();
  await flow();
  expect(scene.headNode[2].m_nMode).toBe(HN_MODE_NORMAL);

  const { STATE_NONE, STATE_REPLYING, STATE_REPLY_DISSMIS } = GF.DismissState;
  // States go by chair: the own chair 0 has agreed, chair 1 never answers, and chair 2 varies.
  // Once chair 2 agrees the vote closes, although chair 1 is still at `STATE_NONE`.
  const votes = (last: number) =>
    serverSays(
      GF.SUB_GF_PLAYER_DISMISS_STATE,
      new GF.CMD_GF_PlayerDismissState({ state: [STATE_REPLY_DISSMIS, STATE_NONE, last] }),
    );
  await votes(STATE_REPLYING);
  expect(texts('DissRoomLayer/Image_Dialog/Text_Msg')[0]).toContain('【老张】等待选择');
  await votes(STATE_REPLY_DISSMIS);
  expect(isShown('DissRoomLayer')).toBe(false);
});

test('every click of a panel sounds with its data, and the toolbar gives way to the blessing panel', async () => {
  const scene = await useBareTable().visit(ROOM);
  // Five posts make four toolbar calls: false for each 'open', true for 'close' and for
  // `MSG_SHOW_TOOLBAR`. 'justclock' sounds but leaves the toolbar alone.
  const clicks = ['open', 'justclock', 'close', 'open'];
  for (const data of clicks) post(Words.MSG_PLAY_CLICK_BTN, data);
  post(Words.MSG_SHOW_TOOLBAR);
  expect(scene.OnPlayBtnSound.mock.calls.flat()).toEqual(clicks);
  expect(scene.showToolbar.mock.calls.flat()).toEqual([false, true, false, true]);
});
