/** Lets the engine read what is built from the disk. Import it after the headless page is set up. */
import { existsSync, readFileSync } from 'node:fs';
import { readFile } from 'node:fs/promises';
import { basename, dirname } from 'node:path';
import { Image, loadImage } from '@napi-rs/canvas';
import { assetSource } from '../src/engine/assets.ts';
import { sound } from '../src/engine/sound.ts';
import { isBankPath, unpackBank } from '../src/engine/soundBank.ts';
import { report } from '../src/engine/world.ts';

async function bytesOf(address: string) {
  if (!/^(https?|data|blob):/.test(address)) return readFile(`public/${address.split('?')[0]}`);
  const reply = await fetch(address);
  if (!reply.ok) throw new Error(`${address} answered ${reply.status}`);
  return Buffer.from(await reply.arrayBuffer());
}

/** Decoding takes longer than most tests, and few of them draw. So a page waits until PixiJS measures it to draw it. */
async function imageOf(address: string) {
  const bytes = await bytesOf(address);
  if (!address.startsWith('art/')) return loadImage(bytes);
  const page = new Image();
  const decodeAndMeasure = () => {
    Reflect.deleteProperty(page, 'naturalWidth');
    page.src = bytes;
    return page.naturalWidth;
  };
  return Object.defineProperty(page, 'naturalWidth', { get: decodeAndMeasure, configurable: true });
}

Object.assign(assetSource, {
  json: async (address: string) => JSON.parse(String(await bytesOf(address))),
  image: imageOf,
  prefetch: bytesOf,
});

const clipsOf = new Map<string, Set<string>>();

function isBuilt(clip: string) {
  const bank = `public/${dirname(clip)}.bank`;
  if (!clipsOf.has(bank)) clipsOf.set(bank, new Set(existsSync(bank) ? unpackBank(readFileSync(bank)).keys() : []));
  return clipsOf.get(bank)?.has(basename(clip));
}

// Nothing sounds here, so nothing else would notice a name that code has put together wrongly.
const { play } = sound;
sound.play = (clip, ...how) => {
  if (isBankPath(clip) && !isBuilt(clip)) report(new Error(`There is no clip "${clip}"`));
  return play(clip, ...how);
};
