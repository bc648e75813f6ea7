/** A hand from the deal to the result, and the numbers that run along with it. */
import { GS_FREE, GS_PLAYING } from '../base/messages/frame/GlobalFrame.ts';
import { Component, type Label } from '../engine/index.ts';
import { playNoise } from '../Public/cards/noises.ts';
import { nicknameOf } from '../Public/table/index.ts';
import { AudioUtils } from './AudioUtils107.ts';
import type { PlayerResult } from './EndPanelNode.ts';
import type { GameScene107 } from './GameScene107.ts';
import { enCardType, MAX_HAND_CARDS, SELFLCOAL } from './logic/CardDefine107.ts';
import { cardsTold, highFirst } from './logic/cards.ts';
import { g_GameData107 as data } from './logic/GameData107.ts';
import * as M from './logic/GameMessage107.ts';

const { GS_TAKE_FIRST, GS_PLAYE_CARD } = M.GameStep;

type Counts = Pick<typeof data, '_baseScore' | '_beishu' | '_turns' | '_lessCardsCount'>;

export class HandCycle extends Component {
  m_pLableFontBase!: Label;
  m_pLableFontLessCards!: Label;
  m_pLableFontBombTimes!: Label;
  m_pLableFontTurns!: Label;

  constructor(private readonly table: GameScene107) {
    super();
  }

  /**
   * The active chairs are stored after the clearing, which resets the shared data, and before the
   * heads are drawn. Until then `seatOf` cannot tell who takes part in the new hand.
   */
  OnResetGame({ bActive }: M.CMD_S_ResetGame) {
    const { table } = this;
    table.set_game_status(GS_PLAYING);
    table.clearTable();
    data._bActive = bActive.map(Boolean);
    table.UpdateUserInfo();
    table.UpdateButton();
  }

  OnGameStep({ stepId }: M.CMD_S_GameStep) {
    data._stepId = stepId;
  }

  /**
   * The banker leads, so the previous and the current player both start out as that chair.
   */
  OnBankMsg({ bankChair }: M.CMD_S_BankMsg) {
    data._bankChair = data._prePlayer = data._nowPlayer = bankChair;
  }

  OnPlayBankAni() {
    this.showBanker();
    this.table.send_data4(M.CMD_C_BANK_ANI_END, new M.CMD_C_CallBank_Wait({ nChair: this.table.ownChair }));
  }

  /** During the deal a player's hand waits for its reveal. */
  OnHandCardsMsg({ chair, count, handCards }: M.CMD_S_HandCards) {
    // Cards that do not fit their count give nothing, and the stored hand stays. Other chairs'
    // hands are ignored.
    const cards = cardsTold(handCards, count);
    if (!cards || !this.table.seatOf(chair)?.isOwn) return;
    // High first is the order in which the hand is shown; the last card is the lowest.
    data._handCards = cards.sort(highFirst);
    data._handCount[chair] = count;
    // For a player in GS_TAKE_FIRST the cards are only stored, and `OnTakeFirstAniMsg` reveals
    // them. A watcher has no such reveal and sees them at once.
    if (!this.table.isPlaying || data._stepId !== GS_TAKE_FIRST) this.showOwnHand();
    this.table.ownTurn.review();
  }

  /**
   * From 0 to MAX_HAND_CARDS; anything else leaves the old count. At 0 the backs are hidden.
   */
  OnHandCardBackMsg({ chair, count }: Pick<M.CMD_S_HandBacks, 'chair' | 'count'>) {
    const seat = this.table.seatOf(chair);
    if (!seat || count < 0 || count > MAX_HAND_CARDS) return;
    data._handCount[chair] = count;
    this.table.headNode[seat.view].showHandBack(count, count > 0);
  }

  OnTakeFirstAniMsg() {
    if (data._stepId !== GS_TAKE_FIRST || !this.table.isPlaying) return;
    this.table.m_pPKuiLayer.setSelfHandCards(data._handCards, data._handCards.length, true);
    playNoise('deal');
  }

  SendTakeFirstOver() {
    this.table.send_data4(M.CMD_C_TAKEFIRST_END_WAIT, new M.CMD_C_TakeFirst_Wait({ nChair: this.table.ownChair }));
  }

