/*
 * Checks the helpers behind the interface: bubble sizes, copying and sharing, screen pictures,
 * event reports, score ranking and form bodies. Where the platform matters, a test simulates one
 * and reads the result from the device's clipboard, shares, files, album or received requests. The
 * picture tests show a red half above a blue one, so the colours at the top and bottom edge tell
 * which part was taken and whether it is upside down.
 */
import { setImmediate } from 'node:timers/promises';
import { createCanvas, loadImage } from '@napi-rs/canvas';
import { expect, test, vi } from 'vitest';
import { useDevice } from '../../../test/fixtures/simulatedHost.ts';
import { resize, show } from '../../../test/stage.ts';
import { Label, type Node, node, screenBoxOf, solid, text } from '../../engine/index.ts';
import { platform } from '../../platform/index.ts';
import { simulate } from '../../platform/simulated/index.ts';
import { pointAtServer, settings } from '../../settings.ts';
import { rankWinLose } from '../model/rankWinLose.ts';
import { ReportData } from '../web/ReportData.ts';
import { TestFormData } from '../web/TestFormData.ts';
import { CopyAndOpenWX, capture, getLableRealSize } from './interfaceHelpers.ts';

/** Red above blue, with a node of 200 × 100 on the line between them. */
function showHalves() {
  const square = node('square', { w: 200, h: 100 });
  const half = (color: `#${string}`, y: number) => solid('half', { w: 960, h: 320, y, color });
  // The origin is the centre and y points up. Each half is 320 high and centred 160 from the
  // middle, so they meet at y = 0, where the square lies.
  show(node('halves', {}, [half('#FF0000', 160), half('#0000FF', -160), square]));
  return square;
}

/** A saved picture's size, and the colours at its top and bottom. */
async function describePicture(bytes: Uint8Array | null | undefined) {
  const image = await loadImage(Buffer.from(bytes ?? []));
  const context = createCanvas(image.width, image.height).getContext('2d');
  context.drawImage(image, 0, 0);
  const colours = [0, image.height - 1].map((y) => (context.getImageData(9, y, 1, 1).data[0] > 128 ? 'red' : 'blue'));
  return `${image.width}×${image.height} ${colours.join(' over ')}`;
}

test('a bubble fits a short text, wraps a long one, and shrinks again', () => {
  const label = text('line', { size: 20, lineHeight: 30 }).need(Label);
  // One label is used three times, so a width left over from the long line would show in the last
  // size. Two signs of 20 make 40 × 30 and the bubble adds 15 and 10, which gives 55 × 40. The 13
  // signs wrap at 100 into three lines, 100 × 90, which gives 115 × 100.
  const sizes = ['你好', '快点吧我等到花都谢了大家好', '你好'].map((line) => {
    label.text = line;
    return Object.values(getLableRealSize(label, 100));
  });
  expect(sizes).toEqual([
    [55, 40],
    [115, 100],
    [55, 40],
  ]);
  // A font that comes late widens the line, which must not break out of its bubble.
  label.style = { spacing: 2 };
  // A second line would make the height 60.
  expect(label.node.height).toBe(30);
});

test('the web page copies, confirms only what it did copy, and opens the chat app', async () => {
  await useDevice();
  const toast = { ShowMsg: vi.fn() };
  const navigate = vi.spyOn(platform, 'navigate');
  // Copying succeeds for one of the two texts, so one message is expected, while the chat app
  // opens both times.
  vi.spyOn(platform, 'copyText').mockImplementation((text) => text === 'allowed');
  for (const text of ['refused', 'allowed']) CopyAndOpenWX(text, toast);
  expect(toast.ShowMsg.mock.calls).toEqual([['复制成功']]);
  expect(navigate.mock.calls).toEqual([[settings.chatAppUrl], [settings.chatAppUrl]]);
});

// Each row gives the platform, the arguments, the clipboard and the shares expected. On Android a
// title turns the copy into a shared card, whereas iOS copies the text even with a title. The
// mini-game shares the text as the title and passes the second argument on as the query.
test.each([
  ['android', ['text', null], 'text', []],
  [
    'android',
    ['text', null, '邀请', '房号', 'logo'],
    '',
    [{ title: expect.stringMatching(/^邀请\n房号\n.+\/kindid$/), imageUrl: 'logo' }],
  ],
  ['ios', ['text', null, '邀请'], 'text', []],
  ['minigame', ['text', 'type=2', 'picture'], '', [{ title: 'text', query: 'type=2', imageUrl: 'picture' }]],
] as const)('%s passes %j on', async (kind, [text, target, ...card], clipboard, shared) => {
  const { device } = await useDevice();
  await simulate(kind, device);
  CopyAndOpenWX(text, target, ...card);
  await setImmediate();
  expect({ clipboard: device.clipboard, shared: device.shared }).toEqual({ clipboard, shared });
});

