/** What Windows does otherwise with files. */
import { readdirSync } from 'node:fs';
import { rm } from 'node:fs/promises';
import { sep } from 'node:path';

/** All that lies under a folder, by paths with "/" everywhere. */
export const filesUnder = (folder: string) =>
  readdirSync(folder, { encoding: 'utf8', recursive: true }).map((file) => file.replaceAll(sep, '/'));

const PAUSE_MS = 20;

/**
 * Replaces or removes files. Windows refuses that while another program reads one, as a virus scanner or a backup does,
 * and so it is tried again. Meanwhile the whole process waits.
 */
export function insist(change: () => void, patienceMs = 8000) {
  const end = Date.now() + patienceMs;
  for (;;) {
    try {
      return change();
    } catch (error) {
      const isInUse = process.platform === 'win32' && /^(EPERM|EACCES|EBUSY)$/.test((error as { code: string }).code);
      if (!isInUse || Date.now() > end) throw error;
      Atomics.wait(new Int32Array(new SharedArrayBuffer(4)), 0, 0, PAUSE_MS);
    }
  }
}

/** Removes a folder with all that is in it, where a file may take a moment to be gone. */
export const removeFolder = (folder: string) => rm(folder, { recursive: true, force: true, maxRetries: 9 });
