// The membership fund: two rewards for each level, one for every member and one for those who have bought the fund.
import type { Membership } from '../model/membership.ts';
import { BLESSINGS } from './blessings.ts';
import * as Item from './items.ts';
import { CHARM_PROPS } from './props.ts';

/**
 * These are also the property names of a slot's two rewards, so a value of this type picks the
 * reward directly.
 */
export type FundType = 'free' | 'vip';

export interface FundReward {
  itemid: number;
  itemcnt: number;
  itemname: string;
}

/**
 * One slot comes from one entry of `ROWS`; its place there decides both `key` and `level`.
 */
export interface FundSlot extends Record<FundType, FundReward> {
  /** The level as a count of months. */
  key: number;
  level: Membership;
}

/**
 * An item used in `ROWS` needs a name here, or its reward shows an empty one. Blessings and charm
 * props bring theirs from their own tables.
 */
const NAMES = new Map<number, string>([
  [Item.JPQ_1_DAY, '记牌器1天'],
  [Item.JPQ_3_DAY, '记牌器3天'],
  [Item.JPQ_7_DAY, '记牌器7天'],
  [Item.JPQ_30_DAY, '记牌器30天'],
  [Item.TRK_1_TIME, '踢人卡'],
  ...[...BLESSINGS, ...CHARM_PROPS].map(({ item, name }) => [item, name] as const),
]);

/**
 * Splits `ROWS` into months and years and also caps monthly levels in `monthsOf`, so it must
 * change together with the number of monthly rows.
 */
const MONTH_LEVELS = 11;

/**
 * The place is the level: the first row is month 1, the twelfth year 1, the last year 12. A row
 * put in between moves all later rewards up a level.
 */
const ROWS: [free: number, count: number, vip: number, count: number][] = [
  [Item.MLDJ_ROSE_1_TIME, 5, Item.JPQ_1_DAY, 1],
  [Item.MLDJ_WATER_1_TIME, 8, Item.QFDJ_WASH_HAND_1_TIME, 4],
  [Item.MLDJ_CUPID_1_TIME, 2, Item.TRK_1_TIME, 3],
  [Item.MLDJ_BOLT_1_TIME, 15, Item.JPQ_3_DAY, 1],
  [Item.QFDJ_WASH_HAND_1_TIME, 2, Item.MLDJ_MONEY_1_TIME, 18],
  [Item.MLDJ_CHICKEN_1_TIME, 5, Item.QFDJ_THERIFICATION_1_TIME, 7],
  [Item.JPQ_1_DAY, 1, Item.MLDJ_GUN_1_TIME, 24],
  [Item.MLDJ_SLIPPER_1_TIME, 35, Item.QFDJ_MAMMON_1_TIME, 7],
  [Item.TRK_1_TIME, 2, Item.MLDJ_CUPID_1_TIME, 30],
  [Item.QFDJ_THERIFICATION_1_TIME, 3, Item.JPQ_7_DAY, 1],
  [Item.MLDJ_MONEY_1_TIME, 10, Item.TRK_1_TIME, 10],
  // The years
  [Item.JPQ_3_DAY, 1, Item.QFDJ_MAMMON_1_TIME, 12],
  [Item.MLDJ_ROSE_1_TIME, 88, Item.MLDJ_CHICKEN_1_TIME, 60],
  [Item.QFDJ_MAMMON_1_TIME, 5, Item.QFDJ_WASH_HAND_1_TIME, 35],
  [Item.MLDJ_GUN_1_TIME, 24, Item.TRK_1_TIME, 20],
  [Item.TRK_1_TIME, 7, Item.QFDJ_THERIFICATION_1_TIME, 30],
  [Item.JPQ_7_DAY, 1, Item.MLDJ_CUPID_1_TIME, 99],
  [Item.QFDJ_WASH_HAND_1_TIME, 18, Item.JPQ_30_DAY, 1],
  [Item.MLDJ_CUPID_1_TIME, 40, Item.QFDJ_MAMMON_1_TIME, 35],
  [Item.QFDJ_THERIFICATION_1_TIME, 15, Item.MLDJ_MONEY_1_TIME, 166],
  [Item.MLDJ_MONEY_1_TIME, 50, Item.TRK_1_TIME, 50],
  [Item.TRK_1_TIME, 15, Item.QFDJ_THERIFICATION_1_TIME, 88],
  [Item.JPQ_30_DAY, 1, Item.QFDJ_MAMMON_1_TIME, 99],
];

const reward = (itemid: number, itemcnt: number) => ({ itemid, itemcnt, itemname: NAMES.get(itemid) ?? '' });

/**
 * Year 2 gives 24. Month 15 gives 11, so a monthly member, however long, stays below year 1, which
 * is 12.
 */
const monthsOf = ({ vipType, level }: Membership) => (vipType === 'year' ? 12 * level : Math.min(level, MONTH_LEVELS));

/**
 * Keys run 1 to 11, then 12, 24 and so on to 144, so they rise and none repeats.
 */
export const FUND_SLOTS: readonly FundSlot[] = ROWS.map(([free, freeCount, vip, vipCount], i) => {
  const level: Membership =
    i < MONTH_LEVELS ? { vipType: 'month', level: i + 1 } : { vipType: 'year', level: i + 1 - MONTH_LEVELS };
  return { key: monthsOf(level), level, free: reward(free, freeCount), vip: reward(vip, vipCount) };
});

/**
 * Without membership nothing is reached. A yearly member of level 1 has 12 months and so reaches
 * all monthly slots too. Whether the fund was bought is not asked here.
 */
export const hasReached = (membership: Membership | 0, { key }: FundSlot) =>
  membership !== 0 && monthsOf(membership) >= key;
