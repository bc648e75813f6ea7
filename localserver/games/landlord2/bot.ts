/** How a bot bids at the two-player table. */
import { burdenOf } from '../landlord/bot.ts';
import type { Hand } from './hand.ts';

/** The heaviest burden with which a bot calls, and makes each rob in turn: each gives one more card away. */
const DARES = { call: 3, robs: [3.1, 2.6, 2.1, 0] };

export const chooseBid = (hand: Hand, chair: number) =>
  burdenOf(hand.cards[chair]) <= (hand.step === 'call' ? DARES.call : DARES.robs[hand.robs]);
