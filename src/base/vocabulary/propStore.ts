/** The catalogue of the prop store. The store shows it, and the local server sells it. */
import type { Membership } from '../model/membership.ts';
import { BLESSINGS } from './blessings.ts';
import * as Item from './items.ts';
import * as Cost from './prices.ts';
import { CHARM_PROPS } from './props.ts';

export interface StoreProp {
  readonly id: number;
  /** On its tile. */
  readonly name: string;
  /** On its card. */
  readonly title: string;
  readonly content: string;
  readonly currency: 'gold' | 'diamonds';
  readonly price: number;
  /** The owned item that it adds to, and what that is counted in. A card counter runs out and has no unit. */
  readonly stock: number;
  readonly unit?: '张' | '个';
  /** The days or cards of what is sold only one at a time. */
  readonly size?: number;
  readonly needs?: 'member' | 'year';
}

/** In one purchase. */
export const MOST_PROPS = 99;

const counter = (id: number, days: number, price: number): StoreProp => ({
  id,
  name: `记牌器${days}天`,
  title: `记牌器（${days}天）`,
  content: '可查看其他玩家已打出的牌（会员专享）',
  currency: 'diamonds',
  price,
  stock: Item.JPQ_1_DAY,
  size: days,
  needs: 'member',
});

const kickCards = (id: number, cards: number, price: number): StoreProp => ({
  id,
  name: `踢人卡${cards}张`,
  title: `踢人卡（${cards}张）`,
  content: '用于将玩家请出房间（年会员专享）',
  currency: 'diamonds',
  price,
  stock: Item.TRK_1_TIME,
  unit: '张',
  size: cards > 1 ? cards : undefined,
  needs: 'year',
});

const piece = (id: number, title: string, content: string, price: number, currency: StoreProp['currency']) =>
  ({ id, name: [...title].join(' '), title, content, currency, price, stock: id, unit: '个' }) satisfies StoreProp;

const charms = CHARM_PROPS.map(({ item, name, charm, price, currency }) =>
  piece(item, name, `1个${name}道具魅力${charm > 0 ? '+' : ''}${charm}`, price, currency),
).sort((a, b) => a.id - b.id);

const WISHES = {
  Xishou: ['洗手', '和风沐手，财源滚滚'],
  Xianglu: ['烧香', '烧香祈福，好运连连'],
  Caishen: ['财神', '财神到，恭喜发财'],
} as const;
const blessings = BLESSINGS.map(({ item, stem, price }) =>
  piece(item, WISHES[stem][0], WISHES[stem][1], price, 'diamonds'),
);

/** In the order of the store's tabs. */
export const PROP_FAMILIES: readonly { name: string; items: readonly StoreProp[] }[] = [
  {
    name: '扑克记牌器',
    items: [
      counter(Item.JPQ_1_DAY, 1, Cost.JPQ_1_DAY_DIAMOND),
      counter(Item.JPQ_3_DAY, 3, Cost.JPQ_3_DAY_DIAMOND),
      counter(Item.JPQ_7_DAY, 7, Cost.JPQ_7_DAY_DIAMOND),
      counter(Item.JPQ_30_DAY, 30, Cost.JPQ_30_DAY_DIAMOND),
      counter(Item.JPQ_90_DAY, 90, Cost.JPQ_90_DAY_DIAMOND),
      counter(Item.JPQ_300_DAY, 300, Cost.JPQ_300_DAY_DIAMOND),
    ],
  },
  {
    name: '踢人卡',
    items: [
      kickCards(Item.TRK_1_TIME, 1, Cost.TRK_1_TIME_DIAMOND),
      kickCards(Item.TRK_10_TIME, 10, Cost.TRK_10_TIME_DIAMOND),
      kickCards(Item.TRK_50_TIME, 50, Cost.TRK_50_TIME_DIAMOND),
    ],
  },
  { name: '魅力道具', items: charms },
  { name: '祈福道具', items: blessings },
];

export const STORE_PROPS = PROP_FAMILIES.flatMap(({ items }) => items);

export const storeProp = (id: number) => STORE_PROPS.find((prop) => prop.id === id);

/** The membership that a buyer would need and has not. */
export function lackingFor({ needs }: StoreProp, member: Membership | 0) {
  return member && (needs === 'member' || member.vipType === 'year') ? undefined : needs;
}
