/** The ten holes, as the server's messages and the ends of their clips move them. */
import { MSG_DOWN_END_ANI_EVENT, MSG_DOWN_START_ANI_EVENT, MSG_UP_ANI_EVENT } from '../base/vocabulary/index.ts';
import { Component } from '../engine/index.ts';
import type { Hole } from './Hole.ts';
import { g_GameData } from './logic/GameClientData315.ts';
import * as M from './logic/GameMessage315.ts';

/**
 * Keeps the record of which animal is in which hole in step with what the holes show. A server
 * message either sets the whole board or changes one hole, and the clips' events then carry that
 * hole on through its descent, pause and rise. The record in g_GameData is written before a change
 * is played, so later events can be checked against it.
 */
export class Board extends Component {
  holes!: Hole[];

  readonly events = {
    [MSG_DOWN_START_ANI_EVENT]: (animal: number, hole: number) => this.holes[hole].PlayDownAction(animal),
    [MSG_DOWN_END_ANI_EVENT]: (pause: number, hole: number) => this.holes[hole].riseAfter(pause),
    [MSG_UP_ANI_EVENT]: (animal: number, hole: number) => {
      // If the hole has been given another animal during the rise, the one that arrives is out of
      // date and is not stood up.
      if (animal === g_GameData.m_nTotalData[hole]) this.holes[hole].PlayStandAction(animal);
    },
  };

  clear() {
    g_GameData.clearBoard();
    for (const hole of this.holes) hole.clear();
  }

  show({ int_total_data: animals }: M.struct_game_total_data) {
    // A single invalid animal drops the whole message and leaves the board as it was.
    if (!animals.every(M.isAnimal)) return;
    this.clear();
    // A copy, because refresh() writes into this list.
    g_GameData.m_nTotalData = [...animals];
    for (const [hole, animal] of animals.entries()) this.holes[hole].PlayStandAction(animal);
  }

  refresh({ int_index: hole, int_reflash_data: animal, type }: M.struct_game_reflsh_one_data) {
    if (!M.isHole(hole) || !M.isAnimal(animal)) return;
    // Taps on the newcomer count again, and its standing clip may repeat.
    g_GameData.m_bStopAni[hole][animal] = false;
    if (g_GameData.m_nHoleId === hole) g_GameData.dropTarget();
    // Read before the record is overwritten: the old animal is the one that has to go down.
    const before = g_GameData.m_nTotalData[hole];
    g_GameData.m_nTotalData[hole] = animal;
    if (type === M.REFRESH.replaces) this.holes[hole].animals[before].StopStandAni();
    if (type === M.REFRESH.fills) this.holes[hole].PlayUpAction(animal);
  }
}
