// Aux messages about gold, membership and items. A `result` other than 0 is a refusal, explained in `errMsg`.
import { i32, i64, record, text, u16, u32, u64 } from '../../codec/index.ts';
import { byUserid, digestsAt } from './auxRequests.ts';

/** Request and reply share the number, as do those of `SUB_GP_TRAN_GAMEGOLD_NEW`. */
export const SUB_GP_ASK_GOLD = 116;
export const SUB_GP_TRAN_GAMEGOLD = 117;
export const SUB_AUXI_REQ_EXCHANGE_ITEM = 122;
export const SUB_AUXI_RESP_EXCHANGE_ITEM = 123;
export const SUB_AUXI_REQ_EXCHANGE_MEMBER = 124;
export const SUB_AUXI_RESP_EXCHANGE_MEMBER = 125;
export const SUB_AUXI_REQ_USER_GOLD = 126;
export const SUB_AUXI_RESP_USER_GOLD = 127;
export const SUB_AUXI_REQ_USER_ITEM = 128;
export const SUB_AUXI_RESP_USER_ITEM = 129;
export const SUB_AUXI_REQ_SET_ITEM = 130;
export const SUB_AUXI_RESP_SET_ITEM = 131;
export const SUB_GP_TRAN_GAMEGOLD_NEW = 132;
export const SUB_AUXI_USING_ITEMS = 146;
export const SUB_AUXI_USING_ITEMS_RESP = 147;
export const SUB_AUXI_REQ_EXCHANGE_DAY_MEMBER = 148;
export const SUB_AUXI_RESP_EXCHANGE_DAY_MEMBER = 149;

/** Request and reply. */
export class CMD_GP_AskGold extends record(16, {
  dwUserID: u32(0),
  wKindID: u16(4), // 0 the safe box, 1 the purse
  lGold: i64(8),
}) {}

/** Moves gold between the safe box (0) and the purse (1). */
export class CMD_GP_TranGameGold extends record(112, {
  dwUserID: u32(0),
  wKindID: u16(4), // the side it leaves
  wToKindID: u16(6),
  lGold: i64(8),
  ...digestsAt(16),
  szLocalMac: text(82, 20),
  dwClientIP: u32(104),
}) {}

export class CMD_GP_TranGameGoldR extends record(24, {
  wKindID: u16(0),
  wToKindID: u16(2),
  lGold1: i64(8), // now on the wKindID side
  lGold2: i64(16), // now on the wToKindID side
}) {}

export class CMD_Auxi_ReqUserGold extends record(74, {
  subid: i32(0),
  userid: i32(4),
  ...digestsAt(8),
}) {}

/** May come unasked on any aux connection. */
export class CMD_Auxi_RespUserGold extends record(96, {
  result: i32(0),
  nUserID: i32(4),
  bodyGold: i32(8), // the purse
  gold: i32(12),
  diamond: i32(16),
  isInGame: i32(20),
  gift: i32(24),
  pay: i32(28),
  errMsg: text(32, 64),
}) {}

const memberRequest = {
  userid: i32(0),
  type: i32(4),
  cnt: i32(8),
  ...digestsAt(12),
};

const memberReply = {
  result: i32(0),
  type: i32(4),
  cnt: i32(8),
  memberMonths: i32(12), // despite its name read with membershipOfOrder
  endtime: u64(16), // seconds of membership left
  errMsg: text(24, 64),
};

/** Buys `cnt` months (`type` 1) or years (`type` 2). */
export class CMD_Auxi_ReqExchangeMember extends record(80, memberRequest) {}
export class CMD_Auxi_RespExchangeMember extends record(88, memberReply) {}

/** Buys `cnt` days with diamonds (`type` 1) or gold (`type` 2). */
export class CMD_Auxi_ReqExchangeDayMember extends record(80, memberRequest) {}
export class CMD_Auxi_RespExchangeDayMember extends record(88, memberReply) {}

export class CMD_Auxi_ReqExchangeItem extends record(84, {
  userid: i32(0),
  itemid: i32(4),
  cnt: i32(8),
  use: i32(12), // 1 puts it into use at once
  ...digestsAt(16),
}) {}

export class CMD_Auxi_RespExchangeItem extends record(84, {
  result: i32(0),
  itemid: i32(4),
  num: i32(8),
  diamond: i32(12),
  use: i32(16),
  errMsg: text(20, 64),
}) {}

export class CMD_Auxi_ReqUserItem extends record(72, byUserid) {}

/** One piece of the list of owned items. */
export class CMD_Auxi_RespUserItem extends record(1108, {
  result: i32(0),
  nUserID: i32(4),
  size: i32(8), // entries in this piece
  sendCount: i32(12),
  index: i32(16), // 0 replaces the list, later pieces extend it
  items: text(20, 1024), // "id,count,end time" joined by "|"
  errMsg: text(1044, 64),
}) {}

/** Wears an item. */
export class CMD_Auxi_ReqSetItem extends record(80, {
  userid: i32(0),
  itemid: i32(4),
  use: i32(8),
  ...digestsAt(12),
}) {}

export class CMD_Auxi_RespSetItem extends record(76, {
  result: i32(0),
  itemid: i32(4),
  olditemid: i32(8),
  errMsg: text(12, 64),
}) {}

/** May come unasked on any aux connection. */
export class CMD_AUXI_UsingItemsResp extends record(104, {
  userId: i32(0),
  items: text(4, 100), // worn item ids joined by ","
}) {}
