/** What the lobby's buttons do, by the text that each carries. */

import { RELOAD_IF_LONG } from '../base/frame/background.ts';
import { g_the_global_data, PLAZA_DIAMOND, PLAZA_GOLD } from '../base/global/class_global_data.ts';
import { isUnreleased } from '../base/global/preferences.ts';
import { STATION_FRIEND } from '../base/messages/def/GlobalDef.ts';
import { g_the_game_room } from '../base/room/class_game_room.ts';
import { wholeOf } from '../base/text/json.ts';
import { Button } from '../engine/index.ts';
import { DRUMLOW } from '../Public/edition.ts';
import { isAndroid, isWeChatGame } from '../platform/index.ts';
import type { LobbyScene } from './LobbyScene.ts';
import { PROP_PRODUCT } from './LobbyWindows.ts';
import { CHARM_CONTEST, creatableGames, openableKind, tableSceneOf } from './plaza/roomList.ts';

/** The edition's form for a new friend room, at the page of a game. */
export function showRoomForm(lobby: LobbyScene, kind: number, friends: readonly number[] = []) {
  // One edition has a form for all its games; the others share the second form, whose ShowLayer
  // takes one more flag before the game.
  if (g_the_global_data.get_kind_id() === DRUMLOW) lobby.m_pAllRuleLayer.show(true, kind, friends);
  else lobby.m_pRule298Layer.ShowLayer(true, false, kind, friends);
}

function createRoom(lobby: LobbyScene) {
  const kind = wholeOf(g_the_global_data.get_config_value('rule_gameid', '0'));
  // `find` yields the kind itself, not its scene: the first creatable game, in its openable form,
  // that has a table to go to.
  const open = creatableGames().map(openableKind).find(tableSceneOf);
  // A configured 0, which is also the default, counts as no choice and falls through to the first
  // open game, then to the edition's own id.
  showRoomForm(lobby, kind || open || g_the_global_data.get_kind_id());
}

function joinRoom(lobby: LobbyScene) {
  const room = g_the_game_room._the_room_data;
  // A player whose room data still names a friend room goes back into that room, unless
  // m_bJuShuFlig is set. Otherwise the keypad asks for a room number.
  if (room._int_station === STATION_FRIEND && !g_the_global_data.m_bJuShuFlig) lobby.entry.enter_room_for_recon(room);
  else lobby.m_pKeyboardLayer.ShowLayer(true);
}

/**
 * The keys are the texts that buttons carry as their data, so a key and its button must change
 * together. `satisfies` checks the functions but keeps the exact keys, from which ButtonText is
 * made.
 */
const DEEDS = {
  好友: (lobby) => lobby.m_pFriendLayer.ShowLayer(),
  充值: (lobby) => lobby.openShop(),
  道具: (lobby) => {
    lobby.reloadFlag = RELOAD_IF_LONG;
    lobby.openShop(PROP_PRODUCT);
  },
  设置: (lobby) => lobby.m_pSetLayer.ShowLayer(true),
  保险箱: (lobby) => lobby.m_pBankLayer.setVisible(true),
  每日必做: (lobby) => lobby.m_pDayLayer.ShowLayer(true),
  公告: (lobby) => lobby.toggleNotices(),
  个人信息: ({ m_pUserInfoLayer: profile }) => {
    profile.show();
    profile.Update();
  },
  礼券夺宝: (lobby) =>
    isWeChatGame()
      ? lobby.jumpToMiniProgram('exchange')
      : lobby.m_pToastLayer.ShowMsg('请关注我们的官方公众号，用礼券兑换奖品', 3),
  推广有奖: (lobby) => lobby.m_pPromoteLayer2.showNode(true),
  送红包: (lobby) => lobby.m_pRedBagLayer.showNode(true, 0),
  更多: (lobby) => lobby.m_pMoreLayer.Show(),
  会员: (lobby) => lobby.m_pVipIntroduceLayer.showLayer(true),
  创建房间: createRoom,
  加入游戏: joinRoom,
  返回金币场: (lobby) => lobby.OnEventPlaza(null, '金币场'),
  // This and the next open the same window, each with its own list.
  查询账单: (lobby) => lobby.m_pBillLayer.ShowLayer(true, PLAZA_DIAMOND),
  金币账单: (lobby) => lobby.m_pBillLayer.ShowLayer(true, PLAZA_GOLD),
  扭蛋机: (lobby) => lobby.OnClickEventGashapon(),
  OnBtnRoomListSort: (lobby) => lobby.plaza.OnBtnRoomListSort(),
  OnClickActive: (lobby) => lobby.OnClickActive(),
  ClickBroad: (lobby) => lobby.m_pBroadcastLayer.ShowLayer(true),
  ClickDetail: (lobby) => lobby.m_pCharmDetailLayer.Show(true),
  // The room is tested here as well because its type allows none, whatever CONDITIONS has already
  // said.
  joinCharm: (lobby) => lobby.plaza.m_charmRoom && lobby.enter_room(lobby.plaza.m_charmRoom),
  closeSyncWX: (lobby) => lobby.showSyncWXNode(false),
  closeOvertime: (lobby) => lobby.expiryTip.close(),
  overtimeXuFei: (lobby) => {
    lobby.expiryTip.close();
    lobby.goShopLayer();
  },
} satisfies Record<string, (lobby: LobbyScene) => unknown>;

export type ButtonText = keyof typeof DEEDS;

/** The stores that review a build before its release must not see some windows. */
const isPastReview = () => !isUnreleased() || !(isWeChatGame() || isAndroid());

/** The buttons that do not always have something to open. */
const CONDITIONS: Partial<Record<ButtonText, (lobby: LobbyScene) => boolean>> = {
  公告: isPastReview,
  个人信息: isPastReview,
  // Needs both a contest room in the plaza and a table scene for the contest.
  joinCharm: (lobby) => lobby.plaza.m_charmRoom !== undefined && !!tableSceneOf(CHARM_CONTEST),
};

/**
 * Own keys only: a text such as "toString", which every object inherits, is no deed.
 */
const isButtonText = (text: string): text is ButtonText => Object.hasOwn(DEEDS, text);
/**
 * A text without a condition is always offered. With one, the answer is worked out anew at each
 * call: 公告 is refused while the build is unreleased on WeChat or Android, and allowed in any other
 * case.
 */
const isOffered = (lobby: LobbyScene, text: ButtonText) => CONDITIONS[text]?.(lobby) ?? true;

/**
 * Asks the condition again at the press, since a button's look is only as fresh as the last
 * refreshButtons. An unknown text or a refused one does nothing.
 */
export function pressButton(lobby: LobbyScene, text: string) {
  if (isButtonText(text) && isOffered(lobby, text)) DEEDS[text](lobby);
}

/** Gives every button that has nothing to open its disabled look. */
export function refreshButtons(lobby: LobbyScene) {
  // Buttons whose text is not among the deeds keep the state they have. The look does not follow
  // the conditions by itself, so this has to run again when one of them changes.
  for (const button of lobby.node.getComponentsBelow(Button))
    if (isButtonText(button.data)) button.enabled = isOffered(lobby, button.data);
}
