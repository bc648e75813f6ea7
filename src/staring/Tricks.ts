/** What the server tells of the play: turns, plays, passes and draws. */
import { playNoise } from '../Public/cards/noises.ts';
import { AudioUtils } from './AudioUtils107.ts';
import { TIMEEVENTID } from './ClockNode107.ts';
import type { GameScene107 } from './GameScene107.ts';
import { readRow } from './logic/answers.ts';
import { MAX_HAND_CARDS } from './logic/CardDefine107.ts';
import { cardsTold, GetCardValue, highFirst } from './logic/cards.ts';
import { g_GameData107 as data } from './logic/GameData107.ts';
import * as M from './logic/GameMessage107.ts';
import { laid } from './logic/plays.ts';

const isPlayStep = () => data._stepId === M.GameStep.GS_PLAYE_CARD;

export class Tricks {
  constructor(private readonly table: GameScene107) {}

  OnPowerMsg({ chair, powerid, powerTime }: M.CMD_S_Power) {
    const { table } = this;
    const seat = table.seatOf(chair);
    if (!seat) return;
    if (!seat.isOwn) this.endMove();
    data._nowPlayer = chair;
    table.m_pPKuiLayer.showOutCard(seat.view, false);
    table.m_pPass[seat.view].active = false;
    table.m_pClockNode.SetClock(seat.view, TIMEEVENTID.Event_timeOut, powerTime);
    if (seat.isOwn && table.isPlaying && M.CHECK_BIT(powerid, M.PlayerPower.PP_Play)) table.ownTurn.begin(powerTime);
  }

  OnPlayOutCards({ chair, cardType, maxCard, out_cards, out_count }: M.CMD_C_PlayOutCard) {
    const { table } = this;
    const [seat, cards, layer] = [table.seatOf(chair), cardsTold(out_cards, out_count), table.m_pPKuiLayer];
    if (!seat || !cards) return;
    const shown = table.ownTurn.end();
    data._OutCard[chair] = laid(cardType, maxCard, cards);
    data._prePlayer = chair;
    const isAsShown = seat.isOwn && shown?.toSorted().join() === cards.toSorted().join();
    if (!isAsShown) {
      layer.showOutCard(seat.view, true, cards);
      layer.outCardNode[seat.view].land();
      this.announce(chair);
    }
    layer.markToBeat(seat.view);
    if (!seat.isOwn) return table.hands.OnHandCardBackMsg({ chair, count: data._handCount[chair] - cards.length });
    data._handCards = data._handCards.filter((card) => !cards.includes(card));
    data._handCount[chair] = data._handCards.length;
    // A play that came too late goes back to the hand.
    if (shown && !isAsShown) table.hands.showOwnHand();
    else layer.removeSubCardsWithAction(cards);
    // A trustee's lead may have cut the flight of a drawn card short, whose end frees the hand.
    layer.setSelfHandCardCanTouch(table.isPlaying);
  }

  OnNotPlaySign({ nChair: chair }: M.CMD_C_NotPlay) {
    const { table } = this;
    const seat = table.seatOf(chair);
    if (!seat || !isPlayStep()) return;
    // The next turn may have begun before this is told.
    if (chair === data._nowPlayer) this.endMove();
    table.m_pPKuiLayer.showOutCard(seat.view, false);
    table.m_pPass[seat.view].active = true;
    this.PlayOutCardSoundBySex(chair, true);
  }

  OnTurnEnd() {
    data.endTrick();
    this.table.m_pPKuiLayer.clearRows();
    for (const mark of this.table.m_pPass) mark.active = false;
  }

  OnSingleCard({ chair, card: told }: M.CMD_S_Single_Card) {
    const { table } = this;
    const seat = table.seatOf(chair);
    if (!seat || !isPlayStep() || data._handCount[chair] >= MAX_HAND_CARDS) return;
    const from = table.m_pClockNode.node.toWorld();
    playNoise('select');
    if (!seat.isOwn) {
      table.hands.OnHandCardBackMsg({ chair, count: data._handCount[chair] + 1 });
      return table.headNode[seat.view].playOneCardAni(from);
    }
    const [card] = cardsTold([told], 1) ?? [0];
    data._handCount[chair] = data._handCards.push(card);
    if (table.isPlaying) table.m_pPKuiLayer.playOneCardAni(card, from, data._handCards.sort(highFirst));
    else table.hands.showOwnHand();
  }

  OnRelinkTurnData({ preSeat, nowSeat }: M.CMD_S_RelinTurnData) {
    data._prePlayer = preSeat;
    data._nowPlayer = nowSeat;
    this.markToBeat();
  }

  /** The rows as they lie. Whose play is to be beaten may be told before or after them. */
  OnOutCards({ out_cards, out_count }: M.CMD_S_OutCards) {
    const { table } = this;
    out_count.forEach((count, chair) => {
      const [seat, cards] = [table.seatOf(chair), cardsTold(out_cards[chair], count)];
      if (!seat || !cards?.length) return;
      table.m_pPKuiLayer.showOutCard(seat.view, true, cards);
      data._OutCard[chair] = readRow(cards) ?? data._OutCard[chair];
    });
    this.markToBeat();
  }

  /** The noise, the clip and the voice of the chair's last play. */
  announce(chair: number) {
    playNoise('card');
    this.table.effects.play(this.table.viewOf(chair), data._OutCard[chair].cardType);
    this.PlayOutCardSoundBySex(chair, false);
  }

  /** The server's clock may have been quicker than a play that is already shown. */
  private endMove() {
    if (this.table.ownTurn.end()) this.table.hands.showOwnHand();
  }

  private markToBeat() {
    this.table.m_pPKuiLayer.markToBeat(this.table.seatOf(data._prePlayer)?.view ?? -1);
  }

  private PlayOutCardSoundBySex(chair: number, isPass: boolean) {
    const [user, { cardType, maxCard }] = [this.table.get_user_data(chair), data._OutCard[chair]];
    if (user) AudioUtils.playEffect(user.cbGender, cardType, GetCardValue(maxCard), isPass);
  }
}
