/** The plays that a hand offers, in the order in which the hint button shows them. */
import { isUnbeatable, lineFrom, obeysStockRule, rankOf, readSelection } from './answers.ts';
import { enCardType, MAX_HAND_CARDS, type preCombCard, type T_COMBCARD } from './CardDefine107.ts';
import { type Cards, GetCardModel, jokersOf, TWO } from './cards.ts';
import {
  cardsOf,
  isBomb,
  judeBomb,
  judgeCanOutComb,
  judgeDan,
  judgeDuiZi,
  judgeLianDui,
  judgeShunZi,
} from './plays.ts';

const BOMB_SIZES = [3, 4, 5, MAX_HAND_CARDS];

const found = <Play>(plays: (Play | undefined)[]) => plays.filter((play) => play !== undefined);
/** From the 3s to the 2s. */
const ranksOf = (hand: Cards) => GetCardModel(hand).slice(0, TWO);

/** The whole hand, if it is one play. Otherwise its singles, pairs and bombs, and never a joker. */
export function getPlayFirstCards(hand: Cards, wildTwos: boolean) {
  const whole = judgeCanOutComb(hand, wildTwos);
  if (whole) return [whole];
  const groups = ranksOf(hand).sort((a, b) => a.length - b.length);
  return found(groups.map((group) => judgeCanOutComb(group, wildTwos)));
}

function inKind(toBeat: preCombCard, hand: Cards, wildTwos: boolean) {
  const { cardType, out_count } = toBeat;
  const rank = rankOf(toBeat);
  const groups = ranksOf(hand);
  const higher = rank < TWO ? [...new Set([groups[rank], groups[TWO - 1]])] : [];
  if (cardType === enCardType.CT_DAN) return higher.map((group) => judgeDan(group.slice(0, 1)));
  if (cardType === enCardType.CT_DUI) {
    const withJoker = (group: Cards) => {
      const pair = judgeDuiZi([...group, ...jokersOf(hand).slice(0, 1)], wildTwos);
      pair?.cards.reverse();
      return pair;
    };
    const natural = higher.map((group) => judgeDuiZi(group.slice(0, 2), wildTwos));
    return [...natural, ...higher.filter((group) => group.length === 1).map(withJoker)];
  }
  const line = lineFrom(hand, cardType, rank + 1, out_count)?.out_cards;
  return [line && (cardType === enCardType.CT_SHUN ? judgeShunZi : judgeLianDui)(line)];
}

/** Each size that each rank reaches, with as few jokers as it needs. */
function allBombs(hand: Cards, wildTwos: boolean) {
  const [groups, jokers] = [ranksOf(hand), jokersOf(hand)];
  return BOMB_SIZES.flatMap((size) =>
    groups
      .filter(({ length }) => length <= size && length + jokers.length >= size)
      .map((group) => judeBomb([...group, ...jokers.slice(0, size - group.length)], wildTwos)),
  );
}

/** A bomb of the same size may do without the jokers; a longer one takes them all, where its rank lets it. */
function bombsOver(toBeat: preCombCard, hand: Cards, wildTwos: boolean) {
  const [groups, jokers, rank] = [ranksOf(hand), jokersOf(hand), rankOf(toBeat)];
  return BOMB_SIZES.filter((size) => size >= toBeat.out_count).flatMap((size) => {
    const isSameSize = size === toBeat.out_count;
    return groups.map((group, k) => {
      if (isSameSize ? k < rank : k + 1 === rank) return undefined;
      if (group.length + jokers.length === size) return judeBomb([...group, ...jokers], wildTwos);
      const takesNoJoker = jokers.length === 1 && k + 1 === TWO && !wildTwos;
      return group.length === size && (isSameSize || takesNoJoker) ? judeBomb(group, wildTwos) : undefined;
    });
  });
}

/** Empty exactly when no cards of the hand are an answer. */
export function getCanOutCardComb(toBeat: preCombCard, hand: Cards, wildTwos: boolean) {
  if (!toBeat.cardType || isUnbeatable(toBeat)) return [];
  const plays = isBomb(toBeat.cardType)
    ? bombsOver(toBeat, hand, wildTwos)
    : [...inKind(toBeat, hand, wildTwos), ...allBombs(hand, wildTwos)];
  return found([...plays, judeBomb(jokersOf(hand), wildTwos)]);
}

/** Every selection of a hand, which never has more than a few cards. */
const selectionsOf = (hand: Cards) =>
  Array.from({ length: 2 ** hand.length - 1 }, (_, n) => hand.filter((_, k) => (n + 1) & (1 << k)));

/** The hints that the stock rule lets pass or, where it refuses them all, whatever else may be played. */
export function allowedHints(
  hints: T_COMBCARD[],
  toBeat: preCombCard | undefined,
  hand: Cards,
  stock: number,
  wildTwos: boolean,
) {
  const mayGo = (cards: Cards) => obeysStockRule(cards, hand, stock, wildTwos);
  const allowed = hints.filter((hint) => mayGo(cardsOf(hint)));
  if (allowed.length || !hints.length) return allowed;
  const others = selectionsOf(hand).filter((cards) => mayGo(cards) && readSelection(toBeat, cards, wildTwos));
  return found(others.map((cards) => judgeCanOutComb(cards, wildTwos)));
}
