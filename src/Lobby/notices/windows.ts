/*
 * Gives the lobby its notice panel through a maker handed to bindLater.
 */
import { bindLater } from '../../engine/index.ts';
import type { LobbyScene } from '../LobbyScene.ts';
import { NoticeLayer, noticePrefab } from './NoticeLayer.ts';

export function inLobby(lobby: LobbyScene) {
  bindLater(lobby, { m_pNoticeLayer: () => noticePrefab(lobby).need(NoticeLayer) });
}
