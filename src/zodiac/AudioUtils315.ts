/** The zodiac table's sounds and its tune. */
import { get_effects_volume, get_music_volume } from '../base/global/preferences.ts';
import { sound } from '../engine/index.ts';

const BANK = 'sound/Zodiac';

let music: number | undefined;

export const AudioUtils = {
  init: () => sound.preload(BANK),

  playMusic(name: 'btn' | 'coin' | `fire${number}`) {
    const volume = get_effects_volume();
    if (volume) sound.play(`${BANK}/${name}`, false, volume);
  },

  /** From its start, unless the volume is 0. */
  playBgMusic() {
    if (music !== undefined) sound.stop(music);
    const volume = get_music_volume();
    music = volume ? sound.play(`${BANK}/bgm`, true, volume) : undefined;
  },

  /** A volume of 0 only pauses the tune. */
  setBgVolume() {
    const volume = get_music_volume();
    if (music === undefined) return AudioUtils.playBgMusic();
    if (!volume) return sound.pause(music);
    sound.setVolume(music, volume);
    sound.resume(music);
  },

  stopAll() {
    sound.stopAll();
    music = undefined;
  },
};
