import type { LobbyScene } from '../LobbyScene.ts';
import { ActiveLayer, activePrefab } from './ActiveLayer.ts';

/** Built at once, for every lobby asks for the list. */
export function inLobby(lobby: LobbyScene) {
  lobby.m_pActiveLayer = lobby.node.add(activePrefab(lobby)).need(ActiveLayer);
}
