/** Lays boxes in rows of falling height, on as many pages as it takes. A box larger than a page gets its own. */
export function pack<Box extends { w: number; h: number }>(boxes: Box[], side = 2048) {
  const pages: (Box & { x: number; y: number })[][] = [];
  let [x, y, row] = [0, Number.POSITIVE_INFINITY, 0];
  for (const box of boxes.toSorted((a, b) => b.h - a.h)) {
    if (x + box.w > side) [x, y, row] = [0, y + row, 0];
    if (y + box.h > side) {
      pages.push([]);
      [x, y, row] = [0, 0, 0];
    }
    pages[pages.length - 1].push({ ...box, x, y });
    [x, row] = [x + box.w, Math.max(row, box.h)];
  }
  return pages;
}
