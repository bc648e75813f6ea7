/** The local servers in plain Node, without a page: for tests and measurements. */
import { once } from 'node:events';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { filesInMemory } from '../files.ts';
import type { Options } from '../world.ts';
import { serve } from './serve.ts';

/** Listens on a free port of 127.0.0.1. Accounts and uploads outlive a `stop`, all else does not. */
export async function startLocalServer(given: Options = {}) {
  const options = { files: filesInMemory(), ...given };
  const http = createServer((request, response) =>
    servers.request(request, response, () => response.writeHead(404).end()),
  );
  let servers = serve(http, options);
  await once(http.listen(0, '127.0.0.1'), 'listening');
  const { port } = http.address() as AddressInfo;

  return {
    port,
    host: `127.0.0.1:${port}`,
    /** A new one after each `start`. */
    get world() {
      return servers.world;
    },
    async stop() {
      if (!http.listening) return;
      const closed = once(http.close(), 'close');
      servers.stop();
      http.closeAllConnections();
      await closed;
    },
    /** After a `stop`: comes back on the same port. */
    async start() {
      servers = serve(http, options);
      await once(http.listen(port, '127.0.0.1'), 'listening');
    },
  };
}

export type LocalServer = Awaited<ReturnType<typeof startLocalServer>>;
