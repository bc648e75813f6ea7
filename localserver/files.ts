/** What outlives a restart of the servers: a folder for players, memory for tests. */
import { mkdirSync, readFileSync, renameSync, statSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { insist } from '../tools/files.ts';

export interface Files {
  read(name: string): Buffer | undefined;
  write(name: string, content: Buffer): void;
}

/** Names are flat, so none can lead out of the folder, and no longer than any disk takes. */
const isPlainName = (name: string) => /^\w[\w.-]{0,99}$/.test(name);

export function filesIn(folder: string): Files {
  return {
    read(name) {
      const path = join(folder, name);
      // A file out of reach is not taken for a missing one, which a later write would replace.
      return isPlainName(name) && statSync(path, { throwIfNoEntry: false }) ? readFileSync(path) : undefined;
    },
    write(name, content) {
      if (!isPlainName(name)) throw new Error(`Not a plain file name: ${name}`);
      const path = join(folder, name);
      mkdirSync(folder, { recursive: true });
      // A server that is killed in the middle must not leave half a file.
      insist(() => writeFileSync(`${path}.part`, content));
      insist(() => renameSync(`${path}.part`, path));
    },
  };
}

export function filesInMemory(): Files {
  const files = new Map<string, Buffer>();
  return { read: (name) => files.get(name), write: (name, content) => files.set(name, content) };
}
