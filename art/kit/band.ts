/** Words on a band with forked ends, as a whole picture. */
import type { Material } from '../../src/Public/kit/palette.ts';
import { centred } from '../sheet.ts';
import { tails } from './controls.ts';
import { lettering, piece } from './pen.ts';

/**
 * Each sign counts as one size in width, with 0.9 over for both ends. Two signs of size 40 make a
 * band of 116; the tails add 14 on each side, hence 144.
 */
export function band(words: string, size: number, look: Material) {
  const [w, h] = [size * (words.length + 0.9), size * 1.45];
  return centred(
    { w: w + 28, h },
    tails({ inner: w / 2 - 14, tip: w / 2 + 14, notch: w / 2 + 5, top: 8 - h / 2, bottom: h / 2 - 2 }, look.base),
    piece({ x: -w / 2, y: -h / 2, w, h, r: size * 0.4, look, depth: 4 }),
    lettering({ y: -2, size, fill: '#FFE27A', edge: look.base, words }),
  );
}
