/*
 * Sets up the replay bar over the lake for a look at it: 66 of 100 at speed 40 reads 66% and
 * X0.25.
 */
import type { Looks } from '../../../test/looks.ts';
import { pass, showWith } from '../../../test/stage.ts';
import { g_the_game_room } from '../../base/room/class_game_room.ts';
import { canvas } from '../../engine/index.ts';
import { lake } from '../kit/index.ts';
import { ReplayLayer, replayPrefab } from './ReplayLayer.ts';

export default {
  async paused() {
    const layer = replayPrefab().need(ReplayLayer);
    Object.assign(g_the_game_room, { _int_cur_byte: 66, _int_total_byte: 100, _int_record_speed: 40 });
    await showWith(['replay'], () => canvas([lake(), layer.node]));
    // The prefab is built inactive. The bar is then written by hand, as no playback drives it
    // here.
    layer.node.active = true;
    layer.update_tip();
    pass(0.6);
  },
} satisfies Looks;
