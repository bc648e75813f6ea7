/*
 * Runs the one shared room client against a fake connection, with a witness in the place of both
 * lobby and table. A test enters a room or sits down, feeds in server messages, then compares the
 * packets sent and the lines of news the witness wrote. A message is a tuple of main command, sub
 * command, body and sometimes an encoded size; a place is table, chair and status. Time passes
 * only by pumping or by setting the clock. As the room outlives each test, `useFakeRoom` comes
 * first, and replays are fed through the record queue instead of a line.
 */
import { describe, expect, onTestFinished, test, vi } from 'vitest';
import { DIGEST, pump } from '../../../test/fixtures/fakeClient.ts';
import {
  arrival,
  greeting,
  LOGON_FINISH,
  type Message,
  NOWHERE,
  OWN,
  OWN_TABLE,
  type Place,
  status,
  useFakeRoom,
} from '../../../test/fixtures/fakeRoom.ts';
import { turns } from '../../engine/component.ts';
import { now, setClock } from '../../engine/world.ts';
import { encode } from '../codec/index.ts';
import { g_the_global_data } from '../global/class_global_data.ts';
import { ROOM_LIMIT, struct_room_data } from '../lobby_define.ts';
import { ROOMMODE_NOCHEAT, US_LOOKON, US_NULL, US_READY } from '../messages/def/GlobalDef.ts';
import { MDM_GF_FRAME, MDM_GF_GAME, SUB_GF_SCENE } from '../messages/frame/GlobalFrame.ts';
import * as Tail from '../messages/GlobalField.ts';
import * as Game from '../messages/game/CMD_Game.ts';
import { base64_encode, UTF82GBK } from '../text/textCodings.ts';
import { g_the_game_room as room } from './class_game_room.ts';
import { g_the_class_record } from './class_record.ts';

const user = () => g_the_global_data._the_user_data;
const zeros = (length: number) => new Uint8Array(length);
/**
 * `wMessageLength` is what the packet claims for its text, `size` what goes on the wire. The text
 * takes four bytes in GBK, so within 8 bytes a claim of 4 fits, while a claim of 5 reaches past
 * the end.
 */
const systemMessage = (wMessageType: number, wMessageLength: number, size: number): Message => [
  Game.MDM_GR_SYSTEM,
  Game.SUB_GR_MESSAGE,
  new Game.CMD_GR_Message({ wMessageType, wMessageLength, szContent: UTF82GBK('维护') }),
  size,
];
/**
 * The size of 5 cuts the record off just behind the text, which takes four bytes in GBK, so the
 * room must accept a body shorter than the full record.
 */
const SEAT_REFUSED: Message = [
  2,
  Game.SUB_GR_SIT_FAILED,
  new Game.CMD_GR_SitFailed({ szFailedDescribe: UTF82GBK('满了') }),
  5,
];

