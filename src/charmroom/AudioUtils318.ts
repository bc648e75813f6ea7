/** The charm room's sounds and its tune. */

import { get_music_volume } from '../base/global/preferences.ts';
import { sound } from '../engine/index.ts';
import { playEffect } from '../Public/sounds.ts';

const CLIPS = {
  btn: 'sound/Effect/button',
  slide_open: 'sound/Effect/slide_open',
  slide_close: 'sound/Effect/slide_close',
};

export class AudioUtils318 {
  static bg_audio_id: number | undefined;

  static init() {
    sound.preload('sound/Effect');
  }

  static playMusic(name: keyof typeof CLIPS) {
    playEffect(CLIPS[name]);
  }

  /** Starts the tune anew at the present volume, unless that is 0. */
  static playBgMusic() {
    AudioUtils318.stopBgMusic();
    if (get_music_volume()) AudioUtils318.bg_audio_id = sound.play('sound/Gala/tune', true, get_music_volume());
  }

  static stopBgMusic() {
    if (AudioUtils318.bg_audio_id !== undefined) sound.stop(AudioUtils318.bg_audio_id);
    AudioUtils318.bg_audio_id = undefined;
  }
}

/** A handler that plays the button's sound first. */
export const clicking =
  <Given extends unknown[]>(act: (...given: Given) => unknown) =>
  (...given: Given) => {
    AudioUtils318.playMusic('btn');
    act(...given);
  };
