// The charm room's frame messages.
// Nicknames are Base64 of UTF-8, `memberOrder` is read with membershipOfMonths, and rank 501 means "beyond 500".
import { i32, nested, record, text, u16, u32 } from '../../codec/index.ts';

export const SUB_GF_RANK_LIST = 311;
export const SUB_GF_RANK_CHAT = 312;
export const SUB_GF_RANK_USER_DATA = 315;
export const SUB_GF_RANK_ROOM_USER_LIST = 316;
export const SUB_GF_RANK_ROOM_USER_LIST_RESP = 317;
export const SUB_GF_SEARCH_USER_RANK_DATA = 318;
export const SUB_GF_SEARCH_USER_RANK_DATA_RESP = 319;
export const SUB_GF_CROWD_RANK = 321;
export const SUB_GF_CROWD_RANK_RESP = 322;
export const SUB_GF_CROWD_COUNT = 323;
export const SUB_GF_CROWD_COUNT_RESP = 324;
export const SUB_GF_TASK_LIST = 325;
export const SUB_GF_TASK_LIST_RESP = 326;
export const SUB_GF_TASK_REWARD = 327;
export const SUB_GF_TASK_REWARD_RESP = 328;
export const SUB_GF_RANK_CHAT_RESP = 329;
export const SUB_GF_CHARM_LOG = 330;
export const SUB_GF_CHARM_LOG_RESP = 331;
export const SUB_GF_CHARM_USER_LOG = 332;
export const SUB_GF_CHARM_USER_LOG_RESP = 333;

export const FLAG = { OK: 0, NO_EXIST_DATA: 1 } as const;
export const TASKFLAG = { OK: 0, ERR: 1 } as const;

/** The player's own standing. */
export class CMD_GF_RankUserData extends record(404, {
  userId: i32(0),
  charm: i32(4),
  rank: i32(8),
  frameItemId: i32(12),
  memberOrder: i32(16),
  nickName: text(20, 128),
  faceUrl: text(148, 256),
}) {}

/** One row of the ranking. */
export class CMD_GF_RankList extends record(412, {
  totalCount: i32(0),
  userId: i32(4),
  charm: i32(8),
  rank: i32(12),
  online: i32(16),
  frameItemId: i32(20),
  memberOrder: i32(24),
  nickName: text(28, 128),
  faceUrl: text(156, 256),
}) {}

export class CMD_GF_RankRoomUserList extends record(4, {
  pageNum: i32(0), // from 1
}) {}

/** One row of a page of the users present. */
export class CMD_GF_RankRoomUserListResp extends record(420, {
  allPageCount: i32(0),
  pageNum: i32(4),
  index: i32(8), // row 0 starts a new page
  pageTotal: i32(12), // rows on this page
  userId: i32(16),
  charm: i32(20),
  rank: i32(24),
  frameItemId: i32(28),
  memberOrder: i32(32),
  nickName: text(36, 128),
  faceUrl: text(164, 256),
}) {}

/** Asks who holds a rank. */
export class CMD_GF_SearchUserRankData extends record(8, {
  kindId: i32(0), // the edition
  rank: i32(4),
}) {}

export class CMD_GF_SearchUserRankDataResp extends record(1184, {
  askId: i32(0),
  flag: i32(4), // a FLAG
  userId: i32(8),
  charm: i32(12),
  rank: i32(16),
  frameItemId: i32(20),
  memberOrder: i32(24),
  online: i32(28),
  nickName: text(32, 128),
  faceUrl: text(160, 1024),
}) {}

export class Top3Data extends record(408, {
  userId: i32(0),
  charm: i32(4),
  rank: i32(8),
  online: i32(12),
  frameItemId: i32(16),
  memberOrder: i32(20),
  nickname: text(24, 128),
  faceurl: text(152, 256),
}) {}

/** The best of the users present. */
export class CMD_GF_CrowdTopThree extends record(1228, {
  size: i32(0), // entries in use
  topData: nested(4, Top3Data, 3),
}) {}

export class CMD_GF_OnlineCount extends record(4, {
  totalCount: i32(0),
}) {}

export class task extends record(28, {
  taskId: i32(0),
  type: i32(4), // 1 minutes present, 2 bullet comments, 3 items sent
  cnt: i32(8), // progress towards total
  state: i32(12), // 0 under way, 1 done, 2 claimed
  total: i32(16),
  num: i32(20), // order among tasks of one state
  charm: i32(24), // the reward
}) {}

export class CMD_GF_TaskList extends record(1404, {
  size: i32(0), // entries in use
  items: nested(4, task, 50),
}) {}

export class CMD_GF_TaskReward extends record(4, {
  taskId: i32(0),
}) {}

export class CMD_GF_TaskRewardResp extends record(12, {
  flag: i32(0), // a TASKFLAG
  taskId: i32(4),
  charm: i32(8),
}) {}

/** The body is exactly 20 + `wChatLength` bytes. */
export class CMD_GF_UserRankChat extends record(532, {
  wChatLength: u16(0), // text bytes + 1
  crFontColor: u32(4),
  dwSendUserID: u32(8),
  dwTargetUserID: u32(12),
  type: i32(16), // 1 chat line, 2 bullet comment
  szChatMessage: text(20, 512), // GBK
}) {}

/** The body is exactly 412 + `wChatLength` bytes. */
export class CMD_GF_UserRankChatResp extends record(924, {
  wChatLength: u16(0),
  crFontColor: u32(4),
  dwSendUserID: u32(8),
  dwTargetUserID: u32(12),
  frameItemId: i32(16),
  memberOrder: i32(20),
  type: i32(24),
  nickName: text(28, 128),
  faceUrl: text(156, 256),
  szChatMessage: text(412, 512),
}) {}

export class CMD_GF_CharmLog extends record(4, {
  userId: i32(0),
}) {}

/** The player's own charm by game. */
export class CMD_GF_CharmLogResp extends record(2008, {
  userId: i32(0),
  size: i32(4),
  logs: text(8, 2000), // "kind,charm" joined by "|", kind 0 for the tasks
}) {}

export class CMD_GF_CharmUserLog extends record(8, {
  userId: i32(0),
  pageIndex: i32(4), // from 1
}) {}

/** One entry of the item log; all but `charm` describes the other user. */
export class Data extends record(408, {
  rank: i32(0),
  userId: i32(4),
  charm: i32(8), // the change
  selfCharm: i32(12),
  memberOrder: i32(16),
  frameItemId: i32(20),
  nickname: text(24, 128),
  faceurl: text(152, 256),
}) {}

export class CMD_GF_CharmUserLogResp extends record(1656, {
  flag: i32(0), // a FLAG
  userId: i32(4),
  pageIndex: i32(8),
  total: i32(12), // entries on all pages
  size: i32(16), // entries on this one
  totalUserCharm: i32(20),
  logs: nested(24, Data, 4),
}) {}
