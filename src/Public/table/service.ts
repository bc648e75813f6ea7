/** The shape of a table service, and what a kind of table tells the services about itself. */
import type { MessageTable } from '../../base/codec/dispatch.ts';
import type { Observers } from '../../base/events/observers.ts';

/** One job of a table. It states what it listens to; the table does the listening while it is enabled. */
export interface TableService {
  /** Frame messages, by sub number. */
  readonly messages?: MessageTable;
  readonly events?: Observers;
}

export interface TableTraits {
  readonly kind: number;
  /** Where the player reads why the server has closed the table. */
  readonly closingTextIn: 'table' | 'lobby';
  /** A player who is turned away for want of gold is offered the quick top-up. */
  readonly offersTopUp: boolean;
  /** The server's own question about dissolving is put to the player. */
  readonly showsDissolveQuestion: boolean;
  /** After a reconnect the scene is built anew, and does not restore itself in place. */
  readonly reloadsOnReconnect: boolean;
  /** What tells of the first try to re-enter, besides the notice of the loss. Later tries are silent. */
  readonly reentryShows?: 'overlay' | 'toast';
  /** A friend table that is gone at a re-entry leads to the lobby without a word. */
  readonly hidesLostTable?: boolean;
}
