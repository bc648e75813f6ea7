/** The root of every table scene: it pumps the connections, and hands what is not the game itself to the services. */

import { dispatch } from '../../base/codec/dispatch.ts';
import { addObservers, removeObservers } from '../../base/events/observers.ts';
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import type { tagUserData } from '../../base/messages/def/GlobalDef.ts';
import { SMT_CLOSE_GAME } from '../../base/messages/frame/GlobalFrame.ts';
import { SMT_BROADCAST_INFO, SMT_EJECT } from '../../base/messages/game/CMD_Game.ts';
import { g_the_face_manager } from '../../base/pictures/class_face_manager.ts';
import { pump } from '../../base/pump.ts';
import { g_the_game_room } from '../../base/room/class_game_room.ts';
import { GBK2UTF8 } from '../../base/text/textCodings.ts';
import * as Words from '../../base/vocabulary/index.ts';
import { RESULT_UNKNOWN } from '../../base/wire/listeners.ts';
import type { Node, Toggle } from '../../engine/index.ts';
import { isH5, keepScreenLit } from '../../platform/index.ts';
import type { LoadingLayer } from '../dialogs/LoadingLayer.ts';
import type { TipNode } from '../dialogs/TipScript.ts';
import { withoutMarks } from '../goldDemand.ts';
import { Blessings } from './Blessings.ts';
import { type KickRequest, Kicks, type ListRequest } from './Kicks.ts';
import { PlainGifts, Presents } from './Presents.ts';
import { type TablePlaces, USUAL_PLACES } from './places.ts';
import { Questions } from './Questions.ts';
import { Seats } from './Seats.ts';
import { Spending } from './Spending.ts';
import type { TableService } from './service.ts';
import { type ChatGame, type NoticeLine, TableWindows } from './TableWindows.ts';
import type { Feature, TableTraits } from './traits.ts';
import { type LeavingQuestion, Visit } from './Visit.ts';

/** A table states its traits, overrides the hooks that it needs and fills `gameMessages`. Life calls go to `super` too. */
export abstract class TableScene extends TableWindows {
  abstract readonly traits: TableTraits;

  // Bound by `tableOverlayMembers`
  m_pTIpNodeComponent!: TipNode;
  m_pLoadingLayer!: LoadingLayer;
  /** Where passing notices go: the toast, unless the scene binds a line of its own. */
  m_pTastLayer!: NoticeLine;

  /** By view seat. Flights and blessings begin and end at these nodes. */
  headNode: { readonly node: Node }[] = [];
  places: TablePlaces = USUAL_PLACES;
  /** With which a watcher asks for the cards. The game shows and hides it. */
  m_applyLookBtn?: Toggle;
  /** What only a player may press, whatever the state of the game. A watcher does not see it. */
  playersOnly: readonly Node[] = [];
  readonly chatGame?: ChatGame;

  readonly seats: Seats = new Seats(this);
  readonly visit: Visit = new Visit(this);

  private kicks?: Kicks;
  private letScreenSleep?: () => void;
  private readonly services: TableService[] = [
    {
      events: {
        [Words.MSG_SHOW_TIP_MESSAGE]: (text: string) => this.tellInPassing(text),
        // For whatever scene is up, which is this one when the next cannot be fetched.
        [Words.HINTKICKUSERMESSAGE]: (text: string) => this.OnShowTipMessage(withoutMarks(text)),
        [Words.MSG_SHOW_VIP_TIP_NODE]: () => this.OnShowVipTipNode(),
        [Words.MSG_PLAY_CLICK_BTN]: (data?: string) => this.OnPlayBtnSound(data),
      },
    },
  ];

  readonly spending = this.use(new Spending(this));
  readonly questions = this.use(new Questions(this));

  has(feature: Feature) {
    return this.traits.has.includes(feature);
  }

  /** Adds a service, before the table is enabled. */
  use<Service extends TableService>(service: Service) {
    this.services.push(service);
    return service;
  }

  override send_deduct_item(...request: Parameters<TableWindows['send_deduct_item']>) {
    return this.spending.begin(request.join(), request[2], () => super.send_deduct_item(...request));
  }

  /** As `send_deduct_item`, for what shows nothing by itself. */
  spend(...request: Parameters<TableWindows['send_deduct_item']>) {
    if (this.send_deduct_item(...request)) this.spending.showWait();
  }

