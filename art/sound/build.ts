/** Builds public/sound/<name>.bank from each banks/<name>.ts whose source or texts have changed. */
import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { basename } from 'node:path';
import { setImmediate } from 'node:timers/promises';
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

/** The lines of all banks together, for a worker takes longer to start than to speak. */
function speak(wanted: Bank[]) {
  const lines = wanted.flatMap((bank) => Object.values(bank)).filter((recipe) => 'text' in recipe);
  const jobs = lines.map((line) => ({ ...line, file: spokenFile(line) }));
  return inWorkers('art/sound/speechWorker.ts', jobs);
}

async function record(bank: Bank) {
  // The pictures that have been drawn meanwhile get their turn.
  await setImmediate();
  const clipOf = (recipe: Bank[string]): BankClip =>
    'text' in recipe
      ? { mp3: readFileSync(spokenFile(recipe)) }
      : mp3(recipe.samples(), RATE, recipe.loudness, recipe.loops);
  return new Map(Object.entries(bank).map(([name, recipe]) => [name, clipOf(recipe)]));
}

export async function buildSounds() {
  const tools = [...readdirSync('art/sound').filter((file) => file.endsWith('.ts')), '../../src/engine/soundBank.ts'];
  const changed = Object.entries(banks).flatMap(([file, bank]) => {
    const name = basename(file, '.ts');
    const [target, stamp] = [`public/sound/${name}.bank`, `${cache}/sound/${name}`];
    const source = digest(bank, ...[...tools, file].map((each) => String(read(`art/sound/${each}`))));
    return existsSync(target) && String(read(stamp)) === source ? [] : { bank, target, stamp, source };
  });
  await speak(changed.map(({ bank }) => bank));
  for (const { bank, target, stamp, source } of changed) {
    write(target, Buffer.concat(packBank(await counted(record(bank)))));
    write(stamp, source);
  }
  sweep(
    'public/sound',
    Object.keys(banks).map((file) => `${basename(file, '.ts')}.bank`),
  );
}
