import { afterEach, describe, expect, test, vi } from 'vitest';
import { useFakeLines } from '../../../test/fixtures/fakeLines.ts';
import { setClock, setReport } from '../../engine/component.ts';
import { Component, node } from '../../engine/index.ts';
import type { PlatformKind } from '../../platform/index.ts';
import { cutSize, decodeBody } from '../codec/index.ts';
import { NotificationCenter } from '../events/NotificationCenter.ts';
import { g_config } from '../global/class_config.ts';
import { g_the_global_data as data } from '../global/class_global_data.ts';
import { class_tools } from '../host/class_tools.ts';
import * as Gate from '../messages/CMD_Gate.ts';
import type { JsonObject } from '../text/json.ts';
import { UnicodeToUtf8 } from '../text/textCodings.ts';
import {
  MSG_CONFIG_REFUSED,
  MSG_GET_CONFIG_FINISH,
  MSG_LOGGED_ON_ELSEWHERE,
  MSG_UPDATE_SELF_GOLD,
} from '../vocabulary/index.ts';
import { class_web_socket } from './class_web_socket.ts';
import { commandText } from './commands.ts';
import { readWebReply } from './webReply.ts';

function setUp(kind?: PlatformKind, addresses?: string) {
  const lines = useFakeLines(kind);
  g_config.m_bIsOpenAntiAttack = Boolean(addresses);
  g_config.init_parameter(298);
  data.init();
  data._str_ip_list = addresses ?? data._str_ip_list;
  data._the_user_data.reset();
  Object.assign(data._the_user_data, { _int_user_id: 7, _str_password_md5: 'digest' });
  const boxes = vi.spyOn(class_tools, 'show_messagebox');
  const posts = vi.spyOn(NotificationCenter, 'postNotification');
  const gate = new class_web_socket();
  const line = () => lines[lines.length - 1];

  function act(nActionType: number, szMsg = '', nFlag = 0) {
    const reply = new Gate.CMD_GATE_WSResp({ nActionType, nFlag, szMsg });
    line().answer(Gate.MDM_GG_GATE, Gate.SUB_GG_GATE_WS_RESP, reply, cutSize(reply, 'szMsg'));
  }
  return {
    gate,
    lines,
    line,
    act,
    boxes: () => boxes.mock.calls.map(([text]) => text),
    posted: (event: string) => posts.mock.calls.filter(([name]) => name === event).length,
    pump(seconds: number) {
      for (let frame = 0; frame < seconds * 60; frame += 1) gate.update(1 / 60);
    },
    push(message: unknown) {
      act(Gate.AT_MSG, UnicodeToUtf8(JSON.stringify(message)));
      gate.update(0);
    },
    reply(nAskid: number, result: unknown, nFlag = 0) {
      const szResult = UnicodeToUtf8(typeof result === 'string' ? result : JSON.stringify(result));
      line().answer(
        Gate.MDM_GG_GATE,
        Gate.SUB_GG_GATE_WEB_RESP,
        new Gate.CMD_GATE_WebResp({ nAskid, nFlag, szResult }),
      );
    },
    /** The JSON channel's traffic since the last look. */
    sent: () =>
      line()
        .packets.splice(0)
        .filter(({ sub }) => sub === Gate.SUB_GG_GATE_WS)
        .map(({ data, size }) => decodeBody(Gate.CMD_GATE_WS, data, size).szMsg || `open in ${size} bytes`),
  };
}

const OPEN = 'open in 37 bytes';
const LOGIN = '{"cmd":"login","userid":7,"passwd":"digest"}';
const USER_DATA = { cmd: 'userdata', userdata: { gift: 1, ticket: 2, IsInGame: 0, BodyGold: '5000000000' } };

function confirmed(kind?: PlatformKind) {
  const world = setUp(kind);
  world.gate.init();
  world.line().open();
  world.act(Gate.AT_CONNECT);
  expect(world.sent()).toEqual([OPEN, LOGIN]);
  world.push(USER_DATA);
  expect(world.gate.m_bIsAuthSuccess).toBe(true);
  return world;
}

afterEach(() => {
  vi.restoreAllMocks();
  setClock(Date.now);
});

