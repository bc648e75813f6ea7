/** A table's stages: so many catches, the warning, the boss, and on to the next. */
import { FishType } from '../../../src/fishing/logic/GameDefine311.ts';
import * as M from '../../../src/fishing/logic/GameMessage311.ts';
import type { GameTable } from '../../room/game.ts';
import { BOSS, bossMultiple } from './odds.ts';
import type { Audience, Sea } from './sea.ts';

const NEED = { first: 80, rise: 20 };
const WARNING_SECONDS = 4;

export class Stages {
  number = 1;
  private catches = 0;
  private cancelBoss: (() => void) | undefined;

  constructor(
    private readonly table: GameTable,
    private readonly sea: Sea,
  ) {}

  private get need() {
    // Stage 1 needs 80 catches, stage 2 needs 100, stage 3 needs 120.
    return NEED.first + NEED.rise * (this.number - 1);
  }

  show(audience: Audience) {
    audience.tell(M.SUB_S_STAGE_INFO, new M.CMD_S_StageInfo({ stage_id: this.number, need_fish_num: this.need }));
    this.showCount(audience);
  }

  /**
   * Takes one catch. The boss ends the stage at once, without being counted; other fish raise the
   * count up to `need`.
   */
  count(fishType: number) {
    const { table, sea, need } = this;
    if (fishType === FishType.FT_BOSS_JINCHAN) return this.next();
    // True only for the catch that goes from `need - 1` to `need`. Later ones stay at the cap, so
    // the warning and its timer come once in a stage.
    const completes = this.catches === need - 1;
    this.catches = Math.min(need, this.catches + 1);
    this.showCount(table);
    if (!completes) return;
    table.tell(M.SUB_S_HINT_BOSS_COMING, new M.CMD_S_HintBossComing({ boss_mul: bossMultiple(this.number) }));
    // Holds the timer that is pending: first the warning's, then the boss's stay.
    this.cancelBoss = table.after(WARNING_SECONDS, () => {
      const boss = sea.release(sea.pathFor(FishType.FT_BOSS_JINCHAN));
      this.cancelBoss = table.after(BOSS.seconds, () => {
        // Left to the sea's next tick, he could still be caught, and end the next stage too.
        sea.swimmers.delete(boss.id);
        this.next();
      });
    });
  }

  private showCount(audience: Audience) {
    const count = { catch_fish_cnt: this.catches, show_warning: +(this.catches === this.need) };
    audience.tell(M.SUB_S_STAGE_CATCH_FISH_CNT, new M.CMD_S_CatchFishCnt(count));
  }

  private next() {
    // A boss caught early leaves his timer running; without this it would call `next` again and
    // skip a stage.
    this.cancelBoss?.();
    this.number += 1;
    this.catches = 0;
    this.show(this.table);
  }
}
