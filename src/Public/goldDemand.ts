/** Reads a server's text that turns a player away for want of gold, such as "金币不足(100)，需要[5000]". */
import {
  isWeChatGame,
  SHOW_FASTPAY,
  SHOW_FASTPAY_6,
  SHOW_FASTPAY_30,
  SHOW_FASTPAY_LAYER_CODE,
} from '../base/lobby_define.ts';

function numberBetween(text: string, open: string, close: string) {
  const [start, end] = [text.indexOf(open), text.indexOf(close)];
  return start >= 0 && end > start ? Number.parseInt(text.slice(start + 1, end), 10) : Number.NaN;
}

/** None for any other text. Both figures are 0 where the text names no sum. */
export function goldDemand(text: string, ownGold: number) {
  if (text.startsWith('(') || numberBetween(text, '(', ')') !== SHOW_FASTPAY_LAYER_CODE) return undefined;
  const required = numberBetween(text, '[', ']');
  return Number.isNaN(required) ? { required: 0, shortfall: 0 } : { required, shortfall: required - ownGold };
}

const MARK = `(${SHOW_FASTPAY_LAYER_CODE})`;
/** A server's text as a player reads it: the marks are for the reader above. */
export const withoutMarks = (text: string) =>
  text.includes(MARK) ? text.replace(MARK, '').replace(/[[\]]/g, '') : text;

/** The smallest quick top-up that covers a lack of gold. */
export function topUpTier(shortfall: number) {
  const goldPerYuan = isWeChatGame() ? 6000 : 10_000;
  if (shortfall <= goldPerYuan) return SHOW_FASTPAY;
  return shortfall <= 6 * goldPerYuan ? SHOW_FASTPAY_6 : SHOW_FASTPAY_30;
}
