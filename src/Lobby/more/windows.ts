/*
 * Gives the lobby its More menu through a maker handed to bindLater.
 */
import { bindLater } from '../../engine/index.ts';
import type { LobbyScene } from '../LobbyScene.ts';
import { MoreLayer, morePrefab } from './MoreLayer.ts';

export function inLobby(lobby: LobbyScene) {
  bindLater(lobby, { m_pMoreLayer: () => morePrefab(lobby).need(MoreLayer) });
}
