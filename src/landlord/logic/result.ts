/** How a finished hand is told: the lines of its multiple, and how well the player did. */
import type { ClientData } from './ClientData.ts';
import { SELFVIEWSEAT } from './messages.ts';

const SPRING = 2;
/** In multiples of the base score. */
const [GOOD_WIN, GREAT_WIN] = [32, 128];

type Factor = [name: string, sign: '+' | 'x', value: number, least: number];

/** Names and values of those that are worth a line. */
export const linesOf = (factors: Factor[]) =>
  factors.filter(([, , value, least]) => value >= least).map(([name, sign, value]) => [name, `${sign} ${value}`]);

/** 0 for a hand that was not won. */
export function starsOf({ m_nWinLoseGold, m_nWinLoseScore, m_nBasePoint, m_bSpringMul }: ClientData) {
  const won = Math.max(m_nWinLoseGold[SELFVIEWSEAT], m_nWinLoseScore[SELFVIEWSEAT]);
  if (won <= 0) return 0;
  if (won >= GREAT_WIN * m_nBasePoint || m_bSpringMul === SPRING) return 3;
  return won >= GOOD_WIN * m_nBasePoint ? 2 : 1;
}

export const isWorthSharing = (hand: ClientData) =>
  starsOf(hand) > 0 && (hand.m_nGameMul >= GREAT_WIN || hand.m_bSpringMul === SPRING);
