/** All cards of the three-player table: the own hand, the plays, hands shown open and the bottom cards. */
import { act, ease } from '../engine/index.ts';
import type { CardRow } from '../Public/cards/CardRow.ts';
import type { Cards } from './logic/cards.ts';
import { OwnHand } from './OwnHand.ts';

const BACKS = [0, 0, 0];
const TURNING_SECONDS = 0.3;
/** The values of `isSelectFinshDDzNum`. */
export const [BOTTOM_DOWN, BOTTOM_OPEN] = [111, 222];

export class CardMgr extends OwnHand {
  static override id = 'CardMgr';

  /** The plays, by view seat. */
  outCardNode!: CardRow[];
  ohterHand0!: CardRow;
  ohterHand2!: CardRow;
  dipaiNode!: CardRow;
  /** How the bottom cards were last drawn; 0 before. */
  isSelectFinshDDzNum = 0;

  override onLoad() {
    super.onLoad();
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

  setTopCard(cards: Cards) {
    const { node } = this.dipaiNode;
    this.dipaiNode.show(cards);
    this.isSelectFinshDDzNum = cards[2] & 0xff ? BOTTOM_OPEN : BOTTOM_DOWN;
    node.stopActions();
    node.scaleY = 0;
    node.run(act.scaleTo(TURNING_SECONDS, 1, ease.back));
  }

  resetCardTopback() {
    this.dipaiNode.show(BACKS);
  }

  setotherHandCards0(cards: Cards, count: number) {
    this.ohterHand0.show(cards.slice(0, count));
  }

  setotherHandCards2(cards: Cards, count: number) {
    this.ohterHand2.show(cards.slice(0, count));
  }

  hideOpenHands() {
    this.ohterHand0.clear();
    this.ohterHand2.clear();
  }
}
