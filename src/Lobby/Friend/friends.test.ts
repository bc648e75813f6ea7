/*
 * Plays the friend pages through against a local server and checks what the player sees, what the
 * client believes and what the server holds. openFriends hands back the server's world, the hub,
 * the gate and logOn, with which further players send commands of their own. Taps and typing start
 * a request, and pass lets time go by until its answer is in, so a check without it sees the state
 * before the answer. statusOf, linesWith and state show the client's view, circleOf the server's.
 * Some tests push messages into the gate's queue or straight into OnWSMessage to choose their
 * order.
 */
import { createCanvas } from '@napi-rs/canvas';
import { expect, onTestFinished, test, vi } from 'vitest';
import { seeded } from '../../../localserver/chance.ts';
import { circleOf, tie } from '../../../localserver/friends/Circle.ts';
import { openFriends } from '../../../test/fixtures/friendVisit.ts';
import { go } from '../../../test/fixtures/lobbyVisit.ts';
import { boxText } from '../../../test/fixtures/messageBox.ts';
import { away, isShown, pass, shown, tap, texts, type, until } from '../../../test/stage.ts';
import { NotificationCenter } from '../../base/events/NotificationCenter.ts';
import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import { init } from '../../base/global/lifecycle.ts';
import { state } from '../../base/global/state.ts';
import { get_history_msg } from '../../base/global/store.ts';
import { STATION_FRIEND } from '../../base/messages/def/GlobalDef.ts';
import { USER_RIGHT_FACE_URL } from '../../base/model/users.ts';
import { g_the_face_manager } from '../../base/pictures/class_face_manager.ts';
import { g_the_game_room } from '../../base/room/class_game_room.ts';
import type { JsonObject } from '../../base/text/json.ts';
import { DIALOGMESSAGE, INVITEMESSAGE, OPENROOMMESSAGE } from '../../base/vocabulary/index.ts';
import { NO_CONNECTION, TIMED_OUT } from '../../base/wire/listeners.ts';
import { assetSource, Button, ScrollView, Sprite, setBackground } from '../../engine/index.ts';
import {
  ASKED,
  ASKING,
  everybody,
  FRIEND,
  hasNews,
  isFetched,
  linesWith,
  NEW_CHAT,
  NEW_REQUEST,
  SHOWN_LINES,
  statusOf,
} from '../../Public/friends/friendState.ts';
import { personFrom } from '../../Public/friends/records.ts';
import { platform } from '../../platform/index.ts';
import { g_pRoomScene } from '../LobbyScene.ts';

const [PLAYER2, PLAYER3, TALKER, GAMBLER] = [100002, 100003, 901001, 901002];
/**
 * The texts the client holds in memory for one peer, oldest first.
 */
const said = (peer: number) => linesWith(peer).map(({ _str_msg }) => _str_msg);

test('a regular is found and asked, accepts and says hello; the other one refuses', async () => {
  const { world, hub } = await openFriends('player3');
  pass(1);
  // The leading zeros are part of the test: the number typed is 00901001, and the row found is
  // 901001.
  type('SearchID', `00${TALKER}`, 'enter');
  pass(0.5);
  go(`${TALKER}/Add`);
  expect(texts()).toContain('你的好友申请已发送，等待对方确认！');
  hub.befriend(personFrom({ userid: GAMBLER }));
  hub.befriend(personFrom({ userid: 5 }));
  pass(0.5);
  // Two requests are out, while for number 5 no status remains.
  expect([TALKER, GAMBLER, 5].map(statusOf)).toEqual([ASKED, ASKED, undefined]);
  // The regulars answer by the server's clock, which has to be moved separately from the client's
  // time.
  world.clock.advance(2);
  pass(0.5);
  expect([TALKER, GAMBLER].map(statusOf)).toEqual([FRIEND, undefined]);
  expect({ lines: said(TALKER).length, news: state.m_iNewMessageType }).toEqual({ lines: 1, news: 1 });
});

