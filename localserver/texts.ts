/** Plain texts as the records' text fields want them: one character per byte. */
import { toGbk } from '../src/base/text/gbk.ts';
import { base64_encode } from '../src/base/text/textCodings.ts';

/** Cut to whole signs where `maxBytes` would split one. */
export function gbk(text: string, maxBytes = Infinity) {
  let coded = '';
  for (const sign of text) {
    const bytes = String.fromCharCode(...toGbk(sign));
    if (coded.length + bytes.length > maxBytes) break;
    coded += bytes;
  }
  return coded;
}

export const utf8 = (text: string) => Buffer.from(text).toString('latin1');
export const fromUtf8 = (field: string) => Buffer.from(field, 'latin1').toString();
export const base64 = base64_encode;
