/**
 * A family of features keeps its own state in a share, which it declares in its own file. A share is plain JSON, and
 * goes into the same write as the purses: change it in place, then `accounts.save()` or `accounts.book(…)`.
 */
import type { Account, Accounts } from './accounts.ts';

/** By the name of the share. */
export type Shares = Record<string, object | undefined>;

const names = new Set<string>();

function share<Holder extends { shares: Shares }, T extends object>(name: string, fresh: (holder: Holder) => T) {
  if (names.has(name)) throw new Error(`Two shares are named ${name}`);
  names.add(name);
  const opened = new WeakMap<Holder, T>();
  return (holder: Holder): T => {
    // Laid over a fresh one, so that a file from before a member was added still loads whole.
    const own = opened.get(holder) ?? { ...fresh(holder), ...holder.shares[name] };
    opened.set(holder, own);
    holder.shares[name] = own;
    return own;
  };
}

/** Gives the function that finds the share of an account. `fresh` makes a record, never a list, at its first use. */
export const accountShare = <T extends object>(name: string, fresh: (account: Account) => T) => share(name, fresh);

/** The same for what belongs to no one account, as orders or stock. It is found by `world.accounts`. */
export const worldShare = <T extends object>(name: string, fresh: (accounts: Accounts) => T) => share(name, fresh);
