/** How many hands a player has played and won, by game kind. */
import type { Account } from '../people/accounts.ts';
import { accountShare } from '../people/shares.ts';

const recordOf = accountShare('gameRecord', (): Record<number, { allcnt: number; wincnt: number }> => ({}));

export function countGame(account: Account, kind: number, hasWon: boolean) {
  const { allcnt = 0, wincnt = 0 } = recordOf(account)[kind] ?? {};
  recordOf(account)[kind] = { allcnt: allcnt + 1, wincnt: wincnt + Number(hasWon) };
}

export const gamesOf = (account: Account) =>
  Object.entries(recordOf(account)).map(([kind, counts]) => ({ kindid: Number(kind), ...counts }));
