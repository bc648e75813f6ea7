/** What the fish table knows. It outlives the scene; the server's configuration stays until a new one comes. */
import { FishType, INVALID_BYTECHAIR, type Size } from './GameDefine311.ts';
import type { CMD_S_GameConfig, CMD_S_GameConfig_2 } from './GameMessage311.ts';
import { SPECIES } from './species.ts';

const USUAL_FIRE_INTERVAL = 0.25;
const BLOOD_SHARK_RADIUS = 80;

export class GameData {
  // By type, less one
  static allFishCollideRadius: number[] = [];
  static allFishSize: Size[] = SPECIES.map(({ width, height }) => ({ width, height }));
  /** Seconds for a whole path. */
  static fishMoveTime: number[] = [];

  // By level, less one
  static bulletScore: number[] = [];
  /** Of an aimed bullet, in units a second. */
  static bulletSpeed: number[] = [];

  static bulletRadius = 40;
  /** Seconds between held, automatic or locked shots. */
  static autoFireInterval = USUAL_FIRE_INTERVAL;
  /** Milliseconds between tapped shots. */
  static bulletIntervalTime = 100;
  static aimKeepTime = 30;
  /** Added to the run time of a fish that is announced in mid-swim. */
  static addSecond = 0;
  static bossMove1TimePer = 0;
  static bossStayTimePer = 0;
  static bossMove2TimePer = 0;
  /** Gold to a point. */
  static basePoint = 0;
  static stageNeedFish = 0;

  // By chair
  static playerGold: number[] = [];
  static playerBulletLevel: number[] = [];

  /** A watcher has none. */
  static selfSeatId = INVALID_BYTECHAIR;
  static selfBulletCnt = 0;
  static isAutoFire = false;
  static isOpenAim = false;
  /** The open lock has lost its fish. */
  static isPauseAim = false;
  static bulletLaunchLastTime = 0;
  /** While a cry or the warning sounds, shots, nets and coins are silent. */
  static dieEffectPlaying = false;
  static warmEffectPlaying = false;

  static init() {
    GameData.allFishCollideRadius = SPECIES.map(({ girth }, i) =>
      i + 1 === FishType.FT_BLOOD_SHARK ? BLOOD_SHARK_RADIUS : (GameData.bulletRadius + girth) / 2,
    );
    GameData.isAutoFire = false;
    // The next room may have another.
    GameData.basePoint = 0;
    GameData.reset();
  }

  /** Automatic fire goes on at the next seat, unless the player has asked for another table. */
  static reset() {
    GameData.isOpenAim = GameData.isPauseAim = false;
    GameData.dieEffectPlaying = GameData.warmEffectPlaying = false;
    GameData.selfBulletCnt = GameData.bulletLaunchLastTime = 0;
    GameData.selfSeatId = INVALID_BYTECHAIR;
  }

  static configure(config: CMD_S_GameConfig) {
    Object.assign(GameData.fishMoveTime, config.nFishMoveTime);
    GameData.bulletScore = config.nBulletScore;
    GameData.bulletSpeed = config.nBulletSpeed;
    GameData.addSecond = config.nAddSecond;
    GameData.autoFireInterval = config.nAutoFireTimes > 0 ? 1 / config.nAutoFireTimes : USUAL_FIRE_INTERVAL;
    GameData.bossMove1TimePer = config.nMove1TimePer;
    GameData.bossStayTimePer = config.nStayTimePer;
    GameData.bossMove2TimePer = config.nMove2TimePer;
  }

  static configure2(config: CMD_S_GameConfig_2) {
    GameData.aimKeepTime = config.nAimKeepTime;
    GameData.fishMoveTime[FishType.FT_GIFT_JINLI - 1] = config.nFlag0;
    GameData.bulletIntervalTime = config.nFlag1;
  }

  /** The gold is held against the bare score, without the base point. */
  static affordsShot() {
    const { selfSeatId, playerGold, playerBulletLevel, bulletScore } = GameData;
    return playerGold[selfSeatId] >= bulletScore[playerBulletLevel[selfSeatId] - 1];
  }
}
