/** A table outlives a gap in the network, and its clock an absence. */
import { expect, test, vi } from 'vitest';
import { flow, useBareTable } from '../../../test/fixtures/bareTable.ts';
import { boxText } from '../../../test/fixtures/messageBox.ts';
import { useDevice } from '../../../test/fixtures/simulatedHost.ts';
import { away, isShown, pass, step, tap, texts, type, until } from '../../../test/stage.ts';
import { NotificationCenter } from '../../base/events/NotificationCenter.ts';
import { CMD_KN_DetectSocket, MDM_KN_COMMAND, SUB_KN_DETECT_SOCKET } from '../../base/messages/def/GlobalDef.ts';
import { MDM_GF_FRAME, SUB_GF_DEDUCT_ITEM, SUB_GF_REQ_DISS_TABLE } from '../../base/messages/frame/GlobalFrame.ts';
import { SUB_GR_USER_REQ_NEW_TABLE } from '../../base/messages/game/CMD_Game.ts';
import { g_the_game_room } from '../../base/room/class_game_room.ts';
import { HINTKICKUSERMESSAGE, JPQ_1_DAY } from '../../base/vocabulary/index.ts';
import { Component, sceneName, setBackground } from '../../engine/index.ts';
import { platform } from '../../platform/index.ts';
import { simulate } from '../../platform/simulated/index.ts';
import { Countdown } from '../Countdown.ts';
import { TipNode } from '../dialogs/TipScript.ts';

/**
 * Room ids for `visit`. The friend room is entered by asking for a new table, which others join
 * with its pass.
 */
const [GOLD_ROOM, FRIEND_ROOM] = [1, 5];

/** New sockets fail, or are never answered, until the spy is restored. */
const breakNetwork = (how: 'refuses' | 'hangs' = 'refuses') =>
  vi.spyOn(platform, 'openSocket').mockImplementation((_address, events) => {
    // The close comes a microtask later, after the caller has received the socket, since a real
    // socket cannot fail before it is returned. With 'hangs' no event comes at all.
    if (how === 'refuses') queueMicrotask(() => events.close('error'));
    return { send() {}, close() {} };
  });

/**
 * Time moves in half seconds with a `flow` after each, so that answers can arrive between timers.
 * One long `pass` would run several timers before any reply.
 */
async function wait(seconds: number) {
  for (let i = 0; i < seconds * 2; i++) {
    pass(0.5);
    await flow();
  }
}

// The first try comes at once and the next at about 3, 6 and 9 seconds, which makes 4 within the
// ten. Play is halted once at the loss, and the table is cleared just once, when the connection is
// back.
test('a failed connection is told once and tried every 3 s; the success closes the box', async () => {
  const { visit, line } = useBareTable({}, { reentryShows: 'overlay' });
  const scene = await visit(GOLD_ROOM);
  const [halt, clear] = [vi.spyOn(scene, 'haltPlay'), vi.spyOn(scene, 'clearForReentry')];
  const [notice, busy] = [vi.spyOn(TipNode.prototype, 'notice'), vi.spyOn(scene.m_pLoadingLayer, 'ShowLoading')];
  const tries = breakNetwork();
  line().close();
  await flow();
  await wait(10);
  expect({ box: boxText(), tries: tries.mock.calls.length, isBusy: isShown('LoadingLayer') }).toEqual({
    box: '与服务器断开连接',
    tries: 4,
    isBusy: false,
  });
  expect({ halted: halt.mock.calls.length, cleared: clear.mock.calls.length }).toEqual({ halted: 1, cleared: 0 });
  // Closing the box does not end the tries: the line about the loss stays up until the table is
  // back.
  tap('btn_sure');
  expect({ hasBox: isShown('TipNode'), told: texts('LossLine') }).toEqual({
    hasBox: false,
    told: ['网络连接断开，尝试重新连接…'],
  });

  // The counts are read before this, for restoring the spy also ends its use as a record of tries.
  tries.mockRestore();
  await wait(3);
  expect({
    isCut: isShown('LossLine'),
    isSeated: scene.players().length > 0,
    cleared: clear.mock.calls.length,
  }).toEqual({ isCut: false, isSeated: true, cleared: 1 });
  // An unrelated notice after the recovery must not inherit the exit button that the loss box
  // carries.
  scene.m_pTIpNodeComponent.notice('别的事');
  expect(isShown('WayOut')).toBe(false);
  // Fifteen quiet seconds on the same connection show that no retry timer was left running. The
  // two notices are the loss and the unrelated one.
  const connection = line();
  await wait(15);
  expect({ isSameLine: line() === connection, notices: notice.mock.calls.length }).toEqual({
    isSameLine: true,
    notices: 2,
  });
  // Of all the tries, one shows the busy sign; the repeats run without it.
  expect(busy.mock.calls.filter(([show]) => show)).toHaveLength(1);
});

