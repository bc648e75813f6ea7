/** The calls of the mahjong table. */
import { quickChat } from '../../../src/base/vocabulary/quickChat.ts';
import { CALLS } from '../../../src/mahjong/calls.ts';
import { spoken } from '../recipe.ts';

/**
 * The index comes before the voice suffix that `spoken` adds: the first talk phrase becomes
 * talk_0_0 for the woman and talk_0_1 for the man.
 */
export default spoken(
  Object.fromEntries(
    Object.entries({ ...CALLS, talk: quickChat.corvaleMahjong }).flatMap(([stem, wordings]) =>
      wordings.map((text, i) => [`${stem}_${i}`, text]),
    ),
  ),
);
