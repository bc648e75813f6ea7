/*
 * Connects broadcasts to the windows that show them. At a table with a banner, a new broadcast is
 * turned into a line and runs there. A tap on the bar comes back as an event that opens the list,
 * if the table has one.
 */
import type { struct_broadcast_data } from '../../base/lobby_define.ts';
import { MSG_ON_SCROLL_ITEM_CLICK, MSG_UPDATE_NEW_BROADCAST, type NotifyData } from '../../base/vocabulary/index.ts';
import { bindLater, type Component } from '../../engine/index.ts';
import type { TableScene } from '../table/index.ts';
import { BroadcastLayer, broadcastListPrefab } from './BroadcastLayer.ts';
import { bannerPrefab, GameBroadcast } from './GameBroadcast.ts';
import { lineOf } from './Marquee.ts';

export function inLobby(host: Component & { m_pBroadcastLayer: BroadcastLayer | null }) {
  bindLater(host, { m_pBroadcastLayer: () => broadcastListPrefab().need(BroadcastLayer) });
}

export function atTable(table: TableScene) {
  if (!table.has('banner')) return;
  bindLater(table, { m_pGameBroadCast: () => bannerPrefab(table).need(GameBroadcast) });
  // The banner does not depend on the list. At a table without one, `m_pBroadcastLayer` is not
  // bound here, hence the optional call below.
  if (table.has('broadcastList')) inLobby(table);
  table.use({
    events: {
      [MSG_UPDATE_NEW_BROADCAST]: (event?: NotifyData<struct_broadcast_data>) => {
        const line = event?.GetData();
        if (line) table.m_pGameBroadCast?.show(...lineOf(line));
      },
      [MSG_ON_SCROLL_ITEM_CLICK]: () => table.m_pBroadcastLayer?.ShowLayer(true),
    },
  });
}
