/** The tricks of the three-player table: how it takes a hand that is sent anew or shown open. */
import { state } from '../base/global/state.ts';
import { PlayTurn } from '../landlord/PlayTurn.ts';
import type { DDZScene } from './DDZScene.ts';
import { DEALT_COUNT } from './logic/GameDefine106.ts';
import * as M from './logic/GameMessage106.ts';

export class PlayTurn106 extends PlayTurn<DDZScene> {
  on_game_S_refreshhanddata({ bCardData, bCardCount, bShowCard }: M.CMD_S_RefreshHandData) {
    const { cardMgr } = this.table;
    cardMgr.clearAllCardUp();
    this.takeHand(bCardData.slice(0, bCardCount));
    if (bShowCard) cardMgr.outCardNode[M.SELFVIEWSEAT].node.active = true;
  }

  /** A recording may tell whole hands before the deal, and what is left of them after the end. */
  OnSubMingPai({ nChair, bMah, nCount, nBackCard }: M.CMD_S_MingPai) {
    const { cardMgr, hands } = this.table;
    const isWhole = nCount === DEALT_COUNT;
    if (state._bool_replay && isWhole) hands.openHand();
    const view = this.table.seatOf(nChair)?.view;
    if (view === M.SELFVIEWSEAT) this.showOpenHand(bMah, nCount, isWhole);
    else if (view === 0) cardMgr.setotherHandCards0(bMah, nCount);
    else if (view === 2) cardMgr.setotherHandCards2(bMah, nCount);
    cardMgr.setTopCard(nBackCard);
  }
}
