/** A page that lays the packet store open. */
import { IndexedDB } from '../../src/Lobby/bills/IndexedDB.ts';

declare global {
  var packetStore: typeof IndexedDB;
}

globalThis.packetStore = IndexedDB;
