// Aux messages about the charm contest. Nicknames are Base64 of UTF-8.
import { i32, record, text } from '../../codec/index.ts';
import { fourFaces } from '../def/rows.ts';
import { byUserId, byUserid, pageByUserid } from './auxRequests.ts';

export const SUB_AUXI_MATCH_INFO = 136;
export const SUB_AUXI_MATCH_INFO_RESP = 137;
export const SUB_AUXI_KING_LIST = 138;
export const SUB_AUXI_KING_LIST_RESP = 139;
export const SUB_AUXI_MATCH_LOG = 140;
export const SUB_AUXI_MATCH_LOG_RESP = 141;
export const SUB_AUXI_MATCH_REWARD_INFO = 142;
export const SUB_AUXI_MATCH_REWARD_INFO_RESP = 143;
export const SUB_AUXI_GET_MATCH_REWARD = 144;
export const SUB_AUXI_GET_MATCH_REWARD_RESP = 145;

export class CMD_Auxi_MatchInfo extends record(72, byUserid) {}

export class CMD_Auxi_MatchInfoResp extends record(24, {
  userId: i32(0),
  startTime: i32(4),
  endTime: i32(8), // seconds left of this period
  session: i32(12), // the period's number
  state: i32(16), // 2 shows a notice in place of period and time
  charm: i32(20),
}) {}

export class CMD_Auxi_KingList extends record(76, pageByUserid) {}

/** A page of the ranking. */
export class CMD_Auxi_KingListResp extends record(1616, {
  userId: i32(0),
  pageNum: i32(4),
  size: i32(8), // rows in use
  totalPage: i32(12),
  charm: i32(16, 4),
  memberOrder: i32(32, 4),
  userIdList: i32(48, 4),
  matchId: i32(64, 4), // the period
  ...fourFaces(80),
}) {}

export class CMD_Auxi_MatchLog extends record(76, pageByUserid) {}

/** A page of the user's own past periods. */
export class CMD_Auxi_MatchLogResp extends record(88, {
  userId: i32(0),
  pageNum: i32(4),
  totalPage: i32(8),
  size: i32(12), // rows in use
  session: i32(16, 6),
  charm: i32(40, 6),
  rank: i32(64, 6),
}) {}

export class CMD_AUXI_MatchRewardInfo extends record(72, byUserId) {}

/** The user's result in the last period. */
export class CMD_AUXI_MatchRewardInfoResp extends record(268, {
  userId: i32(0),
  rank: i32(4), // above 200 earns nothing
  matchId: i32(8),
  rewards: text(12, 256), // "name:value" joined by "|"
}) {}

export class CMD_AUXI_GetMatchReward extends record(72, byUserid) {}

export class CMD_AUXI_GetMatchRewardResp extends record(8, {
  userId: i32(0),
  result: i32(4),
}) {}
