/** The cards that both landlord tables have: the player's hand, the plays and the bottom cards. */
import { act, ease } from '../engine/index.ts';
import type { CardRow } from '../Public/cards/CardRow.ts';
import type { Cards } from './logic/cards.ts';
import { OwnHand } from './OwnHand.ts';

const BACKS = [0, 0, 0];
const TURNING_SECONDS = 0.3;

export class TableCards extends OwnHand {
  /** The plays, by view seat. */
  outCardNode!: CardRow[];
  dipaiNode!: CardRow;
  private bottom: Cards = BACKS;

  override onLoad() {
    super.onLoad();
    this.hideAllCard();
    this.resetCardTopback();
  }

  /** Zeros in `cards` are empty slots. */
  showOutCard(view: number, show: boolean, cards: Cards = []) {
    const row = this.outCardNode[view];
    if (!row) return console.error(`There is no view seat ${view}`);
    row.node.active = show;
    if (show) row.show(cards.filter(Boolean));
  }

  hideAllCard() {
    for (const row of this.outCardNode) {
      row.clear();
      row.node.active = false;
    }
  }

  /** They turn over only when they change: a replay is told them after every play. */
  setTopCard(cards: Cards) {
    const { node } = this.dipaiNode;
    if (cards.every((card, k) => card === this.bottom[k])) return;
    this.bottom = [...cards];
    this.dipaiNode.show(cards);
    node.stopActions();
    node.scaleY = 0;
    node.run(act.scaleTo(TURNING_SECONDS, 1, ease.back));
  }

  resetCardTopback() {
    this.bottom = BACKS;
    this.dipaiNode.show(BACKS);
  }

  /** Takes away all that a hand has laid on the table. */
  clearTable() {
    this.hideAllCard();
    this.setCardHide();
    this.resetCardTopback();
  }
}