test('answers that overlap each reach their own request, and the red point goes with the last news', async () => {
  const { hub } = await openFriends();
  expect(state.m_iNewMessageType).toBe(3);
  go('TabFriends', '903003/Answer');
  tap('Accept');
  // Sent before the answer to the first request has come, so two requests are open together. If
  // replies were matched wrongly, 903003 and 903006 would swap their results.
  hub.commands.answerRequest(903006, false);
  pass(0.5);
  expect({ known: statusOf(903003), unknown: statusOf(903006), news: state.m_iNewMessageType }).toEqual({
    known: FRIEND,
    unknown: undefined,
    news: 1,
  });
  // News falls from 3 to 1 with both requests answered, and to 0 once both conversations have been
  // opened and left again.
  go('TabConversations');
  for (const peer of [PLAYER2, TALKER])
    go(`Conversations/view/content/${peer}`, 'UserChatLayer/ImageInfoBack/Header/Return');
  expect(state.m_iNewMessageType).toBe(0);
});

test('a line waits for one who is away and comes once, the latest is stored, and a lost one is marked', async () => {
  const { world, gate, logOn } = await openFriends();
  // Quotes, a percent sign, markup and an emoji must come through sending, storing and reading
  // unchanged.
  const line = '"%s" <b>😀</b>\'';
  go('TabConversations', `Conversations/view/content/${PLAYER2}`);
  type('Writing/Words', line, 'enter');
  pass(0.5);
  const heard: JsonObject[] = [];
  const send = logOn(world.accounts.ready('player2'), heard);
  // Asks twice: the first reply brings the waiting lines, the second must be empty, or the friend
  // would get them again.
  for (let i = 0; i < 2; i++) send({ cmd: 'reqchat' });
  expect(heard.slice(-2)).toMatchObject([{ chatlist: [{}, { msg: line }] }, { chatlist: [] }]);

  // From here on the server hears nothing, though the client still believes in its connection. The
  // line is therefore not marked at once, but when the connection is known to be down.
  gate.carry = () => {};
  type('Writing/Words', 'lost', 'enter');
  expect(isShown('Failed')).toBe(false);
  g_the_web_socket.m_bIsAuthSuccess = false;
  pass(0.1);
  expect(isShown('Failed')).toBe(true);
  type('Writing/Words', 'also lost', 'enter');
  go('UserChatLayer/ImageInfoBack/Header/Return');
  expect(boxText()).toBe('网络未连接，操作没有提交，请稍后再试');
  // Reads the stored history back over the one in memory. Neither of the two undelivered lines may
  // be in it.
  get_history_msg(state.m_MapHistoryMsg);
  expect(said(PLAYER2)).toEqual([line]);
});

test('the first line is begun in the popup of a friend, who is watched once their state has come', async () => {
  const { gate } = await openFriends();
  go('TabFriends', '903003/Answer');
  expect({ mayTalk: isShown('Talk'), mayAccept: isShown('Accept') }).toEqual({ mayTalk: false, mayAccept: true });
  go('Refuse');
  pass(0.5);
  go(`${TALKER}/Action`);
  // The friend can be watched only after a state has named their game and room, so the button is
  // checked before and after the fstat message.
  const canWatch = () => shown('See').need(Button).enabled;
  expect(canWatch()).toBe(false);
  gate.queue.push({ cmd: 'fstat', slist: [{ userid: TALKER, online: 106_001 }] });
  pass(0.1);
  expect(canWatch()).toBe(true);
  go('Talk');
  type('Writing/Words', '你好', 'enter');
  pass(0.5);
  expect(said(TALKER).at(-1)).toBe('你好');
});

