/** The charm room's sounds and its tune. */

import { sound } from '../engine/index.ts';
import { playEffect, Tune } from '../Public/sounds.ts';

/**
 * The keys are the names playMusic accepts, checked by the type. A clip kept outside sound/Effect
 * would not be in the folder that init preloads.
 */
const CLIPS = {
  btn: 'sound/Effect/button',
  slide_open: 'sound/Effect/slide_open',
  slide_close: 'sound/Effect/slide_close',
};

export class AudioUtils318 {
  private static readonly tune = new Tune(() => 'sound/Gala/tune');

  static init() {
    sound.preload('sound/Effect');
  }

  static playMusic(name: keyof typeof CLIPS) {
    playEffect(CLIPS[name]);
  }

  static playBgMusic() {
    AudioUtils318.tune.setBgVolume();
  }

  static stopBgMusic() {
    AudioUtils318.tune.stop();
  }
}
