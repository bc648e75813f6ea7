/** Sums of gold as short texts. */

/** Exact: 123456 reads "12.3456W". */
export const convert_gold_tostring = (gold: number) => (gold < 1e5 ? String(gold) : `${gold / 1e4}W`);

/** Rounded: 123456 reads "12.3万", 1234567 "123万", 123456789 "1.2亿". */
export function convert_gold_tostring2(gold: number): string {
  if (gold < 1e5) return String(gold);
  if (gold < 1e6) return `${withTenths(gold, 1e4)}万`;
  if (gold < 1e8) return `${Math.round(gold / 1e4)}万`;
  return `${withTenths(gold, 1e8)}亿`;
}

/** Rounds whole tenths, where a tie is exact; `toFixed` alone would read 10.45 as 10.4499… */
const withTenths = (gold: number, unit: number) => (Math.round(gold / (unit / 10)) / 10).toFixed(1);
