/**
 * The gate's JSON commands: how the client asks each one, the keys of its request, and those of what the gate sends
 * under its name. The types bind the writers on both ends; a reader gets a `Suspect`, and looks for itself.
 */
import type { Suspect } from '../text/json.ts';
import type { ExchangeEntry, ExchangeInfo } from '../vocabulary/goods.ts';
import type { Manner } from './questions.ts';

interface Command<Keys, Message> {
  manner: Manner;
  /** Never there: it carries the types. */
  types?: { keys: Keys; message: Message };
}

type Nothing = Record<string, never>;

const asked =
  (manner: Manner) =>
  <Keys = Nothing, Message = unknown>(): Command<Keys, Message> => ({ manner });
const [reads, acts, speaks, tells] = [asked('reads'), asked('acts'), asked('speaks'), asked('tells')];
/** What only the gate sends: there are no keys to ask with. */
const comes = <Message = unknown>() => acts<never, Message>();

interface User {
  userid: number;
}

export interface Person extends User {
  faceid: number;
  uright: number;
  pay: number;
  nick: string;
  gold: number;
  gift: number;
  city: string;
  diamond: number;
  frameItemId: number;
  memberOrder: number;
  usercharm: number;
}

/** `ftype` is how the two stand. */
export type Acquaintance = Person & { ftype?: number };
export type Presence = User & { online: number };

/** `el`, `gp` and `gl` are the level, the way to the next one from 0 to 1, and the digits of the gold. */
export interface PersonCard extends Omit<Person, 'usercharm'> {
  userCharm: number;
  sig: string;
  el: number;
  gp: number;
  gl: number;
  isf: number;
  pid: number;
  ip: string;
}

export interface GameCount {
  kindid: number;
  allcnt: number;
  wincnt: number;
}

type Text = { msg: string };
type Sound = { url: string; time: number };
export type Words = Text | Sound;
/** The user is who has said it. */
export type Line = User & Words;

interface Invitation {
  kindid: number;
  serverid: number;
  pwd: string;
}

export const FRIENDS = {
  findid: reads<User, { friendinfo: Person }>(),
  /** `action` is 1 to join and 0 to leave. Members hear of every other one who does. */
  find4num: tells<{ num: string; action: number }, { friendlist: Person[] } | { del: number }>(),
  add4num: tells<{ num: string }, { userids: number[] }>(),
  addid: acts<User>(),
  addreq: comes<{ friendinfo: Person }>(),
  /** Also comes to the one who has asked, with their answer. */
  opreq: acts<User & { opcode: number }, Partial<User & { opcode: number }>>(),
  delf: acts<User>(),
  /** In slices. */
  flist: reads<Nothing, { all: number; friendlist: Acquaintance[] }>(),
  finfo: reads<User, { friendinfo: PersonCard }>(),
  goodbad: acts<User & { opcode: number }>(),
  fchat: speaks<User & Text, Partial<User & Text>>(),
  fsound: speaks<User & Sound, Partial<User & Sound>>(),
  fstat: reads<Nothing, { slist: Presence[] }>(),
  fnew: comes<{ chat: number; addf: number }>(),
  reqchat: reads<Nothing, { chatlist: Line[] }>(),
  finvite: tells<Invitation & { userids: number[] }, Invitation & User & { nick: string }>(),
  reqgamedata: reads<User, { gamedata: GameCount[] }>(),
  sendgift: acts<User & { pid: number }, { fromdiamond: number; todiamond: number }>(),
};

export interface Offer {
  id: number;
  price: number;
  cnt: number;
}

export const EXCHANGE = {
  dhconfig: reads<Nothing, { dhconfig: Record<string, Offer> }>(),
  dhgift: acts<{ id: number }>(),
  getaddr: reads<Nothing, { addr: ExchangeInfo }>(),
  modaddr: acts<{ addr: ExchangeInfo }>(),
  dhhis: reads<{ page: number }, { all: number; page: number; list: ExchangeEntry[] }>(),
};

