/** The broadcast list. */
import { broadcast } from '../../../test/fixtures/tablePanels.ts';
import type { Looks } from '../../../test/looks.ts';
import { BroadcastLayer, broadcastListPrefab } from './BroadcastLayer.ts';

/**
 * The lines are sent before the list exists, so they reach it through its backlog. The repeated
 * text shows a longer message among short ones.
 */
export default {
  list: (show) => {
    broadcast('欢迎来到棋牌大厅，祝您手气长红！');
    broadcast('刚摸到王炸，今天手气真不错～'.repeat(3), '松间明月');
    broadcast('斗地主二缺一，等你来！', '芝麻糖');
    show(broadcastListPrefab()).need(BroadcastLayer).ShowLayer(true);
  },
} satisfies Looks;
