import { expect, test, vi } from 'vitest';
import { pump, useFakeClient } from '../../../test/fixtures/fakeClient.ts';
import { pumpUntil, useLocalServer } from '../../../test/fixtures/localServer.ts';
import { encode, type WireRecord } from '../codec/index.ts';
import { g_config } from '../global/class_config.ts';
import { g_the_global_data } from '../global/class_global_data.ts';
import { LOGON_TYPE } from '../lobby_define.ts';
import { tagGameKind, tagGameKindEx, tagGameServer, tagGameServerEx } from '../messages/def/GlobalDef.ts';
import * as Tail from '../messages/GlobalField.ts';
import * as Plaza from '../messages/plaza/CMD_Plaza.ts';
import { gbkText, md5, UTF82GBK } from '../text/textCodings.ts';
import { class_game_logon_callback, g_the_game_lobby as lobby } from './class_game_lobby.ts';

const { LOGON_KIND_TEMP, LOGON_KIND_LOCAL, LOGON_KIND_REGNONICK, LOGON_KIND_3RD_WEIXIN, LOGON_KIND_3RD_MOBILE } =
  LOGON_TYPE;
const user = () => g_the_global_data._the_user_data;
const list = (...records: WireRecord[]) => Uint8Array.from(records.flatMap((record) => [...encode(record)]));

class Layer extends class_game_logon_callback {
  readonly heard: string[] = [];
  override on_socket_connect = (code: number) => this.heard.push(`connect ${code}`);
  override on_socket_receive = (main: number, sub: number) =>
    this.heard.push(`${main}/${sub} as ${user()._int_user_id}`);
  override on_socket_close = () => this.heard.push('close');
  override on_check_version = (...range: number[]) => this.heard.push(`version ${range}`);
}

function logOn(kind: number = LOGON_KIND_LOCAL, password = '123456', checkVersion = true, layer = new Layer()) {
  lobby.init_game_lobby('', 9002, 'player1', password, kind, layer, checkVersion);
  return layer.heard;
}

test('a logon at the local server fills the user and the rooms, and saves the digest alone', async () => {
  await useLocalServer();
  const heard = logOn();
  await pumpUntil(
    () => heard.includes('7/102 as 100001'),
    () => lobby.update(),
  );
  expect(heard).toContain('7/100 as 0');
  expect(user()).toMatchObject({
    _str_account: 'player1',
    _str_nick_name_utf8: '竹林小侠',
    _str_password: '123456',
    _str_password_md5: md5('123456'),
    _long_gold: 880_000,
    _int_diamond: 660,
    _int_charm: 1200,
    _int_gift: 80,
    _str_mobile: '13800000001',
    _int_member_order: 1,
  });
  expect(g_the_global_data.m_nSelfOverTime).toBeGreaterThan(360 * 86_400);
  expect(g_the_global_data.get_local_accout()).toEqual(['player1', md5('123456')]);
  expect(g_the_global_data._vector_room_data).toContainEqual(
    expect.objectContaining({ _int_game_id: 106, _int_room_id: 1, _int_min_gold: 1000 }),
  );
  expect(lobby._the_game_socket.get_connect_status()).toBe(false);
});

const [saved, typed] = ['s'.repeat(32), 't'.repeat(31)];
test.each([
  [
    'a saved digest',
    LOGON_KIND_LOCAL,
    saved,
    '7/5 196',
    Plaza.CMD_GP_LogonByAccounts2,
    { szAccounts: 'player1', szPassWord: saved },
  ],
  ['a typed password', LOGON_KIND_LOCAL, typed, '7/5 196', Plaza.CMD_GP_LogonByAccounts2, { szPassWord: md5(typed) }],
  [
    'a guest',
    LOGON_KIND_TEMP,
    typed,
    '7/7 136',
    Plaza.CMD_GP_AutoReg2,
    { szPassWord: md5('token'), szLocalMac: 'open' },
  ],
  [
    'the chat platform',
    LOGON_KIND_3RD_WEIXIN,
    saved,
    '7/8 160',
    Plaza.CMD_GP_Login3rd,
    { szToken: md5(saved), usertype: 7 },
  ],
  ['a phone', LOGON_KIND_3RD_MOBILE, '1234', '7/8 160', Plaza.CMD_GP_Login3rd, { szToken: md5('1234'), usertype: 100 }],
])('the request for %s', (_, kind, password, packet, type, members) => {
  const { line, last, sent } = useFakeClient(0);
  Object.assign(g_the_global_data, { m_strVisitorToken: 'token', m_strVisitorOpenId: 'open', _dw_real_ip: 77 });
  logOn(kind, password);
  line().open();
  expect(last<WireRecord>(type)).toMatchObject({
    ...members,
    dwClientIP: 77,
    logoninfo: { clienttype: 2, kindid: 298 },
  });
  expect(sent()).toEqual([packet]);
});

