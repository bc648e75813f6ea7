/** Using up items at a table. */
import { ownedItems } from '../services/items.ts';
import * as say from './messages.ts';
import type { User } from './user.ts';

export interface Price {
  currency: 'gold' | 'diamonds';
  amount: number;
}

/** Takes the items that the user has, and the price of the rest. When that is too much: takes nothing and says so. */
export function spend(user: User, item: number, count: number, { currency, amount }: Price) {
  const { account } = user;
  const { accounts, clock } = user.room.world;
  const owned = ownedItems(account, clock.now()).find(({ id }) => id === item)?.count ?? 0;
  const used = Math.min(owned, count);
  if (!accounts.book(account, { [currency]: (used - count) * amount })) {
    user.send(say.toast(`${currency === 'gold' ? '金币' : '钻石'}数量不足，请前往商城购买`));
    return false;
  }
  if (used) account.items[item].count -= used;
  for (const message of used ? say.items(user) : []) user.send(message);
  if (used < count) showWealth(user);
  return true;
}

export function showWealth(user: User) {
  user.send(say.wallet(user));
  user.table?.send(say.score(user));
}