test('a line that has died unheard is renewed soon after a move, but not for its silence alone', async () => {
  const { visit, line } = useBareTable();
  const scene = await visit(GOLD_ROOM);
  const dead = line();
  // The server's probe goes out before the line falls silent, so the client has heard one by then.
  dead.send(MDM_KN_COMMAND, SUB_KN_DETECT_SOCKET, new CMD_KN_DetectSocket());
  await flow();
  dead.isSilent = true;
  // Twelve seconds of silence leave the connection as it is. The ready message that then gets no
  // answer is what has it replaced within six.
  await wait(12);
  expect(line()).toBe(dead);
  scene.send_ready_data();
  await wait(6);
  expect({ isRenewed: line() !== dead, isSeated: scene.players().length > 0 }).toEqual({
    isRenewed: true,
    isSeated: true,
  });
});

test('what is being bought goes out once, shows its wait when asked for again, and is told after a gap', async () => {
  const { visit, line } = useBareTable({}, { reentryShows: 'toast' });
  const scene = await visit(GOLD_ROOM);
  const sent: number[] = [];
  // Records each request and gives no answer, so the purchase stays open until the line is cut.
  // `void` keeps the number that `push` returns from becoming the handler's result.
  line().route(MDM_GF_FRAME, ({ sub }) => void sent.push(sub));
  // The first call sends and shows nothing. The second finds the same purchase still open, so it
  // shows the wait and sends nothing, which leaves one entry in `sent`.
  for (const isBusy of [false, true]) {
    scene.send_deduct_item(JPQ_1_DAY, 1);
    expect(isShown('LoadingLayer')).toBe(isBusy);
  }
  await flow();
  expect(sent).toEqual([SUB_GF_DEDUCT_ITEM]);
  const tries = breakNetwork();
  // Put up before the loss, so that it can be seen to survive when the loss box is taken away.
  scene.m_pTIpNodeComponent.notice('别的事');
  line().close();
  await wait(4);
  tries.mockRestore();
  await wait(3);
  // The loss has a box of its own, and takes only that away.
  expect({ box: boxText(), toast: texts('ToastLayer') }).toEqual({
    box: '别的事',
    toast: ['没有收到答复，结果未知，请先查看余额和物品'],
  });
});

test('a quick top-up that is closed in a gap leaves the player at the table', async () => {
  const { visit, line } = useBareTable({ gold: 3000 }, { has: ['topUp'] });
  const scene = await visit(GOLD_ROOM);
  // The text asks for 5000 and the player has 3000, so the refusal starts a re-entry and also
  // offers the top-up. The wait lets that re-entry finish before the line is cut.
  scene.on_seat_refused('金币不足[5000](100)');
  await wait(3);
  tap('btn_ok');
  const tries = breakNetwork();
  line().close();
  await wait(4);
  tap('btn_sure');
  // Closing the panel runs the check for a dead table. The connection is down, but the re-entry is
  // still trying, and that alone keeps the player here.
  tap('FastPayLayer/Panel/Close');
  // Longer than the 0.1 s that stepping away waits, so a wrong departure would already have begun.
  await wait(1);
  tries.mockRestore();
  await wait(3);
  expect({ scene: sceneName(), isCutOff: scene.visit.reentry.isCutOff }).toEqual({
    scene: 'BareTable',
    isCutOff: false,
  });
});

test('the blacklist that is opened in a gap is filled after it', async () => {
  const { me, world, visit, line } = useBareTable();
  // Set on the server's account before the visit, so the name can reach the client solely through
  // a fetched list.
  me.blacklist = [world.accounts.create({ nickname: '甲' }).id];
  const scene = await visit(GOLD_ROOM);
  const tries = breakNetwork();
  line().close();
  await wait(1);
  scene.doLaHeiAction('xiangqing');
  await wait(1);
  // During the gap the panel opens empty and without the busy sign, since no request is under way.
  expect({ users: texts('Users'), isBusy: isShown('LoadingLayer') }).toEqual({ users: [], isBusy: false });
  tries.mockRestore();
  await wait(3);
  expect(texts('User0')[0]).toBe('甲');
});

