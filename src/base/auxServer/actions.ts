// The aux server's actions, and the request that each one writes.

import type { Init, WireRecord } from '../codec/index.ts';
import { state } from '../global/state.ts';
import * as Plaza from '../messages/plaza/CMD_Plaza.ts';
import type { class_game_aux } from './class_game_aux.ts';

/**
 * The number picks an entry of `actions` and is not sent: what goes out is the entry's sub-command
 * and record. Null has no entry, so an exchange made with it would connect, send nothing and end.
 */
export const ID_ACTION_NULL = 0;
export const ID_ACTION_ASK_GOLD = 1;
/**
 * Shares its sub-command with `ID_ACTION_ASK_GOLD`; `wKindID` tells the two apart. Both are
 * questions, so a panel that asks the second before the first is answered gives up the first.
 */
export const ID_ACTION_ASK_BANK_GOLD = 2;
export const ID_ACTION_SAVE_GOLD = 3;
export const ID_ACTION_TAKE_GOLD = 4;
export const ID_ACTION_BUY_VIP_YEAR = 5;
export const ID_ACTION_BUY_VIP_MONTH = 6;
export const ID_ACTION_GET_PROP_DATA = 7;
export const ID_ACTION_BUY_PROP = 8;
export const ID_ACTION_USE_DRESS = 9;
export const ID_ACTION_MATCH_INFO = 10;
export const ID_ACTION_MATCH_LOG = 11;
export const ID_ACTION_MATCH_KING_LIST = 12;
/**
 * Unlike its neighbours this is a deed: it sends `SUB_AUXI_GET_MATCH_REWARD`, so a newer question
 * from the same panel does not push it out.
 */
export const ID_ACTION_MATCH_RANK_ID = 13;
export const ID_ACTION_MATCH_AWARDINFO = 14;
export const ID_ACTION_BUY_VIP_DAY = 15;
export const ID_ACTION_PROMOTION_INFO = 16;
export const ID_ACTION_INVITEE_INFO = 17;
export const ID_ADD_INVITEE = 18;
export const ID_INVITEE_AWARD = 19;
export const ID_INVITER_AWARD = 20;
export const ID_INVITER_LIST = 21;
export const ID_ACTION_PACKET_SEND_INFO = 22;
export const ID_ACTION_SEND_PACKET = 23;
export const ID_ACTION_PACKET_RECV = 24;
export const ID_ACTION_PACKET_DATA = 25;
export const ID_ACTION_PACKET_RECV_OR_NOT = 26;
export const ID_ACTION_PACKET_REWARD = 27;
export const ID_ACTION_PACKET_RECV_LIST = 28;

// The two places of a user's gold.
export const SAFE_BOX = 0;
/**
 * Replies carry these numbers too, and `goldReplies` chooses the notice by them. Saving goes from
 * 1 to 0, taking from 0 to 1.
 */
export const PURSE = 1;

/**
 * Sent as the `type` of a membership purchase. The replies compare with `YEARLY` alone and call
 * any other type a month, so this one can stay private.
 */
const MONTHLY = 1;
export const YEARLY = 2;

/**
 * An entry of the table below. `Exchange` copies `isDeed`, which decides whether the exchange may
 * be replaced by a newer question, whether it outlives its window, and whether a loss after
 * sending is told as `RESULT_UNKNOWN`.
 */
interface Action {
  /** It spends, moves or hands out something, or puts it on. All others only ask. */
  isDeed: boolean;
  /**
   * Runs once, when the exchange is created and not when it is sent. A request that waits in the
   * queue therefore keeps its values: with item 5 queued, setting `_cur_choose_prop_id` to 6
   * changes only the next purchase.
   */
  request(aux: class_game_aux): [sub: number, request: WireRecord];
}

/** The records spell the user's id in three ways; each takes the members that it has. */
function credentials() {
  // Read at each request, so the id and digest are those of the user at the moment of asking.
  const { _int_user_id: id, _str_password_md5: digest } = state._the_user_data;
  // A record that spells the id or digest in yet another way gets nothing from here; its name has
  // to be added.
  return { dwUserID: id, userid: id, userId: id, szPassWord1: digest, szPassWord2: digest };
}

