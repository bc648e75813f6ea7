// Filling and patching texts.
import { wholeOf } from './json.ts';

/** Fills the first "{0}", "{1}", ... of a pattern; a list counts as its elements. Inserted text is never filled again. */
export function format(pattern = '', ...values: unknown[]): string {
  const unused = new Map(values.flat().map((value, i) => [`{${i}}`, String(value)]));
  return pattern.replace(/\{\d+\}/g, (placeholder) => {
    const value = unused.get(placeholder) ?? placeholder;
    unused.delete(placeholder);
    return value;
  });
}

/** `text` with `part` written over it from `index` on. */
export function changeStr(text: string, index: number, part: string): string {
  return text.slice(0, index) + part + text.slice(index + part.length);
}

/** A refusal's words, with its code in brackets if it has one. */
export const withCode = (words: string, code: unknown) => (wholeOf(code) ? `${words}(${code})` : words);