test('a line that is sent in a gap stays in its box, and can be sent after it', async () => {
  const { visit, line } = useBareTable();
  await visit(GOLD_ROOM);
  tap('ChatBtn');
  await wait(0.5);
  tap('CheckBoxChat');
  const tries = breakNetwork();
  line().close();
  await wait(1);
  tap('btn_sure');
  // Enter tries to send while there is no connection. The text must stay, because the tap on the
  // send button later sends it without typing it again.
  type('ChatLayer/Line', '你好', 'enter');
  expect(texts('ChatLayer/Line')).toEqual(['你好']);
  tries.mockRestore();
  await wait(3);
  tap('ChatLayer/ButtonSend');
  await flow();
  // The box shows its prompt again once the line has gone out.
  expect({ line: texts('ChatLayer/Line'), said: texts('History').at(-1) }).toEqual({
    line: ['点击输入聊天'],
    said: '你好',
  });
});

test('on Android the failure passes in the toast, for the host would keep its dialog over a hand that goes on', async () => {
  const { visit, line } = useBareTable();
  await visit(GOLD_ROOM);
  // The table is entered first and the platform is exchanged afterwards. Stopping this server
  // makes the new connections fail without a spy on the socket.
  const { device, stopServer } = await useDevice();
  await simulate('android', device);
  stopServer();
  line().close();
  await until(() => isShown('ToastLayer'));
  expect({ toast: texts('ToastLayer'), lossLine: texts('LossLine'), dialog: device.screen.dialog }).toEqual({
    toast: ['连接游戏服务失败'],
    lossLine: ['网络连接断开，尝试重新连接…'],
    dialog: undefined,
  });
});

test('a try that is never answered times out, and is followed by others', async () => {
  const { visit, line } = useBareTable({}, { reentryShows: 'overlay' });
  const scene = await visit(GOLD_ROOM);
  const tries = breakNetwork('hangs');
  line().close();
  // The timeout falls between the two looks: at 9 seconds the try is still pending, at 11 it has
  // been given up and told.
  await wait(9);
  expect({ isBusy: isShown('LoadingLayer'), hasBox: isShown('TipNode') }).toEqual({ isBusy: true, hasBox: false });
  await wait(2);
  expect({ isBusy: isShown('LoadingLayer'), box: boxText() }).toEqual({ isBusy: false, box: '网络超时，请重试' });
  tries.mockRestore();
  await wait(3);
  expect({ hasBox: isShown('TipNode'), isSeated: scene.players().length > 0 }).toEqual({
    hasBox: false,
    isSeated: true,
  });
});

test('a message that fails at every entry is met every 3 s, and told once', async () => {
  const { visit } = useBareTable();
  const scene = await visit(GOLD_ROOM);
  // Both are silenced, since the handler below throws at each entry and would otherwise report it
  // for real.
  const [alerts, log] = [vi.spyOn(platform, 'alert').mockReturnValue(), vi.spyOn(console, 'error').mockReturnValue()];
  // Spied without a replacement, so connections still succeed and are counted. The one from the
  // visit came earlier and is not included.
  const connections = vi.spyOn(platform, 'openSocket');
  scene.on_game_scene_message = () => expect.unreachable();
  // Asks for the scene again on the live connection, which sets off the first failure. The
  // re-entries then fail in the same way.
  g_the_game_room.channel.sendStartFinish();
  await wait(10);
  expect({ connections: connections.mock.calls.length, alerts: alerts.mock.calls.length }).toEqual({
    connections: 4,
    alerts: 1,
  });
  log.mockRestore();
});

