/** The ten holes, which live by themselves. */
import * as M from '../../../src/zodiac/logic/GameMessage315.ts';
import { rankOf } from '../../../src/zodiac/logic/odds.ts';
import type { GameTable } from '../../room/game.ts';
import { drawAnimal } from './luck.ts';

const REFILL_SECONDS = 1.5;
/** How long the clients take to show a newcomer, by the type of its refresh. */
const RISING_SECONDS = { [M.REFRESH.fills]: 0.3, [M.REFRESH.replaces]: 1.2 };

export interface Dweller {
  readonly animal: number;
  /** When it is seen standing. Never, while the hole awaits its refill. */
  readonly standsFrom: number;
  readonly cancel: () => void;
}

export class Meadow {
  /** By hole. An emptied one holds the animal that is to come. */
  readonly holes: Dweller[];

  constructor(private readonly table: GameTable) {
    this.holes = Array.from({ length: M.HOLE_COUNT }, (_, hole) => this.dweller(hole, drawAnimal(table.random), 0));
  }

  get board() {
    return new M.struct_game_total_data({ int_total_data: this.holes.map(({ animal }) => animal) });
  }

  isAlive(animal: number, hole: number) {
    return M.isHole(hole) && this.holes[hole].animal === animal && this.holes[hole].standsFrom < Infinity;
  }

  kill(hole: number) {
    const animal = drawAnimal(this.table.random);
    this.holes[hole].cancel();
    const cancel = this.table.after(REFILL_SECONDS, () => this.refresh(hole, animal, M.REFRESH.fills));
    this.holes[hole] = { animal, standsFrom: Infinity, cancel };
  }

  private refresh(hole: number, animal: number, type: keyof typeof RISING_SECONDS) {
    this.holes[hole] = this.dweller(hole, animal, RISING_SECONDS[type]);
    const news = new M.struct_game_reflsh_one_data({ int_index: hole, int_reflash_data: animal, type });
    this.table.tell(M.SUB_S_GAME_REFLSH_ONE_DATA, news);
  }

  private dweller(hole: number, animal: number, rising: number): Dweller {
    const { table } = this;
    const seconds = rising + rankOf(animal).seconds * (0.75 + table.random() / 2);
    const cancel = table.after(seconds, () => this.refresh(hole, drawAnimal(table.random), M.REFRESH.replaces));
    return { animal, standsFrom: table.now() + rising, cancel };
  }
}
