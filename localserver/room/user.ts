/** One user of a room, and the road to their client. */
import { INVALID_CHAIR, US_FREE, US_LOOKON, US_OFFLINE, US_READY } from '../../src/base/messages/def/GlobalDef.ts';
import {
  CMD_GF_Option,
  MDM_GF_FRAME,
  MDM_GF_GAME,
  SMT_INFO,
  SUB_GF_OPTION,
  SUB_GF_SCENE,
} from '../../src/base/messages/frame/GlobalFrame.ts';
import type { Body } from '../../src/base/wire/packetStream.ts';
import type { Channel } from '../channel.ts';
import type { Account, Wealth } from '../people/accounts.ts';
import { ownedItems } from '../people/wardrobe.ts';
import { isRecordable } from './bills.ts';
import type { Viewer } from './game.ts';
import * as say from './messages.ts';
import type { Room } from './room.ts';
import { type Price, spend } from './spending.ts';
import type { Table } from './table.ts';

export type Message = readonly [main: number, sub: number, body?: Body];

export class User implements Viewer {
  channel: Channel | undefined;
  table: Table | undefined;
  /** A watcher's is the watched one. */
  chair = INVALID_CHAIR;
  /** The status, but for being offline. */
  state = US_FREE;
  /** The client's table scene is up and has asked for the table. */
  hasScene = false;
  mayLook = false;
  /** A watcher who gets the watched chair when the hand ends. */
  isWaiting = false;
  /** The running hand is over for this player. */
  isRetired = false;
  /** The sum of the running hand's stakes. */
  staked = 0;
  /** What the running hand has really brought so far. */
  won = 0;
  /** One whom the server plays, who gives way to nobody and whose table stands without people. */
  isHost = false;
  /** A host who plays in a person's name: recorded, and played for although nobody watches. */
  isStandIn = false;
  /** While a recording runs: what the player is sent, for the replay. */
  tape: Message[] | undefined;
  /** While the seat waits for the next connection. */
  cancelRelease: (() => void) | undefined;
  /** Something was booked that nobody has been told. */
  private hasUntoldScore = false;
  private scoreToldAt = 0;
  private cancelScore: (() => void) | undefined;

  constructor(
    readonly account: Account,
    readonly room: Room,
    readonly isBot = false,
  ) {}

  get id() {
    return this.account.id;
  }

  get isWatching() {
    return this.state === US_LOOKON;
  }

  get isReady() {
    return this.state === US_READY;
  }

  get isOffline() {
    return !this.isBot && !this.channel;
  }

  get status() {
    return this.isOffline && this.table ? US_OFFLINE : this.state;
  }

  get mayGoEarly() {
    return this.table?.series?.isOver ?? (this.isRetired || !!this.table?.seating.outlastsGap);
  }

  /** A running hand or series holds the seat, whatever the player does. */
  get isBound() {
    return !!this.table?.isBinding && !this.isWatching && !this.mayGoEarly;
  }

  /** The purse has still to answer for a running hand or series. */
  get hasGoldAtStake() {
    return this.isBound && !!this.table?.isForGold;
  }

  get memberMonths() {
    return say.memberMonths(this.account, this.room.world.clock.now());
  }

  holds(item: number) {
    return ownedItems(this.account, this.room.world.clock.now()).find(({ id }) => id === item)?.count ?? 0;
  }

  /** What is for the table scene is held back until there is one; its restore makes up for that. */
  send(message: Message) {
    if (this.tape && isRecordable(message)) this.tape.push(message);
    if (this.hasScene || message[0] < MDM_GF_GAME) this.channel?.send(...message);
  }

  tell(sub: number, body?: Body) {
    this.send([MDM_GF_GAME, sub, body]);
  }

  record(sub: number, body?: Body) {
    this.tape?.push([MDM_GF_GAME, sub, body]);
  }

  /** What `speak` has for the table scene goes into the recording alone. */
  onTapeAlone(speak: () => void) {
    const { hasScene } = this;
    this.hasScene = false;
    speak();
    this.hasScene = hasScene;
  }

  /** What `speak` sends goes to the client alone. */
  pastTheTape(speak: () => void) {
    const { tape } = this;
    this.tape = undefined;
    speak();
    this.tape = tape;
  }

  showScene(bGameStatus: number, scene?: Body) {
    this.send([MDM_GF_FRAME, SUB_GF_OPTION, new CMD_GF_Option({ bGameStatus, bAllowLookon: +this.mayLook })]);
    this.send([MDM_GF_FRAME, SUB_GF_SCENE, scene]);
  }

  notify(text: string, type = SMT_INFO) {
    this.send(say.notice(text, type));
  }

  sendAway(text: string) {
    this.send(say.tableClosed(text));
    this.table?.release(this);
  }

  book(amounts: Partial<Wealth>) {
    const isBooked = this.room.world.accounts.book(this.account, amounts, { quietly: true });
    this.hasUntoldScore ||= isBooked;
    return isBooked;
  }

  showScore(gap = 0) {
    const { clock, gate } = this.room.world;
    const wait = gap && this.scoreToldAt + gap - clock.now();
    if (wait > 0) {
      this.cancelScore ??= clock.after(wait, () => this.showScore());
      return;
    }
    this.cancelScore?.();
    this.cancelScore = undefined;
    this.hasUntoldScore = false;
    this.scoreToldAt = clock.now();
    this.table?.send(say.score(this));
    gate.noticeWealth(this.account);
  }

  showUntoldScore() {
    if (this.hasUntoldScore) this.showScore();
  }

  spend(item: number, count: number, price: Price, onPaid?: () => void) {
    return spend(this, item, count, price, onPaid);
  }
}