test('unread lines outlast a restart, those that have waited stand first, and what is read at once is not unread', async () => {
  const { world, account, hub, logOn } = await openFriends('player3');
  const friend = world.accounts.ready('player4');
  // Makes the friendship on the server without a request, so the client has to fetch its list to
  // learn of it.
  tie(account, friend, FRIEND);
  hub.commands.fetchList();
  const say = logOn(friend);
  const speak = (...lines: string[]) => {
    for (const msg of lines) say({ cmd: 'fchat', userid: account.id, msg });
    pass(0.5);
  };
  // These two lines wait on the server and are older than c, which is heard directly. After
  // reqchat they must stand before it: a, b, c, d.
  circleOf(account).waiting.push({ userid: friend.id, msg: 'a' }, { userid: friend.id, msg: 'b' });
  speak('c');
  g_the_web_socket.ask('reqchat', {});
  speak('d');
  // Imitates a new start: memory is emptied, init reads what was stored, and the list is fetched
  // again. Gives back the lines and the peers with unread ones.
  const restart = () => {
    state.m_MapHistoryMsg.clear();
    state.m_sNoticeConv.clear();
    init();
    hub.commands.fetchList();
    pass(0.5);
    return [said(friend.id), state.m_sNoticeConv.values()];
  };
  expect(restart()).toEqual([['a', 'b', 'c', 'd'], [friend.id]]);
  go('TabConversations', `Conversations/view/content/${friend.id}`);
  // The chat is open and visible, so this line counts as read the moment it comes.
  speak('e');
  expect({ hasLine: texts('Lines').includes('e'), news: state.m_iNewMessageType }).toEqual({ hasLine: true, news: 0 });
  setBackground(true);
  // In the background the open chat does not count as seen. The line raises the news to 1, and
  // coming back lowers it to 0.
  hub.commands.OnWSMessage('fchat', { userid: friend.id, msg: 'f' });
  const inBackground = state.m_iNewMessageType;
  setBackground(false);
  pass(0.1);
  expect({ inBackground, onReturn: state.m_iNewMessageType }).toEqual({ inBackground: 1, onReturn: 0 });
  speak('g');
  // Lines already read are stored as the latest one alone, so just g is left and nobody is unread.
  expect(restart()).toEqual([['g'], []]);
});

test('a line that comes where the open chat cannot be seen is unread until it can', async () => {
  const { hub } = await openFriends();
  hub.UserChatLayer.talkTo(personFrom({ userid: PLAYER2 }));
  // Waits a moment first, because the open chat needs a step to mark its lines as read.
  const isUnread = () => {
    pass(0.1);
    return state.m_sNoticeConv.has(PLAYER2);
  };
  const hear = () => hub.commands.OnWSMessage('fchat', { userid: PLAYER2, msg: '在吗' });
  const { m_pGameLoadingLayer: loader } = g_pRoomScene;
  // The loader covers the chat without closing it. The line must stay unread until the loader is
  // gone.
  loader.show(106);
  hear();
  const behindTheLoader = isUnread();
  loader.node.active = false;
  const withoutIt = isUnread();

  // Replaced by an empty function, as a real restart would end the test. After 61 seconds away it
  // must have been called, and the line heard meanwhile must still be unread.
  const restart = vi.spyOn(platform, 'restart').mockImplementation(() => {});
  setBackground(true);
  hear();
  away(61);
  expect(restart).toHaveBeenCalled();
  expect({ behindTheLoader, withoutIt, afterTheReturn: isUnread() }).toEqual({
    behindTheLoader: true,
    withoutIt: false,
    afterTheReturn: true,
  });
});

test('where a game bars voices, each press says so, also when another box has come between', async () => {
  const { hub } = await openFriends();
  g_the_game_room._the_room_data._int_station = STATION_FRIEND;
  g_the_game_room._the_room_data._int_game_id = 298;
  go('TabConversations', `Conversations/view/content/${PLAYER2}`, 'Writing/Voice', 'Speaking/Speak');
  // Another box takes the place of the first answer. The second press must bring the voice message
  // back and not rely on having told it once.
  hub.tell('另一个');
  pass(0.4);
  go('btn_sure', 'Speaking/Speak');
  expect(boxText()).toBe('为防止作弊，游戏中不允许发送语音聊天');
});

test('a line that no message can hold stays in its box to be shortened', async () => {
  await openFriends();
  go('TabConversations', `Conversations/view/content/${PLAYER2}`);
  // Kept for comparison: the refused text must not appear among the lines, while the box still
  // holds it in full.
  const before = texts('Lines');
  type('Writing/Words', '😀'.repeat(100), 'enter');
  pass(0.1);
  expect({ box: boxText(), words: texts('Writing/Words'), lines: texts('Lines') }).toEqual({
    box: '内容太长，无法发送',
    words: ['😀'.repeat(100)],
    lines: before,
  });
});

