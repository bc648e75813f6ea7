/** The actions by which the pages of activities, and posters, lead into the lobby. */
import { NotifyType } from '../../base/events/NotifyData.ts';
import { pressButton } from '../buttons.ts';
import type { LobbyScene } from '../LobbyScene.ts';
import { DRESS_PRODUCT } from '../LobbyWindows.ts';
import { ROOM_LAYER_MISSION, ROOM_LAYER_SHOP } from '../layers.ts';

const ACTIONS: Partial<Record<number, (lobby: LobbyScene) => unknown>> = {
  [NotifyType.JSCALLBACKEXCHANGE]: (lobby) => lobby.SwitchLayer(ROOM_LAYER_MISSION, true),
  [NotifyType.JSCALLBACKPAY]: (lobby) => lobby.SwitchLayer(ROOM_LAYER_SHOP, true),
  [NotifyType.JSCALLBACKOPENROOM]: (lobby) => lobby.m_pFriendLayer.OpenRoomLayer.ShowLayerEx(),
  [NotifyType.JSCALLBACKPROMOTE]: (lobby) => pressButton(lobby, '推广有奖'),
  [NotifyType.JSCALLBACKGASHAPON]: (lobby) => lobby.OnClickEventGashapon(),
  [NotifyType.JSCALLWXREDBAG]: (lobby) => pressButton(lobby, '送红包'),
  [NotifyType.JSCALLGODRESS]: (lobby) => lobby.openShop(DRESS_PRODUCT),
};

export const actionsOf = (lobby: LobbyScene) => (action: number) => void ACTIONS[action]?.(lobby);
