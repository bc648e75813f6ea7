/** The bill of a series as a text to pass on. */

export const signed = (total: number) => (total >= 0 ? `+${total}` : `${total}`);

/** Names and totals are in one order. */
export function billText(gameName: string, date: Date, names: readonly string[], totals: readonly number[]) {
  const day = `${date.getFullYear()}-${date.getMonth() + 1}-${date.getDate()}`;
  const time = `${date.getHours()}:${String(date.getMinutes()).padStart(2, '0')}:${date.getSeconds()}`;
  return [`${gameName}:`, `${day} ${time}`, ...names.map((name, at) => `[${name}]: ${signed(totals[at])}`)].join('\n');
}
