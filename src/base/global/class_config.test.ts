import { afterEach, expect, test, vi } from 'vitest';
import { startClient } from '../../../test/fixtures/freshClient.ts';
import { platform } from '../../platform/index.ts';
import type { KeyedMap } from '../lobby_define.ts';
import { g_config } from './class_config.ts';
import { g_the_global_data as data } from './class_global_data.ts';

afterEach(() => vi.restoreAllMocks());

const kinds = <T>(table: KeyedMap<T>) => table.keys().join();

test.each([
  {
    edition: 299,
    select: [299, 199, 197, 106, 110],
    match: [299],
    scenes: '106,107,110,197,199,299,311',
    packages: '311',
    bills: '106,107,110,197,199,299',
    profile: '106,107,197,299',
    talk: '106,107,110,197,199,299',
    titles: 3,
  },
  {
    edition: 298,
    select: [298, 106, 110],
    match: [298],
    scenes: '106,107,110,298,311,315,318',
    packages: '106,107,110,298,311,315',
    bills: '106,110,298',
    profile: '106,107,298',
    talk: '106,107,110,298',
    titles: 3,
  },
  {
    edition: 205,
    select: [205, 108, 115, 119, 121, 212, 102, 110],
    match: [],
    scenes: '102,108,110,115,119,121,205,212,311,314,315,318',
    packages: '102,110,115,119,121,205,212,311,314,315,318',
    bills: '102,108,110,115,119,121,205,212',
    profile: '108,110,115,119,121,205,212',
    talk: '102,108,110,115,119,121,205,212',
    titles: 5,
  },
  { edition: 0, select: [], match: [], scenes: '', packages: '', bills: '', profile: '', talk: '', titles: 0 },
])('edition $edition gives its tables, however often it is loaded', async (expected) => {
  await startClient('web', undefined, expected.edition);
  g_config.init_parameter(expected.edition);
  expect({
    edition: data.get_kind_id(),
    select: g_config.m_vSelectGame,
    match: g_config.m_vMatchGame,
    scenes: kinds(g_config.m_MapGameScene),
    packages: kinds(g_config.m_MapGameScripts),
    bills: kinds(g_config.m_MapPayment),
    profile: kinds(g_config.m_MapProfile),
    talk: kinds(g_config.m_MapGameTalk),
    titles: g_config.m_strShare.length,
  }).toEqual(expected);
  expect(g_config.m_MapGameTalk.values().filter((phrases) => new Set(phrases).size !== 7)).toEqual([]);
});

test.each([
  ['web', 298, '517.000', 4, '127.0.0.1/', 9002],
  ['ios', 299, '300.006', 2, '127.0.0.1/', 9002],
  ['ios', 205, '517', 2, '127.0.0.1/', 9002],
  ['minigame', 299, '322.001', 5, '127.0.0.1/', 9002],
  ['android', 205, '519', 1, '127.0.0.1', 9004],
] as const)('on %s edition %i is version %s', async (kind, edition, ...expected) => {
  await startClient(kind, undefined, edition);
  const version = data.get_version() + data.get_game_sub_version();
  expect([version, data.get_area_id(), data._str_login_addr, data._int_login_port_test]).toEqual(expected);
  expect({ key: data.get_app_key().length, sign: data.get_app_sign().length }).toEqual({ key: 5, sign: 32 });
});

test.each([
  [298, 'ios', 2],
  [298, 'android', 1],
  [299, 'ios', 1],
])('the mini-game of edition %i on %s has channel %i', async (edition, system, channel) => {
  await startClient('minigame', undefined, 0);
  Object.assign(platform.miniGame ?? {}, { system });
  g_config.init_parameter(edition);
  expect(data.get_channel_id()).toBe(channel);
});

test('the fall-back to the domain host and the test switch outlive a new start of the logon scene', async () => {
  await startClient('android');
  expect({ isGuarded: data._bool_OpenAntiAttack, isTest: data._bool_TestLogin }).toEqual({
    isGuarded: true,
    isTest: false,
  });
  g_config.m_bIsOpenAntiAttack = false;
  g_config.m_bIsTestLogin = true;
  g_config.init_parameter(298);
  expect({ isGuarded: data._bool_OpenAntiAttack, isTest: data._bool_TestLogin }).toEqual({
    isGuarded: false,
    isTest: true,
  });
});
