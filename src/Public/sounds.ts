/** Sounds at the player's two volumes. */
import { g_config } from '../base/global/class_config.ts';
import { get_effects_volume, get_music_volume } from '../base/global/preferences.ts';
import { quickChat } from '../base/vocabulary/quickChat.ts';
import { sound } from '../engine/index.ts';
import { enteredKind } from './table/room.ts';

/** The phrases that an edition has in place of a game's usual ones, and the folders of their clips. */
const OWN_PHRASES = new Map<readonly string[] | null, string>([
  [quickChat.elmsbyMahjong, 'sound/elmsby'],
  [quickChat.drumlowLandlord, 'sound/drumlow'],
]);

/** Where the voices say the phrases of the room's game; `usual` holds the game's own. */
export const phraseFolder = (usual: string) => OWN_PHRASES.get(g_config.m_MapGameTalk.find(enteredKind())) ?? usual;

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
