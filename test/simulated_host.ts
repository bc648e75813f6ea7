/** A simulated device for one test, beside a small server that serves files, keeps uploads and echoes sockets. */
import { once } from 'node:events';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { buffer } from 'node:stream/consumers';
import { onTestFinished } from 'vitest';
import { WebSocket, WebSocketServer } from 'ws';
import { usePlatform, WebPlatform } from '../src/platform/index.ts';
import { Device } from '../src/platform/simulated/index.ts';

interface Received {
  method?: string;
  path: string;
  /** The body, with its content type. */
  body: Response;
}

export async function useDevice() {
  /** What each path answers. A path that is not here is not found, and "/silent" never answers. */
  const pages = new Map<string, string | Uint8Array>();
  const received: Received[] = [];
  const server = createServer(async (request, response) => {
    const { method, url: path = '', headers } = request;
    const body = new Response(await buffer(request), { headers: { 'content-type': headers['content-type'] ?? '' } });
    received.push({ method, path, body });
    response.statusCode = pages.has(path) ? 200 : 404;
    if (path !== '/silent') response.end(pages.get(path));
  });
  const sockets = new WebSocketServer({ server });
  sockets.on('connection', (socket, { url }) => {
    socket.send('a text frame');
    socket.send(Buffer.from(url ?? ''));
    socket.on('message', (bytes) => socket.send(bytes));
  });
  await once(server.listen(0, '127.0.0.1'), 'listening');

  const host = `127.0.0.1:${(server.address() as AddressInfo).port}`;
  const device = new Device({ pageAddress: `http://${host}/` });
  const dropSockets = () => {
    for (const socket of sockets.clients) socket.terminate();
  };
  const stopServer = () => {
    dropSockets();
    server.close().closeAllConnections();
  };
  Object.assign(globalThis, { WebSocket });
  usePlatform(new WebPlatform({ pageAddress: device.pageAddress }));
  onTestFinished(() => {
    device.stopApplication();
    usePlatform(new WebPlatform());
    stopServer();
  });
  return { device, host, pages, received, dropSockets, stopServer };
}

/** A callback record, and the arguments of its first call. It rejects when not called on its target. */
export function awaited() {
  const ptr = { name: 'the caller' };
  let fun: (...args: unknown[]) => void = () => {};
  const answer = new Promise<unknown[]>((resolve, reject) => {
    fun = function (this: unknown, ...args) {
      if (this === ptr) resolve(args);
      else reject(new Error('called on another target'));
    };
  });
  return { ptr, fun, answer };
}

/** Makes a request with a fresh callback record, and gives the arguments of its answer. */
export function answerTo(request: (record: ReturnType<typeof awaited>) => void) {
  const record = awaited();
  request(record);
  return record.answer;
}
