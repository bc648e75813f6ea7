/** Reads a server's text that turns a player away for want of gold, such as "金币不足(100)，需要[5000]". */
import { SHOW_FASTPAY_LAYER_CODE } from '../base/lobby_define.ts';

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
