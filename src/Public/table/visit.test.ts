/*
 * Plays whole visits to a card table against a simulated server: entering, leaving, voting to
 * dissolve, running short of gold, being closed out and reconnecting. A test sets up a stage, acts
 * as the player through buttons and scene calls and as the others through their handles, then
 * reads the scene name, boxes, toasts and what the server holds. Messages arrive only while `flow`
 * is awaited, so where a test leaves out that wait, two events are meant to cross.
 * `g_the_game_room` and the scene from `table()` are shared state that follows the current visit,
 * so anything needed from an old scene is kept beforehand.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import * as say from '../../../localserver/room/messages.ts';
import { flow, table, useBareTable } from '../../../test/fixtures/bareTable.ts';
import { boxText } from '../../../test/fixtures/messageBox.ts';
import { away, isShown, pass, tap, texts } from '../../../test/stage.ts';
import { NotificationCenter } from '../../base/events/NotificationCenter.ts';
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { logOnAgain } from '../../base/logon/logOnAgain.ts';
import { INVALID_TABLE, US_LOOKON, US_OFFLINE, US_PLAY } from '../../base/messages/def/GlobalDef.ts';
import * as GF from '../../base/messages/frame/GlobalFrame.ts';
import * as GR from '../../base/messages/game/CMD_Game.ts';
import { g_the_game_room } from '../../base/room/class_game_room.ts';
import { UTF82GBK } from '../../base/text/textCodings.ts';
import { HINTKICKUSERMESSAGE, MSG_KEY_BACK_PRESS, MSG_SHOW_TIP_MESSAGE } from '../../base/vocabulary/index.ts';
import { registerScenes, sceneName, setReport } from '../../engine/index.ts';
import { platform } from '../../platform/index.ts';
import { goldDemand } from '../goldDemand.ts';
import type { TableTraits } from './traits.ts';

/**
 * Room numbers as `visit` takes them. A chair in the gold room needs 1000 gold, which the tests on
 * running short rely on.
 */
const [GOLD_ROOM, FRIEND_ROOM] = [1, 5];

/** Presses a button, and waits out the delay before leaving. */
async function answer(button: string) {
  tap(button);
  pass(0.2);
  await flow();
}

/**
 * Opens a new table in the friend room and has two friends join it. The pass exists only once the
 * own visit has created the table, so the friends come second. Chairs are then 0 for the player, 1
 * for anna and 2 for ben, which the votes below count on.
 */
async function friendTable(traits: Partial<TableTraits> = {}) {
  const stage = useBareTable({ nickname: '我' }, traits);
  await stage.visit(FRIEND_ROOM, GR.SUB_GR_USER_REQ_NEW_TABLE);
  const join = (nickname: string) =>
    stage.enter(FRIEND_ROOM, { nickname }).join(g_the_game_room._the_table_info2.pass).look();
  const [anna, ben] = [join('阿梅'), join('老张')];
  await flow();
  return { ...stage, anna, ben };
}

test('the back key leaves a free table at once and gives the seat up; the scene stops listening', async () => {
  const { me, visit, enter } = useBareTable();
  const other = enter().sit().look();
  // The box is taken from the scene while it runs, because it is needed again after the scene has
  // gone.
  const { m_pTIpNodeComponent: box } = await visit(GOLD_ROOM);
  NotificationCenter.postNotification(MSG_SHOW_TIP_MESSAGE, '只有会员才能使用该功能');
  expect(boxText()).toBe('只有会员才能使用该功能');

  NotificationCenter.postNotification(MSG_KEY_BACK_PRESS);
  await flow();
  // `placeOf` gives table, chair and status as another player sees them, so this checks that the
  // server freed the seat, not just that the client changed scenes.
  expect({ scene: sceneName(), table: other.placeOf(me)?.[0], isInGame: g_the_game_room._bool_in_gamescene }).toEqual({
    scene: 'LobbyScene',
    table: INVALID_TABLE,
    isInGame: false,
  });
  const notice = vi.spyOn(box, 'notice');
  // Posted after leaving: had the old scene kept its observers, its box would be called here.
  NotificationCenter.postNotification(MSG_SHOW_TIP_MESSAGE, '再来');
  expect(notice).not.toHaveBeenCalled();
});

