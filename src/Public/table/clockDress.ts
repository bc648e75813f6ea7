/** The skin of a turn clock. */

import { DRESS_TYPE, getUsedDressByType } from '../../base/global/ownUser.ts';
import { g_the_face_manager } from '../../base/pictures/class_face_manager.ts';
import * as Words from '../../base/vocabulary/index.ts';
import { type Node, Sprite } from '../../engine/index.ts';

/**
 * Each dress number has a scale for the clock node and a picture. The record is Partial, so a
 * number without a row reads as undefined and the lookup needs a fallback.
 */
const SKINS: Partial<Record<number, readonly [scale: number, picture: string]>> = {
  [Words.CLOCK_MOREN]: [0.75, Words.CLOCK_MOREN_PATH],
  [Words.CLOCK_MONTH]: [0.9, Words.CLOCK_MONTH_PATH],
  [Words.CLOCK_YEAR]: [0.8, Words.CLOCK_YEAR_PATH],
  [Words.CLOCK_LONG]: [0.8, Words.CLOCK_LONG_PATH],
  [Words.CLOCK_2025]: [0.8, Words.CLOCK_2025_PATH],
  [Words.CLOCK_ML_KING]: [0.85, Words.CLOCK_ML_KING_PATH],
  [Words.CLOCK_CAISHEN]: [0.85, Words.CLOCK_CAISHEN_PATH],
  [Words.CLOCK_MOON]: [0.8, Words.CLOCK_MOON_PATH],
  [Words.CLOCK_YEAR_5]: [0.8, Words.CLOCK_YEAR_5_PATH],
};

/** `worn` is all that the clock's owner wears. */
export function dressClock(clock: Node, worn: string) {
  // A falsy lookup result takes the CLOCK_MOREN row. A number without a row falls to [1], so the
  // clock goes to scale 1 and keeps its present picture.
  const [scale, picture] = SKINS[getUsedDressByType(DRESS_TYPE.clock, worn) || Words.CLOCK_MOREN] ?? [1];
  clock.scale = scale;
  if (picture) g_the_face_manager.getGameLocalImg(clock.need(Sprite), picture);
}
