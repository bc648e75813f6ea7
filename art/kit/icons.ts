/** The icon set. It is one file of 104 MB, so each icon is copied out of it once. */
import { readFileSync } from 'node:fs';
import { cache, digest, read, write } from '../files.ts';

let wholeSet: Record<string, { body: string } | undefined> | undefined;

function extract(name: string, file: string) {
  wholeSet ??= JSON.parse(readFileSync('node_modules/@iconify-json/fluent-emoji/icons.json', 'utf8')).icons;
  const found = wholeSet?.[name];
  if (!found) throw new Error(`There is no icon "${name}"`);
  // Ids become unique, and filters a hair wider: the renderer stops at one that is a whole number of pixels wide.
  const body = found.body
    .replaceAll('svgID', `${name}-`)
    .replace(
      /(<filter [^>]*?)width="([\d.]+)" height="([\d.]+)"/g,
      (_, start, w, h) => `${start}width="${+w + 0.00037}" height="${+h + 0.00037}"`,
    );
  write(file, body);
  return body;
}

/** How far below the middle of its field the set draws what is low and wide. */
export const SUNK: Partial<Record<string, number>> = {
  camera: 4.4,
  'credit-card': 4.9,
  'identification-card': 4.9,
  'open-book': 3.4,
};

/** The marks of an icon, in a field of 32 x 32. */
export function iconBody(name: string) {
  const file = `${cache}/icons/${name}-${digest()}.svg`;
  return read(file)?.toString() ?? extract(name, file);
}
