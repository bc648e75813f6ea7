/** Installs the packages when node_modules lacks what the lock file names. Plain Node, for it runs before them. */
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { accessSync, constants, existsSync, mkdirSync, readFileSync } from 'node:fs';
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

const isUnpacked = ([path]) => existsSync(`${path}/package.json`);

/** Of a folder that two installs had at once, only the list may be whole. */
function isComplete() {
  const have = packagesOf('node_modules/.package-lock.json');
  return needed.every((entry) => have[entry[0]]?.version === entry[1].version && isUnpacked(entry));
}

/** What would only come out later, and in darker words. */
function obstacle() {
  // The packages ask for those versions because they came with this.
  if (!process.features.require_module)
    return `This takes Node ${read('package.json').engines.node}, and here is ${process.version}.`;
  try {
    mkdirSync('node_modules', { recursive: true });
    accessSync('node_modules', constants.W_OK);
  } catch ({ message }) {
    return `This takes a node_modules that you may write to: ${message}`;
  }
}

const inTheWay = obstacle();
if (inTheWay) {
  console.error(inTheWay);
  process.exitCode = 1;
} else if (!isComplete()) {
  const told = progress('Installing the packages');
  const unpacked = () => needed.filter(isUnpacked).length;
  told.show(0, needed.length);
  const counting = setInterval(() => told.show(unpacked(), needed.length), 250);
  // Its own words wait for the end, or they would run into the count. NODE_ENV or its settings may leave packages out,
  // or refuse new ones, though the lock file names them. An older npm would warn of a setting that it does not know.
  const command = 'npm ci --include=dev --include=optional --no-progress --min-release-age=0 --loglevel=error';
  // Windows wants a shell to find npm. Elsewhere npm takes the shell's place, or a signal would end the shell alone.
  const place = process.platform === 'win32' ? '' : 'exec ';
  const npm = spawn(place + command, { shell: true, stdio: ['inherit', 'ignore', 'pipe'] });
  const complaints = npm.stderr.toArray();
  // Left to itself, it would clear up for as long as it installs, and take the folder away under the next install.
  for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.on(signal, () => npm.kill('SIGKILL'));
  const [status] = await once(npm, 'close');
  clearInterval(counting);
  told.show(unpacked(), needed.length);
  told.end();
  process.stderr.write(Buffer.concat(await complaints));
  process.exitCode = status ?? 1;
  // What is made for one system it leaves out when that cannot be fetched, and calls it a success.
  if (!npm.killed && !isComplete()) {
    console.error(
      'Some packages are still missing: they take the network, room on the disk, and no other install here.',
    );
    process.exitCode = status || 1;
  }
}