describe('entering', () => {
  test('an address gives way after 100 pumps or a refusal, and only the last failure is reported', () => {
    const { enter, lines, witness, useServerList } = useFakeRoom();
    useServerList(3);
    enter();
    // 99 pumps leave the first address its chance and the hundredth opens the second, which pins
    // the limit from both sides.
    pump(room, 99);
    expect(lines).toHaveLength(1);
    pump(room, 1);
    // The first line opens after it was given up, and must not send a logon: its packet list stays
    // empty below.
    lines[0].open();
    lines[1].open(61);
    // The third address has none after it, so it may wait longer than 100 pumps without a fourth
    // line or a report.
    pump(room, 300);
    expect({ lines: lines.length, sent: lines[0].packets, news: witness.news() }).toEqual({
      lines: 3,
      sent: [],
      news: ['entering'],
    });
    // The report carries 62, the code of the last address; the 61 of the second was passed over in
    // silence.
    lines[2].open(62);
    expect(witness.news()).toEqual(['failed 1 62 连接游戏服务失败']);
  });

  test('the last room whose limits the user meets is chosen', () => {
    const { line, last } = useFakeRoom();
    const listed = (_int_port: number, _int_limit_mask: number) =>
      Object.assign(new struct_room_data(), { _int_port, _int_limit_mask, _int_min_gold: 100, _int_max_gold: 10 });
    // Gold of 50 is below the minimum of 100 and above the maximum of 10 in all four rooms, so the
    // mask alone makes the difference. Masks 4 and 8 turn the user away, which leaves the second
    // room as the last possible one.
    user()._long_gold = 50;
    g_the_global_data._vector_room_data = [
      listed(1, 0),
      listed(2, ROOM_LIMIT.ROOM_LIMIT_SCORE_MIN),
      listed(3, 4),
      listed(4, 8),
    ];
    expect(room.init_game_room()).toBe(true);
    line().open();
    expect(line().address).toMatch(/\/2$/);
    expect(last(Game.CMD_GR_LogonByUserID2)).toMatchObject({
      dwUserID: OWN,
      szPassWord: DIGEST,
      logoninfo: { kindid: 298 },
    });
    // Only the rooms with masks 4 and 8 remain. With no room to enter, the call answers false
    // instead of taking one regardless.
    g_the_global_data._vector_room_data.splice(0, 2);
    expect(room.init_game_room()).toBe(false);
  });

  // The columns are the case, changes to the room record, the action set before logon, the
  // requests expected after it and the reports. A request is written as main/sub and the size of
  // its body, so `2/1 7` is seven bytes under 2/1.
  test.each([
    ['an ordinary room', {}, 0, ['2/1 7'], []],
    ['a room that seats anew', { _int_room_mode: ROOMMODE_NOCHEAT }, 0, ['2/9 4'], []],
    ['a friend room without an action', { _int_station: 5 }, 0, [], ['failed 2 -5 好友房重连失败，请重新进入']],
    ['a seat that is gone', {}, Game.SUB_GR_USER_SIT_REQ, [], ['failed 2 0 房间重连失败，请重新进入']],
    ['watching', {}, Game.SUB_GR_USER_REQ_LOOK_USER, ['2/5 4'], []],
    ['a new table', { _int_station: 5 }, Game.SUB_GR_USER_REQ_NEW_TABLE, ['2/6 1028'], []],
    ['joining', { _int_station: 5 }, Game.SUB_GR_USER_REQ_JOIN_TABLE, ['2/7 32'], []],
    ['a match', {}, Game.SUB_GR_USER_REQ_ENTER_MATCH_ROOM, ['2/10 536'], []],
  ])('the step after logon: %s', (_, data, action, requests, reports) => {
    const { enter, line, send, sent, witness } = useFakeRoom();
    enter(data);
    room.set_action_type(action, 7, '8,9');
    line().open();
    send(...greeting(), arrival(OWN, NOWHERE), LOGON_FINISH);
    expect(sent()).toEqual(['1/3 72', ...requests]);
    expect(witness.news()).toEqual(['entering', 'entered', ...reports]);
    // Of the two cases that report a failure only the lost seat closes the line; the friend room
    // without an action stays connected.
    expect(line().isClosed).toBe(action === Game.SUB_GR_USER_SIT_REQ);
    // The invited users are kept for a new table alone, though every case passes `8,9`.
    expect(room._str_invite_users).toBe(action === Game.SUB_GR_USER_REQ_NEW_TABLE ? '8,9' : '');
    // An action serves one logon. If it stayed set, the next room entered would carry it out
    // again.
    expect(room._int_action_type).toBe(0);
  });

  test('a refused logon closes first, and its action does not run in the next room', () => {
    const { enter, line, send, sent, witness } = useFakeRoom();
    enter();
    room.set_action_type(Game.SUB_GR_USER_REQ_NEW_TABLE);
    line().open();
    // The check sits inside the callback because the order matters: a lobby that enters another
    // room on hearing of the failure must find the old line closed already.
    const closedWhenTold = vi
      .spyOn(witness, 'on_enter_room_finish')
      .mockImplementation(() => expect(line().isClosed).toBe(true));
    send([
      1,
      Game.SUB_GR_LOGON_ERROR,
      new Game.CMD_GR_LogonError({ lErrorCode: 106101, szErrorDescribe: UTF82GBK('在别处') }),
      10,
    ]);
    // The line fails after the refusal was reported. The single recorded call shows that this does
    // not count as a second failure.
    line().fail();
    expect(closedWhenTold.mock.calls).toEqual([[2, '在别处', 106101]]);

    closedWhenTold.mockRestore();
    enter();
    line().open();
    send(...greeting(), arrival(OWN, NOWHERE), LOGON_FINISH);
    // The new table was asked for before the refused logon. Here the ordinary `2/1` goes out and
    // not `2/6`, so the action was dropped with it.
    expect(sent()).toEqual(['1/3 72', '2/1 7']);
  });

  test('a refused seat or a close reaches the lobby while it listens, else the frame, and never one that is gone', () => {
    const { enter, line, send, sitDown, witness } = useFakeRoom();
    enter();
    line().open();
    send(SEAT_REFUSED);
    expect({ news: witness.news()[1], isClosed: line().isClosed }).toEqual({
      news: 'failed 2 -666 满了',
      isClosed: true,
    });
    enter();
    // A broken line is reported with 4, a refusal by the server with 2; both go to the lobby as
    // `failed`, for nobody sits at a table yet.
    line().fail();
    expect(witness.news()[1]).toBe('failed 4 0 与服务器断开连接');
    // From here the table is the listener, so the same refusal arrives as `closed` with its text
    // and without a code.
    sitDown();
    send(SEAT_REFUSED);
    expect(witness.news()).toEqual(['closed 满了']);

    enter();
    // A destroyed component may still be referenced by the room. The failure that follows must
    // find no listener, so `entering` remains the only news.
    turns.destroy(witness);
    line().fail();
    expect(witness.news()).toEqual(['entering']);
  });
});

