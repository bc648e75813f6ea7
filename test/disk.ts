/** Lets the engine read its built pictures from the disk. Import it after the headless page is set up. */
import { readFile } from 'node:fs/promises';
import { loadImage } from '@napi-rs/canvas';
import { assetSource } from '../src/engine/assets.ts';

async function bytesOf(address: string) {
  if (!/^(https?|data|blob):/.test(address)) return readFile(`public/${address.split('?')[0]}`);
  const reply = await fetch(address);
  if (!reply.ok) throw new Error(`${address} answered ${reply.status}`);
  return Buffer.from(await reply.arrayBuffer());
}

Object.assign(assetSource, {
  json: async (address: string) => JSON.parse(String(await bytesOf(address))),
  image: async (address: string) => loadImage(await bytesOf(address)),
});
