// Containers keyed by text: whole-number keys walk first and ascending, the others in the order they were added.

type Key = string | number;

/** An object's own keys have exactly that order, and without a prototype no key is special. */
const emptyTable = <V>(): Record<string, V> => Object.create(null);

export class KeyedMap<V> {
  private entries = emptyTable<V>();

  has(key: Key): boolean {
    return key in this.entries;
  }

  add(key: Key, value: V): void {
    this.entries[key] = value;
  }

  remove(key: Key): true {
    delete this.entries[key];
    return true;
  }

  find(key: Key): V | null {
    return this.has(key) ? this.entries[key] : null;
  }

  size(): number {
    return this.keys().length;
  }

  clear(): void {
    this.entries = emptyTable();
  }

  keys(): string[] {
    return Object.keys(this.entries);
  }

  values(): V[] {
    return Object.values(this.entries);
  }

  /** Sorts the keys that are not whole numbers by code unit. */
  kSort(): void {
    const sorted = emptyTable<V>();
    for (const key of this.keys().sort()) sorted[key] = this.entries[key];
    this.entries = sorted;
  }
}

export class KeyedSet<V extends Key = Key> {
  private readonly members = new KeyedMap<V>();

  /** 5 and "5" are one member; the first form stays. */
  add(value: V): void {
    if (!this.has(value)) this.members.add(value, value);
  }

  has(value: Key): boolean {
    return this.members.has(value);
  }

  remove(value: Key): true {
    return this.members.remove(value);
  }

  size(): number {
    return this.members.size();
  }

  clear(): void {
    this.members.clear();
  }

  values(): V[] {
    return this.members.values();
  }
}

export function mapcopy<V>(target: KeyedMap<V> | null | undefined, source: KeyedMap<V> | null | undefined): void {
  if (!target || !source) return;
  for (const key of source.keys()) target.add(key, source.find(key) as V);
}
