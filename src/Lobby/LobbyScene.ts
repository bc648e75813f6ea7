/** The lobby's root: its life, the pumps, the events that it hears, and the face that other screens know. */

import { NotificationCenter } from '../base/events/NotificationCenter.ts';
import { addObservers, type Observers, removeObservers } from '../base/events/observers.ts';
import { g_the_web_socket } from '../base/gate/class_web_socket.ts';
import { g_the_global_data } from '../base/global/class_global_data.ts';
import { type struct_broadcast_data, struct_room_data } from '../base/lobby_define.ts';
import { logOnAgain } from '../base/logon/logOnAgain.ts';
import { g_the_face_manager } from '../base/pictures/class_face_manager.ts';
import { pump } from '../base/pump.ts';
import { g_the_game_room } from '../base/room/class_game_room.ts';
import * as Words from '../base/vocabulary/index.ts';
import type { Button, Node, Toggle } from '../engine/index.ts';
import { INTERCEPT_MODE } from '../Public/Constant.ts';
import type { LoadingLayer } from '../Public/dialogs/LoadingLayer.ts';
import { BtnEvent, type TipNode } from '../Public/dialogs/TipScript.ts';
import type { ToastLayer } from '../Public/dialogs/ToastLayer.ts';
import { isMarketBuild } from '../Public/edition.ts';
import { pulse } from '../Public/kit/index.ts';
import { isAndroid, isWeChatGame, platform } from '../platform/index.ts';
import { Broadcast } from './bars/Broadcast.ts';
import type { ExpiryTip } from './bars/ExpiryTip.ts';
import type { TopBar } from './bars/TopBar.ts';
import { pressButton, refreshButtons } from './buttons.ts';
import type GameLoadingLayer from './entry/GameLoadingLayer.ts';
import { HttpGetGameloadingMsg } from './entry/loadingTips.ts';
import { RoomEntry } from './entry/RoomEntry.ts';
import { serverRefusal } from './entry/refusals.ts';
import { FriendRoads } from './friendRooms/FriendRoads.ts';
import { LobbyAudioUtils } from './LobbyAudioUtils.ts';
import { LobbyWindows } from './LobbyWindows.ts';
import { goBack, switchLayer } from './layers.ts';
import type { CompanionPage } from './miniGame/companion.ts';
import { MiniGameLobby } from './miniGame/MiniGameLobby.ts';
import { HttpGetNotice } from './notices/announcement.ts';
import type { NormalRoomLayer } from './plaza/NormalRoomLayer.ts';
import type { Plaza } from './plaza/Plaza.ts';
import type { RoomListSortLayer } from './plaza/RoomListSortLayer.ts';
import { find_room_list, GASHAPON, roomAt, roomsOf } from './plaza/roomList.ts';
import { hideWithheld } from './release.ts';
import * as chores from './startUp.ts';

export * from './layers.ts';

/**
 * Most work is handed on: to the top bar, the plaza, `entry` for rooms, `friendRoads` for friends'
 * rooms and `miniGame`. The engine's hooks keep an order that matters: `onLoad` prepares,
 * `onEnable` starts listening and fills the view, `start` sends the requests, and `onDisable` and
 * `onDestroy` undo it.
 */
export class LobbyScene extends LobbyWindows {
  static override id = 'LobbyScene';

  topBar!: TopBar;
  plaza!: Plaza;
  expiryTip!: ExpiryTip;
  /**
   * This and `friendRoads` are made while the lobby is still being constructed, so they can keep
   * the reference but find no node or windows behind it yet.
   */
  readonly entry = new RoomEntry(this);
  readonly friendRoads = new FriendRoads(this);
  /**
   * Stays undefined outside the mini-game runtime and until `onLoad`, hence the `?.` at its uses.
   */
  private miniGame: MiniGameLobby | undefined;

  m_pLoadingLayer!: LoadingLayer;
  m_pTIpNodeComponent!: TipNode;
  m_pToastLayer!: ToastLayer;
  m_pGameLoadingLayer!: GameLoadingLayer;
  m_pNormalRoomLayer!: NormalRoomLayer;
  m_pRoomListSortLayer!: RoomListSortLayer;

  // The daily panel and the notices light their own dots; "H5" is everywhere outside the mini-game runtime.
  dayHint!: Node;
  dayHintH5!: Node;
  noticeHint!: Node;
  noticeHintH5!: Node;
  firendHint1!: Node;
  firendHint2!: Node;
  m_pPromotionTipAniNode!: Node;
  m_pRedBagTipAniNode!: Node;

  /**
   * Carries the decision from `onLoad` to `onEnable`, which does the clearing and lowers it, so
   * enabling the lobby again does not clear twice.
   */
  m_bNeedClearCache = false;

  /** Other screens keep calling a lobby that a table has replaced, or one that has not come yet. */
  private get isLive() {
    return this.node !== undefined && !this.destroyed;
  }

