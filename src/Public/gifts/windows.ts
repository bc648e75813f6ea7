/*
 * Gives the table a builder for its flight layer through bindLater, not a finished layer.
 */
import { bindLater } from '../../engine/index.ts';
import type { TableScene } from '../table/index.ts';
import { GameAnimationLayer, gameAnimationPrefab } from './GameAnimationLayer.ts';

export function atTable(table: TableScene) {
  bindLater(table, { m_pGameAnimationLayer: () => gameAnimationPrefab().need(GameAnimationLayer) });
}
