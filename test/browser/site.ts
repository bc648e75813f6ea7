/** Builds pages, serves them with the local servers, and starts a browser: for the browser tests and the benches. */
import { existsSync } from 'node:fs';
import { mkdtemp } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { basename, join, resolve } from 'node:path';
import { chromium, type LaunchOptions } from 'playwright-core';
import { build, normalizePath, type Plugin, type PreviewOptions, preview } from 'vite';
import { removeFolder } from '../../tools/files.ts';
import { unpackBrowser } from './unpackBrowser.ts';

/** A page `<name>.html` that has no file is an empty one which runs the `<name>.ts` at its place. */
const barePages: Plugin = {
  name: 'bare-pages',
  resolveId: (id) => (id.endsWith('.html') && !existsSync(id) ? normalizePath(resolve(id)) : undefined),
  load(id) {
    if (!id.endsWith('.html') || existsSync(id)) return undefined;
    return `<!doctype html>
      <html lang="zh-CN">
        <head>
          <meta charset="utf-8" />
          <meta name="viewport" content="width=device-width, initial-scale=1" />
          <base href="/" />
          <link rel="icon" href="data:," />
        </head>
        <body><script type="module" src="./${basename(id, '.html')}.ts"></script></body>
      </html>`;
  },
};

/** Each build has a folder of its own, so that runs side by side leave each other alone. */
export async function buildSite(pages: string[], mode: 'test' | 'production') {
  const folder = await mkdtemp(join(tmpdir(), 'parlour-'));
  const discard = () => removeFolder(folder);
  try {
    await build({
      mode,
      logLevel: 'error',
      plugins: [barePages],
      build: { outDir: folder, rolldownOptions: { input: pages } },
    });
  } catch (error) {
    await discard();
    throw error;
  }
  return { folder, discard };
}

// Players who are on their way to a table have signed in for the day. A test of the daily panel sets it to 0.
process.env.LOCAL_SIGNED ??= '1';

/** On a free port, unless the options name one. The servers start with fresh accounts. */
export async function serveSite(folder: string, options: PreviewOptions = {}) {
  const server = await preview({
    mode: 'test',
    logLevel: 'error',
    build: { outDir: folder },
    preview: { host: '127.0.0.1', port: 0, open: false, ...options },
  });
  return { address: server.resolvedUrls?.local[0] ?? '', close: () => server.close() };
}

/** The Chromium that comes with the packages runs on no other system. */
export const hasPackagedChromium = () => process.platform === 'linux' && process.arch === 'x64';

/** What to start, in this order: the variable CHROMIUM names one, else it is the packaged one or an installed one. */
async function browsersAtHand(): Promise<LaunchOptions[]> {
  if (process.env.CHROMIUM) return [{ executablePath: process.env.CHROMIUM }];
  if (hasPackagedChromium()) return [{ executablePath: await unpackBrowser('node_modules/@sparticuz/chromium') }];
  return [{ channel: 'chrome' }, { channel: 'msedge' }];
}

export async function launchBrowser(args: string[] = [], program?: string) {
  for (const browser of program ? [{ executablePath: program }] : await browsersAtHand()) {
    const launch = () => chromium.launch({ ...browser, args });
    try {
      // On a busy machine Chromium now and then crashes while it starts, before it has seen a page of ours.
      return await launch().catch(launch);
    } catch (error) {
      if (!/distribution '\w+' is not/.test(String(error))) throw error;
    }
  }
  // An error would be told once for each test or bench.
  console.error(
    'Tests and benches need a browser: install Google Chrome or Microsoft Edge, or name another Chromium in CHROMIUM.',
  );
  return process.exit(1);
}
