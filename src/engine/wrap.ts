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
    const put = (piece: string): void => {
      const word = piece.trimEnd();
      const width = widthOf(word);
      if (width > room && [...word].length > 1) return [...piece].forEach(put);
      if (line && word && used + width > room) {
        lines.push(line.trimEnd());
        [line, used] = ['', 0];
      }
      line += piece;
      used += word === piece ? width : widthOf(piece);
    };
    paragraph.match(pieces)?.forEach(put);
    return [...lines, line.trimEnd()];
  });
}