describe('the guard', () => {
  // Each body ends too early for its command. The arrival has 247 bytes, one less than the 248
  // named in the alert of the next test. The system message is long enough as a record, but its
  // claimed text is not.
  test.each<[string, Message]>([
    ['logon error', [1, 101, zeros(3)]],
    ['arrival', [2, 100, zeros(247)]],
    ['status', [2, 101, zeros(11)]],
    ['score', [2, 102, zeros(135)]],
    ['wallet', [2, 110, zeros(19)]],
    ['server information', [3, 100, zeros(7)]],
    ['table status', [4, 101, zeros(7)]],
    ['series', [4, 103, zeros(47)]],
    ['second table status', [4, 104, zeros(7)]],
    ['system message', systemMessage(Game.SMT_CLOSE_ROOM, 5, 8)],
  ])('a short %s ends the connection, and the table is told', (_, message) => {
    const { sitDown, send, line, witness } = useFakeRoom();
    sitDown();
    send(message);
    expect({ isClosed: line().isClosed, news: witness.news() }).toEqual({
      isClosed: true,
      news: ['closed 网络连接已断开，请尝试重新进入房间。'],
    });
  });

  test('a failing handler shows the packet in one box and closes; a skipped packet has no effect', () => {
    const { enter, send, line, witness, alerts } = useFakeRoom();
    const after = vi.spyOn(witness, 'on_socket_receive_after');
    enter();
    line().open();
    send(...greeting(), arrival(OWN, NOWHERE), [77, 1]);
    // Refuses one packet before it is handled. The arrival of user 8 names the same place as the
    // one that fails below, so the line staying open proves its handler did not run.
    vi.spyOn(witness, 'on_socket_receive_before').mockReturnValueOnce(false);
    send(arrival(8, [10, 0]));
    // Four packets were heard: two of the greeting, the player's arrival and the unknown 77/1. The
    // skipped one does not reach the later hook.
    expect({ isClosed: line().isClosed, heard: after.mock.calls.length }).toEqual({ isClosed: false, heard: 4 });
    send(arrival(9, [10, 0]));
    // The later hook runs even for the packet whose handler failed, which makes five.
    expect({ isClosed: line().isClosed, heard: after.mock.calls.length }).toEqual({ isClosed: true, heard: 5 });
    expect(alerts.splice(0)).toEqual([
      expect.stringMatching(/^数据处理异常，请及时截图联系客服！\(2-100-248-1-9\), e=./),
    ]);
  });

  test('table packets are relayed up to 2044 bytes, and a failure in the scene closes the room', () => {
    const { sitDown, send, line, witness, alerts } = useFakeRoom();
    sitDown();
    // Five packets give two lines of news: 2045 bytes is one too many, 102 is not relayed, and
    // this type of system message stays silent. None of them closes the line.
    send([100, 1], [100, 2, zeros(2044)], [100, 3, zeros(2045)], [102, 4], systemMessage(Game.SMT_EJECT, 4, 8));
    expect({ news: witness.news(), isClosed: line().isClosed }).toEqual({
      news: ['game 1 0', 'game 2 2044'],
      isClosed: false,
    });
    send(systemMessage(Game.SMT_INTERMIT_LINE, 4, 8));
    expect(witness.news()).toEqual(['closed 维护']);
    // `unreachable` throws inside the room's own guard, which catches it. It therefore plays the
    // failing scene and does not end the test.
    witness.on_game_message = () => expect.unreachable();
    send([100, 5]);
    expect({ alerts: alerts.splice(0).length, isClosed: line().isClosed }).toEqual({ alerts: 1, isClosed: true });
  });
});

