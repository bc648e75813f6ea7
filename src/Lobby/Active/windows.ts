import type { LobbyScene } from '../LobbyScene.ts';
import { ActiveLayer, activePrefab } from './ActiveLayer.ts';
import { actionsOf } from './actions.ts';

/** Built at once, for every lobby asks for the list. */
export function inLobby(lobby: LobbyScene) {
  lobby.m_pActiveLayer = lobby.node.add(activePrefab(actionsOf(lobby))).need(ActiveLayer);
}
