/** Turns a picture's SVG into pixels, once. */
import { deflateSync, inflateSync } from 'node:zlib';
import { renderAsync } from '@resvg/resvg-js';
import { cache, digest, read, write } from './files.ts';
import type { Picture } from './sheet.ts';

/** The part of a picture that is not empty, in pixels with plain colours. */
export interface Drawn {
  left: number;
  top: number;
  w: number;
  h: number;
  pixels: Uint8Array;
}

const faces = {
  'Noto Sans SC': ['500Medium', '700Bold', '800ExtraBold', '900Black'],
  'Noto Serif SC': ['900Black'],
  'ZCOOL KuaiLe': ['400Regular'],
};

export const fontFile = (family: string, face: string) =>
  `node_modules/@expo-google-fonts/${family.toLowerCase().replaceAll(' ', '-')}/${face}/${family.replaceAll(' ', '')}_${face}.ttf`;

/** The renderer reads its fonts anew for each picture, so it gets only the families and weights that are named. */
function fontsFor(svg: string) {
  const weights = [...svg.matchAll(/font-weight="(\w+)"/g)].map(([, weight]) => weight);
  return Object.entries(faces).flatMap(([family, list]) => {
    if (!svg.includes(family)) return [];
    const named = weights.map((weight) => list.find((face) => face.startsWith(weight)));
    // For a weight that it lacks, the renderer chooses the nearest.
    const wanted = named.length && named.every(Boolean) ? list.filter((face) => named.includes(face)) : list;
    return wanted.map((face) => fontFile(family, face));
  });
}

function inkedBox(pixels: Uint8Array, width: number, height: number) {
  let [left, top, right, bottom] = [width, height, 0, 0];
  for (let y = 0; y < height; y += 1)
    for (let x = 0; x < width; x += 1) {
      if (!pixels[(y * width + x) * 4 + 3]) continue;
      left = Math.min(left, x);
      top = Math.min(top, y);
      right = Math.max(right, x + 1);
      bottom = y + 1;
    }
  return right ? { left, top, w: right - left, h: bottom - top } : { left: 0, top: 0, w: 1, h: 1 };
}

/** Node reads files by the same few threads. Behind all pictures at once, the build's own code would come too late. */
const lanes: Promise<unknown>[] = Array(16).fill(undefined);

async function render({ svg, margin }: Picture): Promise<Drawn> {
  const options = { font: { loadSystemFonts: false, fontFiles: fontsFor(svg) } };
  const drawing = Promise.resolve(lanes.shift()).then(() => renderAsync(svg, options));
  lanes.push(drawing.catch(() => {}));
  // These are slow native getters: each is read once.
  const { width, height, pixels: all } = await drawing;
  const box = margin ? inkedBox(all, width, height) : { left: 0, top: 0, w: width, h: height };
  const pixels = new Uint8Array(box.w * box.h * 4);
  for (let y = 0; y < box.h; y += 1) {
    const from = ((box.top + y) * width + box.left) * 4;
    pixels.set(all.subarray(from, from + box.w * 4), y * box.w * 4);
  }
  // The renderer's colours are multiplied by their opacity; left so, soft edges would turn dark.
  for (let i = 3; i < pixels.length; i += 4)
    if (pixels[i] % 255)
      for (let c = i - 3; c < i; c += 1) pixels[c] = Math.min(255, Math.round((pixels[c] * 255) / pixels[i]));
  return { ...box, pixels };
}

export async function draw(picture: Picture): Promise<Drawn> {
  const file = `${cache}/drawn/${digest(picture.svg, picture.margin)}`;
  const kept = read(file);
  if (kept) {
    const [left, top, w, h] = new Uint16Array(Uint8Array.from(kept.subarray(0, 8)).buffer);
    return { left, top, w, h, pixels: inflateSync(kept.subarray(8)) };
  }
  const drawn = await render(picture);
  const box = Buffer.from(Uint16Array.of(drawn.left, drawn.top, drawn.w, drawn.h).buffer);
  write(file, Buffer.concat([box, deflateSync(drawn.pixels, { level: 1 })]));
  return drawn;
}
