/** Runs all the local servers on one HTTP server, and tells them apart by path. */
import type { IncomingMessage, Server, ServerResponse } from 'node:http';
import type { Duplex } from 'node:stream';
import { type WebSocket, WebSocketServer } from 'ws';
import { type Accept, Channel } from '../channel.ts';
import { allServices } from '../services/index.ts';
import { createWorld, type Options, WAYS_TO_OPEN, type World } from '../world.ts';
import { answerDirect } from './direct.ts';
import { socketServers } from './servers.ts';

const MAX_MESSAGE = 65_536;

/**
 * Any web page that a developer visits can reach this machine, and its browser says where it comes from. Node and
 * native hosts say nothing.
 */
const isForeign = ({ headers: { origin, host } }: IncomingMessage) =>
  origin !== undefined && origin.replace(/^https?:\/\//, '') !== host;

function open(socket: WebSocket, accept: Accept, { clock, report, travel }: World) {
  const line = {
    send: (bytes: Uint8Array) => travel(() => socket.send(bytes)),
    close: () => travel(() => socket.close()),
  };
  const channel = new Channel(line, clock, report);
  // Unheard, one broken frame would end the whole process.
  socket.on('error', () => socket.terminate());
  socket.on('close', () => travel(() => channel.close()));
  socket.on('message', (bytes: Buffer, isBinary) => isBinary && travel(() => channel.receive(bytes)));
  accept(channel);
}

export function serve(http: Server, options?: Options) {
  const world = createWorld(options);
  const services = allServices(world);
  const servers = socketServers(world, services);
  const sockets = new WebSocketServer({ noServer: true, maxPayload: MAX_MESSAGE });
  const opening = new Set<Duplex>();

  function upgrade(request: IncomingMessage, socket: Duplex, head: Buffer) {
    // Node no longer watches a socket that asks for an upgrade: unheard, its reset would end the process.
    socket.on('error', () => socket.destroy());
    const isVites = http.listenerCount('upgrade') > 1 && request.headers['sec-websocket-protocol']?.startsWith('vite-');
    if (isVites) return;
    const accept = servers.get(request.url?.slice(1).split('?')[0] ?? '');
    if (!accept || isForeign(request)) return socket.destroy();
    opening.add(socket);
    world.travel(() => {
      opening.delete(socket);
      sockets.handleUpgrade(request, socket, head, (client) => open(client, accept, world));
    }, WAYS_TO_OPEN);
  }
  http.on('upgrade', upgrade);

  return {
    world,
    /** Answers a direct request, or leaves it to `next`. */
    request(request: IncomingMessage, response: ServerResponse, next: () => void) {
      if (request.method !== 'GET' && isForeign(request)) return void response.writeHead(403).end();
      answerDirect(services.direct, request, response, next).catch((error) => {
        world.report(error);
        response.destroy();
      });
    },
    /** Cuts every line without a word, as a crash would. */
    stop() {
      http.off('upgrade', upgrade);
      world.clock.stop();
      for (const client of sockets.clients) client.terminate();
      for (const socket of opening) socket.destroy();
      world.accounts.close();
    },
  };
}
