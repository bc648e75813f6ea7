/** Runs the local servers on the page's port, in development and in preview. */
import { randomUUID } from 'node:crypto';
import type { Server } from 'node:http';
import { pathToFileURL } from 'node:url';
import type { Plugin, PreviewServer, ResolvedConfig, ViteDevServer } from 'vite';
import { bundle } from '../../tools/bundle.ts';

// Loaded through Vite, never imported: the client's modules that it shares read `import.meta.env`.
const ENTRY = './localserver/run/hosted.ts';
type Hosted = typeof import('./hosted.ts');

/** For previews in many processes: those that this one starts will use its bundle. Gives the function to discard it. */
export async function shareServers(mode: string) {
  const { file, discard } = await bundle(ENTRY, { mode });
  process.env.LOCAL_BUNDLE = file;
  return discard;
}

async function loadBundled({ mode, envDir }: ResolvedConfig): Promise<Hosted> {
  const shared = process.env.LOCAL_BUNDLE;
  // Under a name of its own, so that servers that start anew remember nothing.
  if (shared) return import(`${pathToFileURL(shared).href}?${randomUUID()}`);
  const { file, discard } = await bundle(ENTRY, { mode, envDir });
  return import(pathToFileURL(file).href).finally(discard);
}

export function localServer(): Plugin {
  let servers: ReturnType<Hosted['host']> | undefined;

  function run(vite: ViteDevServer | PreviewServer, { host }: Hosted) {
    servers?.stop();
    servers = host(vite.httpServer as Server, vite.config.mode);
  }

  function attach(vite: ViteDevServer | PreviewServer, hosted: Hosted) {
    run(vite, hosted);
    // Windows keeps some ports for itself, and Vite goes on to the next one only from a port that is in use. Those
    // below 1024 may all be closed to the user, who should hear of it.
    vite.httpServer?.on('error', (error: NodeJS.ErrnoException & { port: number }) => {
      if (error.code === 'EACCES' && error.port >= 1024) error.code = 'EADDRINUSE';
    });
    vite.middlewares.use((request, response, next) => servers?.request(request, response, next));
    const { close, printUrls } = vite;
    vite.close = () => {
      servers?.stop();
      return close.call(vite);
    };
    vite.printUrls = () => {
      printUrls.call(vite);
      vite.config.logger.info(hosted.welcome());
    };
  }

  const load = async (vite: ViteDevServer) => (await vite.ssrLoadModule(ENTRY)) as Hosted;

  return {
    name: 'local-server',
    async configureServer(vite) {
      if (vite.httpServer) attach(vite, await load(vite));
    },
    async configurePreviewServer(vite) {
      attach(vite, await loadBundled(vite.config));
    },
    async hotUpdate({ modules, server }) {
      if (!servers || this.environment.name !== 'ssr' || !modules.length) return;
      this.environment.moduleGraph.invalidateAll();
      try {
        run(server, await load(server));
      } catch (error) {
        // Vite would tell this environment's clients, and it has none.
        server.config.logger.error(`The changed local servers did not start: ${error}`, { timestamp: true });
      }
      return [];
    },
  };
}
