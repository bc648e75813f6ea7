/**
 * Keeps recorded packets in the web page's object database. Every operation answers later, or not at all without one.
 * Nothing in the client runs it: replays come from the record server.
 */
import { g_the_game_room } from '../../base/room/class_game_room.ts';

const DATABASE = 'dwgame';
const STORE = '205';
const POLL_MS = 100;

interface StoredPacket {
  id: number;
  /** What records are looked up by. */
  key: number;
  databuffer: unknown;
}

const storeOf = (name: string, mode?: IDBTransactionMode) => IndexedDB.db?.transaction(name, mode).objectStore(name);

function read(store: string, key: number, take: (records: StoredPacket[]) => void) {
  const index = storeOf(store)?.index('key');
  if (!index) return;
  if (typeof index.getAll !== 'function') {
    g_the_game_room._bool_has_getall_inface = false;
    return;
  }
  const request = index.getAll(key);
  request.onsuccess = () => take(request.result);
}

function logFailure(request: IDBRequest | undefined, text: string) {
  if (request) request.onerror = () => console.log(text, request.error);
}

export const IndexedDB = {
  db: undefined as IDBDatabase | undefined,
  /** The record that the polling read last asked for. */
  index: 0,
  /** The id of the last record added. */
  lastResult: -1,
  getTimeId: undefined as ReturnType<typeof setInterval> | undefined,

  init() {
    this.index = 0;
    this.lastResult = -1;
    if (!globalThis.indexedDB) return;
    const request = indexedDB.open(DATABASE, 1);
    // Not before: while the store is being made the database takes no other request.
    request.onsuccess = () => (this.db = request.result);
    request.onupgradeneeded = () => {
      if (request.result.objectStoreNames.contains(STORE)) return;
      const store = request.result.createObjectStore(STORE, { keyPath: 'id' });
      for (const name of ['key', 'databuffer']) store.createIndex(name, name);
    };
  },

  get<Target>(store: string, key: number, target: Target, callback: (target: Target, found: StoredPacket[]) => void) {
    read(store, key, (records) => callback(target, records));
  },

  /** Adds nothing under a key that has a record. */
  set(store: string, id: number, key: number, databuffer: unknown) {
    read(store, key, (records) => {
      const request = records.length ? undefined : storeOf(store, 'readwrite')?.add({ id, key, databuffer });
      if (request) request.onsuccess = () => (this.lastResult = id);
      logFailure(request, '添加失败');
    });
  },

  remove: (store: string, id: number) => logFailure(storeOf(store, 'readwrite')?.delete(id), '删除失败'),
  clear: (store: string) => logFailure(storeOf(store, 'readwrite')?.clear(), '删除失败'),
  deleteDataBase: () => void globalThis.indexedDB?.deleteDatabase(DATABASE),
  testGet: (store: string, key: number) => read(store, key, () => {}),

  close() {
    this.db?.close();
    this.db = undefined;
  },

  startGet() {
    this.getTimeId ??= setInterval(
      () => this.lastResult === this.index - 1 && this.testGet(STORE, ++this.index),
      POLL_MS,
    );
  },

  endGet() {
    clearInterval(this.getTimeId);
    this.getTimeId = undefined;
    this.index = 0;
    this.lastResult = -1;
  },
};
