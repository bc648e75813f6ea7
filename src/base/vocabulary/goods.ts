/** The real goods that gift tickets buy, and the address that they go to. Prices and stock are the server's. */
import { asObject, textOf } from '../text/json.ts';

export const PHONECARD_20 = 1;
export const PHONECARD_50 = 2;
export const POWERBANK = 3;
export const RICE = 4;
export const OIL = 5;
export const XIAOMI_PHONE = 6;
export const IPAD_MINI2 = 7;
export const IPHONE_7 = 8;
export const DIAMOND_10 = 100;

const NAMES: Partial<Record<number, string>> = {
  [PHONECARD_20]: '20元话费',
  [PHONECARD_50]: '50元话费',
  [POWERBANK]: '充电宝',
  [RICE]: '大米',
  [OIL]: '食用油',
  [XIAOMI_PHONE]: '红米手机',
  [IPAD_MINI2]: 'iPad mini 2',
  [IPHONE_7]: 'iPhone 7',
  [DIAMOND_10]: '10颗钻石',
};

export const goodsName = (id: number) => NAMES[id] ?? '礼品';

export const needsAddress = (id: number) => id !== DIAMOND_10;

/** In the order in which they are sent. */
export const ADDRESS_FIELDS = [
  { key: 'sf', label: '省份:', signs: 20, kind: 'text' },
  { key: 'cs', label: '城市:', signs: 20, kind: 'text' },
  { key: 'dz', label: '地址:', signs: 60, kind: 'text' },
  { key: 'xm', label: '姓名:', signs: 20, kind: 'text' },
  { key: 'qq', label: 'QQ:', signs: 20, kind: 'digits' },
  { key: 'sj', label: '手机:', signs: 20, kind: 'digits' },
] as const;

export class ExchangeInfo {
  sf = '';
  cs = '';
  dz = '';
  xm = '';
  qq = '';
  sj = '';

  /** What `source` lacks stays empty. */
  constructor(source?: unknown) {
    for (const { key } of ADDRESS_FIELDS) this[key] = textOf(asObject(source)?.[key]).trim();
  }
}

export const IsSelfInfoCompleted = (info: ExchangeInfo) => ADDRESS_FIELDS.every(({ key }) => info[key] !== '');

/** A line of the exchange history. */
export interface ExchangeEntry {
  date: string;
  id: number;
  price: number;
  phone: string;
  state: string;
}
