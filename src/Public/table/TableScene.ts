/** The root of every table scene: it pumps the connections and hands what is not the game itself to the services. */

import { dispatch } from '../../base/codec/dispatch.ts';
import { addObservers, removeObservers } from '../../base/events/observers.ts';
import { class_game_frame } from '../../base/frame/class_game_frame.ts';
import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import type { tagUserData } from '../../base/messages/def/GlobalDef.ts';
import { g_the_face_manager } from '../../base/pictures/class_face_manager.ts';
import { g_the_game_room } from '../../base/room/class_game_room.ts';
import {
  MSG_PLAY_CLICK_BTN,
  MSG_SHOW_TIP_MESSAGE,
  MSG_SHOW_VIP_TIP_NODE,
  SCENE_GAME,
} from '../../base/vocabulary/index.ts';
import type { Node } from '../../engine/index.ts';
import type { DialogLayer } from '../dialogs/DialogLayer.ts';
import type { LoadingLayer } from '../dialogs/LoadingLayer.ts';
import type { TipNode } from '../dialogs/TipScript.ts';
import type { ToastLayer } from '../dialogs/ToastLayer.ts';
import { Blessings } from './Blessings.ts';
import { dressClock } from './clockDress.ts';
import { DissolveVote } from './DissolveVote.ts';
import type { DissRoomLayer } from './DissRoomLayer.ts';
import { type KickRequest, Kicks, type ListRequest } from './Kicks.ts';
import { Presents } from './Presents.ts';
import type * as Panels from './panels.ts';
import { dressOf, isFriendRoom } from './room.ts';
import { Seats } from './Seats.ts';
import type { TableService, TableTraits } from './service.ts';
import { Visit } from './Visit.ts';

/** A table states its traits, answers the abstract questions and fills `gameMessages`. Life calls go to `super` too. */
export abstract class TableScene extends class_game_frame {
  abstract readonly traits: TableTraits;

  // Bound by `tableOverlayMembers`
  m_pTIpNodeComponent!: TipNode;
  m_pTastLayer!: ToastLayer;
  m_pLoadingLayer!: LoadingLayer;
  m_pDialogLayer!: DialogLayer;
  m_pDissRoomLayer!: DissRoomLayer;

  // By view seat
  headNode: Panels.SeatWidget[] = [];
  m_pImgReady: Node[] = [];

  // A table that lacks one of these still accepts its messages.
  m_pGameAnimationLayer: Panels.PropAnimations | null = null;
  m_pGameBlessLayer: Panels.BlessingPanel | null = null;
  m_pLHInfoLayer: Panels.BlacklistPanel | null = null;
  m_pVipTipNode: Panels.MembershipOffer | null = null;
  m_pGameRankLayer: Panels.RankingPanel | null = null;
  m_pFastPayLayer: Panels.QuickTopUp | null = null;
  m_pFriendLayer: Panels.FriendOverlay | null = null;

  /** The chair that an invitation offers: that of the empty seat pressed last. */
  m_nInviteChair = 0;

  readonly seats: Seats = new Seats(this);
  readonly visit: Visit = new Visit(this);
  readonly vote: DissolveVote = new DissolveVote(this);
  readonly presents: Presents = new Presents(this);
  readonly blessings: Blessings = new Blessings(this);
  readonly kicks: Kicks = new Kicks(this);

  /** A table adds its own before it is enabled. */
  protected readonly services: TableService[] = [
    this.vote,
    this.presents,
    this.blessings,
    this.kicks,
    {
      events: {
        [MSG_SHOW_TIP_MESSAGE]: (text: string) => this.OnShowTipMessage(text),
        [MSG_SHOW_VIP_TIP_NODE]: () => this.OnShowVipTipNode(),
        [MSG_PLAY_CLICK_BTN]: () => this.OnPlayBtnSound(),
      },
    },
  ];

  // What only the game knows

  /** Whether a hand is running that a seated player would leave unfinished. */
  abstract isInHand(): boolean;

  /** Whether the series of a friend room has ended. */
  abstract isSeriesOver(): boolean;

  /** Redraws the seats, after any arrival and any change of a user's status or gold. */
  abstract UpdateUserInfo(): void;

  /** Before the seats are redrawn. At a new table, as against a return to the same, no old result may remain. */
  onOwnArrival(_chair: number, _isNewTable: boolean): void {}

  /** The player is leaving a gold table and keeps his seat: asks the server to play on for him. */
  handOverPlay(): void {}

