/*
 * Runs the install script as a process of its own in temporary folders, each with a lock file that
 * names one optional package. The tables of cases check which packages count as needed, by the
 * output and the exit status when no registry can be reached. The last two tests put a small local
 * registry or a fake npm in the script's way, to see what it asks for and what it leaves running.
 */
import { spawn, spawnSync } from 'node:child_process';
import { once } from 'node:events';
import { existsSync, mkdirSync, mkdtempSync, readFileSync, writeFileSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { removeFolder } from './files.ts';

const { platform, arch } = process;
const SCRIPT = resolve('tools/install.mjs');

/** A folder where an optional package is missing, though the list of a ruined install may still name it. */
function folderWithout(madeFor: object, { isListed = false } = {}) {
  const folder = mkdtempSync(join(tmpdir(), 'install-'));
  onTestFinished(() => removeFolder(folder));
  const project = { name: 'house', engines: { node: '>=20' }, optionalDependencies: { native: '1.0.0' } };
  // The package is marked optional throughout, so only what madeFor adds can make it needed: a cpu
  // list with a single name, and a fit with this system.
  const packages = { '': project, 'node_modules/native': { version: '1.0.0', optional: true, ...madeFor } };
  const lock = JSON.stringify({ lockfileVersion: 3, packages });
  writeFileSync(join(folder, 'package.json'), JSON.stringify(project));
  writeFileSync(join(folder, 'package-lock.json'), lock);
  mkdirSync(join(folder, 'node_modules'));
  // The list is a copy of the lock file, so the versions agree and only the missing package.json
  // in the package's folder gives the gap away.
  if (isListed) writeFileSync(join(folder, 'node_modules/.package-lock.json'), lock);
  return folder;
}

/** Without a registry. */
function install(folder: string) {
  // The address refuses connections and retries are off, so npm gives up quickly. The cache of its
  // own keeps it from finding a package fetched earlier.
  const { stdout, stderr, status } = spawnSync(process.execPath, [SCRIPT], {
    cwd: folder,
    encoding: 'utf8',
    env: {
      ...process.env,
      npm_config_registry: 'http://127.0.0.1:1',
      npm_config_fetch_retries: '0',
      npm_config_cache: join(folder, 'cache'),
    },
  });
  return { stdout, stderr, status };
}

test.each([
  [{ os: [platform], cpu: [arch] }, {}],
  [{ os: ['!other'], cpu: [arch] }, {}],
  [{ os: [platform], cpu: [arch] }, { isListed: true }],
])('an optional package for %j is needed, though npm calls it a success without: %j', (madeFor, list) => {
  // The script turns npm's success into status 1 when packages are still missing. The m flag lets
  // words from npm come before the sentence.
  expect(install(folderWithout(madeFor, list))).toEqual({
    stdout: 'Installing the packages …\n',
    stderr: expect.stringMatching(/^Some packages are still missing: .*network/m),
    status: 1,
  });
});

// The first two lack a cpu list with a single name, so they stay optional. The other three name
// one but do not fit this system.
test.each([
  {},
  { os: [platform] },
  { os: [`!${platform}`], cpu: [arch] },
  { os: [platform], cpu: ['other'] },
  { os: [platform], cpu: [arch], libc: ['other'] },
])('an optional package for %j is not needed', (madeFor) => {
  // Nothing is needed, so npm is never started: no output and status 0, even without a registry.
  expect(install(folderWithout(madeFor))).toEqual({ stdout: '', stderr: '', status: 0 });
});

test('a package that came out today is fetched, though npm is told to wait with new ones', async () => {
  const asked: (string | undefined)[] = [];
  const registry = createServer(({ url, headers }, response) => {
    asked.push(url);
    // Takes the host from the request, as the port is chosen by the system only when the server
    // starts to listen.
    const dist = { tarball: `http://${headers.host}/native.tgz` };
    const versions = { '1.0.0': { name: 'native', version: '1.0.0', dist } };
    // Every address gets this same answer, the tarball's too, so the install cannot succeed. The
    // test only asks whether the tarball was requested.
    response.end(JSON.stringify({ name: 'native', versions, time: { '1.0.0': new Date() } }));
  });
  onTestFinished(() => void registry.close());
  await once(registry.listen(0, '127.0.0.1'), 'listening');
  const folder = folderWithout({ os: [platform], cpu: [arch] });
  // Must not be spawnSync, which would block this process and with it the registry that has to
  // answer.
  const installing = spawn(process.execPath, [SCRIPT], {
    cwd: folder,
    stdio: 'ignore',
    env: {
      ...process.env,
      npm_config_registry: `http://127.0.0.1:${(registry.address() as AddressInfo).port}`,
      npm_config_cache: join(folder, 'cache'),
      npm_config_min_release_age: '1',
    },
  });
  await once(installing, 'exit');
  expect(asked).toContain('/native.tgz');
});

// Windows ends no program gently.
test.skipIf(platform === 'win32')('an install that is stopped leaves no npm at work', async () => {
  const folder = folderWithout({ os: [platform], cpu: [arch] });
  const begun = join(folder, 'begun');
  // This npm ignores SIGINT and would live for 20 seconds. It writes its process id last, so once
  // the file is filled the signal is already being ignored.
  const npm = `#!${process.execPath}
    process.on('SIGINT', () => {});
    setTimeout(() => {}, 20_000);
    require('node:fs').writeFileSync('begun', String(process.pid));`;
  writeFileSync(join(folder, 'npm'), npm, { mode: 0o755 });
  const installing = spawn(process.execPath, [SCRIPT], {
    cwd: folder,
    stdio: 'ignore',
    env: { ...process.env, PATH: `${folder}:${process.env.PATH}` },
  });
  // Waits for content and not just for the file, which can exist for a moment before the id is in
  // it.
  await expect.poll(() => existsSync(begun) && readFileSync(begun, 'utf8')).toBeTruthy();
  // The signal goes to the script alone, which must pass it on as SIGKILL, the one that npm cannot
  // ignore.
  installing.kill('SIGINT');
  await once(installing, 'exit');
  // Signal 0 ends nothing and only asks whether the process exists; ESRCH says that it is gone.
  expect(() => process.kill(Number(readFileSync(begun, 'utf8')), 0)).toThrow('ESRCH');
});
