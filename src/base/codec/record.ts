// Turns a table of fields into a typed record class.
import { FieldType } from './FieldType.ts';
import { type Field, Kind } from './fields.ts';

export type Column = Field & { readonly name: string };
export type Members = Record<string, unknown>;

export interface RecordClass<R extends WireRecord = WireRecord> {
  new (): R;
  readonly fieldSize: number;
}

/** The members of a record, all optional, nested records and arrays likewise. */
export type Init<T> = T extends readonly (infer E)[]
  ? readonly Init<E>[]
  : T extends object
    ? { [K in keyof T as K extends keyof WireRecord ? never : K]?: Init<T[K]> }
    : T;

type Table = Record<string, Field>;
type MembersOf<T extends Table> = { -readonly [K in keyof T]: T[K] extends Field<infer M> ? M : never };

/** What all records share. The members are a record's only state; the rest lives on its prototype. */
export abstract class WireRecord {
  get fieldSize(): number {
    return 0;
  }

  get fieldTable(): readonly Column[] {
    return [];
  }

  get fieldCount(): number {
    return this.fieldTable.length;
  }

  /** Made on each call; the codec itself never needs it. */
  get fieldType(): FieldType[] {
    return this.fieldTable.map(({ type, kind, offset, width, count, columns, name }) => {
      const size = kind === Kind.text ? width : width * count;
      return new FieldType(type, offset, size, columns, membersOf(this), name);
    });
  }

  /** Nothing is left to copy before a write, as each field's `Value` is the member. */
  Set(): void {}

  /** Nothing is left to copy after a read, as each field's `Value` is the member. */
  Get(): void {}
}

export const membersOf = (record: WireRecord) => record as unknown as Members;

/** The base class of a record of `size` bytes. Its constructor takes any of the members; the others are zero. */
export function record<T extends Table>(size: number, table: T) {
  // Listed at first use: most records of the catalogue are never needed, and start-up should not pay for them.
  let fields: Column[] | undefined;
  class Base extends WireRecord {
    static readonly fieldSize = size;

    override get fieldSize() {
      return size;
    }

    override get fieldTable() {
      fields ??= Object.entries(table).map(([name, field]) => ({ name, ...field }));
      return fields;
    }

    constructor(init?: Members) {
      super();
      const members = membersOf(this);
      for (const field of this.fieldTable) members[field.name] = make(field, init?.[field.name]);
    }
  }
  return Base as unknown as {
    new (init?: Init<MembersOf<T>>): WireRecord & MembersOf<T>;
    readonly fieldSize: number;
  };
}

/** Arrays get their full length and nothing is shared with what was given. */
function make(field: Field, given: unknown): unknown {
  const { count, columns } = field;
  if (count === 0) return makeOne(field, given);
  if (columns === 0) return makeRow(field, count, given);
  const rows = given as unknown[] | undefined;
  return Array.from({ length: count / columns }, (_, row) => makeRow(field, columns, rows?.[row]));
}

function makeRow(field: Field, length: number, given: unknown): unknown[] {
  const row = new Array(length);
  if (given === undefined && !field.nested) return row.fill(makeOne(field, undefined));
  for (let i = 0; i < length; i++) row[i] = makeOne(field, (given as unknown[] | undefined)?.[i]);
  return row;
}

function makeOne({ kind, nested }: Field, given: unknown): unknown {
  if (nested) return new (nested as new (init: unknown) => WireRecord)(given);
  return given ?? (kind === Kind.text ? '' : kind === Kind.bool ? false : 0);
}
