/** `npm run bench [name]`: prints each figure beside its limit, and fails above it. */
import { loadavg } from 'node:os';
import { discardBuilds } from './browser.ts';
import type { Bench, Figure } from './figure.ts';

const files = import.meta.glob<Bench>('./*.bench.ts');
const nameOf = (file: string) => file.slice('./'.length, -'.bench.ts'.length);
const names = Object.keys(files).map(nameOf);

/** The bench of that name, or else all that have the word in theirs. */
function meantBy(word: string) {
  const found = names.includes(word) ? [word] : names.filter((name) => name.toLowerCase().includes(word.toLowerCase()));
  if (!found.length) throw new Error(`There is no bench "${word}", only ${names.join(', ')}`);
  return found;
}

function print({ name, value, unit, limit, detail = '' }: Figure) {
  const within = value <= limit;
  const figure = `${value.toFixed(value < 100 ? 2 : 0)} ${unit}`.padStart(12);
  console.log(`  ${within ? 'ok  ' : 'OVER'} ${name.padEnd(60)}${figure}  ${`limit ${limit}`.padEnd(12)} ${detail}`);
  if (!within) process.exitCode = 1;
}

/** A bench that breaks fails the run, but the others still get their turn. */
async function tell(title: string, work: () => Figure[] | Promise<Figure[]>) {
  const start = performance.now();
  try {
    const figures = await work();
    console.log(`${title} (${((performance.now() - start) / 1000).toFixed(0)} s, load ${loadavg()[0].toFixed(0)})`);
    figures.forEach(print);
  } catch (error) {
    console.error(`${title} BROKE`, error);
    process.exitCode = 1;
  }
}

const words = process.argv.slice(3);
const counts: (() => Promise<void>)[] = [];
for (const name of new Set(words.length ? words.flatMap(meantBy) : names)) {
  const { measure, count } = await files[`./${name}.bench.ts`]();
  if (measure) await tell(name, measure);
  if (count) counts.push(() => tell(`${name}, counted`, count));
}
await Promise.all(counts.map((run) => run()));
await discardBuilds();
