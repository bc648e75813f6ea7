/*
 * Drives the game frame through a fake room: a test seats the player, sends messages as the server
 * would, and compares what the frame's hooks reported, what it sent and whether its connection is
 * still open. The first group covers users and chairs, the second messages in both directions, the
 * third leaving, reconnecting and the return from the background. A `Message` lists its two
 * numbers, then an optional body and size; a sent packet reads as "main/sub size". `witness` is
 * the frame under test, and its `news()` gives the hooks' calls as short lines.
 */
import { describe, expect, onTestFinished, test, vi } from 'vitest';
import { pump } from '../../../test/fixtures/fakeClient.ts';
import {
  arrival,
  greeting,
  LOGON_FINISH,
  type Message,
  NOWHERE,
  OWN,
  OWN_TABLE,
  status,
  useFakeRoom,
} from '../../../test/fixtures/fakeRoom.ts';
import { away, show } from '../../../test/stage.ts';
import { loadScene, node } from '../../engine/index.ts';
import { type PlatformKind, platform } from '../../platform/index.ts';
import { type MessageTable, on } from '../codec/dispatch.ts';
import { NotificationCenter } from '../events/NotificationCenter.ts';
import { g_the_global_data } from '../global/class_global_data.ts';
import { ROOMMODE_MATCH, US_LOOKON, US_OFFLINE, US_READY } from '../messages/def/GlobalDef.ts';
import * as Frame from '../messages/frame/GlobalFrame.ts';
import * as Game from '../messages/game/CMD_Game.ts';
import { g_the_game_room } from '../room/class_game_room.ts';
import { UTF82GBK } from '../text/textCodings.ts';
import { MSG_KEY_BACK_PRESS, SCENE_GAME, SCENE_LOGON, SCENE_ROOM } from '../vocabulary/index.ts';
import { class_game_frame } from './class_game_frame.ts';

// The rest of the engine stays real; scene changes are replaced so that a test can record them
// instead of loading anything.
vi.mock('../../engine/index.ts', async (real) => ({ ...(await real<object>()), loadScene: vi.fn() }));

/**
 * A user arriving at the player's own table; without a `state` the choice is left to `arrival`.
 */
const at = (userId: number, chair: number, state?: number) => arrival(userId, [OWN_TABLE, chair, state]);

