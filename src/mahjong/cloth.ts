/** The player's own tablecloth, on the table and in the shared picture. */
import { DRESS_TYPE, getSelfUseingDress, getUsedDressByType } from '../base/global/ownUser.ts';
import * as Words from '../base/vocabulary/index.ts';
import { readySheets, type Sprite } from '../engine/index.ts';

export const CLOTHS: Partial<Record<number, string>> = {
  [Words.TABLECLOTH_MONTH]: Words.GAME_205_TABLECLOTH_MONTH_PATH,
  [Words.TABLECLOTH_YEAR]: Words.GAME_205_TABLECLOTH_YEAR_PATH,
  [Words.TABLECLOTH_LONG]: Words.GAME_205_TABLECLOTH_LONG_PATH,
  [Words.TABLECLOTH_2025]: Words.GAME_205_TABLECLOTH_2025_PATH,
  [Words.TABLECLOTH_ML_KING]: Words.GAME_205_TABLECLOTH_ML_KING_PATH,
  [Words.TABLECLOTH_CAISHEN]: Words.GAME_205_TABLECLOTH_CAISHEN_PATH,
  [Words.TABLECLOTH_MOON]: Words.GAME_205_TABLECLOTH_MOON_PATH,
  [Words.TABLECLOTH_YEAR_5]: Words.GAME_205_TABLECLOTH_YEAR_5_PATH,
};

const wornCloth = () => CLOTHS[getUsedDressByType(DRESS_TYPE.cloth, getSelfUseingDress())];

/** Each cloth has a sheet of its own. The felt stays until that has come, and for good if it does not. */
export async function wearCloth(table: Sprite) {
  const picture = wornCloth();
  if (!picture) return;
  const show = () => picture === wornCloth() && table.load(picture);
  await readySheets([`cloth-${picture.split('_').at(-1)}`]).then(show, console.warn);
}
