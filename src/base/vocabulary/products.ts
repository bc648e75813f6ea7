// What is sold for money. The shop letters its tiles from these records, and the local server books what they say.
import type { struct_product_data } from '../model/services.ts';

export type Product = Readonly<struct_product_data>;

type Row = [id: string, price: number, content: string, icon: number, flag: number, hint?: string];

const records = (type: Product['_str_type'], rows: Row[]): readonly Product[] =>
  rows.map(([id, price, content, icon, flag, hint = '']) => ({
    _str_product_id: id,
    _str_title: `￥${price}`,
    _str_content: content,
    _int_price: price,
    _int_gold: price,
    _int_icon: icon,
    _int_flag: flag,
    _str_hint: hint,
    _str_type: type,
  }));

export const APP_GOLD_PRODUCTS = records('gold', [
  ['30', 30, '30万金币', 5, 1, '送3万'],
  ['60', 60, '60万金币', 7, 1, '送8万'],
  ['6', 6, '6万金币', 1, 0],
  ['12', 12, '12万金币', 3, 0, '送1万'],
  ['98', 98, '98万金币', 8, 0, '送15万'],
]);

export const APP_DIAMOND_PRODUCTS = records('diamond', [
  ['1002', 50, '100颗钻石', 2, 1, '送10颗'],
  ['1001', 18, '36颗钻石', 1, 1, '送2颗'],
  ['1000', 6, '12颗钻石', 1, 0],
  ['1005', 318, '636颗钻石', 2, 2, '送128颗'],
  ['1006', 518, '1036颗钻石', 2, 2, '送318颗'],
]);

export const MINI_GOLD_PRODUCTS = records('gold', [
  ['18W', 30, '18万金币', 5, 1, '送1万'],
  ['60W', 100, '60万金币', 7, 1, '送6万'],
  ['6W', 10, '6万金币', 1, 0],
  ['12', 12, '12万金币', 3, 0, '送1万'],
  ['180W', 300, '180万金币', 8, 0, '送36万'],
]);

export const MINI_DIAMOND_PRODUCTS = records('diamond', [
  ['120DM', 100, '120颗钻石', 2, 1, '送12颗'],
  ['36DM', 30, '36颗钻石', 1, 1, '送2颗'],
  ['12DM', 10, '12颗钻石', 1, 0],
  ['360DM', 300, '360颗钻石', 2, 2, '送72颗'],
  ['720DM', 600, '720颗钻石', 2, 2, '送216颗'],
]);

const IOS_GOLD_PRODUCTS = records('gold', [
  ['30', 30, '21万金币', 5, 1, '送1万'],
  ['100', 100, '70万金币', 7, 1, '送7万'],
  ['10', 10, '7万金币', 1, 0],
  ['12', 12, '12万金币', 3, 0, '送1万'],
  ['300', 300, '210万金币', 8, 0, '送42万'],
]);

const IOS_DIAMOND_PRODUCTS = records('diamond', [
  ['100', 100, '140颗钻石', 2, 1, '送14颗'],
  ['30', 30, '42颗钻石', 1, 1, '送2颗'],
  ['10', 10, '14颗钻石', 1, 0],
  ['300', 300, '420颗钻石', 2, 2, '送84颗'],
  ['500', 500, '700颗钻石', 2, 2, '送210颗'],
]);

export const FASTPAY_GOLD_PRODUCTS = records('gold', [
  ['1', 1, '1万金币', 1, 0],
  ['6', 6, '6万金币', 1, 0],
  ['30', 30, '30万金币', 5, 1, '送3万'],
]);

const MINI_FASTPAY_PRODUCTS = records('gold', [
  ['1', 1, '6000金币', 1, 0],
  ['6', 6, '3.6万金币', 1, 0],
  ['30', 30, '18万金币', 5, 1, '送1万'],
]);

const numberedById = (product: Product): Product => ({ ...product, _int_gold: Number(product._str_product_id) });

export const FASTPAY_DIAMOND_PRODUCT = numberedById(APP_DIAMOND_PRODUCTS[2]);

export interface Catalogue {
  gold: readonly Product[];
  diamond: readonly Product[];
  /** The quick top-up's offers, in the order of their codes from `SHOW_FASTPAY`. */
  quick: readonly Product[];
}

const APP: Catalogue = {
  gold: APP_GOLD_PRODUCTS,
  diamond: APP_DIAMOND_PRODUCTS,
  quick: [...FASTPAY_GOLD_PRODUCTS, FASTPAY_DIAMOND_PRODUCT],
};

/** The channel id of the iOS app that has prices of its own. */
export const IOS_STORE_CHANNEL = 2;

export const CATALOGUES = {
  app: APP,
  android: { ...APP, diamond: APP_DIAMOND_PRODUCTS.map(numberedById) },
  // An order for ￥30 of gold cannot tell the tile from the offer, so the two are one product.
  iosStore: { gold: IOS_GOLD_PRODUCTS, diamond: IOS_DIAMOND_PRODUCTS, quick: APP.quick.with(2, IOS_GOLD_PRODUCTS[0]) },
  miniGame: { gold: MINI_GOLD_PRODUCTS, diamond: MINI_DIAMOND_PRODUCTS, quick: MINI_FASTPAY_PRODUCTS },
  /** On iOS, while the runtime allows no payment of its own. */
  miniGameByPage: { ...APP, quick: MINI_FASTPAY_PRODUCTS },
} satisfies Record<string, Catalogue>;

function amountIn(text: string) {
  const [, figures = 0, myriads] = /([\d.]+)(万)?/.exec(text) ?? [];
  return Math.round(Number(figures) * (myriads ? 10_000 : 1));
}

/** The gold or diamonds that a product's words promise, with the bonus. */
export const yieldOf = (product: Product) => amountIn(product._str_content) + amountIn(product._str_hint);
