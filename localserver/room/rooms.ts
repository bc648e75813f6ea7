/** The games and rooms that the logon server announces and the room servers run. */
import {
  ROOMMODE_FRIEND,
  ROOMMODE_NOCHEAT,
  ROOMMODE_NORMAL,
  STATION_FRIEND,
} from '../../src/base/messages/def/GlobalDef.ts';

interface KindInfo {
  kind: number;
  name: string;
  chairs: number;
}

export interface RoomInfo {
  kind: number;
  /** Unique within its kind. */
  id: number;
  name: string;
  /** Also the room's path on the web-socket listener. */
  port: number;
  station: number;
  mode: number;
  /** Gold that one multiple is worth. */
  base: number;
  /** 0 stands for no limit. */
  minGold: number;
  maxGold: number;
  /** Empty, or the JSON text that dresses the room's card. */
  rule: string;
  /** The announced head count. These pretended guests take up places too. */
  online: number;
  capacity: number;
}

export const TABLE_COUNT = 200;

export const KINDS: readonly KindInfo[] = [
  { kind: 298, name: 'Corvale麻将', chairs: 4 },
  { kind: 106, name: '三人斗地主', chairs: 3 },
  { kind: 110, name: '二人斗地主', chairs: 2 },
  { kind: 107, name: '干瞪眼', chairs: 6 },
  { kind: 311, name: '捕鱼', chairs: 4 },
  { kind: 315, name: '动物世界', chairs: 3 },
  { kind: 318, name: '魅力争霸', chairs: 100 },
  { kind: 299, name: 'Elmsby麻将', chairs: 4 },
];

const CAPACITY = 600;

function room(kind: number, id: number, name: string, details: Partial<RoomInfo>): RoomInfo {
  const port = 10_000 + kind * 100 + id;
  const online = 40 + ((kind * 37 + id * 101) % 360);
  const limits = { base: 1, minGold: 0, maxGold: 0, online, capacity: CAPACITY };
  return { kind, id, name, port, station: 1, mode: ROOMMODE_NORMAL, rule: '', ...limits, ...details };
}

function stakes(base: number, minGold: number, word = '底分'): Partial<RoomInfo> {
  const entry = minGold < 10_000 ? minGold : `${minGold / 10_000}万`;
  return { base, minGold, rule: JSON.stringify({ desc: `${word} ${base}\n${entry}金币起` }) };
}

const LEVELS = [
  { name: '新手场', base: 100, minGold: 1000 },
  { name: '初级场', base: 300, minGold: 10_000 },
  { name: '中级场', base: 1000, minGold: 50_000 },
  { name: '高级场', base: 10_000, minGold: 2_000_000 },
];

function levels(kind: number, word?: string): RoomInfo[] {
  return LEVELS.map(({ name, base, minGold }, at) =>
    room(kind, at + 1, name, { station: at + 1, ...stakes(base, minGold, word) }),
  );
}

const friendRoom = (kind: number) => room(kind, 5, '好友房', { station: STATION_FRIEND, mode: ROOMMODE_FRIEND });

const mahjongRooms = (kind: number) => [
  ...levels(kind),
  friendRoom(kind),
  room(kind, 6, '二人麻将', { ...stakes(100, 1000), maxGold: 1_000_000, rule: JSON.stringify({ roompic: 1 }) }),
];

export const ROOMS: readonly RoomInfo[] = [
  ...mahjongRooms(298),
  ...levels(106),
  friendRoom(106),
  room(106, 6, '防作弊场', { station: 2, mode: ROOMMODE_NOCHEAT, ...stakes(200, 5000) }),
  room(106, 7, '擂台场', { station: 100, ...stakes(500, 5000), online: CAPACITY }),
  ...levels(110).slice(0, 3),
  friendRoom(110),
  ...levels(107).slice(0, 3),
  ...levels(311, '炮值').slice(0, 3),
  ...levels(315, '锤值').slice(0, 3),
  room(318, 1, '魅力争霸', {}),
  ...mahjongRooms(299),
];

const firstLevel = (kind: number) => levels(kind)[0];

/** Only announced, each to its edition, so that it shows its own tiles and tabs. */
export const EDITION_ROOMS: Partial<Record<number, readonly RoomInfo[]>> = {
  205: [...[205, 108, 115, 119, 121, 212, 102].map(firstLevel), ...[205, 108, 212, 102].map(friendRoom)],
  299: [firstLevel(197)],
};

/** Throws for a room that the list does not hold. */
export function roomInfo(kind: number, id: number): RoomInfo {
  const found = ROOMS.find((info) => info.kind === kind && info.id === id);
  if (!found) throw new Error(`no room ${id} of kind ${kind}`);
  return found;
}

export const chairsOf = (info: RoomInfo) => KINDS.find(({ kind }) => kind === info.kind)?.chairs ?? 0;
