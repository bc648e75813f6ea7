/** Breaks text into lines. */

const wide = '\\u2e80-\\u9fff\\uf900-\\ufaff\\uff00-\\uffef';
/** What stays together: a word or one Chinese sign, with the marks that must not begin or end a line, and spaces. */
const pieces = new RegExp(`[“‘（《【]*(?:[^\\s${wide}]+|[^])[，。、！？；：”’）》】…]* *`, 'gu');

/** Breaks between two Chinese signs or two words, and inside a word only if it exceeds a line. */
export function wrap(text: string, limit: number, widthOf: (text: string) => number) {
  const fits = (line: string) => widthOf(line.trimEnd()) <= limit + 0.01;
  return text.split(/\r\n|\r|\n/).flatMap((paragraph) => {
    if (fits(paragraph)) return paragraph;
    const lines = [''];
    const parts = (paragraph.match(pieces) ?? []).flatMap((piece) => (fits(piece) ? piece : [...piece]));
    for (const part of parts) {
      const line = lines[lines.length - 1];
      if (!line || fits(line + part)) lines[lines.length - 1] += part;
      else lines.push(part);
    }
    return lines.map((line) => line.trimEnd());
  });
}
