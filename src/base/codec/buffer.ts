// Writes records into byte blocks and reads them back, little-endian.
import { type Field, Kind } from './fields.ts';
import { membersOf, type WireRecord } from './record.ts';

const HALF = 2 ** 32;
/** A received byte from 0x80 on is held sign-extended, as one of the units from here on. */
const FIRST_SIGNED_UNIT = 0xff80;

/** Writes the fields in table order; gaps and the rest of a short text keep the block's bytes. */
export function writeBuffer(record: WireRecord, offset: number, view: DataView): true {
  const members = membersOf(record);
  for (const field of record.fieldTable) {
    const { count, columns, width } = field;
    const value = members[field.name];
    const at = offset + field.offset;
    if (count === 0) writeOne(field, value, view, at);
    else if (columns === 0) writeRow(field, value, count, view, at);
    else {
      const rows = value as unknown[];
      for (let i = 0; i < count; i += columns) writeRow(field, rows[i / columns], columns, view, at + i * width);
    }
  }
  return true;
}

/**
 * Fills the members, arrays and nested records in place. Texts and byte arrays stop at `end`, where the received
 * data ends; any other field is read regardless and throws a RangeError when it lies outside the block.
 */
export function readBuffer(record: WireRecord, offset: number, view: DataView, end = view.byteLength): true {
  const members = membersOf(record);
  for (const field of record.fieldTable) {
    const { name, count, columns, width } = field;
    const at = offset + field.offset;
    if (field.nested && count === 0) readBuffer(members[name] as WireRecord, at, view, end);
    else if (count === 0) members[name] = readOne(field, view, at, end);
    else if (columns === 0) readRow(field, members[name], count, view, at, end);
    else {
      const rows = members[name] as unknown[];
      for (let i = 0; i < count; i += columns) readRow(field, rows[i / columns], columns, view, at + i * width, end);
    }
  }
  return true;
}

function writeRow(field: Field, value: unknown, length: number, view: DataView, at: number): void {
  const row = (value ?? []) as unknown[];
  for (let i = 0; i < length; i++) writeOne(field, row[i], view, at + i * field.width);
}

function readRow(field: Field, value: unknown, length: number, view: DataView, at: number, end: number): void {
  const row = value as unknown[];
  const { width } = field;
  if (field.nested) {
    for (let i = 0; i < length; i++) readBuffer(row[i] as WireRecord, at + i * width, view, end);
    return;
  }
  const present = width === 1 ? Math.min(length, end - at) : length;
  for (let i = 0; i < present; i++) row[i] = readOne(field, view, at + i * width, end);
}

function writeOne(field: Field, value: unknown, view: DataView, at: number): void {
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
      view.setUint32(at + 4, Math.floor(Math.trunc(number) / HALF), true);
      break;
    case Kind.text:
      if (value) writeText(value as string, view, at, at + field.width);
      break;
    default:
      if (value) writeBuffer(value as WireRecord, at, view);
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
    view.setUint8(at++, unit);
    // A received text that is sent on must come out as the bytes it came in as.
    if (unit > 0xff && unit < FIRST_SIGNED_UNIT && at < stop) view.setUint8(at++, unit >> 8);
  }
}

function readText(view: DataView, start: number, stop: number): string {
  let text = '';
  for (let at = start; at < stop; at++) {
    const byte = view.getInt8(at);
    if (byte === 0) break;
    text += String.fromCharCode(byte);
  }
  return text;
}
