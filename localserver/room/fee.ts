/** What the owner of a friend table pays for it. Those whom the server plays pay nothing. */
import { CMD_GF_DiamondFee, MDM_GF_FRAME, SUB_GF_DIAMOND_FEE } from '../../src/base/messages/frame/GlobalFrame.ts';
import { SHOW_FASTPAY_LAYER_CODE } from '../../src/base/vocabulary/codes.ts';
import type { Series } from './series.ts';
import type { Table } from './table.ts';
import type { User } from './user.ts';

const HANDS_A_FEE = 4;
const PRICE = { diamonds: 2, gold: 10_000 };

const priceOf = (hands: number, currency: keyof typeof PRICE) => PRICE[currency] * Math.ceil(hands / HANDS_A_FEE);

/** In diamonds, a digit for each length on offer. */
export const FEE_DIGITS = [4, 8].map((hands) => priceOf(hands, 'diamonds')).join('');

/** Takes the fee, or gives the text of the refusal. Who pays in gold must keep enough of it to sit down. */
export function takeFee({ account, room, isBot }: User, series: Series) {
  if (isBot) return undefined;
  const currency = series.isForGold ? 'gold' : 'diamonds';
  const amount = priceOf(series.length, currency);
  const needed = amount + series.minGold;
  if (account[currency] < needed) {
    return series.isForGold
      ? `您的金币不足，创建房间至少需要[${needed}]金币(${SHOW_FASTPAY_LAYER_CODE})`
      : `您的钻石不足，创建房间需要${needed}颗钻石`;
  }
  room.world.accounts.book(account, { [currency]: -amount });
  series.fee = { [currency]: amount };
  return undefined;
}

/** For a table that closes before its first hand. */
export function returnFee({ series, world: { accounts } }: Table) {
  const owner = series && accounts.byId(series.owner);
  if (owner && series.fee) accounts.book(owner, series.fee);
}

/** After the first hand, when the fee is gone for good. */
export function tellFee({ series, players }: Table) {
  const diamond = series?.fee?.diamonds;
  const owner = players.find(({ id }) => id === series?.owner);
  if (diamond) owner?.send([MDM_GF_FRAME, SUB_GF_DIAMOND_FEE, new CMD_GF_DiamondFee({ diamond, orig: diamond })]);
}
