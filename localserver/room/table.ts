/** One table: who sits and watches, when a hand begins, and what it costs. */

import {
  INVALID_CHAIR,
  US_FREE,
  US_LOOKON,
  US_NULL,
  US_PLAY,
  US_READY,
  US_SIT,
} from '../../src/base/messages/def/GlobalDef.ts';
import type { Body } from '../../src/base/wire/packetStream.ts';
import { seeded } from '../chance.ts';
import { countGame } from '../friends/gameRecord.ts';
import { letBotBless } from './blessings.ts';
import { nextBotMove } from './bots.ts';
import { Company } from './company.ts';
import { dealHeaps, takeFixedDeal } from './deal.ts';
import { DissolveVote } from './dissolveVote.ts';
import { returnFee, tellFee } from './fee.ts';
import type { Expression, Game, GameTable, Seating } from './game.ts';
import * as say from './messages.ts';
import { Recorder } from './recorder.ts';
import type { Room } from './room.ts';
import type { Ending, Series } from './series.ts';
import { payable } from './settlement.ts';
import { allowLook } from './talk.ts';
import type { Message, User } from './user.ts';

/** A friend table waits so long for the first of its players to come back. */
const DESERTED_SECONDS = 30 * 60;
/** Who is away when a series ends has so long to come back for its bill. */
const BILL_WAIT_SECONDS = 60;
/** A seat that no hand holds waits so long for its player's next connection. */
const GAP_SECONDS = 60;

