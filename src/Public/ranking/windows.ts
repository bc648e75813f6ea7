/*
 * Adds the score ranking to a table that has 'ranking' and is a `CardTable`, as `rankPrefab`
 * requires.
 */
import { CardTable, type TableScene } from '../table/index.ts';
import { GameRankLayer, rankPrefab } from './GameRankLayer.ts';

export function atTable(table: TableScene) {
  if (table.has('ranking') && table instanceof CardTable)
    table.m_pGameRankLayer = table.node.add(rankPrefab(table)).need(GameRankLayer);
}
