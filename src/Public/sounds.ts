/** Sounds at the player's two volumes. */
import { get_effects_volume, get_music_volume } from '../base/global/preferences.ts';
import { sound } from '../engine/index.ts';

/** Says whether it can be heard. */
export function playEffect(clip: string) {
  const volume = get_effects_volume();
  if (volume) sound.play(clip, false, volume);
  return volume > 0;
}

export class Tune {
  private bg_audio_id: number | undefined;

  constructor(private readonly pickTrack: () => string) {}

  /** Begins once the music's volume is above 0. From then on silence only pauses it. */
  setBgVolume() {
    const volume = get_music_volume();
    if (volume) this.bg_audio_id ??= sound.play(this.pickTrack(), true, volume);
    if (this.bg_audio_id === undefined) return;
    if (volume) sound.resume(this.bg_audio_id);
    else sound.pause(this.bg_audio_id);
    sound.setVolume(this.bg_audio_id, volume);
  }

  /** From its beginning at the present volume, unless that is 0. */
  restart() {
    this.stop();
    this.setBgVolume();
  }

  stop() {
    if (this.bg_audio_id !== undefined) sound.stop(this.bg_audio_id);
    this.bg_audio_id = undefined;
  }

  /** Ends every other sound too. */
  stopAll() {
    sound.stopAll();
    this.bg_audio_id = undefined;
  }
}
