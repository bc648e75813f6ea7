// The words that a record's table is written in: one builder for each wire type.
import type { RecordClass, WireRecord } from './record.ts';

/** Small numbers rather than names, so that the codec's inner switch is a jump. */
export const Kind = {
  char: 0,
  uchar: 1,
  bool: 2,
  short: 3,
  ushort: 4,
  int: 5,
  ulong: 6,
  float: 7,
  double: 8,
  longlong: 9,
  ulonglong: 10,
  text: 11,
  class: 12,
} as const;

export type TypeName = Exclude<keyof typeof Kind, 'text'>;

/** One row of a record's table; `T` is the type of the member it makes. */
export interface Field<T = unknown> {
  readonly type: TypeName;
  readonly kind: number;
  readonly offset: number;
  /** Bytes of one element; a text is one element. */
  readonly width: number;
  /** Elements of an array over all its rows; 0 for a single value. */
  readonly count: number;
  /** Columns of a two-dimensional array, else 0. */
  readonly columns: number;
  readonly nested: RecordClass | undefined;
  /** Never set: it only carries `T`. */
  readonly member?: T;
}

interface Builder<T> {
  (offset: number): Field<T>;
  /** An array of `count` elements (not bytes). */
  (offset: number, count: number): Field<T[]>;
  /** A two-dimensional array, stored row by row. */
  (offset: number, rows: number, columns: number): Field<T[][]>;
}

function builder<T>(type: TypeName, width: number): Builder<T> {
  return (offset: number, count: number = 0, columns: number = 0): Field<never> => ({
    type,
    kind: Kind[type],
    offset,
    width,
    count: count * (columns || 1),
    columns,
    nested: undefined,
  });
}

export const i8 = builder<number>('char', 1);
export const u8 = builder<number>('uchar', 1);
export const bool = builder<boolean>('bool', 1);
export const i16 = builder<number>('short', 2);
export const u16 = builder<number>('ushort', 2);
export const i32 = builder<number>('int', 4);
export const u32 = builder<number>('ulong', 4);
export const f32 = builder<number>('float', 4);
export const f64 = builder<number>('double', 8);
/** Exact within ±2^53. */
export const i64 = builder<number>('longlong', 8);
/** Exact up to 2^53; declare a mask that uses higher bits as two `u32`. */
export const u64 = builder<number>('ulonglong', 8);

/** A text of one character per byte. Senders encode and receivers decode; the codec knows no character set. */
export function text(offset: number, bytes: number): Field<string> {
  return { type: 'char', kind: Kind.text, offset, width: bytes, count: 0, columns: 0, nested: undefined };
}

/** A record inside a record, or `count` of them. */
export function nested<R extends WireRecord>(offset: number, of: RecordClass<R>): Field<R>;
export function nested<R extends WireRecord>(offset: number, of: RecordClass<R>, count: number): Field<R[]>;
export function nested(offset: number, of: RecordClass, count = 0): Field {
  return { type: 'class', kind: Kind.class, offset, width: of.fieldSize, count, columns: 0, nested: of };
}
