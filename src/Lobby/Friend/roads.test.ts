/** The overlay's whole roads, with the real gate, rooms and tables. */

import { describe, expect, onTestFinished, test, vi } from 'vitest';
import { circleOf, tie } from '../../../localserver/friends/Circle.ts';
import { go, reaches } from '../../../test/fixtures/lobbyVisit.ts';
import { pumpUntil } from '../../../test/fixtures/localServer.ts';
import { sees } from '../../../test/fixtures/logonVisit.ts';
import { boxText } from '../../../test/fixtures/messageBox.ts';
import { backInLobby, inLobbyAs, logsOnAgain } from '../../../test/fixtures/ownAccount.ts';
import { PATIENCE_MS } from '../../../test/patience.ts';
import { isInReach, isShown, pass, press, settle, shown, tap, texts, type, until } from '../../../test/stage.ts';
import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import { g_the_global_data, SCENE_LOGON } from '../../base/global/class_global_data.ts';
import { state } from '../../base/global/state.ts';
import { g_the_game_room } from '../../base/room/class_game_room.ts';

import { PRESENTS } from '../../base/vocabulary/index.ts';
import { loadScene, setBackground } from '../../engine/index.ts';
import { FRIEND, isFetched, linesWith, personOf, TEXT, VOICE } from '../../Public/friends/friendState.ts';
import { personFrom } from '../../Public/friends/records.ts';
import { type PlatformKind, platform } from '../../platform/index.ts';
import { g_pRoomScene } from '../LobbyScene.ts';
import { FriendLayer } from './FriendLayer.ts';

/**
 * Plays whole visits to the friend overlay and compares what the client shows with what the
 * server's world holds. All tests but the one on reloads begin with withFriends, which logs
 * player1 on, opens the overlay and waits for the friends and their states. From there they tap
 * along paths of node names, and talkTo, letSpeak and speak lead into a talk and its voice
 * messages. Client and server keep separate clocks: pass moves the stage, world.clock.advance
 * moves the server.
 */
const [PLAYER2, TALKER, GAMBLER] = [100002, 901001, 901002];
/**
 * Looked up at each call, since a change of scene can replace the layer.
 */
const hub = () => shown('FriendLayer').need(FriendLayer);
/**
 * Needs the overlay open and a conversation with this peer in the list.
 */
const talkTo = (peer: number) => go('TabConversations', `Conversations/view/content/${peer}`);

async function withFriends(kind: PlatformKind = 'web') {
  const { server, account } = await inLobbyAs('player1', kind, { company: true });
  // The room connection is global, so a table taken in one test would otherwise reach into the
  // next.
  onTestFinished(() => g_the_game_room.close_room());
  await until(() => state.m_iNewMessageType);
  go('ButtonFriend');
  // A fetched list is not enough: the tests that tap See need the gambler's state as well.
  await until(() => isFetched() && personOf(GAMBLER)?._int_online);
  // Gives undefined for one who is in no room.
  const tableOf = (id: number) => server.world.roomUsers.get(id)?.table;
  return { world: server.world, account, tableOf };
}

/**
 * Swaps the microphone for one that hands over a single block of 4096 silent samples per channel
 * as soon as it starts, so no device or permission is needed.
 */
function letSpeak() {
  platform.openMicrophone = async () => ({
    start: (take) => take(new Float32Array(4096), new Float32Array(4096)),
    close() {},
  });
}

/**
 * Needs the talk switched to voice. The microphone opens through a promise, so settle comes before
 * the 2 s of speech. The finger is still down on return: the caller releases it to end the
 * message.
 */
async function speak() {
  const finger = press('Speaking/Speak');
  await settle();
  pass(2);
  return finger;
}

