/** Which play a set of cards forms. With `wildTwos`, a joker may stand for a 2 in a pair or a bomb. */
import { enCardType, LESS_SHUNZI_LENGTH, type preCombCard, type T_COMBCARD, type TCARD } from './CardDefine107.ts';
import {
  ACE,
  type Cards,
  GetCardModel,
  GetCardsByPowerGDY,
  GetCardsPowerGDY,
  GetCardValue,
  highFirst,
  isJoker,
  jokersOf,
  naturalsOf,
  RED_JOKER,
  TWO,
} from './cards.ts';

const { CT_NONE, CT_DAN, CT_DUI, CT_SHUN, CT_SHUANGSHUN, CT_TIANWANG } = enCardType;
const BOMBS = [enCardType.CT_SAN_ZHA, enCardType.CT_SI_ZHA, enCardType.CT_WU_ZHA, enCardType.CT_LIU_ZHA];

/** How many cards of each rank the two kinds of line have. */
export const LINE_WIDTHS: Partial<Record<enCardType, number>> = { [CT_SHUN]: 1, [CT_SHUANGSHUN]: 2 };

export const getBombType = (count: number) => BOMBS[count - 3] ?? CT_NONE;
/** The two jokers too. */
export const isBomb = (type: enCardType) => BOMBS.includes(type) || type === CT_TIANWANG;

export const cardsOf = (play: T_COMBCARD) => play.cards.map(({ realCard }) => realCard);

export const laid = (cardType: enCardType, maxCard: number, cards: Cards): preCombCard => ({
  cardType,
  maxCard,
  out_cards: [...cards],
  out_count: cards.length,
});

export const layDown = (play: T_COMBCARD | undefined) => play && laid(play.cardType, play.maxCard, cardsOf(play));

function standingFor(realCard: number, face: number): TCARD {
  const bJoker = isJoker(realCard);
  return { realCard, bJoker, insteadCard: bJoker ? face : 0 };
}

const playOf = (cardType: enCardType, maxCard: number, cards: TCARD[]): T_COMBCARD => ({
  cardType,
  cardLength: cards.length,
  cards,
  maxCard,
});

const meaning = ({ insteadCard, realCard }: TCARD) => insteadCard || realCard;

/** In place, highest first; a joker counts as the card that it stands for. */
export const SortCardByTCARDType = (cards: TCARD[]) => cards.sort((a, b) => highFirst(meaning(a), meaning(b)));

/** Cards of one rank, and the jokers after them. */
function ofOneRank(type: enCardType, naturals: Cards, jokers: Cards, wildTwos: boolean) {
  const power = GetCardsPowerGDY(naturals[0] ?? 0);
  if (!power || power > TWO || naturals.some((card) => GetCardsPowerGDY(card) !== power)) return undefined;
  if (power === TWO && jokers.length && !wildTwos) return undefined;
  const cards = [...naturals, ...jokers].map((card) => standingFor(card, GetCardValue(naturals[0])));
  return playOf(type, naturals[0], cards);
}

export const judgeDan = (cards: Cards) => (cards.length === 1 ? ofOneRank(CT_DAN, cards, [], false) : undefined);

export function judgeDuiZi(cards: Cards, wildTwos: boolean) {
  const naturals = cards.filter((card) => !isJoker(card));
  return cards.length === 2 ? ofOneRank(CT_DUI, naturals, jokersOf(cards), wildTwos) : undefined;
}

export function judeBomb(cards: Cards, wildTwos: boolean) {
  const [type, jokers] = [getBombType(cards.length), jokersOf(cards).reverse()];
  if (type) return ofOneRank(type, naturalsOf(cards), jokers, wildTwos);
  const both = jokers.map((joker) => standingFor(joker, 0));
  return cards.length === 2 && both.length === 2 ? playOf(CT_TIANWANG, RED_JOKER, both) : undefined;
}

/** The highest run of ranks that holds all the cards, with the jokers in its gaps. */
function judgeLine(cards: Cards, type: enCardType, width: number) {
  const ranks = cards.length / width;
  const [naturals, jokers] = [naturalsOf(cards), jokersOf(cards).reverse()];
  const lowest = Math.min(GetCardsPowerGDY(naturals.at(-1) ?? 0), ACE - ranks + 1);
  if (!Number.isInteger(ranks) || lowest < 1 || GetCardsPowerGDY(naturals[0]) >= lowest + ranks) return undefined;
  const groups = GetCardModel(naturals).slice(lowest - 1, lowest - 1 + ranks);
  if (groups.some((group) => group.length > width)) return undefined;
  const filled = groups.flatMap((group, k) =>
    [...group, ...jokers.splice(0, width - group.length)].map((card) =>
      standingFor(card, GetCardsByPowerGDY(lowest + k)),
    ),
  );
  return playOf(type, meaning(SortCardByTCARDType(filled)[cards.length - 1]), filled);
}

export const judgeShunZi = (cards: Cards) =>
  cards.length >= LESS_SHUNZI_LENGTH ? judgeLine(cards, CT_SHUN, 1) : undefined;

export const judgeLianDui = (cards: Cards) => (cards.length >= 4 ? judgeLine(cards, CT_SHUANGSHUN, 2) : undefined);

/** What the cards are when they are led. */
export const judgeCanOutComb = (cards: Cards, wildTwos: boolean) =>
  judgeDan(cards) ??
  judgeDuiZi(cards, wildTwos) ??
  judeBomb(cards, wildTwos) ??
  judgeShunZi(cards) ??
  judgeLianDui(cards);