  // What only the game knows

  /** Redraws the seats, after any arrival and any change of a user's status or gold. */
  abstract UpdateUserInfo(): void;

  /** The view seat that shows a chair, or −1. Unless overridden, seats are turned so that the player's own is fixed. */
  viewOf(chair: number) {
    return this.switch_to_view_id(chair);
  }

  /** False for a chair that stays empty at this table: it has no vote, and is offered to nobody. */
  isPlayingChair(_chair: number) {
    return true;
  }

  /** Before the seats are redrawn. At a new table, as against a return to the same, no old result may remain. */
  onOwnArrival(_chair: number, _isNewTable: boolean): void {}

  /** Its player is going, and can still be looked up. */
  onSeatVacated(view: number, _chair: number) {
    this.headNode[view].node.active = false;
  }

  /** What a seated player is asked before leaving now; with nothing, they stand up and go. */
  leavingQuestion(): LeavingQuestion | undefined {
    return undefined;
  }

  /** The player is leaving a gold table and keeps the seat: asks the server to play on for them. */
  handOverPlay(): void {}

  /** The connection is lost or the table closed, and the scene stays: no clock may run, no move be offered or made. */
  haltPlay(): void {}

  /** A re-entry has succeeded, and the users and the table's state are about to come anew. */
  clearForReentry(): void {}

  /** The player has asked for another table, which will come into this scene. */
  clearForNewTable(): void {}

  /** For a toolbar that must give way to the blessing panel. */
  showToolbar(_shown: boolean): void {}

  /** `data` is what a shared panel has posted with its click. */
  OnPlayBtnSound(_data?: string) {
    g_the_global_data.playMusic('button');
  }

  /** The banner slides in, or out, in so many seconds. What lies where it runs steps aside, or comes back. */
  giveWay(_toBanner: boolean, _seconds: number): void {}

  /** A system message that is meant for the banner. */
  showBroadcast(text: string) {
    this.m_pGameBroadCast?.show(text, false);
  }

  // Life

  override onAttach() {
    if (this.has('presents')) this.use(new Presents(this));
    if (this.has('plainGifts')) this.use(new PlainGifts(this));
    if (this.has('blessings')) this.use(new Blessings(this));
    if (this.has('kicks')) this.kicks = this.use(new Kicks(this));
  }

  /** The room hands over its users within this call, so the seats must be usable from `onLoad` on. */
  override onEnable() {
    g_the_game_room.set_game_frame_callback(this);
    g_the_game_room._bool_in_gamescene = true;
    for (const service of this.services) addObservers(service, service.events);
    g_the_global_data.set_curr_scene(Words.SCENE_GAME);
    g_the_global_data.m_bFromLogonToLobby = g_the_global_data.isHandUntold = false;
    this.letScreenSleep = keepScreenLit();
  }

  override start() {
    for (const service of this.services) service.start?.();
  }

  override update(dt: number) {
    pump(dt);
    g_the_face_manager.update(dt);
  }

  override onDisable() {
    this.letScreenSleep?.();
    g_the_game_room._bool_in_gamescene = false;
    for (const service of this.services) removeObservers(service, service.events);
  }

  override onDestroy() {
    super.onDestroy();
    g_the_face_manager.clearAllImg();
  }

  // The frame's hooks. A message that is too short is skipped: it must not cost the player the seat.

  override on_frame_message(sub: number, data: DataView, size: number) {
    super.on_frame_message(sub, data, size);
    for (const { messages } of this.services) dispatch(messages, sub, data, size);
    this.questions.heard(sub);
    return true;
  }

  override on_game_message(sub: number, data: DataView, size: number) {
    super.on_game_message(sub, data, size);
    return true;
  }

  override on_game_user_chat(sender: tagUserData, bytes: Uint8Array) {
    this.chat?.hearLine(sender, GBK2UTF8(bytes));
    return true;
  }

  override on_system_message(type: number, bytes: Uint8Array) {
    const text = withoutMarks(GBK2UTF8(bytes));
    const { unspokenNotice } = this.traits;
    if (!(type & SMT_BROADCAST_INFO)) this.spending.answered();
    if (!text) return true;
    if (type & SMT_EJECT) {
      if (!unspokenNotice || !text.includes(unspokenNotice)) this.m_pTIpNodeComponent.notice(text);
    } else if (type & SMT_BROADCAST_INFO) this.showBroadcast(text);
    else if (!(type & SMT_CLOSE_GAME)) this.m_pTastLayer.ShowMsg(text); // `on_game_close` tells why it closes
    return true;
  }

