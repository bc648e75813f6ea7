/** One hand of three-player landlord, from the deal to the multiples. It judges; it knows no messages and no time. */
import { type Cards, getSameSizeCard, isHaveRocket } from '../../../src/landlord/logic/cards.ts';
import { MAX_PLAYER, SIZE } from '../../../src/landlord3/logic/GameDefine106.ts';
import { GameLogic } from '../../../src/landlord3/logic/GameLogic106.ts';
import { type Step as AnyStep, Tricks } from '../landlord/tricks.ts';

export const rules = new GameLogic();
export const CHAIRS = [0, 1, 2];

/** "look" asks for a look or a blind grab; the three bids after it ask for yes or no. */
export type Bid = 'look' | 'grab' | 'double' | 'redouble';
export type Step = AnyStep<Bid>;

export const nextOf = (chair: number) => (chair + 1) % MAX_PLAYER;

export class Hand extends Tricks<Bid> {
  readonly rules = rules;
  blind = false;
  readonly doubled = [false, false, false];
  redoubled = false;
  private declines = 0;

  /** A heap for each chair, then the bottom cards. */
  constructor(heaps: readonly Cards[], firstBidder: number) {
    super(MAX_PLAYER, heaps, 'look', firstBidder);
    this.seen.fill(false);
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
    this.takeBottom(chair);
    this.blind = blind;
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
}