  /**
   * This table is built before `topBar` and `plaza` are assigned, so their handlers are arrows
   * that look them up when an event comes. The plain methods are not bound; they rely on the lobby
   * being given to `addObservers` as their target.
   */
  private readonly observers: Observers = {
    [Words.MSG_UPDATE_SELF_GOLD]: () => this.topBar.OnGoldChange(),
    [Words.MSG_UPDATE_SELF_DIAMOND]: this.OnDiamondChange,
    [Words.MSG_UPDATE_SELF_CHARM]: this.OnCharmChange,
    [Words.MSG_UPDATE_SELF_FACE]: () => this.topBar.OnFaceChange(),
    [Words.MSG_UPDATE_FACE_URL]: (userId: number, address: string) => this.topBar.OnFaceUrl(userId, address),
    [Words.MSG_UPDATE_SELF_MEMBER_INFO]: () => this.topBar.OnMemberInfoChange(),
    [Words.MSG_UPDATE_SELF_POSITION]: this.OnPositionChange,
    [Words.MSG_UPDATE_NEW_BROADCAST]: this.OnBroadcastNotify,
    [Words.MSG_UPDATE_FRIEND_RED_FLAG]: this.OnFriendRedFlag,
    [Words.MSG_RETURN_TO_PLAZA]: () => this.plaza.OnReturnPlazaNotify(),
    [Words.HINTKICKUSERMESSAGE]: this.OnShowGameHint,
    [Words.MSG_SHOW_SHOP_LAYER]: this.goShopLayer,
    [Words.MSG_PLAY_CLICK_BTN]: this.OnPlayBtnSound,
    [Words.MSG_SHOW_VIP_TIP_NODE]: this.OnShowVipTipNode,
  };

  // Life

  override onLoad() {
    super.onLoad();
    // Ahead of the rest, so that the room from before a replay is back in place when the lobby
    // first shows its rooms.
    g_the_game_room.endReplay();
    this.m_pLoadingLayer.setMode(INTERCEPT_MODE);
    // A server that stays silent ends in the same place as a failed entry: with `entry`, which
    // knows what was under way.
    this.m_pLoadingLayer.onTimeout = () => this.entry.giveUp();
    this.ShowRooms(0, true);
    this.m_bNeedClearCache = chores.isCacheClearingDue();
    // Android would show its own dialog, which cannot be taken back when the clearing is done.
    if (this.m_bNeedClearCache && !isAndroid())
      this.m_pTIpNodeComponent.showTipeNode('', '正在清理缓存，请稍候…', BtnEvent.MB_TIP_OK, true);
    g_the_web_socket.refreshUserData();
    this.miniGame = platform.miniGame && new MiniGameLobby(this, platform.miniGame);
    this.miniGame?.loadRecommend();
  }

  override onEnable() {
    // Both tables are taken off in `onDisable` with the same pairs of target and table; a pair
    // added here needs its counterpart there.
    addObservers(this, this.observers);
    addObservers(this.friendRoads, this.friendRoads.observers);
    this.topBar.init();
    this.plaza.refreshFriendTab();
    // After the observers are added, since the lobby's own dots are lit by the message that this
    // posts.
    this.announceFriendMessages();
    hideWithheld(this.node);
    refreshButtons(this);
    if (this.m_bNeedClearCache) {
      chores.clearCache();
      // Also closes the box that `onLoad` opened, so it is gone before the first frame.
      this.m_pTIpNodeComponent.node.active = this.m_bNeedClearCache = false;
    }
    this.expiryTip.checkMemberExpire();
    pulse(this.m_pPromotionTipAniNode, true);
    g_the_global_data._bool_friend_gold = false;
  }

  override start() {
    LobbyAudioUtils.init();
    // Importers see the change at once, for an exported `let` is a live binding. It is not taken
    // back when this lobby is destroyed, which is why the methods for other screens ask `isLive`.
    g_pRoomScene = this;
    g_the_global_data.set_curr_scene(Words.SCENE_ROOM);
    HttpGetNotice(this);
    HttpGetGameloadingMsg(this);
    chores.askDailyStates(this);
    chores.giveHealthAdvice();
    this.announceFriendMessages();
    this.plaza.OnReturnPlazaNotify();
    // Needs the start tick, so it has to come before the reset below, as does the health advice.
    this.m_pActiveLayer.HttpGetVersion(g_the_global_data.m_nStartTick);
    this.miniGame?.start();
    if (isWeChatGame()) this.m_pDayLayer.HttpGetGameList();
    // Used up: a lobby that opens later without a new logon finds 0 here and gives no health
    // advice.
    g_the_global_data.m_nStartTick = 0;
    // The lobby after it sees to the rest, which is offered once a day or joins a room.
    if (g_the_global_data.isLogonDue) return logOnAgain();
    chores.promptForUpdate(this);
    chores.preloadMainTable();
    // That market's payment must be ready before the shop is first opened.
    if (isMarketBuild()) this.m_pShopLayer.node.active = true;
    // Last, because it may lead straight out of the lobby into a room.
    this.friendRoads.autoEnterFriendRoom();
  }

  override update(dt: number) {
    pump(dt);
    g_the_face_manager.update(dt);
  }

  override onDisable() {
    removeObservers(this, this.observers);
    removeObservers(this.friendRoads, this.friendRoads.observers);
  }

