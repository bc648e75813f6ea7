/** What outlives a restart of the servers: a folder for players, memory for tests. */
import { mkdirSync, readFileSync, renameSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { insist } from '../tools/files.ts';

export interface Files {
  read(name: string): Buffer | undefined;
  write(name: string, content: Buffer): void;
}

/** All hands stand still while a file is insisted on. */
const PATIENCE_MS = 300;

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
      const draft = `${path}.part`;
      const replace = () => {
        writeFileSync(draft, content);
        renameSync(draft, path);
      };
      try {
        insist(replace, PATIENCE_MS);
      } catch (error) {
        rmSync(draft, { force: true });
        throw error;
      }
    },
  };
}

export function filesInMemory(): Files {
  const files = new Map<string, Buffer>();
  return { read: (name) => files.get(name), write: (name, content) => files.set(name, content) };
}