test('a refusal ends the tries, and so does leaving, which asks nothing', async () => {
  const { me, visit, line } = useBareTable();
  const scene = await visit(GOLD_ROOM);
  let tries = breakNetwork();
  line().close();
  await flow();
  // A hand in play could call for a question on leaving. Being cut off is checked before that, so
  // one tap goes straight to the lobby.
  scene.inHand = true;
  // One tap, with the box still up.
  tap('TipNode/WayOut');
  // The lobby has not come yet.
  pass(4);
  // Four seconds have passed, more than the 3 between tries, and the count is still 1: leaving
  // gives up the re-entry before the lobby has loaded.
  await flow();
  expect({ scene: sceneName(), tries: tries.mock.calls.length }).toEqual({ scene: 'LobbyScene', tries: 1 });

  tries.mockRestore();
  await visit(GOLD_ROOM);
  tries = vi.spyOn(platform, 'openSocket');
  // The server no longer accepts the login, so the next entry is refused rather than failed.
  // Fifteen seconds would leave room for several more tries, but none may follow.
  me.digest = 'changed';
  line().close();
  await wait(15);
  expect({ box: boxText(), tries: tries.mock.calls.length }).toEqual({ box: '账号或密码不正确，请重新登录', tries: 1 });
});

test('a table may leave a friend table that is gone without a word', async () => {
  const { world, visit, line, enter } = useBareTable({}, { hidesLostTable: true });
  await visit(FRIEND_ROOM, SUB_GR_USER_REQ_NEW_TABLE);
  // A second player asks to dissolve the table. The player's line closes next, so the end of the
  // table is learnt from the refusal at re-entry.
  enter(FRIEND_ROOM).join(g_the_game_room._the_table_info2.pass).look().frame(SUB_GF_REQ_DISS_TABLE);
  const heard: string[] = [];
  NotificationCenter.addAutoObserver(HINTKICKUSERMESSAGE, heard, (text: string) => heard.push(text));
  line().close();
  world.clock.advance(61);
  await flow();
  // With this trait the visit exits without posting the server's text to the lobby, so the
  // observer hears nothing.
  expect({ scene: sceneName(), heard }).toEqual({ scene: 'LobbyScene', heard: [] });
});

test('a new table with the number of the last is a new table', async () => {
  const { visit } = useBareTable();
  const first = await visit(GOLD_ROOM);
  // Read before leaving, to prove that the second visit got the same number. The player and the
  // room are the same too, so the count of tables joined is what tells the two visits apart.
  const number = g_the_game_room.own?.wTableID;
  first.LeaveGame();
  await flow();
  const second = await visit(GOLD_ROOM);
  expect({ table: g_the_game_room.own?.wTableID, isNew: second.onOwnArrival.mock.calls[0][1] }).toEqual({
    table: number,
    isNew: true,
  });
});

// The time left is rounded up. After 1 second and an absence of 12.5, 11.5 are left and 12 is
// shown; another half second gives 11.
test('a countdown loses an absence, also the part of it after its start, and runs out once', () => {
  const countdown = new Countdown(new Component());
  const shown: number[] = [];
  const count = { seconds: 25, show: (left: number) => shown.push(left), onZero: vi.fn() };
  countdown.start(count);
  pass(1);
  away(12.5);
  step();
  pass(0.5);
  expect(shown.splice(0)).toEqual([25, 24, 12, 11]);

  // Started while in the background: 5 seconds away leave 20, and 40 more pass the end. It shows 0
  // instead of a negative number and calls `onZero` once, however long it runs on.
  setBackground(true);
  countdown.start(count);
  away(5);
  step();
  away(40);
  pass(3);
  expect({ shown: shown.splice(0), ends: count.onZero.mock.calls.length }).toEqual({ shown: [25, 20, 0], ends: 1 });

  // A start at 0 shows 0 but does not call `onZero`, so the total stays 1. The stopped one shows
  // its first 25 and nothing after that.
  countdown.start({ ...count, seconds: 0 });
  pass(2);
  countdown.start(count);
  countdown.stop();
  away(30);
  pass(2);
  expect({ shown, ends: count.onZero.mock.calls.length }).toEqual({ shown: [0, 25], ends: 1 });
});

test('a countdown that runs out on the way to another scene does nothing', async () => {
  const scene = await useBareTable().visit(GOLD_ROOM);
  const onZero = vi.fn();
  new Countdown(scene).start({ seconds: 3, show() {}, onZero });
  pass(2);
  // Leaving comes at 2 of the 3 seconds, and the end would fall in the next `pass`. Without a
  // `flow` the lobby has not loaded, so the old scene is still the current one while its countdown
  // must already be dead.
  scene.LeaveGame();
  pass(2);
  expect({ scene: sceneName(), ends: onZero.mock.calls }).toEqual({ scene: 'BareTable', ends: [] });
});