test('leaving in mid-hand asks first, hands the play over and keeps the seat for the way back', async () => {
  const { me, visit, enter } = useBareTable();
  // Two others sit and are ready, so the player gets chair 2 and the own `send_ready_data` is the
  // last one needed for a hand to start.
  const [other] = [enter().sit().look().ready(), enter().sit().look().ready()];
  const scene = await visit(GOLD_ROOM);
  scene.send_ready_data();
  scene.inHand = true;

  scene.LeaveGame();
  expect(boxText()).toBe('现在离开将自动托管到本局游戏结束，确定要离开？');
  await answer('btn_cancel');
  expect({ scene: sceneName(), handedOver: scene.handOverPlay.mock.calls }).toEqual({
    scene: 'BareTable',
    handedOver: [],
  });
  scene.LeaveGame();
  await answer('btn_ok');
  // `[[]]` is one call without arguments: the play is handed over once, and only after the
  // confirmation. The server keeps table 0, chair 2, marked offline.
  expect({ scene: sceneName(), handedOver: scene.handOverPlay.mock.calls, place: other.placeOf(me) }).toEqual({
    scene: 'LobbyScene',
    handedOver: [[]],
    place: [0, 2, US_OFFLINE],
  });

  // The arrival gets the chair and whether the table is new. Coming back gives `[2, false]`; a
  // fresh friend table in a later test gives `[0, true]`.
  expect((await visit(GOLD_ROOM)).onOwnArrival.mock.calls).toEqual([[2, false]]);
});

test('a request for another table that crosses the deal is refused, and leads back into the hand', async () => {
  const { me, visit, enter } = useBareTable();
  const [other] = [enter().sit().look().ready(), enter().sit().look().ready()];
  const scene = await visit(GOLD_ROOM);
  scene.send_ready_data();
  // No wait may stand between ready and this request. The client must ask before it has heard of
  // the deal that its own ready sets off; with a `flow` in between, nothing would cross.
  scene.changeTable();
  await flow();
  expect({ scene: sceneName(), place: other.placeOf(me), toast: texts('ToastLayer') }).toEqual({
    scene: 'BareTable',
    place: [0, 2, US_PLAY],
    toast: ['牌局还没有结束，不能换座位'],
  });
  // The refused request must not cost the scene its players: all three are known again.
  expect(scene.players()).toHaveLength(3);
});

test('a watcher whose chair of choice has just been taken goes on watching', async () => {
  const { visit, enter } = useBareTable();
  await visit(GOLD_ROOM, GR.SUB_GR_USER_REQ_LOOK_USER, enter().sit().look().id);
  // Chair 1 is taken and then asked for without a wait, so the client has not yet heard that it is
  // occupied and the refusal has to come from the server.
  enter().sit().look();
  g_the_game_room.sit_down_from_look(0, 1);
  await flow();
  // Still table 0 and chair 0, the chair being watched, with the status of a watcher.
  const { wTableID, wChairID, cbUserStatus } = g_the_game_room.own ?? {};
  expect({ scene: sceneName(), place: [wTableID, wChairID, cbUserStatus], toast: texts('ToastLayer') }).toEqual({
    scene: 'BareTable',
    place: [0, 0, US_LOOKON],
    toast: ['这个座位已经有人了'],
  });
});

test('so does one who has too little gold for the chair and declines the top-up', async () => {
  const { visit, enter } = useBareTable({ gold: 100 });
  await visit(GOLD_ROOM, GR.SUB_GR_USER_REQ_LOOK_USER, enter().sit().look().id);
  g_the_game_room.sit_down_from_look(0, 1);
  await flow();
  expect(boxText()).toBe('您的金币不足，这里至少需要1000金币');
  // Declining the top-up sends a seated player to the lobby in a later test, but a watcher holds
  // no seat that needs the gold and stays.
  await answer('btn_cancel');
  expect({ scene: sceneName(), status: g_the_game_room.own?.cbUserStatus }).toEqual({
    scene: 'BareTable',
    status: US_LOOKON,
  });
});

test('a table that is closed without a word leads to the lobby in silence, but leaves a bill to be read', async () => {
  const { visit, serverSays } = useBareTable();
  const close = () => serverSays(GF.SUB_GF_MESSAGE, Uint8Array.of(0, 16, 0, 0));
  const scene = await visit(GOLD_ROOM);
  // With the series over, the closed table stays on screen so that its result can be read. The
  // second visit has a new scene without this flag, and the same message leads to the lobby with
  // no box.
  scene.seriesOver = true;
  await close();
  expect(sceneName()).toBe('BareTable');
  await visit(GOLD_ROOM);
  await close();
  expect({ scene: sceneName(), hasBox: isShown('TipNode') }).toEqual({ scene: 'LobbyScene', hasBox: false });
});