  override on_game_user_enter(user: tagUserData, chair: number, watching: boolean) {
    if (user.dwUserID === this._int_user_id) {
      for (const node of this.playersOnly) node.active = !watching;
      // It has shown since another table was asked for.
      this.m_pLoadingLayer.ShowLoading(false);
      const isNewTable = this.visit.arrive(user);
      this.onOwnArrival(chair, isNewTable);
      for (const service of this.services) service.onOwnArrival?.(isNewTable);
    }
    this.onUsersChanged();
  }

  /** A watcher who leaves from behind a player changes nothing. */
  override on_game_user_left(user: tagUserData, chair: number, _watching: boolean) {
    this.spending.userLeft(user.dwUserID);
    const seat = this.seats.find(chair);
    if (seat && this.get_user_data(chair)?.dwUserID === user.dwUserID) this.onSeatVacated(seat.view, chair);
  }

  override on_game_user_status(_user: tagUserData, _chair: number, _watching: boolean) {
    this.onUsersChanged();
  }

  override on_game_user_data(user: tagUserData, chair: number, watching: boolean) {
    super.on_game_user_data(user, chair, watching);
    this.onUsersChanged();
  }

  override on_game_close(text: string) {
    this.haltServices();
    this.visit.closedByServer(text);
  }

  override on_seat_refused(text: string) {
    this.haltServices();
    this.visit.seatRefused(text);
  }

  override on_socket_close() {
    this.reconnect('网络连接断开，尝试重新连接…');
  }

  override on_socket_timeout() {
    this.reconnect('网络连接超时，尝试重新连接…');
  }

  override on_enter_room_connect() {
    this.visit.reentry.connected();
  }

  override on_enter_room_finish(code: number, text: string, error: number) {
    this.visit.reentry.answered(code, text, error);
  }

  override StartGame() {
    this.visit.reentry.succeeded();
  }

  override doTiRenAction(request: KickRequest) {
    this.kicks?.kick(request);
  }

  override doLaHeiAction(topic: string) {
    this.m_pLHInfoLayer?.ShowLayer(true, topic);
  }

  override get_lahei_manage_list(request: ListRequest) {
    this.kicks?.askForList(request);
  }

  /** The browser's "back" may be a slide over the cards. Cut off from a hand, the table could not ask, and stays. */
  override OnKeyBackPress() {
    if (!isH5() || !this.visit.reentry.isHandAway) super.OnKeyBackPress();
  }

  // For the table's buttons and panels

  override LeaveGame() {
    this.visit.leave();
  }

  /** Goes to the lobby and keeps the seat. */
  on_btn_return_ok() {
    this.visit.stepAway();
  }

  /** Without a connection there is no other table to go to. */
  changeTable() {
    if (this.visit.reentry.isCutOff) return;
    this.clearForNewTable();
    this.m_pLoadingLayer.ShowLoading(true);
    this.re_sit_down(false);
  }

  OnClickHead(view: number) {
    const user = this.get_user_data(this.seats.chairAt(view));
    if (user) this.m_pFriendLayer?.FriendInfoLayer.ShowLayer(true, user.dwUserID);
  }

  OnShowTipMessage(text: string) {
    this.m_pTIpNodeComponent.notice(text);
  }

  /** For what may come at any time: once the table is closed, its box is the way out. */
  tellInPassing(text: string) {
    if (this.get_self_user_data()) this.OnShowTipMessage(text);
    else this.m_pTastLayer.ShowMsg(text);
  }

  OnShowVipTipNode() {
    if (this.m_pVipTipNode) this.m_pVipTipNode.showNode(true, false);
    else this.OnShowTipMessage('该功能仅限会员使用');
  }

  protected onUsersChanged() {
    this.UpdateUserInfo();
  }

  /** A quick re-entry would take the word on what was being bought off the screen, so it comes again after it. */
  protected reconnect(reason: string) {
    const news = this.spending.isUnanswered ? RESULT_UNKNOWN : undefined;
    this.haltServices();
    this.visit.reentry.begin(reason, news);
  }

  private haltServices() {
    for (const service of this.services) service.halt?.();
  }
}
