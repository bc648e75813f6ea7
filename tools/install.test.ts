import { spawnSync } from 'node:child_process';
import { mkdtempSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { removeFolder } from './files.ts';

const { platform, arch } = process;

/** In a folder where an optional package is missing, and without a registry. */
function install(madeFor: object) {
  const folder = mkdtempSync(join(tmpdir(), 'install-'));
  onTestFinished(() => removeFolder(folder));
  const project = { name: 'house', engines: { node: '>=20' }, optionalDependencies: { native: '1.0.0' } };
  const packages = { '': project, 'node_modules/native': { version: '1.0.0', optional: true, ...madeFor } };
  writeFileSync(join(folder, 'package.json'), JSON.stringify(project));
  writeFileSync(join(folder, 'package-lock.json'), JSON.stringify({ lockfileVersion: 3, packages }));
  const { stdout, stderr, status } = spawnSync(process.execPath, [resolve('tools/install.mjs')], {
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
  { os: [platform], cpu: [arch] },
  { os: ['!other'], cpu: [arch] },
])('an optional package for %j is needed, though npm calls it a success without', (madeFor) => {
  expect(install(madeFor)).toEqual({
    stdout: 'Installing the packages …\n',
    stderr: expect.stringMatching(/^Some packages are still missing: .*network.* Node >=20/m),
    status: 1,
  });
});

test.each([
  {},
  { os: [platform] },
  { os: [`!${platform}`], cpu: [arch] },
  { os: [platform], cpu: ['other'] },
  { os: [platform], cpu: [arch], libc: ['other'] },
])('an optional package for %j is not needed', (madeFor) => {
  expect(install(madeFor)).toEqual({ stdout: '', stderr: '', status: 0 });
});
