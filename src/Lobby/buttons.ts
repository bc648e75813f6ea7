/** What the lobby's buttons do, by the text that each carries. */

import { g_the_global_data, PLAZA_DIAMOND, PLAZA_GOLD } from '../base/global/class_global_data.ts';
import { isUnreleased } from '../base/global/preferences.ts';
import { STATION_FRIEND } from '../base/messages/def/GlobalDef.ts';
import { g_the_game_room } from '../base/room/class_game_room.ts';
import { wholeOf } from '../base/text/json.ts';
import { Button, isBound } from '../engine/index.ts';
import { CORVALE, DRUMLOW } from '../Public/edition.ts';
import { isAndroid, isWeChatGame } from '../platform/index.ts';
import type { LobbyScene } from './LobbyScene.ts';
import { type LobbyWindows, PROP_PRODUCT } from './LobbyWindows.ts';
import { GASHAPON, roomsOf } from './plaza/roomList.ts';

type Deed = () => unknown;
/** Gives what a press would do now, or nothing where there is nothing to open. */
type Route = (lobby: LobbyScene) => Deed | undefined;

const opening = <Target>(target: Target | undefined, open: (target: Target) => unknown): Deed | undefined =>
  target === undefined ? undefined : () => open(target);

/** The window is not built before the press. */
function openingWindow<Name extends keyof LobbyWindows>(
  windows: LobbyWindows,
  name: Name,
  open: (window: NonNullable<LobbyWindows[Name]>) => unknown,
): Deed | undefined {
  return isBound(windows, name) ? () => windows[name] && open(windows[name]) : undefined;
}

/** The stores that review a build before its release must not see these windows. */
const reviewed =
  (route: Route): Route =>
  (lobby) =>
    isUnreleased() && (isWeChatGame() || isAndroid()) ? undefined : route(lobby);

const shopAt = (lobby: LobbyScene, page?: number) =>
  openingWindow(lobby, 'm_pShopLayer', (shop) => {
    if (page !== undefined) lobby.reloadFlag = 0;
    shop.isFromOutside = page !== undefined;
    shop.show();
    shop.Update(page);
  });

/** The edition's form for a new friend room, at the page of a game. */
export function createRoomForm(windows: LobbyWindows, kind: number) {
  if (g_the_global_data.get_kind_id() === DRUMLOW)
    return openingWindow(windows, 'm_pAllRuleLayer', (form) => form.show(true, kind));
  return openingWindow(windows, 'm_pRule298Layer', (form) => form.ShowLayer(true, false, kind));
}

const createRoom: Route = (lobby) => {
  const edition = g_the_global_data.get_kind_id();
  if (edition !== CORVALE && edition !== DRUMLOW) return undefined;
  return createRoomForm(lobby, wholeOf(g_the_global_data.get_config_value('rule_gameid', '0')) || edition);
};

const joinRoom: Route = (lobby) => {
  const room = g_the_game_room._the_room_data;
  if (room._int_station === STATION_FRIEND && !g_the_global_data.m_bJuShuFlig)
    return () => lobby.entry.enter_room_for_recon(room);
  return openingWindow(lobby, 'm_pKeyboardLayer', (keypad) => keypad.ShowLayer(true));
};

const ROUTES = {
  好友: (lobby) => openingWindow(lobby, 'm_pFriendLayer', (friends) => friends.ShowLayer()),
  充值: (lobby) => shopAt(lobby),
  道具: (lobby) => shopAt(lobby, PROP_PRODUCT),
  设置: (lobby) => openingWindow(lobby, 'm_pSetLayer', (settings) => settings.ShowLayer(true)),
  保险箱: (lobby) => openingWindow(lobby, 'm_pBankLayer', (bank) => bank.setVisible(true)),
  每日必做: (lobby) => openingWindow(lobby, 'm_pDayLayer', (daily) => daily.ShowLayer(true)),
  公告: reviewed((lobby) => openingWindow(lobby, 'm_pNoticeLayer', () => lobby.toggleNotices())),
  个人信息: reviewed((lobby) =>
    openingWindow(lobby, 'm_pUserInfoLayer', (profile) => {
      profile.show();
      profile.Update();
    }),
  ),
  礼券夺宝: (lobby) =>
    isWeChatGame()
      ? () => lobby.jumpToMiniProgram('exchange')
      : () => lobby.m_pToastLayer.ShowMsg('请关注我们的官方公众号，用礼券兑换奖品', 3),
  推广有奖: (lobby) => openingWindow(lobby, 'm_pPromoteLayer2', (promotion) => promotion.showNode(true)),
  送红包: (lobby) => openingWindow(lobby, 'm_pRedBagLayer', (packets) => packets.showNode(true, 0)),
  更多: (lobby) => openingWindow(lobby, 'm_pMoreLayer', (menu) => menu.Show()),
  会员: (lobby) => openingWindow(lobby, 'm_pVipIntroduceLayer', (introduction) => introduction.showLayer(true)),
  创建房间: createRoom,
  加入游戏: joinRoom,
  返回金币场: (lobby) => () => lobby.OnEventPlaza(null, '金币场'),
  查询账单: (lobby) => openingWindow(lobby, 'm_pBillLayer', (bills) => bills.ShowLayer(true, PLAZA_DIAMOND)),
  金币账单: (lobby) => openingWindow(lobby, 'm_pBillLayer', (bills) => bills.ShowLayer(true, PLAZA_GOLD)),
  扭蛋机: (lobby) => opening(roomsOf(GASHAPON).at(0), () => lobby.OnClickEventGashapon()),
  OnBtnRoomListSort: (lobby) => () => lobby.plaza.OnBtnRoomListSort(),
  OnClickActive: (lobby) => openingWindow(lobby, 'm_pActiveLayer', () => lobby.OnClickActive()),
  ClickBroad: (lobby) => openingWindow(lobby, 'm_pBroadcastLayer', (history) => history.ShowLayer(true)),
  ClickDetail: (lobby) => openingWindow(lobby, 'm_pCharmDetailLayer', (details) => details.Show(true)),
  joinCharm: (lobby) => opening(lobby.plaza.m_charmRoom, (room) => lobby.enter_room(room)),
  closeSyncWX: (lobby) => () => lobby.showSyncWXNode(false),
  closeOvertime: (lobby) => () => lobby.expiryTip.close(),
  overtimeXuFei: (lobby) =>
    openingWindow(lobby, 'm_pShopLayer', () => {
      lobby.expiryTip.close();
      lobby.goShopLayer();
    }),
} satisfies Record<string, Route>;

export type ButtonText = keyof typeof ROUTES;

const routes = new Map<string, Route>(Object.entries(ROUTES));

export const pressButton = (lobby: LobbyScene, text: string) => routes.get(text)?.(lobby)?.();

/** Gives every button that has nothing to open its disabled look. */
export function refreshButtons(lobby: LobbyScene) {
  for (const button of lobby.node.getComponentsBelow(Button)) {
    const route = routes.get(button.data);
    if (route) button.enabled = route(lobby) !== undefined;
  }
}
