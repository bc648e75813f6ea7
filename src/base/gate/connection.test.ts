/*
 * Drives the gate's connection over a fake gate, where `line()` is the newest attempt and `lines`
 * holds them all. `pump` lets seconds of frames pass, while `setClock` moves the clock that the
 * limits on silence read, so a test of a silent line needs both. The waits of 6.1 s come from the
 * check every 3 s: one finds the addresses used up, and the next begins a new pass. Later tests
 * open the channel and log on first, because both can fail on a line that is up.
 */
import { expect, test, vi } from 'vitest';
import { LOGIN, OPEN, USER_DATA, useGate, useOpenGate } from '../../../test/fixtures/fakeGate.ts';
import { AndroidHelper, JavaNativeCallBack } from '../../android/AndroidHelper.ts';
import { setClock } from '../../engine/component.ts';
import { g_config } from '../global/class_config.ts';
import { g_the_global_data as data } from '../global/class_global_data.ts';
import * as Gate from '../messages/CMD_Gate.ts';
import { MSG_GET_CONFIG_FINISH } from '../vocabulary/index.ts';

test('while the gate is down the start-up goes on, and attempts are few', () => {
  const { gate, lines, line, pump, posted, reply } = useGate();
  gate.m_bGetConfig = true;
  gate.init();
  // The first loss is made good at once and the second is not, which makes two lines.
  line().fail();
  line().fail();
  // Checks fall at about 3 s and 6 s. At 5.9 s the second is still due; 0.2 s later it starts the
  // third line and posts the finish without a configuration.
  pump(5.9);
  expect({ lines: lines.length, finished: posted(MSG_GET_CONFIG_FINISH) }).toEqual({ lines: 2, finished: 0 });
  pump(0.2);
  expect({ lines: lines.length, finished: posted(MSG_GET_CONFIG_FINISH) }).toEqual({ lines: 3, finished: 1 });

  line().open();
  reply(0, { rescode: 0, resdata: [] });
  pump(30);
  expect({ lines: lines.length, finished: posted(MSG_GET_CONFIG_FINISH) }).toEqual({ lines: 3, finished: 2 });
});

test('a gate that accepts and hangs up is not hammered, but a connection that held is renewed at once', () => {
  const { gate, lines, line, pump, act, push } = useGate();
  gate.init();
  // The first round ends the first line, which is replaced at once. The other nine all play on the
  // second line.
  for (let i = 0; i < 10; i += 1) {
    line().open();
    line().fail();
  }
  expect(lines).toHaveLength(2);

  pump(6.1);
  line().open();
  // Three seconds contain a check that finds the line up, so the next loss counts as a first one
  // again.
  pump(3);
  line().fail();
  expect(lines).toHaveLength(4);

  // Nor is one that hangs up after each log-on.
  for (const before of [4, 5]) {
    line().open();
    act(Gate.AT_CONNECT);
    push(USER_DATA);
    line().fail();
    expect(lines).toHaveLength(before);
    // A loss after a log-on rewinds the list, so a single check is enough here.
    pump(3.1);
    expect(lines).toHaveLength(before + 1);
  }
});

test('refusing addresses are tried back to back, and then the domain host', () => {
  const { gate, lines, line, pump, posted } = useGate('ios', 'a/,b/,c/');
  gate.m_bGetConfig = true;
  gate.init();
  for (let i = 0; i < 3; i += 1) line().open(1);
  pump(2.9);
  expect(lines.map(({ address }) => address).sort()).toEqual(['ws://a/gate', 'ws://b/gate', 'ws://c/gate']);
  // The last refusal has already marked the list as used up, so the first check, about 3 s later,
  // turns to the domain host.
  pump(3.2);
  expect(lines.slice(3).map(({ address }) => address)).toEqual([`ws://${data._str_login_addr}gate`]);
  expect({ finished: posted(MSG_GET_CONFIG_FINISH), isGuarded: g_config.m_bIsOpenAntiAttack }).toEqual({
    finished: 1,
    isGuarded: false,
  });
});

test.each([
  ['refuses', '-1'],
  ['lets in and hangs up', '0'],
])('on Android, where each address %s, the domain host and the list take turns', (_, code) => {
  const { gate, pump } = useGate('android', 'a');
  const connect = vi.spyOn(AndroidHelper, 'connect');
  gate.m_bGetConfig = true;
  gate.init();
  for (let turn = 0; turn < 3; turn += 1) {
    // The callbacks need the id of the latest attempt, which is the third argument of `connect`.
    const id = String(connect.mock.lastCall?.[2]);
    JavaNativeCallBack.native_socket_on_connect(code, id);
    JavaNativeCallBack.native_socket_on_close('0', id);
    pump(6.1);
  }
  const domain = data._str_login_addr;
  expect(connect.mock.calls.map(([host]) => host)).toEqual(['a', domain, 'a', domain]);
  // Who is logged on goes on to the rooms as before.
  expect(data._bool_OpenAntiAttack).toBe(true);
});

