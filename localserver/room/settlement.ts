/** Turns the stakes of a hand into what can really be paid. */
import { sum } from '../sum.ts';

/** Each loser pays at most their purse; the winners share that by their stakes, and the first takes the odd coins. */
export function payable(stakes: readonly number[], purses: readonly number[]) {
  const paid = stakes.map((stake, chair) => Math.min(Math.max(-stake, 0), purses[chair]));
  const claimed = sum(stakes.filter((stake) => stake > 0));
  const pot = sum(paid);
  const results = stakes.map((stake, chair) => (stake > 0 ? Math.floor((stake * pot) / claimed) : 0 - paid[chair]));
  if (claimed) results[stakes.findIndex((stake) => stake > 0)] -= sum(results);
  return results;
}