describe('users', () => {
  test('an arrival brings names, dress and membership, and a reused record keeps nothing of its former user', () => {
    const { sitDown, send, witness } = useFakeRoom();
    sitDown();
    const gbkName: Tail.TailItem = [Tail.DTP_USER_NICKNAME, UTF82GBK('小满')];
    // User 3 brings both names, and the UTF-8 one wins; user 2 has only the GBK name, which is
    // decoded instead.
    send(
      arrival(2, [OWN_TABLE, 1, 0x12], [gbkName, [Tail.DTP_USER_USE_ITEMS, '5002'], [Tail.DTP_USER_MEMBER_ORDER, 14]]),
      arrival(3, [OWN_TABLE, 2], [gbkName, [Tail.DTP_USER_UTF8NICKNAME, base64_encode('🐼')]]),
    );
    expect([2, 3].map((id) => room._map_user_data_ex.find(id)?.utf8nick)).toEqual(['小满', '🐼']);
    expect(room._map_user_bless_member_order.find(2)).toEqual({
      game_str_now_useing_dress: '5002',
      game_member_order: 14,
    });
    // The table asks by chair, so 1 is user 2. Its status of 0x12 is seen as 2, without the higher
    // bit.
    expect(witness.get_user_data(1)).toMatchObject({ szName: gbkName[1], cbUserStatus: 2 });
    // The table gets an object of its own, so it cannot change the room's record by writing to it.
    expect(witness.get_user_data(1)).not.toBe(room.select_user_data(2));

    const former = room.select_user_data(2);
    // User 2 goes and user 4 is given the same record. The name of 33 characters is not taken, so
    // the empty name below can only mean that the old one was wiped.
    send(status(2, [OWN_TABLE, 1, US_NULL]), arrival(4, [5, 0], [[Tail.DTP_USER_NICKNAME, 'x'.repeat(33)]]));
    expect(room.select_user_data(4)).toBe(former);
    expect({
      name: former?.szName,
      isKnown: room._map_user_data_ex.has(2),
      hasMembership: room._map_user_bless_member_order.has(2),
    }).toEqual({ name: '', isKnown: false, hasMembership: false });
  });

  test('a new seat for the player: the users, the request for the state, their status, then the hand-over', () => {
    const { enter, line, send, witness } = useFakeRoom();
    enter();
    line().open();
    send(...greeting(), arrival(OWN, NOWHERE), LOGON_FINISH);
    witness.register();
    // Watcher 5 is announced twice but may enter once. Below, user 3 arrives before user 2, yet
    // the seated come in the order of their chairs and ahead of the watchers; user 7 sits
    // elsewhere and is left out.
    send(
      arrival(5, [OWN_TABLE, 2, US_LOOKON]),
      arrival(6, [OWN_TABLE, 0, US_LOOKON]),
      arrival(5, [OWN_TABLE, 2, US_LOOKON]),
    );
    send(arrival(3, [OWN_TABLE, 2, US_READY]), arrival(2, [OWN_TABLE, 0]), arrival(7, [4, 0]));
    witness.news();
    // Writes the request into the same list as the news, since its position between the users and
    // the status is what is tested.
    witness.send_data2 = (main, sub) => witness.heard.push(`sends ${main}/${sub}`) > 0;
    send(status(OWN, [OWN_TABLE, 1]));
    expect(witness.news()).toEqual([
      'enter 2@0 sitting',
      'enter 1@1 sitting',
      'gold 1 0',
      'enter 3@2 ready',
      'enter 6~0 watching',
      'enter 5~2 watching',
      'sends 101/1',
      'status 1@1 sitting',
      'StartGame',
    ]);
    // After `StartGame` the lobby's callback is released, so later failures go to the table.
    expect(room.callback).toBeNull();
  });

  test("only those at the player's own table are passed on", () => {
    const { sitDown, send, witness } = useFakeRoom();
    const score = (dwUserID: number): Message => [
      2,
      102,
      new Game.CMD_GR_UserScore({ dwUserID, UserScore: { lGold: 2 ** 33 } }),
    ];
    sitDown({ others: [arrival(2, [4, 0])] });
    // User 2 sits at another table and user 99 is unknown. Neither may cause news, and the unknown
    // one must not cause a failure.
    send(status(2, [4, 0, US_READY]), score(2), status(99, [OWN_TABLE, 1]), score(99));
    expect(witness.news()).toEqual([]);
    send(status(2, [OWN_TABLE, 1]), score(2), status(2, NOWHERE), score(OWN));
    // `enter` comes before `status`, so the table knows a user before it hears of a change. 2 **
    // 33 does not fit into 32 bits and shows that gold keeps its upper half.
    expect(witness.news()).toEqual([
      'enter 2@1 sitting',
      'status 2@1 sitting',
      'gold 2 8589934592',
      'left 2@1 sitting',
      'gold 1 8589934592',
    ]);
    expect(user()._long_gold).toBe(2 ** 33);
  });

  test('nobody stays behind at a table: not a watcher who sat down and left, nor a user who was forgotten', () => {
    const { sitDown, send, witness } = useFakeRoom();
    sitDown({ others: [arrival(2, [OWN_TABLE, 1, US_LOOKON]), arrival(3, [4, 2])] });
    send(status(2, [OWN_TABLE, 1]), status(2, NOWHERE));
    witness.news();
    // Registering again tells the table about everyone present. User 2 would show up here if the
    // place as a watcher had outlived the change to a seat.
    witness.register();
    expect(witness.news()).toEqual(['enter 1@0 sitting', 'gold 1 0']);

    room.sit_down();
    // User 3 sat at table 4 before the request and leaves while it is pending. The player then
    // sits down there and must not find the old entry in chair 2.
    send(status(OWN, NOWHERE), status(3, NOWHERE), status(OWN, [4, 0]));
    expect(witness.players().map(({ dwUserID }) => dwUserID)).toEqual([OWN]);
  });

  test.each<[string, number, Place, ...Message[]]>([
    ['another goes', 2, [4, 0]],
    ['another takes the next chair', 2, [OWN_TABLE, 3]],
    ['the player takes the next chair', OWN, [OWN_TABLE, 3]],
    ['the player goes', OWN, [4, 0], arrival(3, [4, 1])],
  ])('%s: to the table it is the same with "free" in between and without', (_, who, place, ...news) => {
    // Plays each case twice in a fresh room, first with the user set free before the new place,
    // then directly. The two results are compared with each other, so the rule holds whatever the
    // news itself looks like.
    const [told, toldInOne] = [[status(who, NOWHERE)], []].map((free) => {
      const { sitDown, send, witness } = useFakeRoom();
      sitDown({ others: [arrival(2, [OWN_TABLE, 1])] });
      send(...news, ...free, status(who, place));
      return { news: witness.news(), seats: witness.players().map(({ dwUserID, wChairID }) => [dwUserID, wChairID]) };
    });
    expect(toldInOne).toEqual(told);
  });

  test('another table is asked for once until an answer comes, or for 10 s', () => {
    const { sitDown, send, sent, witness } = useFakeRoom();
    sitDown({ others: [arrival(2, [OWN_TABLE, 1])] });
    const asked = () => {
      room.sit_down();
      room.sit_down();
      // The space after `2/1` keeps `2/10` from being counted. `sent` gives only what was sent
      // since it was last read, so each call of `asked` counts its own two requests.
      return sent().filter((packet) => packet.startsWith('2/1 ')).length;
    };
    expect(asked()).toBe(1);
    // Those of the new table come before the player's own place, and a second request must not forget them.
    send(arrival(3, [4, 1]), status(OWN, [OWN_TABLE, 0, US_READY]));
    // A status at the old table, here a mere change to ready, is no answer, so the request is
    // still pending.
    expect(asked()).toBe(0);
    send(status(OWN, [4, 0]));
    expect(witness.players().map(({ dwUserID }) => dwUserID)).toEqual([OWN, 3]);
    expect(asked()).toBe(1);
    // One millisecond past the limit the unanswered request lapses. The clock then stands still,
    // so the second call within `asked` is held back again.
    const later = now() + 10_001;
    const usualClock = setClock(() => later);
    onTestFinished(() => void setClock(usualClock));
    expect(asked()).toBe(1);
  });
});

