// Deep copy of data.

/** What is left of a value when its class's methods are gone. */
export type Data<T> = T extends readonly (infer E)[]
  ? Data<E>[]
  : T extends object
    ? { [K in keyof T as T[K] extends (...args: never[]) => unknown ? never : K]: Data<T[K]> }
    : T;

/** Copies a tree of records and arrays into plain ones. */
export function assign<T>(value: T): Data<T> {
  if (value === null || typeof value !== 'object') return value as Data<T>;
  if (Array.isArray(value)) return value.map(assign) as Data<T>;
  return Object.fromEntries(Object.entries(value).map(([key, member]) => [key, assign(member)])) as Data<T>;
}
