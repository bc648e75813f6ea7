/*
 * Feeds the gate's client through a fake gate, then compares what its listeners hear, what it
 * sends and what it leaves in the global data, which tests and gate share. A message given with
 * `act` only joins the queue, and is heard when `gate.update` runs a frame or the log-on ends. One
 * given with `push` has been heard by the time of the next check. A log-on takes three steps in
 * order: the line opens, `AT_CONNECT` lets the client send its login, and a userdata message
 * confirms it.
 */
import { expect, test, vi } from 'vitest';
import { LOGIN, OPEN, USER_DATA, useOpenGate } from '../../../test/fixtures/fakeGate.ts';
import { setReport } from '../../engine/component.ts';
import { g_the_global_data as data } from '../global/class_global_data.ts';
import * as Gate from '../messages/CMD_Gate.ts';
import { UnicodeToUtf8 } from '../text/textCodings.ts';
import { MSG_LOGGED_ON_ELSEWHERE, MSG_UPDATE_SELF_GOLD } from '../vocabulary/index.ts';

test('pieces are decoded together, strays are dropped, and a frame hands out one message', () => {
  const { gate, act } = useOpenGate();
  const OnWSMessage = vi.fn();
  gate.SetWSFriendCallBack({ OnWSMessage });
  // Removal goes by identity: this is a new object around the same function, so the friend
  // listener stays registered.
  gate.DelCallback('flist', { OnWSMessage });
  const bytes = UnicodeToUtf8('{"cmd":"flist","nick":"熊猫"}');
  act(Gate.AT_MSG_START, bytes.slice(0, 10));
  // The last three bytes are the final byte of 猫, a quote and a brace. The cut falls inside a
  // character, so decoding each piece alone would spoil the nick.
  act(Gate.AT_MSG_BLOCK, bytes.slice(10, -3));
  act(Gate.AT_MSG_END, bytes.slice(-3));
  // No start came before this block, so it and its end yield no message.
  act(Gate.AT_MSG_BLOCK, '{"cmd":');
  act(Gate.AT_MSG_END, '"flist"}');
  act(Gate.AT_MSG, '{"cmd":"fnew"}');
  // `update` returns nothing, so `??` falls through to the calls so far. Two messages wait: the
  // frames hand out one, one and none.
  const counts = [1, 2, 3].map(() => gate.update(0) ?? OnWSMessage.mock.calls.length);
  expect(counts).toEqual([1, 2, 2]);
  expect(OnWSMessage.mock.calls[0]).toEqual(['flist', { cmd: 'flist', nick: '熊猫' }, undefined]);
});

test('a burst is spread over frames, and 50 messages a second are heard in time at 30 frames', () => {
  const { gate, act } = useOpenGate();
  const heard: unknown[] = [];
  gate.AddCallback('fnew', { OnWSMessage: (_, { chat }) => heard.push(chat) });
  let count = 0;
  const send = (messages: number) => {
    for (let i = 0; i < messages; i++) act(Gate.AT_MSG, `{"cmd":"fnew","chat":${count++}}`);
  };
  send(100);
  expect(heard).toEqual([]);
  gate.update(1 / 30);
  // A frame hands out half the queue, rounded up, but at most 4: here min(4, 50) = 4.
  expect(heard.length).toBeLessThan(10);
  for (let frame = 0; frame < 300; frame++) {
    // Five messages every third frame make 50 a second. Once the backlog is gone, the three frames
    // hand out 3, 1 and 1, so the queue is empty again before the next five.
    if (frame % 3 === 0) send(5);
    gate.update(1 / 30);
  }
  expect(heard).toEqual(Array.from({ length: count }, (_, i) => i));
});

// The `{}` of the last case has no `cmd`, so it reaches no listener and the count stays 1.
test.each<[string, (world: ReturnType<typeof useOpenGate>) => void]>([
  ['lost', ({ line }) => line().fail()],
  ['closed by a screen', ({ gate }) => gate.close()],
  ['closed after a message with a flag', ({ act }) => act(Gate.AT_MSG, '{}', 1)],
])('what a line has brought is heard when it is %s, and confirms no later one', (_, end) => {
  const world = useOpenGate();
  const { gate, act } = world;
  const OnWSMessage = vi.fn();
  gate.AddCallback('fchat', { OnWSMessage });
  // Both still wait in the queue when the line ends. They must be handed out before the log-on
  // flag is cleared, or the userdata would set it again afterwards.
  for (const message of [USER_DATA, { cmd: 'fchat' }]) act(Gate.AT_MSG, JSON.stringify(message));
  end(world);
  gate.update(0);
  expect({
    heard: OnWSMessage.mock.calls.length,
    isUp: gate._the_game_socket.get_connect_status(),
    isLoggedOn: gate.m_bIsAuthSuccess,
  }).toEqual({ heard: 1, isUp: false, isLoggedOn: false });
});

test('a seat taken or left while the gate or its channel is away is told when it is back', () => {
  const { gate, line, act, push, sent } = useOpenGate();
  const hangUp = () => {
    line().fail();
    return () => line().open();
  };
  const closeChannel = () => {
    act(Gate.AT_CLOSE);
    return () => gate.update(5);
  };
  // Position 0 stands for a seat that was left, and is owed to the gate just like one taken.
  for (const [position, lose] of [[106_003, hangUp] as const, [0, hangUp] as const, [106_004, closeChannel] as const]) {
    const comeBack = lose();
    data.m_nIsInGame = position;
    gate.ReportPosition();
    comeBack();
    act(Gate.AT_CONNECT);
    // The gate names another seat, but the owed report wins: the client sends its own position and
    // keeps it.
    push({ cmd: 'userdata', userdata: { IsInGame: 106_009 } });
    expect({ position: data.m_nIsInGame, sent: sent() }).toEqual({
      position,
      sent: [OPEN, LOGIN, `{"cmd":"reportpos","isingame":${position}}`],
    });
    gate.update(3);
  }
  // The debt was paid with the last log-on, so now the gate's value is taken.
  push({ cmd: 'userdata', userdata: { IsInGame: 106_001 } });
  expect(data.m_nIsInGame).toBe(106_001);
});

