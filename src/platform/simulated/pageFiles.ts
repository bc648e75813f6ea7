/** A writable folder that outlives the page: read from IndexedDB at the start, and written through. */
import { MemoryFiles } from '../files.ts';
import { packagedFiles } from './device.ts';

const STORE = 'files';

const resultOf = <Result>(request: IDBRequest<Result>) =>
  new Promise<Result>((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });

export class PageFiles extends MemoryFiles {
  private constructor(
    private readonly database: IDBDatabase,
    contents: Map<string, Uint8Array>,
  ) {
    super(contents);
  }

  static async open(name: string) {
    const opening = indexedDB.open(name);
    opening.onupgradeneeded = () => opening.result.createObjectStore(STORE, { keyPath: 'path' });
    const database = await resultOf(opening);
    const contents = packagedFiles();
    for (const { path, bytes } of await resultOf(database.transaction(STORE).objectStore(STORE).getAll())) {
      contents.set(path, bytes);
    }
    return new PageFiles(database, contents);
  }

  private get store() {
    return this.database.transaction(STORE, 'readwrite').objectStore(STORE);
  }

  override write(path: string, bytes: Uint8Array) {
    const written = super.write(path, bytes);
    if (written) this.store.put({ path, bytes });
    return written;
  }

  override remove(path: string) {
    super.remove(path);
    this.store.delete(path);
  }

  /** Transactions run in order, so when this one is answered all earlier writes are in. */
  flushed() {
    return resultOf(this.store.count());
  }
}