test('what many friends have written meanwhile is stored at once', async () => {
  const { hub } = await openFriends();
  const written = vi.spyOn(platform.storage, 'set');
  // Forty lines from twenty users, two each: user 1 gets 0 and 20, user 20 gets 19 and 39.
  const chatlist = Array.from({ length: 40 }, (_, i) => ({ userid: 1 + (i % 20), msg: `${i}` }));
  hub.commands.OnWSMessage('reqchat', { chatlist });
  // One write for each of the two tables, not one for each of the forty lines.
  expect(written.mock.calls.map(([table]) => table)).toEqual(['config', 'chathistory']);
  get_history_msg(state.m_MapHistoryMsg);
  expect([said(1), said(20)]).toEqual([
    ['0', '20'],
    ['19', '39'],
  ]);
});

test('a flood of lines leaves what the chat can show', async () => {
  const { hub } = await openFriends();
  for (let i = 0; i < 1000; i++) hub.commands.OnWSMessage('fchat', { userid: PLAYER2, msg: `${i}` });
  // Emptied first, so that the check below sees what was stored and not what memory still holds.
  state.m_MapHistoryMsg.clear();
  get_history_msg(state.m_MapHistoryMsg);
  // The stored history may exceed what the chat shows, but must stay below twice that number, and
  // it must be the newest lines that survive.
  expect({ isShortened: said(PLAYER2).length < 2 * SHOWN_LINES, last: said(PLAYER2).at(-1) }).toEqual({
    isShortened: true,
    last: '999',
  });
  go('TabConversations', `Conversations/view/content/${PLAYER2}`);
  expect(shown('Lines').need(ScrollView).content.children).toHaveLength(SHOWN_LINES);
});

test('a line from a stranger, a refusal and a complete list each mend what the client believed', async () => {
  const { world, account, hub, logOn } = await openFriends();
  const friend = world.accounts.ready('player4');
  tie(account, friend, FRIEND);
  // The server drops this tie without a push. The client learns of it only because the line from
  // an unknown user makes it fetch the list again.
  delete circleOf(account).ties[903003];
  hub.commands.OnWSMessage('fchat', { userid: friend.id, msg: '你好' });
  pass(0.5);
  go('TabConversations');
  expect({ hasLine: texts('Conversations').includes('你好'), status: statusOf(903003) }).toEqual({
    hasLine: true,
    status: undefined,
  });

  // The request is gone on the server while its row is still on the page. Accepting it must tell
  // the player, remove the row and clear the red point.
  delete circleOf(account).ties[903006];
  go('TabFriends', '903006/Answer', 'Accept');
  pass(0.5);
  expect({ isTold: texts().includes('该申请已失效'), status: statusOf(903006), hasNews: hasNews(NEW_REQUEST) }).toEqual(
    { isTold: true, status: undefined, hasNews: false },
  );

  // The friend ends the friendship unheard, so it is the refusal of the next line that corrects
  // the client.
  logOn(friend)({ cmd: 'delf', userid: account.id });
  go('btn_sure', 'TabConversations', `Conversations/view/content/${friend.id}`);
  type('Writing/Words', '在吗', 'enter');
  pass(0.5);
  expect({ isTold: texts().includes('对方还不是您的好友'), status: statusOf(friend.id) }).toEqual({
    isTold: true,
    status: undefined,
  });
});

test('who asks and is asked may have two records in the list, and can be answered', async () => {
  const { hub } = await openFriends();
  const [asked, asking] = [ASKED, ASKING].map((ftype) => ({ userid: PLAYER3, ftype }));
  // Both orders are tried, since the result must not depend on which record comes last: ASKING
  // wins, as it is the one that can be answered. `all` counts records, so two records of one user
  // complete the list.
  for (const friendlist of [
    [asked, asking],
    [asking, asked],
  ]) {
    state.m_bIsFirstOpenFriendLayer = true;
    hub.commands.OnWSMessage('flist', { all: 2, friendlist });
    expect({ isFetched: isFetched(), status: statusOf(PLAYER3) }).toEqual({ isFetched: true, status: ASKING });
  }
});