export class Table implements GameTable {
  readonly seats: (User | undefined)[];
  readonly watchers = new Set<User>();
  /** Those who have missed the end of the series. */
  readonly unbilled = new Set<User>();
  readonly random: () => number;
  readonly game: Game;
  readonly vote = new DissolveVote(this);
  readonly company = new Company(this);
  private readonly recorder = new Recorder(this);
  /** Of those who have left a finished series: how they sat, and that they went. Its bill names them. */
  private readonly departures: { sat: Message; went: Message }[] = [];
  isPlaying = false;
  /** The series is over, and its bill is still to come. */
  isBillDue = false;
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
    this.game = room.module(this);
  }

  get world() {
    return this.room.world;
  }

  get info() {
    return this.room.info;
  }

  get seating(): Required<Seating> {
    const { chairs = [...this.seats.keys()], ...given } = this.game.seating ?? {};
    return { chairs, least: chairs.length, fill: chairs.length, mayWait: false, outlastsGap: false, ...given };
  }

  /** The playing chairs on which nobody sits and for which nobody waits. */
  get emptyChairs() {
    return this.seating.chairs.filter(
      (chair) => !this.seats[chair] && !this.waiting.some((one) => one.chair === chair),
    );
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

  get hearers() {
    return [...this.viewers, ...this.recorder.leavers];
  }

  get waiting() {
    return [...this.watchers].filter(({ isWaiting }) => isWaiting);
  }

  get present() {
    return this.room.everybody.filter(({ table }) => table);
  }

  get base() {
    return (this.series ?? this.info).base;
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
    for (const viewer of this.hearers) viewer.send(message);
  }

  tell(sub: number, body?: Body) {
    for (const viewer of this.hearers) viewer.tell(sub, body);
  }

  express(kind: Expression, chair: number, index: number, echo: (chair: number, index: number) => void) {
    echo(chair, index);
    this.company.answerInKind(kind, echo);
  }

  now() {
    return this.world.clock.now();
  }

  after(seconds: number, fn: () => void) {
    return this.world.clock.after(seconds, () => this.isClosed || fn());
  }

  every(seconds: number, fn: () => void) {
    const cancel: () => void = this.world.clock.every(seconds, () => (this.isClosed ? cancel() : fn()));
    return cancel;
  }

  billAfter(seconds: number, send: () => void) {
    this.isBillDue = true;
    this.after(seconds, () => {
      this.isBillDue = false;
      send();
      this.awaitAbsent();
    });
  }

  /** Seats a user, or with `US_LOOKON` lets them watch the chair. They may come from another table, or watch here. */
  admit(user: User, chair: number, state: number, isWaiting = false) {
    if (user.table !== this)
      user.table?.release(user, US_FREE, { wTableID: this.id, wChairID: chair, cbUserStatus: state });
    const wasWatching = this.watchers.delete(user);
    Object.assign(user, {
      table: this,
      chair,
      state,
      isWaiting,
      mayLook: false,
      hasScene: wasWatching && user.hasScene,
    });
    if (state === US_LOOKON) this.watchers.add(user);
    else this.seats[chair] = user;

    for (const other of this.othersThan(user)) {
      user.send(say.arrival(other));
      other.send(wasWatching ? say.status(user) : say.arrival(user));
    }
    if (this.series) user.send(say.seriesInfo(this));
    user.send(say.status(user));
    user.send(say.openScene);

    if (!user.isWatching) this.game.join?.(user);
    if (user.hasScene) this.restore(user);
    this.vote.review();
    this.review();
  }

  /**
   * Takes a user off the table; `state` is `US_NULL` for one who leaves the room as well. Others hear of a `next` place
   * at once, and the user does on arrival.
   */
  release(user: User, state = user.isBot ? US_NULL : US_FREE, next?: say.Place) {
    const { chair, isWatching } = user;
    const told = next ? this.othersThan(user) : this.viewers;
    const sat = say.arrival(user);
    user.cancelRelease?.();
    user.showUntoldScore();
    this.recorder.goOnFor(user);
    if (!this.watchers.delete(user)) this.seats[chair] = undefined;
    Object.assign(user, {
      table: undefined,
      chair: INVALID_CHAIR,
      state,
      isRetired: false,
      hasScene: false,
      tape: undefined,
    });
    const went = say.status(user, next);
    for (const viewer of told) viewer.send(went);
    if (this.series?.isOver && !isWatching) this.departures.push({ sat, went });
    // The next player at that chair has allowed nothing.
    if (!isWatching) for (const watcher of this.watchers) watcher.mayLook &&= watcher.chair !== chair;
    if (user.isOffline || user.isBot) this.room.forget(user);
    if (!isWatching) this.game.leave?.(user, chair);
    this.vote.review();
    this.review();
  }

  /** The user's table scene is up. */
  restore(user: User) {
    user.hasScene = true;
    // Not for a watcher, who may be one of them.
    const departures = user.isWatching ? [] : this.departures;
    for (const { sat } of departures) user.send(sat);
    user.pastTheTape(() => this.game.restore(user));
    for (const { went } of departures) user.send(went);
    this.unbilled.delete(user);
    const missed = this.room.missedResults.get(user.id);
    if (missed) user.notify(missed);
    this.room.missedResults.delete(user.id);
    this.vote.show([user]);
    this.review();
  }

  /** A player's connection has ended, or a new one has taken its place. */
  connectionChanged(user: User) {
    if (user.isReady) user.state = US_SIT;
    user.cancelRelease?.();
    user.cancelRelease =
      user.isOffline && this.seating.outlastsGap
        ? this.after(GAP_SECONDS, () => this.release(user, US_NULL))
        : undefined;
    // This player's list of watchers begins unticked again.
    const allowed = [...this.watchers].filter(({ chair, mayLook }) => mayLook && chair === user.chair);
    if (!user.isOffline) for (const watcher of allowed) allowLook(this, watcher, false);
    for (const other of this.othersThan(user)) other.send(say.status(user));
    this.review();
  }

  ready(user: User) {
    if (!this.game.start || user.state !== US_SIT || this.isPlaying || this.series?.isOver) return;
    const shortage = this.isBinding || user.isHost ? undefined : this.room.goldRefusal(user, this.series);
    if (shortage) return user.sendAway(shortage);
    user.state = US_READY;
    this.send(say.status(user));
    this.review();
  }

  deal(deck: readonly number[], sizes: readonly number[], due?: number) {
    const fixed = takeFixedDeal(this.world, this.info.kind);
    const { players } = this;
    const drawn = players[Math.floor(this.random() * players.length)].chair;
    return { heaps: dealHeaps(deck, sizes, this.random, fixed), first: fixed?.first ?? due ?? drawn };
  }

  pay(stakes: readonly number[]) {
    const results = this.transfer(stakes);
    for (const user of this.players) if (results[user.chair]) user.showScore();
    return results;
  }

  settle(stakes: readonly number[] = []) {
    const results = this.transfer(stakes);
    for (const { chair } of this.players) this.retire(chair);
    return results;
  }

  retire(chair: number) {
    const user = this.seats[chair];
    if (!user || user.isRetired) return;
    user.isRetired = true;
    user.account[user.staked > 0 ? 'wins' : user.staked < 0 ? 'losses' : 'draws'] += 1;
    user.account.experience += 1;
    countGame(user.account, this.room.info.kind, user.staked > 0);
    this.world.accounts.save();
    user.showScore();
  }

  endHand() {
    if (!this.series) this.recorder.end();
    for (const user of this.people) if (!user.hasScene) this.room.missedResults.set(user.id, this.resultOf(user));
    this.company.handEnds();
    this.setPlaying(false);
    if (this.hands === 1) tellFee(this);
    if (this.hands === this.series?.length) this.endSeries('played');
    for (const user of this.waiting) this.admit(user, user.chair, US_SIT);
    this.releaseAbsent();
    // A result takes a vote off the screens.
    this.vote.review();
  }

  /** A series that has begun ends with its bill alone, and the running hand is not scored. */
  dissolve(asker?: User) {
    if (!this.hands) return this.close('房间已解散', 'dissolved');
    this.endSeries('dissolved', asker);
    if (this.isPlaying) this.setPlaying(false);
    this.releaseAbsent();
  }

  /** Ends whatever is going on, unscored, and sends everybody away. */
  close(text: string, ending: Ending = 'deserted') {
    this.endSeries(ending);
    this.takeDown();
    for (const user of this.viewers) user.send(say.tableClosed(text));
    for (const user of this.viewers) this.release(user);
  }

  private resultOf({ won }: User) {
    const amount = `${Math.abs(won)}${this.isForGold ? '金币' : '分'}`;
    return `上一局已结束，${won > 0 ? `您赢了${amount}` : won < 0 ? `您输了${amount}` : '您不输不赢'}`;
  }

  private transfer(given: readonly number[]) {
    const { series, isForGold, seats } = this;
    const stakes = seats.map((user, chair) => (user && !user.isRetired ? (given[chair] ?? 0) : 0));
    const purses = seats.map((user) => (isForGold ? (user?.account.gold ?? 0) : Infinity));
    const results = payable(stakes, purses);
    this.recorder.count(results);
    for (const user of this.players) {
      user.staked += stakes[user.chair];
      user.won += results[user.chair];
      if (series) series.totals[user.chair] += results[user.chair];
      if (isForGold && results[user.chair]) user.book({ gold: results[user.chair] });
    }
    return results;
  }

  private endSeries(ending: Ending, dissolver?: User) {
    const { series } = this;
    if (!series || series.isOver) return;
    series.ending = ending;
    this.vote.review();
    if (this.hands) this.game.endSeries?.(series);
    this.recorder.end(dissolver);
    if (!this.isBillDue) this.awaitAbsent();
  }

  private awaitAbsent() {
    for (const user of this.people) if (!user.hasScene) this.unbilled.add(user);
    this.after(BILL_WAIT_SECONDS, () => {
      this.unbilled.clear();
      this.releaseAbsent();
    });
  }

  private releaseAbsent() {
    for (const user of this.players) if (user.isOffline && !this.room.keepsSeat(user)) this.release(user);
    this.review();
  }

  private takeDown() {
    if (!this.hands && !this.isClosed) returnFee(this);
    this.isClosed = true;
    this.cancelWait?.();
    this.room.tables.delete(this.id);
  }

  private setPlaying(isPlaying: boolean) {
    this.isPlaying = isPlaying;
    this.send(say.tableStatus(this));
    for (const user of this.players) {
      Object.assign(user, { state: isPlaying ? US_PLAY : US_SIT, isRetired: false, staked: 0, won: 0 });
      this.send(say.status(user));
    }
  }

  /** After every change between hands: closes, begins, or waits for what comes next. */
  private review() {
    this.cancelWait?.();
    if (this.isClosed || this.isPlaying) return;
    const { players, people } = this;
    const isOver = this.series?.isOver;
    // It stands for as long as a player reads the bill, or may still get it.
    if (isOver && (people.length || this.isBillDue)) return;
    if (!people.length) {
      if (isOver || !players.some(({ isHost }) => isHost)) return this.close('玩家都已离开，牌桌已解散');
      // A host's table rests until a person watches.
      if (this.viewers.every(({ isBot, isStandIn }) => isBot && !isStandIn)) return;
    } else if (people.every(({ isOffline }) => isOffline)) {
      this.cancelWait = this.after(DESERTED_SECONDS, () => this.close('房间长时间无人，已自动解散'));
      return;
    }
    const move = nextBotMove(this);
    const allReady = players.every((user) => user.isReady && (user.isBot || user.hasScene));
    if (this.game.start && !move && allReady && players.length >= this.seating.least) return this.beginHand();
    this.cancelWait = move && this.after(move.seconds, move.make);
  }

  private beginHand() {
    this.recorder.begin();
    this.hands += 1;
    this.setPlaying(true);
    this.game.start?.();
    letBotBless(this);
    this.company.handBegins();
  }
}
