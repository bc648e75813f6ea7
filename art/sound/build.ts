/** Builds public/sound/<name>.bank from each banks/<name>.ts whose source or texts have changed. */
import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import { basename } from 'node:path';
import { type BankClip, packBank } from '../../src/engine/soundBank.ts';
import { inWorkers } from '../workers.ts';
import { mp3 } from './mp3.ts';
import { type Bank, RATE, type Speech } from './recipe.ts';

const banks = import.meta.glob<Bank>('./banks/*.ts', { eager: true, import: 'default' });

async function record(bank: Bank) {
  const lines = Object.values(bank).filter((recipe) => 'text' in recipe);
  const said = await inWorkers<Speech, BankClip>('art/sound/speech-worker.ts', lines);
  const clipOf = (recipe: Bank[string]) =>
    'text' in recipe ? said[lines.indexOf(recipe)] : mp3(recipe.samples(), RATE, recipe.loudness, recipe.loops);
  return new Map(Object.entries(bank).map(([name, recipe]) => [name, clipOf(recipe)]));
}

export async function buildSounds() {
  const tools = readdirSync('art/sound').filter((file) => file.endsWith('.ts'));
  for (const [file, bank] of Object.entries(banks)) {
    const hash = createHash('sha256').update(JSON.stringify(bank));
    for (const source of [...tools, file, '../../src/engine/soundBank.ts'])
      hash.update(readFileSync(`art/sound/${source}`));
    const target = `public/sound/${basename(file, '.ts')}.bank`;
    const stamp = `${target}.sha`;
    const digest = hash.digest('hex');
    if (existsSync(stamp) && readFileSync(stamp, 'utf8') === digest) continue;
    mkdirSync('public/sound', { recursive: true });
    writeFileSync(`${target}.${process.pid}`, Buffer.concat(packBank(await record(bank))));
    renameSync(`${target}.${process.pid}`, target);
    writeFileSync(stamp, digest);
  }
}
