/** The sounds of the fish table, at the player's two volumes. */
import { get_effects_volume, get_music_volume } from '../base/global/preferences.ts';
import { Component, randomInt, sound } from '../engine/index.ts';
import { CRY_COUNT, crySeconds } from './logic/cries.ts';
import { GameData } from './logic/GameData311.ts';

const EFFECTS = {
  btn: 'sound/Fish/btnClick',
  dropCoins: 'sound/Fish/dropCoins',
  fireNormal: 'sound/Fish/fireNormal',
  fireSuper: 'sound/Fish/fireSuper',
  lampBegin: 'sound/Fish/lampBegin',
  net: 'sound/Fish/net',
  warming: 'sound/Fish/warming',
};
type Effect = keyof typeof EFFECTS;

const TRACKS = 4;
const TRACK_DELAY = 0.1;
const WARNING_SECONDS = 4;

/** The table's own, which keeps the time of what sounds. */
let audioUtils: FishAudioUtils | undefined;

function play(clip: string) {
  const volume = get_effects_volume();
  if (volume) sound.play(clip, false, volume);
  return volume > 0;
}

const setDieEffectFlagFalse = () => (GameData.dieEffectPlaying = false);
const setWarmEffectFlagFalse = () => (GameData.warmEffectPlaying = false);

export class FishAudioUtils extends Component {
  private bg_audio_id: number | undefined;

  static playMusic(name: Effect) {
    play(EFFECTS[name]);
  }

  /** For what comes many times a second: it keeps quiet under a cry and under the warning. */
  static playUnlessHushed(name: Effect) {
    if (!GameData.dieEffectPlaying && !GameData.warmEffectPlaying) play(EFFECTS[name]);
  }

  static playDieMusic() {
    const number = 1 + randomInt(CRY_COUNT);
    GameData.dieEffectPlaying = true;
    audioUtils?.scheduleOnce(setDieEffectFlagFalse, crySeconds(play(`sound/Fish/die${number}`) ? number : undefined));
  }

  static playWarning() {
    play(EFFECTS.warming);
    GameData.warmEffectPlaying = true;
    audioUtils?.scheduleOnce(setWarmEffectFlagFalse, WARNING_SECONDS);
  }

  override start() {
    audioUtils = this;
    sound.preload('sound/Fish');
    this.playBgMusic();
  }

  override onDestroy() {
    this.stopAll();
    if (audioUtils === this) audioUtils = undefined;
  }

  playBgMusic() {
    this.scheduleOnce(this.setBgVolume, TRACK_DELAY);
  }

  /** Silence only pauses the track. */
  setBgVolume() {
    const volume = get_music_volume();
    if (volume) this.bg_audio_id ??= sound.play(`sound/Sea/bgm${1 + randomInt(TRACKS)}`, true, volume);
    if (this.bg_audio_id === undefined) return;
    if (volume) sound.resume(this.bg_audio_id);
    else sound.pause(this.bg_audio_id);
    sound.setVolume(this.bg_audio_id, volume);
  }

  stopAll() {
    sound.stopAll();
    this.unscheduleAll();
    this.bg_audio_id = undefined;
  }
}
