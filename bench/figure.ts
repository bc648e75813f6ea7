/** What a bench gives: a file `<name>.bench.ts` exports a function `measure` that answers with figures. */

export interface Figure {
  name: string;
  value: number;
  /** "×" for a ratio to a bare baseline of the same run. */
  unit: string;
  /** The run fails above it. */
  limit: number;
  /** What the figure was worked out from. */
  detail?: string;
}

export interface Bench {
  measure(): Figure[] | Promise<Figure[]>;
}

export const median = (values: readonly number[]) => values.toSorted((a, b) => a - b)[values.length >> 1];

/** Milliseconds that a piece of work takes. */
export function timed(work: () => unknown) {
  const start = performance.now();
  work();
  return performance.now() - start;
}
