/** `npm run bench [name]`: prints each figure beside its limit, and fails above it. */
import type { Bench, Figure } from './figure.ts';

const wanted = process.argv.slice(3);
const benches = Object.entries(import.meta.glob<Bench>('./*.bench.ts'))
  .map(([file, load]) => ({ name: file.slice('./'.length, -'.bench.ts'.length), load }))
  .filter(({ name }) => !wanted.length || wanted.some((word) => name.includes(word)));
if (!benches.length) throw new Error(`There is no bench "${wanted.join('", "')}"`);

function print({ name, value, unit, limit, detail = '' }: Figure) {
  const within = value <= limit;
  const figure = `${value.toFixed(value < 100 ? 2 : 0)} ${unit}`.padStart(12);
  console.log(`  ${within ? 'ok  ' : 'OVER'} ${name.padEnd(48)}${figure}  ${`limit ${limit}`.padEnd(12)} ${detail}`);
  if (!within) process.exitCode = 1;
}

for (const { name, load } of benches) {
  console.log(name);
  for (const figure of await (await load()).measure()) print(figure);
}
