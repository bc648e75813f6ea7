/** Presents between players, and the first stock of charm props. */
import { asWhole } from '../../src/base/text/json.ts';
import { MLDJ_ROSE_1_TIME, MLDJ_SLIPPER_1_TIME } from '../../src/base/vocabulary/items.ts';
import { PRESENTS } from '../../src/base/vocabulary/props.ts';
import { presentOf } from '../friends/people.ts';
import type { Account } from '../people/accounts.ts';
import { refused, type Service } from '../service.ts';

export const service: Service = ({ accounts }) => {
  // Runs under the key props, so the stock is handed out once and not refilled at each start.
  accounts.seedOnce('props', () => {
    const { items } = accounts.ready('player1');
    items[MLDJ_ROSE_1_TIME] = { count: 6, until: 0 };
    items[MLDJ_SLIPPER_1_TIME] = { count: 3, until: 0 };
  });

  // The first failing check decides the rescode, and nothing has moved until the booking from the
  // giver succeeds. The receiver is credited the full price, so the sum of both balances stays the
  // same. The balances in the reply are read after both bookings.
  function give(giver: Account, receiver: Account | undefined, pid: number) {
    const price = PRESENTS[pid]?.price;
    if (!receiver) return refused(1, '用户不存在');
    if (receiver === giver) return refused(2, '不能赠送礼物给自己');
    if (!price) return refused(3, '礼物不存在');
    if (!accounts.book(giver, { diamonds: -price })) return refused(4, '钻石数量不足，请前往商城购买');
    presentOf(receiver).pid = pid;
    accounts.book(receiver, { diamonds: price });
    return { rescode: 0 as const, fromdiamond: giver.diamonds, todiamond: receiver.diamonds };
  }

  return {
    gate: {
      sendgift({ userid, pid }, session) {
        // An unreadable userid becomes 0 and an unreadable pid -1; the pid then finds no price and
        // ends in refusal 3.
        const receiver = accounts.byId(asWhole(userid) ?? 0);
        session.send({ cmd: 'sendgift', ...give(session.account, receiver, asWhole(pid) ?? -1) });
      },
    },
  };
};