test('a friend who plays is watched, and a line that comes at the table is not lost', async () => {
  const { world, account, tableOf } = await withFriends();
  go('TabFriends', `${GAMBLER}/Action`, 'See');
  await reaches('GameScene110');
  expect(tableOf(account.id)).toBe(tableOf(GAMBLER));
  // Pushed while the table's scene is up, so the line must be stored without the lobby's overlay.
  world.gate.push(account.id, { cmd: 'fchat', userid: PLAYER2, msg: '在吗' });
  await until(() => linesWith(PLAYER2).at(-1)?._str_msg === '在吗');
  go('FriendBtn', 'TabConversations');
  expect(texts('Conversations')).toContain('在吗');
});

test('what the lobby offers to one who lacks the gold is not hidden by the friend panel, or by what lay over it', async () => {
  await withFriends('minigame');
  // No gold in hand but a million in the bank makes the lobby offer the safe instead of a seat.
  Object.assign(state._the_user_data, { _long_gold: 0 });
  state.m_nSelfBankGold = 1_000_000;
  go('TabFriends', `${GAMBLER}/Action`, 'See');
  expect(boxText()).toContain('保险箱');
  go('btn_ok');
  expect({ isAsked: isShown('ImagePopBack'), isOpen: isShown('FriendMainLayer') }).toEqual({
    isAsked: true,
    isOpen: false,
  });
  const { m_pRule298Layer: form, m_pSetLayer: settings, m_pRedBagLayer: packets } = g_pRoomScene;
  // Each of these layers is opened before an invitation comes, and must not cover the offer that
  // follows.
  for (const open of [() => form.ShowLayer(true), () => settings.ShowLayer(true), () => packets.showNode(true)]) {
    open();
    // Handed straight to the client's handler, so the server has no part in this invitation.
    hub().commands.OnWSMessage('finvite', { userid: TALKER, nick: '', kindid: 107, serverid: 2, pwd: '' });
    pass(0.5);
    // The first OK accepts the invitation, the second the offer of the safe.
    go('btn_ok', 'btn_ok');
    expect(isInReach('ImagePopBack')).toBe(true);
  }
});

test('an invitation is followed to the chair that waits', async () => {
  const { world, account, tableOf } = await withFriends();
  talkTo(TALKER);
  type('Writing/Words', '来一局', 'enter');
  await until(() => linesWith(TALKER).at(-1)?._str_msg === '来一局');
  // The regular answers by the server's clock, which the stage's time does not move.
  world.clock.advance(2);
  expect(await until(boxText)).toMatch(/邀请你进入.*斗地主，是否前往？$/);
  pass(0.4);
  go('btn_ok');
  await reaches('GameScene110');
  expect({
    isSameTable: tableOf(account.id) === tableOf(TALKER),
    chair: world.roomUsers.get(account.id)?.chair,
  }).toEqual({ isSameTable: true, chair: 1 });
});

test.each([106, 298])('a room of kind %i is opened with a regular, who takes a seat in it', async (kind) => {
  const { world, account, tableOf } = await withFriends();
  go('TabFriends', 'OpenRoom', `${TALKER}/Chosen`, 'Next', `Games/view/content/${kind}`, 'OK', 'Sure');
  // Each try moves the server by 0.1 s, so the regular gets the time to come. The wait ends only
  // when they have a table, so the equality below can't come from two missing ones.
  await until(() => {
    world.clock.advance(0.1);
    return tableOf(TALKER);
  });
  expect(tableOf(TALKER)).toBe(tableOf(account.id));
});

test('a present reaches its receiver and their card, and is paid once however often one taps', async () => {
  const { world, account } = await withFriends();
  const own = account.diamonds;
  // Must be the same person as TALKER, whose card is opened below and compared with this account.
  const receiver = world.accounts.troupe('regulars')[0];
  const before = receiver.diamonds;
  go('TabFriends', `Friends/view/content/${TALKER}`);
  await sees('Body/Plate');
  go('Wealth/Present');
  const slot = shown('PresentLayer/ImageInfoBack/Image_base/Slots').children[0];
  press(slot).release();
  const send = shown('Image_base/ButtonSend').toWorld();
  // Both taps come before any answer; the third, further down, comes after the success notice.
  for (let i = 0; i < 2; i++) tap(send);
  await until(() => texts().includes('赠送成功'));
  tap(send);
  // Leaves a second payment the time to show before the sums are compared.
  pass(0.5);
  await settle();
  expect({ hasGained: receiver.diamonds > before, paid: own - account.diamonds }).toEqual({
    hasGained: true,
    paid: PRESENTS[0].price,
  });
  // The card must show the balance after the gift, as the server has it.
  expect(texts('Body/Wealth/diamond')).toEqual([`${receiver.diamonds}`]);
});

