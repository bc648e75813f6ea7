/** The two-player table's deal, base score, result and series end. */
import { state } from '../base/global/state.ts';
import { gbkText } from '../base/text/textCodings.ts';
import { HandCycle } from '../landlord/HandCycle.ts';
import { isFriendRoom } from '../Public/table/index.ts';
import type { ERDDZScene } from './ERDDZScene.ts';
import { BASESCORE_FLOAT, DEALT_COUNT, GER_NORMAL, GER_USER_LEFT } from './logic/GameDefine110.ts';
import * as M from './logic/GameMessage110.ts';

export class HandCycle110 extends HandCycle<ERDDZScene> {
  /** The bids are to come. */
  OnSubGamestart() {
    this.openHand();
    this.restartCounter();
  }

  OnSubFirstAct({ bRandCard }: M.CMD_S_FirstActionData) {
    this.openHand();
    this.table.client.m_bRandCard = bRandCard;
    this.table.cardMgr.ringMarkedCard();
  }

  OnSubSendCard({ wCurrentUser, bCardData }: M.CMD_S_SendCard) {
    const { table } = this;
    this.beginDeal();
    for (const [chair, cards] of bCardData.entries()) {
      if (table.isOwnChair(chair)) table.cardMgr.setSelfHandCards(cards, DEALT_COUNT, true);
      else if (!state._bool_replay) table.cardMgr.setOtherHandCards(cards, DEALT_COUNT, true);
    }
    // Unless the server has said more already.
    table.client.m_nGameMul ||= 1;
    table.stakes.showFigures();
    table.bidding.hideAllTableFlag();
    table.bidding.offer(wCurrentUser, M.SUB_S_JIAO_LAND);
  }

  /** Who has come back after the last bid learns only here who the landlord is. */
  override OnSubGameStart(opening: M.CMD_S_GameStart) {
    this.table.bidding.crown(opening.wLandUser);
    super.OnSubGameStart(opening);
    this.table.stakes.showQiangCount(0);
    this.showBonus(opening.bBackCard);
  }

  showBonus(bottom: readonly number[]) {
    this.table.stakes.showTypeFlag(this.table.gameLogic.getTopCardType([...bottom]));
  }

  OnSubDetailGameMul({ detailGameMul }: M.CMD_S_DetailGameMul) {
    this.table.client.m_cDetailGameMul = detailGameMul;
  }

  OnSubBasePoint({ lBasePoint, bBaseType, bGameStatus, szDesc }: M.CMD_S_BasePoint) {
    const { client, status } = this.table;
    if (bGameStatus !== M.GS_WK_FREE) this.openHand();
    client.m_nBasePoint = lBasePoint;
    client.m_nBaseType = bBaseType;
    client.m_strBaseDesc = szDesc;
    status.showBase(lBasePoint);
    if (bGameStatus === M.GS_WK_FREE) this.describeBase();
  }

  /** The bill opens by itself only for a series that was dissolved, and in a replay, where no button can be pressed. */
  override OnSubGameEnd2(bill: M.CMD_S_GameEnd2) {
    const { m_pEndLayer, billButton } = this.table;
    super.OnSubGameEnd2(bill);
    billButton.active = true;
    const isDissolved = bill.nReason > GER_NORMAL && bill.nReason !== GER_USER_LEFT;
    m_pEndLayer.node.active = isDissolved || state._bool_replay;
    if (this.isBillAwaited) this.showBill();
    this.tidyReplay();
  }

  override clearTable() {
    super.clearTable();
    this.table.stakes.clear();
    this.table.billButton.active = false;
  }

  protected override closeHand() {
    super.closeHand();
    this.table.stakes.showQiangCount(0);
  }

  protected showRemains(hands: number[][], unused: number[]) {
    const { table } = this;
    for (const [chair, cards] of hands.entries())
      if (!table.isOwnChair(chair)) table.cardMgr.setOtherHandCards(cards, cards.length);
    table.cardMgr.reSetOtherGray();
    table.cardMgr.setFreeHandCards(unused);
  }

  protected showResult() {
    // A vote that is still running comes again after the hand.
    this.table.m_pDissRoomLayer.node.active = false;
    if (!isFriendRoom()) this.describeBase();
    this.table.m_pSettlementLayer.ShowLayer(this.table.client.m_cDetailGameMul, this.table);
    this.tidyReplay();
  }

  /** Between hands a floating base score has no figure. */
  private describeBase() {
    const { client, status } = this.table;
    if (client.m_nBaseType === BASESCORE_FLOAT) status.showBase(gbkText(client.m_strBaseDesc));
  }

  /** In a replay nobody gets ready, which would do this. */
  private tidyReplay() {
    if (!state._bool_replay) return;
    this.table.stakes.clear();
    this.table.cardMgr.resetCardTopback();
  }
}