describe('users', () => {
  test('each hook sees the record as it is before or after the change', () => {
    const { sitDown, send, witness } = useFakeRoom();
    sitDown({ others: [at(2, 0, US_LOOKON)] });
    send(status(2, [OWN_TABLE, 3]));
    // The enter line has the new chair 3 with the old status, the status line the new status with
    // the old chair 0. The strings thus fix which half of the record has changed when each hook
    // runs.
    expect(witness.news()).toEqual(['left 2~0 watching', 'enter 2@3 watching', 'status 2@0 sitting']);
    send(status(OWN, [OWN_TABLE, 3, US_LOOKON]));
    expect(witness.news()).toEqual(['left 1@0 sitting', 'enter 1~3 sitting', 'status 1~0 watching']);
    // The player now watches at chair 3, which leaves chair 0 empty. Chair 3 still answers with
    // user 2, who sits there, and not with its watcher.
    expect({
      isWatching: witness.is_look_mode(),
      first: witness.get_user_data(0),
      third: witness.get_user_data(3)?.dwUserID,
    }).toEqual({ isWatching: true, first: null, third: 2 });

    // While the hook runs the leaving user must still be found by chair. The count of calls below
    // shows that this check was reached.
    const stillThere = vi
      .spyOn(witness, 'on_game_user_left')
      .mockImplementationOnce((user) => expect(witness.get_user_data(3)).toBe(user));
    send(status(2, NOWHERE));
    // With its sitter gone, chair 3 answers with the player who watches there.
    expect({ calls: stillThere.mock.calls.length, ownChair: witness.get_user_data(3)?.dwUserID }).toEqual({
      calls: 1,
      ownChair: OWN,
    });
  });

  test("a hand's start and end change the frame's records, not the room's, and not those of the offline", () => {
    const { sitDown, send, witness } = useFakeRoom();
    // The table's number doubles as the play count, so that the count kept by the room tells which
    // table's message it came from.
    const tableStatus = (wTableID: number, bPlayStatus: number): Message => [
      4,
      101,
      new Game.CMD_GR_TableStatus({ wTableID, bPlayStatus, dwTablePlayRanderTimes: wTableID }),
    ];
    sitDown({ others: [at(2, 1, US_OFFLINE), at(3, 2, US_READY), at(4, 2, US_LOOKON)] });
    send(tableStatus(OWN_TABLE, 1), tableStatus(4, 0), tableStatus(500, 0));
    // User 2 is offline and user 4 watches, so the start of the hand leaves both as they are.
    expect(witness.news()).toEqual(['status 1@0 playing', 'status 3@2 playing']);
    // The room still has the user as ready although the frame reports them playing: the two hold
    // separate records.
    expect(g_the_game_room.select_user_data(3)?.cbUserStatus).toBe(US_READY);
    expect(g_the_game_room._the_table_info2.wTablePlayRanderTimes).toBe(OWN_TABLE);
    send(tableStatus(OWN_TABLE, 0));
    // The end of the hand turns user 3 to sitting, not back to the ready state from before it.
    expect(witness.news()).toEqual(['status 1@0 sitting', 'status 3@2 sitting']);
  });

  test('registering again reports the other players as left and free before they come back', () => {
    const { sitDown, witness, sent } = useFakeRoom();
    sitDown({ others: [at(2, 1, US_READY)] });
    witness.register();
    expect(witness.news()).toEqual([
      'left 2@1 ready',
      'status 2@1 free',
      'enter 1@0 sitting',
      'gold 1 0',
      'enter 2@1 ready',
    ]);
    expect(sent()).toEqual(['101/1 1']);
  });

  test("a chair that the table does not have skips only that user; the player's standing up empties the frame", () => {
    const { sitDown, send, witness, line, sent } = useFakeRoom();
    sitDown({ others: [at(2, 0, US_LOOKON), at(3, 1)] });
    send(at(4, 4), status(4, [OWN_TABLE, 4, US_READY]), status(2, [OWN_TABLE, 60000]));
    // User 4 is not reported at all. User 2 leaves the old place and gets the new status, but no
    // enter line follows, since chair 60000 does not exist.
    expect(witness.news()).toEqual(['left 2~0 watching', 'status 2@0 sitting']);
    expect([-1, 4, 0.5, 60000].map((chair) => witness.get_user_data(chair))).toEqual([null, null, null, null]);
    send(status(OWN, NOWHERE));
    // User 3 goes without a line of their own: the frame is emptied, the connection stays open and
    // nothing is sent.
    expect({ news: witness.news(), players: witness.players(), sent: sent(), isClosed: line().isClosed }).toEqual({
      news: ['left 1@0 sitting'],
      players: [],
      sent: [],
      isClosed: false,
    });
  });

  // `views` is indexed by chair. The player's own chair gets half the number of chairs, rounded
  // down, and the others follow round the table: of 4 chairs, from chair 1, the own view is 2 and
  // chair 3 wraps to 0. With nine chairs the own view is 0.
  test.each([
    [2, 0, [1, 0]],
    [3, 2, [2, 0, 1]],
    [4, 1, [1, 2, 3, 0]],
    [6, 0, [3, 4, 5, 0, 1, 2]],
    [9, 8, [1, 2, 3, 4, 5, 6, 7, 8, 0]],
  ])('of %i chairs, from chair %i, the views are %j', (chairs, chair, views) => {
    const { sitDown, witness } = useFakeRoom();
    // Before the player sits there is no view to give.
    expect(witness.switch_to_view_id(0)).toBe(-1);
    sitDown({ chair, chairs });
    expect(views.map((_, i) => witness.switch_to_view_id(i))).toEqual(views);
    // The way back must undo the way there, so mapping the views yields the chairs 0, 1, 2 and so
    // on.
    expect(views.map((view) => witness.switch_to_chair_id(view))).toEqual([...views.keys()]);
  });
});

