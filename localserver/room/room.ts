/** One room: its tables, and who gets a place at which. A request answers with the text of its refusal, or nothing. */
import { STATION_FRIEND, US_LOOKON, US_NULL, US_SIT } from '../../src/base/messages/def/GlobalDef.ts';
import { SHOW_FASTPAY_LAYER_CODE } from '../../src/base/vocabulary/codes.ts';
import { seeded } from '../chance.ts';
import type { Account } from '../people/accounts.ts';
import type { World } from '../world.ts';
import { bringBot, fillers, makeWay } from './bots.ts';
import { takeFee } from './fee.ts';
import type { GameModule } from './game.ts';
import { quotaRefusal } from './quota.ts';
import { chairsOf, type RoomInfo, TABLE_COUNT } from './rooms.ts';
import { Series } from './series.ts';
import { Table } from './table.ts';
import { User } from './user.ts';

type Refusal = string | undefined;

export const GONE = '对方已经不在牌桌上了';
const STILL_PLAYING = '牌局还没有结束，不能换座位';
const NO_TABLE = '房间里没有空桌了，请稍后再来';
const NO_SEAT = '这张桌子已经没有空位了';
const BARRED = '这张桌子上有玩家不想和你同桌';
const NO_SUCH_ROOM = '房间不存在或已解散';
const SERIALS = 1000;
/** The serial of the table that a bot opens for whoever asks for it. */
const BOTS_SERIAL = 0;

/** The wanted chair if it is empty, else any empty one. */
const emptyChair = ({ emptyChairs }: Table, wanted = 0) => emptyChairs.find((at) => at === wanted) ?? emptyChairs.at(0);

/** A chair that can be taken now: an empty one, else one that a bot can give up. */
function chairAt(table: Table, wanted?: number) {
  if (table.isBinding || table.series?.isOver) return undefined;
  return emptyChair(table, wanted) ?? fillers(table).at(0)?.chair;
}

export class Room {
  /** Those in use, by number. */
  readonly tables = new Map<number, Table>();
  /** Those of all rooms. */
  readonly users: Map<number, User>;
  readonly chairs: number;
  readonly random: () => number;
  /** By user id, for those who were away when their hand ended: how it did. */
  readonly missedResults = new Map<number, string>();

  constructor(
    readonly info: RoomInfo,
    readonly world: World,
    readonly module: GameModule,
  ) {
    this.users = world.roomUsers;
    this.chairs = chairsOf(info);
    this.random = seeded(world.chanceOf(`room ${info.kind} ${info.id}`)() * 2 ** 32);
  }

  get everybody() {
    return [...this.users.values()].filter(({ room }) => room === this);
  }

  get isFull() {
    const guests = this.everybody.filter(({ isBot }) => !isBot);
    return this.info.online + guests.length >= this.info.capacity;
  }

  /** The client offers a top-up by the two numbers in brackets. */
  goldRefusal({ account: { gold } }: User, series?: Series): Refusal {
    const { maxGold } = this.info;
    const { minGold } = series ?? this.info;
    if (gold < minGold) return `您的金币不足，这里至少需要[${minGold}]金币(${SHOW_FASTPAY_LAYER_CODE})`;
    return maxGold && gold > maxGold ? `您的金币多于${maxGold}，请到更高的场次游戏` : undefined;
  }

  /** Lets in somebody whom the server plays. They ask for a place as a person does, and are forgotten when they leave it. */
  bring(account: Account, { isHost = false } = {}) {
    const user = Object.assign(new User(account, this, true), { isHost });
    this.users.set(user.id, user);
    return user;
  }

  /** At a table of the room's choice, with other people if it can be, and never at the present one. */
  sitAnywhere(user: User, state: number): Refusal {
    if (this.info.station === STATION_FRIEND) return '请先创建或加入一个好友房';
    const suits = (table: Table) =>
      table !== user.table &&
      table.people.length > 0 &&
      chairAt(table) !== undefined &&
      !table.bars(user.id) &&
      !table.players.some(({ id }) => user.account.blacklist.includes(id));
    const table = [...this.tables.values()].find(suits);
    return table ? this.sitAt(user, table, state) : this.sitAtNew(user, this.freeNumber(), state);
  }

  sitAtNumber(user: User, number: number, chair: number): Refusal {
    if (this.info.station === STATION_FRIEND || number >= TABLE_COUNT || chair >= this.chairs) return '没有这个座位';
    const table = this.tables.get(number);
    if (!table) return this.sitAtNew(user, number, US_SIT, chair);
    return table.seats[chair] ? '这个座位已经有人了' : this.sitAt(user, table, US_SIT, chair);
  }

  sitFromWatching(user: User, number: number, chair: number): Refusal {
    const { table } = user;
    if (table?.id !== number || !user.isWatching || chair >= this.chairs) return '没有这个座位';
    return table.seats[chair] ? '这个座位已经有人了' : this.sitAt(user, table, US_SIT, chair);
  }

