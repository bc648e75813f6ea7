/*
 * Gives the membership offer to the screens that show it, by handing bindLater a builder for
 * m_pVipTipNode; a table gets it only with 'membershipOffer'.
 */
import { bindLater, type Component } from '../../engine/index.ts';
import type { BusyHost } from '../dialogs/LoadingLayer.ts';
import type { TableScene } from '../table/index.ts';
import { vipTipNode, vipTipPrefab } from './vipTipNode.ts';

export function inLobby(host: Component & BusyHost & { m_pVipTipNode: vipTipNode | null }) {
  bindLater(host, { m_pVipTipNode: () => vipTipPrefab(host).need(vipTipNode) });
}

export function atTable(table: TableScene) {
  if (table.has('membershipOffer')) inLobby(table);
}
