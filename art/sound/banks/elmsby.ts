/** The phrases of the Elmsby edition's mahjong. */
import { quickChat } from '../../../src/base/vocabulary/quickChat.ts';
import { numbered, spoken } from '../recipe.ts';

export default spoken(numbered('talk', 0, quickChat.elmsbyMahjong));
