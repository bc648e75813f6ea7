/**
 * The plays that a hand holds, one generator for each type, in the order in which they are offered:
 * first what breaks up no larger group. Fours and the rocket stay whole, except that lines may draw on a four.
 */
import {
  BIG_JOKER,
  type Cards,
  getAllSameSizeCards,
  getCardSize,
  isHaveRocket,
  isJoker,
  runsOf,
  SMALL_JOKER,
} from './cards.ts';
import { CARD_TYPE, Combo } from './vocabulary.ts';

type Generator = (cards: number[]) => Combo[];

function split(cards: number[]) {
  const groups = getAllSameSizeCards(cards);
  const rocket = isHaveRocket(cards);
  const of = (size: number): Cards[] => groups.filter((group) => group.length === size);
  return { singles: of(1).filter(([card]) => !(rocket && isJoker(card))), pairs: of(2), triples: of(3), fours: of(4) };
}

/** The lowest cards of each group. */
const take = (count: number, groups: readonly Cards[]) => groups.map((group) => group.slice(0, count));

/** All selections of `k` entries, in the order of their positions. */
export function getAllNumbersCombo<T>(list: readonly T[], k: number): T[][] {
  if (k < 1) return [[]];
  return list.flatMap((first, i) => getAllNumbersCombo(list.slice(i + 1), k - 1).map((rest) => [first, ...rest]));
}

/** Of lists that differ in their suits only, keeps the first. In place. */
export function getNoSameArr<List extends Cards>(lists: List[]) {
  const weights = lists.map((list) => list.map(getCardSize).sort().join());
  lists.splice(0, lists.length, ...lists.filter((_, i) => weights.indexOf(weights[i]) === i));
  return lists;
}

/** The different ways to add `count` pieces to a play: from the first pool alone, then from the first two, and so on. */
function additions(count: number, ...pools: (readonly Cards[])[]) {
  const ways: Cards[] = [];
  const pieces: Cards[] = [];
  for (const pool of pools) {
    const poolStart = pieces.length;
    pieces.push(...pool);
    const choose = (chosen: Cards, left: number, from: number) => {
      if (!left) return void ways.push(chosen);
      // Repeats are never made: a way ends in the newest pool, and of pieces that weigh the same takes the first.
      const first = left === 1 ? Math.max(from, poolStart) : from;
      for (let i = first; i <= pieces.length - left; i += 1) {
        const isRepeat = i > first && getCardSize(pieces[i][0]) === getCardSize(pieces[i - 1][0]);
        if (!isRepeat) choose([...chosen, ...pieces[i]], left - 1, i + 1);
      }
    };
    choose([], count, 0);
  }
  return ways;
}

const bare = (type: CARD_TYPE, plays: readonly Cards[]) => plays.map((cards) => new Combo(type, cards[0], cards));

export const getAllHintSingleCards: Generator = (cards) => {
  const { singles, pairs, triples } = split(cards);
  return bare(CARD_TYPE.CT_SINGLE, take(1, [...singles, ...pairs, ...triples]));
};

export const getAllHintDoubleCards: Generator = (cards) => {
  const { pairs, triples } = split(cards);
  return bare(CARD_TYPE.CT_DOUBLE, take(2, [...pairs, ...triples]));
};

export const getAllHintThreeCards: Generator = (cards) => bare(CARD_TYPE.CT_THREE, split(cards).triples);

/** Pool by pool, every triple with `width` cards of every other group. */
const triplesWith = (width: number, triples: Cards[], ...pools: Cards[][]) =>
  pools.flatMap((pool) =>
    triples.flatMap((triple) =>
      take(
        width,
        pool.filter((group) => group !== triple),
      ).map((more) => [...triple, ...more]),
    ),
  );

export const getAllHintThreeTakeOne: Generator = (cards) => {
  const { singles, pairs, triples } = split(cards);
  return bare(CARD_TYPE.CT_THREE_TAKE_ONE, triplesWith(1, triples, singles, pairs, triples));
};

export const getAllHintThreeTakeTwo: Generator = (cards) => {
  const { pairs, triples } = split(cards);
  return bare(CARD_TYPE.CT_THREE_TAKE_TWO, triplesWith(2, triples, pairs, triples));
};

/** Every run of at least so many groups, shorter ones first. */
function allRuns(groups: readonly Cards[], least: number) {
  const runs: Cards[][] = [];
  for (let length = least; length <= groups.length; length += 1) runs.push(...runsOf(groups, length));
  return runs;
}

const lines = (type: CARD_TYPE, groups: Cards[], least: number) =>
  bare(
    type,
    allRuns(groups, least).map((run) => run.flat()),
  );

export const getAllHintOneLine: Generator = (cards) =>
  lines(CARD_TYPE.CT_ONE_LINE, take(1, getAllSameSizeCards(cards)), 5);

export const getAllHintDoubleLine: Generator = (cards) =>
  lines(
    CARD_TYPE.CT_DOUBLE_LINE,
    take(
      2,
      getAllSameSizeCards(cards).filter((group) => group.length > 1),
    ),
    3,
  );

export const getAllHintThreeLine: Generator = (cards) => lines(CARD_TYPE.CT_THREE_LINE, split(cards).triples, 2);

/** Every plane with each of its wings; `pools` gets the triples that the plane leaves over. */
const planesWith = (type: CARD_TYPE, triples: Cards[], pools: (spare: Cards[]) => Cards[][]) =>
  allRuns(triples, 2).flatMap((plane) => {
    const body = plane.flat();
    const wings = additions(plane.length, ...pools(triples.filter((triple) => !plane.includes(triple))));
    return wings.map((wing) => new Combo(type, body[body.length - 3], body.concat(wing)));
  });

export const getAllHintThreeLineTakeOne: Generator = (cards) => {
  const { singles, pairs, triples } = split(cards);
  const loose = (groups: Cards[]) => groups.flat().map((card) => [card]);
  return planesWith(CARD_TYPE.CT_THREE_LINE_TAKE_ONE, triples, (spare) => [singles, loose(pairs), loose(spare)]);
};

export const getAllHintThreeLineTakeTwo: Generator = (cards) => {
  const { pairs, triples } = split(cards);
  return planesWith(CARD_TYPE.CT_THREE_LINE_TAKE_TWO, triples, (spare) => [pairs, take(2, spare)]);
};

export const getAllHintBombs: Generator = (cards) => [
  ...bare(CARD_TYPE.CT_BOMB_CARD, split(cards).fours),
  ...bare(CARD_TYPE.CT_MISSILE_CARD, isHaveRocket(cards) ? [[SMALL_JOKER, BIG_JOKER]] : []),
];

const foursWith = (fours: Cards[], ...pools: Cards[][]) =>
  bare(
    CARD_TYPE.CT_FOUR_TAKE_TWO,
    fours.flatMap((four) => additions(2, ...pools).map((more) => [...four, ...more])),
  );

/** Fours with two single cards. */
export const getAllHintFourTakeTwo1: Generator = (cards) => {
  const { singles, pairs, triples, fours } = split(cards);
  return foursWith(fours, singles, take(1, pairs), take(1, triples));
};

/** Fours with two pairs, which neither game lets anybody play. */
export const getAllHintFourTakeTwo2: Generator = (cards) => {
  const { pairs, triples, fours } = split(cards);
  return foursWith(fours, pairs, take(2, triples));
};
