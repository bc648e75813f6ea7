/*
 * Hands bindLater the function that builds the promotion prefab and takes its PromoteLayer2 for
 * the lobby's m_pPromoteLayer2.
 */
import { bindLater } from '../../engine/index.ts';
import type { LobbyScene } from '../LobbyScene.ts';
import { PromoteLayer2 } from './PromoteLayer2.ts';
import { promotePrefab } from './promotePrefab.ts';

export function inLobby(lobby: LobbyScene) {
  bindLater(lobby, { m_pPromoteLayer2: () => promotePrefab(lobby).need(PromoteLayer2) });
}
