/** What the player pays with at a table, and what they are told when it is not enough. */
import { get_self_diamond, get_self_gold } from '../../base/global/ownUser.ts';

export interface Purse {
  holds(): number;
  tooLittle: string;
}

export const DIAMONDS: Purse = { holds: get_self_diamond, tooLittle: '钻石数量不足，请前往商城购买' };
export const GOLD: Purse = { holds: get_self_gold, tooLittle: '金币数量不足，请前往商城购买' };
