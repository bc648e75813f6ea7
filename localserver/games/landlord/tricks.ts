/** What a hand of either landlord game is apart from its bids. It judges; it knows no messages and no time. */
import { type Cards, sortCardsBySizeDown } from '../../../src/landlord/logic/cards.ts';
import type { Rules } from '../../../src/landlord/logic/rules.ts';
import { CARD_TYPE, type Combo } from '../../../src/landlord/logic/vocabulary.ts';

export type Step<Bid> = Bid | 'settled' | 'play' | 'over';

export abstract class Tricks<Bid extends string = string> {
  abstract readonly rules: Rules;
  readonly chairs: number[];
  readonly cards: number[][];
  readonly bottom: number[];
  /** Whose cards are face up before them. */
  readonly seen: boolean[];
  landlord: number | undefined;
  landlordWon = false;
  bombs = 0;
  /** The play to beat. */
  last: { chair: number; play: Combo } | undefined;
  readonly passed: boolean[];
  private readonly plays: number[];

  /** A heap for each chair, then the bottom cards. It is nobody's `turn` once the bids are settled, and at the end. */
  constructor(
    chairs: number,
    heaps: readonly Cards[],
    public step: Step<Bid>,
    public turn: number | undefined,
  ) {
    this.chairs = Array.from({ length: chairs }, (_, chair) => chair);
    this.cards = this.chairs.map((chair) => sortCardsBySizeDown([...heaps[chair]]));
    this.bottom = [...heaps[chairs]];
    this.seen = this.chairs.map(() => true);
    this.passed = this.chairs.map(() => false);
    this.plays = this.chairs.map(() => 0);
  }

  /** What each chair wins or loses, in base scores, when no farmer's is more than `cap`. */
  abstract multiples(cap: number): number[];

  /** With so many cards left a chair has won. */
  goalOf(_chair: number) {
    return 0;
  }

  /** What the chair has neither held nor seen played: whoever counts cards knows it, but not who has which. */
  unseenBy(chair: number): Cards {
    return this.chairs.flatMap((other) => (other === chair ? [] : this.cards[other]));
  }

  isWinner(chair: number) {
    return (chair === this.landlord) === this.landlordWon;
  }

  nextOf(chair: number) {
    return (chair + 1) % this.chairs.length;
  }

  get isBidding() {
    return this.step !== 'play' && this.step !== 'over';
  }

  /** The losers never came to play, but for the landlord's opening lead. */
  get spring() {
    if (this.step !== 'over') return false;
    const losers = this.chairs.filter((chair) => !this.isWinner(chair));
    return losers.every((chair) => this.plays[chair] === (this.landlordWon ? 0 : 1));
  }

  /** After the bids: the landlord leads. */
  open() {
    this.ask('play', this.landlord);
  }

  /** False unless it is the chair's turn, and the cards are held, make a play and beat the last one. */
  play(chair: number, cards: Cards) {
    if (this.step !== 'play' || this.turn !== chair) return false;
    const rest = this.cards[chair].filter((card) => !cards.includes(card));
    const areHeld = rest.length + cards.length === this.cards[chair].length;
    const play = areHeld && this.rules.canPlay(cards, this.last?.play) && this.rules.playOf(cards);
    if (!play) return false;
    this.cards[chair] = rest;
    this.plays[chair] += 1;
    if (play.type >= CARD_TYPE.CT_BOMB_CARD) this.bombs += 1;
    this.last = { chair, play };
    this.passed[chair] = false;
    const isOut = rest.length <= this.goalOf(chair);
    this.landlordWon = isOut && chair === this.landlord;
    if (!isOut) this.ask('play', this.nextOf(chair));
    else this.ask('over');
    return true;
  }

  /** Who leads may not pass. */
  pass(chair: number) {
    if (this.step !== 'play' || this.turn !== chair || !this.last) return false;
    this.passed[chair] = true;
    this.turn = this.nextOf(chair);
    if (this.turn === this.last.chair) {
      this.last = undefined;
      this.passed.fill(false);
    }
    return true;
  }

  protected takeBottom(chair: number) {
    this.landlord = chair;
    this.cards[chair] = sortCardsBySizeDown([...this.cards[chair], ...this.bottom]);
  }

  protected ask(step: Step<Bid>, turn?: number) {
    this.step = step;
    this.turn = turn;
  }
}
