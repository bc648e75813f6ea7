// Makes, writes and reads a record by walking its table, little-endian. Compiled code must do exactly the same.
import { type Field, Kind } from './fields.ts';
import type { Members, RecordClass, WireRecord } from './record.ts';

/**
 * The weight of the upper word of a 64-bit integer. Such integers are held as plain numbers, so
 * they are exact up to 2 ** 53 only.
 */
const HALF = 2 ** 32;
/** A received byte from 0x80 on is held sign-extended, as one of the units from here on. */
const FIRST_SIGNED_UNIT = 0xff80;

/**
 * A cast, not a copy: what is assigned through the result changes the record itself.
 */
export const membersOf = (record: WireRecord) => record as unknown as Members;

/** Arrays get their full length and nothing is shared with what was given. */
export function make(field: Field, given?: unknown): unknown {
  // A `count` of 0 marks a single value and `columns` of 0 a plain array. Otherwise `count` is the
  // total over the rows: 6 with 3 columns makes 2 rows of 3.
  const { count, columns } = field;
  if (count === 0) return makeOne(field, given);
  if (columns === 0) return makeRow(field, count, given);
  const rows = given as unknown[] | undefined;
  return Array.from({ length: count / columns }, (_, row) => makeRow(field, columns, rows?.[row]));
}

function makeRow(field: Field, length: number, given: unknown): unknown[] {
  const row = new Array(length);
  // One primitive can fill the whole row. Nested records must go through the loop, or every
  // element would be the same object.
  if (given === undefined && !field.nested) return row.fill(makeOne(field, undefined));
  // Elements that a short `given` lacks become zero values, and those beyond `length` are dropped.
  for (let i = 0; i < length; i++) row[i] = makeOne(field, (given as unknown[] | undefined)?.[i]);
  return row;
}

function makeOne({ kind, nested }: Field, given: unknown): unknown {
  if (nested) return new (nested as new (init: unknown) => WireRecord)(given);
  // A given 0, false or empty text is kept; null counts as not given.
  return given ?? (kind === Kind.text ? '' : kind === Kind.bool ? false : 0);
}

export function writeWalking(this: WireRecord, view: DataView, start: number): void {
  const members = membersOf(this);
  for (const field of this.fieldTable) writeField(field, members[field.name], view, start);
}

export function readWalking(this: RecordClass, view: DataView, start: number, end: number): WireRecord {
  // The record is made first, because reading fills its arrays and nested records in place.
  return readRecord(new this(), view, start, end);
}

export function readRecord<R extends WireRecord>(record: R, view: DataView, start: number, end: number): R {
  const members = membersOf(record);
  for (const field of record.fieldTable) members[field.name] = readField(field, members[field.name], view, start, end);
  return record;
}

/** `start` is where the field's record begins. */
export function writeField(field: Field, value: unknown, view: DataView, start: number): void {
  const { count, columns, width } = field;
  const at = start + field.offset;
  if (count === 0) writeOne(field, value, view, at);
  else if (columns === 0) writeRow(field, value, count, view, at);
  else {
    const rows = value as unknown[];
    // `i` counts elements, not rows: with 6 elements, 3 columns and a width of 2, row 1 starts at
    // `i` 3, 6 bytes in.
    for (let i = 0; i < count; i += columns) writeRow(field, rows[i / columns], columns, view, at + i * width);
  }
}

/** The member's new value; an array or a nested record is `held`, filled in place. */
export function readField(field: Field, held: unknown, view: DataView, start: number, end: number): unknown {
  const { count, columns, width } = field;
  const at = start + field.offset;
  if (count === 0) return field.nested ? readRecord(held as WireRecord, view, at, end) : readOne(field, view, at, end);
  if (columns === 0) readRow(field, held, count, view, at, end);
  else {
    const rows = held as unknown[];
    for (let i = 0; i < count; i += columns) readRow(field, rows[i / columns], columns, view, at + i * width, end);
  }
  return held;
}

function writeRow(field: Field, value: unknown, length: number, view: DataView, at: number): void {
  // A missing row is written like one whose elements are all missing: numbers become zeros, while
  // texts and nested records leave their bytes untouched.
  const row = (value ?? []) as unknown[];
  for (let i = 0; i < length; i++) writeOne(field, row[i], view, at + i * field.width);
}

