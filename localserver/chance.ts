/** Chance that a seed makes repeatable. */
import { createHash } from 'node:crypto';

/** Gives numbers from 0 up to, but without, 1. */
export function seeded(seed: number) {
  let state = seed | 0;
  return () => {
    state = (state + 0x9e37_79b9) | 0;
    let mixed = Math.imul(state ^ (state >>> 16), 0x21f0_aaad);
    mixed = Math.imul(mixed ^ (mixed >>> 15), 0x735a_2d97);
    return ((mixed ^ (mixed >>> 15)) >>> 0) / 2 ** 32;
  };
}

/** Gives each name a stream of its own, the same one whenever it asks. */
export function streams(seed: number) {
  const byName = new Map<string, () => number>();
  return (name: string) => {
    const stream = byName.get(name) ?? seeded(createHash('md5').update(`${seed} ${name}`).digest().readInt32LE());
    byName.set(name, stream);
    return stream;
  };
}

/** A copy of the list in a random order. */
export function shuffled<T>(list: readonly T[], random: () => number) {
  const mixed = [...list];
  for (let i = mixed.length - 1; i > 0; i--) {
    const j = Math.floor(random() * (i + 1));
    [mixed[i], mixed[j]] = [mixed[j], mixed[i]];
  }
  return mixed;
}
