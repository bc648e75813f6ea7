/** From one hand to the next: the deal, the start of play, the stakes, the end, and getting ready again. */

import { state } from '../base/global/state.ts';
import { GS_FREE } from '../base/messages/frame/GlobalFrame.ts';
import { handsPlayed, isFriendRoom, isNoCheatRoom } from '../Public/table/index.ts';
import { AudioUtils } from './AudioUtils106.ts';
import type { DDZScene } from './DDZScene.ts';
import { HintData } from './HintData.ts';
import { g_GameData } from './logic/GameClientData106.ts';
import * as M from './logic/GameMessage106.ts';

/** Who is not ready within this time gives up the seat. */
const FREE_SECONDS = 20;

/**
 * Takes the table through a hand, from the deal to the moment the player is ready for the next.
 * Server messages drive the first part; they write stakes and scores into the shared `g_GameData`
 * and show them through the table. Both kinds of ending pass through `closeHand`, which frees the
 * table without wiping the result. The wiping is left to `ClearTableFlag`, run when the player
 * goes on or, for a watcher, at the next deal. The detailed multiples must arrive before the end
 * of the hand, because the settlement reads them.
 */
export class HandCycle {
  constructor(private readonly table: DDZScene) {}

  OnSubSendCard({ wCurrentUser, bCardData, bCardCount }: M.CMD_S_SendCard) {
    const { table } = this;
    table.set_game_status(M.GS_WK_CONFIRMLAND);
    table.removeClock();
    // A player's table was cleared by `playOn`. Somebody who only watches may not have gone
    // through it, so the last hand is cleared away here.
    if (table.isWatching) this.ClearTableFlag();
    table.status.showDeal();
    table.m_pSettlementLayer.node.active = false;
    // A recording gives the hands through its own open-hand message, possibly before the deal, so
    // the deal leaves them alone.
    if (!state._bool_replay) table.cardMgr.setSelfHandCards(bCardData, bCardCount);
    AudioUtils.playNoise('deal');
    if (table.mayAct(wCurrentUser)) table.bidding.offerLook();
  }

  OnSubGameStart({ wCurrentUser, bBackCard }: M.CMD_S_GameStart) {
    const { table } = this;
    table.m_pJPQInfo.clearLeftAndRecdCards();
    table.m_pJPQInfo.showLeftCardNode();
    table.set_game_status(M.GS_WK_PLAYING);
    table.buttons.withdraw();
    table.m_pSettlementLayer.node.active = false;
    table.cardMgr.setTopCard(bBackCard);
    for (const seat of table.marks) seat.hideTableFlag();
    // The last play is emptied before the turn is passed, so that the first player leads instead
    // of facing a play from the hand before.
    table.tricks.setLastPlay([]);
    table.tricks.passTurnTo(wCurrentUser);
  }

  OnSubGameMulinfo({ MulChair, dwMultiple, bShow }: M.CMD_S_GameMulInfo) {
    this.setMultiple(MulChair, dwMultiple, !!bShow);
  }

  OnSubDetailGameMul({ detailGameMul }: M.CMD_S_DetailGameMul) {
    g_GameData.m_cDetailGameMul = detailGameMul;
  }

  OnSubBasePoint({ lBasePoint }: M.CMD_S_BasePoint) {
    this.table.status.preOfCheating_HeadNode_visable(true);
    g_GameData.m_nBasePoint = lBasePoint;
    if (!isFriendRoom()) this.table.status.showBase(lBasePoint);
  }

  OnSubGameEnd(result: M.CMD_S_GameEnd) {
    const { table } = this;
    // This is the stored array itself, not a copy: the loop below writes the scores straight into
    // `g_GameData`.
    const results = isFriendRoom() ? g_GameData.m_nWinLoseScore : g_GameData.m_nWinLoseGold;
    this.closeHand();
    this.showRemainingCards(result);
    g_GameData.m_bSpringMul = result.wSpring;
    // Scores come by chair and are kept by view. With the own player on chair 0 and view 1,
    // `results[1]` takes `lGameScore[0]`. A chair without a score counts as 0.
    for (const { view } of table.marks) results[view] = result.lGameScore[table.switch_to_chair_id(view)] ?? 0;
    if (!isFriendRoom()) table.status.showBase(0);

    const detail = g_GameData.m_cDetailGameMul[g_GameData.GetMyChair()] ?? new M.DetailGameMul();
    table.m_pSettlementLayer.ShowLayer(detail, table);
    table.status.showAssets();
    // Friend rooms and watchers get no countdown, so nobody there is made to leave for not being
    // ready.
    if (!isFriendRoom() && !table.isWatching) this.clockGameFree();
  }

