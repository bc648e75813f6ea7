/** Lists as the aux server's replies carry them. */

/** One page, counted from 1; the nearest for a number that names none. An empty list has no page. */
export function paged<Row>(all: readonly Row[], wanted: number, rowsAPage: number) {
  const totalPage = Math.ceil(all.length / rowsAPage);
  const pageNum = Math.min(Math.max(wanted, 1), totalPage);
  const rows = all.slice((pageNum - 1) * rowsAPage, pageNum * rowsAPage);
  return { pageNum, totalPage, size: rows.length, rows };
}

/** The members of each row under their names with its number: `nickName0`, `nickName1`. */
export const numbered = <Row>(rows: readonly Row[], membersOf: (row: Row) => object): object =>
  Object.fromEntries(
    rows.flatMap((row, i) => Object.entries(membersOf(row)).map(([name, value]) => [name + i, value])),
  );
