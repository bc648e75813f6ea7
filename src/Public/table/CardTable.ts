/** A table of hands: seats to sit down on or invite to, ready marks, a friend room's series, its vote and its replay. */

import { g_config } from '../../base/global/class_config.ts';
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { CopyAndOpenWX } from '../../base/host/interfaceHelpers.ts';
import { type tagUserData, US_READY } from '../../base/messages/def/GlobalDef.ts';
import { GS_FREE } from '../../base/messages/frame/GlobalFrame.ts';
import { g_the_game_room } from '../../base/room/class_game_room.ts';
import { type Node, noteMove } from '../../engine/index.ts';
import { HN_MODE_INVITE, HN_MODE_SIT } from '../Constant.ts';
import type { DialogLayer } from '../dialogs/DialogLayer.ts';
import { dressClock } from './clockDress.ts';
import { DissolveVote } from './DissolveVote.ts';
import type { DissRoomLayer } from './DissRoomLayer.ts';
import { dressOf, enteredKind, handsPlayed, isFriendRoom, isWatching } from './room.ts';
import { TableScene } from './TableScene.ts';
import type { SeatWidget } from './TableWindows.ts';
import type { LeavingQuestion } from './Visit.ts';

const LEAVE_HAND = '现在离开将自动托管到本局游戏结束，确定要离开？';
const NOT_READY = '长时间未准备，您已自动离开牌桌，请重新进入';
const LEAVE_SERIES = '现在离开将导致其他玩家等待，确定要离开？';
const HOLD_ROOM = '您是否希望保留当前房间，等待其他好友加入？保留房间期间将无法进入金币场。';

export abstract class CardTable extends TableScene {
  // Bound by `cardTableOverlayMembers`
  m_pDialogLayer!: DialogLayer;
  m_pDissRoomLayer!: DissRoomLayer;

  // By view seat
  declare headNode: SeatWidget[];
  m_pImgReady: Node[] = [];

  /** Holds the buttons between hands, which come up where a finger may still be on a card or a claim. */
  freeButtons?: Node;

  /** The table's rule, as the server has told it. */
  rule = '';

  /** The chair that an invitation offers: that of the empty seat pressed last. */
  m_nInviteChair = 0;

  readonly vote: DissolveVote = new DissolveVote(this);

  /** Whether a hand is running that a seated player would leave unfinished. */
  abstract isInHand(): boolean;

  /** The table waits for the player to get ready. */
  get isAwaited() {
    const own = this.get_self_user_data();
    return !!own && own.cbUserStatus < US_READY && !this.isSeriesOver();
  }

  /** Whether the series of a friend room has ended. */
  isSeriesOver() {
    return false;
  }

  /** A friend room's rule, as a shared invitation tells it. */
  sharedRule() {
    return this.rule;
  }

  /** Passes an invitation on in the mini-game runtime, with the kind's picture. */
  shareCard(title: string, query: string) {
    const picture = g_config.m_strShareImgUrl.find(enteredKind());
    if (picture) CopyAndOpenWX(title, query, picture);
  }

  override set_game_status(status: number) {
    const isHandOver = status === GS_FREE && this.get_game_status() !== GS_FREE;
    if (isHandOver && this.freeButtons) noteMove(this.freeButtons);
    super.set_game_status(status);
  }

  override onAttach() {
    super.onAttach();
    if (this.has('vote')) this.use(this.vote);
  }

  override onEnable() {
    super.onEnable();
    const isReplay = g_the_global_data._bool_replay;
    if (isReplay || !isFriendRoom()) this.m_pGameRankLayer?.showRankBtnNode(false);
    if (!isReplay || !this.m_pReplayLayer) return;
    this.m_pReplayLayer.node.active = true;
    this.m_pReplayLayer.StartCount();
  }

  override update(dt: number) {
    super.update(dt);
    if (g_the_global_data._bool_replay) this.m_pReplayLayer?.update_tip();
  }

