/** The tricks of the two-player table, with the opponent's row, the warnings and the handicap hint. */
import { state } from '../base/global/state.ts';
import type { Cards } from '../landlord/logic/cards.ts';
import { backs, PlayTurn } from '../landlord/PlayTurn.ts';
import { AudioUtils } from './AudioUtils110.ts';
import type { ERDDZScene } from './ERDDZScene.ts';
import { g_GameData } from './logic/GameClientData110.ts';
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
    const { table } = this;
    if (state._bool_replay) return;
    super.OnSubHandCount(counts);
    for (const [chair, count] of counts.bHandCardCount.entries()) {
      const user = table.get_user_data(chair);
      if (user) AudioUtils.playEffect(Audio_Type.Audio_Warn, count, user.cbGender);
      if (table.isOwnChair(chair)) continue;
      if (table.isPlaying() && chair !== g_GameData.m_nBanker)
        table.cardMgr.setOtherGray(g_GameData.m_nBenefitCardCount);
      table.cardMgr.setOtherHandCards(counts.bHandCard[chair], count);
    }
    table.stakes.refreshHint();
  }

  override OnSubTuoGuan(trusteeship: M.Trusteeship) {
    super.OnSubTuoGuan(trusteeship);
    this.table.bidding.offer(trusteeship.currentUser, trusteeship.gameStatus);
  }

  override OnSubLookData(look: M.CMD_S_LookOnData) {
    g_GameData.m_allowLook = look.bAllow;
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
    this.table.stakes.SetRangHintFlag(g_GameData.GetMyChair());
  }

  protected override endOwnTurn() {
    super.endOwnTurn();
    this.table.stakes.SetRangHintFlag(NOBODY);
  }

  protected override shed(cards: Cards) {
    const { cardMgr, isWatching } = this.table;
    if (!isWatching || g_GameData.m_allowLook) super.shed(cards);
    else cardMgr.setSelfHandCards(backs(Math.max(0, cardMgr.getSelfCardsNum() - cards.length)));
  }
}
