// The messages that every table shares. Chat, system texts and prompts are GBK.
import { i32, record, text, u8, u16, u32 } from '../../codec/index.ts';
import { fourFaces } from '../def/rows.ts';

/** Each game's own messages. */
export const MDM_GF_GAME = 100;
export const MDM_GF_FRAME = 101;
export const MDM_GF_TOOLS = 102;

export const SUB_GF_INFO = 1;
export const SUB_GF_USER_READY = 2;
export const SUB_GF_OPTION = 100;
export const SUB_GF_SCENE = 101;
export const SUB_GF_USER_CHAT = 200;
export const SUB_GF_MESSAGE = 300;
export const SUB_GF_EMOTION = 301;
export const SUB_GF_SOUNDCHAT = 302;
export const SUB_GF_SENDGIFT = 303;
export const SUB_GF_ALLOWLOOK = 304;
export const SUB_GF_APPLYLOOK = 305;
export const SUB_GF_REQ_DISS_TABLE = 306;
export const SUB_GF_RESP_DISS_TABLE = 307;
export const SUB_GF_DIAMOND_FEE = 308;
export const SUB_GF_VOICE = 309;
export const SUB_GF_SEND_TABLE_ITEM = 310;
export const SUB_GF_DEDUCT_ITEM = 313;
export const SUB_GF_SEND_ROOM_ITEM = 314;
export const SUB_GF_OPEN_BLESSING = 334;
export const SUB_GF_MANAGE_USER = 335;
export const SUB_GF_MANAGE_USER_RESP = 336;
export const SUB_GF_MANAGE_LIST = 337;
export const SUB_GF_MANAGE_LIST_RESP = 338;
export const SUB_GF_BROAD_CHARM = 339;
export const SUB_GF_ASKFORLEAVE = 400;
export const SUB_GF_LEFTMONEY = 401;
export const SUB_GF_PLAYER_DISMISS_STATE = 402;
export const SUB_GF_REQ_DISSTABLE_INFO = 403;
export const SUB_GF_PLAYSOUND = 500;

export const GS_FREE = 0;
export const GS_PLAYING = 100;

/** The bit of a system message that closes the table. */
export const SMT_CLOSE_GAME = 4096;

/** A chair's answer in the vote to dissolve; one refusal ends the vote. */
export const DismissState = {
  STATE_NONE: 0,
  STATE_REPLYING: 1,
  STATE_REPLY_DISSMIS: 2,
  STATE_REPLY_CONTINUE_GAME: 3,
} as const;

/** Asks for the table's option and scene messages. */
export class CMD_GF_Info extends record(1, {
  bAllowLookon: u8(0),
}) {}

export class CMD_GF_Option extends record(2, {
  bGameStatus: u8(0),
  bAllowLookon: u8(1),
}) {}

/** The body is exactly 16 + `wChatLength` bytes. */
export class CMD_GF_UserChat extends record(528, {
  wChatLength: u16(0), // text bytes + 1
  crFontColor: u32(4),
  dwSendUserID: u32(8),
  dwTargetUserID: u32(12),
  szChatMessage: text(16, 512),
}) {}

/** The body is exactly 4 + `wMessageLength` bytes. */
export class CMD_GF_Message extends record(1028, {
  wMessageType: u16(0), // SMT_ bits
  wMessageLength: u16(2),
  szContent: text(4, 1024),
}) {}

/** Sent cut short behind the address. */
export class CMD_GF_Voice extends record(272, {
  chair: i32(0),
  userid: i32(4),
  sec: i32(8),
  urllen: i32(12),
  url: text(16, 256),
}) {}

/** A charm item given from chair to chair. */
export class CMD_GF_SendGift extends record(20, {
  from: i32(0),
  to: i32(4),
  gift: i32(8),
  fromuserid: i32(12),
  touserid: i32(16),
}) {}

/** A charm item thrown at a player. */
export class CMD_GF_SendTableItem extends record(24, {
  fromChairId: i32(0),
  toChairId: i32(4),
  fromUserId: i32(8),
  toUserId: i32(12),
  itemId: i32(16),
  charmAdd: i32(20), // filled by the server
}) {}

/** A charm item thrown in the charm room. */
export class CMD_GF_SendRoomItem extends record(16, {
  fromUserId: i32(0),
  toUserId: i32(4), // 0: everybody
  itemId: i32(8),
  charmAdd: i32(12), // 0 in the sender's echo: today's limit is reached
}) {}

/** A player shows or hides the cards from a watcher. */
export class CMD_GF_AllowLook extends record(8, {
  userid: i32(0), // the watcher
  look: u8(4),
}) {}

/** A watcher asks this player to show the cards. */
export class CMD_GF_ApplyLook extends record(8, {
  chairid: i32(0),
  userid: i32(4),
}) {}

/** A request to dissolve; the client sends the first 4 bytes only. */
export class CMD_GF_ReqDissTable extends record(260, {
  userid: i32(0), // from the server 0 offers to ask, any other is who asked
  msg: text(4, 256),
}) {}

export class CMD_GF_RespDissTable extends record(8, {
  userid: i32(0),
  opcode: i32(4), // 1 dissolve, 0 play on
}) {}

export class CMD_GF_ReqDissTableInfo extends record(12, {
  totalWaitTime: i32(0), // seconds, and who does not answer in time agrees
  curWaitTime: i32(4), // seconds left
  dissChairID: i32(8), // who asked
}) {}

export class CMD_GF_PlayerDismissState extends record(200, {
  state: i32(0, 50), // a DismissState for each chair
}) {}

export class CMD_GF_DiamondFee extends record(8, {
  diamond: i32(0),
  orig: i32(4),
}) {}

/** Spends owned items. */
export class CMD_GF_DeductItem extends record(24, {
  chairId: i32(0),
  userId: i32(4),
  itemId: i32(8),
  cnt: i32(12), // 1 kick card kicks, 3 blacklist
  toChairId: i32(16), // always -1
  toUserId: i32(20), // whom to kick or blacklist
}) {}

export class CMD_GF_OpenBlessing extends record(12, {
  chairId: i32(0),
  userId: i32(4),
  type: i32(8), // 1 begins, 2 ends
}) {}

export class CMD_GF_BroadCharm extends record(12, {
  chairId: i32(0),
  userId: i32(4),
  charm: i32(8), // the change
}) {}

// The two blacklists of a user
export const BARRED_BY_ME = 2;
export const BARRING_ME = 3;

/** Asks for a page of a blacklist. */
export class CMD_GF_ManageList extends record(8, {
  type: i32(0), // BARRED_BY_ME or BARRING_ME
  pageNum: i32(4), // from 1
}) {}

export class CMD_GF_ManageListResp extends record(1656, {
  type: i32(0),
  pageNum: i32(4),
  totalPage: i32(8),
  count: i32(12), // rows in use
  blackCount: i32(16),
  blackLimit: i32(20),
  userId: i32(24, 4),
  diamond: i32(40, 4),
  gold: i32(56, 4),
  charm: i32(72, 4),
  frameItemId: i32(88, 4),
  memberOrder: i32(104, 4), // read with membershipOfMonths
  ...fourFaces(120),
}) {}

/** Takes a user off the player's blacklist. */
export class CMD_GF_ManageUser extends record(16, {
  type: i32(0),
  isAdd: i32(4),
  targetUserId: i32(8),
  pageNum: i32(12), // the page to ask for again
}) {}

export class CMD_GF_ManageUserResp extends record(20, {
  type: i32(0),
  isAdd: i32(4),
  targetUserId: i32(8),
  pageNum: i32(12),
  falg: i32(16), // 0 success
}) {}
