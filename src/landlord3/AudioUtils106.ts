/** The table's sounds. The scene binds its instance once; everybody else calls the static operations. */
import { get_effects_volume, get_music_volume } from '../base/global/preferences.ts';
import { Component, find, sound } from '../engine/index.ts';
import type { Noise } from '../Public/cards/noises.ts';
import { Audio_Type, CARD_TYPE, Opt_Type, WEIGHT } from './logic/GameDefine106.ts';

/** The clip of each play that is called by its type alone. */
const PLAY_CLIPS: Partial<Record<number, string>> = {
  [CARD_TYPE.CT_THREE]: 'ac_1_3',
  [CARD_TYPE.CT_ONE_LINE]: 'ac_1_4',
  [CARD_TYPE.CT_DOUBLE_LINE]: 'ac_1_5',
  [CARD_TYPE.CT_THREE_TAKE_ONE]: 'ac_1_6',
  [CARD_TYPE.CT_THREE_LINE]: 'ac_1_8',
  [CARD_TYPE.CT_THREE_LINE_TAKE_ONE]: 'ac_1_8',
  [CARD_TYPE.CT_FOUR_TAKE_TWO]: 'ac_1_9',
  [CARD_TYPE.CT_BOMB_CARD]: 'ac_1_10',
  [CARD_TYPE.CT_MISSILE_CARD]: 'ac_1_11',
};
/** Singles and pairs are called by their rank, up to this one. */
const HIGHEST_RANK: Partial<Record<number, number>> = {
  [CARD_TYPE.CT_SINGLE]: WEIGHT._RJOKER,
  [CARD_TYPE.CT_DOUBLE]: WEIGHT._2,
};

const STEMS: Partial<Record<Audio_Type, (sub: number, rank: number) => string | undefined>> = {
  [Audio_Type.Audio_Card]: (type, rank) =>
    rank >= WEIGHT._3 && rank <= (HIGHEST_RANK[type] ?? 0) ? `ac_1_${type}_${rank}` : PLAY_CLIPS[type],
  [Audio_Type.Audio_Pass]: () => 'ac_2_0',
  [Audio_Type.Opt_Card]: (bid) => (bid in Opt_Type ? `ac_3_${bid + 1}` : undefined),
};

export class AudioUtils extends Component {
  static override id = 'AudioUtils';
  static audioUtils: AudioUtils | undefined;
  static music_volume = 0;
  static bg_audio_id: number | undefined;

  bgm!: string;
  btnClick!: string;
  win!: string;
  lose!: string;
  /** By the number of the quick-chat phrase. */
  talk_man: string[] = [];
  talk_woman: string[] = [];
  /** The folders of the spoken clips and of the noises. */
  voices!: string;
  noises!: string;

  static init() {
    const bound = find('Canvas/游戏音效')?.need(AudioUtils);
    AudioUtils.audioUtils = bound;
    if (bound) for (const folder of [bound.noises, bound.voices]) sound.preload(folder);
  }

  static freeAudios() {
    AudioUtils.audioUtils = undefined;
  }

  /** Speaks a play, a pass or a bid. `rank` is the weight of a play's key card. */
  static playEffect(type: Audio_Type, sub: number, gender: number, rank = 0) {
    const stem = STEMS[type]?.(sub, rank);
    if (stem && get_effects_volume()) play(({ voices }) => `${voices}/${stem}_${gender === 1 ? 1 : 0}`);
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

  static playNoise(noise: Noise) {
    play(({ noises }) => `${noises}/${noise}`);
  }

  static playMusic() {
    const bound = AudioUtils.audioUtils;
    AudioUtils.music_volume = get_music_volume();
    if (bound) AudioUtils.bg_audio_id = sound.play(bound.bgm, true, AudioUtils.music_volume);
  }

  /** Starts the music anew at the present volume, unless that is 0. */
  static playBgMusic() {
    AudioUtils.stopBgMusic();
    AudioUtils.music_volume = get_music_volume();
    if (AudioUtils.music_volume) AudioUtils.playMusic();
  }

  static stopBgMusic() {
    if (AudioUtils.bg_audio_id !== undefined) sound.stop(AudioUtils.bg_audio_id);
    AudioUtils.bg_audio_id = undefined;
  }
}

function play(choose: (clips: AudioUtils) => string | undefined) {
  const clip = AudioUtils.audioUtils && choose(AudioUtils.audioUtils);
  if (clip) sound.play(clip, false, get_effects_volume());
}
