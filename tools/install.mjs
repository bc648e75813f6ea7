/** Installs the packages when node_modules lacks what the lock file names. Plain Node, for it runs before them. */
import { spawnSync } from 'node:child_process';
import { readFileSync } from 'node:fs';

function packagesOf(lock) {
  try {
    return JSON.parse(readFileSync(lock, 'utf8')).packages;
  } catch {
    return {};
  }
}

const have = packagesOf('node_modules/.package-lock.json');
const stale = Object.entries(packagesOf('package-lock.json')).some(
  ([path, { version, optional }]) => path && !optional && have[path]?.version !== version,
);
if (stale) {
  const { status } = spawnSync('npm ci', { shell: true, stdio: 'inherit' });
  process.exit(status ?? 1);
}
