/** Builds public/sound/<name>.bank from each banks/<name>.ts whose source or texts have changed. */
import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { basename } from 'node:path';
import { type BankClip, packBank } from '../../src/engine/soundBank.ts';
import { cache, digest, read, sweep, write } from '../files.ts';
import { counted } from '../jobs.ts';
import { inWorkers } from '../workers.ts';
import { mp3 } from './mp3.ts';
import { type Bank, RATE, type Speech } from './recipe.ts';

const banks = import.meta.glob<Bank>('./banks/*.ts', { eager: true, import: 'default' });

/** The resource path of every clip. */
export const clipPaths = Object.entries(banks).flatMap(([file, bank]) =>
  Object.keys(bank).map((name) => `sound/${basename(file, '.ts')}/${name}`),
);

const mouth = digest(['speechWorker', 'mp3'].map((name) => String(read(`art/sound/${name}.ts`))));
/** Each line is spoken once, so a new one does not cost its whole bank. */
const spokenFile = (line: Speech) => `${cache}/spoken/${digest(line, mouth)}`;

async function record(bank: Bank) {
  const lines = Object.values(bank).filter((recipe) => 'text' in recipe);
  const jobs = lines.map((line) => ({ ...line, file: spokenFile(line) }));
  await inWorkers('art/sound/speechWorker.ts', jobs);
  const clipOf = (recipe: Bank[string]): BankClip =>
    'text' in recipe
      ? { mp3: readFileSync(spokenFile(recipe)) }
      : mp3(recipe.samples(), RATE, recipe.loudness, recipe.loops);
  return new Map(Object.entries(bank).map(([name, recipe]) => [name, clipOf(recipe)]));
}

export async function buildSounds() {
  const tools = [...readdirSync('art/sound').filter((file) => file.endsWith('.ts')), '../../src/engine/soundBank.ts'];
  for (const [file, bank] of Object.entries(banks)) {
    const name = basename(file, '.ts');
    const [target, stamp] = [`public/sound/${name}.bank`, `${cache}/sound/${name}`];
    const source = digest(bank, ...[...tools, file].map((each) => String(read(`art/sound/${each}`))));
    if (existsSync(target) && String(read(stamp)) === source) continue;
    write(target, Buffer.concat(packBank(await counted(record(bank)))));
    write(stamp, source);
  }
  sweep(
    'public/sound',
    Object.keys(banks).map((file) => `${basename(file, '.ts')}.bank`),
  );
}
