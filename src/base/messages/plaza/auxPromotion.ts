// Aux messages about referrals and red packets. Nicknames are Base64 of UTF-8.
import { i32, record, text, u64 } from '../../codec/index.ts';
import { fourFaces } from '../def/rows.ts';
import { byUserId, digestsAt, pageByUserId } from './auxRequests.ts';

export const SUB_AUXI_ADD_INVITER = 150;
export const SUB_AUXI_ADD_INVITER_RESP = 151;
export const SUB_AUXI_INVITER_LIST = 152;
export const SUB_AUXI_INVITER_LIST_RESP = 153;
export const SUB_AUXI_INVITEE_INFO = 154;
export const SUB_AUXI_INVITEE_INFO_RESP = 155;
export const SUB_AUXI_INVITER_REWARD = 156;
export const SUB_AUXI_INVITER_REWARD_RESP = 157;
export const SUB_AUXI_INVITEE_REWARD = 158;
export const SUB_AUXI_INVITEE_REWARD_RESP = 159;
export const SUB_AUXI_PROMOTION_INFO = 160;
export const SUB_AUXI_PROMOTION_INFO_RESP = 161;

export const SUB_AUXI_PACKET_SEND = 162;
export const SUB_AUXI_PACKET_SEND_RESP = 163;
export const SUB_AUXI_PACKET_SEND_INFO = 164;
export const SUB_AUXI_PACKET_SEND_INFO_RESP = 165;
export const SUB_AUXI_PACKET_DATA = 166;
export const SUB_AUXI_PACKET_DATA_RESP = 167;
export const SUB_AUXI_PACKET_RECV = 168;
export const SUB_AUXI_PACKET_RECV_RESP = 169;
export const SUB_AUXI_PACKET_RECV_LIST = 170;
export const SUB_AUXI_PACKET_RECV_LIST_RESP = 171;
export const SUB_AUXI_PACKET_REWARDS = 172;
export const SUB_AUXI_PACKET_REWARDS_RESP = 173;
export const SUB_AUXI_PACKET_RECV_OR_NOT = 174;
export const SUB_AUXI_PACKET_RECV_OR_NOT_RESP = 175;

/** Names the user who referred this one. */
export class CMD_AUXI_AddInviter extends record(76, {
  userId: i32(0),
  inviter: i32(4),
  ...digestsAt(8),
}) {}

export class CMD_AUXI_AddInviterResp extends record(4, {
  result: i32(0),
}) {}

export class CMD_AUXI_InviterList extends record(76, pageByUserId) {}

/** A page of the users whom this one referred. */
export class CMD_AUXI_InviterListResp extends record(424, {
  userId: i32(0),
  pageNum: i32(4),
  size: i32(8), // rows in use
  totalPage: i32(12),
  charm: i32(16, 3),
  states: i32(28, 3),
  nickName0: text(40, 128),
  nickName1: text(168, 128),
  nickName2: text(296, 128),
}) {}

export class CMD_AUXI_InviteeInfo extends record(72, byUserId) {}

export class CMD_AUXI_InviteeInfoResp extends record(12, {
  inviterUserId: i32(0), // 0 while none is bound
  charm: i32(4),
  state: i32(8),
}) {}

export class CMD_AUXI_InviterReward extends record(76, {
  userId: i32(0),
  inviteCnt: i32(4), // the milestone claimed: 1, 4, 10 or 20 referrals
  ...digestsAt(8),
}) {}

export class CMD_AUXI_InviterRewardResp extends record(16, {
  inviteCnt: i32(0),
  memberMonths: i32(4), // despite its name read with membershipOfOrder, here and below
  endtime: u64(8), // seconds of membership left, here and below
}) {}

export class CMD_AUXI_InviteeReward extends record(72, byUserId) {}

export class CMD_AUXI_InviteeRewardResp extends record(16, {
  memberMonths: i32(0),
  endtime: u64(8),
}) {}

export class CMD_AUXI_PromotionInfo extends record(72, byUserId) {}

export class CMD_AUXI_PromotionInfoResp extends record(24, {
  promotionCount: i32(0),
  sucessCount: i32(4), // referred users who reached the goal
  reward1: i32(8), // 1 once claimed
  reward4: i32(12),
  reward10: i32(16),
  reward20: i32(20),
}) {}

export class CMD_AUXI_PacketSend extends record(72, byUserId) {}

export class CMD_AUXI_PacketSendResp extends record(4, {
  packetId: i32(0),
}) {}

export class CMD_AUXI_SendPacketInfo extends record(76, {
  userId: i32(0),
  packetId: i32(4),
  ...digestsAt(8),
}) {}

/** A page of a red packet's claims; the server sends every page. */
export class CMD_AUXI_SendPacketInfoResp extends record(1212, {
  type: i32(0), // 0 for the user's own packet
  packetId: i32(4),
  totalGold: i32(8),
  leftGold: i32(12),
  claimedCount: i32(16),
  totalPage: i32(20),
  curPage: i32(24),
  curCount: i32(28), // rows in use
  userid0: i32(32),
  userid1: i32(36),
  userid2: i32(40),
  claimedGold0: i32(44),
  claimedGold1: i32(48),
  claimedGold2: i32(52),
  rewardState: i32(56), // 2 once the day of membership was taken
  nickName0: text(60, 128),
  nickName1: text(188, 128),
  nickName2: text(316, 128),
  faceUrl0: text(444, 256),
  faceUrl1: text(700, 256),
  faceUrl2: text(956, 256),
}) {}

export class CMD_AUXI_PacketData extends record(76, {
  userId: i32(0),
  otherPacketId: i32(4), // a packet opened from a share, 0 for none
  ...digestsAt(8),
}) {}

export class CMD_AUXI_PacketDataResp extends record(24, {
  packetId: i32(0), // the user's own, 0 for none
  rewardState: i32(4),
  historyRecvGold: i32(8),
  otherPacketId: i32(12),
  isRecved: i32(16),
  leftSecond: i32(20), // until a new packet may be sent
}) {}

export class CMD_AUXI_PacketRecv extends record(80, {
  userId: i32(0),
  packetId: i32(4),
  packetOwnerId: i32(8),
  ...digestsAt(12),
}) {}

export class CMD_AUXI_PacketRecvResp extends record(8, {
  gold: i32(0),
  historyRecvGold: i32(4), // from all packets so far
}) {}

export class CMD_AUXI_PacketRecvList extends record(76, pageByUserId) {}

/** A page of claim records. */
export class CMD_AUXI_PacketRecvListResp extends record(1628, {
  pageNum: i32(0),
  size: i32(4), // rows in use
  totalPage: i32(8),
  claimGold: i32(12, 4),
  claimTime: i32(28, 4), // seconds since the epoch
  memberOrder: i32(44, 4),
  userIds: i32(60, 4),
  headFrames: i32(76, 4),
  ...fourFaces(92),
}) {}

export class CMD_Auxi_PacketRewards extends record(72, byUserId) {}

export class CMD_Auxi_PacketRewardsResp extends record(80, {
  result: i32(0),
  memberMonths: i32(4),
  endtime: u64(8),
  errMsg: text(16, 64),
}) {}