test('native builds save the screen or a square of it, the right way up', async () => {
  const { device } = await useDevice();
  const square = showHalves();
  const saved = (...args: [node?: Node, flag?: number, offset?: Node]) => {
    capture(platform.files.writablePath, 'face/head.jpg', ...args);
    return platform.files.read(`${platform.files.writablePath}face/head.jpg`);
  };
  // The web page writes no picture, so there is no file to read.
  expect(saved(square)).toBeNull();
  await simulate('android', device);
  expect(await describePicture(saved())).toBe('960×640 red over blue');
  expect(device.screen.overlays.map(({ text }) => text)).toContain('已保存截图');
  expect(await describePicture(saved(square))).toBe('200×100 red over blue');
  device.plan('capture', 'fail');
  // The earlier picture had the same path. A failed capture must not leave it there to be taken
  // for the new one.
  expect(saved()).toBeNull();
  await simulate('ios', device);
  // The square covers y from -50 to 50. The offset node moves that up by 80, to 30 to 130, which
  // lies wholly in the red half.
  expect(await describePicture(saved(square, 1, node('pan', { y: 80 })))).toBe('200×100 red over red');
});

test('the mini-game runtime finds a node on a smaller screen, and saves its picture to the album', async () => {
  const { device } = await useDevice();
  const runtime = await simulate('minigame', device);
  resize(480, 320);
  const square = showHalves();
  square.setPosition(100, -80);
  const box = screenBoxOf(square);
  // The screen is half of 960 × 640, so all lengths are halved. The left edge is (480 + 100 - 100)
  // / 2 = 240 and the top edge is (320 + 80 - 50) / 2 = 175, counted downwards from the top.
  expect(box).toEqual({ left: 240, top: 175, width: 100, height: 50 });
  // The second argument sets the size of the saved picture, whatever the size of the box on the
  // screen.
  await runtime.saveImageToPhotosAlbum(await runtime.canvasToTempFile(box, { width: 500, height: 400 }));
  expect(await describePicture(device.album[0])).toBe('500×400 blue over blue');
  await expect(runtime.saveImageToPhotosAlbum('missing')).rejects.toThrow();
  resize();
});

test('only the mini-game build reports events', async () => {
  const { device, host, received } = await useDevice();
  pointAtServer(host);
  const request = vi.spyOn(platform, 'request');
  ReportData('app', 3, 7, 'web', '');
  expect(request).not.toHaveBeenCalled();
  await simulate('minigame', device);
  ReportData('app', 2, 7, 'a&b', '满');
  // ReportData gives nothing to wait for, so the test polls until the request has arrived.
  await expect.poll(() => received.length).toBe(1);
  // An ampersand inside a value must be encoded, or it would start a new field. An argument left
  // out is still sent, as an empty field.
  expect(await received[0].body.text()).toBe('appid=app&numid=7&eventid=2&arg1=a%26b&arg2=%E6%BB%A1&arg3=');
});

// The result lists positions in the scores: 10, 30, 20 with all flagged gives 1, 2, 0. A winner's
// flag outweighs the score, so in the first row position 2 leads with just 10. The list of flags
// may be shorter or longer than that of the scores.
test.each([
  [
    [30, 20, 10],
    [false, false, true],
    [2, 1, 0],
  ],
  [
    [10, 30, 20],
    [true, true, true],
    [1, 2, 0],
  ],
  [[5, 5, 9], [], [2, 1, 0]],
  [
    [5, 5],
    [0, 0, 1, 1],
    [0, 1],
  ],
])('scores %j with winners %j rank %j', (scores, winners, rank) => {
  expect(rankWinLose(scores, winners)).toEqual(rank);
});

test('a form body holds its fields and the file’s bytes untouched', () => {
  const form = new TestFormData();
  form.append('userid', 7);
  form.appendFile('fileData', Uint8Array.of(0, 255), 'jpg');
  // The body is a text with one character per byte, so 255 must stay \xff and not become two UTF-8
  // bytes. The last boundary carries two more dashes, which end the form.
  expect(form.getStrBuffer().split('\r\n')).toEqual([
    ...['--testformdata', 'Content-Disposition: form-data; name="userid"', '', '7', '--testformdata'],
    ...['Content-Disposition: form-data; name="fileData"; filename="upload.jpg"', 'Content-Type: image/jpeg', ''],
    ...['\x00\xff', '', '--testformdata--'],
  ]);
});
