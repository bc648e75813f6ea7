// The codec against hand-written DataView code, and what loading the whole catalogue costs.
import { runInThisContext } from 'node:vm';
import { gzipSync } from 'node:zlib';
import { build, type Rolldown } from 'vite';
import type * as Codec from '../src/base/codec.ts';
import { type Figure, timed } from './figure.ts';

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
type Type = keyof typeof types;

const messages: Record<string, Type[]> = {
  'shot, 4 fields': ['u8', 'i32', 'f32', 'u8'],
  'fish, 8 fields': ['i32', 'i32', 'i32', 'u8', 'u8', 'i32', 'i32', 'f32'],
  '200 fields': Array.from({ length: 200 }, (_, i) => (['i32', 'u8', 'u16', 'i32'] as const)[i % 4]),
};

/** A packed record, and the straight-line code that a patient hand would write for it. */
function contenders(codec: typeof Codec, list: Type[]) {
  let size = 0;
  const fields = list.map((type, i) => {
    const field = codec[type](size);
    size += field.width;
    return { name: `field${list.length}_${i}`, access: types[type], field };
  });
  const reads = fields.map(({ name, access, field }) => `${name}: view.get${access}(${field.offset}, true)`);
  const writes = fields.map(({ name, access, field }) => `view.set${access}(${field.offset}, from.${name}, true)`);
  return {
    Message: class extends codec.record(size, Object.fromEntries(fields.map(({ name, field }) => [name, field]))) {},
    read: runInThisContext(`(view) => ({ ${reads.join()} })`) as (view: DataView) => object,
    write: runInThisContext(`(from, view) => { ${writes.join(';')} }`) as (from: object, view: DataView) => void,
    view: new DataView(Uint8Array.from({ length: size }, (_, i) => i % 60).buffer),
  };
}

const kept: unknown[] = [];

/** The best of several rounds, for other work on the machine only ever adds time. */
function nanoseconds(job: () => unknown, calls: number): number {
  const rounds = Array.from({ length: 15 }, () => {
    const start = performance.now();
    for (let i = 0; i < calls; i++) kept[i & 7] = job();
    return ((performance.now() - start) * 1e6) / calls;
  });
  return Math.min(...rounds);
}

function compare(name: string, ours: () => unknown, bare: () => unknown, calls: number): Figure {
  const [a, b] = [nanoseconds(ours, calls), nanoseconds(bare, calls)];
  return { name, value: a / b, unit: '×', limit: 2, detail: `${a.toFixed(0)} ns, by hand ${b.toFixed(0)} ns` };
}

async function loadCatalogue(): Promise<Figure> {
  const code = await bundle('GlobalDef', 'CMD_Gate', 'CMD_Plaza', 'CMD_Game', 'CMD_Match', 'GlobalFrame');
  const detail = `${(gzipSync(code).length / 1024).toFixed(1)} kB gzipped`;
  return {
    name: 'load the whole catalogue',
    value: timed(() => runInThisContext(code)),
    unit: 'ms',
    limit: 16,
    detail,
  };
}

export async function measure(): Promise<Figure[]> {
  const codec: typeof Codec = runInThisContext(await bundle('codec'));
  const all = Object.entries(messages).map(([name, list]) => ({
    name,
    calls: 400_000 / list.length,
    ...contenders(codec, list),
  }));
  // In the client many kinds of record pass through the same code.
  for (let i = 0; i < 2000; i++) for (const { Message, view } of all) codec.encode(codec.decode(Message, view));

  const ratios = all.flatMap(({ name, calls, Message, read, write, view }) => {
    const [record, plain] = [codec.decode(Message, view), read(view)];
    if (JSON.stringify(record) !== JSON.stringify(plain)) throw new Error(`${name}: the two readers disagree`);
    return [
      compare(
        `read ${name}`,
        () => codec.decode(Message, view),
        () => read(view),
        calls,
      ),
      compare(
        `write ${name}`,
        () => codec.writeBuffer(record, 0, view),
        () => write(plain, view),
        calls,
      ),
    ];
  });
  return [...ratios, await loadCatalogue()];
}
