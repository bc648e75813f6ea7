/** One hand of three-player landlord, from the deal to the multiples. It judges; it knows no messages and no time. */
import { type Cards, getSameSizeCard, isHaveRocket, sortCardsBySizeDown } from '../../../src/landlord3/logic/cards.ts';
import { CARD_TYPE, type Combo, MAX_PLAYER, SIZE } from '../../../src/landlord3/logic/GameDefine106.ts';
import { GameLogic } from '../../../src/landlord3/logic/GameLogic106.ts';

export const rules = new GameLogic();
export const CHAIRS = [0, 1, 2];

/** "look" asks for a look or a blind grab; the three bids after it ask for yes or no. */
export type Bid = 'look' | 'grab' | 'double' | 'redouble';
export type Step = Bid | 'settled' | 'play' | 'over';

export const nextOf = (chair: number) => (chair + 1) % MAX_PLAYER;

export class Hand {
  readonly cards: number[][];
  readonly bottom: number[];
  /** Whose cards are face up before them. */
  readonly seen = [false, false, false];
  step: Step = 'look';
  /** Whose move it is; nobody's once the bids are settled, and at the end. */
  turn: number | undefined;
  landlord: number | undefined;
  blind = false;
  readonly doubled = [false, false, false];
  redoubled = false;
  bombs = 0;
  /** The play to beat. */
  last: { chair: number; play: Combo } | undefined;
  readonly passed = [false, false, false];
  private readonly plays = [0, 0, 0];
  private declines = 0;

  /** A heap for each chair, then the bottom cards. */
  constructor(heaps: readonly Cards[], firstBidder: number) {
    this.cards = CHAIRS.map((chair) => sortCardsBySizeDown([...heaps[chair]]));
    this.bottom = [...heaps[MAX_PLAYER]];
    this.turn = firstBidder;
  }

  get isBidding() {
    return this.step !== 'play' && this.step !== 'over';
  }

  /** All three have declined: the first bidder has to take it blind. */
  get unclaimed() {
    return this.declines === MAX_PLAYER && this.landlord === undefined;
  }

  /** Whether the chair on turn may only say yes. The rocket or four 2s oblige to grab and to double. */
  get obliged() {
    if (this.turn === undefined) return false;
    if (this.step === 'look') return this.unclaimed;
    const cards = this.cards[this.turn];
    const mighty = isHaveRocket(cards) || getSameSizeCard(cards, SIZE._2).length === 4;
    return mighty && (this.step === 'grab' || this.step === 'double');
  }

  get landlordWon() {
    return this.landlord !== undefined && this.cards[this.landlord].length === 0;
  }

  /** The losers never came to play, but for the landlord's opening lead. */
  get spring() {
    if (this.step !== 'over') return false;
    const losers = CHAIRS.filter((chair) => (chair === this.landlord) !== this.landlordWon);
    return losers.every((chair) => this.plays[chair] === (this.landlordWon ? 0 : 1));
  }

  /** To "look", yes is the blind grab. False when the bid is not this chair's to make. */
  bid(chair: number, bid: Bid, yes: boolean) {
    if (this.turn !== chair || this.step !== bid || (this.obliged && !yes)) return false;
    if (bid === 'double') this.double(chair, yes);
    else if (bid === 'redouble') this.redouble(yes);
    else if (yes) this.crown(chair, bid === 'look');
    else if (bid === 'look') this.look(chair);
    else this.decline(chair);
    return true;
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
    const play = areHeld && rules.canPlay(cards, this.last?.play) && rules.playOf(cards);
    if (!play) return false;
    this.cards[chair] = rest;
    this.plays[chair] += 1;
    if (play.type >= CARD_TYPE.CT_BOMB_CARD) this.bombs += 1;
    this.last = { chair, play };
    this.passed[chair] = false;
    if (rest.length) this.ask('play', nextOf(chair));
    else this.ask('over');
    return true;
  }

  /** Who leads may not pass. */
  pass(chair: number) {
    if (this.step !== 'play' || this.turn !== chair || !this.last) return false;
    this.passed[chair] = true;
    this.turn = nextOf(chair);
    if (this.turn === this.last.chair) {
      this.last = undefined;
      this.passed.fill(false);
    }
    return true;
  }

  /** By chair; zeros until there is a landlord. `cap` limits each farmer's, and the landlord's is their sum. */
  multiples(cap: number) {
    if (this.landlord === undefined) return [0, 0, 0];
    const farmers = this.breakdown().map(({ zhuaOrMenZhua, dao, la, bomb, spring }, chair) =>
      chair === this.landlord ? 0 : Math.min(cap, zhuaOrMenZhua * dao * la * bomb * spring),
    );
    return farmers.with(this.landlord, farmers[0] + farmers[1] + farmers[2]);
  }

  /** A farmer's figures are all factors. The landlord's first three are what each bid added, and so a sum. */
  breakdown() {
    const grab = this.blind ? 2 : 1;
    const la = this.redoubled ? 2 : 1;
    const common = { bomb: 2 ** this.bombs, spring: this.spring ? 2 : 1 };
    const added = grab * this.doubled.filter(Boolean).length;
    return CHAIRS.map((chair) =>
      chair === this.landlord
        ? { zhuaOrMenZhua: 2 * grab, dao: added, la: (2 * grab + added) * (la - 1), ...common }
        : { zhuaOrMenZhua: grab, dao: this.doubled[chair] ? 2 : 1, la, ...common },
    );
  }

  private look(chair: number) {
    this.seen[chair] = true;
    this.ask('grab', chair);
  }

  private decline(chair: number) {
    this.declines += 1;
    this.ask('look', nextOf(chair));
  }

  private crown(chair: number, blind: boolean) {
    this.landlord = chair;
    this.blind = blind;
    this.cards[chair] = sortCardsBySizeDown([...this.cards[chair], ...this.bottom]);
    this.seen.fill(true);
    this.ask('double', nextOf(chair));
  }

  private double(chair: number, yes: boolean) {
    this.doubled[chair] = yes;
    if (nextOf(chair) !== this.landlord) this.ask('double', nextOf(chair));
    else if (this.doubled.includes(true)) this.ask('redouble', this.landlord);
    else this.ask('settled');
  }

  private redouble(yes: boolean) {
    this.redoubled = yes;
    this.ask('settled');
  }

  private ask(step: Step, turn?: number) {
    this.step = step;
    this.turn = turn;
  }
}