test('a watcher leaves a running hand unasked, and another table counts as new', async () => {
  const { visit, enter } = useBareTable();
  const scene = await visit(GOLD_ROOM, GR.SUB_GR_USER_REQ_LOOK_USER, enter().sit().look().id);
  // A seated player would be asked in mid-hand; a watcher is not, even with the flag set.
  scene.inHand = true;
  scene.onDissroomEvent();
  expect(boxText()).toBe('旁观玩家不能申请解散房间');
  scene.LeaveGame();
  await flow();
  expect(sceneName()).toBe('LobbyScene');
  expect((await visit(FRIEND_ROOM, GR.SUB_GR_USER_REQ_NEW_TABLE)).onOwnArrival.mock.calls).toEqual([[0, true]]);
});

test('a friend room may be held before its first hand, warns after it, and lets go once the series is over', async () => {
  const { me, visit, anna, ben } = await friendTable();
  // Kept in a variable because `handOverPlay` is read after this scene has been left.
  const held = table();
  held.LeaveGame();
  expect(texts('DialogLayer')).toEqual(expect.arrayContaining(['保留房间', '解散房间']));
  // Here the button holds the room: the seat stays, marked offline, and nothing is handed over
  // since no hand was running.
  await answer('Button_Yes');
  expect({ scene: sceneName(), state: anna.placeOf(me)?.[2], handedOver: held.handOverPlay.mock.calls }).toEqual({
    scene: 'LobbyScene',
    state: US_OFFLINE,
    handedOver: [],
  });

  const scene = await visit(FRIEND_ROOM);
  // The third ready, the player's own, starts the first hand. From then on leaving brings a
  // warning in place of the choice to hold or dissolve.
  for (const friend of [anna, ben]) friend.ready();
  scene.send_ready_data();
  await flow();
  scene.LeaveGame();
  expect(boxText()).toBe('现在离开将导致其他玩家等待，确定要离开？');
  // Nobody waits for a player once the series is over, so the same call now leaves unasked.
  scene.seriesOver = true;
  scene.LeaveGame();
  await flow();
  expect(sceneName()).toBe('LobbyScene');
});

test('the vote shows who has chosen, counts down, and ends with a refusal or with the table', async () => {
  const { world, anna, ben } = await friendTable();
  anna.frame(GF.SUB_GF_REQ_DISS_TABLE);
  await flow();
  // Three of the 60 seconds pass, hence the 57 below.
  pass(3);
  expect(texts('DissRoomLayer/Image_Dialog/Text_Msg')).toEqual([
    '【阿梅】申请解散房间，请等待其他玩家选择。超过60秒未选择，则默认同意。\n【我】等待选择\n【老张】等待选择',
  ]);
  expect(texts('Seconds')).toEqual(['57']);
  await answer('Button_Yes');
  expect({ hasAgreed: texts('Text_Msg')[0].includes('【我】同意解散'), mayChoose: isShown('Button_Yes') }).toEqual({
    hasAgreed: true,
    mayChoose: false,
  });
  // Opcode 0 refuses. One refusal ends the vote for all, even though the player has already
  // agreed.
  ben.frame(GF.SUB_GF_RESP_DISS_TABLE, new GF.CMD_GF_RespDissTable({ opcode: 0 }));
  await flow();
  expect({ hasVote: isShown('DissRoomLayer'), box: boxText() }).toEqual({
    hasVote: false,
    box: '玩家 [老张]拒绝了解散房间请求',
  });
  await answer('btn_sure');

  // In the question asked before a vote the buttons mean the reverse of those in the vote:
  // 'Button_Yes' keeps the table and opens no vote, 'Button_No' asks to dissolve. The asker has
  // thereby chosen and gets no buttons.
  table().onDissroomEvent();
  await answer('Button_Yes');
  expect(isShown('DissRoomLayer')).toBe(false);
  table().onDissroomEvent();
  await answer('Button_No');
  expect({ hasVote: isShown('DissRoomLayer'), mayChoose: isShown('Button_Yes') }).toEqual({
    hasVote: true,
    mayChoose: false,
  });
  // One second beyond the 60. The two friends never answered, and silence counts as consent, so
  // the table is dissolved.
  world.clock.advance(61);
  await flow();
  expect({ hasVote: isShown('DissRoomLayer'), hasToast: isShown('ToastLayer'), box: boxText() }).toEqual({
    hasVote: false,
    hasToast: false,
    box: '房间已解散',
  });
  await answer('btn_sure');
  expect(sceneName()).toBe('LobbyScene');
});

