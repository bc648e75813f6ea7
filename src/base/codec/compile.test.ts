/*
 * Checks that compiled record code and the table walk give identical results. `outcomes` loads a
 * fresh codec and the message modules, replaces the global `Function`, then makes, reads and
 * writes the record classes it finds on repeatable noise. The test runs it once with a working
 * compiler and once with one that throws, and compares the two reports.
 */
import { afterEach, expect, test, vi } from 'vitest';
import type { RecordClass, WireRecord } from './record.ts';

const modules = import.meta.glob<object>([
  '../messages/**/CMD_*.ts',
  '../messages/*/Global{Def,Frame}.ts',
  '../../*/{logic,common}/GameMessage*.ts',
  '!**/*.test.ts',
]);

/** Bytes of every value, with enough zeros to end some texts early. */
function noise(length: number): Uint8Array {
  // Seeding with the length gives both runs the same bytes. The seed must not be 0, which would
  // yield only zeros.
  let state = length;
  return Uint8Array.from({ length }, () => {
    state = (state * 48271) % 0x7fffffff;
    return state % 13 ? state >> 8 : 0;
  });
}

function attempt(work: () => unknown): unknown {
  try {
    return work();
  } catch (error) {
    return (error as Error).name;
  }
}

/** What a freshly loaded codec makes of every record, where `new Function` is `compiler`. */
async function outcomes(compiler: (...source: string[]) => unknown) {
  // Clears the codec's module state, including the flag that remembers a refusal. The imports
  // below must follow it, so that message classes and `codec.WireRecord` come from the same load.
  vi.resetModules();
  const codec = await import('./index.ts');
  const { decode, encode, record, u8, i8, i16, u32, f32, f64, i64, u64, bool } = codec;
  class Rest extends record(96, { a: i8(0), b: i8(1, 3), c: bool(4, 2), d: f32(7), e: f32(11, 2), f: f64(19, 2) }) {}
  // Forces a mix of paths: 33 bytes are one more than the longest row that is spelled out, and
  // two-dimensional and 64-bit fields go to the table walk too.
  class Rows extends record(96, { a: i16(1, 2, 3), b: u32(13, 3), c: i64(25, 2), d: u64(41), e: u8(49, 33) }) {}
  // In a method compiled for `Rows`, `this === own` is false for this class, yet the results must
  // still be instances of `Heir`.
  class Heir extends Rows {}
  const exported = await Promise.all(Object.values(modules).map((load) => load()));
  const types = [...exported.flatMap(Object.values), Rest, Rows, Heir].filter(
    (value): value is RecordClass & (new (init: unknown) => WireRecord) => value?.prototype instanceof codec.WireRecord,
  );
  // JSON would turn NaN into null, and floats read from noise can be NaN.
  const plain = (value: unknown) => JSON.stringify(value, (_, x) => (Number.isNaN(x) ? 'NaN' : x));

  // `compile` looks up `Function` when it is called, so it meets the stub from here on.
  vi.stubGlobal('Function', compiler);
  const all = types.map((type) => {
    const wire = noise(type.fieldSize + 3);
    const read = decode(type, wire, 3);
    const shortRows = Object.entries(read).map(([name, x]) => [name, Array.isArray(x) ? x.slice(0, 1) : x]);
    // Empty rows and undefined members make the writer fall back to zeros.
    const unset = Object.entries(read).map(([name, x]) => [name, Array.isArray(x) ? [] : undefined]);
    // The second reading stops halfway: a 96-byte record has a 99-byte wire, so the end is 49, or
    // byte 46 of the record.
    const made = [
      read,
      decode(type, wire, 3, wire.length >> 1),
      new type(),
      new type(read),
      new type(Object.fromEntries(shortRows)),
      Object.assign(new type(), Object.fromEntries(unset)),
    ];
    // The short block lacks the record's last six bytes, or is empty for a record of six or fewer.
    // The outcome is the members or the error's name.
    return {
      name: type.name,
      instances: made.every((each) => each instanceof type),
      members: made.map(plain),
      bytes: made.map((each) => Buffer.from(encode(each)).toString('hex')),
      fromShortBlock: plain(attempt(() => decode(type, wire.subarray(0, -9)))),
    };
  });
  vi.unstubAllGlobals();
  return all;
}

afterEach(() => vi.unstubAllGlobals());

test('every record is made, read and written alike, whether or not the runtime lets code be compiled', async () => {
  const allowed = vi.fn(Function);
  // biome-ignore lint/complexity/useArrowFunction: it is called with `new`
  const refused = vi.fn(function () {
    throw new EvalError('refused');
  });
  // The runs must follow one another, since both replace the same global and reset the same
  // modules.
  const [compiled, walked] = [await outcomes(allowed), await outcomes(refused)];

  expect(compiled).toEqual(walked);
  // Keeps the comparison from passing on a nearly empty list if the file patterns stop matching.
  expect(compiled.length).toBeGreaterThan(230);
  expect(compiled.filter(({ instances }) => !instances)).toEqual([]);
  // A fault in the generated source would pass for a refusal.
  expect(allowed.mock.calls.length).toBeGreaterThan(2 * compiled.length);
  // The spy records a throw even though `compile` catches it.
  expect(allowed.mock.results.filter(({ type }) => type === 'throw')).toEqual([]);
  // One refusal must stop further attempts for the remaining classes.
  expect(refused).toHaveBeenCalledOnce();
});
