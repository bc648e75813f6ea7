/** Packs the sheets of art/sheets into pages, and lists them in the catalogue that the engine reads. */
import { existsSync, readdirSync } from 'node:fs';
import { createCanvas, ImageData } from '@napi-rs/canvas';
import type { Catalogue, Cut, Page } from '../src/engine/assets.ts';
import { type Drawn, draw } from './draw.ts';
import { cache, digest, read, sweep, write } from './files.ts';
import { counted } from './jobs.ts';
import { pack } from './pack.ts';
import type { Picture, Sheet } from './sheet.ts';

const out = 'public/art';
const ownSource = ['pictures', 'draw', 'pack'].map((name) => String(read(`art/${name}.ts`)));

/** Pixels around each picture, so that neither filtering nor compression mixes neighbours. */
const gutter = 2;

interface Placed {
  /** Pictures that are alike share one place. */
  paths: string[];
  picture: Picture;
  drawn: Drawn;
  x: number;
  y: number;
}

function cutOf({ picture: { w, h, scale, margin, borders }, drawn, x, y }: Placed): Cut {
  const units = (pixels: number) => pixels / scale;
  // A trimmed picture keeps one clear pixel around it, which smooths its edges when it is turned.
  const rim = margin ? 1 : 0;
  const [width, height] = margin ? [units(drawn.w + 2 * rim), units(drawn.h + 2 * rim)] : [w, h];
  return {
    at: [units(x + gutter - rim), units(y + gutter - rim), width, height],
    offset: [units(drawn.left - rim) - margin, units(drawn.top - rim) - margin],
    size: [w, h],
    borders,
  };
}

/** An untrimmed picture repeats its outermost pixels in the gutter, or its edges would fade when it is stretched. */
function withGutter({ drawn: { w, h, pixels }, picture }: Placed) {
  const image = new ImageData(w + 2 * gutter, h + 2 * gutter);
  const [from, to] = [new Uint32Array(Uint8Array.from(pixels).buffer), new Uint32Array(image.data.buffer)];
  const reach = picture.margin ? 0 : gutter;
  const within = (value: number, size: number) => Math.max(0, Math.min(size - 1, value));
  for (let y = -reach; y < h + reach; y += 1)
    for (let x = -reach; x < w + reach; x += 1)
      to[(y + gutter) * (w + 2 * gutter) + x + gutter] = from[within(y, h) * w + within(x, w)];
  return image;
}

/** Opacity is stored without loss, so it is the number of its levels that costs. */
function roughen({ data }: ImageData) {
  for (let i = 3; i < data.length; i += 4) data[i] = Math.round(data[i] / 17) * 17;
}

async function writePage(name: string, boxes: (Placed & { w: number; h: number })[]): Promise<Page> {
  const canvas = createCanvas(Math.max(...boxes.map(({ x, w }) => x + w)), Math.max(...boxes.map(({ y, h }) => y + h)));
  const isRough = boxes.every(({ picture }) => picture.isRough);
  for (const box of boxes) {
    const image = withGutter(box);
    if (isRough) roughen(image);
    canvas.getContext('2d').putImageData(image, box.x, box.y);
  }
  const file = `${name}.webp`;
  write(`${out}/${file}`, await canvas.encode('webp', isRough ? 70 : 90));
  return {
    file,
    size: [canvas.width, canvas.height],
    scale: boxes[0].picture.scale,
    cuts: Object.fromEntries(boxes.flatMap((box) => box.paths.map((path) => [path, cutOf(box)]))),
  };
}

async function packSheet(name: string, sheet: Sheet) {
  const alike = new Map<string, string[]>();
  for (const [path, picture] of Object.entries(sheet)) {
    const key = digest(picture);
    alike.set(key, [...(alike.get(key) ?? []), path]);
  }
  const boxes = await Promise.all(
    [...alike.values()].map(async (paths) => {
      const picture = sheet[paths[0]];
      const drawn = await counted(draw(picture)).catch((error) =>
        Promise.reject(new Error(`${paths[0]}: ${error.message}`)),
      );
      return { paths, picture, drawn, w: drawn.w + 2 * gutter, h: drawn.h + 2 * gutter };
    }),
  );
  const scales = [...new Set(boxes.map(({ picture }) => picture.scale))];
  const pages = scales.flatMap((scale) => pack(boxes.filter(({ picture }) => picture.scale === scale)));
  return Promise.all(pages.map((page, i) => counted(writePage(`${name}-${i}`, page))));
}

const recordFile = (name: string) => `${cache}/sheets/${name}.json`;
const recordOf = (name: string): { hash?: string; pages: Page[] } =>
  JSON.parse(String(read(recordFile(name)) ?? '{"pages":[]}'));

async function buildSheet(name: string, sheet: Sheet) {
  const hash = digest(sheet, ownSource);
  const built = recordOf(name);
  if (built.hash === hash && built.pages.every(({ file }) => existsSync(`${out}/${file}`))) return;
  write(recordFile(name), JSON.stringify({ hash, pages: await packSheet(`${name}-${hash}`, sheet) }));
}

/** Builds what has changed. A sheet that fails keeps its last pictures and is named among the faults. */
export async function buildPictures() {
  const names = readdirSync('art/sheets').flatMap((file) => file.match(/^([\w-]+)\.ts$/)?.[1] ?? []);
  const faults: string[] = [];
  const fail = (name: string) => (error: Error) => faults.push(`art/sheets/${name}.ts: ${error.message}`);
  const sheets = new Map<string, Sheet>();
  // One by one, and before any is drawn: on a busy machine they would keep each other waiting for longer than Vite does.
  for (const name of names)
    await import(/* @vite-ignore */ `./sheets/${name}.ts`).then((file) => sheets.set(name, file.default), fail(name));
  await Promise.all([...sheets].map(([name, sheet]) => buildSheet(name, sheet).catch(fail(name))));
  const catalogue: Catalogue = Object.fromEntries(names.map((name) => [name, recordOf(name).pages]));
  write(`${out}/catalogue.json`, JSON.stringify(catalogue));
  sweep(out, ['catalogue.json', ...Object.values(catalogue).flatMap((pages) => pages.map(({ file }) => file))]);
  return { catalogue, faults };
}
