// The gate's messages: the JSON channel and the web relay. Texts are UTF-8, and requests are sent cut short.
import { i32, nested, record, text } from '../codec/index.ts';
import { tagUserLogonInfo } from './def/GlobalDef.ts';

export const MDM_GG_GATE = 1;
export const SUB_GG_GATE_LOGON = 1;
export const SUB_GG_GATE_WEB = 2;
export const SUB_GG_GATE_WS = 3;
export const SUB_GG_GATE_LOGON_RESP = 101;
export const SUB_GG_GATE_WEB_RESP = 102;
export const SUB_GG_GATE_WS_RESP = 103;

// What a message of the JSON channel does
/** Opens the channel; the answer has `nFlag` 0 when it is open. */
export const AT_CONNECT = 0;
/** One whole message. */
export const AT_MSG = 1;
export const AT_CLOSE = 2;
export const AT_ALREADYCONNECT = 3;
export const AT_ERROR = 4;
// The pieces of a long message from the gate
export const AT_MSG_START = 5;
export const AT_MSG_BLOCK = 6;
export const AT_MSG_END = 7;

// Which service a relayed address belongs to
export const WT_CONFIG = 0;
export const WT_SSL = 1;

export class CMD_GATE_WS extends record(1060, {
  nAskid: i32(0),
  nUserID: i32(4),
  nActionType: i32(8),
  logoninfo: nested(12, tagUserLogonInfo),
  nLen: i32(32), // bytes of szMsg
  szMsg: text(36, 1024),
}) {}

export class CMD_GATE_WSResp extends record(1040, {
  nAskid: i32(0),
  nActionType: i32(4),
  nFlag: i32(8), // not 0 with AT_MSG: the client drops the connection
  nLen: i32(12),
  szMsg: text(16, 1024),
}) {}

export class CMD_GATE_Web extends record(1060, {
  nAskid: i32(0), // comes back in the reply
  nUserID: i32(4),
  logoninfo: nested(8, tagUserLogonInfo),
  nWebType: i32(28),
  nLen: i32(32), // bytes of szUrl
  szUrl: text(36, 1024),
}) {}

export class CMD_GATE_WebResp extends record(1036, {
  nAskid: i32(0),
  nFlag: i32(4), // 0 when the gate performed the request
  nLen: i32(8),
  szResult: text(12, 1024),
}) {}
