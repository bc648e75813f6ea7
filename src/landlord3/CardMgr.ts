/** The cards of the three-player table, where the two other hands may be shown open. */
import type { Cards } from '../landlord/logic/cards.ts';
import { TableCards } from '../landlord/TableCards.ts';
import type { CardRow } from '../Public/cards/CardRow.ts';

export class CardMgr extends TableCards {
  static override id = 'CardMgr';

  ohterHand0!: CardRow;
  ohterHand2!: CardRow;
  /** How the bottom cards were last drawn: 111 face down, 222 open, 0 not yet. The client itself does not read it. */
  isSelectFinshDDzNum = 0;

  override setTopCard(cards: Cards) {
    super.setTopCard(cards);
    this.isSelectFinshDDzNum = cards[2] & 0xff ? 222 : 111;
  }

  setotherHandCards0(cards: Cards, count: number) {
    this.ohterHand0.show(cards.slice(0, count));
  }

  setotherHandCards2(cards: Cards, count: number) {
    this.ohterHand2.show(cards.slice(0, count));
  }

  override clearTable() {
    super.clearTable();
    this.ohterHand0.clear();
    this.ohterHand2.clear();
  }
}
