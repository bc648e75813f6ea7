/** The GBK code page, both ways, from the table that the platform's decoder already holds. */
const decoder = new TextDecoder('gbk');
const QUESTION_MARK = 0x3f;

export const fromGbk = (bytes: Uint8Array) => decoder.decode(bytes);

/** The two bytes of every sign, read off the decoder: 126 rows of 190. Where a sign has two codes the lower wins. */
function readTable() {
  const codes = new Uint16Array(0x10000);
  for (let high = 0xfe; high > 0x80; high -= 1) {
    const row = Uint8Array.from({ length: 380 }, (_, i) => (i % 2 ? 0x40 + (i >> 1) + (i > 125 ? 1 : 0) : high));
    const signs = fromGbk(row);
    for (let i = 189; i >= 0; i -= 1) codes[signs.charCodeAt(i)] = (high << 8) | row[i * 2 + 1];
  }
  codes[0x20ac] = 0x80; // the euro sign
  return codes;
}

let table: Uint16Array | undefined;

function codeOf(sign: string) {
  if (sign < '\x80') return sign.charCodeAt(0);
  table ??= readTable();
  return (sign.length === 1 && table[sign.charCodeAt(0)]) || QUESTION_MARK;
}

/** What the code page lacks becomes a question mark. */
export function toGbk(text: string): Uint8Array<ArrayBuffer> {
  return Uint8Array.from([...text].map(codeOf).flatMap((code) => (code > 0xff ? [code >> 8, code & 0xff] : code)));
}
