/** Key-value storage in memory and in the browser. */
import type { KeyValueStorage } from './types.ts';

/** The tab's own ends with the tab. */
type StorageName = 'localStorage' | 'sessionStorage';

/** Lives as long as somebody holds it: hand the same one to a new driver to play a restart. */
export class MemoryStorage implements KeyValueStorage {
  private readonly values = new Map<string, string>();

  get(key: string) {
    return this.values.get(key) ?? null;
  }

  set(key: string, value: string) {
    this.values.set(key, value);
  }

  remove(key: string) {
    this.values.delete(key);
  }

  keys() {
    return [...this.values.keys()];
  }
}

/** The keys of the browser's storage that begin with the prefix; memory where the browser keeps none. */
export function pageStorage(prefix = '', name: StorageName = 'localStorage'): KeyValueStorage {
  const kept = browserStorage(name);
  if (!kept) return new MemoryStorage();
  return {
    get: (key) => kept.getItem(prefix + key),
    set: (key, value) => kept.setItem(prefix + key, value),
    remove: (key) => kept.removeItem(prefix + key),
    keys: () => Object.keys(kept).flatMap((key) => (key.startsWith(prefix) ? key.slice(prefix.length) : [])),
  };
}

function browserStorage(name: StorageName): Storage | undefined {
  try {
    const kept = globalThis[name];
    kept?.getItem(''); // a damaged one throws only when it is read
    return kept;
  } catch {
    return undefined; // with cookies blocked, even looking at it throws
  }
}
