// The room's logon, its users and their seats. The client sends numbers below 100; the room's texts are GBK.
import { i32, i64, nested, record, text, u8, u16, u32 } from '../../codec/index.ts';
import { tagUserLogonInfo, tagUserScore } from '../def/GlobalDef.ts';

export const MDM_GR_LOGON = 1;
export const SUB_GR_LOGON_ACCOUNTS = 1;
export const SUB_GR_LOGON_USERID = 2;
export const SUB_GR_LOGON_USERID2 = 3;
export const SUB_GR_LOGON_SUCCESS = 100;
export const SUB_GR_LOGON_ERROR = 101;
export const SUB_GR_LOGON_FINISH = 102;
export const SUB_GR_TRAN_GOLD_R = 105;

export const MDM_GR_USER = 2;
export const SUB_GR_USER_SIT_REQ = 1;
export const SUB_GR_USER_LOOKON_REQ = 2;
export const SUB_GR_USER_STANDUP_REQ = 3;
export const SUB_GR_USER_LEFT_GAME_REQ = 4;
export const SUB_GR_USER_REQ_LOOK_USER = 5;
export const SUB_GR_USER_REQ_NEW_TABLE = 6;
export const SUB_GR_USER_REQ_JOIN_TABLE = 7;
export const SUB_GR_USER_SIT_FROM_LOOK = 8;
export const SUB_GR_USER_SIT_AND_READY = 9;
export const SUB_GR_USER_REQ_ENTER_MATCH_ROOM = 10;
export const SUB_GR_USER_COME = 100;
export const SUB_GR_USER_STATUS = 101;
export const SUB_GR_USER_SCORE = 102;
export const SUB_GR_SIT_FAILED = 103;
export const SUB_GR_USER_SITREADY = 104;
export const SUB_GR_USER_RESP_NEW_TABLE = 106;
export const SUB_GR_USER_DATA = 110;
export const SUB_GR_USER_CHAT = 200;
export const SUB_GR_USER_WISPER = 201;
export const SUB_GR_USER_RULE = 202;
export const SUB_GR_USER_MEMBER = 203;
export const SUB_GR_USER_INVITE = 300;
export const SUB_GR_USER_INVITE_REQ = 301;
export const SUB_GR_USERINFOR = 302;
export const SUB_GR_USER_ITEM = 320;
export const SUB_GR_CAMERA_STATUS = 400;
export const SUB_GR_PLAYER_INFOR = 500;

export const SUB_GR_CHECK_USER_JOIN_TABLE = 10;
export const SUB_GR_CHECK_USER_JOIN_TABLE_RESP = 11;

export class CMD_GR_LogonByUserID2 extends record(72, {
  dwPlazaVersion: u32(0), // 1 when entering a friend room that plays for gold
  dwProcessVersion: u32(4),
  dwUserID: u32(8),
  szPassWord: text(12, 33), // MD5 digest
  logoninfo: nested(48, tagUserLogonInfo),
  dwClientIP: u32(68),
}) {}

export class CMD_GR_LogonSuccess extends record(4, {
  dwUserID: u32(0),
}) {}

/** May end anywhere after the code. */
export class CMD_GR_LogonError extends record(132, {
  lErrorCode: i32(0), // above 100: where the user still plays, as kind × 1000 + 100 + room id
  szErrorDescribe: text(4, 128),
}) {}

/** Sent 7 + `cbPassLen` bytes long. */
export class CMD_GR_UserSitReq extends record(40, {
  wTableID: u16(0),
  wChairID: u16(2),
  wNetTimelag: u16(4),
  cbPassLen: u8(6),
  szTablePass: text(7, 33),
}) {}

/** Takes the place of the sit request in no-cheat rooms. */
export class CMD_GR_UserSitAndReady extends record(4, {
  userid: i32(0),
}) {}

export class CMD_GR_UserReqLookUser extends record(4, {
  userid: i32(0), // whose table to watch
}) {}

/** Opens a friend-room table. */
export class CMD_GR_UserReqNewTable extends record(1028, {
  userid: i32(0),
  rule: text(4, 1024), // JSON
}) {}

export class CMD_GR_UserRespNewTable extends record(32, {
  pass: text(0, 32),
}) {}

export class CMD_GR_UserReqJoinTable extends record(32, {
  pass: text(0, 32), // the six-digit room number, or the dot-joined invitation that ends with it
}) {}

export class CMD_GR_UserReqEnterMatchRoom extends record(536, {
  userid: i32(0),
  matchId: i64(8),
  matchOwner: i32(16),
  gameRule: text(20, 512),
}) {}

/** A watcher takes a seat. */
export class CMD_GR_UserSitFromLook extends record(4, {
  wTableID: u16(0),
  wChairID: u16(2),
}) {}

export class CMD_GR_UserInviteReq extends record(8, {
  wTableID: u16(0),
  dwUserID: u32(4),
}) {}

/** The room may send the text alone, so a short body does not decode as this record. */
export class CMD_GR_SitFailed extends record(260, {
  szFailedDescribe: text(0, 256),
  wTableID: u16(256),
  bSetMask: u8(258),
}) {}

export class CMD_GR_UserStatus extends record(12, {
  dwUserID: u32(0),
  wTableID: u16(4),
  wChairID: u16(6),
  wNetDelay: u16(8),
  cbUserStatus: u8(10), // US_NULL: has left the room
  cbSitReady: u8(11),
}) {}

export class CMD_GR_UserScore extends record(136, {
  dwUserID: u32(0),
  UserScore: nested(8, tagUserScore),
}) {}

/** The player's own wealth changed. */
export class CMD_GR_UserInfo extends record(20, {
  userId: i32(0),
  diamond: i32(4),
  gold: i64(8),
  charm: i32(16),
}) {}

/** One piece of the list of owned items. */
export class CMD_GR_UserItem extends record(1112, {
  result: i32(0),
  nUserID: i32(4),
  size: i32(8), // entries in this piece
  sendCount: i32(12),
  index: i32(16), // 0 replaces the list, later pieces extend it
  category: i32(20),
  items: text(24, 1024), // "id,count,end time" joined by "|"
  errMsg: text(1048, 64),
}) {}

export class CMD_GR_CheckUseJoinTable extends record(32, {
  pass: text(0, 32),
}) {}

export class CMD_GR_CheckUseJoinTableResp extends record(132, {
  flag: i32(0),
  errMsg: text(4, 128),
}) {}
