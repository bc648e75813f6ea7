/**
 * The accounts that exist from the first start, so that anybody can play at once. What a family of features adds to
 * them, it seeds from its own file with `accounts.seedOnce`. A new one goes last, for the ids follow this order.
 */
import {
  ERC_GP_ACCOUNTS_NOT_EXIST,
  ERC_GP_AUTOREG_ERROR,
  ERC_GP_LONG_NULLITY,
  ERC_GP_MAC_ERROR,
  ERC_GP_PASSWORD_ERCOR,
} from '../../src/base/messages/plaza/CMD_Plaza.ts';
import { MEMBER_MONTHLY } from '../../src/base/model/membership.ts';
import type { Account } from './accounts.ts';

export const READY_PASSWORD = '123456';

export type ReadyAccount = Partial<Account> & { memberDays?: number };

const refused = (code: number, text: string) => ({ refusal: { code, text } });

export const READY_ACCOUNTS = {
  /** A year member with a full purse, who has some of everything. */
  player1: {
    nickname: '竹林小侠',
    gender: 1,
    phone: '13800000001',
    gold: 880_000,
    safeBox: 2_000_000,
    diamonds: 660,
    charm: 1200,
    gifts: 80,
    experience: 120,
    memberOrder: 1,
    memberDays: 365,
  },
  /** For a second window. No member, so they meet the offers. */
  player2: { nickname: '桂花糕', gender: 0, gold: 120_000, diamonds: 100 },
  /** For a third, and without friends or a past. */
  player3: { nickname: '一壶龙井', gender: 1, gold: 80_000, diamonds: 50 },
  /** Meets every shortage and every empty list. */
  player4: { nickname: '小满', gender: 0, gold: 500, diamonds: 0 },
  /** Has yet to pass the identity check. */
  newcomer: { nickname: '初来乍到', rights: 0 },

  // One for each refusal of the logon server.
  barred: refused(ERC_GP_LONG_NULLITY, '您的账号已被冻结，请联系客服'),
  otherdevice: refused(ERC_GP_MAC_ERROR, '该账号已绑定其他设备'),
  unregistered: refused(ERC_GP_AUTOREG_ERROR, '注册失败，请稍后再试'),
  maintenance: refused(100, '服务器正在维护，请稍后再来'),
  vanished: refused(ERC_GP_ACCOUNTS_NOT_EXIST, '账号不存在'),
  outdated: refused(ERC_GP_PASSWORD_ERCOR, '密码错误'),

  /** A month member, one month short of the first year. */
  monthly: {
    nickname: '月满西楼',
    gender: 0,
    face: 6,
    gold: 300_000,
    diamonds: 2000,
    experience: 200,
    memberOrder: MEMBER_MONTHLY | 11,
    memberDays: 30,
  },
  /** A year member of the highest level, with a red name, who can afford all that the stores sell. */
  collector: {
    nickname: '藏宝阁主',
    gender: 1,
    face: 7,
    gold: 5_000_000,
    diamonds: 50_000,
    gifts: 100_000,
    experience: 3000,
    memberOrder: 12,
    memberDays: 365,
  },
  /** Has the long list of friends. */
  popular: { nickname: '高朋满座', gender: 0, face: 4, gold: 200_000, experience: 500 },
  /** Won the charm contest's last season. */
  king: { nickname: '万人迷', gender: 1, face: 9, gold: 1_000_000, diamonds: 3000, charm: 2_400_000, experience: 800 },
  /** Has used up the day's friend rooms, and can afford every membership that is then offered. */
  quota: { nickname: '再来一局', gender: 1, face: 3, gold: 200_000, diamonds: 5000, experience: 50 },
  /** The same with the month's. */
  quotamonth: { nickname: '月月满勤', gender: 0, face: 12, gold: 200_000, diamonds: 5000, experience: 50 },
} satisfies Record<string, ReadyAccount>;

export type ReadyName = keyof typeof READY_ACCOUNTS;
