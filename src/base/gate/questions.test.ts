/*
 * Checks that a question asked over the gate ends with the right answer, by both roads: relayed
 * web requests, whose replies carry an id, and commands, whose answers are matched by kind and
 * order. `asking` opens a gate and collects the answers, and `readingCards` builds on it with
 * scenes that ask and may go. A test asks, breaks the line or lets time pass, and then compares
 * what travelled with what was answered. Failures are told in a frame, hence the many calls of
 * `update(0)`, which run one without moving time.
 */
import { expect, test, vi } from 'vitest';
import { LOGIN, USER_DATA, useOpenGate } from '../../../test/fixtures/fakeGate.ts';
import { Component, node } from '../../engine/index.ts';
import { decodeBody } from '../codec/index.ts';
import * as Gate from '../messages/CMD_Gate.ts';
import type { JsonObject } from '../text/json.ts';
import { commandText } from './commands.ts';
import { readWebReply } from './webReply.ts';

/**
 * The manner of a relayed request follows from its address: the first only reads, and the second
 * acts.
 */
const READ = 'v2/game/notice?a=1';
const DEED = 'v2/shipfund/buyFund?a=1';
/**
 * Code and words have to match those in `questions.ts`.
 */
const NOT_SENT = [-10_001, '网络未连接，操作没有提交，请稍后再试'];
const UNKNOWN = [-10_002, '没有收到答复，结果未知，请先查看是否已经成功'];
const KEYS = {
  flist: {},
  delf: { userid: 8 },
  fchat: { userid: 8, msg: 'hi' },
  opreq: { userid: 8, opcode: 1 },
};
/**
 * The exact texts that travel, for comparison with what `asked` gives.
 */
const [FLIST, DELF, FCHAT] = (['flist', 'delf', 'fchat'] as const).map((cmd) => commandText(cmd, KEYS[cmd]));

/** A player who asks by both roads, and the answers in the order in which they come. */
function asking() {
  const world = useOpenGate();
  const { gate, line } = world;
  const answers: unknown[] = [];
  // The last step runs a frame, in which the questions that waited go out.
  const reconnect = () => {
    line().open();
    world.act(Gate.AT_CONNECT);
    world.push(USER_DATA);
    gate.update(0);
  };
  // The default asker is an object and not null, because a reply without a target is dropped.
  const relay = (url: string, asker: object = {}) =>
    gate.sendWeb(url, asker, (_, reply) => {
      const words = readWebReply(reply, { relay: 'relay', parse: 'parse', shape: 'shape' });
      answers.push(words.fault ? [words.code, words.text] : words.data.n);
    });
  const command = (cmd: keyof typeof KEYS) =>
    gate.ask(cmd, KEYS[cmd], {}, ({ rescode, resmsg, n }: JsonObject) => answers.push(rescode ? [rescode, resmsg] : n));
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
  // Nothing fails within the call itself, whose caller may not have shown its overlay yet.
  expect(answers).toEqual([]);
  gate.update(0);
  expect(answers.splice(0)).toEqual([NOT_SENT, NOT_SENT, NOT_SENT]);
  reconnect();
  expect(asked()).toEqual([READ, FLIST]);
  // The question kept its id while it waited: it was the first one relayed, so 0.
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
  // Both had gone out before the line broke, so they may have been done, and `NOT_SENT` would be
  // wrong.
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
  // The deeds go out once each for two requests, but the chat goes out twice.
  expect(asked()).toEqual([DEED, DELF, FCHAT, FCHAT]);
  pump(8.9);
  twice();
  expect({ asked: asked(), answers }).toEqual({ asked: [], answers: [] });
  pump(0.2);
  // At 9.1 s the patience of 9 s is over. The deeds were asked three times each but have one open
  // question each, and the chat has two, which makes four answers.
  expect(answers.splice(0)).toEqual([UNKNOWN, UNKNOWN, UNKNOWN, UNKNOWN]);
  // The old entries have lost their questions, so the same texts count as new and go out.
  twice();
  expect(asked()).toEqual([DEED, DELF]);
  // The first ones' answers, late.
  reply(0, { rescode: 0, resdata: { n: 1 } });
  // It carries no id and goes to the oldest entry, which is spent but still holds its place.
  // Without that place it would be taken for the second deed's answer.
  push({ cmd: 'delf', n: 1 });
  expect(answers).toEqual([]);
  reply(1, { rescode: 0, resdata: { n: 2 } });
  push({ cmd: 'delf', n: 2 });
  expect(answers.splice(0)).toEqual([2, 2]);
  // An answer that never comes does not take the place of the next one for good.
  command('delf');
  // The failure is told after 9 s, and after 30 s the place is given up, so the next answer
  // reaches the new question.
  pump(30.1);
  command('delf');
  push({ cmd: 'delf', n: 3 });
  expect(answers).toEqual([UNKNOWN, 3]);
});

