/** Words for a room that keeps the player out, and what the box then offers. */

import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { ROOM_LIMIT, SHOW_BANK, SHOW_SHOP, type struct_room_data } from '../../base/lobby_define.ts';
import { brokenLimits } from '../../base/room/class_game_room.ts';
import { goldDemand, topUpTier, withoutMarks } from '../../Public/goldDemand.ts';
import { isWeChatGame } from '../../platform/index.ts';
import type { QuotaOffer } from '../membership/JuShuVipTipNode.ts';

export interface Refusal {
  text: string;
  /** A `SHOW_` code. With one, the box has two buttons. */
  offer?: number;
}

/** Both buttons only close the box. */
const NO_OFFER = 0;

const barred = (what: string, limit: number, more = '') => `您的${what}${limit}，不能进入该房间${more}`;

function tooLittleGold({ _int_min_gold: least }: struct_room_data): Refusal {
  return g_the_global_data.get_self_gold() + g_the_global_data.m_nSelfBankGold >= least
    ? { text: barred('金币少于', least, '，是否使用保险箱取出金币？'), offer: SHOW_BANK }
    : { text: barred('金币少于', least), offer: NO_OFFER };
}

const LIMITS: [bit: number, word: (room: struct_room_data) => Refusal][] = [
  [ROOM_LIMIT.ROOM_LIMIT_GOLD_MIN, tooLittleGold],
  [
    ROOM_LIMIT.ROOM_LIMIT_GOLD_MAX,
    (room) => ({ text: barred('金币多于', room._int_max_gold, '，是否使用保险箱存入金币？'), offer: SHOW_BANK }),
  ],
  [ROOM_LIMIT.ROOM_LIMIT_SCORE_MIN, (room) => ({ text: barred('积分少于', room._int_min_score) })],
  [ROOM_LIMIT.ROOM_LIMIT_SCORE_MAX, (room) => ({ text: barred('积分多于', room._int_max_score) })],
  [ROOM_LIMIT.ROOM_LIMIT_CHARM_MIN, (room) => ({ text: barred('魅力少于', room._int_min_charm) })],
  [ROOM_LIMIT.ROOM_LIMIT_CHARM_MAX, (room) => ({ text: barred('魅力多于', room._int_max_charm) })],
];

/** The first limit that the player breaks. The charm that counts is the one that the top bar shows. */
export function limitRefusal(room: struct_room_data) {
  const { _long_gold, _long_score, _int_charm } = g_the_global_data._the_user_data;
  const broken = brokenLimits(room, { _long_gold, _long_score, _long_charm: _int_charm });
  return LIMITS.find(([bit]) => broken & bit)?.[1](room);
}

/** A server's own text; one about a lack of gold comes with an offer. */
export function serverRefusal(text: string): Refusal {
  const demand = goldDemand(text, g_the_global_data.get_self_gold());
  if (!demand) return { text };
  if (!isWeChatGame())
    return { text: withoutMarks(text), offer: demand.required ? topUpTier(demand.shortfall) : SHOW_SHOP };
  if (demand.required) return { text: `加入游戏失败！(${demand.required})` };
  return { text: '您的金币不足，不能加入游戏！', offer: NO_OFFER };
}

/** The server's texts for an account that has used up its friend-room series. */
export const QUOTA_OFFERS = new Map<string, QuotaOffer>([
  ['该账号好友房局数超过限制，请前往商城开通年会员享受更多特权。', 'year'],
  ['该账号当日好友房局数超过限制，开通年会员即可享受每日好友房局数24局以及更多特权。', 'year'],
  ['该账号好友房局数超过限制，请前往商城开通会员享受更多特权。', 'day'],
  ['该账号当日好友房局数超过限制，开通会员即可享受每日好友房局数12局以及更多特权。', 'day'],
  ['该账号当月好友房局数超过限制，开通会员立即解除该限制并享有更多特权。', 'mouth'],
  ['该账号当日好友房局数超过限制，升级年会员最高可享受每日好友房局数30局以及更多特权。', 'upYear'],
]);
