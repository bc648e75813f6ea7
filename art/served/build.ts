/** Draws the pictures that only the local server hands out, each into a file of its own, away from the client's. */
import { createCanvas, ImageData } from '@napi-rs/canvas';
import { draw } from '../draw.ts';
import { cache, digest, read, write } from '../files.ts';
import type { Picture } from '../sheet.ts';
import posters from './posters.ts';
import shareCards from './shareCards.ts';
import tasks from './tasks.ts';

const servedFile = (path: string) => `${cache}/served/${path}.png`;

async function build([path, picture]: [string, Picture]) {
  const [stamp, hash] = [`${servedFile(path)}.digest`, digest(picture)];
  if (String(read(stamp)) === hash) return;
  const { w, h, pixels } = await draw(picture);
  const canvas = createCanvas(w, h);
  canvas.getContext('2d').putImageData(new ImageData(Uint8ClampedArray.from(pixels), w, h), 0, 0);
  write(servedFile(path), await canvas.encode('png'));
  write(stamp, hash);
}

export const buildServed = () => Promise.all(Object.entries({ ...posters, ...shareCards, ...tasks }).map(build));
