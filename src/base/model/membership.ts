// The two ways in which a membership is coded. They must never be mixed: 24 is 年24 in one and 年2 in the other.

export interface Membership {
  vipType: 'month' | 'year';
  level: number;
}

/** The bit of a membership order that marks a monthly membership. */
export const MEMBER_MONTHLY = 0x80;

/** For the player: the user record, the logon reply and the aux replies' `memberMonths`. */
export function membershipOfOrder(order: number): Membership {
  return { vipType: order & MEMBER_MONTHLY ? 'month' : 'year', level: order & 0x7f };
}

/** For other users, whose records hold a count of months; null without membership. */
export function membershipOfMonths(months: number): Membership | null {
  if (months >= 12) return { vipType: 'year', level: Math.floor(months / 12) };
  return months > 0 ? { vipType: 'month', level: months } : null;
}

export const orderOfMembership = ({ vipType, level }: Membership) => level | (vipType === 'month' ? MEMBER_MONTHLY : 0);

/** What a membership is sold by. */
export type Term = 'day' | 'month' | 'year';

/** Of one term, in one purchase. */
export const MOST_TERMS = 12;
const TOP_LEVEL = 0x7f;

/** The membership after a purchase of `count` terms. `before` is 0 without one that runs. */
export function membershipAfter(before: Membership | 0, term: Term, count: number): Membership {
  if (term === 'day') return before || { vipType: 'month', level: 1 };
  const levelAs = (vipType: Term) => (before && before.vipType === vipType ? before.level : 0);
  const year = (more: number): Membership => ({ vipType: 'year', level: Math.min(levelAs('year') + more, TOP_LEVEL) });
  if (term === 'year') return year(count);
  const months = levelAs('month') + count;
  if (months >= 12) return year(1);
  return levelAs('year') ? year(0) : { vipType: 'month', level: months };
}
