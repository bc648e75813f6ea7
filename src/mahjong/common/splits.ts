/** Splits counted tiles into triplets, sequences and at most one pair. */
import { GET_MAH_VALUE, IS_NUMMAH, IS_VALID_MAH, MAH_BAI_BAN, MAH_INDEX_COUNT } from '../MJDef.ts';
import { m_Logic } from './GameLogic.ts';

/** Pair, sequence, triplet. No split has a kong, for that is a meld. */
export const FanMahType = { FMT_JIANG: 0, FMT_SHUN: 1, FMT_KE: 2, FMT_GANG: 3 } as const;
export const { FMT_JIANG, FMT_SHUN, FMT_KE, FMT_GANG } = FanMahType;

/** One set of a split. Of its four slots a pair fills two and the others three. */
export interface FanMah {
  bMah: number[];
  bType: number;
}

export const sizeOf = ({ bType }: FanMah) => (bType === FMT_JIANG ? 2 : 3);

/** Stands in a slot that a wildcard has to fill. */
const GAP = 0;

/** The sets that the lowest tile can be in, in the order in which they are tried: by distance from it, null for a gap. */
const SHAPES: readonly { bType: number; steps: readonly (number | null)[] }[] = [
  { bType: FMT_KE, steps: [0, 0, 0] },
  { bType: FMT_KE, steps: [0, 0, null] },
  { bType: FMT_KE, steps: [0, null, null] },
  { bType: FMT_JIANG, steps: [0, 0] },
  { bType: FMT_JIANG, steps: [0, null] },
  { bType: FMT_SHUN, steps: [0, 1, 2] },
  { bType: FMT_SHUN, steps: [-1, 0, 1] },
  { bType: FMT_SHUN, steps: [-2, -1, 0] },
];

/** Gives a split its real tiles back: the white dragons that stood for the wildcard's kind, and the wildcards. */
function finished(set: FanMah): FanMah {
  const wildcard = m_Logic.m_bCaiShen;
  const real = (tile: number) => (tile === wildcard ? MAH_BAI_BAN : tile === GAP ? wildcard : tile);
  const bMah = set.bMah.map((tile, slot) => (IS_VALID_MAH(wildcard) && slot < sizeOf(set) ? real(tile) : tile));
  return { bMah, bType: set.bType };
}

class Search {
  private readonly sets: FanMah[] = [];

  /** `found` answers whether it has seen enough. */
  constructor(
    private readonly counts: number[],
    private readonly found: (sets: readonly FanMah[]) => boolean,
  ) {}

  run(from: number, hasPair: boolean, wildcards: number): boolean {
    let lowest = from;
    while (lowest < MAH_INDEX_COUNT && !this.counts[lowest]) lowest++;
    if (lowest === MAH_INDEX_COUNT) return this.end(hasPair, wildcards);
    for (const shape of SHAPES) if (this.take(lowest, shape, hasPair, wildcards)) return true;
    return false;
  }

  private end(hasPair: boolean, wildcards: number) {
    if (!wildcards) return this.found(this.sets);
    if (wildcards !== 3 && (wildcards !== 2 || hasPair)) return false;
    return this.found([...this.sets, { bMah: [GAP, GAP, GAP, GAP], bType: wildcards === 2 ? FMT_JIANG : FMT_KE }]);
  }

  private take(lowest: number, { bType, steps }: (typeof SHAPES)[number], hasPair: boolean, wildcards: number) {
    const { counts, sets } = this;
    const start = GET_MAH_VALUE(lowest) + (steps[0] ?? 0);
    if (bType === FMT_JIANG && hasPair) return false;
    if (bType === FMT_SHUN && !(IS_NUMMAH(lowest) && start >= 1 && start <= 7)) return false;

    const bMah = [GAP, GAP, GAP, GAP];
    let spare = wildcards;
    for (let slot = 0; slot < steps.length; slot++) {
      const step = steps[slot];
      if (step !== null && counts[lowest + step] > 0) {
        bMah[slot] = lowest + step;
        counts[lowest + step]--;
      } else {
        // A missing copy of the tile itself is a shape of its own.
        spare = step === 0 ? -1 : spare - 1;
      }
    }
    sets.push({ bMah, bType });
    const isDone = spare >= 0 && this.run(lowest, hasPair || bType === FMT_JIANG, spare);
    sets.pop();
    for (const tile of bMah) if (tile !== GAP) counts[tile]++;
    return isDone;
  }
}

/** The counts are as they were afterwards. */
export function firstSplit(counts: number[], hasPair: boolean) {
  let first: FanMah[] | undefined;
  new Search(counts, (sets) => {
    first = [...sets];
    return true;
  }).run(0, hasPair, 0);
  return first;
}

/** The counts go by logic value, and are without the wildcards. */
export function allSplits(counts: number[], hasPair: boolean, wildcards: number) {
  const splits: FanMah[][] = [];
  new Search(counts, (sets) => {
    splits.push(sets.map(finished));
    return false;
  }).run(0, hasPair, wildcards);
  return splits;
}
