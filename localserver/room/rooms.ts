/** The games and rooms that the logon server announces and the room servers run. */
import {
  ROOMMODE_FRIEND,
  ROOMMODE_NOCHEAT,
  ROOMMODE_NORMAL,
  STATION_FRIEND,
} from '../../src/base/messages/def/GlobalDef.ts';
import { type Game, gameHas, gameOf, games } from '../../src/base/vocabulary/games.ts';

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

/** What sets a game's rooms apart from three levels, and a friend room where friends may open a table. */
interface OwnRooms {
  levels?: number;
  /** What a stake is called. */
  word?: string;
  more?: [id: number, name: string, details: Partial<RoomInfo>][];
}

const MAHJONG: OwnRooms = {
  levels: 4,
  word: '底注',
  more: [[6, '二人麻将', { ...stakes(100, 1000), maxGold: 1_000_000, rule: JSON.stringify({ roompic: 1 }) }]],
};

const OWN_ROOMS: Partial<Record<number, OwnRooms>> = {
  298: MAHJONG,
  299: MAHJONG,
  106: {
    levels: 4,
    more: [
      [6, '防作弊场', { station: 2, mode: ROOMMODE_NOCHEAT, ...stakes(200, 5000) }],
      [7, '擂台场', { station: 100, ...stakes(500, 5000), online: CAPACITY }],
    ],
  },
  311: { word: '炮值' },
  318: { levels: 0, more: [[1, '魅力抢位赛', {}]] },
};

function levels(kind: number, count: number, word?: string) {
  return LEVELS.slice(0, count).map(({ name, base, minGold }, at) =>
    room(kind, at + 1, name, { station: at + 1, ...stakes(base, minGold, word) }),
  );
}

const friendRoom = (kind: number) => room(kind, 5, '好友房', { station: STATION_FRIEND, mode: ROOMMODE_FRIEND });

function roomsOf({ kind }: Game) {
  const { levels: count = 3, word, more = [] } = OWN_ROOMS[kind] ?? {};
  return [
    ...levels(kind, count, word),
    ...(gameHas(kind, 'friendRooms') ? [friendRoom(kind)] : []),
    ...more.map(([id, name, details]) => room(kind, id, name, details)),
  ];
}

const PLAYED = games.filter(({ chairs }) => chairs);
export const ROOMS: readonly RoomInfo[] = PLAYED.flatMap(roomsOf);
/** As they are announced. A game without a name goes by its room's. */
export const KINDS = PLAYED.map((game) => ({ kind: game.kind, name: game.name ?? roomsOf(game)[0].name }));

export const chairsOf = ({ kind }: RoomInfo) => gameOf(kind)?.chairs ?? 0;

/** Games without a table, by level and friend room. */
const announced = (played: number[], amongFriends: number[]) =>
  [...played.map((kind) => levels(kind, 1)[0]), ...amongFriends.map(friendRoom)].filter((info) => !chairsOf(info));

/** Only announced, each to its edition, so that it shows its own tiles and tabs. */
export const EDITION_ROOMS: Partial<Record<number, readonly RoomInfo[]>> = {
  205: announced([205, 108, 115, 119, 121, 212, 102], [205, 108, 212, 102]),
  299: announced([197], []),
};

/** Throws for a room that the list does not hold. */
export function roomInfo(kind: number, id: number): RoomInfo {
  const found = ROOMS.find((info) => info.kind === kind && info.id === id);
  if (!found) throw new Error(`no room ${id} of kind ${kind}`);
  return found;
}
