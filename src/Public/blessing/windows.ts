/*
 * Puts the blessing layer on a table that has blessings, except in a replay, and makes table and
 * layer known to each other.
 */
import { state } from '../../base/global/state.ts';
import type { TableScene } from '../table/index.ts';
import { blessPrefab, GameBlessLayer } from './GameBlessLayer.ts';

export function atTable(table: TableScene) {
  if (!table.has('blessings') || state._bool_replay) return;
  const layer = table.node.add(blessPrefab(table.places.blessing)).need(GameBlessLayer);
  layer.setParentComponent(table);
  table.m_pGameBlessLayer = layer;
}
