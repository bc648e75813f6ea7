/** The sounds of the mahjong table. Nothing plays while no table is there, or the effects are turned off. */

import { quickChat } from '../base/vocabulary/quickChat.ts';
import { randomInt, sound } from '../engine/index.ts';
import { phraseFolder, playEffect } from '../Public/sounds.ts';
import { CALLS } from './calls.ts';
import { PlayerAction } from './common/GameData.ts';
import { EndTYPE } from './common/GameMessage.ts';
import { enumMahType } from './MJDef.ts';

const VOICES = 'sound/mahjong';

/**
 * The keys are the Noise type, so a new sound needs only an entry here to be accepted by
 * playMusic.
 */
const NOISES = {
  btn: 'sound/Effect/button',
  timer: 'sound/Table/tick',
  select: 'sound/Table/select',
  Winner: 'sound/Table/win',
  Lost: 'sound/Table/lose',
  clack: 'sound/Tiles/clack',
  shaizi: 'sound/Tiles/shaizi',
  windy_rainy: 'sound/Tiles/windy_rainy',
  special_win: 'sound/Tiles/special_win',
  win_normal: 'sound/Tiles/win_normal',
  win_self: 'sound/Tiles/win_self',
  triplet: 'sound/Tiles/triplet',
};
export type Noise = keyof typeof NOISES;

const SUIT_WORDS: Partial<Record<number, string>> = {
  [enumMahType.MT_TONG]: 'tong',
  [enumMahType.MT_WAN]: 'wan',
  [enumMahType.MT_SUO]: 'tiao',
};

/** A stem, and which of its wordings; without one, any. */
const ACTION_CALLS: Partial<Record<number, [stem: string, wording?: number]>> = {
  [PlayerAction.AT_PENG]: ['peng'],
  [PlayerAction.AT_AKONG]: ['gang', 0],
  [PlayerAction.AT_BKONG]: ['gang', 1],
  [PlayerAction.AT_MKONG]: ['gang', 2],
  [PlayerAction.AT_TING]: ['cg'],
  [PlayerAction.AT_MTING]: ['tw'],
};

/**
 * Set by init and cleared by freeAudios. All sounds of this module pass through play, which drops
 * them while this is false.
 */
let isBound = false;

function play(clip: string) {
  if (isBound) playEffect(clip);
}

function speak(sex: number, stem: string, wording?: number) {
  // A stem that CALLS lacks stays silent. The clip name is stem, wording and sex: sex 1, 'gang'
  // and 2 give "sound/mahjong/gang_2_1". A wording of 0 is kept, and only a missing one is drawn
  // from the length of the list.
  if (stem in CALLS) play(`${VOICES}/${stem}_${wording ?? randomInt(CALLS[stem].length)}_${sex === 1 ? 1 : 0}`);
}

export const AudioUtils = {
  init() {
    isBound = true;
    for (const folder of ['sound/Tiles', 'sound/Table', VOICES, phraseFolder(VOICES)]) sound.preload(folder);
  },

  freeAudios() {
    isBound = false;
  },

  playMusic: (name: Noise) => play(NOISES[name]),

  // Value and suit word make the stem, so 3 of MT_SUO asks for "3tiao".
  playMahEffect: (sex: number, value: number, suit: number) => speak(sex, `${value}${SUIT_WORDS[suit]}`),

  PlayActionEffect(sex: number, action: number) {
    const call = ACTION_CALLS[action];
    // An entry without a wording, such as 'peng', leaves it undefined, and speak then picks one at
    // random. Actions without an entry say nothing.
    if (call) speak(sex, ...call);
  },

  /** Of the two calls for a win on a discard, the plain one comes twice as often. */
  PlayHuEffect(sex: number, kind: number) {
    // A draw of 0 out of 0, 1 and 2 takes wording 1; the other two take wording 0.
    if (kind === EndTYPE.FANGPAO) speak(sex, 'hu', randomInt(3) ? 0 : 1);
    if (kind === EndTYPE.ZIMO) speak(sex, 'zimo');
  },

  PlayTalkEffect(sex: number, phrase: number) {
    // A phrase number without a text in the mahjong list plays nothing.
    if (quickChat.corvaleMahjong[phrase]) play(`${phraseFolder(VOICES)}/talk_${phrase}_${sex === 0 ? 0 : 1}`);
  },
};
