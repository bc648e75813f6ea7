/** The rules as the client's one table asks them: under its joker rule, of the first `count` cards of a list. */
import { canOutSelfCardComb, judgeCanOutCombEx } from './answers.ts';
import type { preCombCard, T_COMBCARD } from './CardDefine107.ts';
import type { Cards } from './cards.ts';
import * as cards from './cards.ts';
import { getCanOutCardComb, getPlayFirstCards } from './hints.ts';
import * as plays from './plays.ts';

/**
 * Holds just two things between calls: the hints last found and the joker rule. Changing the rule
 * does not renew the hints, so a new search must follow, as the turn's review does.
 */
class GameLogic107 {
  /** What the last search has found. The hint button turns the list. */
  m_HintComb: T_COMBCARD[] = [];
  /** A joker may stand for a 2. */
  private m_bCanStead = false;

  readonly GetCardValue = cards.GetCardValue;
  readonly GetCardColor = cards.GetCardColor;
  readonly isJoker = cards.isJoker;
  readonly GetCardsPowerGDY = cards.GetCardsPowerGDY;
  readonly GetCardsByPowerGDY = cards.GetCardsByPowerGDY;
  readonly SortCardByValueAndColorGDY = cards.SortCardByValueAndColorGDY;
  readonly SortCardByTCARDType = plays.SortCardByTCARDType;
  readonly getBombType = plays.getBombType;

  /**
   * From here on the rules depend on the joker setting. It is read at each call and not when these
   * fields are made, so a later setErCanStead reaches them all.
   */
  readonly GetCardModel = this.counted(cards.GetCardModel);
  readonly judgeDan = this.counted(plays.judgeDan);
  readonly judgeDuiZi = this.counted(plays.judgeDuiZi);
  readonly judeBomb = this.counted(plays.judeBomb);
  readonly judgeShunZi = this.counted(plays.judgeShunZi);
  readonly judgeLianDui = this.counted(plays.judgeLianDui);
  readonly judgeCanOutComb = this.counted(plays.judgeCanOutComb);

  /**
   * Takes the server's number: 1 or more switches the rule on, 0 or less switches it off.
   */
  setErCanStead(value: number) {
    this.m_bCanStead = value > 0;
  }

  isErCanStead() {
    return this.m_bCanStead;
  }

  getPlayFirstCards(hand: Cards, count: number) {
    this.m_HintComb = getPlayFirstCards(hand.slice(0, count), this.m_bCanStead);
  }

  /**
   * The answer is true even when nothing was found; whether there is a play shows only in the
   * length of m_HintComb.
   */
  getCanOutCardComb(toBeat: preCombCard, hand: Cards, count: number) {
    this.m_HintComb = getCanOutCardComb(toBeat, hand.slice(0, count), this.m_bCanStead);
    return true;
  }

  canOutSelfCardComb(toBeat: preCombCard, chosen: Cards, count: number) {
    return canOutSelfCardComb(toBeat, chosen.slice(0, count), this.m_bCanStead);
  }

  judgeCanOutCombEx(play: preCombCard, hand: Cards, count: number) {
    return judgeCanOutCombEx(play, hand.slice(0, count));
  }

  /**
   * Works on a copy, so `list` keeps its cards and the caller must go on with the result.
   */
  RemoveCard(list: Cards, count: number, card: number) {
    return cards.RemoveCard(list.slice(0, count), card);
  }

  RemoveCards(list: Cards, count: number, taken: Cards, takenCount: number) {
    return cards.RemoveCards(list.slice(0, count), taken.slice(0, takenCount));
  }

  /**
   * With six cards and a count of 4, the rule sees a copy of the first four. A count beyond the
   * end gives the whole list.
   */
  private counted<Result>(rule: (set: Cards, wildTwos: boolean) => Result) {
    return (list: Cards, count: number) => rule(list.slice(0, count), this.m_bCanStead);
  }
}

export const g_GameLogic107 = new GameLogic107();