/**
 * The first call fixes `isDeed`, the second takes the record's class. `NoInfer` makes the class
 * alone decide `R`, so the members are checked against it. The `never` parameter lets any record
 * class in, but also rules out a plain `new`, hence `Reflect.construct`.
 */
const action =
  (isDeed: boolean) =>
  <R extends WireRecord>(
    sub: number,
    type: new (members: never) => R,
    members?: (aux: class_game_aux) => NoInfer<Init<R>>,
  ): Action => ({
    isDeed,
    // The entry's own members are spread last and win over credentials of the same name. Without
    // `members` the spread adds nothing, and the record carries the credentials alone.
    request: (aux) => [sub, Reflect.construct(type, [{ ...credentials(), ...members?.(aux) }])],
  });
/**
 * Choose `acts` for whatever pays or claims. Under `reads` a newer question from the same window
 * could replace it, and it would be dropped from the queue once that window is gone.
 */
const [reads, acts] = [action(false), action(true)];

/** `ID_ACTION_PACKET_RECV_OR_NOT` has no request: it only connects. */
export const actions: Partial<Record<number, Action>> = {
  [ID_ACTION_ASK_GOLD]: reads(Plaza.SUB_GP_ASK_GOLD, Plaza.CMD_GP_AskGold, () => ({ wKindID: PURSE })),
  [ID_ACTION_ASK_BANK_GOLD]: reads(Plaza.SUB_GP_ASK_GOLD, Plaza.CMD_GP_AskGold, () => ({ wKindID: SAFE_BOX })),
  [ID_ACTION_SAVE_GOLD]: acts(Plaza.SUB_GP_TRAN_GAMEGOLD_NEW, Plaza.CMD_GP_TranGameGold, (aux) => ({
    wKindID: PURSE,
    wToKindID: SAFE_BOX,
    lGold: aux._long_tran_gold,
  })),
  [ID_ACTION_TAKE_GOLD]: acts(Plaza.SUB_GP_TRAN_GAMEGOLD_NEW, Plaza.CMD_GP_TranGameGold, (aux) => ({
    wKindID: SAFE_BOX,
    wToKindID: PURSE,
    lGold: aux._long_tran_gold,
  })),
  [ID_ACTION_BUY_VIP_YEAR]: acts(Plaza.SUB_AUXI_REQ_EXCHANGE_MEMBER, Plaza.CMD_Auxi_ReqExchangeMember, (aux) => ({
    type: YEARLY,
    cnt: aux._cur_choose_vip_cnt,
  })),
  [ID_ACTION_BUY_VIP_MONTH]: acts(Plaza.SUB_AUXI_REQ_EXCHANGE_MEMBER, Plaza.CMD_Auxi_ReqExchangeMember, (aux) => ({
    type: MONTHLY,
    cnt: aux._cur_choose_vip_cnt,
  })),
  [ID_ACTION_GET_PROP_DATA]: reads(Plaza.SUB_AUXI_REQ_USER_ITEM, Plaza.CMD_Auxi_ReqUserItem),
  [ID_ACTION_BUY_PROP]: acts(Plaza.SUB_AUXI_REQ_EXCHANGE_ITEM, Plaza.CMD_Auxi_ReqExchangeItem, (aux) => ({
    itemid: aux._cur_choose_prop_id,
    cnt: aux._cur_choose_prop_cnt,
    use: aux._cur_buy_and_use,
  })),
  [ID_ACTION_USE_DRESS]: acts(Plaza.SUB_AUXI_REQ_SET_ITEM, Plaza.CMD_Auxi_ReqSetItem, (aux) => ({
    itemid: aux._cur_use_dress_id,
    use: 1,
  })),
  [ID_ACTION_MATCH_INFO]: reads(Plaza.SUB_AUXI_MATCH_INFO, Plaza.CMD_Auxi_MatchInfo),
  [ID_ACTION_MATCH_LOG]: reads(Plaza.SUB_AUXI_MATCH_LOG, Plaza.CMD_Auxi_MatchLog, (aux) => ({
    pageNum: aux._cur_log_page,
  })),
  [ID_ACTION_MATCH_KING_LIST]: reads(Plaza.SUB_AUXI_KING_LIST, Plaza.CMD_Auxi_KingList, (aux) => ({
    pageNum: aux._cur_charm_king_page,
  })),
  [ID_ACTION_MATCH_RANK_ID]: acts(Plaza.SUB_AUXI_GET_MATCH_REWARD, Plaza.CMD_AUXI_GetMatchReward),
  [ID_ACTION_MATCH_AWARDINFO]: reads(Plaza.SUB_AUXI_MATCH_REWARD_INFO, Plaza.CMD_AUXI_MatchRewardInfo),
  [ID_ACTION_BUY_VIP_DAY]: acts(Plaza.SUB_AUXI_REQ_EXCHANGE_DAY_MEMBER, Plaza.CMD_Auxi_ReqExchangeDayMember, (aux) => ({
    type: aux._vip_day_exchange_type,
    cnt: aux._cur_choose_vip_cnt,
  })),
  [ID_ACTION_PROMOTION_INFO]: reads(Plaza.SUB_AUXI_PROMOTION_INFO, Plaza.CMD_AUXI_PromotionInfo),
  [ID_ACTION_INVITEE_INFO]: reads(Plaza.SUB_AUXI_INVITEE_INFO, Plaza.CMD_AUXI_InviteeInfo),
  [ID_ADD_INVITEE]: acts(Plaza.SUB_AUXI_ADD_INVITER, Plaza.CMD_AUXI_AddInviter, (aux) => ({
    inviter: aux._promote_inviter_id,
  })),
  [ID_INVITEE_AWARD]: acts(Plaza.SUB_AUXI_INVITEE_REWARD, Plaza.CMD_AUXI_InviteeReward),
  [ID_INVITER_AWARD]: acts(Plaza.SUB_AUXI_INVITER_REWARD, Plaza.CMD_AUXI_InviterReward, (aux) => ({
    inviteCnt: aux._promote_inviter_count,
  })),
  [ID_INVITER_LIST]: reads(Plaza.SUB_AUXI_INVITER_LIST, Plaza.CMD_AUXI_InviterList, (aux) => ({
    pageNum: aux._promote_inviter_list_page,
  })),
  [ID_ACTION_PACKET_SEND_INFO]: reads(Plaza.SUB_AUXI_PACKET_SEND_INFO, Plaza.CMD_AUXI_SendPacketInfo, (aux) => ({
    packetId: aux._my_packet_id,
  })),
  [ID_ACTION_SEND_PACKET]: acts(Plaza.SUB_AUXI_PACKET_SEND, Plaza.CMD_AUXI_PacketSend),
  [ID_ACTION_PACKET_RECV]: acts(Plaza.SUB_AUXI_PACKET_RECV, Plaza.CMD_AUXI_PacketRecv, (aux) => ({
    packetId: aux._other_packet_id,
    packetOwnerId: aux._other_packet_own_user_id,
  })),
  [ID_ACTION_PACKET_DATA]: reads(Plaza.SUB_AUXI_PACKET_DATA, Plaza.CMD_AUXI_PacketData, (aux) => ({
    otherPacketId: aux._other_packet_id,
  })),
  [ID_ACTION_PACKET_REWARD]: acts(Plaza.SUB_AUXI_PACKET_REWARDS, Plaza.CMD_Auxi_PacketRewards),
  [ID_ACTION_PACKET_RECV_LIST]: reads(Plaza.SUB_AUXI_PACKET_RECV_LIST, Plaza.CMD_AUXI_PacketRecvList, (aux) => ({
    pageNum: aux._packet_record_list_page,
  })),
};
