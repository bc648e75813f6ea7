/*
 * Gives the lobby its m_pUpdateLayer by handing bindLater a function that builds the panel with
 * this lobby as its host.
 */
import { bindLater } from '../../engine/index.ts';
import type { LobbyScene } from '../LobbyScene.ts';
import { UpdateLayer, updatePrefab } from './UpdateLayer.ts';

export function inLobby(lobby: LobbyScene) {
  bindLater(lobby, { m_pUpdateLayer: () => updatePrefab(lobby).need(UpdateLayer) });
}
