/** One player's cannon: it charges for the shots, and pays for the hits of those that were paid for. */
import { AimActionType, FireLevel, hasHealth, isLevel } from '../../../src/fishing/logic/GameDefine311.ts';
import * as M from '../../../src/fishing/logic/GameMessage311.ts';
import type { GameTable, Viewer } from '../../room/game.ts';
import { bossMultiple, costOf, healthAfter, outcomeOf } from './odds.ts';
import type { Audience, Sea } from './sea.ts';
import type { Stages } from './stages.ts';
import { stagingOf } from './staging.ts';

const SCORE_GAP_SECONDS = 1;

export class Gun {
  level = FireLevel.FL_ONE;
  /** By level: shots that are paid for and have not hit yet. */
  private readonly flying = new Array<number>(FireLevel.FL_COUNT).fill(0);

  constructor(
    readonly player: Viewer,
    private readonly table: GameTable,
    private readonly sea: Sea,
    private readonly stages: Stages,
  ) {}

  affords(level: number) {
    return this.player.account.gold >= costOf(level, this.table.base);
  }

  /**
   * `bAction` is 1 only after `changeLevel`; a join or a restored view leaves it 0.
   */
  showLevel(audience: Audience, bAction = 0) {
    const level = { bulletLevel: this.level, nBulletScore: costOf(this.level, this.table.base), bAction };
    audience.tell(M.SUB_S_BULLET_INFO, new M.CMD_S_BulletInfo({ chair_id: this.player.chair, ...level }));
  }

  /**
   * A step past either end leaves the level as it is, but the table is still told.
   */
  changeLevel(by: number) {
    if (isLevel(this.level + by)) this.level += by;
    this.showLevel(this.table, 1);
  }

  /** Only shows an aimed shot. Its `fire` follows. */
  aim(bulletLevel: number, angle: number, fishId: number) {
    if (!isLevel(bulletLevel) || !this.affords(bulletLevel)) return;
    const shot = { chair_id: this.player.chair, bulletLevel, angle, fishId };
    this.table.tell(M.SUB_S_USER_FIRE_2, new M.CMD_S_UserFire_2(shot));
  }

  fire(bulletLevel: number, angle: number, isAimed: boolean) {
    const { player, table } = this;
    // The level is checked before the booking, because a level without a cost would make the
    // charge NaN.
    if (!isLevel(bulletLevel) || !Number.isFinite(angle)) return;
    // Only a booked shot is counted as flying and shown. A refused one leaves no trace that `hit`
    // could pay for.
    if (this.book(-costOf(bulletLevel, table.base))) {
      this.flying[bulletLevel] += 1;
      table.tell(
        M.SUB_S_USER_FIRE,
        new M.CMD_S_UserFire({ chair_id: player.chair, bulletLevel, angle, nFlag: +isAimed }),
      );
    }
    // Looks at the gold after the charge: with 500 at a base of 100, a shot of level 3 leaves 200,
    // less than the next 300, and the lock ends. Only the player is told.
    if (!isAimed || this.affords(bulletLevel)) return;
    player.tell(
      M.SUB_S_AIM_ACTION,
      new M.CMD_S_AimAction({ chair_id: player.chair, aimActionType: AimActionType.STOP_AIM }),
    );
  }

  hit(level: number, fish_id: number) {
    const { player, table, sea, stages } = this;
    // Written this way round, the test also refuses a level outside the array, where the count is
    // undefined.
    if (!(this.flying[level] > 0)) return;
    // The shot is used up even if its fish has gone in the meantime.
    this.flying[level] -= 1;
    const fish = sea.swimmers.get(fish_id);
    if (!fish) return;

    // Counted before the outcome is worked out, since armour pays at exactly the 15th and the 50th
    // hit. Hits from all guns add up on the fish.
    fish.hits += 1;
    if (hasHealth(fish.fishType))
      table.tell(M.SUB_S_BOSS_BLOOD_INFO, new M.CMD_S_BossBloodInfo({ fish_id, blood_per: healthAfter(fish.hits) }));
    // Staged rolls go first. One is taken for each hit on a living fish, even where armour ignores
    // it.
    const roll = stagingOf(table.world).rolls.shift() ?? table.random();
    const outcome = outcomeOf(fish.fishType, fish.hits, stages.number, roll);
    if (!outcome) return;

    // The pay follows the level of the shot, not the gun's present one: a multiple of 4 at level 3
    // and base 100 gives 1,200.
    const add_score = outcome.multiple * costOf(level, table.base);
    const prize = { fish_id, add_score, show_dead: +outcome.dies, boss_mul: bossMultiple(stages.number) };
    table.tell(M.SUB_S_CATCH_FISH, new M.CMD_S_CatchFish({ chair_id: player.chair, ...prize }));
    this.book(add_score, fish.gift);
    if (!outcome.dies) return;
    // With the fish removed, a later shot finds nothing and cannot be paid for it again.
    sea.swimmers.delete(fish_id);
    stages.count(fish.fishType);
  }

  /**
   * Charges are negative and prizes positive. The table hears of it only once the account has
   * accepted, and `fire` relies on the false.
   */
  private book(gold: number, gifts = 0) {
    const { player } = this;
    if (!player.book({ gold, gifts })) return false;
    this.table.tell(M.SUB_S_SUB_SCORE, new M.CMD_S_Sub_Score({ chair_id: player.chair, sub_score: gold }));
    player.showScore(SCORE_GAP_SECONDS);
    return true;
  }
}