interface BillsWanted {
  pageNum: number;
  pageSize: number;
  gameType: number;
  dateType: number;
  gameKindId: number;
}

/** What a bill tells of each player, under keys that end in the position. */
export interface BillPlayer {
  account: string;
  score: number;
  faceurl: string;
  userid: number;
  memberOrder: number;
}
type BillPlayers = { [Key in keyof BillPlayer as `${Key}${number}`]: BillPlayer[Key] };

export interface BillEntry extends BillPlayers {
  kindid: number;
  passwd: number;
  msec: number;
  totalgames: number;
  playedgames: number;
  ownerChairId: number;
  dissChairId: number;
  stationId: number;
  logtime: string;
}

export const BILLS = {
  frecordlistNew: reads<
    BillsWanted,
    { gameType: number; pageNum: number; totalCount: number; totalScore: number; list: BillEntry[] }
  >(),
};

// No screen asks under these, and their keys are not known.
export const MARKET = { sellpm: comes(), buypm: comes(), pmhis: comes(), pmlist: comes() };
export const RANKS = { rankgold: comes(), rankweek: comes(), rankaward: comes(), getaward: comes() };

const PROFILE = {
  reqsig: reads<Nothing, { sig: string }>(),
  req_faceurl: reads<User, User & { faceurl?: string }>(),
};

interface Purse {
  gift: number;
  ticket: number;
  diamond: number;
  pay: number;
}
export type PurseNotice = Purse & { gold: number };
export type UserData = Purse & { BodyGold: number; bankgold: number; IsInGame: number };
export type Broadcast = User & Text & Partial<Pick<Person, 'nick' | 'faceid' | 'uright' | 'pay'>>;

/** Between the gate itself and its client. */
const GATE = {
  login: tells<User & { passwd: string }>(),
  refinfo: tells(),
  reportpos: tells<{ isingame: number }>(),
  userdata: comes<{ userdata: UserData }>(),
  notice: comes<{ notice: PurseNotice }>(),
  /** The client sends it back as it came. */
  heart: comes<{ delay?: number; sent: number }>(),
  relogin: comes(),
  announce: comes<{ resmsg: string }>(),
  flobbychat: comes<{ chat: Broadcast }>(),
};

const COMMANDS = { ...FRIENDS, ...EXCHANGE, ...BILLS, ...MARKET, ...RANKS, ...PROFILE, ...GATE };

export type CommandName = keyof typeof COMMANDS;
export type FriendCommand = keyof typeof FRIENDS;
export type ExchangeCommand = keyof typeof EXCHANGE;
type Types<Cmd extends CommandName> = NonNullable<(typeof COMMANDS)[Cmd]['types']>;

/** The keys that a client sends. */
export type Keys<Cmd extends CommandName> = Types<Cmd>['keys'];
/** What the gate promises. */
export type Answer<Cmd extends CommandName> = Types<Cmd>['message'];

export interface Refusal {
  rescode: number;
  resmsg: string;
}

/** What it sends. */
export type GateMessage<Cmd extends CommandName = CommandName> = Cmd extends CommandName
  ? { cmd: Cmd } & (Refusal | ({ rescode?: 0 } & Answer<Cmd>))
  : never;

/** The same as it reaches the client. */
export type Heard<Cmd extends CommandName> = Suspect<Refusal> & Suspect<Answer<Cmd>>;

/** Who takes the messages of each command. */
export type Listening = { [Cmd in CommandName]?: (message: Heard<Cmd>) => unknown };

export const mannerOf = (cmd: CommandName) => COMMANDS[cmd].manner;

const typeOf = (cmd: CommandName) => {
  if (cmd in GATE) return undefined;
  return cmd in EXCHANGE ? 'dh' : 'friend';
};

/** As it travels. */
export const commandText = <Cmd extends CommandName>(cmd: Cmd, keys: Keys<Cmd>) =>
  JSON.stringify({ cmd, type: typeOf(cmd), ...keys });
