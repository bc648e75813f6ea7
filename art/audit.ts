/** Holds the pictures that the code names against those that the sheets draw. */
import type { Catalogue } from '../src/engine/assets.ts';

/**
 * Names each picture that is drawn twice or not at all. A text in single quotes names a picture when it begins with
 * the first folder of any picture; a folder or the beginning of names that code completes counts as found.
 */
export function audit(catalogue: Catalogue, sources: Map<string, string>) {
  const faults: string[] = [];
  const sheetOf = new Map<string, string>();
  for (const [sheet, pages] of Object.entries(catalogue))
    for (const path of pages.flatMap(({ cuts }) => Object.keys(cuts))) {
      if (sheetOf.has(path)) faults.push(`The picture "${path}" is in two sheets: ${sheetOf.get(path)} and ${sheet}`);
      sheetOf.set(path, sheet);
    }
  const paths = [...sheetOf.keys()];
  const roots = new Set(paths.map((path) => path.split('/')[0]));
  for (const [file, source] of sources)
    for (const [, named, root] of source.matchAll(/'((\w+)\/[^'\s.?]*)'/g))
      if (roots.has(root) && !sheetOf.has(named) && !paths.some((path) => begins(path, named)))
        faults.push(`${file} names the missing picture "${named}"`);
  return faults;
}

const begins = (path: string, start: string) =>
  path.startsWith(start) && /[/_\d-]/.test(path.slice(start.length - 1, start.length + 1));