test('an address gives way after 60 pumps, and three refusals are one report', () => {
  const { lines, useServerList } = useFakeClient(0);
  useServerList(3);
  logOn(LOGON_KIND_REGNONICK);
  logOn();
  const attempts = [59, 1, 60, 600].map((frames) => {
    pump(lobby, frames);
    return lines.length;
  });
  expect(attempts).toEqual([1, 2, 3, 3]);
  const heard = logOn();
  for (const i of [3, 4, 5]) lines[i].open(i);
  expect({ heard, sent: lines[5].packets }).toEqual({ heard: ['connect 5'], sent: [] });
});

test('a success without a digest or a UTF-8 name keeps nothing of the former user; a guest gets a store too', () => {
  const { line } = useFakeClient(5);
  const switched = vi
    .spyOn(g_the_global_data, 'switch_db')
    .mockImplementationOnce(() => expect(user()._int_user_id).toBe(5));
  logOn(LOGON_KIND_TEMP);
  line().open();
  line().answer(
    7,
    100,
    Tail.withTail(new Plaza.CMD_GP_LogonSuccess({ dwUserID: 6 }), [
      [Tail.DTP_USER_REGACCOUNTS, 'a'.repeat(33)],
      [Tail.DTP_USER_NICKNAME, UTF82GBK('小满')],
      [Tail.DTP_BUSINESS_VERSION, 41],
    ]),
  );
  expect(switched.mock.calls).toEqual([[6]]);
  expect(user()).toMatchObject({
    _int_user_id: 6,
    _str_account: '',
    _str_nick_name_utf8: '小满',
    _str_password_md5: '',
  });
  expect(g_the_global_data.get_config_value('business_version', '')).toBe('41');
});

test('the lists rename known games, add rooms and complete the listed ones', () => {
  const { line } = useFakeClient(0);
  logOn();
  line().open();
  line().answer(7, 100, new Plaza.CMD_GP_LogonSuccess());
  const szKindName = UTF82GBK('新名');
  line().answer(
    2,
    101,
    list(new tagGameKind({ wKindID: 106, szKindName }), new tagGameKind({ wKindID: 9, szKindName })),
  );
  for (const wKindID of [298, 106]) line().answer(2, 107, new tagGameKindEx({ wKindID, maxversion: wKindID }));
  line().answer(2, 103, list(new tagGameServer({ wKindID: 106, wServerID: 1, szServerName: szKindName })));
  line().answer(2, 203, list(new tagGameServer({ wKindID: 110, wServerID: 1, wStationID: 5 })));
  for (const wKindID of [110, 107])
    line().answer(2, 108, new tagGameServerEx({ wKindID, wServerID: 1, lScoreMost: 9, lGoldLeast: wKindID }));

  const { m_MapGameName, _vector_room_data: rooms, _the_game_data } = g_the_global_data;
  expect({
    game: m_MapGameName.find(106),
    payment: g_config.m_MapPayment.find(106),
    hasUnknown: m_MapGameName.has(9),
  }).toEqual({ game: '新名', payment: '新名', hasUnknown: false });
  expect({ version: _the_game_data._int_max_version, room: gbkText(rooms[0]._str_name) }).toEqual({
    version: 298,
    room: '新名',
  });
  expect(rooms).toMatchObject([
    { _int_station: 1, _int_min_gold: 0 },
    { _int_station: 5, _int_min_gold: 110, _int_max_score: 9 },
  ]);
});

test.each([
  ['a short success', 7, 100, 111],
  ['a refusal', 7, 101, 4],
  ['a broken list of games', 2, 101, 85],
  ['a broken list of rooms', 2, 103, 130],
])('%s closes the connection without a report', (_, main, sub, size) => {
  const { line } = useFakeClient(5);
  const heard = logOn();
  line().open();
  line().answer(main, sub, new Uint8Array(size));
  line().fail();
  expect({ isClosed: line().isClosed, heard, user: user()._int_user_id }).toEqual({
    isClosed: true,
    heard: ['connect 0', `${main}/${sub} as 5`],
    user: 5,
  });
});

test('a logon that is started on hearing a refusal goes ahead', () => {
  const { lines } = useFakeClient(0);
  logOn(LOGON_KIND_LOCAL, 'wrong', true, Object.assign(new Layer(), { on_socket_receive: () => logOn().length }));
  lines[0].open();
  lines[0].answer(7, 101, new Plaza.CMD_GP_LogonError());
  expect(lines.map(({ isClosed }) => isClosed)).toEqual([true, false]);
});

test.each([
  [0, 0, true, false],
  [0, 1, true, true],
  [0, 1, false, false],
  [1, 1, false, true],
])('versions from own + %i to own + %i, the check %s: refused %s', (least, most, check, refused) => {
  const { line } = useFakeClient(0);
  const [minver, maxver] = [least, most].map((ahead) => g_the_global_data.get_version() + ahead);
  const heard = logOn(LOGON_KIND_LOCAL, 'x', check);
  line().open();
  line().answer(3, 104, new Plaza.CMD_GP_RespVersion({ minver, maxver }));
  expect({ isClosed: line().isClosed, heard: heard.slice(2) }).toEqual({
    isClosed: refused,
    heard: refused ? [`version ${minver},${maxver}`] : [],
  });
});
