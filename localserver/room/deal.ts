/** Shuffling and dealing, for every game. */
import { shuffled } from '../chance.ts';

/** A deal that a test lays down in advance. What it leaves open is left to chance. */
export interface FixedDeal {
  /** The chair that begins. */
  first?: number;
  /** The cards with which each heap begins: a heap for each chair, then those that belong to nobody. */
  heaps?: readonly (readonly number[])[];
}

export function dealHeaps(deck: readonly number[], sizes: readonly number[], random: () => number, fixed?: FixedDeal) {
  const stock = shuffled(deck, random);
  for (const card of fixed?.heaps?.flat() ?? []) {
    if (!stock.includes(card)) throw new Error(`The deck has no card ${card.toString(16)} left for the fixed deal`);
    stock.splice(stock.indexOf(card), 1);
  }
  return sizes.map((size, at) => {
    const given = fixed?.heaps?.[at] ?? [];
    return [...given, ...stock.splice(0, size - given.length)];
  });
}
