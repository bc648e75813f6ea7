/** How a bot bids at the three-player table. */
import { burdenOf } from '../landlord/bot.ts';
import type { Hand } from './hand.ts';

const BLIND_GRAB_CHANCE = 0.1;
/** The heaviest burden with which a bot still says yes. */
const DARES = { grab: 3.9, double: 2.2, redouble: 1.2 };

/** The answer to the bid that the hand asks for. */
export function chooseBid(hand: Hand, chair: number, random: () => number) {
  const { step } = hand;
  if (hand.obliged) return true;
  if (step === 'grab' || step === 'double' || step === 'redouble') return burdenOf(hand.cards[chair]) <= DARES[step];
  return random() < BLIND_GRAB_CHANCE;
}
