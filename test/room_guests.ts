/** The room and record servers without sockets and with a clock that stands, and bare clients that talk to them. */
import { expect, onTestFinished } from 'vitest';
import { type Account, digestOf } from '../localserver/accounts.ts';
import { Channel } from '../localserver/channel.ts';
import { recordServer } from '../localserver/room/record_server.ts';
import { roomServers } from '../localserver/room/room_server.ts';
import { roomInfo } from '../localserver/room/rooms.ts';
import type { Accept } from '../localserver/servers.ts';
import { createWorld, type Options, type World } from '../localserver/world.ts';
import * as GR from '../src/base/CMD_Game.ts';
import { decodeBody, type RecordClass, type WireRecord } from '../src/base/codec.ts';
import { INVALID_TABLE } from '../src/base/GlobalDef.ts';
import * as GF from '../src/base/GlobalFrame.ts';
import { type Body, type Packet, PacketStream } from '../src/base/packet_stream.ts';

/**
 * Runs guests against the room and record servers inside one process. A guest packs a request and
 * hands the bytes straight to its channel; what the server sends comes back through `hear` into
 * `packets`, all within the same call. Tests then decode `packets` with `all`, `last` and the
 * getters built on them, or drain it with `news`. Guests from one `openRooms` share its world, and
 * so its accounts and clock. Since `news` and `forget` empty the list, anything to be decoded has
 * to be read before them.
 */
export const read = <R extends WireRecord>(Record: RecordClass<R>, { data, size }: Packet) =>
  decodeBody(Record, data, size);

/**
 * The field holds one character per byte, so latin1 gives the bytes back, and those are read as
 * GBK: the two characters C4 E3 become the single 你.
 */
export const textOf = (field: string) => new TextDecoder('gbk').decode(Buffer.from(field, 'latin1'));

/** The server has answered by the time `send` returns. */
export class Guest {
  /** Received since the last `news`. */
  packets: Packet[] = [];
  readonly channel: Channel;
  /**
   * One stream serves both directions, `send` packing with it and `hear` unpacking, so two guests
   * never mix their bytes.
   */
  private readonly stream = new PacketStream('client');

  constructor(
    readonly account: Account,
    world: World,
    accept: Accept,
  ) {
    // The channel is made before `accept`, which may let the server speak at once. `packets` and
    // `stream` are ready by then, because field initialisers run before this body.
    this.channel = new Channel({ send: (bytes) => this.hear(bytes), close() {} }, world.clock, world.report);
    accept(this.channel);
  }

  get id() {
    return this.account.id;
  }

  /**
   * When `pack` gives nothing, an empty array goes out instead. The guest itself is returned, so
   * calls chain, as in `guest.look().ready()`.
   */
  send(main: number, sub: number, body?: Body, size?: number) {
    this.channel.receive(this.stream.pack(main, sub, body, size) ?? new Uint8Array());
    return this;
  }

  ask(sub: number, body?: Body) {
    return this.send(GR.MDM_GR_USER, sub, body);
  }

  frame(sub: number, body?: Body, size?: number) {
    return this.send(GF.MDM_GF_FRAME, sub, body, size);
  }

  game(sub: number, body?: Body, size?: number) {
    return this.send(GF.MDM_GF_GAME, sub, body, size);
  }

  /** Tells the server that the table scene is up. */
  look() {
    return this.frame(GF.SUB_GF_INFO, new GF.CMD_GF_Info());
  }

  ready() {
    return this.frame(GF.SUB_GF_USER_READY);
  }

  /**
   * Without arguments it names no particular table. It goes through `send` because it gives a size
   * of its own, which `ask` cannot pass on.
   */
  sit(wTableID = INVALID_TABLE, wChairID = 0) {
    return this.send(GR.MDM_GR_USER, GR.SUB_GR_USER_SIT_REQ, new GR.CMD_GR_UserSitReq({ wTableID, wChairID }), 7);
  }

  watch({ id }: { id: number }) {
    return this.ask(GR.SUB_GR_USER_REQ_LOOK_USER, new GR.CMD_GR_UserReqLookUser({ userid: id }));
  }

  open(rule = '') {
    return this.ask(GR.SUB_GR_USER_REQ_NEW_TABLE, new GR.CMD_GR_UserReqNewTable({ rule }));
  }

  join(pass: string) {
    return this.ask(GR.SUB_GR_USER_REQ_JOIN_TABLE, new GR.CMD_GR_UserReqJoinTable({ pass }));
  }

