// Turns a table of fields into a typed record class.
// biome-ignore-all lint/complexity/noThisInStatic: `this` is the record class that inherits the method
import { compileMaker, compileReader, compileWriter } from './compile.ts';
import { FieldType } from './FieldType.ts';
import { type Field, Kind } from './fields.ts';
import { make, membersOf, readWalking, writeWalking } from './walk.ts';

export type Column = Field & { readonly name: string };
export type Members = Record<string, unknown>;

export interface RecordClass<R extends WireRecord = WireRecord> {
  new (): R;
  readonly prototype: WireRecord;
  readonly fieldSize: number;
  readFrom(view: DataView, at: number, end: number): WireRecord;
}

/** The members of a record, all optional, nested records and arrays likewise. */
export type Init<T> = T extends readonly (infer E)[]
  ? readonly Init<E>[]
  : T extends object
    ? { [K in keyof T as K extends keyof WireRecord ? never : K]?: Init<T[K]> }
    : T;

type Table = Record<string, Field>;
type MembersOf<T extends Table> = { -readonly [K in keyof T]: T[K] extends Field<infer M> ? M : never };

/**
 * What all records share. The members are a record's only state; the rest lives on its prototype.
 * `makeFrom`, `readFrom` and `writeTo` are the codec's own: at its first use in a class each gives way there to
 * compiled code or, where the runtime forbids that, to the table walk.
 */
export abstract class WireRecord {
  /** Nothing when the constructor must walk the table. */
  static makeFrom(this: RecordClass, init?: Members): WireRecord | undefined {
    return Object.assign(this, { makeFrom: compileMaker(this) ?? (() => undefined) }).makeFrom(init);
  }

  static readFrom(this: RecordClass, view: DataView, at: number, end: number): WireRecord {
    this.readFrom = compileReader(this) ?? readWalking;
    return this.readFrom(view, at, end);
  }

  writeTo(view: DataView, at: number): void {
    const type = this.constructor as RecordClass;
    Object.defineProperty(type.prototype, 'writeTo', { value: compileWriter(type) ?? writeWalking });
    this.writeTo(view, at);
  }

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

/**
 * The base class of a record of `size` bytes. Its constructor takes any of the members; the others are zero.
 * A record class may add methods, but no initialised fields: `decode` may bypass its constructor.
 */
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

    // biome-ignore lint/correctness/noUnreachableSuper: a compiled record takes the place of `this`
    constructor(init?: Members) {
      const made = (new.target as RecordClass & typeof Base).makeFrom(init);
      // biome-ignore lint/correctness/noConstructorReturn: filled name by name, a large record becomes a slow hash table
      if (made) return made as Base;
      super();
      const members = membersOf(this);
      for (const field of this.fieldTable) members[field.name] = make(field, init?.[field.name]);
    }
  }
  return Base as unknown as {
    new (init?: Init<MembersOf<T>>): WireRecord & MembersOf<T>;
  } & Pick<RecordClass, 'fieldSize' | 'readFrom'>;
}
