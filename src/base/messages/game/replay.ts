// The record server's stream of a played series: a start marker, the packets, an end marker.
import { i32, nested, record, text, u8, u32 } from '../../codec/index.ts';
import { CMD_Head } from '../def/GlobalDef.ts';

export const MDM_GR_RECORD = 9;

export const SubCmdRecord = {
  SUB_GR_REQ_RECORD: 1,
  SUB_GR_RESP_RECORD: 2,
  SUB_GR_RECORD_BATCH: 3,
  SUB_GR_RECORD_ERROR: 4,
} as const;

export const BatchType = { START: 1, END: 2 } as const;
export const Result = { SUCCESSED: 0, FAILED: 1 } as const;

export class CMD_GR_ReqRecord extends record(16, {
  nUserid: i32(0),
  nPass: i32(4), // the room number
  nKind: i32(8),
  dwRoundKey: u32(12), // the series' time in seconds
}) {}

export class CMD_GR_RecordBatch extends record(8, {
  batchType: i32(0),
  count: i32(4), // with START: packets to follow
}) {}

export class CMD_GR_RecordError extends record(132, {
  type: i32(0), // a Result
  errMsg: text(4, 128), // GBK
}) {}

/** One recorded packet. Unlike a live head's, its `wDataSize` counts the body alone. */
export class CMD_Record_Buffer extends record(1032, {
  Head: nested(0, CMD_Head),
  cbBuffer: u8(8, 1024),
}) {}

export class CMD_GR_RespRecord extends record(1032, {
  data: nested(0, CMD_Record_Buffer),
}) {}