test('an unread line from who is no friend leaves no red point, also where the list comes after the page', async () => {
  const { hub } = await openFriends('player3');
  // At first the line counts as news, since the list is not there yet to say who the sender is.
  // Once the page is open and the list has come, both the point and the line must go.
  hub.commands.OnWSMessage('fchat', { userid: TALKER, msg: '你好' });
  expect(hasNews(NEW_CHAT)).toBe(true);
  go('TabConversations');
  expect({ hasNews: hasNews(NEW_CHAT), lines: said(TALKER) }).toEqual({ hasNews: false, lines: [] });
});

test('a request and an acceptance whose pushes nobody heard are found when the news is told', async () => {
  const { world, account, hub, gate, logOn } = await openFriends('player3');
  const [asker, asked] = [world.accounts.ready('king'), world.accounts.ready('player4')];
  // Replaces whatever the server has queued with a bare notice of news, so the client must ask for
  // the rest itself.
  const hearOnlyNews = (news: JsonObject) => {
    gate.queue.splice(0, Infinity, { cmd: 'fnew', ...news });
    pass(0.5);
  };
  logOn(asker)({ cmd: 'addid', userid: account.id });
  hearOnlyNews({ addf: 1 });
  go('TabFriends', `${asker.id}/Answer`, 'Accept');
  expect(state.m_iNewMessageType).toBe(0);

  hub.commands.befriend(personFrom({ userid: asked.id }), () => {});
  pass(0.5);
  logOn(asked)({ cmd: 'opreq', userid: account.id, opcode: 1 });
  // Left waiting on the server, as if the push had gone unheard; only asking after the notice can
  // bring it.
  circleOf(account).waiting.push({ userid: asked.id, msg: '你好' });
  hearOnlyNews({ chat: 1 });
  go('TabConversations');
  expect(texts('Conversations')).toContain('你好');
});

test('the card is blank for a new user until their own reply, which turns no page', async () => {
  const { hub, gate } = await openFriends();
  hub.FriendInfoLayer.ShowLayer(true, PLAYER2);
  pass(0.5);
  expect({ isNamed: texts('Body/Plate').includes('桂花糕'), mayAdd: isShown('AddFriend') }).toEqual({
    isNamed: true,
    mayAdd: false,
  });
  // Two cards are asked for in a row. The first reply, for TALKER, is let through while the later
  // ones are held back: it must not fill the card, which is PLAYER3's by now.
  for (const user of [TALKER, PLAYER3]) hub.FriendInfoLayer.ShowLayer(true, user);
  const late = gate.queue.splice(1);
  pass(0.5);
  expect(isShown('Body/Plate')).toBe(false);
  // The reply that fits arrives while the props are open. It fills the first page unseen and must
  // not turn back to it.
  go('TabProps');
  gate.queue.push(...late);
  pass(0.5);
  expect(isShown('Body/Plate')).toBe(false);
  go('TabInfo');
  expect({ isNamed: texts('Body/Plate').includes('一壶龙井'), mayAdd: isShown('AddFriend') }).toEqual({
    isNamed: true,
    mayAdd: true,
  });
});

test('a portrait that is enlarged before the uploaded picture has come shows it then', async () => {
  const { world, hub } = await openFriends();
  world.accounts.ready('player2').rights |= USER_RIGHT_FACE_URL;
  // Any picture address yields a small canvas, so the test needs no network.
  vi.spyOn(assetSource, 'image').mockResolvedValue(createCanvas(8, 8) as never);
  onTestFinished(() => void vi.restoreAllMocks());
  hub.FriendInfoLayer.ShowLayer(true, PLAYER2);
  pass(0.5);
  const pictureOn = (name: string) => shown(name).need(Sprite).frame?.label;
  tap('Plate/Face');
  // A fast display draws it before the next step.
  expect(pictureOn('BigFace')).toBe(pictureOn('Face/ImageHead'));
  const faceurl = 'https://a.test/2.png';
  g_the_face_manager.OnWSMessage('', { userid: PLAYER2, faceurl });
  // The picture loads through a promise, which pass cannot hurry, hence the wait for the condition
  // itself.
  await until(() => pictureOn('Face/ImageHead') === faceurl);
  pass(0.1);
  expect(pictureOn('BigFace')).toBe(faceurl);
});

