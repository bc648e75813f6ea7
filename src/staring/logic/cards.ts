/** Card bytes, their ranks, and lists of them. */
import { enCardPoint, LOGIC_MASK_COLOR, LOGIC_MASK_VALUE, MAX_HAND_CARDS, type T_CRADMODLE } from './CardDefine107.ts';

export type Cards = readonly number[];

export const [BLACK_JOKER, RED_JOKER] = [0x4e, 0x4f];
/** Powers: the 3 has 1, and the jokers follow the 2. */
export const [ACE, TWO] = [12, 13];

export const m_bCardListData: Cards = [
  ...Array.from({ length: 52 }, (_, i) => (Math.floor(i / 13) << 4) | ((i % 13) + 1)),
  BLACK_JOKER,
  RED_JOKER,
];

export const GetCardValue = (card: number) => card & LOGIC_MASK_VALUE;
export const GetCardColor = (card: number) => (card & LOGIC_MASK_COLOR) >> 4;
export const isJoker = (card: number) => card >= BLACK_JOKER;

export function GetCardsPowerGDY(card: number) {
  const face = GetCardValue(card);
  if (face === 0 || face >= enCardPoint.CP_BJ) return face;
  return face <= enCardPoint.CP_2 ? face + ACE - 1 : face - 2;
}

/** A joker, or the diamond of that rank. */
export function GetCardsByPowerGDY(power: number) {
  if (power > TWO) return BLACK_JOKER + power - TWO - 1;
  return power >= ACE ? power - ACE + 1 : power + 2;
}

export const highFirst = (a: number, b: number) =>
  GetCardsPowerGDY(b) - GetCardsPowerGDY(a) || GetCardColor(b) - GetCardColor(a);

/** The first `count`, in place. */
export function SortCardByValueAndColorGDY(cards: number[], count = cards.length) {
  cards.splice(0, count, ...cards.slice(0, count).sort(highFirst));
  return cards;
}

export function GetCardModel(cards: Cards): T_CRADMODLE {
  const groups = Array.from({ length: TWO + 2 }, (): number[] => []);
  for (const card of cards.toSorted(highFirst)) groups[GetCardsPowerGDY(card) - 1]?.push(card);
  return groups;
}

/** Red before black. */
export const jokersOf = (cards: Cards) => cards.filter(isJoker).sort(highFirst);
/** All but the jokers, highest first. */
export const naturalsOf = (cards: Cards) => cards.filter((card) => !isJoker(card)).sort(highFirst);
export const isLoneJoker = (cards: Cards) => cards.length === 1 && isJoker(cards[0]);

/** Nothing unless the card was there exactly once. */
export function RemoveCard(cards: Cards, card: number) {
  const left = cards.filter((other) => other !== card);
  return left.length === cards.length - 1 ? left : undefined;
}

/** Nothing unless there is something to take, and each card was there exactly once. */
export function RemoveCards(cards: Cards, taken: Cards) {
  if (cards.length > MAX_HAND_CARDS || !taken.length) return undefined;
  return taken.reduce<number[] | undefined>((left, card) => left && RemoveCard(left, card), [...cards]);
}

/** The first `count` bytes of a message's row, with 0 for what is no card. Nothing for a count beyond any hand. */
export function cardsTold(row: Cards, count: number) {
  if (count > MAX_HAND_CARDS) return undefined;
  return row.slice(0, count).map((card) => (m_bCardListData.includes(card) ? card : 0));
}
