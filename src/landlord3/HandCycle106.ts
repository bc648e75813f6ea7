/** The three-player table's deal, stakes and result. */
import { state } from '../base/global/state.ts';
import { HandCycle } from '../landlord/HandCycle.ts';
import { isFriendRoom } from '../Public/table/index.ts';
import type { DDZScene } from './DDZScene.ts';
import * as M from './logic/GameMessage106.ts';

/**
 * Adds to the shared hand cycle what the three-player table needs: the own cards at the deal, the
 * stakes, the cards left over and the settlement. Stakes are stored in `client` as they arrive,
 * and `showResult` reads the detailed multiples back at the end. In a recording, neither the dealt
 * hand nor the remaining cards are shown from here.
 */
export class HandCycle106 extends HandCycle<DDZScene> {
  OnSubSendCard({ wCurrentUser, bCardData, bCardCount }: M.CMD_S_SendCard) {
    const { table } = this;
    this.beginDeal();
    if (!state._bool_replay) table.cardMgr.setSelfHandCards(bCardData, bCardCount);
    if (table.mayAct(wCurrentUser)) table.bidding.offerLook();
  }

  override OnSubGameStart(opening: M.PlayOpening) {
    // The counter is restarted before the shared start of play runs, so the new hand does not
    // begin on old counts.
    this.restartCounter();
    super.OnSubGameStart(opening);
  }

  OnSubGameMulinfo({ MulChair, dwMultiple, bShow }: M.CMD_S_GameMulInfo) {
    this.setMultiple(MulChair, dwMultiple, !!bShow);
  }

  OnSubDetailGameMul({ detailGameMul }: M.CMD_S_DetailGameMul) {
    this.table.client.m_cDetailGameMul = detailGameMul;
  }

  OnSubBasePoint({ lBasePoint }: M.CMD_S_BasePoint) {
    const { client, status } = this.table;
    status.preOfCheating_HeadNode_visable(true);
    client.m_nBasePoint = lBasePoint;
    // A friend room keeps the figure of its free table, which is not told to who comes in mid-hand.
    if (!isFriendRoom() || !status.isBaseKnown) status.showBase(lBasePoint);
  }

  /** A multiple of 0 changes nothing. */
  setMultiple(chair: number, multiple: number, isShown = true) {
    // Zero also leaves an earlier multiple standing, both on the seat and in `client`.
    if (!multiple) return;
    if (isShown) this.table.seatOf(chair)?.showMultiple(multiple);
    if (this.table.isOwnChair(chair)) this.table.client.m_nGameMul = multiple;
  }

  protected showRemains(hands: number[][]) {
    const { table } = this;
    if (state._bool_replay) return;
    // The position in `hands` is the chair, so an empty hand must keep its place. Empty hands,
    // chairs without a seat and the own chair are skipped.
    for (const [chair, cards] of hands.entries()) {
      const seat = table.seatOf(chair);
      if (seat && cards.length && !table.isOwnChair(chair)) table.cardMgr.showOutCard(seat.view, true, cards);
    }
  }

  protected showResult() {
    const { client, m_pSettlementLayer, status } = this.table;
    if (!isFriendRoom()) status.showBase(0);
    // If no detail came for the own chair, the layer gets a blank one instead of undefined.
    m_pSettlementLayer.ShowLayer(client.m_cDetailGameMul[client.GetMyChair()] ?? new M.DetailGameMul(), this.table);
  }
}
