/** A played gunner: bursts at one fish, a rest, now and then another level or the aim lock. */
import { FireLevel, FishType, MAX_START_LEFT_POINT } from '../../../src/fishing/logic/GameDefine311.ts';
import { bossPointOn, fishPathOf, pointOn } from '../../../src/fishing/logic/paths.ts';
import { cannonPlace, getVectorRadians, STEP_LENGTH, STEP_SECONDS } from '../../../src/fishing/logic/shots.ts';
import type { GameTable } from '../../room/game.ts';
import type { Gun } from './gun.ts';
import { AIMED_SPEED, BOSS, crossingSeconds, SHOTS_A_SECOND } from './odds.ts';
import type { Sea, Swimmer } from './sea.ts';

/** The screen that it imagines. */
const VIEW = { width: 1138, height: 640 };
/**
 * The shares are percentages of the 40 seconds, so the three phases last 12, 16 and 12 seconds.
 */
const [move1, stay, move2] = BOSS.shares.map((share) => (BOSS.seconds * share) / 100);

/**
 * The boss path takes its age in seconds, the others the part of the crossing that is done: 6
 * seconds into a crossing of 12 is 0.5.
 */
function placeOf(fish: Swimmer, now: number) {
  const path = fishPathOf(fish, VIEW, fish.nPointIndex[0] < MAX_START_LEFT_POINT);
  const age = now - fish.enteredAt;
  if (fish.fishType === FishType.FT_BOSS_JINCHAN)
    return bossPointOn(path, { move1, stay, move2, middleY: path.start.y }, age);
  return pointOn(path, age / crossingSeconds(fish.fishType));
}

/** Plays until the result is called. */
export function playBot(gun: Gun, table: GameTable, sea: Sea) {
  const { player } = gun;
  const { chair } = player;
  const from = cannonPlace(chair, VIEW);
  const whim = table.world.chanceOf('fishing');
  let burst: { fish: Swimmer; shots: number; isLocked: boolean } | undefined;

  // A burst holds on to its fish after that was caught or swam off, hence the look into
  // `swimmers`. The limits lie inside half the view, 569 by 320.
  function isInSight(fish: Swimmer) {
    const { x, y } = placeOf(fish, table.now());
    return sea.swimmers.has(fish.id) && Math.abs(x) < 460 && Math.abs(y) < 260;
  }

  // Gives undefined when nothing is in sight. The higher the gun's level, the likelier a change
  // goes down.
  function plan() {
    const seen = [...sea.swimmers.values()].filter(isInSight);
    const boss = whim() < 0.7 ? seen.find(({ fishType }) => fishType === FishType.FT_BOSS_JINCHAN) : undefined;
    const fish = boss ?? seen[Math.floor(whim() * seen.length)];
    if (whim() < 0.2) gun.changeLevel(whim() * FireLevel.FL_SIX > gun.level ? 1 : -1);
    const isLocked = fish?.fishType > FishType.FT_SHIZI_YU && whim() < 0.4;
    // A burst has 3 to 11 shots, or 3 to 22 with the lock.
    return fish && { fish, shots: 3 + Math.floor(whim() * (isLocked ? 20 : 9)), isLocked };
  }

  function shoot(fish: Swimmer, isLocked: boolean) {
    // The level is kept for the landing, since the gun may have changed by then and `hit` needs
    // the level that was paid.
    const { level } = gun;
    const { x, y } = placeOf(fish, table.now());
    const angle = getVectorRadians(from.x, from.y, x, y);
    if (isLocked) gun.aim(level, angle, fish.id);
    gun.fire(level, angle, isLocked);
    const flight = Math.hypot(x - from.x, y - from.y) / (isLocked ? AIMED_SPEED : STEP_LENGTH / STEP_SECONDS);
    // The shot lands after its flight time, and counts only if the same player still has the
    // chair.
    table.after(flight, () => table.seats[chair] === player && gun.hit(level, fish.id));
  }

  // A plan takes a turn of its own, and firing starts on the next. With a chance of 0.25 at four
  // turns a second, a rest lasts about a second. The caller keeps the result to stop the bot.
  return table.every(1 / SHOTS_A_SECOND, () => {
    if (!gun.affords(FireLevel.FL_ONE)) player.sendAway('金币不足');
    else if (!gun.affords(gun.level)) gun.changeLevel(-1);
    else if (burst && burst.shots-- > 0 && isInSight(burst.fish)) shoot(burst.fish, burst.isLocked);
    else burst = whim() < 0.25 ? plan() : undefined;
  });
}
