/*
 * Gives the lobby its profile page as `m_pUserInfoLayer`, through a function that builds the tree
 * with the lobby as its host.
 */
import { bindLater } from '../../engine/index.ts';
import type { LobbyScene } from '../LobbyScene.ts';
import { profilePrefab } from './page.ts';
import UserInfoLayer from './UserInfoLayer.ts';

export function inLobby(lobby: LobbyScene) {
  bindLater(lobby, { m_pUserInfoLayer: () => profilePrefab(lobby).need(UserInfoLayer) });
}
