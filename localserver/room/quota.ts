/** The two ready accounts that have used up their friend rooms. No series are counted: only membership lets them in. */
import type { Account } from '../people/accounts.ts';
import { runningMembership } from '../people/grants.ts';

// The client knows its offer by the exact words.
const DAY = '该账号当日好友房局数超过限制，开通会员即可享受每日好友房局数12局以及更多特权。';
const YEAR = '该账号当日好友房局数超过限制，开通年会员即可享受每日好友房局数24局以及更多特权。';
const UPGRADE = '该账号当日好友房局数超过限制，升级年会员最高可享受每日好友房局数30局以及更多特权。';
const MONTH = '该账号当月好友房局数超过限制，开通会员立即解除该限制并享有更多特权。';

export function quotaRefusal(account: Account, now: number) {
  const member = runningMembership(account, now);
  if (account.name === 'quotamonth') return member ? undefined : MONTH;
  if (account.name !== 'quota') return undefined;
  if (!member) return DAY;
  if (member.vipType === 'month') return YEAR;
  return member.level === 1 ? UPGRADE : undefined;
}
