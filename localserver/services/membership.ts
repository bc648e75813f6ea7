/** Sells membership by the day, the month and the year. */
import {
  CMD_Auxi_ReqExchangeDayMember,
  CMD_Auxi_ReqExchangeMember,
  CMD_Auxi_RespExchangeMember,
  SUB_AUXI_REQ_EXCHANGE_DAY_MEMBER,
  SUB_AUXI_REQ_EXCHANGE_MEMBER,
  SUB_AUXI_RESP_EXCHANGE_DAY_MEMBER,
  SUB_AUXI_RESP_EXCHANGE_MEMBER,
} from '../../src/base/messages/plaza/CMD_Plaza.ts';
import { MOST_TERMS, type Term } from '../../src/base/model/membership.ts';
import { JPQ_1_DAY } from '../../src/base/vocabulary/items.ts';
import {
  VIP_DAY_DIAMOND,
  VIP_DAY_GOLD,
  VIP_MONTH_DIAMOND,
  VIP_YEAR_DIAMOND,
} from '../../src/base/vocabulary/prices.ts';
import { type AuxCall, onVerified } from '../auxServer.ts';
import type { Account } from '../people/accounts.ts';
import { giveItem, giveMembership, membershipFields } from '../people/grants.ts';
import { showCounterDay } from '../room/counterDay.ts';
import type { Service } from '../service.ts';
import { gbk } from '../texts.ts';

/**
 * The price is for one term, in the currency that money names.
 */
interface Offer {
  term: Term;
  money: 'diamonds' | 'gold';
  price: number;
}
/** By the request's `type`. */
type Offers = Partial<Record<number, Offer>>;

const LONG: Offers = {
  1: { term: 'month', money: 'diamonds', price: VIP_MONTH_DIAMOND },
  2: { term: 'year', money: 'diamonds', price: VIP_YEAR_DIAMOND },
};
/**
 * A day can be paid for in either currency, so here the type chooses the money and not the length.
 */
const DAYS: Offers = {
  1: { term: 'day', money: 'diamonds', price: VIP_DAY_DIAMOND },
  2: { term: 'day', money: 'gold', price: VIP_DAY_GOLD },
};
/**
 * Keyed like the money of an offer, so a failed booking finds its text directly.
 */
const LACKS = { diamonds: '钻石不足，请前往商城充值', gold: '金币不足，购买失败' };

export const service: Service = ({ accounts, clock, roomUsers }) => {
  /** Gives the reason for a refusal, or the empty text. */
  function sell(account: Account, offer: Offer | undefined, count: number) {
    if (!offer) return '没有这种会员';
    const { term, money, price } = offer;
    // A day is sold one at a time, the longer terms up to MOST_TERMS at once.
    if (count < 1 || count > (term === 'day' ? 1 : MOST_TERMS)) return '购买数量有误';
    // Gold at stake in a running game cannot be spent; a purchase in diamonds goes through even
    // then.
    if (money === 'gold' && roomUsers.get(account.id)?.hasGoldAtStake) return '牌局还没有结束，不能使用金币';
    // The whole sum is taken in one booking: three months cost three times the monthly price, or
    // nothing is sold.
    if (!accounts.book(account, { [money]: -price * count })) return LACKS[money];
    giveMembership(account, term, count, clock.now());
    if (term === 'day') giveItem(account, JPQ_1_DAY, 1, clock.now());
    const player = roomUsers.get(account.id);
    // A buyer who already sits at a table is shown the change at once.
    if (player?.table) showCounterDay(player);
    return '';
  }

  // Builds a handler from a table of offers and the number of its reply, so both requests share
  // one way of selling.
  const selling =
    (offers: Offers, sub: number) =>
    ({ type, cnt }: CMD_Auxi_ReqExchangeMember, { account, reply }: AuxCall) => {
      const refusal = sell(account, offers[type], cnt);
      // The empty text means success and gives result 0. The membership fields are read after the
      // sale, so they already include the new term.
      const outcome = { result: refusal ? 1 : 0, errMsg: gbk(refusal), ...membershipFields(account, clock.now()) };
      reply(sub, new CMD_Auxi_RespExchangeMember({ type, cnt, ...outcome }));
    };

  return {
    aux: {
      [SUB_AUXI_REQ_EXCHANGE_MEMBER]: onVerified(
        accounts,
        CMD_Auxi_ReqExchangeMember,
        selling(LONG, SUB_AUXI_RESP_EXCHANGE_MEMBER),
      ),
      [SUB_AUXI_REQ_EXCHANGE_DAY_MEMBER]: onVerified(
        accounts,
        CMD_Auxi_ReqExchangeDayMember,
        selling(DAYS, SUB_AUXI_RESP_EXCHANGE_DAY_MEMBER),
      ),
    },
  };
};
