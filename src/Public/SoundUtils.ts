/** Keeps the two volumes in the key-value storage, apart from the user's settings. Nothing in the client runs it. */
import { NotificationCenter } from '../base/events/NotificationCenter.ts';
import { MSG_EFFECT_VOLUME_UPDATE, MSG_MUSIC_VOLUME_UPDATE } from '../base/vocabulary/index.ts';
import { sound } from '../engine/sound.ts';
import { platform } from '../platform/index.ts';

function stored(key: string) {
  const volume = Number.parseFloat(platform.storage.get(key) ?? '');
  return Number.isNaN(volume) ? 1 : volume;
}

export class SoundUtils {
  static music: number | null = null;
  static musicPath: string | null = null;
  static music_volume: number | null = null;
  static effect_volume: number | null = null;

  static getMusicVolume() {
    SoundUtils.music_volume = stored('music_volume');
    return SoundUtils.music_volume;
  }

  static getEffectVolume() {
    SoundUtils.effect_volume = stored('effect_volume');
    return SoundUtils.effect_volume;
  }

  static setMusic(volume: number) {
    if (volume === SoundUtils.getMusicVolume()) return;
    SoundUtils.music_volume = volume;
    platform.storage.set('music_volume', `${volume}`);
    if (volume === 1) SoundUtils.playMusic(SoundUtils.musicPath);
    else SoundUtils.stopMusic();
    NotificationCenter.postNotification(MSG_MUSIC_VOLUME_UPDATE);
  }

  static setEffect(volume: number) {
    SoundUtils.effect_volume = volume;
    platform.storage.set('effect_volume', `${volume}`);
    NotificationCenter.postNotification(MSG_EFFECT_VOLUME_UPDATE);
  }

  /** Only remembers the path: each scene's own player starts its music. */
  static playMusic(path: string | null) {
    SoundUtils.music_volume ??= SoundUtils.getMusicVolume();
    SoundUtils.musicPath = path;
  }

  static stopMusic() {
    if (SoundUtils.music !== null) sound.stop(SoundUtils.music);
    SoundUtils.music = null;
  }

  /** Only makes sure that the volume has been read. */
  static playEffect() {
    SoundUtils.effect_volume ??= SoundUtils.getEffectVolume();
  }
}
