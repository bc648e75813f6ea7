/** Opens and closes the lobby's layers by their ids, and by the back key. */
import { playMusic } from '../base/global/scenes.ts';
import { act, ifBuilt, type Node, type Steps, visibleSize } from '../engine/index.ts';
import { platform } from '../platform/index.ts';
import type { LobbyScene } from './LobbyScene.ts';
import { isGameKind } from './plaza/roomList.ts';

export const ROOM_LAYER_MAIN = 0;
export const ROOM_LAYER_SHOP = 1;
export const ROOM_LAYER_USERINFO = 2;
export const ROOM_LAYER_RANK = 3;
export const ROOM_LAYER_SELL = 4;
export const ROOM_LAYER_MISSION = 5;
export const ROOM_LAYER_BILL = 6;
export const ROOM_LAYER_MATCH_REC = 7;
/** From here to 999 an id is a game kind. */
export const ROOM_LAYER_ROOMS = 100;

function slide(node: Node, y: number, then: Steps = []) {
  node.stopActions();
  node.run([act.moveTo(0.5, { x: 0, y }), then]);
}

const LAYERS: Partial<Record<number, (lobby: LobbyScene, show: boolean) => void>> = {
  [ROOM_LAYER_SHOP]: (lobby) => lobby.openShop(),
  [ROOM_LAYER_MISSION]: ({ m_pMissionLayer: exchange }, show) => {
    if (!show) return slide(exchange.node, visibleSize.height, act.hide());
    exchange.node.active = true;
    const arrived = act.call(() => exchange.OnMissionActionCallBack());
    slide(exchange.node, 0, arrived);
    exchange.UpdateExchangeHisLayer();
  },
  [ROOM_LAYER_BILL]: ({ m_pBillLayer: bills }, show) => {
    bills.node.active = true;
    if (show) bills.ShowLayer(true);
    else slide(bills.node, visibleSize.height);
  },
};

export function switchLayer(lobby: LobbyScene, layer: number, show: boolean) {
  if (isGameKind(layer)) lobby.ShowRooms(layer, true);
  else LAYERS[layer]?.(lobby, show);
}

/** The back key sounds like the button that it stands for. */
function press(deed: () => void) {
  playMusic('button');
  deed();
}

/** Closes the uppermost layer; with none open, offers to quit. A question that is open stays. */
export function goBack(lobby: LobbyScene) {
  const shop = ifBuilt(lobby, 'm_pShopLayer');
  const bills = ifBuilt(lobby, 'm_pBillLayer');
  const profile = ifBuilt(lobby, 'm_pUserInfoLayer');
  const rooms = lobby.m_pNormalRoomLayer;
  if (lobby.m_pGameLoadingLayer.node.active || lobby.m_pTIpNodeComponent.node.active) return;
  if (shop?.node.active && shop.node.x <= 0) press(() => shop.onClick(null, 'return'));
  else if (bills?.node.active && bills.node.x <= 0) bills.ShowLayer(false);
  else if (profile?.node.active && profile.node.y <= 0) press(() => profile.onClick(null, 'return'));
  else if (rooms.node.active) press(() => rooms.OnClickButtonReturn());
  else lobby.m_pTIpNodeComponent.confirm('是否确定退出游戏？', () => platform.quit());
}