  watch(user: User, watchedId: number): Refusal {
    const watched = this.users.get(watchedId);
    if (user.isBound) return STILL_PLAYING;
    if (watched?.room !== this || !watched.table || watched.isWatching || watched === user) return GONE;
    const { table, chair } = watched;
    if (table === user.table) return '您已经在这张桌子上了';
    if (table.bars(user.id)) return BARRED;
    table.admit(user, chair, US_LOOKON);
  }

  openFriendTable(user: User, rule: string): Refusal {
    if (this.info.station !== STATION_FRIEND) return '这里不能创建好友房';
    const now = this.world.clock.now();
    const series = new Series(this.info, user.id, rule, Math.floor(now), this.freeSerial());
    return quotaRefusal(user.account, now) ?? this.open(user, series);
  }

  /** By six digits, or by an invitation: kind.room.inviter.table.chair.offered chair, and the six digits if any. */
  join(user: User, text: string): Refusal {
    const fields = text.split('.');
    const inviter = this.users.get(Number(fields[2]));
    const isMeant = (table: Table) =>
      table.series ? table.series.number === fields.at(-1) && !table.series.isOver : table === inviter?.table;
    const table = [...this.tables.values()].find(isMeant);
    const isFriendRoom = this.info.station === STATION_FRIEND;
    const refusal = isFriendRoom ? quotaRefusal(user.account, this.world.clock.now()) : undefined;
    if (refusal) return refusal;
    if (table) return this.sitAt(user, table, US_SIT, Number(fields[5]));
    return isFriendRoom ? this.joinBot(user, text) : GONE;
  }

  /** The user's connection has ended. A seat in a running hand, or at a friend table, waits for them. */
  disconnect(user: User) {
    const { table } = user;
    Object.assign(user, { channel: undefined, hasScene: false });
    if (table && this.keepsSeat(user)) {
      // The client may not have reached the gate to say where it went.
      this.world.gate.positions.set(user.id, this.info.kind * 1000 + this.info.id);
      return table.connectionChanged(user);
    }
    table?.release(user, US_NULL);
    this.forget(user);
  }

  /** Clients report only where they go; that they have left is the room's to tell the gate. */
  forget({ id }: User) {
    this.users.delete(id);
    this.world.gate.positions.delete(id);
  }

  keepsSeat(user: User) {
    const { table } = user;
    if (!table || user.isWatching) return false;
    if (table.isPlaying || table.seating.outlastsGap || table.series?.isOver === false) return true;
    return table.isBillDue || table.unbilled.has(user);
  }

  private open(owner: User, series: Series): Refusal {
    return this.sitAtNew(owner, this.freeNumber(), US_SIT, 0, series);
  }

  /** A number that ends in 000 has a bot open its table. */
  private joinBot(user: User, number: string): Refusal {
    const rule = JSON.stringify({ feetype: Number(number[2]) + 1 });
    const series = new Series(this.info, 0, rule, Math.floor(this.world.clock.now()), BOTS_SERIAL);
    const bot = series.number === number && bringBot(this, [user], series);
    if (!bot) return NO_SUCH_ROOM;
    series.owner = bot.id;
    // A host only until the guest has sat down: the table ends when the people have left it.
    bot.isHost = true;
    const refusal = this.open(bot, series) ?? this.join(user, number);
    bot.isHost = false;
    if (refusal) bot.table?.close(refusal);
    if (refusal) this.forget(bot);
    return refusal;
  }

  private sitAt(user: User, table: Table, state: number, wanted?: number): Refusal {
    if (user.isBound) return STILL_PLAYING;
    if (user.table === table && !user.isWatching) return '您已经在这张桌子上了';
    const waits = table.isPlaying && table.seating.mayWait;
    if (waits && user.table === table && user.isWaiting) return;
    const chair = waits ? emptyChair(table, wanted) : chairAt(table, wanted);
    if (chair === undefined) return NO_SEAT;
    const refusal = table.bars(user.id) ? BARRED : this.goldRefusal(user, table.series);
    if (refusal) return refusal;
    makeWay(table, chair);
    table.admit(user, chair, waits ? US_LOOKON : state, waits);
  }

  private sitAtNew(user: User, number: number, state: number, chair = 0, series?: Series): Refusal {
    if (user.isBound) return STILL_PLAYING;
    if (number >= TABLE_COUNT) return NO_TABLE;
    const refusal = series ? takeFee(user, series) : this.goldRefusal(user);
    if (refusal) return refusal;
    const table = new Table(this, number, series);
    this.tables.set(number, table);
    table.admit(user, emptyChair(table, chair) ?? chair, state);
  }

  private freeNumber() {
    let number = 0;
    while (this.tables.has(number)) number += 1;
    return number;
  }

  private freeSerial() {
    const taken = new Set([...this.tables.values()].map(({ series }) => Number(series?.number) % SERIALS));
    let serial = Math.floor(this.random() * SERIALS);
    while (serial === BOTS_SERIAL || taken.has(serial)) serial = (serial + 1) % SERIALS;
    return serial;
  }
}
