import type { TableScene } from '../../Public/table/index.ts';
import type { LobbyScene } from '../LobbyScene.ts';
import { friendHub } from './FriendLayer.ts';

/** At once, for it shows invitations, and hears what other windows ask of it. */
function addHub(scene: LobbyScene | TableScene) {
  const hub = friendHub();
  scene.node.add(hub.node);
  scene.m_pFriendLayer = hub;
  return hub;
}

export const inLobby = addHub;

export function atTable(table: TableScene) {
  if (!table.has('friends')) return;
  const hub = addHub(table);
  hub.mayKick = table.has('kicks');
  hub.hasPlainGifts = table.has('plainGifts');
}
