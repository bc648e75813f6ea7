/*
 * Binds m_pGameRuleLayer through bindLater, which is handed a function that builds the panel and
 * not the panel itself; a table without 'rules' is left alone.
 */
import { bindLater, type Component } from '../../engine/index.ts';
import type { TableScene } from '../table/index.ts';
import { GameOneRuleLayer, GameRuleLayer, lobbyRulesPrefab, tableRulesPrefab } from './RuleLayers.ts';

export function inLobby(lobby: Component & { m_pGameRuleLayer: GameRuleLayer }) {
  bindLater(lobby, { m_pGameRuleLayer: () => lobbyRulesPrefab().need(GameRuleLayer) });
}

export function atTable(table: TableScene) {
  if (table.has('rules')) bindLater(table, { m_pGameRuleLayer: () => tableRulesPrefab().need(GameOneRuleLayer) });
}