test('a friend reads every emoji, also in the longest line', async () => {
  const { world } = await withFriends();
  await until(() => linesWith(PLAYER2).length);
  talkTo(PLAYER2);
  // An emoji of this kind takes two UTF-16 units, so 75 of them make a string of length 150; a cut
  // by units could split one in half.
  const lines = ['好啊 😀', '😀'.repeat(75)];
  for (const line of lines) type('Writing/Words', line, 'enter');
  // One line was there before, and the two typed here make three.
  await until(() => linesWith(PLAYER2).length === 3);
  expect(circleOf(world.accounts.ready('player2')).waiting.slice(-2)).toMatchObject(lines.map((msg) => ({ msg })));
});

test('a line that comes before the lobby or to a hidden page is there after a reload, once, with its red point', async () => {
  const { server, account, launch } = await inLobbyAs('player3');
  const { world } = server;
  const friend = world.accounts.ready('player4');
  tie(account, friend, FRIEND);
  const say = (msg: string) => world.gate.push(account.id, { cmd: 'fchat', userid: friend.id, msg });
  // Speaks as soon as the user data goes out at log-on, before the lobby is there to listen.
  world.gate.once('userdata', () => say('早'));
  loadScene('LogonScene');
  await logsOnAgain();
  setBackground(true);
  say('在吗');
  // Waits by vitest's own timer, not by the stage's until, while the page is hidden.
  await vi.waitUntil(() => linesWith(friend.id).length === 2, PATIENCE_MS);
  setBackground(false);
  await launch();
  await logsOnAgain();
  expect(linesWith(friend.id).map(({ _str_msg }) => _str_msg)).toEqual(['早', '在吗']);
  go('ButtonFriend');
  // Only the conversations earn a red point; a message must not pass for a friend request.
  expect({ hasTalk: isShown('HintConversations'), hasRequest: isShown('HintFriends') }).toEqual({
    hasTalk: true,
    hasRequest: false,
  });
});

test('a voice message goes to the friend for whom it was spoken, also when the next is spoken meanwhile', async () => {
  const { world } = await withFriends();
  const { request } = platform;
  let letStore = () => {};
  // The executor runs at once, so letStore is the real resolver before any request is made.
  const storing = new Promise<void>((resolve) => (letStore = resolve));
  // Holds each request back until letStore is called, then passes it on unchanged.
  platform.request = (...asked) => storing.then(() => request.apply(platform, asked));
  letSpeak();
  await until(() => linesWith(PLAYER2).length);
  talkTo(PLAYER2);
  go('Writing/Voice');
  (await speak()).release();
  go('UserChatLayer/ImageInfoBack/Header/Return');
  talkTo(TALKER);
  (await speak()).release();
  // Both messages are spoken by now and the talk shows the second friend, so a receiver read only
  // after storing would be wrong for the first.
  letStore();
  const own = (peer: number) => linesWith(peer).filter((line) => line._int_fromnumid !== peer);
  // Counts both talks together, so a message in the wrong one ends the wait too, and the next
  // check tells where it went.
  await until(() => own(PLAYER2).length + own(TALKER).length === 2);
  expect([PLAYER2, TALKER].map((peer) => own(peer).map((line) => line._int_chattype))).toEqual([[VOICE], [VOICE]]);
  expect(circleOf(world.accounts.ready('player2')).waiting.at(-1)).toMatchObject({ url: own(PLAYER2)[0]._str_path });
});

