// The aux server's replies: what each stores in the global data, and what the panel hears of it.

import { type MessageTable, on } from '../codec/dispatch.ts';
import { offsetOf, type RecordClass } from '../codec/index.ts';
import * as own from '../global/ownUser.ts';
import * as Plaza from '../messages/plaza/CMD_Plaza.ts';
import type { Term } from '../model/membership.ts';
import { gbkText } from '../text/textCodings.ts';
import { dressProduct } from '../vocabulary/dress.ts';
import { ID_ACTION_MATCH_AWARDINFO, ID_ACTION_MATCH_KING_LIST, PURSE, SAFE_BOX, YEARLY } from './actions.ts';
import { type PacketReply, WORN_WITH_PURCHASE } from './callback.ts';
import type { class_game_aux } from './class_game_aux.ts';
import type { Exchange } from './exchange.ts';

/** A message box that is no longer says nothing. */
export const ERROR_CODE_SIZE = offsetOf(new Plaza.CMD_GP_LogonError(), 'szErrorDescribe');

/**
 * The part that purchase and reward replies have in common, so that a whole reply can be passed.
 */
type Membership = { memberMonths: number; endtime: number };
const storeMembership = ({ memberMonths, endtime }: Membership) => own.setMemberOverTime(memberMonths, endtime);

/** A panel that is gone hears nothing, but what it bought or claimed is stored all the same. */
export const auxReplies = (aux: class_game_aux, asker: Exchange): MessageTable => ({
  [Plaza.SUB_GP_MESSAGEBOX]: on(
    Plaza.CMD_GP_LogonError,
    ({ szErrorDescribe }) => asker.tellError(gbkText(szErrorDescribe)),
    ERROR_CODE_SIZE + 1,
  ),
  ...goldReplies(aux, asker),
  ...shopReplies(asker),
  ...contestReplies(aux, asker),
  ...promotionReplies(asker),
  ...packetReplies(asker),
});

/**
 * The answers about gold go to the client's fields and the panel. The user's own data changes with
 * `SUB_AUXI_RESP_USER_GOLD`, which tells no panel.
 */
const goldReplies = (aux: class_game_aux, asker: Exchange): MessageTable => ({
  [Plaza.SUB_GP_ASK_GOLD]: on(Plaza.CMD_GP_AskGold, ({ wKindID, lGold }) => {
    // The answer repeats the kind that was asked for; any other kind is ignored. The amount is
    // stored before the notice, so a panel that reads the field from its handler finds the new
    // one, and it is stored even with no panel left.
    if (wKindID === SAFE_BOX) {
      aux._long_bank_gold = lGold;
      asker.callback?.on_notice_bank_gold?.(lGold);
    } else if (wKindID === PURSE) {
      aux._long_self_gold = lGold;
      asker.callback?.on_notice_gold?.(lGold);
    }
  }),
  [Plaza.SUB_GP_TRAN_GAMEGOLD_NEW]: on(Plaza.CMD_GP_TranGameGoldR, ({ wKindID, wToKindID, lGold1, lGold2 }) => {
    // `lGold1` is what the source now holds and `lGold2` the target, while the notice wants the
    // purse first. After taking 30,000 from the safe box, 2,050,000 and 830,000 arrive and are
    // told as 830,000 and 2,050,000.
    if (wKindID === PURSE && wToKindID === SAFE_BOX) asker.callback?.on_notice_tran_gold?.(lGold1, lGold2);
    else if (wKindID === SAFE_BOX && wToKindID === PURSE) asker.callback?.on_notice_tran_gold?.(lGold2, lGold1);
  }),
  [Plaza.SUB_AUXI_RESP_USER_GOLD]: on(Plaza.CMD_Auxi_RespUserGold, ({ result, diamond, bodyGold }) => {
    // This reply may come unasked beside the real answer, so a refusal is dropped without a word.
    if (result !== 0) return;
    // An unchanged value does not reach the setter.
    if (diamond !== own.get_self_diamond()) own.set_self_diamond(diamond);
    if (bodyGold !== own.get_self_gold()) own.set_self_gold(bodyGold);
  }),
});

