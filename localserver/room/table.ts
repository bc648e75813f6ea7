/** One table: who sits and watches, when a hand begins, and what it costs. */
import type { WireRecord } from '../../src/base/codec/index.ts';
import { INVALID_CHAIR, US_FREE, US_LOOKON, US_PLAY, US_READY, US_SIT } from '../../src/base/messages/def/GlobalDef.ts';
import { seeded } from '../chance.ts';
import { nextBotMove } from './bots.ts';
import { dealHeaps } from './deal.ts';
import { DissolveVote } from './dissolveVote.ts';
import type { Game, GameTable } from './game.ts';
import * as say from './messages.ts';
import type { Room } from './room.ts';
import type { Series } from './series.ts';
import { payable } from './settlement.ts';
import type { Message, User } from './user.ts';

/** A friend table waits so long for the first of its players to come back. */
const DESERTED_SECONDS = 30 * 60;

export class Table implements GameTable {
  readonly seats: (User | undefined)[];
  readonly watchers = new Set<User>();
  readonly random: () => number;
  readonly game: Game;
  readonly vote = new DissolveVote(this);
  isPlaying = false;
  /** Those begun so far. */
  hands = 0;
  private isClosed = false;
  private cancelWait: (() => void) | undefined;

  constructor(
    readonly room: Room,
    readonly id: number,
    readonly series: Series | undefined,
  ) {
    this.seats = new Array(room.chairs).fill(undefined);
    // A stream of its own, so that a seed gives the same deals whatever happens at other tables meanwhile.
    this.random = seeded(room.random() * 2 ** 32);
    this.game = room.module.create(this);
  }

  get players() {
    return this.seats.filter((user) => user !== undefined);
  }

  get people() {
    return this.players.filter(({ isBot }) => !isBot);
  }

  get viewers() {
    return [...this.players, ...this.watchers];
  }

  get base() {
    return (this.series ?? this.room.info).base;
  }

  get isForGold() {
    return this.series?.isForGold ?? true;
  }

  /** Whether the seats are taken for good, until the hand or the series is over. */
  get isBinding() {
    return this.isPlaying || (this.hands > 0 && this.series?.isOver === false);
  }

  othersThan(user: User) {
    return this.viewers.filter((other) => other !== user);
  }

  /** Whether somebody here has the user on their blacklist. */
  bars(userId: number) {
    return this.players.some(({ account }) => account.blacklist.includes(userId));
  }

  send(message: Message) {
    for (const viewer of this.viewers) viewer.send(message);
  }

  tell(sub: number, body?: WireRecord) {
    for (const viewer of this.viewers) viewer.tell(sub, body);
  }

  now() {
    return this.room.world.clock.now();
  }

  after(seconds: number, fn: () => void) {
    return this.room.world.clock.after(seconds, () => this.isClosed || fn());
  }

  /** Seats a user, or with `US_LOOKON` lets them watch the chair. A watcher of this table may take a seat so too. */
  admit(user: User, chair: number, state: number) {
    const wasWatching = this.watchers.delete(user);
    Object.assign(user, { table: this, chair, state, mayLook: false, hasScene: wasWatching && user.hasScene });
    if (state === US_LOOKON) this.watchers.add(user);
    else this.seats[chair] = user;

    for (const other of this.othersThan(user)) {
      user.send(say.arrival(other));
      other.send(wasWatching ? say.status(user) : say.arrival(user));
    }
    if (this.series) user.send(say.seriesInfo(this));
    user.send(say.status(user));
    user.send(say.openScene);

    if (this.series && !user.isWatching && !user.isBot) {
      user.tape = say.welcome(user);
      this.series.tapes.set(user.id, user.tape);
    }
    if (user.hasScene) this.restore(user);
    this.vote.review();
    this.review();
  }

  /** Takes a user off the table; `state` is `US_NULL` for one who leaves the room as well. */
  release(user: User, state = US_FREE) {
    const { chair, isWatching } = user;
    const told = this.viewers;
    if (!this.watchers.delete(user)) this.seats[chair] = undefined;
    Object.assign(user, { table: undefined, chair: INVALID_CHAIR, state, hasScene: false, tape: undefined });
    for (const viewer of told) viewer.send(say.status(user));
    // The next player at that chair has allowed nothing.
    if (!isWatching) for (const watcher of this.watchers) watcher.mayLook &&= watcher.chair !== chair;
    if (user.isOffline || user.isBot) this.room.forget(user);
    this.vote.review();
    this.review();
  }

