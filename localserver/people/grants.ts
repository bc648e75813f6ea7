/** Gives what a player has bought or won. Follow it with `accounts.book(…)` or `accounts.save()`. */
import { membershipAfter, membershipOfOrder, orderOfMembership, type Term } from '../../src/base/model/membership.ts';
import * as Item from '../../src/base/vocabulary/items.ts';
import { type Account, membership } from './accounts.ts';
import { addTime } from './wardrobe.ts';

const DAY = 86_400;
const TERM_DAYS = { day: 1, month: 30, year: 365 };

/** The days that are all added to `JPQ_1_DAY`. */
const COUNTER_DAYS: Partial<Record<number, number>> = {
  [Item.JPQ_1_DAY]: 1,
  [Item.JPQ_3_DAY]: 3,
  [Item.JPQ_7_DAY]: 7,
  [Item.JPQ_30_DAY]: 30,
  [Item.JPQ_90_DAY]: 90,
  [Item.JPQ_300_DAY]: 300,
};

/** 0 without a membership that runs. */
export function runningMembership(account: Account, now: number) {
  const { order, secondsLeft } = membership(account, now);
  return secondsLeft ? membershipOfOrder(order) : 0;
}

/** The two members by which an aux reply tells the membership. The client stores them from refusals too. */
export function membershipFields(account: Account, now: number) {
  const { order, secondsLeft } = membership(account, now);
  return { memberMonths: order, endtime: secondsLeft };
}

/** Adds the time to what is left, and raises the level. Days leave the level as it is, or begin at 月1. */
export function giveMembership(account: Account, term: Term, count: number, now: number) {
  account.memberOrder = orderOfMembership(membershipAfter(runningMembership(account, now), term, count));
  account.memberUntil = Math.max(account.memberUntil, Math.ceil(now)) + TERM_DAYS[term] * count * DAY;
}

/** A card counter of any length, or an item that is counted. */
export function giveItem(account: Account, item: number, count: number, now: number) {
  const days = COUNTER_DAYS[item];
  if (days) addTime(account, Item.JPQ_1_DAY, days * count * DAY, now);
  else account.items[item] = { count: (account.items[item]?.count ?? 0) + count, until: 0 };
}
