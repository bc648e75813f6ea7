/** One deal of two-player landlord: the call, the robs, and the handicap and multiple that they make. */
import { type Cards, DECK as FULL_DECK, getCardSize, sortCardsBySizeDown } from '../../../src/landlord/logic/cards.ts';
import { BONUS, MAX_PLAYER, MOST_ROBS, WEIGHT } from '../../../src/landlord2/logic/GameDefine110.ts';
import { GameLogic } from '../../../src/landlord2/logic/GameLogic110.ts';
import { Tricks } from '../landlord/tricks.ts';

export const rules = new GameLogic();
export const DECK = FULL_DECK.filter((card) => getCardSize(card) > WEIGHT._4);

export type Bid = 'call' | 'rob';

export class Hand extends Tricks<Bid> {
  readonly rules = rules;
  readonly unused: Cards;
  robs = 0;

  /** A heap for each chair, the bottom cards and the unused ones. `marked` is a card of the `first` caller. */
  constructor(
    heaps: readonly Cards[],
    readonly first: number,
    readonly marked: number,
  ) {
    super(MAX_PLAYER, heaps, 'call', first);
    this.unused = sortCardsBySizeDown([...heaps[MAX_PLAYER + 1]]);
  }

  /** Both have declined to call. */
  get unclaimed() {
    return this.step === 'call' && this.turn === undefined;
  }

  /** False when the bid is not this chair's to make. */
  bid(chair: number, bid: Bid, yes: boolean) {
    if (this.turn !== chair || this.step !== bid) return false;
    const other = this.nextOf(chair);
    if (yes && bid === 'rob') this.robs += 1;
    if (yes && this.robs < MOST_ROBS) this.ask('rob', other);
    else if (bid === 'call') this.ask('call', chair === this.first ? other : undefined);
    else {
      this.takeBottom(yes ? chair : other);
      this.ask('settled');
    }
    return true;
  }

  override goalOf(chair: number) {
    return chair === this.landlord ? 0 : this.robs;
  }

  override unseenBy(chair: number) {
    return [...super.unseenBy(chair), ...this.unused];
  }

  multiples(cap: number) {
    const { qiangBank, backCard, bomb, spring } = this.breakdown();
    return this.chairs.map(() => Math.min(cap, qiangBank * (backCard || 1) * bomb * spring));
  }

  /** The bonus counts once the bottom cards are open: before, it would give them away. */
  breakdown() {
    const bonus = this.isBidding ? 1 : BONUS[rules.getTopCardType([...this.bottom])];
    return {
      qiangBank: 1 + this.robs,
      backCard: bonus > 1 ? bonus : 0,
      bomb: 2 ** this.bombs,
      spring: this.spring ? 2 : 1,
    };
  }
}
