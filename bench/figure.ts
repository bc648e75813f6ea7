/** What a bench gives: a file `<name>.bench.ts` exports `measure`, `count` or both, which answer with figures. */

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
  /** Times. It has the machine to itself. */
  measure?(): Figure[] | Promise<Figure[]>;
  /** Bytes and objects, which a busy machine does not change. The counts of all benches run side by side. */
  count?(): Promise<Figure[]>;
}

export const mean = (values: readonly number[]) => values.reduce((a, b) => a + b) / values.length;
export const median = (values: readonly number[]) => values.toSorted((a, b) => a - b)[values.length >> 1];

/** Milliseconds that a piece of work takes. */
export function timed(work: () => unknown) {
  const start = performance.now();
  work();
  return performance.now() - start;
}

/** For what one hiccup of the machine, or one page's luck, would decide: each name's median, with its own detail. */
export async function medians(runs: number, run: () => Promise<Figure[]>): Promise<Figure[]> {
  const all: Figure[] = [];
  for (let i = 0; i < runs; i++) all.push(...(await run()));
  return [...new Set(all.map(({ name }) => name))].map((name) => {
    const figures = all.filter((figure) => figure.name === name).sort((a, b) => a.value - b.value);
    const [least, middle, most] = [0, figures.length >> 1, figures.length - 1].map((i) => figures[i]);
    const range = `${least.value.toFixed(1)} to ${most.value.toFixed(1)}`;
    return { detail: `of ${figures.length}, from ${range}`, ...middle };
  });
}

/** Tells the figures of one table from another's. */
export const prefixed = (prefix: string, figures: Figure[]) =>
  figures.map((figure) => ({ ...figure, name: `${prefix}: ${figure.name}` }));
