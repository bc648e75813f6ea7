// What the match server's messages are made of.
import { i32, i64, record, text } from '../../codec/index.ts';

export class MatchUserInfo extends record(60, {
  nUserID: i32(0),
  nKindID: i32(4),
  sex: i32(8),
  faceId: i32(12),
  right: i32(16),
  serverId: i32(20), // the room
  name: text(24, 32),
  state: i32(56), // a MatchApplyState
}) {}

export class MatchUserState extends record(12, {
  nUserID: i32(0),
  serverId: i32(4),
  state: i32(8),
}) {}

export class MatchInfo extends record(832, {
  matchID: i64(0),
  ownerUserID: i32(8),
  kindID: i32(12),
  tableCount: i32(16),
  leftTableCount: i32(20), // still playing
  password: text(24, 33),
  gameRule: text(57, 512),
  ruleDesc: text(569, 256), // the rule in words
}) {}

export class RankUserInfo extends record(56, {
  rankNum: i32(0),
  nUserID: i32(4),
  sex: i32(8),
  faceId: i32(12),
  right: i32(16),
  score: i32(20),
  name: text(24, 32),
}) {}

export class MatchRoundInfo extends record(8, {
  tableCount: i32(0),
  leftTableCount: i32(4),
}) {}

/** Where a started match plays. */
export class MatchServerInfo extends record(24, {
  kindId: i32(0),
  serverId: i32(4),
  matchId: i64(8),
  matchOwner: i32(16),
}) {}

/** One past match. */
export class MatchRecordInfo extends record(172, {
  _int_time: i32(0),
  _int_kindid: i32(4),
  _int_reserve: i32(8),
  nick0: text(12, 33),
  score0: i32(48),
  nick1: text(52, 33),
  score1: i32(88),
  nick2: text(92, 33),
  score2: i32(128),
  nick3: text(132, 33),
  score3: i32(168),
}) {}

/** Opens and closes a list that comes in several messages. */
export class NoticePatchInfo extends record(12, {
  patchType: i32(0),
  totalCount: i32(4),
  customCount: i32(8),
}) {}
