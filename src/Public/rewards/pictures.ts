/** The picture of whatever can be bought or won. */
import { BLESSINGS } from '../../base/vocabulary/blessings.ts';
import * as Item from '../../base/vocabulary/items.ts';
import { propOf } from '../../base/vocabulary/props.ts';

/** Memberships have item ids only for being shown. */
export const MEMBERSHIP_ITEMS = { month: 100, year: 200, day: 300 };

const PICTURES: Partial<Record<number, string>> = {
  [MEMBERSHIP_ITEMS.month]: 'rewards/month',
  [MEMBERSHIP_ITEMS.year]: 'rewards/year',
  [MEMBERSHIP_ITEMS.day]: 'rewards/day',
  ...Object.fromEntries(BLESSINGS.map(({ item, stem }) => [item, `blessings/${stem}`])),
};

export const isCardCounter = (item: number) => item >= Item.JPQ_1_DAY && item <= Item.JPQ_300_DAY;

/** Square. None for an unknown item. */
export function rewardPicture(item: number) {
  if (isCardCounter(item)) return 'rewards/counter';
  if (item >= Item.TRK_1_TIME && item <= Item.TRK_50_TIME) return 'rewards/kick';
  return PICTURES[item] ?? propOf(item)?.picture;
}