  /** Tells the user why, and takes them off the table. */
  expel(user: User, text: string) {
    user.send(say.tableClosed(text));
    this.release(user);
  }

  /** The user's table scene is up. */
  restore(user: User) {
    user.hasScene = true;
    this.game.restore(user);
    this.vote.show([user]);
    this.review();
  }

  /** A player's connection has ended, or a new one has taken its place. */
  connectionChanged(user: User) {
    if (user.state === US_READY) user.state = US_SIT;
    for (const other of this.othersThan(user)) other.send(say.status(user));
    this.review();
  }

  ready(user: User) {
    if (user.state !== US_SIT || this.isPlaying || this.series?.isOver) return;
    const shortage = this.isBinding ? undefined : this.room.goldRefusal(user, this.series);
    if (shortage) return this.expel(user, shortage);
    user.state = US_READY;
    this.send(say.status(user));
    this.review();
  }

  deal(deck: readonly number[], sizes: readonly number[]) {
    const fixed = this.room.world.fixedDeals.shift();
    const { players } = this;
    const drawn = players[Math.floor(this.random() * players.length)].chair;
    return { heaps: dealHeaps(deck, sizes, this.random, fixed), first: fixed?.first ?? drawn };
  }

  settle(stakes: readonly number[]) {
    const { series, isForGold } = this;
    const purses = this.seats.map((user) => (isForGold ? (user?.account.gold ?? 0) : Infinity));
    const results = payable(stakes, purses);
    for (const user of this.players) {
      const { account, chair } = user;
      account[stakes[chair] > 0 ? 'wins' : stakes[chair] < 0 ? 'losses' : 'draws'] += 1;
      account.experience += 1;
      if (series) series.totals[chair] += results[chair];
      this.room.world.accounts.book(account, { gold: isForGold ? results[chair] : 0 });
      this.send(say.score(user));
    }
    return results;
  }

  endHand() {
    this.setPlaying(false);
    if (this.series && this.hands >= this.series.length) this.endSeries(this.series);
    if (!this.isBinding) for (const user of this.players) if (user.isOffline) this.release(user);
    this.review();
  }

  /** Ends whatever is going on, unscored, and sends everybody away. */
  close(text: string) {
    if (this.series && !this.series.isOver) this.endSeries(this.series);
    this.takeDown();
    for (const user of this.viewers) user.send(say.tableClosed(text));
    for (const user of this.viewers) this.release(user);
  }

  private endSeries(series: Series) {
    series.isOver = true;
    this.vote.review();
    if (this.hands) this.game.endSeries(series);
  }

  private takeDown() {
    this.isClosed = true;
    this.cancelWait?.();
    this.room.tables.delete(this.id);
  }

  private setPlaying(isPlaying: boolean) {
    this.isPlaying = isPlaying;
    this.send(say.tableStatus(this));
    for (const user of this.players) {
      user.state = isPlaying ? US_PLAY : US_SIT;
      this.send(say.status(user));
    }
  }

  /** After every change between hands: closes, begins, or waits for what comes next. */
  private review() {
    this.cancelWait?.();
    if (this.isClosed || this.isPlaying) return;
    const { players, people } = this;
    if (!people.length) return this.close('玩家都已离开，牌桌已解散');
    if (people.every(({ isOffline }) => isOffline)) {
      this.cancelWait = this.after(DESERTED_SECONDS, () => this.close('房间长时间无人，已自动解散'));
      return;
    }
    const allReady = players.every((user) => user.state === US_READY && (user.isBot || user.hasScene));
    if (allReady && players.length >= this.room.module.players) return this.beginHand();
    const move = nextBotMove(this);
    this.cancelWait = move && this.after(move.seconds, move.make);
  }

  private beginHand() {
    this.hands += 1;
    this.setPlaying(true);
    this.game.start();
  }
}
