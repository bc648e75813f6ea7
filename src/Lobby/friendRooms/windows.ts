/*
 * Gives the lobby its friend-room windows by member name, each as a function that makes the prefab
 * and takes the component from it.
 */
import { bindLater } from '../../engine/index.ts';
import type { LobbyScene } from '../LobbyScene.ts';
import { KeyboardLayer, keyboardPrefab } from './KeyboardLayer.ts';
import { Rule298Layer, rule298Prefab } from './Rule298Layer.ts';
import RuleAllLayer, { ruleAllPrefab } from './RuleAllLayer.ts';

export function inLobby(lobby: LobbyScene) {
  bindLater(lobby, {
    m_pKeyboardLayer: () => keyboardPrefab().need(KeyboardLayer),
    m_pRule298Layer: () => rule298Prefab(lobby).need(Rule298Layer),
    m_pAllRuleLayer: () => ruleAllPrefab(lobby).need(RuleAllLayer),
  });
}
