/** Installs the packages when node_modules lacks what the lock file names. Plain Node, for it runs before them. */
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { existsSync, readFileSync } from 'node:fs';
import { progress } from './progress.mjs';

const read = (file) => JSON.parse(readFileSync(file, 'utf8'));

function packagesOf(lock) {
  try {
    return read(lock).packages;
  } catch {
    return {};
  }
}

function linuxLibc() {
  // Else it looks up the names of all open connections.
  process.report.excludeNetwork = true;
  return process.report.getReport().header.glibcVersionRuntime ? 'glibc' : 'musl';
}

const system = {
  os: process.platform,
  cpu: process.arch,
  libc: process.platform === 'linux' ? linuxLibc() : undefined,
};

/** A list names what a package is made for, or with "!" what it is not made for. */
const suits = (own, list) => list.includes(own) || list.every((name) => name[0] === '!' && name !== `!${own}`);
const isForThisSystem = (entry) => Object.keys(system).every((key) => !entry[key] || suits(system[key], entry[key]));

/** A program made for one processor is called optional, but nothing runs without it. What is made for more only helps. */
const needed = Object.entries(packagesOf('package-lock.json')).filter(
  ([path, entry]) => path && (!entry.optional || entry.cpu?.length === 1) && isForThisSystem(entry),
);

function isComplete() {
  const have = packagesOf('node_modules/.package-lock.json');
  return needed.every(([path, { version }]) => have[path]?.version === version);
}

if (!isComplete()) {
  const told = progress('Installing the packages');
  const unpacked = () => needed.filter(([path]) => existsSync(`${path}/package.json`)).length;
  told.show(0, needed.length);
  const counting = setInterval(() => told.show(unpacked(), needed.length), 250);
  // Its own words wait for the end, or they would run into the count. NODE_ENV or its settings may leave packages out.
  const command = 'npm ci --include=dev --include=optional --no-progress';
  const npm = spawn(command, { shell: true, stdio: ['inherit', 'ignore', 'pipe'] });
  const complaints = npm.stderr.toArray();
  const [status] = await once(npm, 'close');
  clearInterval(counting);
  told.show(unpacked(), needed.length);
  told.end();
  process.stderr.write(Buffer.concat(await complaints));
  process.exitCode = status ?? 1;
  // What is made for one system it leaves out when that cannot be fetched or wants another Node, and calls it a success.
  if (!isComplete()) {
    const { node } = read('package.json').engines;
    console.error(
      `Some packages are still missing: they take the network and Node ${node}, and this is ${process.version}.`,
    );
    process.exitCode = status || 1;
  }
}
