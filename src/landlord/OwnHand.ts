/** The player's own hand at a landlord table: up to twenty cards across the whole screen. */
import { finder, visibleSize } from '../engine/index.ts';
import { CardHand } from '../Public/cards/CardHand.ts';
import { CARD_SIZE, type Cards } from '../Public/cards/faces.ts';
import { DEALT_COUNT } from './logic/vocabulary.ts';

/** From so many cards on, the hand spans the screen; a shorter one keeps the step of a dealt hand. */
const SPANNING_COUNT = 12;

export class OwnHand extends CardHand {
  protected override readonly fansFrom = DEALT_COUNT;
  /** The table has completed the selection to a line; lowering all cards clears this. */
  canJumpLine = false;

  setGray(gray: boolean) {
    for (const place of this.selfHandCardArr) finder(place)('shadow').active = gray;
  }

  /** At once. */
  setSelsCardsUp(cards: Cards, up: boolean) {
    this.setCardsUp(cards, up, 0);
  }

  override lowerAll(seconds: number) {
    this.canJumpLine = false;
    super.lowerAll(seconds);
  }

  protected stepFor(count: number) {
    return (visibleSize.width - CARD_SIZE.w) / ((count < SPANNING_COUNT ? DEALT_COUNT : count) - 1);
  }
}
