// The codec against hand-written DataView code, and what loading the whole catalogue costs.
import { getHeapStatistics } from 'node:v8';
import { runInThisContext } from 'node:vm';
import { gzipSync } from 'node:zlib';
import { build, type Rolldown } from 'vite';
import type * as Codec from '../src/base/codec/index.ts';
import { launchBrowser } from '../test/browser/site.ts';
import { type Figure, median, timed } from './figure.ts';

/** Measured as it ships: run from source, every use of an import goes through a getter. */
async function bundle(...modules: string[]): Promise<string> {
  const entry = modules.map((name) => `export * from '/src/base/${name}.ts';`).join('');
  const [{ output }] = (await build({
    configFile: false,
    logLevel: 'silent',
    plugins: [
      {
        name: 'entry',
        resolveId: (id) => (id.endsWith('?entry') ? id : null),
        load: (id) => (id.endsWith('?entry') ? entry : null),
      },
    ],
    build: { write: false, lib: { entry: '?entry', formats: ['iife'], name: 'bundled' } },
  })) as Rolldown.RolldownOutput[];
  return `(() => { ${output[0].code}; return bundled; })()`;
}

const types = { u8: 'Uint8', u16: 'Uint16', i32: 'Int32', f32: 'Float32' } as const;
/** A number's type, or the length of a row of bytes. */
type Type = keyof typeof types | number;

const messages: Record<string, Type[]> = {
  'shot, 4 fields': ['u8', 'i32', 'f32', 'u8'],
  'fish, 8 fields': ['i32', 'i32', 4, 'u8', 'u8', 'i32', 'i32', 'f32'],
  '200 fields': Array.from({ length: 200 }, (_, i) => (['i32', 'u8', 'u16', 'i32'] as const)[i % 4]),
};

/** One field, and the lines that a patient hand would write for it. */
function fieldAt(codec: typeof Codec, type: Type, at: number, name: string) {
  if (typeof type === 'string') {
    const [get, set] = [`view.get${types[type]}(${at}, true)`, `view.set${types[type]}(${at}, from.${name}, true)`];
    return { name, field: codec[type](at), get, set };
  }
  const row = (line: (i: number) => string) => Array.from({ length: type }, (_, i) => line(i));
  const get = `[${row((i) => `view.getUint8(${at + i})`)}]`;
  return { name, field: codec.u8(at, type), get, set: row((i) => `view.setUint8(${at + i}, from.${name}[${i}])`) };
}

/** A packed record, and its hand-written twin: a class, as a literal of 200 members is far slower. */
function contenders(codec: typeof Codec, list: Type[]) {
  let size = 0;
  const fields = list.map((type, i) => {
    const made = fieldAt(codec, type, size, `field${list.length}_${i}`);
    size += made.field.width * (made.field.count || 1);
    return made;
  });
  const twin = `class Twin { constructor(view) { ${fields.map(({ name, get }) => `this.${name} = ${get}`)} } }`;
  const writes = fields.map(({ set }) => set);
  return {
    Message: class extends codec.record(size, Object.fromEntries(fields.map(({ name, field }) => [name, field]))) {},
    read: runInThisContext(`{ ${twin}; (view) => new Twin(view) }`) as (view: DataView) => object,
    write: runInThisContext(`(from, view) => { ${writes} }`) as (from: object, view: DataView) => void,
    view: new DataView(Uint8Array.from({ length: size }, (_, i) => i % 60).buffer),
  };
}

type Job = () => unknown;
const kept: unknown[] = [];

function repeat(job: Job, calls: number): void {
  for (let i = 0; i < calls; i++) kept[i & 7] = job();
}

/** The best of several rounds, taken in turns, for other work on the machine only ever adds time. */
function nanoseconds(jobs: Job[], calls: number): number[] {
  const rounds = Array.from({ length: 40 }, () => jobs.map((job) => timed(() => repeat(job, calls))));
  return jobs.map((_, i) => (Math.min(...rounds.map((round) => round[i])) * 1e6) / calls);
}

/** Bytes that one call allocates; the median drops the rounds in which the collector ran. */
function allocated(job: Job, calls = 1000): number {
  const rounds = Array.from({ length: 31 }, () => {
    const before = getHeapStatistics().used_heap_size;
    repeat(job, calls);
    return getHeapStatistics().used_heap_size - before;
  });
  return median(rounds) / calls;
}

function compare(name: string, ours: Job, bare: Job, calls: number): Figure[] {
  const [a, b] = nanoseconds([ours, bare], calls);
  const [x, y] = [allocated(ours), allocated(bare)];
  return [
    { name, value: a / b, unit: '×', limit: 2, detail: `${a.toFixed(0)} ns, by hand ${b.toFixed(0)} ns` },
    // The smallest object is 16 bytes; the limit leaves room for noise only.
    { name: '  allocated beyond that', value: x - y, unit: 'B', limit: 8, detail: `by hand ${y.toFixed(0)} B` },
  ];
}

const catalogue = [
  'def/GlobalDef',
  'CMD_Gate',
  'plaza/CMD_Plaza',
  'game/CMD_Game',
  'match/CMD_Match',
  'frame/GlobalFrame',
].map((name) => `messages/${name}`);

/** The best of several cold loads: each has a page of its own and a text that no code cache has seen. */
async function loadCatalogue(): Promise<Figure> {
  const code = await bundle(...catalogue);
  const browser = await launchBrowser();
  const times: number[] = [];
  try {
    for (let i = 0; i < 7; i++) {
      const page = await browser.newPage();
      const source = JSON.stringify(`${code} // ${i}`);
      times.push(
        await page.evaluate(`{ const start = performance.now(); eval(${source}); performance.now() - start }`),
      );
      await page.close();
    }
  } finally {
    await browser.close();
  }
  const detail = `${(gzipSync(code).length / 1024).toFixed(1)} kB gzipped`;
  return { name: 'load the whole catalogue in a browser', value: Math.min(...times), unit: 'ms', limit: 16, detail };
}

/** In the client many kinds of record pass through the same code, which makes it slower for each of them. */
function wearIn(codec: typeof Codec): void {
  const isRecord = (type: unknown) => typeof type === 'function' && type.prototype instanceof codec.WireRecord;
  const kinds = Object.values<unknown>(codec).filter(isRecord) as Codec.RecordClass[];
  const view = new DataView(new ArrayBuffer(8192));
  for (let i = 0; i < 100; i++) for (const type of kinds) codec.writeBuffer(codec.decode(type, view), 0, view);
}

export async function measure(): Promise<Figure[]> {
  const codec: typeof Codec = runInThisContext(await bundle('codec/index', ...catalogue));
  wearIn(codec);
  const figures = Object.entries(messages).flatMap(([name, list]) => {
    const { Message, read, write, view } = contenders(codec, list);
    const calls = 400_000 / list.length;
    // What is sent has been constructed, not received.
    const [record, plain] = [new Message(codec.decode(Message, view)), read(view)];
    if (JSON.stringify(record) !== JSON.stringify(plain)) throw new Error(`${name}: the two readers disagree`);
    return [
      ...compare(
        `read ${name}`,
        () => codec.decode(Message, view),
        () => read(view),
        calls,
      ),
      ...compare(
        `write ${name}`,
        () => codec.writeBuffer(record, 0, view),
        () => write(plain, view),
        calls,
      ),
    ];
  });
  return [...figures, await loadCatalogue()];
}
