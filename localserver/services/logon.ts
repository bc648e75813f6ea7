/** The web logons that come before the logon server, the text messages, and the password reset. */
import { randomBytes } from 'node:crypto';
import { USER_RIGHT_VISITOR } from '../../src/base/model/users.ts';
import { htmlPage } from '../html.ts';
import { CHAT_PLATFORM, GUEST, PHONE } from '../people/passes.ts';
import { PURPOSES } from '../people/textCodes.ts';
import { forPlayer, granted, refused, type Service, type WebReply } from '../service.ts';

/**
 * The refusals here are shared values, so each of these failures gives the same code and text
 * wherever it occurs.
 */
export const WRONG_CODE = refused(1003, '验证码错误或已过期');
const UNBOUND_PHONE = refused(1004, '该手机号没有绑定账号');
export const STALE_LOGIN_CODE = refused(4505, '登录凭证已过期，请重试');

const SERVICE_ANSWERS = [
  ['收不到短信验证码？', '本地试玩不发短信，验证码显示在运行服务器的终端里。'],
  ['忘记了密码？', '绑定过手机的账号，可以在登录页重置密码。现成的试玩账号也写在终端里。'],
  ['打到一半掉线了？', '重新登录后，游戏会带您回到原来的牌局。'],
  ['充值没有到账？', '试玩不收真实费用。付款后回到游戏，稍等片刻就会到账。'],
];

/**
 * Gives the values in the order of the keys, with an empty text for a missing one, so callers can
 * take them apart without null checks.
 */
export const valuesOf = (params: URLSearchParams, ...keys: string[]) => keys.map((key) => params.get(key) ?? '');

export const service: Service = ({ accounts, passes, codes }) => {
  /** A login code buys one token. */
  function exchange(userType: number, code: string) {
    // An unknown code gives undefined and grants nothing. A known one is spent before the token is
    // granted, so it cannot buy a second. The token is 16 random bytes, written as 32 hex digits.
    const openid = passes.identityOf(code);
    if (!openid) return undefined;
    passes.spend(code);
    const token = randomBytes(16).toString('hex');
    passes.grant(userType, openid, token);
    return { openid, token };
  }

  // Keyed by the request's sdkid; a number without an entry ends in refusal 1005.
  const outsideLogons: Partial<Record<number, (token: string, phone: string) => WebReply>> = {
    [CHAT_PLATFORM](code) {
      const pass = exchange(CHAT_PLATFORM, code);
      return pass ? granted({ userid: pass.openid, token: pass.token }) : STALE_LOGIN_CODE;
    },
    [PHONE](code, phone) {
      if (!codes.redeem(phone, 'logon', code)) return WRONG_CODE;
      // The text code itself becomes the token, granted for this phone number once redeem has
      // accepted it.
      passes.grant(PHONE, phone, code);
      return granted({ userid: phone, token: code });
    },
  };

  return {
    relay: {
      '/game/userlogin'({ params }) {
        const [name, digest] = valuesOf(params, 'userid', 'password');
        const account = accounts.byLogonName(name);
        // An unknown name gives undefined, which equals no text, so it gets the same refusal as a
        // wrong password.
        return account?.digest === digest ? granted({ numid: account.id }) : refused(1002, '账号或密码错误');
      },
      '/login/login'({ params }) {
        const [sdk, token, phone] = valuesOf(params, 'sdkid', 'token', 'ext[phone]');
        return outsideLogons[Number(sdk)]?.(token, phone) ?? refused(1005, '不支持这种登录方式');
      },
      '/login/ykWxLogin': forPlayer(({ account, params }) => {
        const code = params.get('token') ?? '';
        if (account.userType !== GUEST) return refused(1007, '只有游客账号可以同步');
        // Relies on a login code starting with the chat identity and a dot. The check stands ahead
        // of the exchange, so a refusal here leaves the code unspent.
        if (accounts.find(({ userType, outsideId }) => userType === CHAT_PLATFORM && code.startsWith(`${outsideId}.`)))
          return refused(1008, '该微信已有游戏账号');
        const pass = exchange(CHAT_PLATFORM, code);
        if (!pass) return STALE_LOGIN_CODE;
        // The guest's account is turned into a chat account in place, so it keeps its id and all
        // it owns.
        account.userType = CHAT_PLATFORM;
        account.outsideId = pass.openid;
        // Clears the visitor bit alone and leaves the other rights as they are.
        account.rights &= ~USER_RIGHT_VISITOR;
        accounts.save();
        return granted({ userInfo: { userid: pass.openid, token: pass.token } });
      }),
      '/game/shortmessage'({ params }) {
        const [phone, type] = valuesOf(params, 'phone', 'type');
        // The type is the purpose's place in PURPOSES, written as a text: "0" picks the first, and
        // "00" picks none.
        const purpose = PURPOSES.find((_, index) => `${index}` === type);
        // A number has 11 digits, the first a 1 and the second from 3 to 9.
        if (!purpose || !/^1[3-9]\d{9}$/.test(phone)) return refused(1001, '手机号有误，请检查后重试');
        if (purpose === 'reset' && !accounts.byPhone(phone)) return UNBOUND_PHONE;
        codes.send(phone, purpose);
        return granted();
      },
      '/game/userresetpwd'({ params }) {
        const [phone, code, digest] = valuesOf(params, 'phone', 'code', 'password');
        const account = accounts.byPhone(phone);
        if (!account) return UNBOUND_PHONE;
        // The digest must be 32 lowercase hex digits. This is checked before redeem, so a
        // malformed digest never puts the text code to use.
        if (!/^[0-9a-f]{32}$/.test(digest)) return refused(1006, '密码格式不对');
        if (!codes.redeem(phone, 'reset', code)) return WRONG_CODE;
        account.digest = digest;
        accounts.save();
        return granted();
      },
    },
    direct: {
      'GET /other/login/miniLogin'({ url }) {
        // A missing code becomes the empty text and goes through the same exchange as any other.
        const pass = exchange(GUEST, new URL(url).searchParams.get('code') ?? '');
        return Response.json(pass ? granted(pass) : STALE_LOGIN_CODE);
      },
      'GET /service/kfid/': () =>
        htmlPage({
          title: '联系客服',
          notice: '本地试玩没有人工客服，常见问题这里都有答案',
          content: SERVICE_ANSWERS.map(([question, answer]) => `<h2>${question}</h2><p>${answer}</p>`).join(''),
          style: 'main { width: min(620px, 92vw) } h2 { margin: 20px 0 4px; font-size: 20px }',
        }),
    },
  };
};
