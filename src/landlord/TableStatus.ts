/** What the table shows apart from the cards: who is there, the buttons between hands, the stake and the rule. */

import { state } from '../base/global/state.ts';
import { type tagUserData, US_OFFLINE, US_READY } from '../base/messages/def/GlobalDef.ts';
import { GS_FREE } from '../base/messages/frame/GlobalFrame.ts';
import { USER_RIGHT_ROBOT } from '../base/model/users.ts';
import { g_the_game_room } from '../base/room/class_game_room.ts';
import { gbkText } from '../base/text/textCodings.ts';
import { Component, finder, type Label, type Node } from '../engine/index.ts';
import { HN_MODE_INVITE, HN_MODE_NORMAL, HN_MODE_SIT } from '../Public/Constant.ts';
import { fitInto } from '../Public/kit/index.ts';
import { handsPlayed, isFriendRoom, isMatchRoom, isNoCheatRoom, nicknameOf } from '../Public/table/index.ts';
import { purseText } from '../Public/table/SeatHead.ts';
import { isWeChatGame } from '../platform/index.ts';
import { COUNTER } from './counter/JPQInfo.ts';
import type { LandlordScene } from './LandlordScene.ts';
import { type CMD_S_Message, SELFVIEWSEAT } from './logic/messages.ts';

const RULE_MARGIN = 30;
/** For the base score, between the top bar's frame and the bottom cards. */
const BASE_ROOM = 126;

export class TableStatus extends Component {
  m_pBtnStart!: Node;
  m_pBtnChange!: Node;
  dissolveButton!: Node;
  dissolveMatchButton!: Node;
  /** Says where the dissolve button has gone in the mini-game runtime. */
  dissolveTip!: Node;
  /** Only a table that has it follows the ways of a no-cheat room. */
  waitingHint: Node | undefined;
  watchingSign!: Node;
  /** The base score. */
  m_Mutiple!: Label;
  isBaseKnown = false;
  m_RuleBack!: Node;
  rule!: Label;
  /** Until the first deal a friend room's number stands large, to be read out. */
  numberPlate!: Node;
  roomNumber!: Label;

  constructor(private readonly table: LandlordScene) {
    super();
  }

  private get seeksCompany() {
    return !!this.waitingHint && isNoCheatRoom();
  }

  private get others() {
    return this.table.marks.filter(({ view }) => view !== SELFVIEWSEAT);
  }

  /** `restoring`: the scene has just been rebuilt, so a no-cheat room is already looking for company. */
  UpdateButton(restoring: boolean) {
    const { table } = this;
    if (!table.get_self_user_data()) return;
    if (state._bool_replay) return this.withdrawButtons();
    const isSeatFixed = this.seeksCompany || isFriendRoom() || (isMatchRoom() && handsPlayed() > 0);
    const mayDissolve = isFriendRoom() && !table.isWatching && !table.isSeriesOver();
    this.offerReady(table.isAwaited && !(restoring && this.seeksCompany) && !table.isSeriesPlayed());
    this.m_pBtnChange.active = table.get_game_status() === GS_FREE && !isSeatFixed && !table.isWatching;
    if (table.isAwaited && this.seeksCompany) this.showWaiting(true);
    this.dissolveButton.active = mayDissolve && !isWeChatGame();
    this.dissolveTip.active = mayDissolve && isWeChatGame();
    this.dissolveMatchButton.active = isMatchRoom() && !isFriendRoom() && !table.isWatching;
    this.watchingSign.active = table.isWatching;
    table.m_applyLookBtn.node.active = table.isWatching;
    this.numberPlate.active = isFriendRoom() && handsPlayed() === 0 && !state._bool_replay;
    this.roomNumber.text = g_the_game_room._the_table_info2.pass;
  }

  /** Nobody is sought before the player is ready, and the waiting hint says so. */
  offerReady(isOffered: boolean) {
    this.m_pBtnStart.active = isOffered;
    if (!this.waitingHint) return;
    finder(this.waitingHint)('ReadyFirst').active = isOffered;
    finder(this.waitingHint)('Seeking').active = !isOffered;
  }

  withdrawButtons() {
    const { m_pBtnStart, m_pBtnChange, dissolveButton, dissolveMatchButton, table } = this;
    for (const button of [m_pBtnStart, m_pBtnChange, dissolveButton, dissolveMatchButton, table.m_applyLookBtn.node])
      button.active = false;
  }

  UpdateUserInfo() {
    const { table } = this;
    if (!table.get_self_user_data()) return;
    for (const [view, head] of table.headNode.entries()) {
      const player = table.seats.playerAt(view);
      head.node.active = !!player;
      table.m_pImgReady[view].active = player?.cbUserStatus === US_READY;
      if (player) this.showPlayer(view, player);
      else head.SetMode(table.isWatching ? HN_MODE_SIT : HN_MODE_INVITE);
    }
    this.showAssets();
  }

  /** The result panel repeats the player's purse. */
  showAssets() {
    const player = this.table.seats.playerAt(SELFVIEWSEAT);
    if (player) this.table.m_pSettlementLayer.shengNum.text = purseText(player);
  }

  /** A hand is under way, newly dealt or restored. */
  showDeal() {
    for (const node of [this.m_pBtnStart, this.m_pBtnChange, this.numberPlate, ...this.table.m_pImgReady])
      node.active = false;
    this.showWaiting(false);
    for (const seat of this.others) seat.cardBack.active = true;
  }

  showBase(score: number | string) {
    this.isBaseKnown = true;
    fitInto(BASE_ROOM, this.m_Mutiple, `底分：${score}`);
  }

  /** A no-cheat room shows the other players only while a hand runs. */
  preOfCheating_HeadNode_visable(isShown: boolean) {
    if (this.seeksCompany) for (const seat of this.others) seat.node.active = isShown;
  }

  OnSubGameRule({ szMessage }: CMD_S_Message) {
    const { m_pGameRankLayer, m_pJPQInfo } = this.table;
    const text = gbkText(szMessage);
    this.table.rule = text;
    this.showRule();
    this.m_RuleBack.active = true;
    if (!isFriendRoom()) return;
    m_pGameRankLayer?.showRankBtnNode(text.includes('金币') && !state._bool_replay);
    this.table.refreshRanking();
    if (!text.includes('禁用记牌器')) return;
    m_pJPQInfo.showJPQInfo(COUNTER.hidden);
    m_pJPQInfo.notUseJPQFlag = 1;
  }

  /** A friend room's has its number with it, and may have that of the hand. */
  showRule() {
    const { table } = this;
    this.rule.text = isFriendRoom()
      ? `${table.sharedRule()}${table.beforeRoomNumber}房号${g_the_game_room._the_table_info2.pass}`
      : table.rule;
    this.m_RuleBack.width = this.rule.textWidth + RULE_MARGIN;
  }

  private showWaiting(isShown: boolean) {
    if (this.waitingHint) this.waitingHint.active = isShown;
  }

  private showPlayer(view: number, player: tagUserData) {
    const head = this.table.headNode[view];
    head.SetMode(HN_MODE_NORMAL);
    head.SetUserData(player);
    this.table.client.m_strNickName[player.wChairID] = nicknameOf(player.dwUserID);
    if (view !== SELFVIEWSEAT && !this.table.isAwaited) this.showWaiting(false);
    if (player.cbUserStatus === US_READY) this.table.onSeatReady();
    if (player.cbUserStatus === US_OFFLINE && !(player.dwUserRight & USER_RIGHT_ROBOT)) head.SetOffline();
  }
}
