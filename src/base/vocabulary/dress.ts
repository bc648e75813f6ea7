/** The catalogue of dress: five families, each in the same variants. The store shows it, and the local server sells it. */
// biome-ignore-all lint/performance/noDynamicNamespaceImportAccess: the constants are named by family and variant
import * as Item from './items.ts';
import * as Path from './pictures.ts';
import * as Cost from './prices.ts';

/** How a dress comes to a player. */
export type Source = 'default' | 'month' | 'year' | 'year5' | 'king' | 'sale';

export interface Dress {
  readonly id: number;
  /** Its family's, from 1. */
  readonly tab: number;
  readonly title: string;
  readonly description: string;
  readonly source: Source;
  /** None for a head frame, which `setTXKView` shows. */
  readonly picture?: string;
  /** Diamonds for each of `DURATIONS`; empty for what is not sold. */
  readonly prices: readonly number[];
}

/** A product's id is that of its dress plus the place of its duration. */
export const DURATIONS = [
  { days: 3, data: 'threeDay', price: '3DAY' },
  { days: 30, data: 'threeMonth', price: '3MONTH' },
  { days: 300, data: 'forever', price: 'FOREVER' },
] as const;

const FAMILIES = [
  { prefix: 'TXK', name: '头像框', plain: '默认头像框' },
  { prefix: 'CLOCK', name: '闹钟', plain: '默认闹钟' },
  { prefix: 'CHAT_BUBBLE', name: '聊天气泡', plain: '默认聊天气泡' },
  { prefix: 'TABLECLOTH', name: '麻将桌面', plain: '默认麻将桌布' },
  { prefix: 'TABLECLOTH_108', name: '双剑桌面', plain: '默认双剑桌布' },
] as const;

type Family = (typeof FAMILIES)[number];
type SoldVariant = 'LONG' | '2025' | 'CAISHEN' | 'MOON';
type Variant = SoldVariant | 'MOREN' | 'MONTH' | 'YEAR' | 'ML_KING' | 'YEAR_5';

const pricesOf = (stem: `${Family['prefix']}_${SoldVariant}` | 'TXK_RICH') =>
  DURATIONS.map(({ price }) => Cost[`DRESS_${stem}_${price}_DIAMOND`]);

function itemsOf({ prefix, plain }: Family, tab: number) {
  const given = (variant: Variant, source: Source, title: string, description = title): Dress => {
    const picture = prefix === 'TXK' ? undefined : Path[`${prefix}_${variant}_PATH`];
    return { id: Item[`${prefix}_${variant}`], tab, title, description, source, picture, prices: [] };
  };
  const sold = (variant: SoldVariant, title: string): Dress => ({
    ...given(variant, 'sale', title),
    prices: pricesOf(`${prefix}_${variant}`),
  });
  const items = [
    given('MOREN', 'default', plain),
    given('MONTH', 'month', '月会员专属'),
    given('YEAR', 'year', '年会员专属'),
    sold('LONG', '小飞龙'),
    sold('2025', '你好2025'),
    given('ML_KING', 'king', '魅力之王', prefix === 'TXK' ? '抢位赛达到魅力之王送30天' : '抢位赛达到魅力之王送永久'),
    given('YEAR_5', 'year5', '年5会员专属', '年5及以上会员专属'),
    sold('CAISHEN', '财神到'),
    sold('MOON', '嫦娥奔月'),
  ];
  if (prefix === 'TXK')
    items.push({ ...sold('MOON', '马上有钱'), id: Item.TXK_RICH_SOON, prices: pricesOf('TXK_RICH') });
  return items;
}

/** In the order of the store's tabs, and their items in that of its cells: the default first. */
export const DRESS_FAMILIES = FAMILIES.map((family, i) => ({ name: family.name, items: itemsOf(family, i + 1) }));

export const DRESSES = DRESS_FAMILIES.flatMap(({ items }) => items);

export const dressById = (id: number) => DRESSES.find((dress) => dress.id === id);

/** Nothing for an id that sells no dress. */
export function dressProduct(product: number) {
  const dress = DRESSES.find(({ id, prices }) => product >= id && product < id + prices.length);
  return dress && { dress, days: DURATIONS[product - dress.id].days, price: dress.prices[product - dress.id] };
}
