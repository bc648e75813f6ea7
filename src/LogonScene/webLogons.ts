/** The web requests that come before the logon server: their signed addresses, and the words for their failures. */

import { g_the_web_socket } from '../base/gate/class_web_socket.ts';
import { type ReplyWords, readWebReply } from '../base/gate/webReply.ts';
import { g_the_global_data } from '../base/global/class_global_data.ts';
import { HTTP_GET_CODE, HTTP_LOGON_3RD, HTTP_TEST_LOGIN, type struct_receive_web_msg } from '../base/lobby_define.ts';
import { asWhole } from '../base/text/json.ts';
import { toDigest } from '../base/text/password.ts';
import { UrlEncodeString } from '../base/web/UrlEncode2.ts';
import type { UserProfile } from '../platform/miniGame.ts';

const [CHAT_SDK, MINI_GAME_SDK, PHONE_SDK] = [7, 8, 100];
const LOGON_CODE = 2;
/** The refusal of a chat login code that is used up or too old. */
export const STALE_LOGIN_CODE = 4505;

function signed(template: string, values: Record<string, string | number>) {
  const encoded = Object.entries(values).map(([key, value]) => [key, UrlEncodeString(`${value}`)]);
  return g_the_global_data.make_url3(template, Object.fromEntries(encoded));
}

/** Asks the service for an account, and makes it this device's own. `done` gets the words for a failure. */
export function adoptAccount(
  asker: object,
  account: string,
  password: string,
  words: ReplyWords,
  done: (fault: string) => void,
) {
  const onReply = (_: null, message: struct_receive_web_msg) => {
    const reply = readWebReply(message, words);
    if (reply.fault) return done(reply.text);
    const userId = asWhole(reply.data.numid);
    if (!userId) return done(words.shape);
    g_the_global_data.switch_db(userId);
    g_the_global_data.set_local_accout(account, password);
    done('');
  };
  const address = signed(HTTP_TEST_LOGIN, { userid: account, password: toDigest(password), ismd5: 1 });
  g_the_web_socket.sendWeb(address, asker, onReply);
}

export const codeAddress = (phone: string) => signed(HTTP_GET_CODE, { phone, type: LOGON_CODE });

export const phoneAddress = (phone: string, token: string) =>
  signed(HTTP_LOGON_3RD, { token, sdkid: PHONE_SDK, 'ext[phone]': phone });

/** Only the mini-game runtime hands out a profile. */
export const chatAddress = (token: string, profile?: UserProfile) =>
  signed(HTTP_LOGON_3RD, {
    token,
    sdkid: CHAT_SDK,
    ...(profile && {
      'ext[subsdkid]': MINI_GAME_SDK,
      'ext[encryptedData]': profile.encryptedData,
      'ext[iv]': profile.iv,
    }),
  });

export const WORDS = {
  account: {
    relay: '获取登录回馈失败: {flag}',
    parse: '解析登录回馈失败...',
    refused: '{msg}',
    shape: '解析登录回馈时发生错误...',
  },
  switching: {
    relay: '获取登录回馈失败({flag})',
    parse: '解析登录回馈失败...',
    shape: '解析登录回馈时发生错误...',
  },
  code: {
    relay: '解析验证码回馈失败...',
    parse: '解析验证码回馈失败...',
    shape: '解析验证码回馈时发生错误...',
  },
  phone: {
    relay: '获取验证码登录回馈失败({flag})',
    parse: '解析验证码回馈失败({flag})',
    shape: '解析验证码登录回馈时发生错误...',
  },
  chat: {
    relay: '获取微信登录回馈失败({flag})',
    parse: '解析微信登录回馈失败({flag})',
    shape: '解析微信登录回馈时发生错误...',
  },
} satisfies Record<string, ReplyWords>;
