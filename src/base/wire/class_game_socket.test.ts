/*
 * Drives the packet socket and its fail-over through fake lines, which a test opens, answers or
 * breaks by hand. Time passes through a clock that the test sets and update calls that it makes,
 * so limits of many seconds are tested without waiting. The owner writes its reports down in
 * order, and that list shows what was told, how often, and what was rightly kept quiet. Fail-over
 * counts frames instead of seconds.
 */
import { afterEach, describe, expect, test } from 'vitest';
import { useFakeLines } from '../../../test/fixtures/fakeLines.ts';
import { setClock } from '../../engine/component.ts';
import type { PlatformKind } from '../../platform/index.ts';
import { class_game_socket, type SocketOwner } from './class_game_socket.ts';
import { FailOver } from './failOver.ts';
import { bodyOf } from './packetStream.ts';

/**
 * Values wrap at 256: a length of 4 gives 4, 35, 66, 97, and 2048 begins with 0, 31, 62.
 */
const bytes = (length: number) => Uint8Array.from({ length }, (_, i) => i * 31 + length);

function listener() {
  const heard: unknown[] = [];
  const bodies: number[][] = [];
  const owner: SocketOwner = {
    on_socket_connect: (code) => heard.push(`connect ${code}`),
    on_socket_receive(main, sub, data, size) {
      heard.push(`${main}/${sub}`);
      bodies.push([...bodyOf({ main, sub, data, size })]);
    },
    on_socket_close: () => heard.push('close'),
    on_socket_timeout: () => heard.push('timeout'),
  };
  return { owner, heard, bodies };
}

/** A connection whose first packet, and so its key, has gone out. */
function connected(kind?: PlatformKind) {
  const lines = useFakeLines(kind);
  const { owner, heard, bodies } = listener();
  const socket = new class_game_socket();
  socket.set_socket_callback(owner);
  socket.connect('host/', 9002);
  // Nothing can be sent before the line opens, and the refusal must not use up the first packet,
  // which carries the key.
  expect(socket.send_data(9, 9)).toBe(false);
  lines[0].open();
  socket.send_data2(1, 2, Uint8Array.of(0, 0, 0, 0));
  heard.length = 0;
  return { socket, line: lines[0], lines, owner, heard, bodies };
}

afterEach(() => setClock(Date.now));

describe('sending', () => {
  test('only the first packet carries the key, and the same body never looks the same twice', () => {
    const { socket, line } = connected();
    socket.send_data2(1, 2, Uint8Array.of(0, 0, 0, 0));
    socket.send_data2(1, 2, Uint8Array.of(0, 0, 0, 0));
    const heads = line.bytes.map((packet) => [packet.length, ...packet.subarray(0, 4)]);
    // A body of 4 makes a packet of 12, with 4 bytes of head and 4 of command numbers before it.
    // The first packet has 4 more for the key. The head is the length, low byte first, then the
    // check code and the version, 68.
    expect(heads).toEqual([16, 12, 12].map((length) => [length, length, 0, 253, 68]));
    expect([...line.bytes[1].subarray(4)]).not.toEqual([1, 0, 2, 0, 0, 0, 0, 0]);
    expect([...line.bytes[1]]).not.toEqual([...line.bytes[2]]);
  });

  test('bodies of every length survive both ways, and one too long disturbs nothing', () => {
    const { socket, line, bodies } = connected();
    const sent = [0, 1, 2, 3, 4, 5, 255, 2047, 2048].map((length) => [...bytes(length)]);
    for (const body of sent) {
      // 2048 is the longest body. One byte more is refused before each good body, and must leave
      // both ends in step for the packet after it.
      expect(socket.send_data2(3, 4, bytes(2049))).toBe(false);
      expect(socket.send_data2(3, 4, Uint8Array.from(body))).toBe(true);
      line.answer(3, 4, Uint8Array.from(body));
    }
    expect(line.packets.slice(1).map((packet) => [...bodyOf(packet)])).toEqual(sent);
    expect(bodies).toEqual(sent);
  });
});

