/** Packets from the client's socket to the server's channel and back, against the bare codec and the bare socket. */
import { once } from 'node:events';
import type { AddressInfo } from 'node:net';
import { setFlagsFromString } from 'node:v8';
import { runInNewContext } from 'node:vm';
import { WebSocket, WebSocketServer } from 'ws';
import { Channel, type Line, on } from '../localserver/channel.ts';
import { Clock } from '../localserver/clock.ts';
import { decode, decodeBody, encode } from '../src/base/codec/index.ts';
import { tagGameServer } from '../src/base/messages/def/GlobalDef.ts';
import { class_game_socket } from '../src/base/wire/class_game_socket.ts';
import { usePlatform, WebPlatform } from '../src/platform/index.ts';
import type { Figure } from './figure.ts';

/**
 * Sent in each of the seven rounds that `rate` times.
 */
const TRIPS = 10_000;
const message = new tagGameServer({ wKindID: 106, wServerID: 2, dwOnLineCount: 312, szServerName: 'a room' });

/** Sends the message, and calls `back` with each answer. */
type Road = (back: (answer: tagGameServer) => void) => Promise<() => void> | (() => void);

/** Packets a second, both directions counted. The best round, for other work on the machine only ever adds time. */
async function rate(road: Road) {
  // Shared by the answer callback and every round. A round sets both anew, the callback counts
  // `waiting` down, and the last answer resolves the round's promise through `finish`.
  let waiting = 0;
  let finish = () => {};
  const send = await road(({ dwOnLineCount }) => {
    if (dwOnLineCount !== message.dwOnLineCount) throw new Error('The message came back changed');
    if (--waiting === 0) finish();
  });
  let best = Infinity;
  for (let round = 0; round < 7; round += 1) {
    const start = performance.now();
    await new Promise<void>((resolve) => {
      // Both are set before the first send because the bare codec answers inside `send()` itself.
      // Set after the loop, the count would miss those answers and the round would not end.
      [waiting, finish] = [TRIPS, resolve];
      for (let i = 0; i < TRIPS; i += 1) send();
    });
    best = Math.min(best, performance.now() - start);
  }
  // A trip is two packets and `best` is in milliseconds: a best round of 50 ms gives 2 × 10,000 ×
  // 1000 / 50 = 400,000 packets a second.
  return (2 * TRIPS * 1000) / best;
}

/**
 * Builds a server channel whose one route sends the decoded request back under the same pair of
 * commands, so the client can compare the answer with what it sent.
 */
function echoChannel(line: Line) {
  const channel = new Channel(line, new Clock(0, console.error), console.error);
  channel.route(1, { 1: on(tagGameServer, (request) => channel.send(1, 1, request)) });
  return channel;
}

/** The client's socket, over whatever the platform gives it. */
const client =
  (host: string): Road =>
  (back) =>
    new Promise((resolve) => {
      const socket = new class_game_socket();
      // The callbacks go in before `connect`, and the promise resolves only on connection, so
      // `rate` starts its clock with the line already open.
      socket.set_socket_callback({
        on_socket_connect: () => resolve(() => socket.send_data2(1, 1, message)),
        on_socket_receive: (_main, _sub, data, size) => back(decodeBody(tagGameServer, data, size)),
      });
      socket.connect(`${host}/`, 1);
    });

/**
 * Two encodings and two decodings, one pair for each direction, to match the work of an echo. It
 * has no line and no framing, and it answers synchronously.
 */
const bareCodec: Road = (back) => () => back(decode(tagGameServer, encode(decode(tagGameServer, encode(message)))));

function inMemory() {
  const platform = new WebPlatform();
  // Joins the two ends without a network: what the client sends goes straight into the channel's
  // `receive`, and what the channel sends comes back as a message event.
  platform.openSocket = (_, events) => {
    const channel = echoChannel({ send: (bytes) => events.message(bytes.buffer as ArrayBuffer), close() {} });
    // The open event waits for a microtask, so that the caller of `openSocket` already holds the
    // returned socket when it hears of the connection.
    queueMicrotask(() => events.open(0));
    return { send: (bytes) => channel.receive(bytes), close() {} };
  };
  usePlatform(platform);
  return rate(client('memory'));
}

