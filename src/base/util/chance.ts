// Shuffling, and a number drawn from the clock.
import { now, randomInt } from '../../engine/component.ts';

/** Shuffles in place. */
export function random_shuffle<T>(list: T[]): T[] {
  for (let last = list.length - 1; last > 0; last--) {
    const other = randomInt(last + 1);
    [list[other], list[last]] = [list[last], list[other]];
  }
  return list;
}

/** A whole number from 0 to `n`, both included; the same for all calls within one millisecond. */
export function rand(n: number): number {
  return Math.ceil((((9301 * now() + 49297) % 233280) / 233280) * n);
}

/** `count` different whole numbers below `limit`, in the order drawn. */
export function drawDifferent(count: number, limit: number) {
  const drawn = new Set<number>();
  while (drawn.size < Math.min(count, limit)) drawn.add(randomInt(limit));
  return [...drawn];
}
