/** Ties a phone number or a chat-platform identity to an account, or leads to the account that has it. */
import type { Account } from '../people/accounts.ts';
import { CHAT_PLATFORM } from '../people/passes.ts';
import { forPlayer, granted, refused, type Service } from '../service.ts';
import { STALE_LOGIN_CODE, valuesOf, WRONG_CODE } from './logon.ts';

const PHONE_AWARD = 5000;
const BOUND_ELSEWHERE = 1001;

/** With this the client logs on as the owner. */
const keysOf = ({ id, name, digest }: Account) => granted({ UserID: id, RegAccounts: name, LogonPass: digest });

export const service: Service = ({ accounts, codes, passes }) => ({
  relay: {
    '/game/phonebinding': forPlayer(({ account, params }) => {
      const [phone, code, change] = valuesOf(params, 'phone', 'code', 'change');
      if (!codes.check(phone, 'binding', code)) return WRONG_CODE;
      if (account.phone) return refused(1007, '该账号已经绑定了手机号');
      const owner = accounts.byPhone(phone);
      if (owner && change !== '1') return refused(BOUND_ELSEWHERE, '该手机号已绑定其他账号，是否切换到那个账号？');
      codes.redeem(phone, 'binding', code);
      if (owner) return keysOf(owner);
      account.phone = phone;
      accounts.book(account, { gold: PHONE_AWARD });
      return granted({ changegold: `（奖励${PHONE_AWARD}金币）` });
    }),
    '/login/binding': forPlayer(({ account, params }) => {
      const [code, change] = valuesOf(params, 'token', 'change');
      const outsideId = passes.identityOf(code);
      if (!outsideId) return STALE_LOGIN_CODE;
      if (account.userType === CHAT_PLATFORM) return refused(1008, '该账号已经绑定了微信');
      const owner = accounts.find((other) => other.userType === CHAT_PLATFORM && other.outsideId === outsideId);
      if (owner && change !== '1') return refused(BOUND_ELSEWHERE, '该微信已绑定其他账号，是否切换到那个账号？');
      passes.spend(code);
      if (owner) return keysOf(owner);
      Object.assign(account, { userType: CHAT_PLATFORM, outsideId });
      accounts.save();
      return granted();
    }),
  },
});
