// The codec as senders and handlers use it: record to bytes and bytes to record in one call.
import type { RecordClass, WireRecord } from './record.ts';
import { readRecord } from './walk.ts';

export type Bytes = DataView | Uint8Array;

/** The packet head's size, and so the offset of every received body. */
export const HEAD_SIZE = 8;

export function viewOf(bytes: Bytes): DataView {
  return 'getUint8' in bytes ? bytes : new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength);
}

/** The declared size of a record or record class, gaps and filler included. */
export function sizeof(record: { readonly fieldSize: number }): number {
  return record.fieldSize;
}

function fieldOf(record: WireRecord, member: PropertyKey) {
  const field = record.fieldTable.find(({ name }) => name === member);
  if (!field) throw new RangeError(`${String(member)} is not a field`);
  return field;
}

/** Where a member starts: the size of the fixed part, when the member is a trailing text or list. */
export function offsetOf<R extends WireRecord>(record: R, member: keyof R): number {
  return fieldOf(record, member).offset;
}

/** The size of a record sent cut short: the fixed part, the bytes of its trailing text and one zero byte. */
export function cutSize<K extends string>(record: WireRecord & Record<K, string>, member: K): number {
  const { offset, width } = fieldOf(record, member);
  return offset + Math.min(record[member].length, width) + 1;
}

/** Writes the fields in table order; gaps and the rest of a short text keep the block's bytes. */
export function writeBuffer(record: WireRecord, offset: number, view: DataView): true {
  record.writeTo(view, offset);
  return true;
}

/**
 * Fills the members, arrays and nested records in place. Texts and byte arrays stop at `end`, where the received
 * data ends; any other field is read regardless and throws a RangeError when it lies outside the block.
 */
export function readBuffer(record: WireRecord, offset: number, view: DataView, end = view.byteLength): true {
  readRecord(record, view, offset, end);
  return true;
}

/** The first `size` bytes of the written record. */
export function encode(record: WireRecord, size = record.fieldSize): Uint8Array<ArrayBuffer> {
  const bytes = new Uint8Array(Math.max(size, record.fieldSize));
  writeBuffer(record, 0, new DataView(bytes.buffer));
  return size < bytes.length ? bytes.slice(0, size) : bytes;
}

/** A new record read from `offset`; `end` is where the received data ends. */
export function decode<R extends WireRecord>(
  type: RecordClass<R>,
  bytes: Bytes,
  offset = 0,
  end = bytes.byteLength,
): R {
  return type.readFrom(viewOf(bytes), offset, Math.min(end, bytes.byteLength)) as R;
}

/** The body of a received packet; `size` is the body's length. */
export function decodeBody<R extends WireRecord>(type: RecordClass<R>, packet: Bytes, size: number): R {
  return decode(type, packet, HEAD_SIZE, HEAD_SIZE + size);
}

/** The records that lie back to back from `offset` to `end`; null when they do not fill that span exactly. */
export function decodeList<R extends WireRecord>(type: RecordClass<R>, bytes: Bytes, offset: number, end: number) {
  const length = (end - offset) / type.fieldSize;
  if (!Number.isInteger(length) || length < 0) return null;
  return Array.from({ length }, (_, i) => decode(type, bytes, offset + i * type.fieldSize, end));
}

function nestedIn(record: WireRecord): WireRecord[] {
  return record.fieldType.flatMap((field) => (field.Type === 'class' ? (field.Value as WireRecord[]) : []));
}

/** Calls `Set` on every nested record. */
export function TSet(record: WireRecord): void {
  for (const inner of nestedIn(record)) inner.Set();
}

/** Calls `Get` on every nested record. */
export function TGet(record: WireRecord): void {
  for (const inner of nestedIn(record)) inner.Get();
}
