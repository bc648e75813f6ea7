/** Using up items at a table. */
import * as say from './messages.ts';
import type { User } from './user.ts';

export interface Price {
  currency: 'gold' | 'diamonds';
  amount: number;
}

export const NO_DIAMONDS = '钻石数量不足，请前往商城购买';
const NO_GOLD = '金币数量不足，请前往商城购买';

/** Takes the items that the user has, and the price of the rest. When that is too much: takes nothing and says so. */
export function spend(user: User, item: number, count: number, { currency, amount }: Price, onPaid?: () => void) {
  const { account } = user;
  const used = Math.min(user.holds(item), count);
  if (!user.room.world.accounts.book(account, { [currency]: (used - count) * amount })) {
    user.notify(currency === 'gold' ? NO_GOLD : NO_DIAMONDS);
    return false;
  }
  if (used) account.items[item].count -= used;
  onPaid?.();
  for (const message of used ? say.items(user) : []) user.send(message);
  if (used < count) showWealth(user);
  return true;
}

export function showWealth(user: User) {
  user.send(say.wallet(user));
  user.table?.send(say.score(user));
}
