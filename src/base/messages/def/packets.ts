// The heads of packets and of in-process messages, with their sizes and ports.
import { nested, record, u8, u16, u32 } from '../../codec/index.ts';

/** The aux server listens one port higher. */
export const PORT_LOGON_SERVER = 9002;
export const PORT_GATE_SERVER = 9006;
export const PORT_MATCH_SERVER = 9008;
export const PORT_RECORD_SERVER = 9009;
export const PORT_CENTER_SERVER = 9010;

export const SOCKET_VER = 68;
/** The largest packet body. */
export const SOCKET_PACKAGE = 2048;
/** The block in which one outgoing packet is built. */
export const SOCKET_BUFFER = SOCKET_PACKAGE + 16;
/** One connection's receive buffer. */
export const MAX_BUFFERSIZE = 40960;

export const MDM_KN_COMMAND = 0;
export const SUB_KN_DETECT_SOCKET = 1;

/** The half of the head that travels unscrambled. */
export class CMD_Info extends record(4, {
  wDataSize: u16(0), // the whole packet, head included
  cbCheckCode: u8(2),
  cbMessageVer: u8(3),
}) {}

export class CMD_Command extends record(4, {
  wMainCmdID: u16(0),
  wSubCmdID: u16(2),
}) {}

export class CMD_Head extends record(8, {
  CmdInfo: nested(0, CMD_Info),
  CommandInfo: nested(4, CMD_Command),
}) {}

export class CMD_Buffer extends record(2056, {
  Head: nested(0, CMD_Head),
  cbBuffer: u8(8, SOCKET_PACKAGE),
}) {}

/** The heartbeat; the client echoes it unchanged. */
export class CMD_KN_DetectSocket extends record(8, {
  dwSendTickCount: u32(0),
  dwRecvTickCount: u32(4),
}) {}

export const IPC_VER = 1;
export const IPC_IDENTIFIER = 1;
/** The largest in-process message. */
export const IPC_PACKAGE = 4096;
export const IPC_BUFFER = 32 + IPC_PACKAGE;

export class IPC_Head extends record(8, {
  wVersion: u16(0),
  wDataSize: u16(2),
  wMainCmdID: u16(4),
  wSubCmdID: u16(6),
}) {}

export class IPC_Buffer extends record(4104, {
  Head: nested(0, IPC_Head),
  cbBuffer: u8(8, IPC_PACKAGE),
}) {}
