/** The rules of the three-player game, in which nothing takes a pair along. */
import { offering, rulesOf } from '../../landlord/logic/rules.ts';
import { CARD_TYPE } from '../../landlord/logic/vocabulary.ts';

export class GameLogic extends offering(
  rulesOf({ refused: [CARD_TYPE.CT_THREE_TAKE_TWO, CARD_TYPE.CT_THREE_LINE_TAKE_TWO], fourTakesPair: false }),
) {}
