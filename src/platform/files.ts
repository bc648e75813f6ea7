/** A writable folder in memory, and the address under which a file can be shown or played. */
import { bytesToBase64 } from './bytes.ts';
import type { Files } from './types.ts';

export class MemoryFiles implements Files {
  readonly writablePath = '/files/';
  searchPaths: string[] = [];

  constructor(protected readonly contents = new Map<string, Uint8Array>()) {}

  exists(path: string) {
    return this.read(path) !== null;
  }

  read(path: string) {
    const places = path.startsWith('/') ? [path] : [...this.searchPaths.map((folder) => folder + path), path];
    return places.map((place) => this.contents.get(place)).find(Boolean) ?? null;
  }

  write(path: string, bytes: Uint8Array) {
    if (!path.startsWith(this.writablePath) || !staysInside(path.slice(this.writablePath.length))) return false;
    this.contents.set(path, bytes);
    return true;
  }

  remove(path: string) {
    this.contents.delete(path);
  }
}

/** Whether a relative path names a file below the folder that it is put behind. */
export const staysInside = (path: string) => path.split(/[/\\]/).every((step) => step !== '' && step !== '..');

const mediaTypes: Record<string, string> = {
  png: 'image/png',
  webp: 'image/webp',
  mp3: 'audio/mpeg',
  wav: 'audio/wav',
};

/** A local picture or recording as an address that loaders take; null when the file is not there. */
export function fileAddress(files: Files, path: string): string | null {
  const bytes = files.read(path);
  const type = mediaTypes[path.slice(path.lastIndexOf('.') + 1)] ?? 'image/jpeg';
  return bytes && `data:${type};base64,${bytesToBase64(bytes)}`;
}