  /** The connection is lost or the table closed, and the scene stays: no clock may run, no move be offered or made. */
  haltPlay(): void {}

  /** A re-entry has succeeded, and the users and the table's state are about to come anew. */
  clearForReentry(): void {}

  // Life

  /** The room hands over its users within this call, so the seats must be usable from `onLoad` on. */
  override onEnable() {
    g_the_game_room.set_game_frame_callback(this);
    g_the_game_room._bool_in_gamescene = true;
    for (const service of this.services) addObservers(service, service.events);
    g_the_global_data.set_curr_scene(SCENE_GAME);
    g_the_global_data.m_bFromLogonToLobby = false;
    if (!isFriendRoom() || g_the_global_data._bool_replay) this.m_pGameRankLayer?.showRankBtnNode(false);
  }

  override start() {
    this.m_pGameBlessLayer?.setGameIdAndPos(this.traits.kind);
  }

  override update(dt: number) {
    g_the_game_room.update();
    g_the_web_socket.update(dt);
    g_the_face_manager.update(dt);
  }

  override onDisable() {
    g_the_game_room._bool_in_gamescene = false;
    for (const service of this.services) removeObservers(service, service.events);
  }

  override onDestroy() {
    super.onDestroy();
    g_the_face_manager.clearAllImg();
  }

  // The frame's hooks

  override on_frame_message(sub: number, data: DataView, size: number) {
    super.on_frame_message(sub, data, size);
    for (const { messages } of this.services) dispatch(messages, sub, data, size);
    return true;
  }

  override on_game_user_enter(user: tagUserData, chair: number, _watching: boolean) {
    if (user.dwUserID === this._int_user_id) {
      this.onOwnArrival(chair, this.visit.arrive(user));
      this.blessings.placeOwn();
    }
    this.UpdateUserInfo();
  }

  override on_game_user_left(user: tagUserData, chair: number, _watching: boolean) {
    this.seats.vacate(user, chair);
  }

  override on_game_user_status(_user: tagUserData, _chair: number, _watching: boolean) {
    this.UpdateUserInfo();
  }

  override on_game_user_data(user: tagUserData, chair: number, watching: boolean) {
    super.on_game_user_data(user, chair, watching);
    this.UpdateUserInfo();
  }

  override on_game_close(text: string) {
    this.visit.closedByServer(text);
  }

  override on_socket_close() {
    this.visit.reconnect('网络连接断开，尝试重新连接...');
  }

  override on_socket_timeout() {
    this.visit.reconnect('网络连接超时，尝试重新连接...');
  }

  override on_enter_room_finish(code: number, text: string, error: number) {
    this.visit.reentry.answered(code, text, error);
  }

  override StartGame() {
    this.visit.reentry.succeeded();
  }

  override doTiRenAction(request: KickRequest) {
    this.kicks.kick(request);
  }

  override doLaHeiAction(topic: string) {
    this.m_pLHInfoLayer?.ShowLayer(true, topic);
  }

  override get_lahei_manage_list(request: ListRequest) {
    this.kicks.askForList(request);
  }

  // For the table's buttons and panels

  /** Asks first where leaving has a price. */
  override LeaveGame() {
    this.visit.leave();
  }

  /** Goes to the lobby and keeps the seat. */
  on_btn_return_ok() {
    this.visit.stepAway();
  }

  onDissroomEvent() {
    this.vote.proposeForRoom();
  }

  OnClickSeat(view: number) {
    this.seats.pressSeat(view);
  }

  OnClickHead(view: number) {
    this.seats.pressHead(view);
  }

  /** The sender "noaction" refreshes the panel without its animation. */
  onClickRank(sender?: unknown) {
    this.OnPlayBtnSound();
    this.m_pGameRankLayer?.showLayer(true, sender !== 'noaction');
    this.m_pGameRankLayer?.SetRankInfo(this.players());
  }

  /** `who` is the own user id or a chair. */
  setClockDress(who: number, clock: Node) {
    if (who === this._int_user_id) return dressClock(clock, g_the_global_data.getSelfUseingDress());
    const user = this.get_user_data(who);
    if (user) dressClock(clock, dressOf(user.dwUserID));
  }

  OnShowTipMessage(text: string) {
    this.m_pTIpNodeComponent.notice(text);
  }

  OnShowVipTipNode() {
    this.m_pVipTipNode?.showNode(true, false);
  }

  OnPlayBtnSound() {
    g_the_global_data.playMusic('button');
  }
}
