/** Holds the pictures and clips that the code names against those that are built. */
import type { Catalogue } from '../src/engine/assets.ts';

/** In pixels. Browsers that guard against fingerprints leave a larger picture black. */
const LONGEST_SIDE = 2048;

/** Names pages that are too large, pictures that are drawn twice, and pictures or clips that are named but not there. */
export function audit(catalogue: Catalogue, clips: string[], sources: Map<string, string>) {
  const faults: string[] = [];
  const sheetOf = new Map<string, string>();
  for (const [sheet, pages] of Object.entries(catalogue)) {
    if (pages.some(({ size }) => Math.max(...size) > LONGEST_SIDE))
      faults.push(`A page of the sheet "${sheet}" is larger than ${LONGEST_SIDE} pixels`);
    for (const path of pages.flatMap(({ cuts }) => Object.keys(cuts))) {
      if (sheetOf.has(path)) faults.push(`The picture "${path}" is in two sheets: ${sheetOf.get(path)} and ${sheet}`);
      sheetOf.set(path, sheet);
    }
  }
  return [...faults, ...missing('picture', [...sheetOf.keys()], sources), ...missing('clip', clips, sources)];
}

/** A text, or a template, names one of the paths when it begins with the first folder of any. */
function* missing(what: string, paths: string[], sources: Map<string, string>) {
  const roots = new Set(paths.map((path) => path.split('/')[0]));
  for (const [file, source] of sources)
    for (const [, , named, root] of source.matchAll(/(['`])((\w+)\/(?:\$\{[^{}]*\}|[^'`\s.?${}])*)\1/g))
      if (roots.has(root) && !paths.some(fitting(named))) yield `${file} names the missing ${what} "${named}"`;
}

/** A template's holes fit anything, and a folder or the beginning of names that code completes counts as found. */
function fitting(named: string) {
  const parts = named.split(/\$\{[^{}]*\}/).map((part) => part.replace(/[^\w/]/g, '\\$&'));
  const pattern = new RegExp(`^${parts.join('.*')}(?:$|[/_\\d-]|(?<=[/_\\d-]))`);
  return (path: string) => pattern.test(path);
}