  /**
   * Reads in order of arrival and removes nothing, so the same packets can be read again until
   * `news`.
   */
  all<R extends WireRecord>(main: number, sub: number, Record: RecordClass<R>) {
    return this.packets.filter((packet) => packet.main === main && packet.sub === sub).map((one) => read(Record, one));
  }

  last<R extends WireRecord>(main: number, sub: number, Record: RecordClass<R>) {
    const found = this.packets.findLast((packet) => packet.main === main && packet.sub === sub);
    // Building this message calls `news`, so `packets` is empty after the error.
    if (!found) throw new Error(`No ${main}/${sub} among ${this.news()}`);
    return read(Record, found);
  }

  /** The numbers of what has come, as "2/100 2/101"; then it is forgotten. */
  news() {
    return this.packets
      .splice(0)
      .map(({ main, sub }) => `${main}/${sub}`)
      .join(' ');
  }

  /** The latest that the room has said of a user's place: table, chair and status. */
  placeOf({ id }: { id: number } = this) {
    const told = this.all(GR.MDM_GR_USER, GR.SUB_GR_USER_STATUS, GR.CMD_GR_UserStatus);
    // Statuses of other users are in the list too, hence the search by id from the end. The result
    // is undefined when nothing about this user has come since the last `news`.
    const latest = told.findLast(({ dwUserID }) => dwUserID === id);
    return latest && [latest.wTableID, latest.wChairID, latest.cbUserStatus];
  }

  get refusal() {
    return textOf(this.last(GR.MDM_GR_USER, GR.SUB_GR_SIT_FAILED, GR.CMD_GR_SitFailed).szFailedDescribe);
  }

  get notice() {
    const { wMessageType, szContent } = this.last(GF.MDM_GF_FRAME, GF.SUB_GF_MESSAGE, GF.CMD_GF_Message);
    return { closes: wMessageType === GF.SMT_CLOSE_GAME, text: textOf(szContent) };
  }

  get tableInfo() {
    return this.last(GR.MDM_GR_STATUS, GR.SUB_GR_TABLE_INFO2, GR.CMD_GR_TableInfo2);
  }

  private hear(bytes: Uint8Array) {
    this.stream.append(bytes);
    const packet = this.stream.next();
    // A string instead of a packet means that the bytes gave no whole, valid one. One packet is
    // taken per call, so each has to arrive in a call of its own.
    if (typeof packet === 'string') throw new Error(`The server's packet is ${packet}`);
    // Packets whose main number is 0 are dropped, and show up neither in `news` nor in `last`.
    if (packet.main) this.packets.push(packet);
  }
}

/** Without bots unless they are asked for. Any fault of a server fails the test. */
export function openRooms(options: Options = {}) {
  const faults: unknown[] = [];
  // `options` is spread last, so it can replace each default; a `report` given there keeps faults
  // out of the list checked below.
  const world = createWorld({ seed: 1, speed: 0, bots: false, report: (fault) => faults.push(fault), ...options });
  const servers = roomServers(world);
  onTestFinished(() => {
    world.accounts.flush();
    expect(faults).toEqual([]);
  });

  /** Logs an account, or a new one with the given members, on to a room of the three-player landlord game. */
  function enter(roomId = 1, who: Partial<Account> = {}, { kind = 106, digest = '' } = {}) {
    // An account is created only when `byId` finds none. A digest in `who` wins over that of 'pw'.
    const account = world.accounts.byId(who.id ?? 0) ?? world.accounts.create({ digest: digestOf('pw'), ...who });
    const server = servers.find(([[port]]) => port === roomInfo(kind, roomId).port);
    // An empty `digest` falls back to the account's own, so a test names one only to log on with
    // something else.
    const logon = new GR.CMD_GR_LogonByUserID2({ dwUserID: account.id, szPassWord: digest || account.digest });
    const guest = new Guest(account, world, (channel) => server?.[1](channel));
    return guest.send(GR.MDM_GR_LOGON, GR.SUB_GR_LOGON_USERID2, logon);
  }

  // Uses the account of an existing guest on a fresh channel and stream, and sends no logon.
  const callRecordServer = ({ account }: Guest) => new Guest(account, world, recordServer(world));
  return { world, servers, enter, callRecordServer };
}

export function forget(...guests: Guest[]) {
  for (const guest of guests) guest.news();
}
