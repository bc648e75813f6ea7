/** The book of orders. It is saved in one write with the purses, so a restart neither loses nor repeats a credit. */
import { createHmac, randomBytes } from 'node:crypto';
import { type Product, yieldOf } from '../../src/base/vocabulary/products.ts';
import type { Account, Accounts } from '../people/accounts.ts';
import { worldShare } from '../people/shares.ts';

/** Where an order can be paid. */
export type Till = 'page' | 'host' | 'market' | 'runtime';

export interface Order {
  id: string;
  userId: number;
  product: Product;
  till: Till;
  state: 'open' | 'paid' | 'cancelled';
  /** Signs what a host is given to show at its till. */
  key: string;
  /** Of the market's payment, which is credited only when the client delivers it. */
  token?: string;
  isCredited?: boolean;
}

const bookOf = worldShare('orders', (): { orders: Record<string, Order> } => ({ orders: {} }));

const unguessable = () => randomBytes(16).toString('hex');

export const signedBy = ({ key }: Order, text: string) => createHmac('sha256', key).update(text).digest('hex');

export function openOrder(accounts: Accounts, { id: userId }: Account, product: Product, till: Till) {
  const order: Order = { id: unguessable(), userId, product, till, state: 'open', key: unguessable() };
  bookOf(accounts).orders[order.id] = order;
  accounts.save();
  return order;
}

/** Each till knows only its own orders. */
export function findOrder(accounts: Accounts, till: Till, id: string) {
  const { orders } = bookOf(accounts);
  return Object.hasOwn(orders, id) && orders[id].till === till ? orders[id] : undefined;
}

/** Books what the product promises, unless that has been done. */
export function credit(accounts: Accounts, order: Order) {
  const { product, userId, isCredited } = order;
  const account = accounts.byId(userId);
  if (isCredited || !account) return;
  const money = product._str_type === 'gold' ? 'gold' : 'diamonds';
  order.isCredited = accounts.book(account, { [money]: yieldOf(product), pay: product._int_price });
  accounts.flush();
}

/** Only an open order changes. It is on the disk before its till answers. */
export function closeOrder(accounts: Accounts, order: Order, state: 'paid' | 'cancelled') {
  if (order.state !== 'open') return;
  order.state = state;
  accounts.save();
  if (state === 'paid' && order.till !== 'market') credit(accounts, order);
  accounts.flush();
}