test('the answers to a vote may come before who asks for it; the ranking loses who leaves then', async () => {
  const { serverSays, ben } = await friendTable();
  const { STATE_REPLYING, STATE_REPLY_DISSMIS } = GF.DismissState;
  // By chair: the player is undecided, anna has agreed, ben is undecided. The states arrive before
  // the message that names chair 1 as the asker, so the window must keep them until it can put the
  // words together. The text quotes the total of 60 seconds, not the 50 of `curWaitTime`.
  const state = [STATE_REPLYING, STATE_REPLY_DISSMIS, STATE_REPLYING];
  const info = new GF.CMD_GF_ReqDissTableInfo({ totalWaitTime: 60, curWaitTime: 50, dissChairID: 1 });
  await serverSays(GF.SUB_GF_PLAYER_DISMISS_STATE, new GF.CMD_GF_PlayerDismissState({ state }));
  await serverSays(GF.SUB_GF_REQ_DISSTABLE_INFO, info);
  expect({ words: texts('Text_Msg')[0], mayChoose: isShown('Button_Yes') }).toEqual({
    words: expect.stringMatching(/^【阿梅】.*超过60秒/),
    mayChoose: true,
  });

  table().onClickRank();
  // Reads the panel anew each time, so the second check sees whether the open ranking was redrawn
  // after ben stood up.
  const isRanked = () => texts('GameRankLayer').includes('老张');
  expect(isRanked()).toBe(true);
  ben.ask(GR.SUB_GR_USER_STANDUP_REQ);
  await flow();
  expect(isRanked()).toBe(false);
});

// User 0 stands for no asker: 'Button_Yes' keeps the table and sends nothing, while 'Button_No'
// starts a request. With an asker, both buttons answer, 0 to refuse and 1 to agree.
test.each([
  [0, 'Button_Yes', []],
  [0, 'Button_No', [[GF.SUB_GF_REQ_DISS_TABLE, undefined]]],
  [7, 'Button_Yes', [[GF.SUB_GF_RESP_DISS_TABLE, 0]]],
  [7, 'Button_No', [[GF.SUB_GF_RESP_DISS_TABLE, 1]]],
])("the server's question about user %i, answered by %s", async (userid, button, sent) => {
  const { serverSays } = await friendTable();
  await serverSays(GF.SUB_GF_REQ_DISS_TABLE, new GF.CMD_GF_ReqDissTable({ userid, msg: UTF82GBK('解散吗？') }));
  expect(texts('Text_Msg')).toEqual(['解散吗？']);
  const send = vi.spyOn(table(), 'send_data2');
  tap(button);
  // The request to dissolve has no `opcode`, so it reads as `undefined`. `Reflect.get` throws
  // unless the body is an object.
  expect(send.mock.calls.map(([, sub, body]) => [sub, Reflect.get(body, 'opcode')])).toEqual(sent);
});

// The amount in square brackets is what the chair requires, and the shortfall is taken from the
// gold held: 5000 - 3000 = 2000. Without brackets both are 0, not -3000. Only a text that ends in
// `(100)` is a demand; the marker in front, another code or stray brackets give `undefined`.
test.each([
  ['金币不足[5000](100)', { required: 5000, shortfall: 2000 }],
  ['金币不足(100)', { required: 0, shortfall: 0 }],
  ['(100)金币不足[5000]', undefined],
  ['房间已满(101)[5000]', undefined],
  ['错)误(100', undefined],
])('what "%s" asks of a player with 3000 gold', (text, demand) => {
  expect(goldDemand(text, 3000)).toEqual(demand);
});

test.each(['page', 'no top-up', 'iOS mini-game'])('running out of gold: %s', async (where) => {
  const { me, world, visit } = useBareTable({ gold: 3000 }, { has: where === 'no top-up' ? [] : ['topUp'] });
  const scene = await visit(GOLD_ROOM);
  const topUp = scene.m_pFastPayLayer && vi.spyOn(scene.m_pFastPayLayer, 'ShowLayer');
  if (where === 'iOS mini-game') Object.assign(platform, { miniGame: { system: 'ios' } });
  // The booking changes the account at the server, 3000 - 2900 = 100, and the client's own figure
  // is set separately. The ready that follows is then refused for want of gold.
  world.accounts.book(me, { gold: -2900 });
  g_the_global_data.set_self_gold(me.gold);
  scene.send_ready_data();
  await flow();

  expect(boxText()).toBe(
    where === 'iOS mini-game' ? '您的金币不足1000，不能继续游戏！' : '您的金币不足，这里至少需要1000金币',
  );
  // The marker steers the client and must not reach the player.
  expect(texts().join()).not.toContain('(100)');
  await answer(where === 'page' ? 'btn_ok' : 'btn_sure');
  expect(sceneName()).toBe(where === 'page' ? 'BareTable' : 'LobbyScene');
  if (where !== 'page') return;
  // The last argument is the shortfall, 1000 - 100 = 900. Closing the top-up without paying then
  // leads to the lobby.
  expect(topUp).toHaveBeenCalledWith(true, 4, 900);
  await answer('FastPayLayer/Panel/Close');
  expect(sceneName()).toBe('LobbyScene');
});