  override onDestroy() {
    super.onDestroy();
    g_the_global_data.m_bJuShuFlig = false;
    // The mini-game's part lives outside the node tree's own cleaning up, so it is ended by hand.
    this.miniGame?.end();
    g_the_face_manager.clearAllImg();
  }

  // For other screens

  readonly find_room_list = find_room_list;

  SwitchLayer(layer: number, show: boolean) {
    if (this.isLive) switchLayer(this, layer, show);
  }

  OnEventPlaza(sender: Toggle | null, text: string) {
    if (this.isLive) this.plaza.OnEventPlaza(sender, text);
  }

  ShowRooms(selector: number, quick: boolean) {
    if (this.isLive) this.plaza.ShowRooms(selector, quick);
  }

  /**
   * `false` from a lobby that is not live, otherwise the answer of `entry`; callers need not check
   * first. `enter_friend_room` works the same way.
   */
  enter_room(room: struct_room_data) {
    return this.isLive && this.entry.enter_room(room);
  }

  enter_friend_room(kind: number, friends: readonly number[] = []) {
    return this.isLive && this.friendRoads.enter_friend_room(kind, friends);
  }

  /** `closable` 1 gives the visitor's tip its close button. */
  showSyncWXNode(show: boolean, closable = 0) {
    if (this.isLive) this.miniGame?.showSyncWXNode(show, closable);
  }

  showRecommend() {
    this.miniGame?.showRecommend();
  }

  jumpToMiniProgram(page?: CompanionPage) {
    return this.miniGame?.jumpToMiniProgram(page);
  }

  /**
   * Takes the first room of that kind and does nothing when the servers have none. Going through
   * `enter_room` brings the check for a live lobby with it.
   */
  OnClickEventGashapon() {
    const room = roomsOf(GASHAPON).at(0);
    if (room) this.enter_room(room);
  }

  setRedBagAni(on = false) {
    if (this.isLive) pulse(this.m_pRedBagTipAniNode, on);
  }

  onClickBtn(_sender: Button | null, text: string) {
    if (this.isLive) pressButton(this, text);
  }

  override LeaveLobby() {
    if (this.isLive) goBack(this);
  }

  // The room's callback

  override on_enter_room_start() {
    // Entering a room calls these in turn: start puts up the loading layer, connect lets it wait
    // for the next step, and finish passes the result to `entry`.
    this.m_pLoadingLayer.ShowLoading(true);
  }

  override on_enter_room_connect() {
    this.m_pLoadingLayer.awaitNext();
  }

  override on_enter_room_finish(code: number, text: string, error: number) {
    this.entry.on_enter_room_finish(code, text, error);
    refreshButtons(this);
  }

  override StartGame() {
    this.entry.StartGame();
  }

  // Observers

  OnDiamondChange() {
    // The amount is read from the global data and not from the event, so the order of several
    // messages does not matter. Charm is handled alike.
    this.topBar.SetDiamond(g_the_global_data.get_self_diamond());
    this.plaza.refreshFriendTab();
  }

  OnCharmChange() {
    this.topBar.SetCharm(g_the_global_data.get_self_charm());
    this.plaza.refreshFriendTab();
  }

  /** The frame observes this one. */
  override update_game_dress() {
    this.topBar.setLobbyTXK();
  }

  OnPositionChange() {
    // A position without a known room becomes an empty record, so the calls below get an object in
    // either case.
    const room = roomAt(g_the_global_data.m_nIsInGame) ?? new struct_room_data();
    // While the player is entering a room, that room is the current one, and a position arriving
    // meanwhile must not replace it. The plaza and the buttons follow the position regardless.
    if (!this.entry.isUnderWay) g_the_game_room.takePosition(room);
    this.plaza.showPosition(room);
    refreshButtons(this);
    this.entry.remindOfHand(room);
  }

  OnBroadcastNotify(event?: Words.NotifyData<struct_broadcast_data>) {
    // The event may be missing or carry no line; then the marquee is left as it is.
    const line = event?.GetData();
    if (line) Broadcast.showLine(line);
  }

  OnFriendRedFlag() {
    // Two nodes show the same dot, so both are set together; a count back at 0 puts them out
    // again.
    this.firendHint1.active = this.firendHint2.active = g_the_global_data.m_iNewMessageType !== 0;
  }

  /** Why a table has sent the player here. */
  OnShowGameHint(text: string) {
    this.entry.tell(serverRefusal(text));
  }

  OnPlayBtnSound() {
    LobbyAudioUtils.playMusic('button');
  }

  /**
   * Posted and not set directly, so that other listeners hear of it too. The 0 is only a filler:
   * `OnFriendRedFlag` reads the count itself. Without new messages nothing is sent.
   */
  private announceFriendMessages() {
    if (g_the_global_data.m_iNewMessageType !== 0)
      NotificationCenter.postNotification(Words.MSG_UPDATE_FRIEND_RED_FLAG, 0);
  }
}

/** The latest lobby that has started, also while a table runs; before the first, one without members. */
export let g_pRoomScene = new LobbyScene();
