/** Whether chosen cards may be played, and what they mean then. Client, server and bots all ask here. */
import { enCardType, LESS_SHUNZI_LENGTH, type preCombCard } from './CardDefine107.ts';
import {
  ACE,
  BLACK_JOKER,
  type Cards,
  GetCardModel,
  GetCardsByPowerGDY,
  GetCardsPowerGDY,
  isJoker,
  isLoneJoker,
  jokersOf,
  naturalsOf,
  RemoveCards,
  TWO,
} from './cards.ts';
import { isBomb, judeBomb, judgeCanOutComb, judgeDan, judgeDuiZi, LINE_WIDTHS, laid, layDown } from './plays.ts';

const { CT_DAN, CT_DUI, CT_SHUN, CT_SHUANGSHUN, CT_TIANWANG, CT_LIU_ZHA } = enCardType;

export const rankOf = ({ maxCard }: Pick<preCombCard, 'maxCard'>) => GetCardsPowerGDY(maxCard);
export const isUnbeatable = ({ cardType }: preCombCard) => cardType === CT_TIANWANG || cardType === CT_LIU_ZHA;

/** A line of `count` of the cards, from the given rank upwards. A joker fills one place of a rank, never two. */
export function lineFrom(cards: Cards, type: enCardType, lowest: number, count: number) {
  const width = LINE_WIDTHS[type];
  if (!width || lowest < 1 || lowest + count / width - 1 > ACE) return undefined;
  const [groups, jokers] = [GetCardModel(cards), jokersOf(cards)];
  const row: number[] = [];
  for (let power = lowest; row.length < count; power++) {
    const part = groups[power - 1].slice(0, width);
    if (part.length < width) part.push(...jokers.splice(0, 1));
    if (part.length < width) return undefined;
    row.push(...part);
  }
  return laid(type, isJoker(row[0]) ? GetCardsByPowerGDY(lowest) : row[0], row);
}

/** Exactly one rank higher; a single or a pair also falls to 2s. */
function answerInKind(toBeat: preCombCard, cards: Cards, wildTwos: boolean) {
  const { cardType, out_count } = toBeat;
  const rank = rankOf(toBeat);
  if (cards.length !== out_count) return undefined;
  if (cardType !== CT_DAN && cardType !== CT_DUI) return lineFrom(cards, cardType, rank + 1, out_count);
  const naturals = naturalsOf(cards);
  const play = judgeDan(cards) ?? judgeDuiZi(cards, wildTwos);
  const beats = play && rank < TWO && [rank + 1, TWO].includes(rankOf(play));
  return beats ? laid(cardType, naturals[0], [...jokersOf(cards), ...naturals]) : undefined;
}

function answerToBomb(toBeat: preCombCard, cards: Cards, wildTwos: boolean) {
  const bomb = layDown(judeBomb(cards, wildTwos));
  if (!bomb || isUnbeatable(toBeat)) return undefined;
  if (bomb.cardType === CT_TIANWANG) return laid(CT_TIANWANG, BLACK_JOKER, jokersOf(cards));
  const [longer, higher] = [bomb.out_count - toBeat.out_count, rankOf(bomb) - rankOf(toBeat)];
  return (longer === 0 ? higher > 0 : longer > 0 && higher !== 0) ? bomb : undefined;
}

/** All the cards as an answer. What is both a line and a bomb counts as the line. */
export function canOutSelfCardComb(toBeat: preCombCard, cards: Cards, wildTwos: boolean) {
  if (isBomb(toBeat.cardType)) return answerToBomb(toBeat, cards, wildTwos);
  if (!toBeat.cardType) return undefined;
  return answerInKind(toBeat, cards, wildTwos) ?? layDown(judeBomb(cards, wildTwos));
}

/** As an answer or, with nothing to beat, as a lead. */
export const readSelection = (toBeat: preCombCard | undefined, cards: Cards, wildTwos: boolean) =>
  toBeat ? canOutSelfCardComb(toBeat, cards, wildTwos) : layDown(judgeCanOutComb(cards, wildTwos));

/**
 * A row that lies on the table, and so was allowed there, whatever the joker rule. An answering line is known by its
 * order, which tells what its jokers stand for.
 */
export function readRow(row: Cards) {
  const at = row.findIndex((card) => !isJoker(card));
  const asLine = (type: enCardType, width: number) => {
    const line = lineFrom(row, type, GetCardsPowerGDY(row[at]) - Math.floor(at / width), row.length);
    return line?.out_cards.join() === row.join() ? line : undefined;
  };
  const line = row.length >= LESS_SHUNZI_LENGTH ? (asLine(CT_SHUN, 1) ?? asLine(CT_SHUANGSHUN, 2)) : undefined;
  return line ?? layDown(judgeCanOutComb(row, true));
}

/** Whether the hand holds the play, and is more than a joker. */
export const judgeCanOutCombEx = (play: preCombCard, hand: Cards) =>
  !isLoneJoker(hand) && !!RemoveCards(hand, play.out_cards.slice(0, play.out_count));

/** With nothing left to draw, nobody may keep just a joker, unless it cannot go with the last other card. */
export function obeysStockRule(cards: Cards, hand: Cards, stock: number, wildTwos: boolean) {
  const left = RemoveCards(hand, cards);
  if (!left) return false;
  return stock > 0 || !isLoneJoker(left) || (hand.length === 2 && !judgeDuiZi(hand, wildTwos));
}
