/** `npm run look [file[/state]] ...`: draws looks into shots/, at three shapes of screen and on one contact sheet. */
import './headless.ts';
import { mkdirSync, writeFileSync } from 'node:fs';
import { createCanvas, loadImage } from '@napi-rs/canvas';
import { buildArt } from '../art/buildArt.ts';
import type { Looks } from './looks.ts';

await buildArt({ webFonts: false });
const { lookFiles, stageLook } = await import('./looks.ts');
const { png } = await import('./stage.ts');
const { setReport } = await import('../src/engine/index.ts');

/** Each shape, and its place on the contact sheet. */
const shapes = [
  { w: 960, h: 640, x: 0, y: 0, scale: 1 },
  { w: 1138, h: 640, x: 968, y: 0, scale: 0.422 },
  { w: 960, h: 720, x: 968, y: 280, scale: 0.5 },
];

/** Opens the look anew at each shape, for what has come up keeps its place when a screen changes. */
async function shoot(look: Looks[string], file: string) {
  const sheet = createCanvas(1448, 640);
  const pen = Object.assign(sheet.getContext('2d'), { imageSmoothingQuality: 'high' });
  for (const { w, h, x, y, scale } of shapes) {
    await stageLook(look, w, h, 1.5);
    const shot = png();
    writeFileSync(`${file}-${w}x${h}.png`, shot);
    pen.drawImage(await loadImage(shot), x, y, w * scale, h * scale);
  }
  writeFileSync(`${file}.png`, await sheet.encode('png'));
  console.log(`${file}.png`);
}

function fail(error: unknown) {
  console.error(error);
  process.exitCode = 1;
}

/** Answers how many looks the name stands for. */
async function shootAll(wanted: string) {
  const [fileName, stateName = ''] = wanted.split('/');
  let count = 0;
  for (const { name, load } of lookFiles.filter(({ name }) => name.startsWith(fileName)))
    for (const [state, look] of Object.entries(await load())) {
      if (!state.startsWith(stateName)) continue;
      count += 1;
      await shoot(look, `shots/${name}-${state}`).catch(fail);
    }
  return count;
}

setReport(fail);
mkdirSync('shots', { recursive: true });
const names = process.argv.slice(3);
for (const wanted of names.length ? names : [''])
  if (!(await shootAll(wanted)))
    fail(`There is no look "${wanted}" in: ${lookFiles.map(({ name }) => name).join(', ')}`);
// A look may have left sockets and timers behind.
process.exit();
