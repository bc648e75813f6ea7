import { createCanvas, loadImage } from '@napi-rs/canvas';
import { expect, test } from 'vitest';
import { openPage, type Player } from './harness.ts';
import { logOn } from './logOn.ts';
import { waitFor } from './player.ts';

/** As large as a phone's photo, and green but for the square at its far end. */
function photo(width: number, height: number, color: string) {
  const canvas = createCanvas(width, height);
  const pen = canvas.getContext('2d');
  const side = Math.min(width, height);
  pen.fillStyle = '#0F0';
  pen.fillRect(0, 0, width, height);
  pen.fillStyle = color;
  pen.fillRect(width - side, height - side, side, side);
  return { name: 'photo.png', mimeType: 'image/png', buffer: canvas.toBuffer('image/png') };
}

async function choose(player: Player, file: ReturnType<typeof photo>) {
  const chooser = player.page.waitForEvent('filechooser');
  await player.tap('ImageHead');
  await (await chooser).setFiles(file);
}

/** Rounded to the corners of the colour cube. */
async function colorAt(player: Player, { x, y }: { x: number; y: number }) {
  const pen = createCanvas(1, 1).getContext('2d');
  pen.drawImage(await loadImage(await player.page.screenshot()), -x, -y);
  return [...pen.getImageData(0, 0, 1, 1).data.slice(0, 3)].map((part) => Math.round(part / 255)).join('');
}

test('a member uploads the square that he has panned to', { timeout: 120_000 }, async () => {
  const player = await logOn(await openPage());
  const inTopBar = await player.spot('Player/Head/Press');
  await player.tap('Player/Head/Press');
  const head = await player.spot('ImageHead');
  await choose(player, { name: 'face.png', mimeType: 'image/png', buffer: Buffer.from('no picture') });

  for (const [file, color] of [
    [photo(4000, 3000, '#F00'), '100'],
    [photo(600, 900, '#00F'), '001'],
  ] as const) {
    await choose(player, file);
    await player.sees('Use');
    const { mouse } = player.page;
    await mouse.move(600, 500);
    await mouse.down();
    await mouse.move(200, 100, { steps: 4 });
    await mouse.up();
    await player.tap('Use');
    await player.isTold('上传成功');
    const nearEdges = { x: head.x - 50, y: head.y - 50 };
    await waitFor(
      'the face',
      () => colorAt(player, nearEdges),
      (seen) => seen === color,
    );
  }
  await player.tap('Bar/Return');
  await player.spot('Player/Head/Press');
  expect(await colorAt(player, inTopBar)).toBe('001');
});
