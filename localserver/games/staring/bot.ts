/** How the server plays a chair. It looks at no cards but the chair's own. */
import { rankOf } from '../../../src/staring/logic/answers.ts';
import type { preCombCard } from '../../../src/staring/logic/CardDefine107.ts';
import { type Cards, jokersOf, TWO } from '../../../src/staring/logic/cards.ts';
import { isBomb } from '../../../src/staring/logic/plays.ts';
import type { Hand } from './hand.ts';

/** With so few cards left, in its own hand or in that of whoever holds the trick, nothing is saved any more. */
const ENDGAME_CARDS = 2;

const subsets = (cards: Cards) =>
  Array.from({ length: 2 ** cards.length - 1 }, (_, n) => cards.filter((_card, k) => ((n + 1) >> k) & 1));

const isPrecious = (play: preCombCard) => isBomb(play.cardType) || jokersOf(play.out_cards).length > 0;

/** The lower the better: many cards, low ranks, no 2s, and neither jokers nor bombs. */
function cost(play: preCombCard, held: Cards) {
  const rank = rankOf(play);
  const breaksBomb = held.filter((maxCard) => rankOf({ maxCard }) === rank).length >= 3;
  return (isPrecious(play) ? 200 : breaksBomb ? 300 : 0) + (rank === TWO ? 50 : rank) - 20 * play.out_count;
}

/** No cards stand for a pass. */
export function choosePlay(hand: Hand, chair: number): Cards {
  const held = hand.cards[chair];
  if (hand.judge(chair, held)) return held;
  const plays = subsets(held).flatMap((cards) => hand.judge(chair, cards) ?? []);
  const [best] = plays.sort((a, b) => cost(a, held) - cost(b, held));
  if (!best) return [];
  const isEndgame = Math.min(held.length - best.out_count, hand.cards[hand.leader].length) <= ENDGAME_CARDS;
  return hand.toBeat && isPrecious(best) && !isEndgame ? [] : best.out_cards;
}
