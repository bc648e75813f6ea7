/** What the gate's own pushes do to the global data. */

import { NotificationCenter } from '../events/NotificationCenter.ts';
import type { class_global_data as GlobalData } from '../global/class_global_data.ts';
import { struct_broadcast_data } from '../lobby_define.ts';
import { asWhole, ifPresent, type Suspect, textOf, wholeOf } from '../text/json.ts';
import { MSG_UPDATE_NEW_BROADCAST, NotifyData, NotifyType } from '../vocabulary/index.ts';
import type { Broadcast, PurseNotice, UserData } from './commands.ts';

/**
 * A value that is missing or no whole number leaves the old one as it is, while a zero is stored.
 * `BodyGold` goes to the same setter as `gold` in a notice.
 */
export function applyUserData(data: GlobalData, values: Suspect<UserData>) {
  ifPresent(asWhole(values.gift), (gifts) => data.set_self_gift(gifts));
  ifPresent(asWhole(values.ticket), (tickets) => data.set_self_ticket(tickets));
  ifPresent(asWhole(values.IsInGame), (position) => data.set_self_position(position));
  ifPresent(asWhole(values.diamond), (diamonds) => data.set_self_diamond(diamonds));
  data.m_nSelfBankGold = asWhole(values.bankgold) ?? data.m_nSelfBankGold;
  ifPresent(asWhole(values.BodyGold), (gold) => data.set_self_gold(gold));
  data._the_user_data._int_pay = asWhole(values.pay) ?? data._the_user_data._int_pay;
}

/**
 * Each row holds the key in the push, the field to compare with and the setter to call. `pay` has
 * no setter and is written directly.
 */
const NOTICED = [
  ['gift', '_int_gift', 'set_self_gift'],
  ['gold', '_long_gold', 'set_self_gold'],
  ['ticket', '_int_ticket', 'set_self_ticket'],
  ['diamond', '_int_diamond', 'set_self_diamond'],
] as const;

/** Only what has changed is announced. */
export function applyNotice(data: GlobalData, values: Suspect<PurseNotice>) {
  const user = data._the_user_data;
  for (const [key, field, setter] of NOTICED) {
    // A missing value falls back to the one held, so it never counts as a change. With 5 gifts
    // held, a push of 5 or of none calls nothing, and one of 7 calls `set_self_gift(7)`.
    const value = asWhole(values[key]) ?? user[field];
    if (value !== user[field]) data[setter](value);
  }
  user._int_pay = asWhole(values.pay) ?? user._int_pay;
}

/** False for a line that is dropped: a build that is not released yet shows none of the system's. */
export function applyBroadcast(data: GlobalData, chat: Suspect<Broadcast>) {
  const line = new struct_broadcast_data();
  line._int_numid = wholeOf(chat.userid);
  // Decided before anything is stored, so a dropped line is neither kept nor announced.
  if (line._int_numid === 0 && data.isUnreleased()) return false;
  line._int_faceid = wholeOf(chat.faceid);
  line._int_right = wholeOf(chat.uright);
  line._int_pay = wholeOf(chat.pay);
  line._str_nickname = textOf(chat.nick);
  line._str_msg = textOf(chat.msg);
  data.add_broadcast_data(line);
  // Posted after the line is added, so a listener that looks into the data is not ahead of it.
  NotificationCenter.postNotification(MSG_UPDATE_NEW_BROADCAST, new NotifyData(NotifyType.NONE, line));
  return true;
}
