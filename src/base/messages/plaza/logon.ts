// The logon server's conversation: one request, the answer, the server list, the end.
import { f64, i32, i64, nested, record, text, u8, u16, u32 } from '../../codec/index.ts';
import { tagUserLogonInfo } from '../def/GlobalDef.ts';

export const VER_PLAZA_LOW = 13;
export const VER_PLAZA_HIGH = 13;

export const MDM_GP_LOGON = 7;
export const SUB_GP_LOGON_ACCOUNTS = 1;
export const SUB_GP_LOGON_USERID = 2;
export const SUB_GP_REGISTER_ACCOUNTS = 3;
export const SUB_GP_AUTOREG = 4;
export const SUB_GP_LOGON_ACCOUNTS2 = 5;
export const SUB_GP_REGISTER_ACCOUNTS2 = 6;
export const SUB_GP_AUTOREG2 = 7;
export const SUB_GP_LOGIN3RD = 8;
export const SUB_GP_LOGON_SUCCESS = 100;
export const SUB_GP_LOGON_ERROR = 101;
export const SUB_GP_LOGON_FINISH = 102;
/** Read on the aux channel only; its body is a `CMD_GP_LogonError`. */
export const SUB_GP_MESSAGEBOX = 103;
export const SUB_GP_AUTOUPDATE = 104;

export const MDM_GP_SERVER_LIST = 2;
export const SUB_GP_LIST_TYPE = 100;
export const SUB_GP_LIST_KIND = 101;
export const SUB_GP_LIST_STATION = 102;
export const SUB_GP_LIST_SERVER = 103;
export const SUB_GP_LIST_FINISH = 104;
export const SUB_GP_LIST_CONFIG = 105;
export const SUB_GP_LIST_PROCESS = 106;
export const SUB_GP_LIST_KINDEX = 107;
export const SUB_GP_LIST_SERVEREX = 108;
export const SUB_GP_LIST_SERVER_APPEND = 203;

export const MDM_GP_SYSTEM = 3;
export const SUB_GP_VERSION = 100;
export const SUB_GP_SYS_MESSAGE = 102;
export const SUB_GP_REQVERSION = 103;
export const SUB_GP_RESPVERSION = 104;

export const ERC_GP_LOGON_SUCCESS = 0;
export const ERC_GP_ACCOUNTS_NOT_EXIST = 1;
/** The account is barred. */
export const ERC_GP_LONG_NULLITY = 2;
export const ERC_GP_PASSWORD_ERCOR = 3;
/** The machine identity is refused. */
export const ERC_GP_MAC_ERROR = 4;
export const ERC_GP_AUTOREG_ERROR = 5;

/** The older account logon; this client never sends it. */
export class CMD_GP_LogonByAccounts extends record(156, {
  dwPlazaVersion: u32(0),
  byRequestAutoUpdate: u8(4),
  szMD5: text(5, 33),
  szAccounts: text(38, 32),
  szPassWord: text(70, 33),
  szRealityPass: text(103, 33),
  szLocalMac: text(136, 20),
}) {}

/** Logon by account and password. */
export class CMD_GP_LogonByAccounts2 extends record(196, {
  dwPlazaVersion: u32(0),
  byRequestAutoUpdate: u8(4),
  szMD5: text(5, 33),
  szAccounts: text(38, 32),
  szPassWord: text(70, 33), // MD5 digest
  szRealityPass: text(103, 33),
  szLocalMac: text(136, 33), // the device's client serial
  logoninfo: nested(172, tagUserLogonInfo),
  dwClientIP: u32(192), // as inet_addr packs it
}) {}

export class CMD_GP_LogonByUserID extends record(64, {
  dwPlazaVersion: u32(0),
  dwUserID: u32(4),
  szPassWord: text(8, 33),
  logoninfo: nested(44, tagUserLogonInfo),
}) {}

export class CMD_GP_RegisterAccounts2 extends record(196, {
  dwPlazaVersion: u32(0),
  szAccounts: text(4, 33),
  szPassWord: text(37, 34),
  szNickName: text(71, 33),
  TuiJieRen: text(104, 33), // the referrer
  cbGender: u8(137),
  szLocalMac: text(138, 33),
  logoninfo: nested(172, tagUserLogonInfo),
  dwClientIP: u32(192),
}) {}

export class CMD_GP_AutoReg extends record(92, {
  dwPlazaVersion: u32(0),
  szPassWord: text(4, 34),
  szLocalMac: text(38, 33),
  logoninfo: nested(72, tagUserLogonInfo),
}) {}

/** Guest logon; the first one registers the guest. */
export class CMD_GP_AutoReg2 extends record(136, {
  dwPlazaVersion: u32(0),
  szPassWord: text(4, 34), // digest of the guest token
  szLocalMac: text(38, 33), // the guest's open id
  logoninfo: nested(72, tagUserLogonInfo),
  szNickName: text(92, 33),
  cbGender: u8(125),
  faceid: i32(128),
  dwClientIP: u32(132),
}) {}

/** Logon through the chat platform or with a phone code. */
export class CMD_GP_Login3rd extends record(160, {
  szAccounts: text(0, 33),
  szToken: text(33, 33), // digest of the token
  szNickName: text(66, 33),
  szLocalMac: text(99, 33),
  usertype: i32(132), // the logon kind less LOGON_KIND_3RD_START
  logoninfo: nested(136, tagUserLogonInfo),
  dwClientIP: u32(156),
}) {}

/** An instant-message server. */
export class IMServerInfo extends record(20, {
  wServerID: u16(0),
  dwOnLineCount: u32(4),
  dwMaxOnLineCount: u32(8),
  dwIMServerIP: u32(12),
  wIMPort: u16(16),
}) {}

/** Tagged items follow it to the end of the body. */
export class CMD_GP_LogonSuccess extends record(112, {
  cbGender: u8(0),
  cbMember: u8(1), // read with membershipOfOrder
  wFaceID: u16(2),
  dwUserID: u32(4),
  dwGroupID: u32(8),
  dwExperience: u32(12),
  dwUserRight: u32(16),
  dwMasterRight: u32(20),
  dwUserFaceServerAddr: u32(24),
  wUserFaceServerPort: u16(28),
  usertype: i32(32), // 1 is a guest of the mini-game
  iGold: i64(40),
  iBeauty: i32(48), // charm, but the tail's item counts
  gametime: u32(52),
  cbFaceEnable: u8(56),
  dbMemberOverTime: f64(64), // seconds of membership left
  serverinfo: nested(72, IMServerInfo, 2),
}) {}

/** May end anywhere after the code. */
export class CMD_GP_LogonError extends record(132, {
  lErrorCode: i32(0),
  szErrorDescribe: text(4, 128), // GBK
}) {}

/** The newest client version and the oldest one still accepted. */
export class CMD_GP_RespVersion extends record(8, {
  maxver: i32(0),
  minver: i32(4),
}) {}
