/** Builds the addresses of the web services, and reads those by which activity pages call back. */

import { NotificationCenter } from '../events/NotificationCenter.ts';
import { type KeyedMap, struct_url_info } from '../lobby_define.ts';
import {
  MSG_JS_CALLBACK,
  NotifyData,
  NotifyType,
  URL_FLAG_FIRST_INDEX,
  URL_FLAG_NULL,
  URL_FLAG_SECOND_INDEX,
  URL_FLAG_THIRD_INDEX,
} from '../vocabulary/index.ts';
import { signature } from '../web/signature.ts';
import { UrlEncodeString } from '../web/UrlEncode2.ts';
import { get_area_id } from './identity.ts';
import { state } from './state.ts';
import { get_openid_value } from './store.ts';

type Placeholders = Record<string, [key: string, value: (userId: number) => string | number]>;

const plainPlaceholders: Placeholders = {
  KINDID: ['kindid', () => state._int_kindid],
  AREAID: ['areaid', get_area_id],
  CHANNELID: ['channel', () => state._int_channelid],
  KEYWORD: ['keyword', () => state._str_game_name],
  VERSION: ['version', () => state._int_game_version],
  USERID: ['numid', (userId) => userId],
  ACCOUNTS: ['userid', () => UrlEncodeString(state._the_user_data._str_account)],
  NICKNAME: ['nickname', () => UrlEncodeString(state._the_user_data._str_nick_name)],
};

const signedPlaceholders: Placeholders = {
  ...plainPlaceholders,
  GETCNF: ['getCnf', () => 1],
  OPENID: ['openid', () => get_openid_value('openid')],
  FUNDTYPE: ['fundtype', () => state.m_nFundType],
  FUNDKEY: ['fundkey', () => state.m_nFundKey],
};

function fill(template: string, placeholders: Placeholders, userId: number) {
  const params: [string, string][] = [];
  const address = template.replace(/\{([A-Z]+)\}/g, (unknown, name: string) => {
    if (!placeholders[name]) return unknown;
    const [key, read] = placeholders[name];
    const value = String(read(userId));
    params.push([key, value]);
    return `${key}=${value}`;
  });
  return { address, params };
}

/** Further parameters of a request. They go out as they are, so the caller encodes what needs it. */
type Extras = KeyedMap<string> | Record<string, string | number>;

const isMap = (extras: Extras): extras is KeyedMap<string> => typeof extras.keys === 'function';

function pairsOf(extras: Extras): [string, string][] {
  if (isMap(extras)) return extras.keys().map((key) => [key, String(extras.find(key))]);
  return Object.entries(extras).map(([key, value]) => [key, String(value)]);
}

/** The signed address of a request about the given user, for the gate's relay. */
export function make_url4(template: string, extras: Extras, userId: number, method = 'GET', prefix = 'v2') {
  const { address, params } = fill(template, signedPlaceholders, userId);
  const added = pairsOf(extras);
  const signed = signature(prefix, template.split('?')[0], method, state._str_app_sign, [...added, ...params]);
  const shown = added.filter(([key]) => key !== 'receipt').map((pair) => pair.join('='));
  return prefix + [address, ...shown, `app_key=${state._str_app_key}`, `_signature=${signed}`].join('&');
}

/** The signed address of a request by the player. */
export const make_url3 = (template: string, extras: Extras = {}, method = 'GET', prefix = 'v2') =>
  make_url4(template, extras, state._the_user_data._int_user_id, method, prefix);

export const make_url = (template: string) => make_url3(template);

/** Fills a template without signing it. */
export const make_url2 = (template: string) =>
  fill(template, plainPlaceholders, state._the_user_data._int_user_id).address;

const actions = new Map<string, number>([
  ['close', NotifyType.JSCALLBACKCLOSE],
  ['exchange', NotifyType.JSCALLBACKEXCHANGE],
  ['pay', NotifyType.JSCALLBACKPAY],
  ['openroom', NotifyType.JSCALLBACKOPENROOM],
  ['promote', NotifyType.JSCALLBACKPROMOTE],
  ['share', NotifyType.JSCALLBACKSHARE],
  ['gashapon', NotifyType.JSCALLBACKGASHAPON],
  ['redbag', NotifyType.JSCALLWXREDBAG],
  ['gozhuangban', NotifyType.JSCALLGODRESS],
]);

/**
 * Posts what an activity asks for, and gives a `URL_FLAG_` value. A page calls back with "ccjs://share=text"; the
 * address of an activity's picture, which is not parsed, is an action word or a page to show.
 */
export function process_url(address: string, parse = true): number {
  const [, url = '', arg = ''] = parse ? (/:..([^=]*)=?(.*)$/s.exec(address) ?? []) : ['', address];
  const action = actions.get(url);
  if (!url || (parse && !action)) return URL_FLAG_NULL;
  const unparsed = action ? URL_FLAG_FIRST_INDEX : URL_FLAG_THIRD_INDEX;
  const info: struct_url_info = Object.assign(new struct_url_info(), {
    url,
    arg,
    flag: parse ? URL_FLAG_SECOND_INDEX : unparsed,
  });
  NotificationCenter.postNotification(MSG_JS_CALLBACK, new NotifyData(action ?? 0, info));
  return info.flag;
}