describe('receiving', () => {
  test.each([1, 7, 3000, 50_000, 200_000])('chunks of %i bytes give the same packets', (chunk) => {
    const { line, bodies } = connected();
    const sent = Array.from({ length: 60 }, (_, i) => [...bytes(2048 - i * 9)]);
    // The 60 bodies shrink from 2048 to 1517 bytes, over 100,000 in all. Chunks of 1 and 7 split
    // even the 8 bytes before a body, and 200,000 brings everything at once.
    const stream = Buffer.concat(sent.map((body) => line.pack(5, 6, Uint8Array.from(body))));
    for (let at = 0; at < stream.length; at += chunk) line.deliver(stream.subarray(at, at + chunk));
    expect(bodies.map(String)).toEqual(sent.map(String));
  });

  test('a close inside a report ends the chunk, and the old transport cannot touch the next connection', () => {
    const { socket, line, lines, owner, heard } = connected();
    // The close comes while 2/2 still waits in the same chunk, and that packet must then go
    // unheard.
    socket.set_socket_callback({ on_socket_receive: () => heard.push('first') && socket.socket_close() });
    line.deliver(line.pack(1, 1), line.pack(2, 2));
    socket.set_socket_callback(owner);
    socket.connect('host/', 9002);
    lines[1].open();
    line.fail();
    socket.send_data(7, 7);
    expect(heard).toEqual(['first', 'connect 0']);
    expect(lines[1].packets).toMatchObject([{ main: 7, sub: 7 }]);
  });

  test('a heartbeat is echoed', () => {
    const { line } = connected();
    line.answer(0, 1, bytes(4));
    line.answer(0, 1, bytes(8));
    // The heartbeat with a body of 8 bytes is echoed as it came; the one with 4 gets no reply.
    expect(line.packets.slice(1).map((packet) => [packet.main, ...bodyOf(packet)])).toEqual([[0, ...bytes(8)]]);
  });
});

describe('the end of a line', () => {
  type Visit = ReturnType<typeof connected>;
  // A good packet, the four bytes of a bad head, another good packet and a long tail. What
  // precedes the fault is reported, but 2/2 must not be.
  const head =
    (...of: number[]) =>
    ({ line }: Visit) =>
      line.deliver(line.pack(1, 1), Uint8Array.from(of), line.pack(2, 2), new Uint8Array(100_000));

  // The least length is 8, for head and commands without a body, and the greatest is 2056, for a
  // body of 2048. So 7 is one too few, and 9 + 8 × 256 = 2057 is one too many.
  test.each<[string, (visit: Visit) => void, string[]]>([
    ['a close of the other side', ({ line }) => line.fail(), ['close']],
    ['another version', head(8, 0, 0, 67), ['1/1', 'close']],
    ['a length of nothing', head(0, 0, 0, 68), ['1/1', 'close']],
    ['a length under the head', head(7, 0, 0, 68), ['1/1', 'close']],
    ['a length over the limit', head(9, 8, 0, 68), ['1/1', 'close']],
    [
      'a wrong check code',
      ({ line }) => {
        const packet = line.pack(1, 1, bytes(5));
        packet[2] ^= 1;
        line.deliver(packet, line.pack(2, 2));
      },
      ['close'],
    ],
    ['a fault that the owner finds', ({ socket }) => socket.socket_fail(), ['close']],
    ['a close of our own', ({ socket }) => socket.socket_close(), []],
  ])('%s is told once, and the socket is free for the next connection', (_, end, reports) => {
    const visit = connected();
    const { socket, lines, line, owner, heard } = visit;
    const { on_socket_close: told } = owner;
    // Connects again from inside the report, so the socket must have let go of the old line before
    // it tells its owner.
    owner.on_socket_close = (code) => {
      told?.(code);
      socket.set_socket_callback(owner);
      socket.connect('host/', 9002);
    };
    end(visit);
    line.answer(3, 3);
    line.fail();
    expect({ heard, isConnected: socket.get_connect_status() }).toEqual({ heard: reports, isConnected: false });
    // A close of our own is not reported, so no second connection was begun and there is no
    // lines[1].
    if (!reports.length) return;
    lines[1].open();
    socket.socket_fail();
    expect(heard).toEqual([...reports, 'connect 0', 'close']);
  });

  /** A second of frames, beginning so many seconds after the start of the visit. */
  function looksAt(socket: Visit['socket'], seconds: number) {
    setClock(() => (5000 + seconds) * 1000);
    for (let i = 0; i < 60; i++) socket.update();
  }

  test.each([
    ['web', 20],
    ['minigame', 10],
  ] as const)('on %s a heartbeat is missed after %i seconds', (kind, limit) => {
    const { socket, line, heard } = connected(kind);
    looksAt(socket, 0);
    line.answer(0, 1, bytes(8));
    // At the limit itself the heartbeat is still in time. A second later it is overdue, but the
    // first look that finds this does not end the line; a later one does. On the web that makes
    // 20, 21 and 22 seconds.
    for (let i = 0; i < 3; i++) looksAt(socket, limit);
    looksAt(socket, limit + 1);
    expect(heard).toEqual([]);
    for (let i = 0; i < 3; i++) looksAt(socket, limit + 2);
    expect({ heard, isClosed: line.isClosed }).toEqual({ heard: ['timeout'], isClosed: true });
  });

  const move = ({ socket }: Visit) => socket.send_move(200, 1);
  const answer = ({ line }: Visit) => line.answer(200, 1);

  // With looks every second, a silent line is overdue at 21 and ends at 22. A move sent at 5 and
  // left unanswered brings the end forward to 12. The late move may still wait from 12 to 15,
  // although the last heartbeat is then more than 10 seconds old.
  test.each<[string, number, Record<number, (visit: Visit) => void>]>([
    ['no move', 22, {}],
    ['a move that was answered', 22, { 5: move, 6: answer }],
    ['a late move that was answered slowly', 22, { 12: move, 15: answer }],
    ['a move that was not answered', 12, { 5: move }],
  ])('after the last heartbeat and %s a line ends within %i seconds', (_, end, events) => {
    const visit = connected();
    let seconds = 0;
    looksAt(visit.socket, seconds);
    visit.line.answer(0, 1, bytes(8));
    while (visit.socket.get_connect_status()) {
      looksAt(visit.socket, ++seconds);
      events[seconds]?.(visit);
    }
    expect(seconds).toBe(end);
  });

  test('heartbeats that came while the page slept are still heard', () => {
    const { socket, line, heard } = connected();
    looksAt(socket, 0);
    line.answer(0, 1, bytes(8));
    socket.send_move(200, 1);
    // The first look after the sleep finds the line long overdue and must still hold back, since
    // heartbeats may be waiting to be delivered. The one that follows keeps the line, though the
    // move was never answered.
    looksAt(socket, 300);
    line.answer(0, 1, bytes(8));
    looksAt(socket, 301);
    looksAt(socket, 302);
    expect(heard).toEqual([]);
  });

  test.each<[string, (visit: Visit) => void, string[]]>([
    ['nothing', () => {}, ['timeout']],
    ['only something else', ({ line }) => line.answer(7, 7), ['7/7', 'timeout']],
    ['its answer', ({ socket }) => socket.answered(), []],
  ])('the question that opens the line, and %s within 10 seconds', (_, come, reports) => {
    const visit = connected();
    const { socket, line, heard } = visit;
    looksAt(socket, 0);
    socket.send_opening(1, 3);
    // Neither a heartbeat nor 7/7 counts as the answer. On the web a heartbeat is good for 20
    // seconds, so a timeout by 12 comes from the question's own limit.
    line.answer(0, 1, bytes(8));
    come(visit);
    for (const seconds of [10, 11, 12]) looksAt(socket, seconds);
    expect(heard).toEqual(reports);
  });

  test('a call that nobody answers ends like that too', () => {
    const { socket, owner, heard } = connected();
    looksAt(socket, 0);
    socket.socket_close();
    socket.set_socket_callback(owner);
    socket.connect('host/', 9002);
    for (const seconds of [10, 11, 12]) looksAt(socket, seconds);
    expect({ heard, isConnecting: socket.isConnecting }).toEqual({ heard: ['timeout'], isConnecting: false });
  });
});

