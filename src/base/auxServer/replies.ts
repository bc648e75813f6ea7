// The aux server's replies: what each stores in the global data, and what the panel hears of it.

import { type MessageTable, on } from '../codec/dispatch.ts';
import { offsetOf, type RecordClass } from '../codec/index.ts';
import * as own from '../global/ownUser.ts';
import * as Plaza from '../messages/plaza/CMD_Plaza.ts';
import { gbkText } from '../text/textCodings.ts';
import { dressProduct } from '../vocabulary/dress.ts';
import { PURSE, SAFE_BOX } from './actions.ts';
import { type PacketReply, WORN_WITH_PURCHASE } from './callback.ts';
import type { class_game_aux } from './class_game_aux.ts';

const ERROR_CODE_SIZE = offsetOf(new Plaza.CMD_GP_LogonError(), 'szErrorDescribe');

type Membership = { memberMonths: number; endtime: number };
const storeMembership = ({ memberMonths, endtime }: Membership) => own.setMemberOverTime(memberMonths, endtime);

/** A panel that is gone hears nothing, but what it bought or claimed is stored all the same. */
export const auxReplies = (aux: class_game_aux): MessageTable => ({
  [Plaza.SUB_GP_MESSAGEBOX]: on(
    Plaza.CMD_GP_LogonError,
    ({ szErrorDescribe }) => aux.callback?.on_notice_error?.(gbkText(szErrorDescribe)),
    ERROR_CODE_SIZE + 1,
  ),
  ...goldReplies(aux),
  ...shopReplies(aux),
  ...contestReplies(aux),
  ...promotionReplies(aux),
  ...packetReplies(aux),
});

const goldReplies = (aux: class_game_aux): MessageTable => ({
  [Plaza.SUB_GP_ASK_GOLD]: on(Plaza.CMD_GP_AskGold, ({ wKindID, lGold }) => {
    if (wKindID === SAFE_BOX) {
      aux._long_bank_gold = lGold;
      aux.callback?.on_notice_bank_gold?.(lGold);
    } else if (wKindID === PURSE) {
      aux._long_self_gold = lGold;
      aux.callback?.on_notice_gold?.(lGold);
    }
  }),
  [Plaza.SUB_GP_TRAN_GAMEGOLD_NEW]: on(Plaza.CMD_GP_TranGameGoldR, ({ wKindID, wToKindID, lGold1, lGold2 }) => {
    if (wKindID === PURSE && wToKindID === SAFE_BOX) aux.callback?.on_notice_tran_gold?.(lGold1, lGold2);
    else if (wKindID === SAFE_BOX && wToKindID === PURSE) aux.callback?.on_notice_tran_gold?.(lGold2, lGold1);
  }),
  [Plaza.SUB_AUXI_RESP_USER_GOLD]: on(Plaza.CMD_Auxi_RespUserGold, ({ result, diamond, bodyGold }) => {
    if (result !== 0) return;
    if (diamond !== own.get_self_diamond()) own.set_self_diamond(diamond);
    if (bodyGold !== own.get_self_gold()) own.set_self_gold(bodyGold);
  }),
});

function shopReplies(aux: class_game_aux): MessageTable {
  // A refusal carries the membership too.
  const takeMembership = (reply: Plaza.CMD_Auxi_RespExchangeMember) => {
    storeMembership(reply);
    aux.callback?.on_notice_exchange_vip?.(reply.result, reply.type, reply.cnt, reply.errMsg);
  };
  return {
    [Plaza.SUB_AUXI_RESP_EXCHANGE_MEMBER]: on(Plaza.CMD_Auxi_RespExchangeMember, takeMembership),
    [Plaza.SUB_AUXI_RESP_EXCHANGE_DAY_MEMBER]: on(Plaza.CMD_Auxi_RespExchangeDayMember, takeMembership),
    [Plaza.SUB_AUXI_RESP_EXCHANGE_ITEM]: on(Plaza.CMD_Auxi_RespExchangeItem, ({ result, errMsg, use, itemid }) => {
      const worn = result === 0 && use === 1;
      // The longer durations have product ids of their own, which nobody can wear.
      const dress = dressProduct(itemid)?.dress.id ?? itemid;
      if (worn && aux._ptr_callback) own.setUsedDress(dress);
      aux.callback?.on_notice_exchange_prop?.(result, errMsg);
      if (worn) aux.callback?.on_notice_set_item?.(0, WORN_WITH_PURCHASE, dress);
    }),
    [Plaza.SUB_AUXI_RESP_USER_ITEM]: on(Plaza.CMD_Auxi_RespUserItem, ({ result, errMsg, index, items, size }) => {
      if (result === 0) own.setSelfProps(index, items, size);
      aux.callback?.on_notice_user_item?.(result, errMsg);
    }),
    [Plaza.SUB_AUXI_RESP_SET_ITEM]: on(Plaza.CMD_Auxi_RespSetItem, ({ result, errMsg, itemid }) => {
      if (result === 0) own.setUsedDress(itemid);
      aux.callback?.on_notice_set_item?.(result, errMsg, itemid);
    }),
    [Plaza.SUB_AUXI_USING_ITEMS_RESP]: on(Plaza.CMD_AUXI_UsingItemsResp, ({ items }) => own.setSelfUseingDress(items)),
  };
}

