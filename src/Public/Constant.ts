/** Values that screens of several parts of the client share. */

// Pages of the exchange centre
export const EXCHANGE_PHONECARD = 1;
export const EXCHANGE_DIGITALPRODUCT = 2;
export const EXCHANGE_DAILYUSE = 3;
export const EXCHANGE_HISTORY = 4;
export const EXCHANGE_ADDRESS = 5;

/** The screen below the busy overlay stays touchable. */
export const TINY_MODE = 1;
/** The busy overlay swallows touches. */
export const INTERCEPT_MODE = 2;

/** The seat shows who sits there. */
export const HN_MODE_NORMAL = 0;
/** An empty seat that a watcher may take. */
export const HN_MODE_SIT = 1;
/** An empty seat to which a player may invite a friend. */
export const HN_MODE_INVITE = 2;

/** Where in the charm room the receiver of an item was picked. */
export const CLICKTYPE = {
  SelfClick: 0,
  Top3Click: 1,
  onlineScroll: 2,
  onRankClick: 3,
  onCheckRankClick: 4,
  onRecodClick: 5,
} as const;

/** A function, and the object to call it on. */
export class funCallBack {
  pTarget: object | null = null;
  selector: ((...args: never[]) => unknown) | null = null;
  tag = '';

  set(target: funCallBack['pTarget'], selector: funCallBack['selector']) {
    this.pTarget = target;
    this.selector = selector;
  }

  /** Does nothing unless there are both a target and a function. */
  call(...args: unknown[]) {
    if (this.pTarget && this.selector) Reflect.apply(this.selector, this.pTarget, args);
  }
}

export class struct_level_data {
  level = 0;
  min = 0;
  max = 0;
}

export class struct_goldlv_data extends struct_level_data {
  base = 0;
  name = '';
}

const LEAST_EXPERIENCE = [
  0, 5, 40, 100, 300, 600, 1100, 1700, 2600, 3600, 5000, 6700, 8600, 11000, 13700, 16900, 20500, 24600, 29200, 34300,
  40000,
];

const GOLD_LEVELS: readonly (readonly [least: number, base: number, name: string])[] = [
  [0, 10, '庶民'],
  [1000, 100, '秀才'],
  [5000, 200, '举人'],
  [10000, 500, '探花'],
  [30000, 1000, '榜眼'],
  [80000, 3000, '状元'],
  [260000, 9000, '主簿'],
  [620000, 21000, '县丞'],
  [1300000, 42000, '知县'],
  [2400000, 80000, '知府'],
  [4096000, 137000, '巡抚'],
  [6561000, 219000, '巡按'],
  [10000000, 333000, '蒲台'],
  [14640000, 488000, '总督'],
  [20730000, 691000, '侍郎'],
  [28560000, 952000, '尚书'],
  [38410000, 1281000, '御史'],
  [50620000, 1688000, '军机'],
  [65536000, 2185000, '内阁'],
  [83521000, 2784000, '宰相'],
  [104976000, 3499000, '皇帝'],
  [130321000, 4344000, '天兵'],
  [160000000, 5333000, '天将'],
];

/** The highest level ends at the value itself. */
function levelOf(value: number, steps: readonly number[]): struct_level_data {
  const index = Math.max(
    0,
    steps.findLastIndex((least) => value >= least),
  );
  return { level: index + 1, min: steps[index], max: steps[index + 1] ?? value };
}

export function get_exp_level(experience: number, result: struct_level_data) {
  Object.assign(result, levelOf(experience, LEAST_EXPERIENCE));
}

export function get_gold_level(gold: number, result: struct_goldlv_data) {
  const found = levelOf(
    gold,
    GOLD_LEVELS.map(([least]) => least),
  );
  const [, base, name] = GOLD_LEVELS[found.level - 1];
  Object.assign(result, found, { base, name });
}
