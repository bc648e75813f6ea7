/** Reads screenshots. */
import { createCanvas, loadImage } from '@napi-rs/canvas';
import { rgb } from '../../src/engine/color.ts';

/** Gives the colour at a pixel of a PNG. */
export async function colorsOf(png: Buffer) {
  const image = await loadImage(png);
  const context = createCanvas(image.width, image.height).getContext('2d');
  context.drawImage(image, 0, 0);
  return (x: number, y: number) => {
    const [red, green, blue] = context.getImageData(x, y, 1, 1).data;
    return rgb(red, green, blue);
  };
}
