// What players give each other: the charm props that fly across a table, and the presents on a player's card.
import * as Item from './items.ts';
import * as Cost from './prices.ts';

export interface CharmProp {
  readonly item: number;
  readonly name: string;
  /** Names its flight and its sound. */
  readonly clip: string;
  readonly picture: string;
  /** For each piece that the giver does not own. */
  readonly currency: 'gold' | 'diamonds';
  readonly price: number;
  /** What it does to the receiver's charm. */
  readonly charm: number;
}

const rows = [
  [Item.MLDJ_CUPID_1_TIME, '丘比特', 'qiubite', 'diamonds', Cost.MLDJ_CUPID_DIAMOND, 1000],
  [Item.MLDJ_MONEY_1_TIME, '钱', 'qian', 'diamonds', Cost.MLDJ_MONEY_DIAMOND, 1000],
  [Item.MLDJ_ROSE_1_TIME, '玫瑰', 'hua', 'gold', Cost.MLDJ_ROSE_GOLD, 200],
  [Item.MLDJ_BOLT_1_TIME, '闪电', 'dian', 'gold', Cost.MLDJ_BOLT_GOLD, 200],
  [Item.MLDJ_GUN_1_TIME, '机枪', 'jiqiang', 'diamonds', Cost.MLDJ_GUN_DIAMOND, -1000],
  [Item.MLDJ_WATER_1_TIME, '泼水', 'poshui', 'gold', Cost.MLDJ_WATER_GOLD, -200],
  [Item.MLDJ_SLIPPER_1_TIME, '拖鞋', 'tuoxie', 'gold', Cost.MLDJ_SLIPPER_GOLD, -200],
  [Item.MLDJ_CHICKEN_1_TIME, '抓鸡', 'ji', 'diamonds', Cost.MLDJ_CHICKEN_DIAMOND, -1000],
] as const;

/** A prop's place here is its slot on the props page, and the number of its flight. */
export const CHARM_PROPS: readonly CharmProp[] = rows.map(([item, name, clip, currency, price, charm]) => ({
  item,
  name,
  clip,
  picture: `props/${clip}`,
  currency,
  price,
  charm,
}));

export const propOf = (item: number) => CHARM_PROPS.find((prop) => prop.item === item);

/** By present id. Prices are diamonds. */
export const PRESENTS: readonly { readonly name: string; readonly price: number }[] = [
  { name: '蓝宝戒', price: 10 },
  { name: '金条', price: 50 },
  { name: '翡翠胸针', price: 100 },
  { name: '翡翠钻戒', price: 500 },
  { name: '玛瑙戒', price: 1000 },
  { name: '金表', price: 2000 },
  { name: '玛瑙钻戒', price: 5000 },
  { name: '豪华皇冠', price: 10000 },
];

/** Any number that is no present's shows the empty box. */
export const presentPicture = (id: number) => `textures/lobby/friend/${PRESENTS[id] ? id : 'hdnoliwu'}`;
