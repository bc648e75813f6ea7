/** The rules of the two-player game, which admits every play and pays for the bottom cards. */
import {
  type Cards,
  getAllSameSizeCards,
  getCardSize,
  getColor,
  getNoSameSize,
  isJoker,
  isRun,
  sortCardsBySizeDown,
} from '../../landlord/logic/cards.ts';
import { offering, rulesOf } from '../../landlord/logic/rules.ts';
import { BCT_TYPE, WEIGHT } from './GameDefine110.ts';

export class GameLogic extends offering(rulesOf({ refused: [], fourTakesPair: true })) {
  /** Whether the cards make a straight, however short. */
  isTopOneLine(cards: Cards) {
    const groups = getAllSameSizeCards([...cards]);
    return groups.length === cards.length && isRun(groups);
  }

  /** What the three bottom cards make. Sorts them, highest first. */
  getTopCardType(cards: number[]) {
    const jokers = sortCardsBySizeDown(cards).filter(isJoker).length;
    const weights = getNoSameSize([...cards]).length;
    if (jokers) return jokers === 1 ? BCT_TYPE.BCT_ONE_JOKER : BCT_TYPE.BCT_TWO_JOKER;
    if (cards.every((card) => getColor(card) === getColor(cards[0]))) return BCT_TYPE.BCT_SAME_COLOR;
    if (this.isTopOneLine(cards)) return BCT_TYPE.BCT_ONE_LINE;
    if (weights < 3) return weights === 1 ? BCT_TYPE.BCT_THREE : BCT_TYPE.BCT_DOUBLE;
    return getCardSize(cards[0]) < WEIGHT._10 ? BCT_TYPE.BCT_ALL_SMALL : BCT_TYPE.CT_NULL;
  }
}