describe('the connection', () => {
  test('while the gate is down the start-up goes on, and attempts are few', () => {
    const { gate, lines, line, pump, posted, reply } = setUp();
    gate.m_bGetConfig = true;
    gate.init();
    line().fail();
    line().fail();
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
    const { gate, lines, line, pump, act, push } = setUp();
    gate.init();
    for (let i = 0; i < 10; i += 1) {
      line().open();
      line().fail();
    }
    expect(lines).toHaveLength(2);

    pump(6.1);
    line().open();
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
      pump(3.1);
      expect(lines).toHaveLength(before + 1);
    }
  });

  test('refusing addresses are tried back to back, and then the domain host', () => {
    const { gate, lines, line, pump, posted } = setUp('ios', 'a/,b/,c/');
    gate.m_bGetConfig = true;
    gate.init();
    for (let i = 0; i < 3; i += 1) line().open(1);
    pump(2.9);
    expect(lines.map(({ address }) => address).sort()).toEqual(['ws://a/gate', 'ws://b/gate', 'ws://c/gate']);
    pump(3.2);
    expect(lines.slice(3).map(({ address }) => address)).toEqual([`ws://${data._str_login_addr}gate`]);
    expect({ finished: posted(MSG_GET_CONFIG_FINISH), isGuarded: g_config.m_bIsOpenAntiAttack }).toEqual({
      finished: 1,
      isGuarded: false,
    });
  });

  test('it comes back after a screen has closed it, even in the middle of an attempt', () => {
    const { gate, lines, pump } = setUp();
    gate.init();
    gate._the_game_socket.socket_close();
    pump(6.1);
    expect(lines).toHaveLength(2);
  });

  test('a second start on a live connection fetches the configuration again', () => {
    const { gate, lines, reply, posted } = confirmed();
    gate.m_bGetConfig = true;
    gate.init();
    reply(0, { rescode: 0, resdata: [] });
    expect({ lines: lines.length, finished: posted(MSG_GET_CONFIG_FINISH) }).toEqual({ lines: 1, finished: 1 });
  });

  test('a closed or refused channel is asked for every five seconds until it opens', () => {
    const { act, pump, sent } = confirmed();
    act(Gate.AT_CLOSE);
    pump(10);
    act(Gate.AT_CONNECT);
    act(Gate.AT_CONNECT, '', 1);
    pump(5);
    act(Gate.AT_CONNECT);
    pump(10);
    expect(sent()).toEqual([OPEN, OPEN, LOGIN, OPEN, LOGIN]);
  });

  test('a call that nobody answers is given up after ten seconds, and others follow', () => {
    const { gate, lines, line, pump } = setUp('ios', 'a/,b/');
    gate.init();
    line().open(1);
    for (const call of [3, 4]) {
      pump(2);
      setClock(() => Date.now() + call * 12_000);
      pump(11);
      expect(lines).toHaveLength(call);
    }
    // Before a logon nobody asks anything.
    data._the_user_data._int_user_id = 0;
    line().open();
    setClock(() => Date.now() + 60_000);
    pump(11);
    expect(lines).toHaveLength(4);
  });

  test('a channel that does not answer for ten seconds ends the line', () => {
    const { gate, lines, line, pump, act } = setUp();
    gate.init();
    for (const answer of [() => {}, () => act(Gate.AT_CONNECT)]) {
      line().open();
      answer();
      const before = lines.length;
      pump(2);
      expect(lines).toHaveLength(before);
      setClock(() => Date.now() + before * 12_000);
      pump(7);
      expect(lines).toHaveLength(before + 1);
    }
  });

  test('an overdue heartbeat leads to a new connection', () => {
    const { gate, lines, line, act, push, sent, pump } = confirmed();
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
});

describe('the JSON channel', () => {
  test('pieces are decoded together, strays are dropped, and a frame hands out one message', () => {
    const { gate, act } = confirmed();
    const OnWSMessage = vi.fn();
    gate.SetWSFriendCallBack({ OnWSMessage });
    gate.DelCallback('flist', { OnWSMessage });
    const bytes = UnicodeToUtf8('{"cmd":"flist","nick":"熊猫"}');
    act(Gate.AT_MSG_START, bytes.slice(0, 10));
    act(Gate.AT_MSG_BLOCK, bytes.slice(10, -3));
    act(Gate.AT_MSG_END, bytes.slice(-3));
    act(Gate.AT_MSG_BLOCK, '{"cmd":');
    act(Gate.AT_MSG_END, '"flist"}');
    act(Gate.AT_MSG, '{"cmd":"fnew"}');
    const counts = [1, 2, 3].map(() => gate.update(0) ?? OnWSMessage.mock.calls.length);
    expect(counts).toEqual([1, 2, 2]);
    expect(OnWSMessage.mock.calls[0]).toEqual(['flist', { cmd: 'flist', nick: '熊猫' }, undefined]);
  });

  test.each<[string, (world: ReturnType<typeof confirmed>) => void]>([
    ['lost', ({ line }) => line().fail()],
    ['closed by a screen', ({ gate }) => gate.close()],
    ['closed after a message with a flag', ({ act }) => act(Gate.AT_MSG, '{}', 1)],
  ])('what a line has brought is heard when it is %s, and confirms no later one', (_, end) => {
    const world = confirmed();
    const { gate, act } = world;
    const OnWSMessage = vi.fn();
    gate.AddCallback('fchat', { OnWSMessage });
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
    const { gate, line, act, push, sent } = confirmed();
    const hangUp = () => {
      line().fail();
      return () => line().open();
    };
    const closeChannel = () => {
      act(Gate.AT_CLOSE);
      return () => gate.update(5);
    };
    for (const [position, lose] of [
      [106_003, hangUp] as const,
      [0, hangUp] as const,
      [106_004, closeChannel] as const,
    ]) {
      const comeBack = lose();
      data.m_nIsInGame = position;
      gate.ReportPosition();
      comeBack();
      act(Gate.AT_CONNECT);
      push({ cmd: 'userdata', userdata: { IsInGame: 106_009 } });
      expect({ position: data.m_nIsInGame, sent: sent() }).toEqual({
        position,
        sent: [OPEN, LOGIN, `{"cmd":"reportpos","isingame":${position}}`],
      });
      gate.update(3);
    }
    push({ cmd: 'userdata', userdata: { IsInGame: 106_001 } });
    expect(data.m_nIsInGame).toBe(106_001);
  });

  test('after a log-on elsewhere nothing is sent, also by a new line, until the player comes back', () => {
    const { gate, line, act, push, pump, sent, posted } = confirmed();
    const refused = vi.fn();
    const buy = () => {
      gate.sendWeb('v2/shipfund/buyFund?', {}, (_, { flag }) => refused(flag));
      gate.ask('fchat', { userid: 8, msg: '' }, {}, ({ rescode }) => refused(rescode));
      gate.update(0);
    };
    push({ cmd: 'relogin' });
    expect(posted(MSG_LOGGED_ON_ELSEWHERE)).toBe(1);
    buy();
    expect({ refused: refused.mock.calls, elsewhere: posted(MSG_LOGGED_ON_ELSEWHERE) }).toEqual({
      refused: [[-10_003], [-10_003]],
      elsewhere: 3,
    });
    line().fail();
    line().open();
    pump(10);
    expect(sent()).toEqual([]);

    gate.on_btn_relogin();
    act(Gate.AT_CONNECT);
    push(USER_DATA);
    buy();
    expect({ sent: sent(), refused: refused.mock.calls.length }).toEqual({
      sent: [OPEN, LOGIN, '{"cmd":"fchat","type":"friend","userid":8,"msg":""}'],
      refused: 2,
    });
  });

  test('no message and no listener breaks the frame or spoils the wealth', () => {
    const { gate, push } = confirmed();
    const errors: unknown[] = [];
    const before = setReport((error) => errors.push(error));
    gate.AddCallback('fnew', { OnWSMessage: () => JSON.parse('{') });
    const odd = [null, 5, [], {}, { cmd: 'constructor' }, { cmd: 'userdata' }, { cmd: 'notice', notice: null }];
    for (const message of [...odd, { cmd: 'notice', notice: { gold: 'much', gift: {} } }, { cmd: 'fnew' }])
      push(message);
    setReport(before);
    expect(errors).toHaveLength(1);
    expect(data._the_user_data).toMatchObject({ _long_gold: 5_000_000_000, _int_gift: 1, _int_ticket: 2 });
  });

  test('a notice announces only what has changed', () => {
    const { push, posted } = confirmed();
    const before = posted(MSG_UPDATE_SELF_GOLD);
    for (const gold of [5_000_000_000, '12', 12]) push({ cmd: 'notice', notice: { gift: 1, ticket: 2, gold, pay: 6 } });
    expect(posted(MSG_UPDATE_SELF_GOLD) - before).toBe(1);
    expect(data._the_user_data).toMatchObject({ _long_gold: 12, _int_pay: 6 });
  });

  test('a heart tells the delay, and is echoed only after the confirmation', () => {
    const { gate, push, sent } = confirmed();
    push({ cmd: 'heart', delay: 30, more: 1 });
    gate.init();
    push({ cmd: 'heart', delay: 80 });
    expect({ sent: sent(), delay: data.m_nDelay }).toEqual({
      sent: ['{"cmd":"heart","delay":30,"more":1}'],
      delay: 40,
    });
  });

  test("a build ahead of the business version drops the system's broadcasts", () => {
    const { push } = confirmed();
    const lineFrom = (userid: number) => {
      push({ cmd: 'flobbychat', rescode: 0, chat: { userid, nick: null, msg: '你好' } });
      return data.get_broadcast_data();
    };
    data._str_release_server_version = String(data.get_version());
    expect(lineFrom(0)).toMatchObject({ _int_numid: 0, _str_nickname: '', _str_msg: '你好' });
    data._str_release_server_version = '1';
    expect([lineFrom(0), lineFrom(9)?._int_numid]).toEqual([null, 9]);
  });
});

describe('what is asked', () => {
  const READ = 'v2/game/notice?a=1';
  const DEED = 'v2/shipfund/buyFund?a=1';
  const NOT_SENT = [-10_001, '网络未连接，操作没有提交，请稍后再试'];
  const UNKNOWN = [-10_002, '没有收到答复，结果未知，请先查看是否已经成功'];
  const KEYS = {
    flist: {},
    delf: { userid: 8 },
    fchat: { userid: 8, msg: 'hi' },
    opreq: { userid: 8, opcode: 1 },
  };
  const [FLIST, DELF, FCHAT] = (['flist', 'delf', 'fchat'] as const).map((cmd) => commandText(cmd, KEYS[cmd]));

  /** A player who asks by both roads, and the answers in the order in which they come. */
  function asking() {
    const world = confirmed();
    const { gate, line } = world;
    const answers: unknown[] = [];
    const reconnect = () => {
      line().open();
      world.act(Gate.AT_CONNECT);
      world.push(USER_DATA);
      gate.update(0);
    };
    const relay = (url: string, asker: object = {}) =>
      gate.sendWeb(url, asker, (_, reply) => {
        const words = readWebReply(reply, { relay: 'relay', parse: 'parse', shape: 'shape' });
        answers.push(words.fault ? [words.code, words.text] : words.data.n);
      });
    const command = (cmd: keyof typeof KEYS) =>
      gate.ask(cmd, KEYS[cmd], {}, ({ rescode, resmsg, n }: JsonObject) =>
        answers.push(rescode ? [rescode, resmsg] : n),
      );
    return {
      ...world,
      answers,
      reconnect,
      relay,
      command,
      /** What has travelled on the newest line since the last look, without the log-on. */
      asked: () =>
        line()
          .packets.splice(0)
          .map(({ sub, data, size }) =>
            sub === Gate.SUB_GG_GATE_WEB
              ? decodeBody(Gate.CMD_GATE_Web, data, size).szUrl
              : decodeBody(Gate.CMD_GATE_WS, data, size).szMsg,
          )
          .filter((text) => text && text !== LOGIN),
    };
  }

  test('without a gate a question waits for it, and a deed fails at once and never goes out', () => {
    const { gate, line, answers, reconnect, relay, command, asked, reply, push } = asking();
    line().fail();
    relay(READ);
    relay(DEED);
    command('flist');
    command('delf');
    command('fchat');
    expect(answers).toEqual([]);
    gate.update(0);
    expect(answers.splice(0)).toEqual([NOT_SENT, NOT_SENT, NOT_SENT]);
    reconnect();
    expect(asked()).toEqual([READ, FLIST]);
    reply(0, { rescode: 0, resdata: { n: 1 } });
    push({ cmd: 'flist', n: 2 });
    expect(answers).toEqual([1, 2]);
  });

  test('what the line takes with it is asked again, or ends with an unknown result', () => {
    const { gate, line, answers, reconnect, relay, command, asked } = asking();
    relay(READ);
    relay(DEED);
    command('flist');
    command('delf');
    expect(asked()).toHaveLength(4);
    line().fail();
    gate.update(0);
    expect(answers).toEqual([UNKNOWN, UNKNOWN]);
    reconnect();
    expect(asked()).toEqual([READ, FLIST]);
  });

  test('a deed is sent once until it is answered or 9 s have passed, and words may be repeated', () => {
    const { answers, relay, command, asked, pump, push, reply } = asking();
    const twice = () => {
      relay(DEED);
      command('delf');
    };
    twice();
    twice();
    command('fchat');
    command('fchat');
    expect(asked()).toEqual([DEED, DELF, FCHAT, FCHAT]);
    pump(8.9);
    twice();
    expect({ asked: asked(), answers }).toEqual({ asked: [], answers: [] });
    pump(0.2);
    expect(answers.splice(0)).toEqual([UNKNOWN, UNKNOWN, UNKNOWN, UNKNOWN]);
    twice();
    expect(asked()).toEqual([DEED, DELF]);
    // The first ones' answers, late.
    reply(0, { rescode: 0, resdata: { n: 1 } });
    push({ cmd: 'delf', n: 1 });
    expect(answers).toEqual([]);
    reply(1, { rescode: 0, resdata: { n: 2 } });
    push({ cmd: 'delf', n: 2 });
    expect(answers.splice(0)).toEqual([2, 2]);
    // An answer that never comes does not take the place of the next one for good.
    command('delf');
    pump(30.1);
    command('delf');
    push({ cmd: 'delf', n: 3 });
    expect(answers).toEqual([UNKNOWN, 3]);
  });

  test('a listener tells an answer from what came unasked, and takes the refusals of whoever names no other', () => {
    const { gate, line, answers, command, push } = asking();
    const heard = vi.fn((_, { mine }) => Boolean(mine));
    gate.AddCallback('opreq', { OnWSMessage: heard });
    command('opreq');
    push({ cmd: 'opreq', n: 1 });
    push({ cmd: 'opreq', n: 2, mine: true });
    expect(answers).toEqual([2]);
    line().fail();
    gate.ask('opreq', KEYS.opreq);
    gate.update(0);
    expect(heard).toHaveBeenLastCalledWith('opreq', { cmd: 'opreq', rescode: NOT_SENT[0], resmsg: NOT_SENT[1] });
  });

  test('a scene that is gone takes its questions along', () => {
    const { gate, line, answers, reconnect, relay, asked } = asking();
    const scene = node('Scene');
    line().fail();
    relay(READ, scene.addComponent(Component));
    scene.destroy();
    gate.update(0);
    reconnect();
    expect({ asked: asked(), answers }).toEqual({ asked: [], answers: [] });
  });

  type World = ReturnType<typeof asking>;
  type Listening = Component & { OnWSMessage(): void };

  test.each<[string, (world: World, window: Listening) => unknown, (world: World) => unknown]>([
    [
      'a relayed answer',
      ({ gate }, window) => gate.sendWeb(DEED, window, window.OnWSMessage),
      ({ reply }) => reply(0, {}),
    ],
    [
      "a command's answer",
      ({ gate }, window) => gate.ask('delf', KEYS.delf, window, window.OnWSMessage),
      ({ push }) => push({ cmd: 'delf' }),
    ],
    ['a push', ({ gate }, window) => gate.AddCallback('delf', window), ({ push }) => push({ cmd: 'delf' })],
    [
      'a refusal',
      ({ gate }, window) => gate.AddCallback('delf', window),
      ({ gate, line }) => {
        line().fail();
        gate.ask('delf', KEYS.delf);
        gate.update(0);
      },
    ],
  ])('%s reaches its window, but not one that has gone', (_, listen, answer) => {
    const heard = [false, true].map((isGone) => {
      const world = asking();
      const window = Object.assign(node('Window').addComponent(Component), { OnWSMessage: vi.fn() });
      listen(world, window);
      if (isGone) window.node.destroy();
      answer(world);
      return window.OnWSMessage.mock.calls.length;
    });
    expect(heard).toEqual([1, 0]);
  });
});

describe('the relay', () => {
  test('each reply finds its own requester, once and in any order', () => {
    const { gate, reply } = confirmed();
    const replies: unknown[] = [];
    function keep(this: unknown[], _: null, answer: unknown) {
      this.push(answer);
    }
    gate.sendWeb('v2/a', replies, keep, Gate.WT_SSL, 'a');
    gate.sendWeb('v2/b', replies, keep);
    gate.sendWeb('v2/c', null, keep);
    for (const id of [1, 2, 0, 0, 99]) reply(id, `第${id}`, id);
    expect(replies).toEqual([
      { flag: 1, result: '第1', tag: '' },
      { flag: 0, result: '第0', tag: 'a' },
    ]);
  });

  test('the configuration is asked for until it has come, also on later lines, and a refusal is told once', () => {
    const { gate, lines, line, reply, pump, posted } = setUp();
    const asked = () =>
      line()
        .packets.splice(0)
        .filter(({ sub }) => sub === Gate.SUB_GG_GATE_WEB).length;
    gate.m_bGetConfig = true;
    gate.init();
    line().open();
    expect(asked()).toBe(1);
    line().fail();
    line().open();
    expect({ asked: asked(), lines: lines.length }).toEqual({ asked: 1, lines: 2 });
    reply(0, { rescode: 3, resmsg: '维护中' });
    pump(3);
    reply(1, { rescode: 3, resmsg: '维护中' });
    pump(3);
    expect({ asked: asked(), refused: posted(MSG_CONFIG_REFUSED), finished: posted(MSG_GET_CONFIG_FINISH) }).toEqual({
      asked: 2,
      refused: 1,
      finished: 0,
    });
    reply(2, { rescode: 0, resdata: [] });
    pump(20);
    expect({ asked: asked(), refused: posted(MSG_CONFIG_REFUSED), finished: posted(MSG_GET_CONFIG_FINISH) }).toEqual({
      asked: 0,
      refused: 1,
      finished: 1,
    });
  });

  test.each([
    ['', 4, ['获取配置数据失败4'], 1],
    ['<html>', 0, ['获取配置数据失败(parse)'], 1],
    [{ rescode: 3, resmsg: '维护中' }, 0, [], 0],
    [{ rescode: 0, mv: '9999' }, 0, ['解析配置信息时发生错误...'], 1],
    [{ rescode: 0, resdata: [], extrainfo: '{' }, 0, [], 1],
  ])('the configuration %j with flag %i changes nothing', (result, flag, texts, finished) => {
    const { gate, reply, boxes, posted } = confirmed();
    gate.HttpGetSQL();
    reply(0, result, flag);
    expect({ boxes: boxes(), finished: posted(MSG_GET_CONFIG_FINISH), mustUpdate: data.m_bMustUpdate }).toEqual({
      boxes: texts,
      finished,
      mustUpdate: false,
    });
  });

  test('a full configuration sets versions, games, fees and switches', () => {
    const { gate, reply } = confirmed();
    const hlist = [{ kindid: 106, exp: 3.05 }, { kindid: 110, exp: 3.5 }, { kindid: 298, exp: 1.12, exp2: 2 }, null];
    const extrainfo = JSON.stringify({ hlist, delroomlist: '311,999', bm: '500', face: 0 });
    gate.HttpGetSQL();
    reply(0, { rescode: 0, resdata: [], bv: 600, mv: '518', config: { lv: 3, av: '520' }, extrainfo });
    expect(data).toMatchObject({
      _str_release_server_version: '600',
      _str_loading_server_version: '3',
      _str_room_list: '298,106,107,315',
      m_bMustUpdate: true,
      m_bHasNewVersion: true,
      m_nBaseMul: 500,
      m_nShowUrlFace: 0,
    });
    const entries = [106, 110, 298].map((kind) => [data.m_MapHideList.find(kind), data.m_MapGameDiamondFee.find(kind)]);
    expect(entries).toEqual([
      [3.05, '05'],
      [3.5, null],
      [2, '12'],
    ]);
  });
});
