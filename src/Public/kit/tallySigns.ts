/** The signs of a tally, each with its width in type sizes. Its pictures are drawn from the same list. */
export const TALLY_SIGNS: [sign: string, width: number][] = [
  ...[...'0123456789+x'].map((sign): [string, number] => [sign, 0.6]),
  ['-', 0.42],
  ['/', 0.44],
  ['.', 0.3],
  ['万', 1],
  ['亿', 1],
  ['倍', 1.05],
];

/** A picture's side, in type sizes. */
export const TALLY_CELL = 1.4;
