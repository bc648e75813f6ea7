/** Serves pictures of the built art by themselves, as a real server would its files. */
import { readFile } from 'node:fs/promises';
import { createCanvas, loadImage } from '@napi-rs/canvas';

const ART = 'public/art/';
const SERVED = 'node_modules/.cache/art/served/';

const png = (bytes: Uint8Array<ArrayBuffer>) => new Response(bytes, { headers: { 'content-type': 'image/png' } });

/** One of art/served, which is no part of the client. */
export const servedPicture = async (path: string) => png(await readFile(`${SERVED}${path}.png`));

interface Page {
  file: string;
  scale: number;
  cuts: Record<string, { at: number[] }>;
}

/**
 * Looks through the pages of all sheets for the one that holds the path, and throws if there is
 * none.
 */
async function cutOut(path: string) {
  const sheets: Record<string, Page[]> = JSON.parse(await readFile(`${ART}catalogue.json`, 'utf8'));
  const pages = Object.values(sheets).flat();
  const page = pages.find(({ cuts }) => path in cuts);
  if (!page) throw new Error(`The art has no ${path}`);
  // Turns catalogue units into the page's pixels: at scale 0.5, [10, 20, 30, 40] becomes [5, 10,
  // 15, 20].
  const [x, y, w, h] = page.cuts[path].at.map((units) => Math.round(units * page.scale));
  const canvas = createCanvas(w, h);
  // Draws the whole page shifted, so that the cut's corner lands at the origin and the canvas
  // crops the rest.
  canvas.getContext('2d').drawImage(await loadImage(await readFile(ART + page.file)), -x, -y);
  return new Uint8Array(await canvas.encode('png'));
}

/**
 * Holds promises, so requests that overlap share one cutting.
 */
const pictures = new Map<string, ReturnType<typeof cutOut>>();

export async function builtPicture(path: string) {
  const picture = pictures.get(path) ?? cutOut(path);
  pictures.set(path, picture);
  // A response's body can be read once, so each request gets a new one around the shared bytes.
  return png(await picture);
}