test('300 friends take a screenful of rows, and those chosen for a room go with its game', async () => {
  await openFriends('popular');
  go('TabFriends');
  const list = shown('CardFriendLayer/Friends').need(ScrollView);
  // Jumps from the top to the last of 300 friends: its row must exist although fewer than ten rows
  // do.
  list.scrollToEnd();
  pass(0.1);
  expect({ isShown: isShown('903300'), isShort: list.content.children.length < 10 }).toEqual({
    isShown: true,
    isShort: true,
  });
  const opened = vi.fn();
  NotificationCenter.addAutoObserver(OPENROOMMESSAGE, null, opened);
  // 903001 is tapped twice and thus chosen and dropped again. Of the three, 903002 and 903003
  // remain, and they are reported in order of number, not of tapping.
  go('OpenRoom', '903003', '903002/Chosen', '903001', '903001/Chosen', 'Next', 'Games/view/content/106', 'OK');
  const { m_iSelectKindID, m_sSelectNumids } = opened.mock.calls[0][0];
  expect({ kind: m_iSelectKindID, ids: m_sSelectNumids.values() }).toEqual({ kind: 106, ids: [903002, 903003] });
});

test('after 500 seeded actions of three players friendship is mutual, and a fresh list is the server’s', async () => {
  const { world, account, hub, logOn } = await openFriends('player3');
  const people = [account, world.accounts.ready('player4'), world.accounts.ready('king')];
  const others = people.slice(1).map((player) => logOn(player));
  // The fixed seed makes each run the same, so a failure can be repeated.
  const random = seeded(7);
  const below = (count: number) => Math.floor(random() * count);
  const { commands } = hub;
  for (let i = 0; i < 500; i++) {
    const [userid, opcode] = [people[below(3)].id, below(2)];
    const [cmd, own] = (
      [
        ['addid', () => commands.befriend(personFrom({ userid }), () => {})],
        ['opreq', () => commands.answerRequest(userid, !!opcode)],
        ['delf', () => commands.remove(userid)],
        ['find4num', () => (opcode ? commands.group.join('1234') : commands.group.leave())],
        ['add4num', () => commands.group.befriendAll()],
      ] as const
    )[below(5)];
    // Index 0 or 1 picks another player, who sends the command straight to the server; index 2
    // finds nobody there, so the client's own action runs instead.
    (others[below(3)] ?? own)({ cmd, userid, opcode, action: opcode, num: '1234' });
    // At most 3/60 of a second goes by, so the next action often starts before the last reply is
    // in.
    pass(below(4) / 60);
    // The array mirrors a tie: 0 is friendship on both sides, 1 on one side means 2 on the other,
    // and a missing tie, taken as index 3, gives undefined.
    for (const a of people)
      for (const b of people) expect(circleOf(a).ties[b.id]).toBe([0, 2, 1][circleOf(b).ties[a.id] ?? 3]);
  }
  pass(2);
  // Forgets what the client gathered from pushes, so the comparison is with a list fetched anew.
  state.m_MapFriendInfo.clear();
  commands.fetchList();
  pass(0.5);
  expect(Object.fromEntries(everybody().map((person) => [person._int_numid, person._int_status]))).toEqual(
    circleOf(account).ties,
  );
});

test('an invitation is named by its game or dropped, and a friend is invited once in five seconds', async () => {
  const { hub } = await openFriends();
  const [followed, invited] = [vi.fn(), vi.fn()];
  NotificationCenter.addAutoObserver(DIALOGMESSAGE, null, followed);
  const form = g_pRoomScene.m_pRule298Layer;
  form.ShowLayer(true);
  // Two invitations arrive, but only that for 107 can be named; the one for 311 must bring no
  // question. The nick %s shows that a name is not taken for a pattern.
  for (const kindid of [107, 311])
    hub.commands.OnWSMessage('finvite', { userid: 7, nick: '%s', kindid, serverid: 2, pwd: 'p' });
  // Meant for what lay there.
  pass(0.2);
  // This tap falls on the spot just after the question has come up. It must not answer it, so the
  // question is still there afterwards.
  tap(shown('btn_ok').toWorld());
  pass(0.5);
  expect(texts()).toContain('%s邀请你进入干瞪眼，是否前往？');
  go('btn_ok');
  expect(followed.mock.calls[0][0].GetData()).toEqual({ m_iNumID: 7, m_iKindID: 107, m_iServerID: 2, m_strPwd: 'p' });
  // The lobby follows it, and finds too little gold for that room.
  go('btn_ok');
  form.ShowLayer(false);

  NotificationCenter.addObserver(INVITEMESSAGE, invited, invited);
  // The second press comes half a second after the first and must not count; the third, after five
  // more seconds, does. The running totals are therefore 1, 1 and 2.
  const counts = [0.5, 0.5, 5].map((wait) => {
    hub.InviteLayer.ShowLayer(true);
    pass(wait);
    go(`${TALKER}/Invite`);
    return invited.mock.calls.length;
  });
  NotificationCenter.removeObserver(INVITEMESSAGE, invited);
  expect(counts).toEqual([1, 1, 2]);
});

