/** What the multiple of a finished hand was made of. */
import { linesOf } from '../../landlord/logic/result.ts';
import type { DetailGameMul } from './GameMessage106.ts';

/** Names and values. A farmer's bids are factors; the landlord's are what each has added. */
export function breakdownLines(detail: DetailGameMul, isLandlord: boolean, blind: boolean) {
  const [bidSign, leastBid] = isLandlord ? (['+', 1] as const) : (['x', 2] as const);
  return linesOf([
    [blind ? '闷抓' : '抓', bidSign, detail.zhuaOrMenZhua, 1],
    ['倒', bidSign, detail.dao, leastBid],
    ['拉', bidSign, detail.la, leastBid],
    ['炸弹', 'x', detail.bomb, 2],
    ['春天', 'x', detail.spring, 2],
  ]);
}
