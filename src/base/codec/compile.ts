// Straight-line code for one record, compiled from its own table: nothing received ever enters the source.
// It spells out plain numbers and short rows of them, and hands every other field to the table walk.
import { Kind } from './fields.ts';
import type { Column, RecordClass, WireRecord } from './record.ts';
import { make, readField, readWalking, writeField } from './walk.ts';

/** The DataView type of each kind that one call reads or writes. */
const ACCESS: Record<number, string | undefined> = {
  [Kind.char]: 'Int8',
  [Kind.uchar]: 'Uint8',
  [Kind.short]: 'Int16',
  [Kind.ushort]: 'Uint16',
  [Kind.int]: 'Int32',
  [Kind.ulong]: 'Uint32',
  [Kind.float]: 'Float32',
  [Kind.double]: 'Float64',
};
const LONGEST_ROW = 32;

const accessOf = ({ kind, count, columns }: Column) => (count <= LONGEST_ROW && !columns ? ACCESS[kind] : undefined);
const keyOf = ({ name }: Column) => `[${JSON.stringify(name)}]`;

/** One piece of source for each element of a row. */
function each({ offset, width, count }: Column, piece: (offset: number, i: number) => string): string[] {
  return Array.from({ length: count }, (_, i) => piece(offset + i * width, i));
}

function makeSource(field: Column, index: number): string {
  const given = `init?.${keyOf(field)}`;
  if (!accessOf(field)) return `make(fields[${index}], ${given})`;
  return field.count ? `[${each(field, (_, i) => `${given}?.[${i}] ?? 0`)}]` : `${given} ?? 0`;
}

function readSource(field: Column, index: number): string {
  const access = accessOf(field);
  if (!access) return `readField(fields[${index}], make(fields[${index}]), view, at, end)`;
  const get = (offset: number) => `view.get${access}(at + ${offset}, true)`;
  const getUpToEnd = (offset: number) => `at + ${offset} < end ? ${get(offset)} : 0`;
  return field.count ? `[${each(field, field.width === 1 ? getUpToEnd : get)}]` : get(field.offset);
}

function writeSource(field: Column, index: number): string {
  const access = accessOf(field);
  const member = `this${keyOf(field)}`;
  if (!access) return `writeField(fields[${index}], ${member}, view, at);`;
  const set = (offset: number, value: string) => `view.set${access}(at + ${offset}, ${value} ?? 0, true);`;
  if (!field.count) return set(field.offset, member);
  return `{ const row = ${member} ?? []; ${each(field, (offset, i) => set(offset, `row[${i}]`)).join('')} }`;
}

let forbidden = false;

/** What `source` returns; nothing in the mini-game runtime or under a strict content policy, which are asked once. */
function compile<T>(own: RecordClass, source: (fields: readonly Column[]) => string): T | undefined {
  if (forbidden) return undefined;
  const fields = own.prototype.fieldTable;
  const scope = { own, fields, make, readField, readWalking, writeField };
  try {
    return new Function(...Object.keys(scope), `'use strict'; ${source(fields)}`)(...Object.values(scope));
  } catch {
    forbidden = true;
    return undefined;
  }
}

/** A static method that makes instances of `own` in one go; a class that merely inherits it gets `otherwise`. */
function factory<T>(own: RecordClass, parameters: string, value: typeof readSource, otherwise: string) {
  return compile<T>(
    own,
    (fields) => `
      function Made(${parameters}) { ${fields.map((field, i) => `this${keyOf(field)} = ${value(field, i)};`).join('')} }
      Made.prototype = own.prototype;
      return function (${parameters}) { return this === own ? new Made(${parameters}) : ${otherwise}; };`,
  );
}

export function compileMaker(own: RecordClass) {
  return factory<typeof WireRecord.makeFrom>(own, 'init', makeSource, 'undefined');
}

export function compileReader(own: RecordClass) {
  return factory<RecordClass['readFrom']>(own, 'view, at, end', readSource, 'readWalking.call(this, view, at, end)');
}

export function compileWriter(own: RecordClass) {
  return compile<WireRecord['writeTo']>(
    own,
    (fields) => `return function (view, at) { ${fields.map(writeSource).join('')} };`,
  );
}
