/*
 * Hands bindLater a factory for the lobby's m_pRedBagLayer, which builds redBagPrefab and takes
 * its RedBagLayer.
 */
import { bindLater } from '../../engine/index.ts';
import type { LobbyScene } from '../LobbyScene.ts';
import { RedBagLayer } from './RedBagLayer.ts';
import { redBagPrefab } from './redBagPrefab.ts';

export function inLobby(lobby: LobbyScene) {
  bindLater(lobby, { m_pRedBagLayer: () => redBagPrefab(lobby).need(RedBagLayer) });
}
