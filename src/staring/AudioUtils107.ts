/** The table's sounds. It has no music. */

import { quickChat } from '../base/vocabulary/quickChat.ts';
import { randomInt, sound } from '../engine/index.ts';
import { NOISES, playNoise } from '../Public/cards/noises.ts';
import { playEffect } from '../Public/sounds.ts';
import { enCardPoint, enCardType } from './logic/CardDefine107.ts';
import { isBomb } from './logic/plays.ts';

const VOICES = 'sound/staring';
const PASSES = 3;

const CALLED_BY_FACE: Partial<Record<enCardType, string>> = {
  [enCardType.CT_DAN]: 'single',
  [enCardType.CT_DUI]: 'pair',
};
const CALLED_BY_TYPE: Partial<Record<enCardType, string>> = {
  [enCardType.CT_SHUN]: 'sequence',
  [enCardType.CT_SHUANGSHUN]: 'pairs',
  [enCardType.CT_SPRING]: 'spring',
};

/**
 * Singles and pairs are called by face, and a face outside CP_A to CP_K gives no call at all, with
 * no fallback to the type. For the rest, bombs are tested first and share one call; a type without
 * an entry stays silent.
 */
function callOf(type: enCardType, face: number) {
  const stem = CALLED_BY_FACE[type];
  if (stem) return face >= enCardPoint.CP_A && face <= enCardPoint.CP_K ? `${stem}_${face}` : undefined;
  return isBomb(type) ? 'bomb' : CALLED_BY_TYPE[type];
}

function speak(gender: number, stem: string | undefined) {
  // Only 0 picks the first voice and every other gender the second: a bomb with gender 2 plays
  // sound/staring/bomb_1.
  if (stem) playEffect(`${VOICES}/${stem}_${gender === 0 ? 0 : 1}`);
}

export const AudioUtils = {
  init() {
    for (const folder of [NOISES, VOICES]) sound.preload(folder);
  },

  /** Speaks a play, by the face of its deciding card, or a pass. */
  playEffect(gender: number, type: enCardType, face = 0, isPass = false) {
    // A pass is decided first, so type and face do not matter then.
    speak(gender, isPass ? `pass_${randomInt(PASSES)}` : callOf(type, face));
  },

  PlayTalkEffect(gender: number, index: number) {
    // An index without a phrase in the staring list is dropped silently.
    if (quickChat.staring[index]) speak(gender, `talk_${index}`);
  },

  playWinOrLose: (won: boolean) => playNoise(won ? 'win' : 'lose'),
  playDaoJIshi: () => playNoise('tick'),
  playBtnClick: () => playEffect('sound/Effect/button'),
};