test('a table that leaves the reason to the lobby posts it there, whatever it is about', async () => {
  const { visit, line } = useBareTable({}, { closingTextIn: 'lobby', has: [] });
  await visit(GOLD_ROOM);
  const heard: string[] = [];
  // Notes the scene at the moment of the post. 'LobbyScene' proves that the lobby was already
  // running, so its observers can hear the reason. The text arrives with its marker still on.
  NotificationCenter.addAutoObserver(HINTKICKUSERMESSAGE, heard, (text: string) => heard.push(sceneName(), text));
  line().send(...say.tableClosed('金币不足(100)'));
  await flow();
  expect(heard).toEqual(['LobbyScene', '金币不足(100)']);
});

test('where lobby or logon cannot be fetched, the table tells of it', async () => {
  const { visit, line } = useBareTable({}, { closingTextIn: 'lobby', has: [] });
  // The failed loads below are expected, so their reports are silenced; `setReport` returns the
  // former one, which is put back at the end.
  const usualReport = setReport(() => {});
  onTestFinished(() => void setReport(usualReport));
  await visit(GOLD_ROOM);
  const offline = () => Promise.reject(new Error('offline'));
  // Replaced only after the visit, so the table itself loads and just the ways out of it fail. The
  // reason meant for the lobby then has to appear at the table, without its marker.
  registerScenes({ LobbyScene: offline, LogonScene: offline });
  line().send(...say.tableClosed('金币不足(100)'));
  await flow();
  expect(boxText()).toBe('金币不足');
  await answer('btn_sure');
  logOnAgain();
  await flow();
  expect(boxText()).toBe('登录页加载失败，请检查网络后重试');
});

test('a lost connection comes back to the seat and the vote', async () => {
  const { anna, line } = await friendTable();
  const before = table();
  line().close();
  // Sent while the player's line is down, so the vote can be known only from what the server tells
  // at the re-entry.
  anna.frame(GF.SUB_GF_REQ_DISS_TABLE);
  await flow();
  expect({ isSameScene: table() === before, players: table().players().length }).toEqual({
    isSameScene: true,
    players: 3,
  });
  expect({ toast: texts('ToastLayer'), mayVote: isShown('Button_Yes') }).toEqual({
    toast: ['重新连接游戏成功'],
    mayVote: true,
  });
});

test('a failed re-entry is told and the table can still be left; the lobby tells of a friend table that is gone', async () => {
  const { me, world, visit, line, enter } = useBareTable();
  const scene = await visit(GOLD_ROOM);
  const { digest } = me;
  // With another digest the automatic logon is refused, so the table stays on screen without a
  // connection.
  me.digest = 'changed';
  line().close();
  await flow();
  expect({ scene: sceneName(), box: boxText() }).toEqual({ scene: 'BareTable', box: '账号或密码不正确，请重新登录' });
  // Even in mid-hand no question is asked now, since the connection is gone and leaving must still
  // be possible.
  scene.inHand = true;
  scene.LeaveGame();
  await flow();
  expect(sceneName()).toBe('LobbyScene');

  me.digest = digest;
  await visit(FRIEND_ROOM, GR.SUB_GR_USER_REQ_NEW_TABLE);
  enter(FRIEND_ROOM).join(g_the_game_room._the_table_info2.pass).look().frame(GF.SUB_GF_REQ_DISS_TABLE);
  const heard: string[] = [];
  NotificationCenter.addAutoObserver(HINTKICKUSERMESSAGE, heard, (text: string) => heard.push(sceneName(), text));
  away(3);
  line().close();
  // The vote that the friend began runs out while the player is away, so the re-entry finds no
  // table. The lobby has to be running before the reason is posted, as the recorded scene name
  // shows.
  world.clock.advance(61);
  await flow();
  expect(heard).toEqual(['LobbyScene', '好友房重连失败，请重新进入']);
});
