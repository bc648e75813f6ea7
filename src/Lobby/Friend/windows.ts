import { state } from '../../base/global/state.ts';
import { comingScene } from '../../engine/index.ts';
import { TipNode, tipPrefab } from '../../Public/dialogs/TipScript.ts';
import { REPLAY_ORDER } from '../../Public/replay/ReplayLayer.ts';
import type { TableScene } from '../../Public/table/index.ts';
import type { LobbyScene } from '../LobbyScene.ts';
import { friendHub } from './FriendLayer.ts';

/** At once, for it shows invitations, and hears what other windows ask of it. */
function addHub(scene: LobbyScene | TableScene, isCovered = () => false) {
  const hub = friendHub();
  hub.isOutOfSight = () => scene.isOver || comingScene() !== undefined || isCovered();
  scene.node.add(hub.node);
  scene.m_pFriendLayer = hub;
  return hub;
}

export function inLobby(lobby: LobbyScene) {
  const loader = lobby.m_pGameLoadingLayer.node;
  const hub = addHub(lobby, () => loader.active);
  // It asks about an invitation at any time, and the form for a new room lies over the hub.
  const box = lobby.node.add(tipPrefab());
  box.order = loader.order - 1;
  hub.m_pTIpNodeComponent = box.need(TipNode);
}

export function atTable(table: TableScene) {
  if (!table.has('friends')) return;
  const hub = addHub(table);
  // Its box asks about an invitation at any time.
  if (state._bool_replay) hub.node.order = REPLAY_ORDER + 1;
  hub.mayKick = table.has('kicks');
  hub.hasPlainGifts = table.has('plainGifts');
}
