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
