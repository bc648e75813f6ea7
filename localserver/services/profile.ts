/** What a player changes about themselves: nickname, gender and signature. */
import { parseObject, textOf } from '../../src/base/text/json.ts';
import { aboutOf } from '../friends/people.ts';
import { type Account, membership } from '../people/accounts.ts';
import { isPlayedName } from '../people/cast.ts';
import { GUEST } from '../people/passes.ts';
import { forPlayer, granted, refused, type Service } from '../service.ts';
import { base64 } from '../texts.ts';
import { STALE_LOGIN_CODE, valuesOf } from './logon.ts';

const NICKNAME_FEE = 1000;
/**
 * The u flag makes the limit count code points, and any sign outside ASCII is allowed. "新名字7"
 * passes with four, while "新 名字" fails at the ASCII space.
 */
const NICKNAME = /^[0-9A-Za-z\P{ASCII}]{1,10}$/u;
const MAX_SIGNATURE = 30;

export const service: Service = ({ accounts, clock, passes }) => {
  const isMember = (account: Account) => membership(account, clock.now()).secondsLeft > 0;

  // Shared by the paid renaming and '/login/wxSynchro'. The search among accounts skips the
  // player's own, so keeping a name does not clash with itself.
  function nicknameRefusal(account: Account, nickname: string) {
    if (!NICKNAME.test(nickname)) return refused(1103, '昵称须为1到10个字，不能含空格和符号');
    const isTaken =
      isPlayedName(nickname) || accounts.find((other) => other !== account && other.nickname === nickname);
    return isTaken ? refused(1105, '这个昵称已经有人用了') : undefined;
  }

  // The first broken rule decides the code: membership, gold, encoding, then form and uniqueness.
  // A missing encoding is null and fails as 1104.
  function renamingRefusal(account: Account, nickname: string, encoded: string | null) {
    if (!isMember(account)) return refused(1101, '只有会员才能修改昵称');
    if (account.gold < NICKNAME_FEE) return refused(1102, `金币不足${NICKNAME_FEE}，不能修改昵称`);
    if (encoded !== base64(nickname)) return refused(1104, '昵称的编码不对');
    return nicknameRefusal(account, nickname);
  }

  return {
    gate: {
      reqsig: (_, session) => session.send({ cmd: 'reqsig', rescode: 0, sig: aboutOf(session.account).signature }),
    },
    relay: {
      '/game/editnickname': forPlayer(({ account, params }) => {
        const [nickname, gender, signature] = ['nickname', 'gender', 'signature'].map((key) => params.get(key));
        // A client that has missed the answer asks once more.
        const isNew = nickname !== null && nickname !== account.nickname;
        // With an unchanged or absent nickname this is false, and membership, gold and the name's
        // form are not looked at.
        const refusal = isNew && renamingRefusal(account, nickname, params.get('utf8nick'));
        if (refusal) return refusal;
        // Everything is checked before the first assignment below, so a refusal for gender or
        // signature leaves the nickname and the gold untouched as well.
        if (gender !== null && !/^[01]$/.test(gender)) return refused(1106, '性别有误');
        // Spreading counts code points, not UTF-16 units, so an emoji outside the basic plane
        // counts once. 30 pass and 31 are refused.
        if ([...(signature ?? '')].length > MAX_SIGNATURE) return refused(1107, `个性签名最多${MAX_SIGNATURE}个字`);
        if (gender !== null) account.gender = Number(gender);
        if (signature !== null) aboutOf(account).signature = signature;
        account.nickname = nickname ?? account.nickname;
        // `renamingRefusal` has already made sure that the gold covers the fee.
        accounts.book(account, { gold: isNew ? -NICKNAME_FEE : 0 });
        return granted();
      }),
      '/login/wxSynchro': forPlayer(({ account, params }) => {
        const [code, encryptedData] = valuesOf(params, 'code', 'encryptedData');
        // A text that yields no object leaves no openId to compare, and ends as a stale login.
        const profile = parseObject(Buffer.from(encryptedData, 'base64').toString());
        const openId = passes.identityOf(code);
        // Guests pass without membership. This refusal comes before the code is spent.
        if (!isMember(account) && account.userType !== GUEST) return refused(1101, '只有会员才能同步头像和昵称');
        if (!openId || profile?.openId !== openId) return STALE_LOGIN_CODE;
        // Spent once it matches the profile, and before the name is judged: a refused nickname has
        // used up its code too.
        passes.spend(code);
        const nickname = textOf(profile.nickName);
        const refusal = nicknameRefusal(account, nickname);
        if (refusal) return refusal;
        account.nickname = nickname;
        accounts.save();
        return { rescode: 0, resmsg: '同步成功，下次登录后生效' };
      }),
    },
  };
};
