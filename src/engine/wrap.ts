/** Breaks text into lines. */

const wide = '\\u2e80-\\u9fff\\uf900-\\ufaff\\uff00-\\uffef';
/** What stays together: a word or one Chinese sign, with the marks that must not begin or end a line, and spaces. */
const pieces = new RegExp(`[“‘（《【]*(?:[^\\s${wide}]+|[^])[，。、！？；：”’）》】…]* *`, 'gu');

/** Breaks between two Chinese signs or two words, and inside a word only if it exceeds a line. */
export function wrap(text: string, limit: number, widthOf: (text: string) => number) {
  const room = limit + 0.01;
  return text.split(/\r\n|\r|\n/).flatMap((paragraph) => {
    if (widthOf(paragraph) <= room) return paragraph;
    const lines: string[] = [];
    let [line, used] = ['', 0];
    const split = (piece: string) => (widthOf(piece.trimEnd()) > room ? [...piece] : piece);
    for (const piece of paragraph.match(pieces)?.flatMap(split) ?? []) {
      const word = piece.trimEnd();
      if (line && word && used + widthOf(word) > room) {
        lines.push(line.trimEnd());
        [line, used] = ['', 0];
      }
      line += piece;
      used += widthOf(piece);
    }
    return [...lines, line.trimEnd()];
  });
}

/** As many lines, but as narrow as whole words allow, or a single sign would often be left for the last. */
export function wrapEvenly(text: string, limit: number, widthOf: (text: string) => number) {
  const known = new Map<string, number>();
  // Measuring is slow, and the same pieces are tried at many widths.
  const widthOnce = (piece: string) => {
    const width = known.get(piece) ?? widthOf(piece);
    known.set(piece, width);
    return width;
  };
  let lines = wrap(text, limit, widthOnce);
  let [least, enough] = [0, limit];
  // Words, and whole paragraphs, that stand on one line.
  for (const width of known.values()) if (width <= limit) least = Math.max(least, width);
  while (lines.length > 1 && enough - least > 1) {
    const middle = (least + enough) / 2;
    const narrower = wrap(text, middle, widthOnce);
    if (narrower.length > lines.length) least = middle;
    else [lines, enough] = [narrower, middle];
  }
  return lines;
}
