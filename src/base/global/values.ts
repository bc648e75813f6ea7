/** Reads stored values, which may be missing or damaged, with a default in their place. */
import { asObject, asText, asWhole, type JsonObject } from '../json.ts';

export const textOf = (value: unknown, fallback = '') => asText(value) ?? fallback;
export const wholeOf = (value: unknown) => asWhole(value) ?? 0;
export const rowsIn = (list: unknown): JsonObject[] => (Array.isArray(list) ? list.filter(asObject) : []);

/** The whole numbers of a text such as "298,106,107". */
export const wholesOf = (text: string) => (text ? text.split(',').map(wholeOf) : []);
