/** Breaks text into lines. */

const wide = '\\u2e80-\\u9fff\\uf900-\\ufaff\\uff00-\\uffef';
/** Marks that must not end a line, and those that must not begin one. */
const openers = '“‘（《〈【「『〔［｛￥([{';
const closers = '，。、！？；：…”’）》〉】」』〕］｝％～·,.!?;:)\\]}%~/';
/** What stays together: a word or one Chinese sign, with such marks, and spaces. */
const whole = new RegExp(`[${openers}]*(?:[^\\s${wide}]*[^\\s${wide}${openers}]|.)[${closers}]*\\s*`, 'gsu');
/** An emoji may be a flag of two signs, or carry its colour and others with it, but only in jest more than nine. */
const letter = /(?:\p{RI}{2}|.)(?:[\p{M}\p{EMod}]|\u200d.){0,9}/gsu;
const letterAndSpaces = new RegExp(`${letter.source}\\s*`, letter.flags);
const oneSign = new RegExp(`^[${openers}]*.[${closers}]*\\s*$`, 'su');
/** A space parts names as a mark parts clauses. */
const clauseEnd = /(?:[，。？！；：、…,?!;][”’）》】」』]*|\s)$/;

interface Piece {
  text: string;
  width: number;
  /** Without the spaces behind it, which may lie beyond the end of a line. */
  inked: number;
  isSign: boolean;
  endsClause: boolean;
  /** What a break behind it tears: 1 for a word, 0.5 for half a word, 0 for nothing. */
  tear: number;
}

type Ruler = (text: string) => number;

/** Knows the words of Chinese. Older browsers have none. */
const dictionary: Intl.Segmenter | undefined =
  globalThis.Intl?.Segmenter && new Intl.Segmenter('zh', { granularity: 'word' });

/**
 * The places between words, with what a break there tears: half a word where one of the two is a single sign, for they
 * are often one that the dictionary lacks, such as 月会员.
 */
function tearsIn(paragraph: string) {
  const words = [...(dictionary?.segment(paragraph) ?? [])];
  return new Map(
    words.map(({ index, segment, isWordLike }, i) => {
      const next = words[i + 1];
      const mayBeOne = isWordLike && next?.isWordLike && Math.min(segment.length, next.segment.length) === 1;
      return [index + segment.length, mayBeOne ? 0.5 : 0];
    }),
  );
}

/** A paragraph that fits is one piece. A word is taken apart only if it exceeds a line. */
function cut(paragraph: string, room: number, widthOf: Ruler): Piece[] {
  const measured = (text: string) => {
    const word = text.trimEnd();
    const inked = widthOf(word);
    const width = word === text ? inked : widthOf(text);
    return { text, width, inked, isSign: oneSign.test(text), endsClause: clauseEnd.test(text), tear: 1 };
  };
  const all = measured(paragraph);
  if (all.width <= room) return [all];
  const pieces = (paragraph.match(whole) ?? [])
    .map(measured)
    .flatMap((piece) => (piece.inked > room ? (piece.text.match(letterAndSpaces) ?? []).map(measured) : piece));
  const tears = tearsIn(paragraph);
  let end = 0;
  for (const piece of pieces) {
    end += piece.text.length;
    piece.tear = tears.get(end) ?? 1;
  }
  return pieces;
}

/** What a line costs: more than all flaws of a text. */
const LINE = 10_000;

/**
 * As few lines as there is room for, and of these the ones with the fewest flaws: a line of a single sign, a torn word,
 * and with `behindMarks` also half a word, and a line that ends inside a clause. The upper lines are as full as that
 * allows.
 */
function layOut(pieces: Piece[], room: number, behindMarks: boolean) {
  if (pieces.length === 1) return { cost: LINE, lines: [pieces[0].text.trimEnd()] };
  // From the last piece on, with each as the first of a line: what it costs from there, and where that line ends.
  const costs = [...pieces.map(() => Infinity), 0];
  const ends: number[] = [];
  for (let start = pieces.length - 1; start >= 0; start--) {
    let used = 0;
    for (let end = start + 1; end <= pieces.length; end++) {
      const { width, inked, isSign, endsClause, tear } = pieces[end - 1];
      const isFirst = end === start + 1;
      if (!isFirst && used + inked > room) break;
      used += width;
      const flaws = Number(isFirst && isSign) + (behindMarks ? Number(!endsClause) + tear : Math.floor(tear));
      const cost = costs[end] + LINE + flaws;
      if (cost > costs[start]) continue;
      costs[start] = cost;
      ends[start] = end;
    }
  }
  const lines: string[] = [];
  for (let start = 0; start < pieces.length; start = ends[start]) {
    const texts = pieces.slice(start, ends[start]).map(({ text }) => text);
    lines.push(texts.join('').trimEnd());
  }
  return { cost: costs[0], lines };
}

/** What a text can be cut into without tearing an emoji. */
export const lettersOf = (text: string): string[] => text.match(letter) ?? [];

const paragraphs = (text: string) => text.split(/\r\n|\r|\n/);

/** Breaks between two Chinese signs or two words. */
export function wrap(text: string, limit: number, widthOf: Ruler) {
  const room = limit + 0.01;
  return paragraphs(text).flatMap((paragraph) => layOut(cut(paragraph, room, widthOf), room, false).lines);
}

/** As many lines, but broken behind marks where they can be, and then as narrow as may be. */
export function wrapEvenly(text: string, limit: number, widthOf: Ruler) {
  const cuts = paragraphs(text).map((paragraph) => cut(paragraph, limit + 0.01, widthOf));
  const layAt = (width: number) => {
    const laid = cuts.map((pieces) => layOut(pieces, width + 0.01, true));
    return { cost: laid.reduce((all, { cost }) => all + cost, 0), lines: laid.flatMap(({ lines }) => lines) };
  };
  let best = layAt(limit);
  let [least, enough] = [Math.max(...cuts.flat().map(({ inked }) => inked)), limit];
  while (best.lines.length > cuts.length && enough - least > 1) {
    const middle = (least + enough) / 2;
    const narrower = layAt(middle);
    if (narrower.cost > best.cost) least = middle;
    else [best, enough] = [narrower, middle];
  }
  return best.lines;
}