  OnSubGameEnd2(bill: M.CMD_S_GameEnd2) {
    g_GameData.m_bDiss = true;
    this.closeHand();
    this.table.status.UpdateButton(false);
    this.table.m_pSettlementLayer.readyBtn.active = false;
    this.table.m_pEndLayer?.ShowRoundEnd(bill);
  }

  /** A multiple of 0 changes nothing. */
  setMultiple(chair: number, multiple: number, isShown = true) {
    if (!multiple) return;
    if (isShown) this.table.seatOf(chair)?.showMultiple(multiple);
    // Only the own multiple is stored; another chair's is at most shown at its seat.
    if (this.table.isOwnChair(chair)) g_GameData.m_nGameMul = multiple;
  }

  /**
   * One count drives two clock faces, at the seat and on the settlement layer. When it reaches
   * zero the player leaves the game, so whoever goes on must stop it first.
   */
  clockGameFree() {
    const { table } = this;
    const faces = [table.clockFaces[M.SELFVIEWSEAT], table.m_pSettlementLayer.clock];
    for (const { node } of faces) table.setClockDress(table._int_user_id, node);
    table.clock.count({ seconds: FREE_SECONDS, faces, isOwn: true, onZero: () => table.LeaveGame() });
  }

  /** The table's ready button. The company of a new friend table stays together in any room. */
  ready() {
    // While the table is not free, the button merely clears the card counter and no ready message
    // goes out.
    if (this.table.get_game_status() !== GS_FREE) this.table.m_pJPQInfo.clearLeftAndRecdCards();
    else this.playOn(isFriendRoom() && handsPlayed() === 0);
  }

  /** A no-cheat room finds new company for every hand. */
  playOn(staySeated = false) {
    const { table } = this;
    table.m_pJPQInfo.clearLeftAndRecdCards();
    // Without this the count started by `clockGameFree` would run on and take a player who is
    // already ready out of the game.
    table.removeClock();
    this.ClearTableFlag();
    if (isNoCheatRoom() && !staySeated) table.sit_and_ready();
    else table.send_ready_data();
  }

  ClearTableFlag() {
    const { cardMgr, marks, gameData, m_pSettlementLayer } = this.table;
    HintData.clear();
    gameData.resetRound();
    g_GameData.Reset();
    m_pSettlementLayer.node.active = false;
    for (const seat of marks) seat.clear();
    cardMgr.hideAllCard();
    cardMgr.hideOpenHands();
    cardMgr.setCardHide();
    cardMgr.resetCardTopback();
  }

  endTrusteeship() {
    g_GameData.m_bIsTuoGuan = false;
    // Zeroed in place, so whoever holds this array sees the change.
    g_GameData.m_bTuoGuan.fill(0);
  }

  private closeHand() {
    const { table } = this;
    // `ready` goes on to a new hand only from this status.
    table.set_game_status(GS_FREE);
    this.endTrusteeship();
    table.removeClock();
    table.tricks.stop();
    table.status.preOfCheating_HeadNode_visable(false);
    for (const seat of table.marks) seat.clear();
  }

  private showRemainingCards({ bCardCount, bCardData }: M.CMD_S_GameEnd) {
    const { table } = this;
    // The hands of all chairs lie end to end in one list. The copy lets the loop cut pieces off
    // without emptying the message.
    const rest = [...bCardData];
    table.cardMgr.hideAllCard();
    if (state._bool_replay) return;
    for (const [chair, count] of bCardCount.entries()) {
      // The cut is made for every chair, even one that is not shown; otherwise later chairs would
      // get the wrong cards. With counts 0, 3, 5, chair 1 takes the first three cards and chair 2
      // the next five.
      const [cards, seat] = [rest.splice(0, count), table.seatOf(chair)];
      if (seat && count && !table.isOwnChair(chair)) table.cardMgr.showOutCard(seat.view, true, cards);
    }
  }
}