test('a table that was entered and left while the gate was away is not told of', () => {
  const { gate, line, act, push, sent } = useOpenGate();
  line().fail();
  data.m_nIsInGame = 106_003;
  gate.ReportPosition();
  // Called outside a table with 106_003 still noted, this cancels the owed report. Without it the
  // log-on would send a reportpos.
  gate.refreshUserData();
  line().open();
  act(Gate.AT_CONNECT);
  push(USER_DATA);
  expect({ position: data.m_nIsInGame, sent: sent() }).toEqual({ position: 0, sent: [OPEN, LOGIN] });
});

test('after a log-on elsewhere nothing is sent, also by a new line, until the player comes back', () => {
  const { gate, line, lines, act, push, pump, sent, posted } = useOpenGate();
  const refused = vi.fn();
  const buy = () => {
    gate.sendWeb('v2/shipfund/buyFund?', {}, (_, { flag }) => refused(flag));
    gate.ask('fchat', { userid: 8, msg: '' }, {}, ({ rescode }) => refused(rescode));
    gate.update(0);
  };
  push({ cmd: 'relogin' });
  expect(posted(MSG_LOGGED_ON_ELSEWHERE)).toBe(1);
  buy();
  // One notification came from the relogin message, and one more from each of the two refused
  // requests.
  expect({ refused: refused.mock.calls, elsewhere: posted(MSG_LOGGED_ON_ELSEWHERE) }).toEqual({
    refused: [[-10_003], [-10_003]],
    elsewhere: 3,
  });
  line().fail();
  // Opening a line normally asks for the JSON channel at once; after a log-on elsewhere that is
  // held back.
  line().open();
  pump(10);
  expect(sent()).toEqual([]);

  const before = lines.length;
  gate.on_btn_relogin();
  expect(lines).toHaveLength(before + 1);
  line().open();
  act(Gate.AT_CONNECT);
  push(USER_DATA);
  buy();
  expect({ sent: sent(), refused: refused.mock.calls.length }).toEqual({
    sent: [OPEN, LOGIN, '{"cmd":"fchat","type":"friend","userid":8,"msg":""}'],
    refused: 2,
  });
});

test('no message and no listener breaks the frame or spoils the wealth', () => {
  const { gate, push } = useOpenGate();
  const errors: unknown[] = [];
  const before = setReport((error) => errors.push(error));
  gate.AddCallback('fnew', { OnWSMessage: () => JSON.parse('{') });
  // `constructor` would be found on a plain object used as a table; the commands and listeners are
  // kept in maps, where it is unknown.
  const odd = [null, 5, [], {}, { cmd: 'constructor' }, { cmd: 'userdata' }, { cmd: 'notice', notice: null }];
  for (const message of [...odd, { cmd: 'notice', notice: { gold: 'much', gift: {} } }, { cmd: 'fnew' }]) push(message);
  // Put back before the checks, since a failing one would end the test and leave the replacement
  // in place.
  setReport(before);
  expect(errors).toHaveLength(1);
  expect(data._the_user_data).toMatchObject({ _long_gold: 5_000_000_000, _int_gift: 1, _int_ticket: 2 });
});

test('a notice announces only what has changed', () => {
  const { push, posted } = useOpenGate();
  const before = posted(MSG_UPDATE_SELF_GOLD);
  // The first gold equals what is held, '12' changes it, and 12 is the same amount again: one
  // announcement.
  for (const gold of [5_000_000_000, '12', 12]) push({ cmd: 'notice', notice: { gift: 1, ticket: 2, gold, pay: 6 } });
  expect(posted(MSG_UPDATE_SELF_GOLD) - before).toBe(1);
  expect(data._the_user_data).toMatchObject({ _long_gold: 12, _int_pay: 6 });
});

test('a heart tells the delay, and is echoed only after the confirmation', () => {
  const { gate, push, sent } = useOpenGate();
  push({ cmd: 'heart', delay: 30, more: 1 });
  // Ends the confirmation, so the second heart still sets the delay to 80 / 2 = 40 but is not sent
  // back.
  gate.init();
  push({ cmd: 'heart', delay: 80 });
  expect({ sent: sent(), delay: data.m_nDelay }).toEqual({
    sent: ['{"cmd":"heart","delay":30,"more":1}'],
    delay: 40,
  });
});

test("a build ahead of the business version drops the system's broadcasts", () => {
  const { push } = useOpenGate();
  const lineFrom = (userid: number) => {
    push({ cmd: 'flobbychat', rescode: 0, chat: { userid, nick: null, msg: '你好' } });
    return data.get_broadcast_data();
  };
  // With equal versions the build is not ahead, so a line from user 0 passes, its null nick turned
  // into an empty one.
  data._str_release_server_version = String(data.get_version());
  expect(lineFrom(0)).toMatchObject({ _int_numid: 0, _str_nickname: '', _str_msg: '你好' });
  data._str_release_server_version = '1';
  // Only user 0 is dropped; a line from player 9 still comes through.
  expect([lineFrom(0), lineFrom(9)?._int_numid]).toEqual([null, 9]);
});