function readRow(field: Field, value: unknown, length: number, view: DataView, at: number, end: number): void {
  const row = value as unknown[];
  const { width } = field;
  if (field.nested) {
    for (let i = 0; i < length; i++) readRecord(row[i] as WireRecord, view, at + i * width, end);
    return;
  }
  // A row of single bytes may be cut short by `end`: with 3 of 10 bytes present, the other 7
  // elements keep what they held. Wider elements are read in full, and a DataView throws if they
  // pass its end.
  const present = width === 1 ? Math.min(length, end - at) : length;
  for (let i = 0; i < present; i++) row[i] = readOne(field, view, at + i * width, end);
}

function writeOne(field: Field, value: unknown, view: DataView, at: number): void {
  // Signed and unsigned kinds can share a case, as the setters wrap: -1 as a char is stored as
  // 0xff. Reading has to tell them apart.
  const number = (value ?? 0) as number;
  switch (field.kind) {
    case Kind.char:
    case Kind.uchar:
      view.setUint8(at, number);
      break;
    case Kind.bool:
      view.setUint8(at, value ? 1 : 0);
      break;
    case Kind.short:
    case Kind.ushort:
      view.setUint16(at, number, true);
      break;
    case Kind.int:
    case Kind.ulong:
      view.setUint32(at, number, true);
      break;
    case Kind.float:
      view.setFloat32(at, number, true);
      break;
    case Kind.double:
      view.setFloat64(at, number, true);
      break;
    case Kind.longlong:
    case Kind.ulonglong:
      view.setUint32(at, number, true);
      // Truncated before the division, so that -0.5 gives an upper word of 0 and not -1. Flooring
      // then suits negatives: -1 becomes two words of 0xffffffff.
      view.setUint32(at + 4, Math.floor(Math.trunc(number) / HALF), true);
      break;
    case Kind.text:
      if (value) writeText(value as string, view, at, at + field.width);
      break;
    default:
      if (value) (value as WireRecord).writeTo(view, at);
  }
}

function readOne(field: Field, view: DataView, at: number, end: number): unknown {
  switch (field.kind) {
    case Kind.char:
      return view.getInt8(at);
    case Kind.uchar:
      return view.getUint8(at);
    case Kind.bool:
      return view.getUint8(at) !== 0;
    case Kind.short:
      return view.getInt16(at, true);
    case Kind.ushort:
      return view.getUint16(at, true);
    case Kind.int:
      return view.getInt32(at, true);
    case Kind.ulong:
      return view.getUint32(at, true);
    case Kind.float:
      return view.getFloat32(at, true);
    case Kind.double:
      return view.getFloat64(at, true);
    case Kind.longlong:
      // The sign sits in the upper word only: for -1 this is -1 * HALF + 4294967295.
      return view.getInt32(at + 4, true) * HALF + view.getUint32(at, true);
    case Kind.ulonglong:
      return view.getUint32(at + 4, true) * HALF + view.getUint32(at, true);
    default:
      return readText(view, at, Math.min(at + field.width, end));
  }
}

function writeText(text: string, view: DataView, start: number, stop: number): void {
  for (let i = 0, at = start; i < text.length && at < stop; i++) {
    const unit = text.charCodeAt(i);
    // `setUint8` keeps the low byte, so the unit 0x4f60 goes out as 0x60, then 0x4f. If just one
    // byte of room is left, the high one is lost.
    view.setUint8(at++, unit);
    // A received text that is sent on must come out as the bytes it came in as.
    if (unit > 0xff && unit < FIRST_SIGNED_UNIT && at < stop) view.setUint8(at++, unit >> 8);
  }
}

function readText(view: DataView, start: number, stop: number): string {
  let text = '';
  for (let at = start; at < stop; at++) {
    // Read as signed, the byte 0xc4 is -60, which `fromCharCode` wraps to 0xffc4; `writeText`
    // turns that back into the single byte.
    const byte = view.getInt8(at);
    if (byte === 0) break;
    text += String.fromCharCode(byte);
  }
  return text;
}
