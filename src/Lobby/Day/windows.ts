import type { LobbyScene } from '../LobbyScene.ts';
import { DayMissionLayer } from './DayMissionLayer.ts';
import { dayPrefab } from './panel.ts';

/** Built at once, for its rows ask their services at the lobby's start. */
export function inLobby(lobby: LobbyScene) {
  lobby.m_pDayLayer = lobby.node.add(dayPrefab(lobby)).need(DayMissionLayer);
}
