/** The tricks of the two-player table, with the opponent's row, the warnings and the handicap hint. */
import { state } from '../base/global/state.ts';
import { backs, PlayTurn } from '../landlord/PlayTurn.ts';
import { AudioUtils } from './AudioUtils110.ts';
import type { ERDDZScene } from './ERDDZScene.ts';
import { Audio_Type, DEALT_COUNT } from './logic/GameDefine110.ts';
import type * as M from './logic/GameMessage110.ts';
import { NOBODY } from './Stakes.ts';

export class PlayTurn110 extends PlayTurn<ERDDZScene> {
  override play() {
    super.play();
    this.table.stakes.SetRangHintFlag(NOBODY);
  }

  override pass() {
    super.pass();
    this.table.stakes.SetRangHintFlag(NOBODY);
  }

  /** The two plays share the middle of the table. */
  override OnSubOutCard(play: M.CMD_S_OutCard) {
    this.table.cardMgr.hideAllCard();
    super.OnSubOutCard(play);
  }

  override OnSubHandCount(counts: M.CMD_S_HandCardCount) {
    if (state._bool_replay) return;
    super.OnSubHandCount(counts);
    for (const [chair, count] of counts.bHandCardCount.entries()) {
      const user = this.table.get_user_data(chair);
      if (user) AudioUtils.playEffect(Audio_Type.Audio_Warn, count, user.cbGender);
    }
    this.showOther(counts.bHandCardCount, counts.bHandCard);
  }

  /** By chair. During play the landlord sees which of the farmer's cards need not be played. */
  showOther(counts: number[], hands: number[][] = counts.map(backs)) {
    const { cardMgr, client, stakes } = this.table;
    for (const [chair, count] of counts.entries()) {
      if (this.table.isOwnChair(chair)) continue;
      const isFarmers = this.table.isPlaying() && chair !== client.m_nBanker;
      cardMgr.setOtherGray(isFarmers ? client.m_nBenefitCardCount : 0);
      cardMgr.setOtherHandCards(hands[chair], count);
    }
    stakes.refreshHint();
  }

  protected override takeBack(chair: number, step: number) {
    super.takeBack(chair, step);
    this.table.bidding.offer(chair, step);
  }

  override OnSubLookData(look: M.CMD_S_LookOnData) {
    this.table.client.m_allowLook = look.bAllow;
    super.OnSubLookData(look);
  }

  /** It answers a move that the server has refused, so the turn goes on. */
  on_game_S_refreshhanddata({ bCardData, bCardCount, bShowCard }: M.CMD_S_RefreshHandData) {
    this.takeHand(bCardData.slice(0, bCardCount));
    if (!bShowCard) this.table.cardMgr.setSelfHandCards(backs(bCardCount));
    this.seleceCard();
  }

  on_event_ming_cards({ _int_chair_id: chair, _byte_hand_cards: cards, _byte_hand_count: count }: M.struct_ming_cards) {
    const { table } = this;
    if (table.isOwnChair(chair)) this.showOpenHand(cards, count, count === DEALT_COUNT);
    else if (table.seatOf(chair)) table.cardMgr.setOtherHandCards(cards, count);
    // A replay skips the message that counts the hands.
    table.seatOf(chair)?.showCardsLeft(count);
  }

  protected override offerTurn() {
    super.offerTurn();
    this.table.stakes.SetRangHintFlag(this.table.client.GetMyChair());
  }

  protected override endOwnTurn() {
    super.endOwnTurn();
    this.table.stakes.SetRangHintFlag(NOBODY);
  }
}
