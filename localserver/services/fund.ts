/** The membership fund: bought once, and claimed level by level. */
import { FUND_SLOTS, type FundType, hasReached } from '../../src/base/vocabulary/fund.ts';
import { VIP_FUND_DIAMOND } from '../../src/base/vocabulary/prices.ts';
import { giveItem, runningMembership } from '../people/grants.ts';
import { accountShare } from '../people/shares.ts';
import { forPlayer, granted, refused, type Service } from '../service.ts';

/** As the client is told it. The logs hold the keys of the claimed slots. */
type Fund = { isVip: number } & Record<`${FundType}Log`, number[]>;

/**
 * An account without a record starts with no fund bought and both logs empty.
 */
const fundOf = accountShare('fund', (): Fund => ({ isVip: 0, freeLog: [], vipLog: [] }));

export const service: Service = ({ accounts, clock }) => ({
  relay: {
    '/shipfund/getFundConfig': forPlayer(({ account }) => granted(fundOf(account))),

    '/shipfund/buyFund': forPlayer(({ account }) => {
      const fund = fundOf(account);
      if (fund.isVip) return refused(1, '您已购买了基金礼包，无需重复购买');
      // The booking is both the check and the payment: when it fails, the fund stays unbought.
      // That is why isVip is set only after it.
      if (!accounts.book(account, { diamonds: -VIP_FUND_DIAMOND })) return refused(2, '钻石不足，请前往商城充值');
      fund.isVip = 1;
      return granted();
    }),

    '/shipfund/fund': forPlayer(({ account, params }) => {
      const [fund, type] = [fundOf(account), params.get('fundtype')];
      // The parameter is a text, so the slot's key is compared as one: key 3 matches "3" but not
      // "03".
      const slot = FUND_SLOTS.find(({ key }) => `${key}` === params.get('fundkey'));
      // Past this line the type is free or vip, which the log's name and the slot's reward below
      // both rely on.
      if (!slot || (type !== 'free' && type !== 'vip')) return refused(1, '没有这份奖励');
      if (!hasReached(runningMembership(account, clock.now()), slot)) return refused(2, '会员等级还没有达到');
      if (type === 'vip' && !fund.isVip) return refused(3, '您还未购买基金');
      const log = fund[`${type}Log`];
      if (log.includes(slot.key)) return refused(4, '这份奖励已经领取过了');
      // The key is logged in the fund's own array, so a repeated claim gets refusal 4 and the fund
      // returned below already shows this one.
      log.push(slot.key);
      giveItem(account, slot[type].itemid, slot[type].itemcnt, clock.now());
      accounts.save();
      return granted({ ...fund, fundConfig: slot[type] });
    }),
  },
});