test('face to face among three: one who has left is no friend, and the two others are', async () => {
  const { world, logOn } = await openFriends('player3');
  const others = (['player4', 'king', 'player2'] as const).map((name) => world.accounts.ready(name));
  const sends = others.map((other) => logOn(other));
  sends[0]({ cmd: 'find4num', num: '0000', action: 1 });
  pass(1);
  go('FaceToFace');
  pass(1);
  type('Digits', '0000', 'enter');
  // king and player2 join after the player, and player2 leaves at once, so the page shows two
  // heads: player4 and king.
  for (const send of sends.slice(1)) send({ cmd: 'find4num', num: '0000', action: 1 });
  sends[2]({ cmd: 'find4num', num: '0000', action: 0 });
  pass(1.1);
  expect(shown('Members/view/content').children).toHaveLength(2);
  go('AddAll');
  // The digits must be gone as well: after the friendships are made, the player is not led back to
  // the input page.
  expect({ statuses: others.map(({ id }) => statusOf(id)), hasDigits: isShown('Digits') }).toEqual({
    statuses: [FRIEND, FRIEND, undefined],
    hasDigits: false,
  });
  expect(texts()).toContain('已互加好友');
});

// Each row gives the ending of the title, how many toasts are expected, and what happens before
// the line breaks.
test.each([
  ['says so once', 1, () => {}],
  [
    'says nothing when the player has left it before',
    0,
    () => go('Face2FaceAddFriendLayer/ImageInfoBack/Header/Return'),
  ],
  ['leaves it to the question about another device', 0, () => g_the_web_socket.handOut('{"cmd":"relogin"}')],
])('a face-to-face group whose line breaks %s', async (_, count, before) => {
  const { hub } = await openFriends();
  const toast = vi.spyOn(hub, 'toast');
  hub.commands.group.join('2468');
  pass(1);
  before();
  // The line goes down and comes back twice, yet the group may be mourned once at most.
  for (const isUp of [false, true, false, true]) {
    g_the_web_socket.m_bIsAuthSuccess = isUp;
    pass(0.5);
  }
  // The socket is shared by the tests, so the flag is put back for those that follow.
  g_the_web_socket.isElsewhere = false;
  expect({ told: toast.mock.calls, isOpen: isShown('AddAll') }).toEqual({
    told: Array(count).fill([NO_CONNECTION]),
    isOpen: false,
  });
});

test('without the gate each busy overlay ends in its message, and what was asked comes with the gate', async () => {
  const { hub } = await openFriends();
  state.m_bIsFirstOpenFriendLayer = true;
  g_the_web_socket.m_bIsAuthSuccess = false;
  // Each panel is opened without a connection and given 10.5 seconds, enough for its request to
  // time out. The message must be there and the overlay gone before the next panel's turn.
  for (const panel of [hub.FriendMainLayer, hub.FriendInfoLayer, hub.InviteLayer]) {
    panel.ShowLayer(true, PLAYER2);
    pass(10.5);
    expect({ isTold: texts().includes(TIMED_OUT), isBusy: isShown('LoadingLayer') }).toEqual({
      isTold: true,
      isBusy: false,
    });
    go('btn_sure');
  }
  g_the_web_socket.m_bIsAuthSuccess = true;
  pass(0.5);
  // The flag falls once the list has arrived, so the request made while the gate was down was not
  // lost.
  expect(state.m_bIsFirstOpenFriendLayer).toBe(false);
});
