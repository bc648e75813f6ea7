// The two ways in which a membership is coded. They must never be mixed: 24 is 年24 in one and 年2 in the other.

export interface Membership {
  vipType: 'month' | 'year';
  level: number;
}

/** The bit of a membership order that marks a monthly membership. */
export const MEMBER_MONTHLY = 0x80;

/** For the own user: the user record, the logon reply and the aux replies' `memberMonths`. */
export function membershipOfOrder(order: number): Membership {
  return { vipType: order & MEMBER_MONTHLY ? 'month' : 'year', level: order & 0x7f };
}

/** For other users, whose records hold a count of months; null without membership. */
export function membershipOfMonths(months: number): Membership | null {
  if (months >= 12) return { vipType: 'year', level: Math.floor(months / 12) };
  return months > 0 ? { vipType: 'month', level: months } : null;
}
