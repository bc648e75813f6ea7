/** One job of a table. It states what it listens to; the table does the listening while it is enabled. */
import type { MessageTable } from '../../base/codec/dispatch.ts';
import type { Observers } from '../../base/events/observers.ts';

export interface TableService {
  /** Frame messages, by sub number. */
  readonly messages?: MessageTable;
  readonly events?: Observers;
  /** With the table's own `start`. */
  start?(): void;
  /** The player has come to a new table, or back to the same. */
  onOwnArrival?(isNewTable: boolean): void;
  /** The connection is lost or the table closed. */
  halt?(): void;
}
