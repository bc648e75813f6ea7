/** Shuffling and dealing, for every game. */
import { shuffled } from '../chance.ts';
import type { World } from '../world.ts';

/** A deal that is laid down in advance. What it leaves open is left to chance. */
export interface FixedDeal {
  /** The next table of this kind to deal takes it. */
  kind: number;
  /** Told in the terminal when it is dealt. */
  name?: string;
  /** The chair that begins. */
  first?: number;
  /** The cards with which each heap begins: a heap for each chair, then those that belong to nobody. */
  heaps?: readonly (readonly number[])[];
}

export function takeFixedDeal({ fixedDeals, log }: World, kind: number) {
  const at = fixedDeals.findIndex((deal) => deal.kind === kind);
  const [fixed] = at < 0 ? [] : fixedDeals.splice(at, 1);
  if (fixed?.name) log(`Dealt: ${fixed.name}`);
  return fixed;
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
