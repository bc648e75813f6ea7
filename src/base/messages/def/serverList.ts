// The games and rooms that the logon server lists. Names are GBK.
import { bool, i32, nested, record, text, u8, u16, u32 } from '../../codec/index.ts';
import { tagUserLogonInfo } from './client.ts';

export const TYPE_LEN = 32;
export const KIND_LEN = 32;
export const STATION_LEN = 32;
export const SERVER_LEN = 32;
export const MODULE_LEN = 32;
export const GAMEROOM_LEN = 256;

export const ROOMMODE_NORMAL = 0;
export const ROOMMODE_AUTOJOIN = 1;
export const ROOMMODE_100 = 2;
export const ROOMMODE_FRIEND = 3;
/** Seats are assigned. */
export const ROOMMODE_NOCHEAT = 4;
export const ROOMMODE_MATCH = 5;

/** The station of the rooms whose tables are opened by players and joined by their number. */
export const STATION_FRIEND = 5;

export const GAME_GENRE_SCORE = 1;
export const GAME_GENRE_GOLD = 2;
export const GAME_GENRE_MATCH = 4;
export const GAME_GENRE_EDUCATE = 8;
export const GAME_GENRE_SCGOLD = 16;

export class tagGameKind extends record(84, {
  wSortID: u16(0),
  wTypeID: u16(2),
  wKindID: u16(4),
  dwMaxVersion: u32(8),
  dwOnLineCount: u32(12),
  szKindName: text(16, 32),
  szProcessName: text(48, 32),
  bChangScoreEnable: bool(80),
  wTax: u16(82),
}) {}

/** The client versions that a game kind accepts. */
export class tagGameKindEx extends record(32, {
  wKindID: u16(0),
  maxversion: i32(4),
  minversion: i32(8),
  logoninfo: nested(12, tagUserLogonInfo),
}) {}

/** One room. */
export class tagGameServer extends record(64, {
  wSortID: u16(0),
  wKindID: u16(2),
  wServerID: u16(4), // room id
  wStationID: u16(6), // room group
  wServerPort: u16(8),
  dwServerAddr: u32(12),
  dwOnLineCount: u32(16),
  szServerName: text(20, 32),
  cbRoomMode: u8(52),
  dwVideoServerAddr: u32(56),
  wVideoServerPort: u16(60),
  wRoomGenre: u16(62),
}) {}

/** One room's limits, address and rule. */
export class tagGameServerEx extends record(324, {
  wKindID: u16(0),
  wServerID: u16(2),
  dwGameLimitMask: u32(4), // ROOM_LIMIT bits
  lScoreMost: i32(8),
  lScoreLeast: i32(12),
  lGoldLeast: i32(16),
  lGoldMost: i32(20),
  lBeautyLeast: i32(24), // charm
  lBeautyMost: i32(28),
  szAddr: text(32, 32),
  nRuleLen: i32(64),
  szRule: text(68, 256),
}) {}

export class tagGameType extends record(36, {
  wSortID: u16(0),
  wTypeID: u16(2),
  szTypeName: text(4, 32),
}) {}

export class tagGameProcess extends record(84, {
  wSortID: u16(0),
  wTypeID: u16(2),
  wKindID: u16(4),
  wServerPort: u16(6),
  dwServerAddr: u32(8),
  dwMaxVersion: u32(12),
  dwOnLineCount: u32(16),
  szKindName: text(20, 32),
  szProcessName: text(52, 32),
}) {}

export class tagGameStation extends record(40, {
  wSortID: u16(0),
  wKindID: u16(2),
  wJoinID: u16(4),
  wStationID: u16(6),
  szStationName: text(8, 32),
}) {}
