/*
 * Gives a host the layer that `fastPayPrefab` builds, through `bindLater`; a table gets it on the
 * same way, provided it has 'topUp'.
 */
import { bindLater, type Component } from '../../engine/index.ts';
import type { TableScene } from '../table/index.ts';
import { FastPayLayer, fastPayPrefab } from './FastPayLayer.ts';
import type { PayHost } from './Seller.ts';

export function inLobby(host: Component & PayHost & { m_pFastPayLayer: FastPayLayer | null }) {
  bindLater(host, { m_pFastPayLayer: () => fastPayPrefab(host).need(FastPayLayer) });
}

export function atTable(table: TableScene) {
  if (table.has('topUp')) inLobby(table);
}