/** Opening the contest takes three actions in a row: the term, the king list, the own reward. */
const contestReplies = (aux: class_game_aux): MessageTable => ({
  [Plaza.SUB_AUXI_MATCH_INFO_RESP]: on(Plaza.CMD_Auxi_MatchInfoResp, (reply) => {
    aux.callback?.on_notice_match_info?.(reply);
    if (aux.callback) aux.get_match_list();
  }),
  [Plaza.SUB_AUXI_KING_LIST_RESP]: on(Plaza.CMD_Auxi_KingListResp, (reply) => {
    aux.callback?.on_notice_match_kinglist?.(reply);
    if (aux.callback) aux.get_match_awards();
  }),
  [Plaza.SUB_AUXI_MATCH_REWARD_INFO_RESP]: on(Plaza.CMD_AUXI_MatchRewardInfoResp, (reply) =>
    aux.callback?.on_notice_match_awards?.(reply),
  ),
  [Plaza.SUB_AUXI_MATCH_LOG_RESP]: on(Plaza.CMD_Auxi_MatchLogResp, (reply) =>
    aux.callback?.on_notice_match_log?.(reply),
  ),
});

function promotionReplies(aux: class_game_aux): MessageTable {
  const takeReward = (reward: Membership, inviteCount: number) => {
    if (aux._ptr_callback) storeMembership(reward);
    aux.callback?.on_notice_promotion_reword?.(inviteCount);
  };
  return {
    [Plaza.SUB_AUXI_PROMOTION_INFO_RESP]: on(Plaza.CMD_AUXI_PromotionInfoResp, (reply) =>
      aux.callback?.on_notice_promotion_info?.(reply),
    ),
    [Plaza.SUB_AUXI_INVITEE_INFO_RESP]: on(Plaza.CMD_AUXI_InviteeInfoResp, (reply) =>
      aux.callback?.on_notice_invitee_info?.(reply),
    ),
    [Plaza.SUB_AUXI_ADD_INVITER_RESP]: on(Plaza.CMD_AUXI_AddInviterResp, ({ result }) =>
      aux.callback?.on_notice_add_inviter?.(result),
    ),
    [Plaza.SUB_AUXI_INVITER_LIST_RESP]: on(Plaza.CMD_AUXI_InviterListResp, (reply) =>
      aux.callback?.on_notice_inviter_list?.(reply),
    ),
    [Plaza.SUB_AUXI_INVITEE_REWARD_RESP]: on(Plaza.CMD_AUXI_InviteeRewardResp, (reply) => takeReward(reply, 0)),
    [Plaza.SUB_AUXI_INVITER_REWARD_RESP]: on(Plaza.CMD_AUXI_InviterRewardResp, (reply) =>
      takeReward(reply, reply.inviteCnt),
    ),
  };
}

function packetReplies(aux: class_game_aux): MessageTable {
  const pass = (type: RecordClass<PacketReply>) => on(type, (reply) => aux.callback?.on_notice_packet_info?.(reply));
  return {
    [Plaza.SUB_AUXI_PACKET_DATA_RESP]: pass(Plaza.CMD_AUXI_PacketDataResp),
    [Plaza.SUB_AUXI_PACKET_SEND_RESP]: pass(Plaza.CMD_AUXI_PacketSendResp),
    [Plaza.SUB_AUXI_PACKET_RECV_RESP]: pass(Plaza.CMD_AUXI_PacketRecvResp),
    [Plaza.SUB_AUXI_PACKET_SEND_INFO_RESP]: pass(Plaza.CMD_AUXI_SendPacketInfoResp),
    [Plaza.SUB_AUXI_PACKET_RECV_LIST_RESP]: pass(Plaza.CMD_AUXI_PacketRecvListResp),
    [Plaza.SUB_AUXI_PACKET_REWARDS_RESP]: on(Plaza.CMD_Auxi_PacketRewardsResp, (reply) => {
      if (reply.result !== 0) return aux.callback?.on_notice_error?.(gbkText(reply.errMsg));
      if (aux._ptr_callback) storeMembership(reply);
      aux.callback?.on_notice_packet_info?.(reply);
    }),
  };
}
