/*
 * Gives the lobby its m_pBillLayer through a function that builds the window and returns its
 * PaymentLayer.
 */
import { bindLater } from '../../engine/index.ts';
import type { LobbyScene } from '../LobbyScene.ts';
import { PaymentLayer } from './PaymentLayer.ts';
import { billsPrefab } from './page.ts';

export function inLobby(lobby: LobbyScene) {
  bindLater(lobby, { m_pBillLayer: () => billsPrefab(lobby).need(PaymentLayer) });
}
