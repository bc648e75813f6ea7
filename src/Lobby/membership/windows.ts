/*
 * Gives the lobby its two membership windows by member name, each as a function that makes the
 * prefab and takes the component from it.
 */
import { bindLater } from '../../engine/index.ts';
import type { LobbyScene } from '../LobbyScene.ts';
import { JuShuVipTipNode, quotaTipPrefab } from './JuShuVipTipNode.ts';
import { MemberIntroduceLayer, memberIntroducePrefab } from './MemberIntroduceLayer.ts';

export function inLobby(lobby: LobbyScene) {
  bindLater(lobby, {
    m_pJuShuVipTipNode: () => quotaTipPrefab(lobby).need(JuShuVipTipNode),
    m_pVipIntroduceLayer: () => memberIntroducePrefab(lobby).need(MemberIntroduceLayer),
  });
}
