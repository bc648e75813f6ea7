/** The table's sounds. The scene binds its instance once; everybody else calls the static operations. */
import { quickChat } from '../base/vocabulary/quickChat.ts';
import { Component, find, sound } from '../engine/index.ts';
import { NOISES } from '../Public/cards/noises.ts';
import { phraseFolder, playEffect, Tune } from '../Public/sounds.ts';
import { Audio_Type, CARD_TYPE, WEIGHT } from './logic/vocabulary.ts';

/** The folder of what is said alike in both games. */
const VOICES = 'sound/landlord';

/** The names of spoken clips without their voice, by type and sub type. */
type Calls = Partial<Record<Audio_Type, Partial<Record<number, string>>>>;

const COMMON_CALLS: Calls = {
  [Audio_Type.Audio_Card]: {
    [CARD_TYPE.CT_THREE]: 'ac_1_3',
    [CARD_TYPE.CT_ONE_LINE]: 'ac_1_4',
    [CARD_TYPE.CT_DOUBLE_LINE]: 'ac_1_5',
    [CARD_TYPE.CT_THREE_TAKE_ONE]: 'ac_1_6',
    [CARD_TYPE.CT_THREE_LINE]: 'ac_1_8',
    [CARD_TYPE.CT_THREE_LINE_TAKE_ONE]: 'ac_1_8',
    [CARD_TYPE.CT_FOUR_TAKE_TWO]: 'ac_1_9',
    [CARD_TYPE.CT_BOMB_CARD]: 'ac_1_10',
    [CARD_TYPE.CT_MISSILE_CARD]: 'ac_1_11',
  },
  [Audio_Type.Audio_Pass]: ['ac_2_0'],
};
/** Singles and pairs are called by their rank, up to this one. */
const HIGHEST_RANK: Partial<Record<number, number>> = {
  [CARD_TYPE.CT_SINGLE]: WEIGHT._RJOKER,
  [CARD_TYPE.CT_DOUBLE]: WEIGHT._2,
};

/** What one game says in its own way, and the folder of those clips. */
export interface OwnVoices {
  folder: string;
  calls: Calls;
}

function stemOf({ folder, calls }: OwnVoices, type: Audio_Type, sub: number, rank: number) {
  const isByRank = type === Audio_Type.Audio_Card && rank >= WEIGHT._3 && rank <= (HIGHEST_RANK[sub] ?? 0);
  if (isByRank) return `${VOICES}/ac_1_${sub}_${rank}`;
  const own = calls[type]?.[sub];
  if (own) return `${folder}/${own}`;
  const common = COMMON_CALLS[type]?.[sub];
  return common && `${VOICES}/${common}`;
}

const phrases = (voice: number) => quickChat.cardTable.map((_, i) => `${phraseFolder(VOICES)}/talk_${i}_${voice}`);

export class AudioUtils extends Component {
  static override id = 'AudioUtils';
  static audioUtils: AudioUtils | undefined;
  private static readonly tune = new Tune(() => 'sound/Music/bgm');

  btnClick = 'sound/Effect/button';
  win = 'sound/Table/win';
  lose = 'sound/Table/lose';
  /** By the number of the quick-chat phrase. */
  talk_man = phrases(1);
  talk_woman = phrases(0);
  voices!: OwnVoices;

  static init() {
    const bound = find('Canvas/游戏音效')?.need(AudioUtils);
    AudioUtils.audioUtils = bound;
    if (bound) for (const folder of [NOISES, VOICES, bound.voices.folder, phraseFolder(VOICES)]) sound.preload(folder);
  }

  static freeAudios() {
    AudioUtils.audioUtils = undefined;
  }

  /** Speaks a play, a pass or a bid. `rank` is the weight of a play's key card. */
  static playEffect(type: Audio_Type, sub: number, gender: number, rank = 0) {
    play(({ voices }) => {
      const stem = stemOf(voices, type, sub, rank);
      return stem && `${stem}_${gender === 1 ? 1 : 0}`;
    });
  }

  static PlayTalkEffect(gender: number, index: number) {
    play((clips) => (gender === 0 ? clips.talk_woman : clips.talk_man)[index]);
  }

  static playBtnClick() {
    play(({ btnClick }) => btnClick);
  }

  static playWinOrLose(won: boolean) {
    play(({ win, lose }) => (won ? win : lose));
  }

  static playBgMusic() {
    AudioUtils.tune.setBgVolume();
  }

  static stopBgMusic() {
    AudioUtils.tune.stop();
  }
}

function play(choose: (clips: AudioUtils) => string | undefined) {
  const clip = AudioUtils.audioUtils && choose(AudioUtils.audioUtils);
  if (clip) playEffect(clip);
}
