/** From one hand to the next: the deal, the start of play, the end, and getting ready again. */

import { state } from '../base/global/state.ts';
import { GS_FREE } from '../base/messages/frame/GlobalFrame.ts';
import { noteMove } from '../engine/index.ts';
import { playNoise } from '../Public/cards/noises.ts';
import { handsPlayed, isFriendRoom, isNoCheatRoom } from '../Public/table/index.ts';
import type { LandlordScene } from './LandlordScene.ts';
import * as M from './logic/messages.ts';
import { DEALT_COUNT } from './logic/vocabulary.ts';

/** Who is not ready within this time gives up the seat. */
const FREE_SECONDS = 20;

export abstract class HandCycle<Table extends LandlordScene = LandlordScene> {
  /** The player has asked for the series' bill before it came. */
  protected isBillAwaited = false;
  /** What lies on the table, and what is known, is of a hand that has ended. */
  isSpent = false;

  constructor(protected readonly table: Table) {}

  /** `hands` are the cards left, by chair; `rest` is what the message has behind them. */
  protected abstract showRemains(hands: number[][], rest: number[]): void;
  protected abstract showResult(): void;

  /** At the first word of a new hand. Neither a watcher nor a replay gets ready, which clears the hand before. */
  openHand() {
    if (this.isSpent && (this.table.isWatching || state._bool_replay)) this.ClearTableFlag();
  }

  protected beginDeal() {
    const { table } = this;
    this.openHand();
    table.set_game_status(M.GS_WK_CONFIRMLAND);
    // The bids come up where the buttons between hands were.
    noteMove(table.buttons.node);
    table.removeClock();
    table.status.showDeal();
    for (const seat of table.marks) seat.showCardsLeft(DEALT_COUNT);
    table.m_pSettlementLayer.node.active = false;
    playNoise('deal');
  }

  restartCounter() {
    this.table.m_pJPQInfo.clearLeftAndRecdCards();
    this.table.m_pJPQInfo.showLeftCardNode();
  }

  OnSubGameStart({ wCurrentUser, bBackCard }: M.PlayOpening) {
    const { table } = this;
    table.set_game_status(M.GS_WK_PLAYING);
    table.buttons.withdraw();
    table.m_pSettlementLayer.node.active = false;
    table.cardMgr.setTopCard(bBackCard);
    for (const seat of table.marks) seat.hideTableFlag();
    table.tricks.setLastPlay([]);
    table.tricks.passTurnTo(wCurrentUser);
  }

  OnSubGameEnd(result: M.HandEnd) {
    const { table } = this;
    const { client } = table;
    const results = isFriendRoom() ? client.m_nWinLoseScore : client.m_nWinLoseGold;
    table.set_game_status(GS_FREE);
    this.closeHand();
    table.cardMgr.hideAllCard();
    const rest = [...result.bCardData];
    this.showRemains(
      result.bCardCount.map((count) => rest.splice(0, count)),
      rest,
    );
    client.m_bSpringMul = result.wSpring;
    for (const { view } of table.marks) results[view] = result.lGameScore[table.switch_to_chair_id(view)] ?? 0;
    this.showResult();
    table.status.showAssets();
    if (!isFriendRoom() && !table.isWatching) this.clockGameFree();
  }

  OnSubGameEnd2(bill: M.SeriesEnd) {
    const { table } = this;
    table.client.m_bDiss = true;
    table.m_pDissRoomLayer.node.active = false;
    table.set_game_status(GS_FREE);
    this.closeHand();
    table.status.UpdateButton(false);
    table.m_pSettlementLayer.showButtons(table);
    table.m_pLoadingLayer.ShowLoading(false);
    table.m_pEndLayer.ShowRoundEnd(bill);
  }

  /** It may still be on its way, and opens by itself then. */
  showBill() {
    const { m_pEndLayer, m_pLoadingLayer, m_pSettlementLayer } = this.table;
    this.isBillAwaited = !this.table.isSeriesOver();
    if (this.isBillAwaited) return m_pLoadingLayer.ShowLoading(true);
    m_pSettlementLayer.node.active = false;
    m_pEndLayer.node.active = true;
  }

  clockGameFree() {
    const { table } = this;
    if (state._bool_replay) return;
    const faces = [table.clockFaces[M.SELFVIEWSEAT], table.m_pSettlementLayer.clock];
    for (const { node } of faces) table.setClockDress(table._int_user_id, node);
    table.clock.count({ seconds: FREE_SECONDS, faces, isOwn: true, onZero: () => table.closeUnready() });
  }

  /** The table's ready button. The company of a new friend table stays together in any room. */
  ready() {
    if (this.table.get_game_status() !== GS_FREE) this.table.m_pJPQInfo.clearLeftAndRecdCards();
    else this.playOn(isFriendRoom() && handsPlayed() === 0);
  }

  /** A no-cheat room finds new company for every hand. */
  playOn(staySeated = false) {
    this.ClearTableFlag();
    // Or it would ask once more until the server's answer.
    this.table.status.offerReady(false);
    if (isNoCheatRoom() && !staySeated) this.table.sit_and_ready();
    else this.table.send_ready_data();
  }

  /** Nothing of the last hand stays, nor a clock that asked for the next one. */
  ClearTableFlag() {
    this.table.client.Reset();
    this.clearTable();
  }

  /** After a gap the scene rebuilds the table. What else the server has said of the hand it need not say again. */
  clearTable() {
    const { table } = this;
    const { cardMgr, marks, gameData, m_pJPQInfo, m_pSettlementLayer } = table;
    this.isSpent = false;
    table.removeClock();
    table.hints.clear();
    gameData.resetRound();
    m_pJPQInfo.clearLeftAndRecdCards();
    m_pSettlementLayer.node.active = false;
    for (const seat of marks) seat.clear();
    cardMgr.clearTable();
  }

  /** With the hand ends every trusteeship. */
  endHand() {
    this.isSpent = true;
    this.table.client.m_bIsTuoGuan = false;
    this.table.client.m_bTuoGuan.fill(0);
  }

  protected closeHand() {
    const { table } = this;
    this.endHand();
    table.removeClock();
    table.tricks.stop();
    table.status.preOfCheating_HeadNode_visable(false);
    for (const seat of table.marks) seat.clear();
  }
}
