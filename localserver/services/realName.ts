/** The identity check. It can judge only the form of a name and a card number, and keeps neither. */
import { UR_REALNAME } from '../../src/base/model/users.ts';
import { granted, refused, type Service } from '../service.ts';

const ADULT_YEARS = 18;

/** The eighteenth sign makes the weighted sum 1 modulo 11. */
const hasRightCheckSign = (card: string) =>
  [...card].reduce((sum, sign) => (sum * 2 + (sign === 'X' ? 10 : Number(sign))) % 11, 0) === 1;

/** Nothing for a number that no card can have. Old cards have 15 digits, without century and check sign. */
function birthday(card: string) {
  const isNew = /^\d{17}[\dX]$/.test(card) && hasRightCheckSign(card);
  if (!isNew && !/^\d{15}$/.test(card)) return undefined;
  const day = (isNew ? card.slice(6, 14) : `19${card.slice(6, 12)}`).replace(/(....)(..)(..)/, '$1-$2-$3');
  const date = new Date(day);
  return date.toJSON()?.startsWith(day) ? date : undefined;
}

export const service: Service = ({ accounts, clock }) => ({
  relay: {
    '/game/realname'({ params, account }) {
      if (!account) return refused(1010, '请先登录');
      if (!/^[\p{Script=Han}·]{2,}$/u.test(params.get('username') ?? '')) return refused(1011, '请填写真实姓名');
      const born = birthday(params.get('cardid')?.toUpperCase() ?? '');
      if (!born) return refused(1012, '身份证号码有误');
      const comesOfAge = born.setUTCFullYear(born.getUTCFullYear() + ADULT_YEARS);
      if (comesOfAge > clock.now() * 1000) return refused(1013, '未满18周岁，不能进入游戏');
      account.rights |= UR_REALNAME;
      accounts.save();
      return granted();
    },
  },
});
