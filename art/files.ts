/** Files of the build. Several builds may run at once, so nothing is ever seen half written. */
import { createHash, randomUUID } from 'node:crypto';
import { mkdirSync, readdirSync, readFileSync, renameSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';
import { filesUnder, insist } from '../tools/files.ts';

export const cache = 'node_modules/.cache/art';

/** What draws, speaks, cuts and encodes, with the icons and fonts: another version makes other files of the same source. */
const TOOLS = /^@(echogarden|expo-google-fonts|iconify-json|napi-rs|resvg)\/|^(subset-font|wasm-media-encoders)$/;
const { devDependencies } = JSON.parse(readFileSync('package.json', 'utf8'));
const tools = JSON.stringify(Object.entries(devDependencies).filter(([name]) => TOOLS.test(name)));

/** A short name for whatever a built file is made from. */
export const digest = (...sources: unknown[]) =>
  createHash('sha256')
    .update(tools + JSON.stringify(sources))
    .digest('hex')
    .slice(0, 12);

export function read(file: string) {
  try {
    return readFileSync(file);
  } catch {
    return undefined;
  }
}

export function write(file: string, content: string | Uint8Array) {
  if (read(file)?.equals(Buffer.from(content))) return;
  const draft = `${cache}/${randomUUID()}`;
  for (const each of [file, draft]) mkdirSync(dirname(each), { recursive: true });
  writeFileSync(draft, content);
  insist(() => renameSync(draft, file));
}

/** Removes what is no longer named. Young files stay, for another build may be about to name them. */
export function sweep(folder: string, named: string[]) {
  for (const file of readdirSync(folder).filter((each) => !named.includes(each))) {
    const written = statSync(`${folder}/${file}`, { throwIfNoEntry: false })?.mtimeMs ?? 0;
    if (Date.now() - written > 120_000) insist(() => rmSync(`${folder}/${file}`, { force: true }));
  }
}

/** The code under a folder without its tests and looks, by file. */
export function sourcesIn(folder: string) {
  const files = filesUnder(folder)
    .filter((file) => /(?<!\.test|\.look)\.ts$/.test(file))
    .map((file) => `${folder}/${file}`);
  return new Map(files.map((file) => [file, String(read(file) ?? '')]));
}