describe('a voice message that is stored in another scene', () => {
  const logOnAs = async (name: string) => {
    g_the_global_data.set_local_accout(name, '123456');
    loadScene('LogonScene');
    await until(() => g_the_global_data.get_curr_scene() === SCENE_LOGON);
  };
  // Each road has its title, the way out while the storing hangs, the way on once it is let go,
  // and the number of voice messages player2 must get.
  const roads: [string, () => Promise<unknown>, () => Promise<unknown>, number][] = [
    [
      'goes out from a table',
      async () => {
        go('UserChatLayer/ImageInfoBack/Header/Return', 'TabFriends', `${GAMBLER}/Action`, 'See');
        await reaches('GameScene110');
      },
      settle,
      1,
    ],
    ['goes out after a new log-on', () => logOnAs('player1'), backInLobby, 1],
    ['is nothing that another user says', () => logOnAs('player3'), backInLobby, 0],
  ];
  test.each(roads)('%s', async (_, leave, arrive, count) => {
    const { world } = await withFriends();
    // Among the lines that wait for player2, those with a url are the voice messages.
    const heard = () => circleOf(world.accounts.ready('player2')).waiting.filter((line) => 'url' in line).length;
    const { request } = platform;
    let letStore = () => {};
    const storing = new Promise<void>((resolve) => (letStore = resolve));
    const asked = vi.fn();
    platform.request = (...args) => {
      asked();
      return storing.then(() => request.apply(platform, args));
    };
    letSpeak();
    await until(() => linesWith(PLAYER2).length);
    talkTo(PLAYER2);
    go('Writing/Voice');
    (await speak()).release();
    // Leaving before the request has begun would test a message that was never on its way to the
    // store.
    await until(() => asked.mock.calls.length);
    await leave();
    letStore();
    await arrive();
    // With a count of 0 this holds at once, so the time passed below is what lets a wrong message
    // show up before the second check.
    await until(() => heard() === count, { timeout: 5000 });
    pass(0.5);
    await settle();
    expect(heard()).toBe(count);
  });
});

test('the mini-game recorder that stops by itself sends to the partner', async () => {
  await withFriends('minigame');
  await until(() => linesWith(PLAYER2).length);
  talkTo(PLAYER2);
  go('Writing/Voice');
  await speak();
  // The finger is still down here, so the end of the recording alone must send the message.
  platform.miniGame?.getRecorder().stop();
  await until(() => linesWith(PLAYER2).length === 2);
  expect(linesWith(PLAYER2).map((line) => line._int_chattype)).toEqual([TEXT, VOICE]);
});

test('a gate that is cut and back between two frames marks its line and ends the group; then all works', async () => {
  const { world, account } = await withFriends();
  await until(() => linesWith(PLAYER2).length);
  hub().commands.group.join('2468');
  await sees('AddAll');
  // Opens the talk directly through the hub, without a way through the lists.
  hub().UserChatLayer.talkTo(personFrom({ userid: PLAYER2 }));
  pass(0.5);
  const session = world.gate.sessionOf(account.id);
  // The server drops the session while the client has not yet noticed, so the next line is written
  // to a gate that no longer knows the user.
  if (session) world.gate.leave(session);
  type('Writing/Words', 'lost', 'enter');
  g_the_web_socket.on_btn_relogin();
  await pumpUntil(() => g_the_web_socket.m_bIsAuthSuccess);
  pass(0.5);
  // The group lives with the connection: after the new log-on its button is gone, and the lost
  // line carries its mark.
  expect({ hasFailed: isShown('Failed'), mayAddAll: isShown('AddAll') }).toEqual({ hasFailed: true, mayAddAll: false });
  type('Writing/Words', 'again', 'enter');
  // The line from before and this one make two: the failed line is not among the stored ones.
  await until(() => linesWith(PLAYER2).length === 2);
  expect(linesWith(PLAYER2)[1]._str_msg).toBe('again');
});