  /**
   * After a reconnection no reveal is played. The stored hand is laid out directly, even if the
   * cut fell in the deal.
   */
  OnRelinkEnter() {
    this.showBanker();
    if (data._stepId === GS_TAKE_FIRST || data._stepId === GS_PLAYE_CARD) this.showOwnHand();
  }

  /** What the player has raised stays up. */
  showOwnHand() {
    const hand = this.table.m_pPKuiLayer;
    // Read before the hand is laid out anew, then raised again afterwards; in the other order the
    // selection would be read from the new cards.
    const raised = hand.getSelectCard();
    hand.setSelfHandCards(data._handCards);
    hand.setSelfHandCardCanTouch(this.table.isPlaying);
    hand.setCardsUp(raised, true, 0);
  }

  /**
   * Judges the raised cards again, because with an empty stock a joker may not be left as the last
   * card.
   */
  OnLessCards({ lessCards }: M.CMD_S_Less_Cards) {
    if (data._stepId !== GS_PLAYE_CARD) return;
    this.count({ _lessCardsCount: lessCards });
    this.table.ownTurn.review();
  }

  /**
   * Takes just the numbers that changed, but rewrites all four labels, so it also shows values set
   * directly in the data.
   */
  count(news: Partial<Counts>) {
    Object.assign(data, news);
    this.m_pLableFontBase.text = data._baseScore;
    this.m_pLableFontLessCards.text = data._lessCardsCount;
    this.m_pLableFontBombTimes.text = data._beishu;
    this.m_pLableFontTurns.text = data._turns;
  }

  OnSpring({ bSpringChair }: M.CMD_S_Spring) {
    // Stored even if there is no own user, since `turnUp` needs the flags for the result.
    data._bSpring = bSpringChair.map(Boolean);
    const own = this.table.get_self_user_data();
    if (!own) return;
    AudioUtils.playEffect(own.cbGender, enCardType.CT_SPRING);
    this.table.effects.play(SELFLCOAL, enCardType.CT_SPRING);
  }

  /**
   * The status becomes free before the buttons are updated. `endPlay` must come before
   * `awaitReady`, or it would stop the new ready clock.
   */
  OnGameEnd(end: M.CMD_GameEnd) {
    const { table } = this;
    table.set_game_status(GS_FREE);
    data.isTrusted = false;
    table.endPlay();
    table.m_pPKuiLayer.setCardHide();
    // `turnUp` runs while the list is being built, so the remaining cards are laid out after the
    // hand is hidden and before the panel opens. Chairs outside the hand add no row.
    table.m_pEndPanelNode.show(table.seats.chairs.flatMap((chair) => this.turnUp(chair, end) ?? []));
    table.UpdateButton();
    table.awaitReady();
  }

  /** Shows the cards that a chair was left with, and gives its row of the result. */
  private turnUp(chair: number, end: M.CMD_GameEnd): PlayerResult | undefined {
    const { table } = this;
    const seat = table.seatOf(chair);
    if (!seat) return undefined;
    // Zeros stand for no card and are dropped. A missing or unfitting list counts as no cards
    // left.
    const left = cardsTold(end.less_cards[chair], end.less_count[chair])?.filter(Boolean).sort(highFirst) ?? [];
    const score = end.endScore[chair];
    table.m_pPass[seat.view].active = false;
    if (left.length) table.m_pPKuiLayer.showOutCard(seat.view, true, left);
    // A score of 0 is neither a win nor a loss, and stays silent.
    if (seat.isOwn && score) AudioUtils.playWinOrLose(score > 0);
    const name = nicknameOf(table.get_user_data(chair)?.dwUserID ?? 0);
    const [multiple, isSpring] = [end.endBeiShu[chair], data._bSpring[chair]];
    return { name, multiple, turns: data._turns, score, left, isSpring, isOwn: seat.isOwn };
  }

  private showBanker() {
    const seat = this.table.seatOf(data._bankChair);
    if (seat) this.table.headNode[seat.view].SetBankFlagVisable(true);
  }
}
