/** Turns diamonds into gold. */
import { GOLD_PER_DIAMOND } from '../../src/base/vocabulary/prices.ts';
import { forPlayer, granted, refused, type Service } from '../service.ts';

export const service: Service = ({ accounts }) => ({
  relay: {
    '/exchange/diamondToGold': forPlayer(({ account, params }) => {
      const count = params.get('count') ?? '';
      if (!/^[1-9]\d*$/.test(count)) return refused(1, '兑换数量有误');
      const amounts = { diamonds: -Number(count), gold: Number(count) * GOLD_PER_DIAMOND };
      return accounts.book(account, amounts) ? granted() : refused(2, '钻石不足');
    }),
  },
});
