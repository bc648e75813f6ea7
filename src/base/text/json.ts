/** Reads JSON from outside or from the store, where any value may be missing or of another type. */

export type JsonObject = Record<string, unknown>;

/** What should be a `T`, but came from outside. Only the keys are taken on trust: each may be missing or hold anything. */
export type Suspect<T> = { [Key in T extends unknown ? keyof T : never]?: unknown };

export const asObject = (value: unknown) =>
  typeof value === 'object' && value !== null && !Array.isArray(value) ? (value as JsonObject) : undefined;

/** Nothing for a text that is no JSON. */
export function parseJson(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}

/** Nothing for a text that is no JSON, or JSON but no object. */
export const parseObject = (text: string) => asObject(parseJson(text));

/** A text, or a number as its digits. */
export const asText = (value: unknown) =>
  typeof value === 'string' || typeof value === 'number' ? String(value) : undefined;

/** A finite number, also one written as a text. */
export function asNumber(value: unknown) {
  const number = typeof value === 'string' ? Number.parseFloat(value) : value;
  return typeof number === 'number' && Number.isFinite(number) ? number : undefined;
}

export function asWhole(value: unknown) {
  const number = asNumber(value);
  return number === undefined ? undefined : Math.trunc(number);
}

// With a default in place of what is missing or damaged

export const textOf = (value: unknown, fallback = '') => asText(value) ?? fallback;
export const wholeOf = (value: unknown) => asWhole(value) ?? 0;
export const rowsIn = <Row = JsonObject>(list: unknown): Suspect<Row>[] =>
  Array.isArray(list) ? list.filter(asObject) : [];

/** The whole numbers of a text such as "298,106,107". */
export const wholesOf = (text: string) => (text ? text.split(',').map(wholeOf) : []);

/** Hands a value on, if there is one. */
export function ifPresent<T>(value: T | undefined, take: (value: T) => unknown) {
  if (value !== undefined) take(value);
}
