/*
 * Gives the lobby a way to build the goods exchange later and reach it as `m_pMissionLayer`.
 */
import { bindLater } from '../../engine/index.ts';
import type { LobbyScene } from '../LobbyScene.ts';
import { exchangePrefab } from './exchangePrefab.ts';
import { MissionLayer } from './MissionLayer.ts';

export function inLobby(lobby: LobbyScene) {
  bindLater(lobby, { m_pMissionLayer: () => exchangePrefab(lobby).need(MissionLayer) });
}