describe('messages', () => {
  // `wChatLength` is what the message claims and `size` what arrives, so the two can disagree. The
  // text takes 4 bytes in GBK and 1 for the closing zero, after a head of 16: 21 in all.
  const chat = (dwSendUserID: number, wChatLength: number, size: number): Message => [
    101,
    200,
    new Frame.CMD_GF_UserChat({ dwSendUserID, wChatLength, szChatMessage: UTF82GBK('你好') }),
    size,
  ];
  // The head takes 4 bytes and the text 4 without a closing zero, hence the size of 8.
  const system = (wMessageType: number, wMessageLength: number, size: number): Message => [
    101,
    300,
    new Frame.CMD_GF_Message({ wMessageType, wMessageLength, szContent: UTF82GBK('散了') }),
    size,
  ];

  // A claimed length of 6 needs 22 bytes, so the chat of 21 is dropped, as are messages shorter
  // than their head. Of the notices, 4096 and 4098 close the game and 2 does not; closing sends
  // two requests but leaves the connection open.
  test.each([
    ['a chat', chat(OWN, 5, 21), ['chat 1 你好'], []],
    ['an empty chat', chat(OWN, 0, 16), ['chat 1 '], []],
    ['a chat that lies about its length', chat(OWN, 6, 21), [], []],
    ['half a chat', chat(OWN, 5, 3), [], []],
    ["a stranger's chat", chat(9, 5, 21), [], []],
    ['a notice', system(2, 4, 8), ['system 2 散了'], []],
    ['half a notice', system(4096, 0, 3), [], []],
    ['a notice that closes', system(4098, 4, 8), ['system 4098 散了', 'closed 散了'], ['2/4 0', '2/3 0']],
    ['one that closes without a word', system(4096, 0, 4), ['system 4096 ', 'closed '], ['2/4 0', '2/3 0']],
  ])('%s', (_, message, heard, requests) => {
    const { sitDown, send, sent, witness, line } = useFakeRoom();
    sitDown();
    send(message);
    expect({ news: witness.news(), sent: sent(), isClosed: line().isClosed }).toEqual({
      news: heard,
      sent: requests,
      isClosed: false,
    });
  });

  test("a scene's tables get their records, and its state comes with the last option", () => {
    const heard: unknown[] = [];
    class Scene extends class_game_frame {
      protected override gameMessages: MessageTable = {
        7: on(Frame.CMD_GF_Voice, ({ url }) => heard.push(url)),
        8: () => heard.push(8),
      };
      protected override frameMessages: MessageTable = {
        [Frame.SUB_GF_OPTION]: () => heard.push(this.is_allow_look()),
      };
      override on_game_scene_message = (...[state, watching]: unknown[]) => heard.push([state, watching]) > 0;
    }
    const { sitDown, send } = useFakeRoom();
    sitDown({ state: US_LOOKON });
    g_the_game_room.set_game_frame_callback(new Scene());
    // The second message has no body. The state 101 that the scene hook gets was carried by
    // `bGameStatus` in the option before it.
    send([101, 100, new Frame.CMD_GF_Option({ bGameStatus: 101, bAllowLookon: 1 })], [101, 101]);
    // The size of 19 cuts the address to 'abc', as it begins at byte 16. Number 9 is in no table,
    // and number 7 under 101 must not reach the handler that the game's table has for 7.
    send([100, 7, new Frame.CMD_GF_Voice({ url: 'abcdef' }), 19], [100, 8], [100, 9], [101, 7]);
    expect(heard).toEqual([true, [101, true], 'abc', 8]);
  });

  // Each row gives the packets expected from a player, then from a watcher if those differ. A call
  // must return true exactly when it sends something. The longest chat makes 517 bytes: a head of
  // 16, 500 characters and a closing zero.
  test.each<[string, (frame: class_game_frame) => unknown, string[], string[]?]>([
    ['the longest chat', (frame) => frame.send_user_chat('x'.repeat(500)), ['101/200 517']],
    ['a longer one', (frame) => frame.send_user_chat('x'.repeat(501)), []],
    ['a charm chat', (frame) => frame.send_user_charm_chat('abc', 2), ['101/312 24']],
    ['a voice message', (frame) => frame.send_voice('u'.repeat(60), 3), ['101/309 77']],
    ['one whose address does not fit', (frame) => frame.send_voice('u'.repeat(256), 3), []],
    ['ready', (frame) => frame.send_ready_data(), ['101/2 0']],
    ['asking to dissolve', (frame) => frame.send_req_diss(), ['101/306 4']],
    ['asking to look', (frame) => frame.send_appply_look(1, 2), [], ['101/305 8']],
    ['asking the wrong player', (frame) => frame.send_appply_look(1, 3), []],
    ['allowing to look', (frame) => frame.send_allow_look(3, true), ['101/304 8'], []],
    ['a gift for a stranger', (frame) => frame.send_gift(9, 3001), []],
    ['changing table', (frame) => frame.re_sit_down(true), ['2/4 0', '2/1 7']],
  ])('sending %s, as a player and as a watcher', (_, act, asPlayer, asWatcher = asPlayer) => {
    const { sitDown, sent, witness } = useFakeRoom();
    // User 2 on chair 1 is the one whom the look requests name. Asking chair 1 for user 3 fails
    // because chair and user do not match.
    sitDown({ others: [at(2, 1)] });
    expect({ isDone: act(witness), sent: sent() }).toEqual({ isDone: asPlayer.length > 0, sent: asPlayer });
    witness.close_game();
    sitDown({ chair: 1, state: US_LOOKON, others: [at(2, 1)] });
    expect({ isDone: act(witness), sent: sent() }).toEqual({ isDone: asWatcher.length > 0, sent: asWatcher });
  });

  test('a gift for all goes to each other chair, and to the watcher of an empty one', () => {
    const { sitDown, witness } = useFakeRoom();
    sitDown({ chair: 1, others: [at(2, 0), at(3, 0, US_LOOKON), at(4, 3, US_LOOKON)] });
    const send = vi.spyOn(witness, 'send_data2');
    witness.send_Charm_gift(0, 3002);
    const gift = { fromChairId: 1, fromUserId: OWN, itemId: 3002, charmAdd: 0 };
    // User 3 is left out because chair 0 has a sitter, who gets the gift. Chair 3 has just a
    // watcher, so user 4 gets it; chair 2 has nobody.
    expect(send.mock.calls.map((call) => ({ ...call[2] }))).toEqual([
      { ...gift, toChairId: 0, toUserId: 2 },
      { ...gift, toChairId: 3, toUserId: 4 },
    ]);
  });
});

