/*
 * Gives the lobby a builder for each contest window under its property name. As functions, they
 * read the lobby's match field only when called.
 */
import { bindLater } from '../../engine/index.ts';
import type { LobbyScene } from '../LobbyScene.ts';
import { CharmDetaiLayer, detailPrefab } from './CharmDetaiLayer.ts';
import { CharmKingNode, kingPanelPrefab } from './CharmKingNode.ts';

export function inLobby(lobby: LobbyScene) {
  bindLater(lobby, {
    m_pcharmKingNode: () => kingPanelPrefab(lobby, lobby.plaza.matchFieldNode).need(CharmKingNode),
    m_pCharmDetailLayer: () => detailPrefab(lobby).need(CharmDetaiLayer),
  });
}
