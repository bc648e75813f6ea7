/** The sounds of the fish table, at the player's two volumes. */
import { Component, randomInt, sound } from '../engine/index.ts';
import { playEffect, Tune } from '../Public/sounds.ts';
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
/**
 * Seconds from the call of playBgMusic to the tune.
 */
const TRACK_DELAY = 0.1;
const WARNING_SECONDS = 4;

/** The table's own, which keeps the time of what sounds. */
let audioUtils: FishAudioUtils | undefined;

/**
 * These two lower the flags that playUnlessHushed looks at. The flags live in GameData, but the
 * timers run on the component.
 */
const setDieEffectFlagFalse = () => (GameData.dieEffectPlaying = false);
const setWarmEffectFlagFalse = () => (GameData.warmEffectPlaying = false);

export class FishAudioUtils extends Component {
  private readonly tune = new Tune(() => `sound/Sea/bgm${1 + randomInt(TRACKS)}`);

  static playMusic(name: Effect) {
    playEffect(EFFECTS[name]);
  }

  /** For what comes many times a second: it keeps quiet under a cry and under the warning. */
  static playUnlessHushed(name: Effect) {
    if (!GameData.dieEffectPlaying && !GameData.warmEffectPlaying) playEffect(EFFECTS[name]);
  }

  static playDieMusic() {
    const number = 1 + randomInt(CRY_COUNT);
    // Raised at once, so that sounds later in the same frame are already hushed.
    GameData.dieEffectPlaying = true;
    // A cry that did not play passes undefined instead of its number, so the hush does not go by
    // the length of a sound nobody hears.
    audioUtils?.scheduleOnce(
      setDieEffectFlagFalse,
      crySeconds(playEffect(`sound/Fish/die${number}`) ? number : undefined),
    );
  }

  static playWarning() {
    playEffect(EFFECTS.warming);
    GameData.warmEffectPlaying = true;
    audioUtils?.scheduleOnce(setWarmEffectFlagFalse, WARNING_SECONDS);
  }

  override start() {
    // From here on the static methods can time their hushes with this component.
    audioUtils = this;
    sound.preload('sound/Fish');
    this.playBgMusic();
  }

  override onDestroy() {
    this.stopAll();
    // Cleared only if it is still this one, for another may have started in the meantime and taken
    // the place.
    if (audioUtils === this) audioUtils = undefined;
  }

  playBgMusic() {
    // setBgVolume is also what gets the tune going, as nothing else is called for it here.
    this.scheduleOnce(this.setBgVolume, TRACK_DELAY);
  }

  setBgVolume() {
    this.tune.setBgVolume();
  }

  stopAll() {
    this.tune.stopAll();
    // Also drops a start that playBgMusic has scheduled but that has not yet come.
    this.unscheduleAll();
  }
}
