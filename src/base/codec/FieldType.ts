// A field of one record seen from outside, for code that walks a record instead of naming its members.
import type { TypeName } from './fields.ts';

const HALF = 2 ** 32;

export class FieldType {
  readonly Type: TypeName;
  readonly Offset: number;
  /** Bytes of an array or text; 0 for a single value. */
  readonly Size: number;
  /** Columns of a two-dimensional array, else 0. */
  readonly Col: number;
  /** The member that this field stands for. */
  readonly name: string;
  private readonly members: Record<string, unknown>;
  private second: unknown;

  constructor(Type: TypeName, Offset: number, Size = 0, Col = 0, members: Record<string, unknown> = {}, name = '') {
    this.Type = Type;
    this.Offset = Offset;
    this.Size = Size;
    this.Col = Col;
    this.members = members;
    this.name = name;
  }

  /** The record's member itself, not a copy of it. */
  get Value(): unknown {
    return this.members[this.name];
  }

  set Value(value: unknown) {
    this.members[this.name] = value;
  }

  /** A text as its signed bytes and a 64-bit number as "high,low"; any other value as it is. */
  get Value2(): unknown {
    return this.second ?? secondForm(this.Value, this.Type.endsWith('longlong'));
  }

  SetValue(value: unknown): void {
    this.Value = value;
    this.second = undefined;
  }

  SetValue2(value: unknown): void {
    this.second = value;
  }
}

function secondForm(value: unknown, wide: boolean): unknown {
  if (typeof value === 'string') return Array.from(value, (unit) => (unit.charCodeAt(0) << 24) >> 24).join();
  if (!wide) return value;
  if (Array.isArray(value)) return value.map((element) => secondForm(element, wide));
  return `${Math.floor(Number(value) / HALF)},${Number(value) >>> 0}`;
}
