/*
 * Gives a table its replay layer, provided the table has 'replay' and state._bool_replay is set.
 */
import { state } from '../../base/global/state.ts';
import type { TableScene } from '../table/index.ts';
import { ReplayLayer, replayPrefab } from './ReplayLayer.ts';

export function atTable(table: TableScene) {
  if (table.has('replay') && state._bool_replay)
    table.m_pReplayLayer = table.node.add(replayPrefab()).need(ReplayLayer);
}
