/** Installs the packages when node_modules lacks what the lock file names. Plain Node, for it runs before them. */
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { existsSync, readFileSync } from 'node:fs';
import { progress } from './progress.mjs';

function packagesOf(lock) {
  try {
    return JSON.parse(readFileSync(lock, 'utf8')).packages;
  } catch {
    return {};
  }
}

const have = packagesOf('node_modules/.package-lock.json');
const needed = Object.entries(packagesOf('package-lock.json')).filter(([path, { optional }]) => path && !optional);

/** Some packages are made for one system, and a folder may have come over from another. */
const isForeign = ({ os, cpu }) => os?.includes(process.platform) === false || cpu?.includes(process.arch) === false;

if (needed.some(([path, { version }]) => have[path]?.version !== version) || Object.values(have).some(isForeign)) {
  const told = progress('Installing the packages');
  const unpacked = () => needed.filter(([path]) => existsSync(`${path}/package.json`)).length;
  told.show(0, needed.length);
  const counting = setInterval(() => told.show(unpacked(), needed.length), 250);
  // Its own words wait for the end, or they would run into the count.
  const npm = spawn('npm ci --no-progress', { shell: true, stdio: ['inherit', 'ignore', 'pipe'] });
  const complaints = npm.stderr.toArray();
  const [status] = await once(npm, 'close');
  clearInterval(counting);
  told.show(unpacked(), needed.length);
  told.end();
  process.stderr.write(Buffer.concat(await complaints));
  process.exitCode = status ?? 1;
}
