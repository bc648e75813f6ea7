/*
 * Checks in Chromium that a photo chosen on the profile page is cropped where the player has
 * panned to, uploaded, and shown in the profile, in the top bar and to a friend at a table. The
 * photos are green with a coloured square at the far end, so the colour at one point of a
 * screenshot tells which part was kept. Each upload replaces the last, so the later checks expect
 * the blue of the second photo.
 */
import { createCanvas, loadImage } from '@napi-rs/canvas';
import { expect, test } from 'vitest';
import { openPage, type Player } from './harness.ts';
import { logOn } from './logOn.ts';
import { choosePhoto, photo } from './photos.ts';
import { waitFor } from './player.ts';

/** Rounded to the corners of the colour cube. */
async function colorAt(player: Player, { x, y }: { x: number; y: number }) {
  // The screenshot is drawn shifted by -x and -y onto a canvas of one pixel, so the wanted point
  // lands at 0, 0.
  const pen = createCanvas(1, 1).getContext('2d');
  pen.drawImage(await loadImage(await player.shot()), -x, -y);
  // Rounding absorbs the small losses of JPEG and scaling: 4, 2, 249 becomes '001', and green
  // becomes '010'.
  return [...pen.getImageData(0, 0, 1, 1).data.slice(0, 3)].map((part) => Math.round(part / 255)).join('');
}

/** Runs in the page. Phones refuse to decode at once what has a hundred megapixels, and draw it all the same. */
function refuseHuge() {
  const { decode } = HTMLImageElement.prototype;
  HTMLImageElement.prototype.decode = async function () {
    // The real decoding comes first, so a broken file still fails with its own error.
    await decode.call(this);
    if (this.width > 16_000) throw new DOMException('The source image cannot be decoded.', 'EncodingError');
  };
}

test('a member uploads the square that they have panned to, and a friend sees it at the table', async () => {
  const player = await logOn(await openPage({ prepare: (page) => page.addInitScript(refuseHuge) }));
  const inTopBar = await player.spot('Player/Head/Press');
  await player.tap('Player/Head/Press');
  const head = await player.spot('ImageHead');
  // These bytes are no image despite the name and type. The chooser must still work for the photos
  // that follow.
  await choosePhoto(player, { name: 'face.png', mimeType: 'image/png', buffer: Buffer.from('no picture') });

  // The first is larger than any texture, and has no kind; the second stands upright, and so pans upwards.
  for (const [file, color, [x, y]] of [
    [{ ...photo(17_000, 1000, '#F00'), name: 'photo', mimeType: '' }, '100', [10, 500]],
    [photo(900, 600, '#00F', { turned: true }), '001', [600, 100]],
  ] as const) {
    await choosePhoto(player, file);
    await player.sees('Use');
    const { mouse } = player.page;
    await mouse.move(600, 500);
    await mouse.down();
    // The first drag goes 590 pixels to the left, towards the square at the right end. The turned
    // photo has its square at the bottom, so the second drag goes 400 pixels up.
    await mouse.move(x, y, { steps: 4 });
    await mouse.up();
    await player.tap('Use');
    await player.isTold('上传成功');
    // A point up and left of the middle shows green if the pan has stopped short of the square.
    const nearEdges = { x: head.x - 50, y: head.y - 50 };
    await waitFor(
      'the face',
      () => colorAt(player, nearEdges),
      (seen) => seen === color,
    );
  }
  await player.tap('Bar/Return');
  await player.spot('Player/Head/Press');
  await expect.poll(() => colorAt(player, inTopBar)).toBe('001');

  await player.tapAll('CheckBoxDiamond', 'ButtonFCreate', 'TabDDZ', 'Sure');
  await player.reaches('GameScene106');
  await player.reads('450');
  // The room's number is picked out of all texts on the page. Without a match it is empty, no key
  // is tapped, and the friend's wait for the table fails.
  const number = /450\d{3}/.exec((await player.page.evaluate(() => probe.texts())).join())?.[0] ?? '';
  const friend = await logOn(await openPage(), 'player2');
  await friend.tapAll('CheckBoxDiamond', 'ButtonFJoin', ...[...number].map((digit) => `Key_${digit}`));
  await friend.reaches('GameScene106');
  const seat = await friend.seesAny('Player_0/Chair/Head', 'Player_2/Chair/Head');
  await friend.shot('face-at-table');
  await waitFor(
    'the face at the table',
    async () => colorAt(friend, await friend.spot(seat)),
    (seen) => seen === '001',
  );
});
