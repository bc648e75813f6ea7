/*
 * Hands a table that has 'kicks' a factory for its blacklist layer; other tables get none.
 */
import { bindLater } from '../../engine/index.ts';
import type { TableScene } from '../table/index.ts';
import { blacklistPrefab, LHInfoLayer } from './LHInfolayer.ts';

export function atTable(table: TableScene) {
  if (table.has('kicks')) bindLater(table, { m_pLHInfoLayer: () => blacklistPrefab().need(LHInfoLayer) });
}