function shopReplies(asker: Exchange): MessageTable {
  // A refusal carries the membership too.
  const takeMembership = (reply: Plaza.CMD_Auxi_RespExchangeMember, term: Term) => {
    // Stored before the notice and whatever the result, so the panel already sees the membership
    // that the server reports.
    storeMembership(reply);
    // Refusals take this way too, so a panel must look at `result` before it shows a success.
    asker.callback?.on_notice_exchange_vip?.(reply.result, reply.type, reply.cnt, reply.errMsg, term);
  };
  return {
    [Plaza.SUB_AUXI_RESP_EXCHANGE_MEMBER]: on(Plaza.CMD_Auxi_RespExchangeMember, (reply) =>
      takeMembership(reply, reply.type === YEARLY ? 'year' : 'month'),
    ),
    [Plaza.SUB_AUXI_RESP_EXCHANGE_DAY_MEMBER]: on(Plaza.CMD_Auxi_RespExchangeDayMember, (reply) =>
      takeMembership(reply, 'day'),
    ),
    [Plaza.SUB_AUXI_RESP_EXCHANGE_ITEM]: on(Plaza.CMD_Auxi_RespExchangeItem, ({ result, errMsg, use, itemid }) => {
      // Both are needed: the purchase succeeded, and the reply says that the item is to be worn.
      const worn = result === 0 && use === 1;
      // The longer durations have product ids of their own, which nobody can wear.
      const dress = dressProduct(itemid)?.dress.id ?? itemid;
      // Tests `listener` and not `callback`: a panel that has been closed still counts as an
      // asker, while an exchange that had none from the start leaves the dress as it is.
      if (worn && asker.listener) own.setUsedDress(dress);
      // Tells the product id that was bought, which for a longer duration differs from the dress
      // id in the next notice.
      asker.callback?.on_notice_exchange_prop?.(result, errMsg, itemid);
      // The marker lets the panel tell this from an answer to `use_dress`. Item 5003, bought and
      // worn, gives `exchange_prop` first and then `set_item` with -999.
      if (worn) asker.callback?.on_notice_set_item?.(0, WORN_WITH_PURCHASE, dress);
    }),
    [Plaza.SUB_AUXI_RESP_USER_ITEM]: on(Plaza.CMD_Auxi_RespUserItem, ({ result, errMsg, index, items, size }) => {
      // A refusal leaves the stored items alone. With size 2, `1,1,0|2,1,0` becomes two entries.
      if (result === 0) own.setSelfProps(index, items, size);
      asker.callback?.on_notice_user_item?.(result, errMsg);
    }),
    [Plaza.SUB_AUXI_RESP_SET_ITEM]: on(Plaza.CMD_Auxi_RespSetItem, ({ result, errMsg, itemid }) => {
      // Stored before the panel is told, and regardless of whether there is one.
      if (result === 0) own.setUsedDress(itemid);
      asker.callback?.on_notice_set_item?.(result, errMsg, itemid);
    }),
    [Plaza.SUB_AUXI_USING_ITEMS_RESP]: on(Plaza.CMD_AUXI_UsingItemsResp, ({ items }) => own.setSelfUseingDress(items)),
  };
}

/** Opening the contest takes three actions in a row: the term, the king list, the player's own reward. */
const contestReplies = (aux: class_game_aux, asker: Exchange): MessageTable => ({
  [Plaza.SUB_AUXI_MATCH_INFO_RESP]: on(Plaza.CMD_Auxi_MatchInfoResp, (reply) => {
    // The exchange has already ended when its reply is dispatched, so the panel may ask the next
    // thing from within this notice.
    asker.callback?.on_notice_match_info?.(reply);
    // The callback is looked up again because the notice may have closed the panel. It is passed
    // on explicitly, since the client may have another listener by now. A different question that
    // the panel put from its handler is replaced by this one.
    if (asker.callback) aux.begin(ID_ACTION_MATCH_KING_LIST, asker.callback);
  }),
  [Plaza.SUB_AUXI_KING_LIST_RESP]: on(Plaza.CMD_Auxi_KingListResp, (reply) => {
    asker.callback?.on_notice_match_kinglist?.(reply);
    // Follows any king list, also one that `get_match_list` asked for by itself, so turning a page
    // asks for the reward again.
    if (asker.callback) aux.begin(ID_ACTION_MATCH_AWARDINFO, asker.callback);
  }),
  [Plaza.SUB_AUXI_MATCH_REWARD_INFO_RESP]: on(Plaza.CMD_AUXI_MatchRewardInfoResp, (reply) =>
    asker.callback?.on_notice_match_awards?.(reply),
  ),
  [Plaza.SUB_AUXI_MATCH_LOG_RESP]: on(Plaza.CMD_Auxi_MatchLogResp, (reply) =>
    asker.callback?.on_notice_match_log?.(reply),
  ),
});

