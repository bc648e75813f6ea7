// The match server's requests, each with its reply, and its pushes.
import { i32, i64, nested, record, text, u8, u16 } from '../../codec/index.ts';
import { MatchInfo, MatchRecordInfo, MatchServerInfo, MatchUserInfo, RankUserInfo } from './records.ts';

/** A `Result` and, on failure, why. */
const outcomeAt = (offset: number) => ({ result: i32(offset), errMsg: text(offset + 4, 128) });
/**
 * Bytes 4 to 7 belong to no field, because the 64-bit id starts on a multiple of 8; both records
 * built on this are therefore 16 bytes, not 12.
 */
const aboutMatch = { nAskid: i32(0), nMatchId: i64(8) };
/**
 * An outcome takes 132 bytes, 4 for the code and 128 for the text, so with the id in front the
 * record is 136.
 */
const userOutcome = { nUserID: i32(0), ...outcomeAt(4) };

export class CMD_GR_ReqLogonMatch extends record(44, {
  userId: i32(0),
  clientIP: i32(4),
  account: text(8, 33),
}) {}

/**
 * The outcome ends at 16 + 132 = 148; the last 4 bytes round the size up to a multiple of 8 for
 * the 64-bit id.
 */
export class CMD_GR_RespLogonMatch extends record(152, {
  matchId: i64(0),
  matchOwner: i32(8),
  applyUserCnt: i32(12),
  ...outcomeAt(16),
}) {}

export class CMD_GR_ReqCreateMatch extends record(820, {
  askid: i32(0),
  kindID: i32(4),
  sex: i32(8),
  faceId: i32(12),
  right: i32(16),
  name: text(20, 32),
  gameRule: text(52, 512),
  ruleDesc: text(564, 256),
}) {}

/**
 * `MatchInfo` fills the first 832 bytes, so the outcome's offset must move with that record's
 * size.
 */
export class CMD_GR_RespCreateMatch extends record(968, {
  matchInfo: nested(0, MatchInfo),
  ...outcomeAt(832),
}) {}

/**
 * Laid out like `aboutMatch`, but with the kind in the four bytes left unused there.
 */
export class CMD_GR_ReqStopMatch extends record(16, {
  nAskid: i32(0),
  nKindID: i32(4),
  nMatchID: i64(8),
}) {}

export class CMD_GR_RespStopMatch extends record(136, userOutcome) {}

export class CMD_GR_ReqJoinMatch extends record(84, {
  nAskid: i32(0),
  faceId: i32(4),
  sex: i32(8),
  right: i32(12),
  name: text(16, 32),
  password: text(48, 34),
}) {}

/**
 * The match stands between the code and the text, so `outcomeAt`, which puts them side by side,
 * does not fit here.
 */
export class CMD_GR_RespJoinMatch extends record(968, {
  result: i32(0),
  matchInfo: nested(8, MatchInfo),
  errMsg: text(840, 128),
}) {}

export class CMD_GR_ReqQuitMatch extends record(16, aboutMatch) {}
export class CMD_GR_RespQuitMatch extends record(136, userOutcome) {}

export class CMD_GR_ReqMatchPlayerList extends record(16, aboutMatch) {}

/**
 * The outcome comes first here. All 30 entries have their place whatever `size` says: 136 + 30 ×
 * 60 = 1936.
 */
export class CMD_GR_RespMatchPlayerList extends record(1936, {
  ...outcomeAt(0),
  size: i32(132), // entries in use
  playerInfo: nested(136, MatchUserInfo, 30),
}) {}

export class CMD_GR_ReqRankInfo extends record(8, {
  nAskid: i32(0),
  rankType: i32(4),
}) {}

/**
 * The outcome follows the full array, at 8 + 21 × 56 = 1184, even when fewer entries are in use.
 */
export class CMD_GR_RespRankInfo extends record(1316, {
  rankType: i32(0),
  size: i32(4), // entries in use
  playerInfo: nested(8, RankUserInfo, 21),
  ...outcomeAt(1184),
}) {}

export class CMD_GR_ReqOperateUser extends record(8, {
  userId: i32(0), // the applicant
  state: i32(4), // a MatchOperateCode
}) {}

export class CMD_GR_RespOperateUser extends record(140, {
  userId: i32(0),
  state: i32(4),
  ...outcomeAt(8),
}) {}

export class CMD_GR_ReqAddMatchCount extends record(4, {
  count: i32(0), // rounds to add
}) {}

export class CMD_GR_RespAddMatchCount extends record(132, outcomeAt(0)) {}

export class CMD_GR_ReqStartMatch extends record(4, {
  nAskid: i32(0),
}) {}

/**
 * The fields end at 536 + 132 = 668, and 4 bytes of padding follow.
 */
export class CMD_GR_RespStartMatch extends record(672, {
  tableInfo: nested(0, MatchServerInfo),
  gameRule: text(24, 512),
  ...outcomeAt(536),
}) {}

export class CMD_GR_ReqMatchRecord extends record(4, {
  pageNum: i32(0),
}) {}

/** Comes with `SUB_GR_RESP_MATCH_RECORD2`. */
export class CMD_GR_RespMatchRecord extends record(1904, {
  pageNum: i32(0),
  totalCount: i32(4),
  realSize: i32(8), // entries in use
  record: nested(12, MatchRecordInfo, 10),
  ...outcomeAt(1732),
  needConvert: u8(1864, 40), // one flag for each nickname
}) {}

/**
 * The nickname ends at 1028 + 33 = 1061; one more byte makes the size even.
 */
export class CMD_GR_MatchMessage extends record(1062, {
  wMessageType: u16(0),
  wMessageLength: u16(2),
  szContent: text(4, 1024),
  utf8NickName: text(1028, 33),
}) {}

export class CMD_GR_RichInfo extends record(16, {
  type: i32(0), // a RichType: what changed
  diamond: i32(4),
  gold: i64(8),
}) {}

export class CMD_GR_NoticeMatchPlayerInfo extends record(64, {
  playerAction: i32(0),
  playerInfo: nested(4, MatchUserInfo),
}) {}