test('a listener tells an answer from what came unasked, and takes the refusals of whoever names no other', () => {
  const { gate, line, answers, command, push } = asking();
  // Returning false for the first push leaves the question waiting; true for the second lets it be
  // answered.
  const heard = vi.fn((_, { mine }) => Boolean(mine));
  gate.AddCallback('opreq', { OnWSMessage: heard });
  command('opreq');
  push({ cmd: 'opreq', n: 1 });
  push({ cmd: 'opreq', n: 2, mine: true });
  expect(answers).toEqual([2]);
  line().fail();
  // No asker is named, so the refusal goes to the listener for this command.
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
  // A question that only reads is dropped without an answer, not even one of the client's own.
  expect({ asked: asked(), answers }).toEqual({ asked: [], answers: [] });
});

type World = ReturnType<typeof asking>;

/** A player who opens the cards of others. Each answer brings the number of whose card it is. */
function readingCards() {
  const world = asking();
  const { gate, line, act, push, asked } = world;
  const shown: unknown[] = [];
  const open = (userid: number) => {
    const scene = node('Scene');
    // Each entry pairs the card asked for with the one that came, so an answer given to the wrong
    // question would show as [2, 1].
    gate.ask('finfo', { userid }, scene.addComponent(Component), ({ n }: JsonObject) => shown.push([userid, n]));
    return scene;
  };
  return {
    ...world,
    shown,
    open,
    openAndGo(userid: number) {
      open(userid).destroy();
      // A frame passes, so that the gate can notice that the scene is gone.
      gate.update(0);
    },
    /** Until the gate has confirmed the log-on, before its next frame. */
    renew() {
      line().fail();
      line().open();
      act(Gate.AT_CONNECT);
      push(USER_DATA);
    },
    answerAll: () => {
      for (const text of asked()) push({ cmd: 'finfo', n: JSON.parse(text).userid });
    },
  };
}

// Each row gives what the player does and which cards appear. In the third, card 1 is asked again
// after 9.1 s, so 1, 1 and 2 travel: the first answer is shown, the second falls to an empty place
// kept for it, and the third reaches card 2. In the fourth, the repeat at 12 s starts the 30 s
// anew, so both places still hold at 31 s.
test.each<[string, (player: ReturnType<typeof readingCards>) => void, unknown[]]>([
  ['whose scene is gone', ({ openAndGo, open }) => [openAndGo(1), open(2)], [[2, 2]]],
  [
    'that is asked by the next scene too',
    ({ openAndGo, open }) => [openAndGo(1), open(2), open(1)],
    [
      [1, 1],
      [2, 2],
    ],
  ],
  [
    'that is repeated because it is late',
    ({ open, pump }) => [open(1), pump(9.1), open(1), open(2)],
    [
      [1, 1],
      [2, 2],
    ],
  ],
  [
    'that is repeated, and answered late both times,',
    ({ open, pump }) => [open(1), pump(12), open(1), pump(19), open(2)],
    [
      [1, 1],
      [2, 2],
    ],
  ],
  [
    'that is repeated behind it, when its own answer never comes any more,',
    ({ open, asked, pump }) => [open(1), asked(), pump(30.1), open(2), open(1)],
    [
      [2, 2],
      [1, 1],
    ],
  ],
  [
    'that is repeated over a new line',
    ({ open, renew, gate }) => [open(1), renew(), open(2), gate.update(0)],
    [
      [2, 2],
      [1, 1],
    ],
  ],
  ['whose scene and line are gone', ({ openAndGo, open, renew }) => [openAndGo(1), renew(), open(2)], [[2, 2]]],
])('the answer to a question %s is not taken for the next one of its kind', (_, ask, cards) => {
  const player = readingCards();
  ask(player);
  player.answerAll();
  expect(player.shown).toEqual(cards);
});

test.each(['open', 'openAndGo'] as const)('an answer that never comes keeps its place for 30 s (%s)', (manner) => {
  const { [manner]: ask, asked, pump, open, answerAll, shown } = readingCards();
  ask(1);
  // Takes the text off the line, so that `answerAll` will not answer it.
  asked();
  pump(30.1);
  open(2);
  answerAll();
  expect(shown).toEqual([[2, 2]]);
});

type Listening = Component & { OnWSMessage(): void };

// Each row tells how the window comes to listen, and then what makes the answer arrive.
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
  // Both runs have a world of their own. The one with a living window proves that the answer does
  // arrive, without which the zero would mean nothing.
  const heard = [false, true].map((isGone) => {
    const world = asking();
    const window = Object.assign(node('Window').addComponent(Component), { OnWSMessage: vi.fn() });
    listen(world, window);
    // The window goes after it has begun to listen and before the answer comes.
    if (isGone) window.node.destroy();
    answer(world);
    return window.OnWSMessage.mock.calls.length;
  });
  expect(heard).toEqual([1, 0]);
});
