/** The three blessings. A price is in diamonds; the percentage is only shown. */
import * as Item from './items.ts';
import * as Cost from './prices.ts';

export const BLESSINGS = [
  {
    stem: 'Xishou',
    name: '金盆洗手',
    item: Item.QFDJ_WASH_HAND_1_TIME,
    price: Cost.QFDJ_WASH_HAND_DIAMOND,
    percent: 100,
  },
  {
    stem: 'Xianglu',
    name: '焚香祈福',
    item: Item.QFDJ_THERIFICATION_1_TIME,
    price: Cost.QFDJ_THERIFICATION_DIAMOND,
    percent: 150,
  },
  { stem: 'Caishen', name: '恭迎财神', item: Item.QFDJ_MAMMON_1_TIME, price: Cost.QFDJ_MAMMON_DIAMOND, percent: 200 },
] as const;

export type Blessing = (typeof BLESSINGS)[number];

/** At one time. */
export const MOST_BLESSINGS = 10;

/** The `type` of `CMD_GF_OpenBlessing`: a player has opened the panel, or has used a blessing. */
export const BLESSING_STEP = { begins: 1, ends: 2 };