function promotionReplies(asker: Exchange): MessageTable {
  // Shared by both sides of a referral: the referred user's reward is told as 0, the inviter's as
  // the milestone claimed, such as 4.
  const takeReward = (reward: Membership, inviteCount: number) => {
    // A reward claimed by a panel that has since closed is still stored; with no listener from the
    // start it is not.
    if (asker.listener) storeMembership(reward);
    asker.callback?.on_notice_promotion_reword?.(inviteCount);
  };
  return {
    [Plaza.SUB_AUXI_PROMOTION_INFO_RESP]: on(Plaza.CMD_AUXI_PromotionInfoResp, (reply) =>
      asker.callback?.on_notice_promotion_info?.(reply),
    ),
    [Plaza.SUB_AUXI_INVITEE_INFO_RESP]: on(Plaza.CMD_AUXI_InviteeInfoResp, (reply) =>
      asker.callback?.on_notice_invitee_info?.(reply),
    ),
    [Plaza.SUB_AUXI_ADD_INVITER_RESP]: on(Plaza.CMD_AUXI_AddInviterResp, ({ result }) =>
      asker.callback?.on_notice_add_inviter?.(result),
    ),
    [Plaza.SUB_AUXI_INVITER_LIST_RESP]: on(Plaza.CMD_AUXI_InviterListResp, (reply) =>
      asker.callback?.on_notice_inviter_list?.(reply),
    ),
    [Plaza.SUB_AUXI_INVITEE_REWARD_RESP]: on(Plaza.CMD_AUXI_InviteeRewardResp, (reply) => takeReward(reply, 0)),
    [Plaza.SUB_AUXI_INVITER_REWARD_RESP]: on(Plaza.CMD_AUXI_InviterRewardResp, (reply) =>
      takeReward(reply, reply.inviteCnt),
    ),
  };
}

function packetReplies(asker: Exchange): MessageTable {
  // Passes the reply on as it is, with its result unexamined, so the panel has to check that
  // itself.
  const pass = (type: RecordClass<PacketReply>) => on(type, (reply) => asker.callback?.on_notice_packet_info?.(reply));
  return {
    [Plaza.SUB_AUXI_PACKET_DATA_RESP]: pass(Plaza.CMD_AUXI_PacketDataResp),
    [Plaza.SUB_AUXI_PACKET_SEND_RESP]: pass(Plaza.CMD_AUXI_PacketSendResp),
    [Plaza.SUB_AUXI_PACKET_RECV_RESP]: pass(Plaza.CMD_AUXI_PacketRecvResp),
    [Plaza.SUB_AUXI_PACKET_SEND_INFO_RESP]: pass(Plaza.CMD_AUXI_SendPacketInfoResp),
    [Plaza.SUB_AUXI_PACKET_RECV_LIST_RESP]: pass(Plaza.CMD_AUXI_PacketRecvListResp),
    [Plaza.SUB_AUXI_PACKET_REWARDS_RESP]: on(Plaza.CMD_Auxi_PacketRewardsResp, (reply) => {
      // A refusal goes out as an error text instead of a packet notice, and leaves the membership
      // untouched. The text arrives in GBK and must be decoded before it can be shown.
      if (reply.result !== 0) return asker.tellError(gbkText(reply.errMsg));
      // Before the notice, so that the panel finds the new membership in place.
      if (asker.listener) storeMembership(reply);
      asker.callback?.on_notice_packet_info?.(reply);
    }),
  };
}
