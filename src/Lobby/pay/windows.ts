/*
 * Hands `bindLater` a function for each of the two windows, so a prefab is built when its function
 * is called, not here.
 */
import { bindLater } from '../../engine/index.ts';
import type { LobbyScene } from '../LobbyScene.ts';
import { BankLayer } from './BankLayer.ts';
import { bankPrefab } from './bankPrefab.ts';
import { ShopLayer } from './ShopLayer.ts';
import { shopPrefab } from './shopPrefab.ts';

export function inLobby(lobby: LobbyScene) {
  bindLater(lobby, {
    m_pShopLayer: () => shopPrefab(lobby).need(ShopLayer),
    m_pBankLayer: () => bankPrefab(lobby).need(BankLayer),
  });
}
