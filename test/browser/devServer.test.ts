/*
 * Runs Vite itself from Node, without a browser. The first test starts a development server over a
 * throwaway folder, has its port refused, and asks it over HTTP for files it may and may not give.
 * The second builds the settings once for each edition and searches the code for signing values.
 */
import { mkdirSync, mkdtempSync, writeFileSync } from 'node:fs';
import type { Server } from 'node:http';
import { resolve } from 'node:path';
import { build, createLogger, createServer, normalizePath, type Rolldown } from 'vite';
import { expect, onTestFinished, test, vi } from 'vitest';
import { removeFolder } from '../../tools/files.ts';

test('the development server runs the local servers, names the accounts, and keeps their file to itself', async () => {
  // On Windows the temporary folder may lie on a drive, or bear a short name, from which Vite serves nothing.
  const folder = normalizePath(mkdtempSync(resolve('node_modules/.cache/parlour-')));
  mkdirSync(`${folder}/.local`);
  // Two files of the same name, one inside .local and one beside it, so that only the folder can
  // make the difference in the replies.
  for (const file of ['accounts.json', '.local/accounts.json']) writeFileSync(`${folder}/${file}`, '[]');
  const info = vi.fn();
  const vite = await createServer({
    mode: 'test',
    customLogger: { ...createLogger('silent'), info },
    cacheDir: `${folder}/cache`,
    optimizeDeps: { noDiscovery: true },
    server: { host: '127.0.0.1', open: false, watch: null },
  });
  // The server closes first, since its cache lies in the folder that is then removed.
  onTestFinished(async () => {
    await vite.close();
    await removeFolder(folder);
  });
  const http = vite.httpServer as Server;
  // As an ordinary user is refused a low port, and anybody one that Windows keeps for itself. There the next one will do.
  const refuse = (port: unknown) => {
    http.emit('error', Object.assign(new Error('refused'), { code: 'EACCES', port }));
    return http;
  };
  // Two calls are refused, then the spy falls through to the real method. A port asked for by
  // number must fail with the error, while a start without one must still come up.
  vi.spyOn(http, 'listen').mockImplementationOnce(refuse).mockImplementationOnce(refuse);
  await expect(vite.listen(81)).rejects.toThrow('refused');
  (await vite.listen()).printUrls();
  expect(info.mock.lastCall?.[0]).toMatch(/player1.*123456/);

  const get = (path: string) => fetch(`${vite.resolvedUrls?.local[0]}${path}`);
  expect(await (await get('mobile/getip.php')).json()).toEqual({ rescode: 0, realip: '127.0.0.1' });
  const files = ['accounts.json', '.local/accounts.json', '.local/accounts.json?raw'];
  const replies = await Promise.all(files.map((file) => get(`@fs/${folder}/${file}`)));
  // The 200 proves that the folder is served at all, so that each 403 is due to .local. The query
  // ?raw must not open a way around it.
  expect(replies.map(({ status }) => status)).toEqual([200, 403, 403]);
});

test.each([
  ['', 'corvale'],
  ['205', 'drumlow'],
  ['299', 'elmsby'],
])('a build for edition "%s" holds the signing value of %s alone', async (edition, own) => {
  onTestFinished(() => void vi.unstubAllEnvs());
  vi.stubEnv('VITE_EDITION', edition);
  for (const name of ['CORVALE', 'DRUMLOW', 'ELMSBY'])
    vi.stubEnv(`VITE_${name}_APP_SIGN`, `sign-of-${name.toLowerCase()}`);
  const lib = { entry: 'src/settings.ts', formats: ['es' as const] };
  const [{ output }] = (await build({ logLevel: 'error', build: { write: false, lib } })) as Rolldown.RolldownOutput[];
  // All three values are in the environment, so a foreign one that slipped into the code would
  // make the list longer. Edition 205 must yield sign-of-drumlow once and nothing else.
  expect(output[0].code.match(/sign-of-\w+/g)).toEqual([`sign-of-${own}`]);
});