describe('fail-over', () => {
  function started() {
    const lines = useFakeLines();
    const { owner, heard } = listener();
    const link = new FailOver(owner, 60);
    link.start(['a/', 'b/', 'c/'], 9003);
    const pump = (frames: number) => Array.from({ length: frames }, () => link.update());
    return { lines, heard, link, pump };
  }

  test('the owner hears only the last refusal', () => {
    const { lines, heard } = started();
    // A code other than 0 is a refusal, and the next address is dialled at once, so its line
    // exists when the loop reaches it.
    for (const code of [1, 2, 3]) lines[code - 1].open(code);
    expect(lines.map(({ address }) => address)).toEqual(['ws://a/aux', 'ws://b/aux', 'ws://c/aux']);
    expect(heard).toEqual(['connect 3']);
  });

  test('a silent address is given up and never heard again, but the last may answer late', () => {
    const { lines, heard, pump } = started();
    // Each address but the last has 60 frames: 59 leave one line, the 60th opens the second, and
    // 60 more the third. Then no address is left, so 600 frames change nothing.
    const attempts = [59, 1, 60, 600].map((frames) => pump(frames) && lines.length);
    expect(attempts).toEqual([1, 2, 3, 3]);
    lines[0].open();
    lines[1].fail();
    lines[2].open();
    expect({ heard, isClosed: lines.map(({ isClosed }) => isClosed) }).toEqual({
      heard: ['connect 0'],
      isClosed: [true, true, false],
    });
  });

  test('an attempt that was answered or closed by its owner leads to no other', () => {
    for (const end of ['answer', 'close']) {
      const { lines, link, pump } = started();
      if (end === 'answer') lines[0].open();
      else link.socket.socket_close();
      // More than three times the 60 frames of one address, so a further attempt would show.
      pump(200);
      expect(lines).toHaveLength(1);
    }
  });
});
