/** One hand of the staring game: whose turn it is, what lies on the table, and what it costs in the end. */
import { obeysStockRule, readSelection } from '../../../src/staring/logic/answers.ts';
import { enCardType, type preCombCard } from '../../../src/staring/logic/CardDefine107.ts';
import { type Cards, isLoneJoker } from '../../../src/staring/logic/cards.ts';

export const BOMB_MULTIPLES: Partial<Record<enCardType, number>> = {
  [enCardType.CT_SAN_ZHA]: 2,
  [enCardType.CT_SI_ZHA]: 4,
  [enCardType.CT_WU_ZHA]: 8,
  [enCardType.CT_LIU_ZHA]: 16,
  [enCardType.CT_TIANWANG]: 4,
};
export const SPRING_MULTIPLE = 2;

export class Hand {
  /** Those that take part. */
  readonly chairs: number[];
  /** None between two tricks, and at the end. */
  turn: number | undefined;
  /** Who made the play to beat, or else who leads. */
  leader: number;
  toBeat: preCombCard | undefined;
  /** By chair: the cards that lie before it. */
  rows: Cards[];
  multiple = 1;
  tricks = 0;
  private readonly havePlayed = new Set<number>();

  /** `cards` go by chair; a chair without any takes no part. */
  constructor(
    readonly cards: number[][],
    readonly stock: number[],
    readonly banker: number,
    readonly wildTwos: boolean,
  ) {
    this.chairs = [...cards.keys()].filter((chair) => cards[chair].length);
    this.rows = cards.map(() => []);
    this.leader = banker;
  }

  get winner() {
    return this.chairs.find((chair) => !this.cards[chair].length);
  }

  /** Nobody can lead any more. */
  get isStuck() {
    return this.chairs.every((chair) => isLoneJoker(this.cards[chair]));
  }

  /** What the cards would mean if the chair played them now; nothing if it may not. */
  judge(chair: number, cards: Cards) {
    if (chair !== this.turn || !obeysStockRule(cards, this.cards[chair], this.stock.length, this.wildTwos)) return;
    return readSelection(this.toBeat, cards, this.wildTwos);
  }

  open() {
    this.turn = this.leader;
  }

  play(chair: number, cards: Cards) {
    const play = this.judge(chair, cards);
    if (!play) return undefined;
    this.cards[chair] = this.cards[chair].filter((card) => !cards.includes(card));
    this.rows[chair] = play.out_cards;
    this.havePlayed.add(chair);
    this.multiple *= BOMB_MULTIPLES[play.cardType] ?? 1;
    this.toBeat = play;
    this.leader = chair;
    this.turn = this.cards[chair].length ? this.moveOn(chair) : undefined;
    return play;
  }

  /** On a lead only a lone joker may pass, and the lead goes to the next player. */
  pass(chair: number) {
    if (chair !== this.turn || !(this.toBeat || isLoneJoker(this.cards[chair]))) return false;
    const next = this.after(chair);
    if (!this.toBeat) this.leader = next;
    const isOver = this.toBeat ? next === this.leader : this.isStuck;
    this.turn = isOver ? undefined : this.moveOn(chair);
    return true;
  }

  /** The trick's winner draws and leads. Gives the card, while there is one. */
  endTrick() {
    const drawn = this.stock.shift();
    if (drawn !== undefined) this.cards[this.leader].push(drawn);
    this.rows = this.rows.map(() => []);
    this.toBeat = undefined;
    this.tricks += 1;
    this.open();
    return drawn;
  }

  isSpring(chair: number) {
    return this.winner !== undefined && this.chairs.includes(chair) && !this.havePlayed.has(chair);
  }

  multipleOf(chair: number) {
    return this.chairs.includes(chair) ? this.multiple * (this.isSpring(chair) ? SPRING_MULTIPLE : 1) : 0;
  }

  /** By chair, in bases. */
  stakes() {
    const { winner } = this;
    if (winner === undefined) return this.cards.map(() => 0);
    const losses = this.cards.map(({ length }, chair) => length * this.multipleOf(chair));
    return losses.map((loss, chair) => (chair === winner ? losses.reduce((sum, each) => sum + each) : 0 - loss));
  }

  private after(chair: number) {
    return this.chairs.find((other) => other > chair) ?? this.chairs[0];
  }

  private moveOn(chair: number) {
    const next = this.after(chair);
    this.rows[next] = [];
    return next;
  }
}
