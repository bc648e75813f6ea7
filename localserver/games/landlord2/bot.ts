/** How a bot bids at the two-player table. */
import { burdenOf } from '../landlord/bot.ts';
import type { Hand } from './hand.ts';

/** The heaviest burden with which a bot calls, and makes the first rob; each rob gives a card away, and lowers it. */
const DARES = { call: 3, rob: 3.1 };
const COST_OF_A_ROB = 0.5;

export const chooseBid = (hand: Hand, chair: number) =>
  burdenOf(hand.cards[chair]) <= (hand.step === 'call' ? DARES.call : DARES.rob - COST_OF_A_ROB * hand.robs);
