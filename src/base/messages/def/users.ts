// Users as rooms and tables know them.
import { f64, i16, i32, i64, nested, record, text, u8, u16, u32 } from '../../codec/index.ts';

/** The user has left. */
export const US_NULL = 0;
/** In the room, at no table. */
export const US_FREE = 1;
export const US_SIT = 2;
export const US_READY = 3;
export const US_LOOKON = 4;
export const US_PLAY = 5;
/** Dropped during a game. */
export const US_OFFLINE = 6;

export const INVALID_TABLE = 0xffff;
export const INVALID_CHAIR = 0xffff;
export const MAX_CHAIR = 100;
export const MAX_CHAT_LEN = 512;
export const MAX_ITEM_NUM = 30;
export const MAX_USER_IN_HANDLE_GOLD = 1e9;

// Bytes of a user's texts
export const NAME_LEN = 32;
export const PASS_LEN = 33;
export const MAC_LEN = 33;
export const GROUP_LEN = 32;
export const E_MAIL_LEN = 30;
export const QQ_LEN = 13;
export const README_LEN = 200;
export const ADRR_ELN = 20; // address
export const WORK_LEN = 30;
export const XUEXING_LEN = 6; // blood group
export const XINGZUO_LEN = 8; // star sign
export const XUELI_LEN = 6; // education
export const SHENGGAO_LEN = 3; // height
export const NIANLING_LEN = 3; // age
export const DAAN_LEN = 20; // answer
export const WENTI_LEN = 20; // question
export const PWD_QUESTION_LEN = 30;
export const REG_NAME_MAX = 16;
export const MOBILE_TEL_LEN = 12;

export class tagUserScore extends record(128, {
  lGold: i64(0),
  lScore: i32(8),
  lWinCount: i32(12),
  lLostCount: i32(16),
  lDrawCount: i32(20),
  lFleeCount: i32(24),
  lExperience: i32(28),
  wMemberAddtime: u16(32),
  sbyItemNum: i16(34, MAX_ITEM_NUM),
  szMemberOverTime: f64(96), // end of membership
  lLessPlayerNum: i32(104),
  logonattime: u32(108), // the table keeps it as the user's game time
  lBeauty: i32(112), // charm
  lJiesun: i32(116),
  lRose: i32(120),
}) {}

/** The fixed head of a user's arrival; tagged items follow it. */
export class tagUserInfoHead extends record(248, {
  wFaceID: u16(0),
  cbGender: u8(2),
  cbMember: u8(3),
  dwUserID: u32(4),
  dwGroupID: u32(8),
  dwUserRight: u32(12),
  dwMasterRight: u32(16),
  wTableID: u16(20),
  wChairID: u16(22),
  wNetDelay: u16(24),
  cbUserStatus: u8(26), // the low four bits are the status
  UserScoreInfo: nested(32, tagUserScore),
  gametime: u32(160),
  szMemberOverTime: f64(168),
  byItemNum: i16(174, MAX_ITEM_NUM), // does overlap the last two bytes of the field above; nobody reads either
  cbCameraStatus: u8(234),
  cbFaceEnable: u8(235),
  lBeauty: i32(236), // charm
  lRose: i32(240),
}) {}

/** What the room and the table keep of each user; no message carries it whole. */
export class tagUserData extends record(144, {
  wFaceID: u16(0),
  cbGender: u8(2),
  cbMember: u8(3),
  dwUserID: u32(4),
  dwGroupID: u32(8),
  dwUserRight: u32(12),
  dwMasterRight: u32(16),
  szName: text(20, 32),
  szGroupName: text(52, 32),
  lGold: i64(88),
  lScore: i32(96),
  lWinCount: i32(100),
  lLostCount: i32(104),
  lDrawCount: i32(108),
  lFleeCount: i32(112),
  lExperience: i32(116),
  wTableID: u16(120),
  wChairID: u16(122),
  wNetDelay: u16(124),
  cbUserStatus: u8(126),
  cbCameraStatus: u8(127),
  cbCompanion: u8(128),
  cbFaceEnable: u8(129),
  gametime: u32(132),
  lBeauty: i32(136), // charm
  lRose: i32(140),
}) {}

export class tagUserStatus extends record(8, {
  wTableID: u16(0),
  wChairID: u16(2),
  wNetDelay: u16(4),
  cbUserStatus: u8(6),
}) {}

export class tagOptionBuffer extends record(33, {
  cbBufferLen: u8(0),
  cbOptionBuf: u8(1, 32),
}) {}