describe('replay', () => {
  // Three messages that change the player's wallet in a live room. Gold comes as 5 and then as 7,
  // so the last one counts.
  const wealth: Message[] = [
    arrival(OWN, [OWN_TABLE, 0], [[Tail.DTP_USER_MEMBER_ORDER, 0]], { UserScoreInfo: { lGold: 5 } }),
    [2, Game.SUB_GR_USER_DATA, new Game.CMD_GR_UserInfo({ userId: OWN, diamond: 6, gold: 7 })],
    [2, Game.SUB_GR_USER_ITEM, new Game.CMD_GR_UserItem({ size: 1, items: '4001,2,0' }), 40],
  ];
  const wallet = () => [user()._int_member_over_time, user()._int_diamond, user()._long_gold, user()._array_own_props];

  function play(...messages: Message[]) {
    const fake = useFakeRoom();
    // Values that none of the messages bring, so an untouched wallet can be told from one that was
    // written.
    Object.assign(user(), { _int_member_over_time: 99, _int_diamond: 1, _long_gold: 2 });
    g_the_class_record._records_all_buff.clear();
    for (const [wMainCmdID, wSubCmdID, body = zeros(0), size] of messages) {
      const cbBuffer = [...('fieldSize' in body ? encode(body, size) : body)];
      const Head = { CmdInfo: { wDataSize: cbBuffer.length }, CommandInfo: { wMainCmdID, wSubCmdID } };
      g_the_class_record._records_all_buff.push_back(new Game.CMD_Record_Buffer({ Head, cbBuffer }));
    }
    // Starting a replay does not reset this count. What an earlier test left in the shared room
    // would make the first record come too early.
    room._play_record_count = 0;
    room.start_play_record(fake.witness);
    return fake;
  }

  test('records come at the set speed, wait for the table scene, and leave the wallet alone', () => {
    const { witness } = play(
      ...greeting(),
      ...wealth,
      LOGON_FINISH,
      [MDM_GF_FRAME, SUB_GF_SCENE],
      status(OWN, [OWN_TABLE, 0, US_READY]),
      [MDM_GF_GAME, 9, zeros(1024)],
    );
    // At ten pumps a record, 59 pumps play five: the greeting and the wealth. The place is one
    // more than that, 6.
    pump(room, 59);
    expect({ news: witness.news(), place: room._int_cur_byte }).toEqual({ news: [], place: 6 });
    // Pump 60 plays the end of the logon. The table scene's record is next and stays in the queue
    // through all further turns, so the place stops at 7.
    pump(room, 101);
    expect({ news: witness.news(), place: room._int_cur_byte }).toEqual({ news: ['entered', 'StartGame'], place: 7 });

    g_the_global_data._bool_replay = true;
    witness.register();
    room._bool_in_gamescene = true;
    pump(room, 15);
    room.set_pause_and_play();
    // No pump counts while paused: the five left over from the 15 before are still there on
    // resuming. At the fast speed of 5 the first pump thus plays a record and the sixth the next.
    pump(room, 100);
    expect(witness.news()).toEqual(['enter 1@0 sitting', 'gold 1 5', 'scene 0']);
    room.set_pause_and_play();
    room.set_fast();
    pump(room, 6);
    expect(witness.news()).toEqual(['status 1@0 ready', 'game 9 1024']);
    expect(wallet()).toEqual([99, 1, 2, []]);
  });

  test('a live room books the wallet, even after a replay that never began', () => {
    const { enter, line, send } = play();
    // Raises the flag as a replay that was broken off would leave it. Entering a live room has to
    // clear it, or the wallet would stay at 99, 1 and 2.
    g_the_global_data._bool_replay = true;
    enter();
    line().open();
    send(...greeting(), ...wealth);
    expect(wallet()).toEqual([0, 6, 7, ['4001,2,0']]);
  });

  test('leaving the table ends the replay, whose rest would fail in the closed room', () => {
    const { witness } = play(...greeting(), arrival(OWN, [OWN_TABLE, 0]), LOGON_FINISH, arrival(2, [OWN_TABLE, 1]));
    // 40 pumps play four of the five records. Without the stop, the next 40 would play the arrival
    // of user 2 and move the place to 6.
    pump(room, 40);
    witness.register();
    witness.leave_game();
    pump(room, 40);
    expect(room._int_cur_byte).toBe(5);
  });

  test('the speeds', () => {
    play();
    // A speed is the number of pumps per record, so faster means smaller. It starts at 10, stops
    // at 2 and 40, and does not retrace its steps: 5 goes to 2, but 2 goes back to 4, and 16 is
    // followed by 40.
    const steps = [...'++++-----+++'].map((step) => {
      step === '+' ? room.set_fast() : room.set_back();
      return room._int_record_speed;
    });
    expect(steps).toEqual([5, 2, 2, 2, 4, 8, 16, 40, 40, 20, 10, 5]);
  });
});
