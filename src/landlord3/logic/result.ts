/** How a finished hand is told: what its multiple was made of, and how well the own player did. */
import type { CGameClientData } from './GameClientData106.ts';
import { type DetailGameMul, SELFVIEWSEAT } from './GameMessage106.ts';

const SPRING = 2;
/** In multiples of the base score. */
const [GOOD_WIN, GREAT_WIN] = [32, 128];

/** Names and values. A farmer's bids are factors; the landlord's are what each has added. */
export function breakdownLines(detail: DetailGameMul, isLandlord: boolean, blind: boolean) {
  const [bidSign, leastBid] = isLandlord ? (['+', 1] as const) : (['x', 2] as const);
  const lines = [
    [blind ? '闷抓' : '抓', bidSign, detail.zhuaOrMenZhua, 1],
    ['倒', bidSign, detail.dao, leastBid],
    ['拉', bidSign, detail.la, leastBid],
    ['炸弹', 'x', detail.bomb, 2],
    ['春天', 'x', detail.spring, 2],
  ] as const;
  return lines.filter(([, , value, least]) => value >= least).map(([name, sign, value]) => [name, `${sign} ${value}`]);
}

/** 0 for a hand that was not won. */
export function starsOf({ m_nWinLoseGold, m_nWinLoseScore, m_nBasePoint, m_bSpringMul }: CGameClientData) {
  const won = Math.max(m_nWinLoseGold[SELFVIEWSEAT], m_nWinLoseScore[SELFVIEWSEAT]);
  if (won <= 0) return 0;
  if (won >= GREAT_WIN * m_nBasePoint || m_bSpringMul === SPRING) return 3;
  return won >= GOOD_WIN * m_nBasePoint ? 2 : 1;
}

export const isWorthSharing = (hand: CGameClientData) =>
  starsOf(hand) > 0 && (hand.m_nGameMul >= GREAT_WIN || hand.m_bSpringMul === SPRING);