describe('leaving', () => {
  test('only a clean leave tells the server; a re-entry asks for the same room, and for its match', () => {
    const { sitDown, witness, sent, send, line, lines } = useFakeRoom();
    sitDown();
    witness.leave_game();
    expect({ sent: sent(), isClosed: line().isClosed, hasSent: witness.send_user_chat('a') }).toEqual({
      sent: ['2/4 0', '2/3 0'],
      isClosed: true,
      hasSent: false,
    });

    sitDown();
    witness.get_room_data()._int_room_mode = ROOMMODE_MATCH;
    // Unlike `leave_game` above, this closes the old connection without sending anything on it,
    // then opens a third one to the same address.
    witness.re_enter_game(witness);
    expect({ packets: lines[1].packets, isClosed: lines[1].isClosed, address: lines[2].address }).toEqual({
      packets: [],
      isClosed: true,
      address: lines[1].address,
    });
    line().open();
    send(...greeting(), arrival(OWN, NOWHERE), LOGON_FINISH);
    // Without a place in the room nobody would hear it.
    expect({ hasSentChat: witness.send_user_chat('a'), sent: sent() }).toEqual({
      hasSentChat: false,
      sent: ['1/3 72', '2/10 536'],
    });
  });

  test('a table that reconnects on a missing heartbeat hears of it once', () => {
    const { sitDown, witness, send, lines } = useFakeRoom();
    // The handler reconnects from inside the report of the timeout, when the old connection is
    // still being dealt with.
    const timedOut = vi.spyOn(witness, 'on_socket_timeout').mockImplementation(() => witness.re_enter_game(witness));
    sitDown();
    send([0, 1, new Uint8Array(8)]);
    away(22);
    pump(g_the_game_room, 63);
    expect(timedOut.mock.calls).toEqual([['网络连接已超时，请尝试重新进入房间。']]);
    // Exactly one new connection was opened, and it is still open after the remaining updates.
    expect(lines.map(({ isClosed }) => isClosed)).toEqual([true, false]);
  });

  // Puts a real frame on a node and replaces every way out of it with a note, so that `done` lists
  // the ways taken, in order. The node is destroyed when the test ends, which also ends its
  // observers.
  function loadFrame(kind: PlatformKind, scene = SCENE_GAME) {
    useFakeRoom(kind);
    g_the_global_data.set_curr_scene(scene);
    const frame = show(node('table')).addComponent(class_game_frame);
    onTestFinished(() => frame.node.destroy());
    const done: string[] = [];
    const note = (what: string) => () => done.push(what) > 0;
    Object.assign(platform, { restart: note('restart'), quit: note('quit') });
    Object.assign(frame, { close_game: note('close'), LeaveGame: note('game'), LeaveLobby: note('lobby') });
    vi.mocked(loadScene).mockImplementation((name) => void done.push(name));
    return { frame, done };
  }

  // The limit itself is still allowed: 60 s on the web and 600 s on iOS lead to nothing. Flag 1
  // ignores even a long absence, and flag 2 acts after a single second. On iOS that flag falls
  // back to 0 because the application goes on running; on the web the restart comes first and the
  // flag stays 2.
  test.each<[PlatformKind, number, number, string[], number]>([
    ['web', 0, 60, [], 0],
    ['web', 0, 60.001, ['restart'], 0],
    ['web', 1, 9999, [], 1],
    ['web', 2, 1, ['restart'], 2],
    ['ios', 0, 600, [], 0],
    ['ios', 0, 601, ['close', 'LogonScene'], 0],
    ['ios', 2, 1, ['LogonScene'], 0],
  ])('on %s with flag %i, %d s in the background lead to %j', (kind, flag, seconds, expected, flagAfter) => {
    const { frame, done } = loadFrame(kind);
    frame.reloadFlag = flag;
    away(seconds);
    expect(done).toEqual(expected);
    expect(frame.reloadFlag).toBe(flagAfter);
  });

  test.each([
    [SCENE_GAME, 'game'],
    [SCENE_ROOM, 'lobby'],
    [SCENE_LOGON, 'quit'],
  ])('the back key in scene %i leaves by %s, until the frame is gone', (scene, way) => {
    const { frame, done } = loadFrame('web', scene);
    NotificationCenter.postNotification(MSG_KEY_BACK_PRESS);
    frame.node.destroy();
    // The frame is destroyed by now, so neither this post nor the long absence may add a second
    // entry to `done`.
    NotificationCenter.postNotification(MSG_KEY_BACK_PRESS);
    away(9999);
    expect(done).toEqual([way]);
  });
});