async function overSockets() {
  // Port 0 lets the system choose a free port, which can be read only after the listening event.
  const server = new WebSocketServer({ host: '127.0.0.1', port: 0 });
  await once(server, 'listening');
  const host = `127.0.0.1:${(server.address() as AddressInfo).port}`;
  server.on('connection', (socket, { url }) => {
    const channel = echoChannel(socket);
    const bare = (bytes: Buffer) => socket.send(encode(decode(tagGameServer, bytes)));
    // The address picks the road: `/bare` gets the codec alone, while the client, which connects
    // to `/`, gets a whole channel.
    socket.on('message', url === '/bare' ? bare : (bytes: Buffer) => channel.receive(bytes));
  });
  // The global class and the new platform must be in place before the client connects; the
  // platform set here also takes over from the in-memory one.
  Object.assign(globalThis, { WebSocket });
  usePlatform(new WebPlatform());
  const ours = await rate(client(host));
  const bare = await rate(async (back) => {
    const socket = new WebSocket(`ws://${host}/bare`).on('message', (bytes: Buffer) =>
      back(decode(tagGameServer, bytes)),
    );
    await once(socket, 'open');
    return () => socket.send(encode(message));
  });
  // Connections still open would keep the process alive, so they are cut before the server closes.
  for (const socket of server.clients) socket.terminate();
  server.close();
  return [ours, bare];
}

/** Kilobytes that stay in use after 640 MB of nonsense, fed to one client socket and to 10,000 server channels. */
function keptAfterNonsense() {
  // The flag affects contexts created after it is set, so `gc` is fetched from a new one.
  setFlagsFromString('--expose-gc');
  const collect = runInNewContext('gc');
  // Array buffers are added because their bytes lie outside the JavaScript heap.
  const inUse = () => {
    for (let i = 0; i < 3; i += 1) collect();
    const { heapUsed, arrayBuffers } = process.memoryUsage();
    return (heapUsed + arrayBuffers) / 1000;
  };
  // The array keeps the low eight bits of each value: index 20 gives 400 >> 3 = 50, and index 50
  // gives 312, stored as 56.
  const nonsense = Uint8Array.from({ length: 64_000 }, (_, i) => (i * i) >> 3);
  const socket = new class_game_socket();
  const before = inUse();
  for (let i = 0; i < 10_000; i += 1) {
    socket.on_socket_receive(nonsense);
    echoChannel({ send() {}, close() {} }).receive(nonsense);
  }
  // Taken before the socket is closed, so that whatever it still holds on to is counted.
  const kept = inUse() - before;
  socket.socket_close();
  return Math.max(0, kept);
}

/**
 * The value is how many times slower the full road is: 400,000 packets bare against 200,000 framed
 * gives 2. Higher is worse, so the limit is an upper bound.
 */
function ratio(name: string, ours: number, bare: number, limit: number): Figure {
  const detail = `${Math.round(ours / 1000)},000 packets/s, bare ${Math.round(bare / 1000)},000`;
  return { name, value: bare / ours, unit: '×', limit, detail };
}

export async function measure(): Promise<Figure[]> {
  // The awaits run in order, so neither measurement takes processor time from the other.
  const [framed, codec] = [await inMemory(), await rate(bareCodec)];
  const [wired, socket] = await overSockets();
  return [
    ratio('64-byte packets in memory, against the codec', framed, codec, 4),
    ratio('over a socket, against codec and socket', wired, socket, 2),
    { name: 'memory kept after 640 MB of nonsense', value: keptAfterNonsense(), unit: 'kB', limit: 500 },
  ];
}
