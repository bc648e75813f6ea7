import { beforeEach, expect, test } from 'vitest';
import { observe, startClient } from '../../../test/fixtures/freshClient.ts';
import { HTTP_GET_NOTICE, HTTP_GET_SIGNDATA, HTTP_LOGON_GETFACE, KeyedMap } from '../lobby_define.ts';
import { MSG_JS_CALLBACK } from '../vocabulary/index.ts';
import { hasValidSignature } from '../web/signature.ts';
import { g_the_global_data as data } from './class_global_data.ts';

const SIGN = '0123456789abcdef0123456789abcdef';
const BASE = 'areaid=4&kindid=298&channel=1&version=517&keyword=CVLMJ';

beforeEach(async () => {
  await startClient();
  Object.assign(data, { _str_app_key: '12-34', _str_app_sign: SIGN });
  Object.assign(data._the_user_data, { _int_user_id: 100001, _str_account: 'li lei', _str_nick_name: 'Tom' });
});

// Each digest is what md5sum gives for the text above it.
test('signed addresses match those worked out by hand', () => {
  // v2&/game/signup&GET&<SIGN>areaid4channel1getCnf1keywordCVLMJkindid298nicknameTomnumid100001useridli+leiversion517
  expect(data.make_url(HTTP_GET_SIGNDATA)).toBe(
    `v2/game/signup?${BASE}&numid=100001&userid=li+lei&nickname=Tom&getCnf=1` +
      '&app_key=12-34&_signature=98be735a06c7ec9c374a892424d9fbfa',
  );

  // v2&/game/notice&GET&<SIGN>Zone9areaid4channel1ext[b]xkeywordCVLMJkindid298receiptrtype2version517
  const extras = new KeyedMap<string>();
  for (const [key, value] of Object.entries({ type: '2', receipt: 'r', 'ext[b]': 'x', Zone: '9' }))
    extras.add(key, value);
  expect(data.make_url3(HTTP_GET_NOTICE, extras)).toBe(
    `v2/game/notice?${BASE}&type=2&ext[b]=x&Zone=9&app_key=12-34&_signature=2c5512e5a8f69999cabaa0d2c4781a90`,
  );

  // v3&/ping&POST&<SIGN>a1
  expect(data.make_url3('/ping', { a: 1 }, 'POST', 'v3')).toBe(
    'v3/ping&a=1&app_key=12-34&_signature=e68b088dfdff59f1ef90ec95d5956e8d',
  );

  // v2&/login/uploadhead&GET&<SIGN>areaid4channel1keywordCVLMJkindid298numid7pthread1version517
  expect(data.make_url4(HTTP_LOGON_GETFACE, { pthread: '1' }, 7)).toBe(
    `v2/login/uploadhead?${BASE}&numid=7&pthread=1&app_key=12-34&_signature=849e4fc2a32465d91e7c323d4ddbabb5`,
  );
});

test('a service accepts the signed address and no other', () => {
  const address = data.make_url3(HTTP_GET_SIGNDATA, { token: 'YQ==', empty: '' });
  const forged = [
    address.replace('100001', '100002'),
    `${address}&numid=2`,
    address.replace('signup', 'notice'),
    'v2',
    '',
  ];
  expect(hasValidSignature(address, SIGN)).toBe(true);
  expect(hasValidSignature(address, 'another value')).toBe(false);
  expect(forged.filter((other) => hasValidSignature(other, SIGN))).toEqual([]);
});

test('an unsigned address fills every known placeholder, and no value is taken for one', () => {
  data._the_user_data._str_account = '{KINDID}&熊';
  expect(data.make_url2('/a?{ACCOUNTS}&{KINDID}&{KINDID}&{OPENID}')).toBe(
    '/a?userid=%7BKINDID%7D%26%E7%86%8A&kindid=298&kindid=298&{OPENID}',
  );
});

test.each([
  ['ccjs://pay', true, 2, [33, 'pay', '']],
  ['ccjs://share=a=b://c', true, 2, [36, 'share', 'a=b://c']],
  ['ccjs://gozhuangban', true, 2, [39, 'gozhuangban', '']],
  ['ccjs://constructor=1', true, 0, null],
  ['pay', true, 0, null],
  ['', false, 0, null],
  ['pay', false, 1, [33, 'pay', '']],
  ['https://a.test/?b=c', false, 3, [0, 'https://a.test/?b=c', '']],
])('the call-back address "%s", parsed: %s', (address, parse, flag, posted) => {
  const heard = observe(MSG_JS_CALLBACK);
  expect(data.process_url(address, parse)).toBe(flag);
  const posts = heard.mock.calls.map(([{ m_iNotifyID, m_pdata }]) => [m_iNotifyID, m_pdata.url, m_pdata.arg]);
  expect(posts).toEqual(posted ? [posted] : []);
});
