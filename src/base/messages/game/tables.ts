// What a room tells about itself and its tables, and its system messages.
import { i32, record, text, u8, u16, u32 } from '../../codec/index.ts';

export const MDM_GR_INFO = 3;
export const SUB_GR_SERVER_INFO = 100;
export const SUB_GR_ORDER_INFO = 101;
export const SUB_GR_MEMBER_INFO = 102;
export const SUB_GR_COLUMN_INFO = 103;
export const SUB_GR_CONFIG_FINISH = 104;

export const MDM_GR_STATUS = 4;
export const SUB_GR_TABLE_INFO = 100;
export const SUB_GR_TABLE_STATUS = 101;
export const SUB_GR_START_GAMECLIENT = 102;
export const SUB_GR_TABLE_INFO2 = 103;
export const SUB_GR_TABLE_STATUS2 = 104;

export const MDM_GR_SYSTEM = 10;
export const SUB_GR_MESSAGE = 100;
export const SUB_GR_SYSMESSAGE = 101;

export const MDM_GR_SERVER_INFO = 11;
export const SUB_GR_ONLINE_COUNT_INFO = 100;

// The bits of a system message's type
export const SMT_INFO = 1;
/** A table shows the text in a message box. */
export const SMT_EJECT = 2;
export const SMT_GLOBAL = 4;
export const SMT_POP = 16;
/** A table shows the text as a broadcast line. */
export const SMT_BROADCAST_INFO = 32;
/** Ends the visit, as does `SMT_INTERMIT_LINE`. */
export const SMT_CLOSE_ROOM = 4096;
export const SMT_INTERMIT_LINE = 16384;

export const STATUS = { TS_FREE: 0, TS_BEGIN: 1, TS_PLAYING: 2, TS_DISS: 3, TS_END: 4 } as const;

export class CMD_GR_ServerInfo extends record(8, {
  wKindID: u16(0),
  wGameGenre: u16(2),
  wTableCount: u16(4),
  wChairCount: u16(6), // per table
}) {}

export class CMD_GR_TableInfo extends record(0, {}) {}

export class tagTableStatus extends record(8, {
  bTableLock: u8(0),
  bPlayStatus: u8(1),
  dwTablePlayRanderTimes: u32(4),
}) {}

/** The series played at the player's own table. */
export class CMD_GR_TableInfo2 extends record(48, {
  wTableID: u16(0),
  wTablePlayRanderTimes: u16(2), // hands played so far
  nJS: i32(4), // hands in the series
  dwTableOwner: u32(8),
  pass: text(12, 32), // the room number
  nFeeType: i32(44), // 1: played for score, else for gold
}) {}

export class CMD_GR_TableStatus extends record(8, {
  wTableID: u16(0),
  bPlayStatus: u8(2),
  bTableLock: u8(3),
  dwTablePlayRanderTimes: u32(4), // hands played so far
}) {}

export class CMD_GR_TableStatus2 extends record(8, {
  wRoundKey: u32(0), // the series' key, 32 bits despite its name
  wTableID: u16(4),
  wTableStatus: u16(6),
}) {}

/** The body is exactly 4 + `wMessageLength` bytes. */
export class CMD_GR_Message extends record(1028, {
  wMessageType: u16(0),
  wMessageLength: u16(2),
  szContent: text(4, 1024), // GBK
}) {}
