/** The seam between a table and the game that is played at it. */
import type { Body } from '../../src/base/wire/packetStream.ts';
import type { Handlers } from '../channel.ts';
import type { Account, Wealth } from '../people/accounts.ts';
import type { World } from '../world.ts';
import type { RoomInfo } from './rooms.ts';
import type { Series } from './series.ts';
import type { Price } from './spending.ts';
import type { Message } from './user.ts';

/** Somebody at a table: a player, a bot, or a watcher of a chair. */
export interface Viewer {
  readonly account: Account;
  readonly chair: number;
  readonly isBot: boolean;
  readonly isReady: boolean;
  readonly isOffline: boolean;
  readonly isWatching: boolean;
  /** A watcher whom the watched player lets see the cards. */
  readonly mayLook: boolean;
  /** 0 without a membership, twelve for each level of a yearly one. */
  readonly memberMonths: number;
  /** How many of an item, none once it has run out. */
  holds(item: number): number;

  /** Sends a message of the game. `record` puts one into the recording alone; `send` takes any main command. */
  tell(sub: number, body?: Body): void;
  record(sub: number, body?: Body): void;
  send(message: Message): void;
  /** Sends the option message with the game's status, and then the scene. */
  showScene(status: number, scene?: Body): void;
  /** Sends a system message with the given `SMT_` bits, or a toast. */
  notify(text: string, type?: number): void;
  /** Closes the table for this one, with a text. Not for a player whom a hand holds. */
  sendAway(text: string): void;

  /** Pays or charges against the house, all or nothing. Nobody hears of it before `showScore`, or the leaving. */
  book(amounts: Partial<Wealth>): boolean;
  /** Sends the table the score record and the gate its notice: now, or when the last are `gap` seconds old. */
  showScore(gap?: number): void;
  /** Takes items, or their price, or refuses with a toast. `onPaid` runs before the new items and wallet go out. */
  spend(item: number, count: number, price: Price, onPaid?: () => void): boolean;
}

export type Expression = 'emotion' | 'phrase';

/** What a game may use of its table. */
export interface GameTable {
  readonly world: World;
  readonly info: RoomInfo;
  /** What one multiple is worth. */
  readonly base: number;
  /** Only in a friend room. */
  readonly series: Series | undefined;
  /** Those begun so far. */
  readonly hands: number;
  /** By chair. During a hand only a retired player can leave, and nobody sits down. */
  readonly seats: readonly (Viewer | undefined)[];
  /** Players and watchers: of this table, and of all tables of the room. */
  readonly viewers: readonly Viewer[];
  readonly present: readonly Viewer[];
  /** The viewers, and the recordings of those who have gone before the hand's end. */
  readonly hearers: readonly Viewer[];
  now(): number;
  random(): number;
  /** Pauses end unheard when the table closes. The result cancels them. */
  after(seconds: number, fn: () => void): () => void;
  every(seconds: number, fn: () => void): () => void;
  /** For a bill that follows the last result after a pause: a line that is cut meanwhile keeps its seat. */
  billAfter(seconds: number, send: () => void): void;
  /** Sends a message of the game to all viewers. */
  tell(sub: number, body?: Body): void;
  /** `echo` tells the table of a player's emotion or phrase in the game's own message, and later of a bot's answer. */
  express(kind: Expression, chair: number, index: number, echo: (chair: number, index: number) => void): void;

  /** Shuffles the deck into heaps of the given sizes, and draws the chair that begins unless one is `due`. */
  deal(deck: readonly number[], sizes: readonly number[], due?: number): { heaps: number[][]; first: number };
  /** Books gains and losses by chair, and gives what was really paid: nobody loses more gold than they have. */
  pay(stakes: readonly number[]): number[];
  /** The hand's last `pay`, which also counts it as won or lost by all its stakes. */
  settle(stakes?: readonly number[]): number[];
  /** The hand is over for this chair and counted. Outside a series its player is free to go. */
  retire(chair: number): void;
  /** Frees the table for the next hand. Forget the hand first: whoever waited is seated and restored now. */
  endHand(): void;
}

export interface Seating {
  /** The chairs that play; unless given, all. */
  chairs?: readonly number[];
  /** A hand needs `least` players, and bots fill up to `fill` before it begins; unless given, all playing chairs. */
  least?: number;
  fill?: number;
  /** Who asks for an empty chair in mid-hand waits as its watcher, and is not refused. */
  mayWait?: boolean;
  /** Where no hand holds the seats: one whose line is lost keeps theirs for a minute. */
  outlastsGap?: boolean;
}

/** One for each table, for as long as it stands. */
export interface Game {
  readonly seating?: Seating;
  /** Brings a viewer up to date, with `showScene` and whatever has to go with it. */
  restore(viewer: Viewer): void;
  /** The game messages that the player at a chair may send. */
  moves?(chair: number): Handlers;
  /** What players and watchers alike may send, under `MDM_GF_GAME` and `MDM_GF_FRAME`. */
  requests?(viewer: Viewer): Partial<Record<number, Handlers>>;
  /** A player has sat down, or has got up from a chair. */
  join?(player: Viewer): void;
  leave?(player: Viewer, chair: number): void;

  /** Everybody is ready: deal. A game without this has no hands: it runs on, and nothing binds a seat. */
  start?(): void;
  /** A watcher's leave to look has changed: sends the watched hand, open or as backs. */
  showWatcher?(watcher: Viewer): void;
  /** The player has just bought a day of the card counter. */
  showCounter?(player: Viewer): void;
  /** The player has walked away from a running hand. */
  abandon?(chair: number): void;
  /** A series that had begun is over; its `ending` says why. Stop a running hand, unscored, and send the bill. */
  endSeries?(series: Series): void;
}

export type GameModule = (table: GameTable) => Game;
