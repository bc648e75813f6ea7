/** The accounts that exist from the first start, so that anybody can play at once. */
import {
  ERC_GP_ACCOUNTS_NOT_EXIST,
  ERC_GP_AUTOREG_ERROR,
  ERC_GP_LONG_NULLITY,
  ERC_GP_MAC_ERROR,
  ERC_GP_PASSWORD_ERCOR,
} from '../src/base/messages/plaza/CMD_Plaza.ts';
import type { Account } from './accounts.ts';

/**
 * Stands apart from the list, whose entries carry no password of their own.
 */
export const READY_PASSWORD = '123456';

/** One with a note is printed at the start. */
type ReadyAccount = Partial<Account> & { name: string; memberDays?: number; note?: string };

/**
 * Such an entry has only a name and its refusal: no purse, nickname or note. The code tells the
 * kind of refusal and the text is what it says.
 */
const refused = (name: string, code: number, text: string) => ({ name, refusal: { code, text } });

/**
 * The playable accounts come first, from a full purse down to 500 gold and no diamonds, then one
 * with `rights` at 0, then one name for each refusal. `memberDays` is a length and not a date, so
 * 365 does not go stale in the source.
 */
export const READY_ACCOUNTS: ReadyAccount[] = [
  {
    name: 'player1',
    note: 'a member with a full purse',
    nickname: '竹林小侠',
    gender: 1,
    phone: '13800000001',
    gold: 880_000,
    safeBox: 2_000_000,
    diamonds: 660,
    charm: 1200,
    gifts: 80,
    memberOrder: 1,
    memberDays: 365,
  },
  { name: 'player2', note: 'for a second window', nickname: '桂花糕', gender: 0, gold: 120_000, diamonds: 100 },
  { name: 'player3', note: 'for a third', nickname: '一壶龙井', gender: 1, gold: 80_000, diamonds: 50 },
  { name: 'player4', note: 'nearly out of gold', nickname: '小满', gender: 0, gold: 500, diamonds: 0 },
  {
    name: 'newcomer',
    note: 'has yet to pass the identity check (张三, 11010519491231002X will do)',
    nickname: '初来乍到',
    rights: 0,
  },
  refused('barred', ERC_GP_LONG_NULLITY, '您的帐号已被冻结，请联系客服'),
  refused('otherdevice', ERC_GP_MAC_ERROR, '该帐号已绑定其他设备'),
  refused('unregistered', ERC_GP_AUTOREG_ERROR, '注册失败，请稍后再试'),
  refused('maintenance', 100, '服务器正在维护，请稍后再来'),
  refused('vanished', ERC_GP_ACCOUNTS_NOT_EXIST, '帐号不存在'),
  refused('outdated', ERC_GP_PASSWORD_ERCOR, '密码错误'),
];
