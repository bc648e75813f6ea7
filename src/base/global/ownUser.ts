/** The player's own wealth, membership, dress and items. Every setter announces its change. */

import { isWeChatGame } from '../../platform/index.ts';
import { NotificationCenter } from '../events/NotificationCenter.ts';
import * as events from '../events/names.ts';
import { type Membership, membershipOfOrder } from '../model/membership.ts';
import { USER_RIGHT_BINDMOBILE } from '../model/users.ts';
import { wholeOf, wholesOf } from '../text/json.ts';
import * as items from '../vocabulary/items.ts';
import { state } from './state.ts';

const GUEST = 1;

const user = () => state._the_user_data;
const announce = (event: string) => NotificationCenter.postNotification(event, 0);

type Announced = `_long_${'gold' | 'score'}` | `_int_${'gift' | 'ticket' | 'charm' | 'face_id' | 'diamond'}`;

const announced = (field: Announced, event: string) =>
  [
    () => user()[field],
    (value: number) => {
      user()[field] = value;
      announce(event);
    },
  ] as const;

export const [get_self_gold, set_self_gold] = announced('_long_gold', events.MSG_UPDATE_SELF_GOLD);
export const [get_self_score, set_self_score] = announced('_long_score', events.MSG_UPDATE_SELF_SCORE);
export const [get_self_gift, set_self_gift] = announced('_int_gift', events.MSG_UPDATE_SELF_GIFT);
export const [get_self_ticket, set_self_ticket] = announced('_int_ticket', events.MSG_UPDATE_SELF_TICKET);
export const [get_self_charm, set_self_charm] = announced('_int_charm', events.MSG_UPDATE_SELF_CHARM);
export const [get_self_face, set_self_face] = announced('_int_face_id', events.MSG_UPDATE_SELF_FACE);
export const [get_self_diamond, set_self_diamond] = announced('_int_diamond', events.MSG_UPDATE_SELF_DIAMOND);

export const get_self_position = () => state.m_nIsInGame;

export const hasBoundPhone = () => (user()._int_user_right & USER_RIGHT_BINDMOBILE) !== 0;

export const isVisitorPlayer = () => isWeChatGame() && user()._int_user_type === GUEST;

// Membership

export const getMemberOverTime = () => user()._int_member_over_time;

export function setMemberOverTime(order: number, secondsLeft: number) {
  user()._int_member_order = order;
  user()._int_member_over_time = secondsLeft;
  state.m_nSelfOverTime = secondsLeft;
  announce(events.MSG_UPDATE_SELF_MEMBER_INFO);
}

/** 0 without membership. */
export function getVIPLevel(): Membership | 0 {
  return getMemberOverTime() > 0 ? membershipOfOrder(user()._int_member_order) : 0;
}

// Dress

/** By dress type, in the order in which they win when several of one family are worn. */
const dressOfType: Record<number, number[] | undefined> = {
  1: [5001, 5002, 5003, 5004, 5007, 5010, 5013, 5016, 5022, 5019],
  2: [9001, 9002, 9003, 9004, 9007, 9010, 9022, 9013, 9016],
  3: [8001, 8002, 8003, 8004, 8007, 8010, 8022, 8013, 8016],
  4: [6001, 6002, 6003, 6004, 6007, 6010, 6013, 6016, 6022],
  5: [7001, 7002, 7003, 7004, 7007, 7010, 7022, 7013, 7016],
};

export const getSelfUseingDress = () => user()._str_now_useing_dress;

export function setSelfUseingDress(worn: string) {
  user()._str_now_useing_dress = worn;
  announce(events.MSG_UPDATE_SELF_DRESS_INFO);
}

export const DRESS_TYPE = { frame: 1, clock: 2, bubble: 3, cloth: 4 };

/** The worn item of a `DRESS_TYPE`, or of the second kind of tablecloth (5); 0 for none. */
export function getUsedDressByType(type: number, worn?: string | null) {
  const ids = wholesOf(worn ?? '');
  return dressOfType[type]?.find((id) => ids.includes(id)) ?? 0;
}

/** Puts an item on in place of the worn one of its family. */
export function setUsedDress(id: number) {
  const worn = getSelfUseingDress().split(',');
  const place = worn.findIndex((other) => items.itemFamily(wholeOf(other)) === items.itemFamily(id));
  if (place >= 0) worn[place] = String(id);
  setSelfUseingDress(worn.join(','));
}

// Owned items

/** In place of a count or of the seconds left. */
export const NOT_OWNED = -1;
export const NO_END = -999;

const isHeldAsCount = (id: number) =>
  (id >= items.QFDJ_WASH_HAND_1_TIME && id <= items.QFDJ_MAMMON_1_TIME) ||
  (id >= items.MLDJ_CUPID_1_TIME && id <= items.MLDJ_SLIPPER_1_TIME) ||
  [items.TRK_1_TIME, items.CHARMCHAT_ITEM, items.CHARMDANCHAT_ITEM].includes(id) ||
  Object.values(dressOfType).some((family) => family?.[0] === id);

/** Takes one page of "id,count,seconds left" entries joined by "|". Page 0 starts the list anew. */
export function setSelfProps(page: number, text: string, count: number) {
  const entries = page === 0 && count <= 0 ? [] : text.split('|').filter(Boolean);
  user()._array_own_props = page === 0 ? entries : [...user()._array_own_props, ...entries];
  announce(events.MSG_UPDATE_SELF_PROPS);
}

export const getSelfOwnPropData = () =>
  user()._array_own_props.map((entry) => {
    const [id = 0, cnt = 0, endTime = 0] = wholesOf(entry);
    return { id, cnt, endTime };
  });

/** The count of what is used up, the seconds left of what runs out, `NO_END` or `NOT_OWNED`. */
export function getPropCntEndTimeByID(id: number) {
  const owned = getSelfOwnPropData().find((item) => item.id === id);
  if (!owned) return NOT_OWNED;
  return isHeldAsCount(id) ? owned.cnt : owned.endTime;
}