test('a gate that has answered is called again, even where it could not fetch the configuration', () => {
  const { gate, lines, line, pump, reply } = useGate('ios', 'a/');
  gate.m_bGetConfig = true;
  gate.init();
  line().open();
  // A failure flag and an empty result are still a sign of life: the list is rewound and the host
  // is not changed.
  reply(0, '', 4);
  line().fail();
  pump(6.1);
  expect(lines.map(({ address }) => address)).toEqual(['ws://a/gate', 'ws://a/gate']);
});

test('it comes back after a screen has closed it, even in the middle of an attempt', () => {
  const { gate, lines, pump } = useGate();
  gate.init();
  gate._the_game_socket.socket_close();
  pump(6.1);
  expect(lines).toHaveLength(2);
});

test('a second start on a live connection fetches the configuration again', () => {
  const { gate, lines, reply, posted } = useOpenGate();
  gate.m_bGetConfig = true;
  gate.init();
  // The configuration is the first question relayed here, so its id is 0.
  reply(0, { rescode: 0, resdata: [] });
  expect({ lines: lines.length, finished: posted(MSG_GET_CONFIG_FINISH) }).toEqual({ lines: 1, finished: 1 });
});

test('a closed or refused channel is asked for every five seconds until it opens', () => {
  const { act, pump, sent } = useOpenGate();
  act(Gate.AT_CLOSE);
  // Ten seconds hold two requests, at 5 s and at 10 s.
  pump(10);
  act(Gate.AT_CONNECT);
  act(Gate.AT_CONNECT, '', 1);
  pump(5);
  act(Gate.AT_CONNECT);
  pump(10);
  expect(sent()).toEqual([OPEN, OPEN, LOGIN, OPEN, LOGIN]);
});

test('of a list a silent address soon gives way to the next, and the last one after ten seconds to all', () => {
  const { gate, lines, line, pump } = useGate('ios', 'a/,b/');
  gate.init();
  pump(1.6);
  expect(lines).toHaveLength(1);
  pump(9);
  expect(lines).toHaveLength(2);
  // The clock stands 24 s and then 36 s ahead, so each pass outlasts the limit of the last address
  // and adds two lines.
  for (const pass of [2, 3]) {
    setClock(() => Date.now() + pass * 12_000);
    pump(11);
    expect(lines).toHaveLength(2 * pass);
  }
  // Before a logon nobody asks anything.
  data._the_user_data._int_user_id = 0;
  line().open();
  setClock(() => Date.now() + 60_000);
  pump(11);
  expect(lines).toHaveLength(6);
});

test('a channel that does not answer for ten seconds ends the line', () => {
  const { gate, lines, line, pump, act, reply } = useGate();
  gate.init();
  // What the relay answers says nothing about the channel.
  for (const answer of [() => {}, () => act(Gate.AT_CONNECT), () => reply(0, '')]) {
    line().open();
    answer();
    const before = lines.length;
    pump(2);
    expect(lines).toHaveLength(before);
    // `before` is 1, 2 and 3 in turn, so the clock stands 12, 24 and 36 s ahead and gains 12 s in
    // each round.
    setClock(() => Date.now() + before * 12_000);
    pump(7);
    expect(lines).toHaveLength(before + 1);
  }
});

test('so does one that the gate has closed and that is asked for in vain', () => {
  const { lines, act, pump } = useOpenGate();
  const start = Date.now();
  act(Gate.AT_CLOSE);
  // Frames and clock move together, because the requests go by frames and the limit goes by the
  // clock.
  for (let second = 1; second <= 19; second += 1) {
    setClock(() => start + second * 1000);
    pump(1);
  }
  expect(lines).toHaveLength(2);
});

test('an overdue heartbeat leads to a new connection', () => {
  const { gate, lines, line, act, push, sent, pump } = useOpenGate();
  line().answer(0, 1, new Uint8Array(8));
  setClock(() => Date.now() + 30_000);
  pump(2);
  expect({ lines: lines.length, isLoggedOn: gate.m_bIsAuthSuccess }).toEqual({ lines: 2, isLoggedOn: false });
  line().open();
  act(Gate.AT_CONNECT);
  push(USER_DATA);
  expect({ sent: sent(), lines: lines.length, isLoggedOn: gate.m_bIsAuthSuccess }).toEqual({
    sent: [OPEN, LOGIN],
    lines: 2,
    isLoggedOn: true,
  });
});
