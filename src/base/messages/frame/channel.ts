// What the room client tells the table scene inside the process.
import { nested, record, text, u8, u16, u32 } from '../../codec/index.ts';
import { CMD_Command, SOCKET_PACKAGE, tagOptionBuffer, tagUserScore } from '../def/GlobalDef.ts';

export const IPC_MAIN_SOCKET = 1;
export const IPC_SUB_SOCKET_SEND = 1;
export const IPC_SUB_SOCKET_RECV = 2;

export const IPC_MAIN_CONFIG = 2;
export const IPC_SUB_SERVER_INFO = 1;
export const IPC_SUB_COLUMN_INFO = 2;

export const IPC_MAIN_USER = 3;
export const IPC_SUB_USER_COME = 1;
export const IPC_SUB_USER_STATUS = 2;
export const IPC_SUB_USER_SCORE = 3;
export const IPC_SUB_GAME_START = 4;
export const IPC_SUB_GAME_FINISH = 5;
export const IPC_SUB_CAMERA_STATUS = 6;

export const IPC_MAIN_CONCTROL = 4;
export const IPC_SUB_START_FINISH = 1;
export const IPC_SUB_CLOSE_FRAME = 2;
export const IPC_SUB_SOCKET_CLOSE = 3;
export const IPC_SUB_SOCKET_TIMEOUT = 4;
export const IPC_SUB_SEAT_REFUSED = 5;

/** A relayed frame or game packet; the size given with it is this record's plus the body's. */
export class IPC_SocketPackage extends record(2052, {
  Command: nested(0, CMD_Command),
  cbBuffer: u8(4, SOCKET_PACKAGE), // left empty
}) {
  /** The decoded packet, head included; absent when it has no body. */
  declare dataview?: DataView;
}

/** The room, and the player's place in it. */
export class IPC_GF_ServerInfo extends record(116, {
  dwUserID: u32(0),
  wTableID: u16(4),
  wChairID: u16(6),
  wKindID: u16(8),
  wServerID: u16(10),
  wGameGenre: u16(12),
  wChairCount: u16(14),
  szKindName: text(16, 32),
  szServerName: text(48, 32),
  OptionBuffer: nested(80, tagOptionBuffer),
}) {}

export class IPC_UserStatus extends record(12, {
  dwUserID: u32(0),
  wChairID: u16(4),
  wNetDelay: u16(6),
  cbUserStatus: u8(8), // below US_SIT: has left the table
}) {}

export class IPC_UserScore extends record(136, {
  dwUserID: u32(0),
  UserScore: nested(8, tagUserScore),
}) {}