  /** The bill of a finished series stays until it is closed. A watcher may read on when the players have left. */
  override on_game_close(text: string) {
    const own = this.get_self_user_data();
    const isTold = text && !(own && isWatching(own));
    if (isTold || !this.isSeriesOver()) super.on_game_close(text);
    else this.close_game();
  }

  /** A finished series has no table to return to, and the try would take the bill away. */
  protected override reconnect(reason: string) {
    if (!this.isSeriesOver()) super.reconnect(reason);
  }

  override leavingQuestion(): LeavingQuestion | undefined {
    if (!isFriendRoom()) return this.isInHand() ? LEAVE_HAND : undefined;
    if (this.isSeriesOver()) return undefined;
    if (handsPlayed() > 0) return LEAVE_SERIES;
    return () =>
      this.m_pDialogLayer.ask(HOLD_ROOM, ['保留房间', this.visit.stepAway], ['解散房间', this.vote.on_btn_diss_ok]);
  }

  override on_game_user_left(user: tagUserData, chair: number, watching: boolean) {
    super.on_game_user_left(user, chair, watching);
    this.refreshRanking(user);
  }

  override onSeatVacated(view: number, chair: number) {
    super.onSeatVacated(view, chair);
    const readyMark = this.m_pImgReady[view];
    if (readyMark) readyMark.active = false;
    const own = this.get_self_user_data();
    if (!own || !this.isPlayingChair(chair)) return;
    if (isWatching(own)) this.headNode[view].SetMode(HN_MODE_SIT);
    else if (chair !== own.wChairID) this.headNode[view].SetMode(HN_MODE_INVITE);
  }

  protected override onUsersChanged() {
    super.onUsersChanged();
    this.refreshRanking();
  }

  // For the table's buttons and panels

  /** A watcher sits down on an empty seat; a player invites a friend to it. */
  OnClickSeat(view: number) {
    const own = this.get_self_user_data();
    const chair = this.seats.chairAt(view);
    if (!own || !this.isPlayingChair(chair)) return;
    const mode = this.headNode[view]?.m_nMode;
    if (mode === HN_MODE_SIT) g_the_game_room.sit_down_from_look(own.wTableID, chair);
    if (mode !== HN_MODE_INVITE) return;
    this.m_nInviteChair = chair;
    this.m_pFriendLayer?.InviteLayer.ShowLayer(true);
  }

  /** A player leaves no hand for another table; a watcher who waits for a chair may. */
  override changeTable() {
    if (this.get_game_status() === GS_FREE || this.is_look_mode()) super.changeTable();
  }

  /** The player counts as ready before the room says so, or any other news would offer the button again. */
  override send_ready_data(...message: Parameters<TableScene['send_ready_data']>) {
    const isSent = super.send_ready_data(...message);
    const own = this.get_self_user_data();
    if (isSent && own) own.cbUserStatus = Math.max(own.cbUserStatus, US_READY);
    this.UpdateUserInfo();
    return isSent;
  }

  /** The ready clock has run out. */
  closeUnready() {
    if (this.isAwaited) this.on_game_close(NOT_READY);
  }

  onDissroomEvent() {
    this.vote.proposeForRoom();
  }

  onClickRank() {
    this.m_pGameRankLayer?.showLayer(true);
    this.refreshRanking();
  }

  refreshRanking(leaver?: tagUserData) {
    if (this.m_pGameRankLayer?.isOpen)
      this.m_pGameRankLayer.SetRankInfo(this.players().filter((user) => user !== leaver));
  }

  /** `who` is the player's user id or a chair. */
  setClockDress(who: number, clock: Node) {
    if (who === this._int_user_id) return dressClock(clock, g_the_global_data.getSelfUseingDress());
    const user = this.get_user_data(who);
    if (user) dressClock(clock, dressOf(user.dwUserID));
  }
}
