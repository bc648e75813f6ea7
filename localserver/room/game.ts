/** The seam between a table and the game that is played at it. */
import type { WireRecord } from '../../src/base/codec/index.ts';
import type { Handlers } from '../channel.ts';
import type { Series } from './series.ts';

/** Somebody at a table: a player, a bot, or a watcher of a chair. */
export interface Viewer {
  readonly chair: number;
  readonly isBot: boolean;
  readonly isWatching: boolean;
  readonly isOffline: boolean;
  /** A watcher whom the watched player lets see the cards. */
  readonly mayLook: boolean;
  /** Sends a message of the game. */
  tell(sub: number, body?: WireRecord): void;
  /** Sends the option message with the game's status, and then the scene. */
  showScene(status: number, scene?: WireRecord): void;
}

/** What a game may use of its table. */
export interface GameTable {
  /** What one multiple is worth. */
  readonly base: number;
  /** Only in a friend room. */
  readonly series: Series | undefined;
  /** By chair. Nobody leaves a chair during a hand. */
  readonly seats: readonly (Viewer | undefined)[];
  /** Players and watchers. */
  readonly viewers: readonly Viewer[];
  now(): number;
  random(): number;
  /** A pause, which ends unheard when the table closes. The result cancels it. */
  after(seconds: number, fn: () => void): () => void;
  /** Shuffles the deck into heaps of the given sizes, and draws the chair that begins. */
  deal(deck: readonly number[], sizes: readonly number[]): { heaps: number[][]; first: number };
  /** Sends a message of the game to everybody. */
  tell(sub: number, body?: WireRecord): void;
  /** Books gains and losses by chair, and gives what was really paid: nobody loses more gold than they have. */
  settle(stakes: readonly number[]): number[];
  /** Frees the table for the next hand. */
  endHand(): void;
}

/** One for each table, for as long as it stands. */
export interface Game {
  /** Everybody is ready: deal. */
  start(): void;
  /** The messages that the player at a chair may send. */
  moves(chair: number): Handlers;
  /** Brings a viewer up to date, with `showScene` and whatever has to go with it. */
  restore(viewer: Viewer): void;
  /** Sends a watcher the watched hand, open or as backs. */
  showWatcher(watcher: Viewer): void;
  /** The player has walked away from a running hand. */
  abandon(chair: number): void;
  /** The series is played out, or dissolved after it had begun. */
  endSeries(series: Series): void;
}

export interface GameModule {
  /** A hand begins when at least so many are seated and all of them are ready. Bots fill up to this. */
  players: number;
  create(table: GameTable): Game;
}
