/** The house's figures: what a shot costs, how long a fish swims, and what a hit pays. */
import { FishType, hasHealth } from '../../../src/fishing/logic/GameDefine311.ts';
import { CMD_S_GameConfig, CMD_S_GameConfig_2 } from '../../../src/fishing/logic/GameMessage311.ts';
import { FISH_MULTIPLES } from '../../../src/fishing/logic/handbook.ts';

const { FT_BLOOD_SHARK, FT_BOSS_JINCHAN, FT_GIFT_JINLI } = FishType;

/** By level, in the room's base. */
const SHOT_COSTS = [1, 2, 3, 5, 8, 10];
export const SHOTS_A_SECOND = 4;
export const AIMED_SPEED = 1200;
export const BOSS = { multiple: 100, rise: 20, seconds: 40, shares: [30, 40, 30] };
const KOI = { seconds: 16, hits: 30 };
/** Those with a health bar pay a multiple for each hit that they take, a part of it on the way. */
const ARMOUR = { hits: 50, cracksAt: 15 };

export const costOf = (level: number, base: number) => SHOT_COSTS[level - 1] * base;
export const bossMultiple = (stage: number) => BOSS.multiple + BOSS.rise * (stage - 1);
export const healthAfter = (hits: number) => 100 * (1 - hits / ARMOUR.hits);

/** From 12 s for the smallest to 30 s for the largest. */
export function crossingSeconds(type: number) {
  if (type === FT_BOSS_JINCHAN) return BOSS.seconds;
  return type === FT_GIFT_JINLI ? KOI.seconds : 12 + Math.round((18 * (type - 1)) / (FT_BLOOD_SHARK - 1));
}

/** What the `hits`-th hit on a fish brings, if anything. `roll` is from 0 to 1. */
export function outcomeOf(type: number, hits: number, stage: number, roll: number) {
  if (hasHealth(type)) {
    if (hits === ARMOUR.cracksAt) return { multiple: ARMOUR.cracksAt, dies: false };
    return hits === ARMOUR.hits ? { multiple: ARMOUR.hits - ARMOUR.cracksAt, dies: true } : undefined;
  }
  if (type === FT_GIFT_JINLI) return roll * KOI.hits < 1 ? { multiple: 0, dies: true } : undefined;
  const multiple = type === FT_BOSS_JINCHAN ? bossMultiple(stage) : FISH_MULTIPLES[type - 1];
  return roll * multiple < 1 ? { multiple, dies: true } : undefined;
}

export const configOf = (base: number) =>
  new CMD_S_GameConfig({
    nFishMoveTime: Array.from({ length: FT_BOSS_JINCHAN }, (_, i) => crossingSeconds(i + 1)),
    nBulletSpeed: SHOT_COSTS.map(() => AIMED_SPEED),
    nBulletScore: SHOT_COSTS.map((cost) => cost * base),
    nFishMul: FISH_MULTIPLES,
    nBossStartMul: BOSS.multiple,
    nBossAddMul: BOSS.rise,
    nAutoFireTimes: SHOTS_A_SECOND,
    // Run times are cut to whole seconds.
    nAddSecond: 0.5,
    nShowBar: 1,
    nMove1TimePer: BOSS.shares[0],
    nStayTimePer: BOSS.shares[1],
    nMove2TimePer: BOSS.shares[2],
  });

export const SECOND_CONFIG = new CMD_S_GameConfig_2({ nAimKeepTime: 30, nFlag0: KOI.seconds, nFlag1: 150 });
