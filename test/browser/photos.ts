/** Photos for the profile page's file chooser. */
import { createCanvas } from '@napi-rs/canvas';
import type { Player } from './player.ts';

/** A camera's note that the photo is to be shown a quarter turn clockwise. */
const TURNED = Buffer.from('ffe100224578696600004d4d002a00000008000101120003000000010006000000000000', 'hex');

/** Green but for the square at its far end. */
export function photo(width: number, height: number, color: string, { turned = false } = {}) {
  const canvas = createCanvas(width, height);
  const pen = canvas.getContext('2d');
  const side = Math.min(width, height);
  pen.fillStyle = '#0F0';
  pen.fillRect(0, 0, width, height);
  pen.fillStyle = color;
  pen.fillRect(width - side, height - side, side, side);
  const bytes = canvas.toBuffer('image/jpeg');
  const buffer = turned ? Buffer.concat([bytes.subarray(0, 2), TURNED, bytes.subarray(2)]) : bytes;
  return { name: 'photo.jpg', mimeType: 'image/jpeg', buffer };
}

export async function choosePhoto(player: Player, file: ReturnType<typeof photo>) {
  const chooser = player.page.waitForEvent('filechooser');
  await player.tap('ImageHead');
  await (await chooser).setFiles(file);
}
