/** Card bytes and lists of them. Whatever sorts does so in place. */
import { COLOR, SIZE, WEIGHT } from './vocabulary.ts';

export type Cards = readonly number[];

export const SMALL_JOKER = 0x41;
export const BIG_JOKER = 0x42;
export const DECK: Cards = [
  ...Array.from({ length: 52 }, (_, i) => (Math.floor(i / 13) << 4) | ((i % 13) + 1)),
  SMALL_JOKER,
  BIG_JOKER,
];

export const getColor = (card: number) => card >> 4;
export const getSize = (card: number) => card & 0x0f;

const WEIGHT_BY_BYTE = Array.from({ length: 256 }, (_, card) => {
  const face = getSize(card);
  if (getColor(card) === COLOR.JOKER) return WEIGHT._2 + face;
  return face === SIZE._A || face === SIZE._2 ? WEIGHT._K + face : face;
});

/** The card's weight: 3 < … < K < A < 2 < small joker < big joker. */
export const getCardSize = (card: number) => WEIGHT_BY_BYTE[card & 0xff];

const alike = (count: number) => (cards: Cards) =>
  cards.length === count && cards.every((card) => getCardSize(card) === getCardSize(cards[0]));

export const isJoker = (card: number) => card === SMALL_JOKER || card === BIG_JOKER;
export const isRocket = (cards: Cards) => cards.length === 2 && cards.every(isJoker);
export const isDouble = alike(2);
export const isThree = alike(3);
export const isFourBomb = alike(4);
export const isExistJoker = (cards: Cards) => cards.some(isJoker);
export const isExistEr = (cards: Cards) => cards.some((card) => getCardSize(card) === WEIGHT._2);
export const isHaveRocket = (cards: Cards) => cards.includes(SMALL_JOKER) && cards.includes(BIG_JOKER);

const rising = (a: number, b: number) => getCardSize(a) - getCardSize(b) || a - b;

export const sortCardsBySizeUp = (cards: number[]) => cards.sort(rising);
export const sortCardsBySizeDown = (cards: number[]) => cards.sort((a, b) => rising(b, a));

/** Larger groups of one weight first; then as `sortCardsBySizeDown`. */
export function sortCardsByCount(cards: number[]) {
  const groups = getAllSameSizeCards(cards).sort((a, b) => a.length - b.length);
  cards.splice(0, cards.length, ...groups.flat().reverse());
  return cards;
}

/** The groups of one weight, rising, each by rising suit. */
export function getAllSameSizeCards(cards: number[]) {
  const groups: number[][] = [];
  for (const card of sortCardsBySizeUp(cards)) {
    const last = groups.at(-1);
    if (last && getCardSize(last[0]) === getCardSize(card)) last.push(card);
    else groups.push([card]);
  }
  return groups;
}

/** The lowest card of each weight. */
export const getNoSameSize = (cards: number[]) => getAllSameSizeCards(cards).map(([lowest]) => lowest);

export const getSameSizeCard = (cards: Cards, like: number) =>
  cards.filter((card) => getCardSize(card) === getCardSize(like));

/** Takes the cards of `part` out of `whole`. */
export function getSubCards(part: Cards, whole: number[]) {
  if (part.length <= whole.length) whole.splice(0, whole.length, ...whole.filter((card) => !part.includes(card)));
}

/** Whether rising groups follow each other weight by weight, without a 2 or a joker. */
export const isRun = (groups: readonly Cards[]) =>
  groups.every(([card], i) => getCardSize(card) === getCardSize(groups[0][0]) + i && getCardSize(card) <= WEIGHT._A);

/** Every stretch of so many neighbouring groups that is a run, from the lowest up. */
export function runsOf(groups: readonly Cards[], length: number) {
  const runs: Cards[][] = [];
  for (let end = length; end <= groups.length; end += 1) runs.push(groups.slice(end - length, end));
  return runs.filter(isRun);
}
