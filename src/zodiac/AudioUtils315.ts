/** The zodiac table's sounds and its tune. */
import { sound } from '../engine/index.ts';
import { playEffect, Tune } from '../Public/sounds.ts';

const BANK = 'sound/Zodiac';

const tune = new Tune(() => `${BANK}/bgm`);

export const AudioUtils = {
  init: () => sound.preload(BANK),
  playMusic: (name: 'btn' | 'coin' | `fire${number}`) => playEffect(`${BANK}/${name}`),
  /** Starts the tune, or has the one that plays follow the volume. */
  playBgMusic: () => tune.setBgVolume(),
  stopAll: () => tune.stopAll(),
};
