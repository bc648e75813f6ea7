// What a panel can hear from the aux server.
import { Component } from '../../engine/component.ts';
import type * as Plaza from '../messages/plaza/CMD_Plaza.ts';
import type { Term } from '../model/membership.ts';

/** The replies about red packets; tell them apart with `instanceof`. */
export type PacketReply =
  | Plaza.CMD_AUXI_PacketDataResp
  | Plaza.CMD_AUXI_PacketSendResp
  | Plaza.CMD_AUXI_PacketRecvResp
  | Plaza.CMD_AUXI_SendPacketInfoResp
  | Plaza.CMD_Auxi_PacketRewardsResp
  | Plaza.CMD_AUXI_PacketRecvListResp;

/** A `result` of 0 is success. `errMsg` and the texts inside a reply come undecoded, as they were received. */
export class class_game_aux_callback extends Component {
  on_notice_packet_info?(reply: PacketReply): void;
  /** The milestone whose reward was claimed; 0 for the reward of a user who was referred. */
  on_notice_promotion_reword?(inviteCount: number): void;
  /** The answer to binding a promotion code. */
  on_notice_add_inviter?(result: number): void;
  on_notice_inviter_list?(reply: Plaza.CMD_AUXI_InviterListResp): void;
  on_notice_invitee_info?(reply: Plaza.CMD_AUXI_InviteeInfoResp): void;
  on_notice_promotion_info?(reply: Plaza.CMD_AUXI_PromotionInfoResp): void;
  on_notice_gold?(bodyGold: number): void;
  on_notice_bank_gold?(bankGold: number): void;
  on_notice_tran_gold?(bodyGold: number, bankGold: number): void;
  /** The server's refusal, a failed connect or `RESULT_UNKNOWN`, ready to show. */
  on_notice_error?(text: string, isDeed: boolean): void;
  /** A day's `type` is the way of paying. */
  on_notice_exchange_vip?(result: number, type: number, count: number, errMsg: string, term: Term): void;
  on_notice_exchange_prop?(result: number, errMsg: string, itemId: number): void;
  on_notice_user_item?(result: number, errMsg: string): void;
  on_notice_set_item?(result: number, errMsg: string, itemId: number): void;
  on_notice_match_info?(reply: Plaza.CMD_Auxi_MatchInfoResp): void;
  on_notice_match_log?(reply: Plaza.CMD_Auxi_MatchLogResp): void;
  on_notice_match_kinglist?(reply: Plaza.CMD_Auxi_KingListResp): void;
  on_notice_match_awards?(reply: Plaza.CMD_AUXI_MatchRewardInfoResp): void;
}

/** The `errMsg` of `on_notice_set_item` for an item that was worn with its purchase. */
export const WORN_WITH_PURCHASE = '-999';
