/*
 * Runs the device store through whole client lives on simulated hosts. A test starts a client,
 * writes through the shared data object, then starts another client on the same device to imitate
 * a restart and reads everything back. `leaveTraces` and `traces` write and read one sample of
 * each kind of user data, and `logOn` changes the user between them, so a single comparison shows
 * whose tables are in place. Later tests break the host, the storage or the stored texts, and
 * check what survives, what is dropped first and what may be logged.
 */
import { afterEach, describe, expect, onTestFinished, test, vi } from 'vitest';
import { startClient } from '../../../test/fixtures/freshClient.ts';
import { setReport } from '../../engine/index.ts';
import { platform } from '../../platform/index.ts';
import { SimulatedAndroid } from '../../platform/simulated/android.ts';
import { Device } from '../../platform/simulated/index.ts';
import { MemoryStorage } from '../../platform/storage.ts';
import { g_the_web_socket } from '../gate/class_web_socket.ts';
import { struct_active_info, struct_history_msg } from '../lobby_define.ts';
import { g_the_global_data as data } from './class_global_data.ts';

/**
 * What the store must hold for the password '123456': 32 lowercase hex digits, never the password
 * itself.
 */
const DIGEST_OF_123456 = 'e10adc3949ba59abbe56e057f20f883e';
/**
 * Quotes, a statement end, a question mark, characters outside ASCII, a format mark and a tag:
 * each could break a statement or JSON put together by plain joining. The question mark also
 * checks that placeholders are counted in the statement and not in the values.
 */
const HOSTILE = `'); drop table config; -- "?" 熊猫 😀 %s <b>`;

// Some tests spy on a prototype, the console or the platform; without this the replacements would
// leak into the tests after them.
afterEach(() => vi.restoreAllMocks());

/**
 * Fills each column of a conversation row, so comparing a whole line after a restart shows any
 * column that was lost or changed type.
 */
const line = (peer: number, text: string) =>
  Object.assign(new struct_history_msg(), {
    _int_numid: peer,
    _int_chattype: 2,
    _int_voicetime: 3,
    _str_msg: text,
    _int_chattime: 1_700_000_000,
    _int_fromnumid: 5,
    _str_path: 'voice/a.mp3',
  });

/**
 * Account, rule, config value and the talk with peer 7 are replaced by a second call, but the
 * notice is appended: two calls leave two notices.
 */
function leaveTraces(name: string) {
  data.set_local_accout(name, '123456');
  data.set_rule_value(298, `rule of ${name}`);
  data.set_last_notice(1, 2, name, 'content');
  data.set_config_value('note', name);
  data.set_history_msg(line(7, name));
}

/**
 * Reads in the order in which `leaveTraces` writes. The fallback 'none' tells a missing value from
 * a stored empty one; the account takes no fallback and so reads as ''.
 */
const traces = () => [
  data.get_local_accout()[0],
  data.get_rule_value(298, 'none'),
  data.get_all_notice().map((notice) => notice._str_title),
  data.get_config_value('note', 'none'),
  data.m_MapHistoryMsg.values().map(([first]) => first._str_msg),
];
const tracesOf = (name: string) => [name, `rule of ${name}`, [name], name, [name]];
const noTraces = ['', 'none', [], 'none', []];

/**
 * The store changes hands before the user id is set. Tests that call `switch_db` alone stage a
 * logon that got no further than that.
 */
function logOn(userId: number) {
  data.switch_db(userId);
  data._the_user_data._int_user_id = userId;
}

// Android goes through SQL rows and the other hosts through JSON texts under keys, yet the same
// expectations have to hold for both.
describe.each(['web', 'ios', 'minigame', 'android'] as const)('the store on %s', (kind) => {
  test('keeps the latest of everything over a restart, whatever the texts hold', async () => {
    const device = await startClient(kind);
    expect(traces()).toEqual(noTraces);
    // Plain objects inherit a member of this name, so a careless lookup would find something where
    // nothing was stored.
    expect(data.get_config_value('constructor', 'none')).toBe('none');
    expect(data.get_last_notice()._int_id).toBe(0);
    leaveTraces('earlier');
    leaveTraces(HOSTILE);
    data.set_rule_value(106, 'other');
    // An empty rule is ignored, so 'other' must still be there after the restart.
    data.set_rule_value(106, '');
    data.set_history_msg(line(8, 'deleted'));
    data.delete_history_msg(8);
    // Peer 9 has no lines; deleting them must neither fail nor touch peer 7.
    data.delete_history_msg(9);
    data.set_version_value('note', 3);
    data.set_gameloadingmsg_value(106, 'old tip');
    data.set_gameloadingmsg_value(106, 'tip');
    data.set_openid_value('openid', 'o1');
    const serial = data.get_client_serial();

    // Passing the device on is what makes this a restart: the client is new, the stored data is
    // not.
    await startClient(kind, device);
    expect(data.get_local_accout()).toEqual([HOSTILE, DIGEST_OF_123456]);
    expect([298, 106, 110].map((game) => data.get_rule_value(game))).toEqual([`rule of ${HOSTILE}`, 'other', '']);
    expect(data.get_all_notice().map((notice) => notice._str_title)).toEqual(['earlier', HOSTILE]);
    expect(data.get_last_notice()).toEqual({
      _int_id: 1,
      _int_type: 2,
      _str_title: HOSTILE,
      _str_content: 'content',
      _str_date: expect.stringMatching(/^\d{4}-\d\d-\d\d$/),
    });
    expect(data.m_MapHistoryMsg.values()).toEqual([[line(7, HOSTILE)]]);
    // The version was written as the number 3 and comes back as text, because values under keys
    // are turned into strings on writing.
    expect({ note: data.get_config_value('note'), version: data.get_version_value('note') }).toEqual({
      note: HOSTILE,
      version: '3',
    });
    expect([106, 110].map((game) => data.get_gameloadingmsg_value(game, 'none'))).toEqual(['tip', 'none']);
    // Android keeps no open ids, so the getter gives its empty fallback there.
    expect(data.get_openid_value('openid')).toBe(kind === 'android' ? '' : 'o1');
    expect({ length: serial.length, serial: data.get_client_serial() }).toEqual({ length: 32, serial });
  });

  test('knows its owner after a restart, and keeps their conversations from the next user', async () => {
    const device = await startClient(kind);
    logOn(1);
    data.set_history_msg(line(7, 'secret'));
    await startClient(kind, device);
    // Puts user and owner back to their values at the start of a run, so the switch to user 2 has
    // to learn from the device that the conversations belong to user 1.
    data._the_user_data.reset();
    data.storeOwner = 0;
    logOn(2);
    expect(data.m_MapHistoryMsg.size()).toBe(0);
    logOn(1);
    expect(data.m_MapHistoryMsg.values()).toEqual([[line(7, 'secret')]]);
  });

  test('keeps settings over a restart, the volumes only once they are saved', async () => {
    const device = await startClient(kind);
    const activity = Object.assign(new struct_active_info(), { id: 4, index: 2, title: '新年', imgver: 3, isdown: 1 });
    data.add_active_info(2, activity);
    data.set_active_info();
    data.set_gameloadingmsg_day(20_000);
    data.set_ip_list('10.1.2.3,10.4.5.6');
    data.set_music_volume(0);
    data.save();
    data.set_effects_volume(0.5);

    await startClient(kind, device);
    // Music was set to 0 and saved: it must come back as 0 and not be taken for missing, which
    // would give 0.3. Effects were set to 0.5 after the save, so the default 1 returns.
    expect({
      music: data.get_music_volume(),
      effects: data.get_effects_volume(),
      day: data.get_gameloadingmsg_day(),
    }).toEqual({ music: 0, effects: 1, day: 20_000 });
    expect(data.get_active_info(2)).toStrictEqual(activity);
    expect(data._str_ip_list).toBe('10.1.2.3,10.4.5.6');
    // Even with the base64 layer taken off, the stored list must not show an address.
    expect(atob(data.get_config_value('iplist'))).not.toContain('10.');
  });

  test("parks one user's tables for another and brings them back, also after a restart", async () => {
    const device = await startClient(kind);
    // Written before anybody has logged on; the first user to do so keeps these tables. The
    // repeated logon after it must not park or empty them.
    leaveTraces('ann');
    logOn(1);
    logOn(1);
    expect(data.get_config_value('note')).toBe('ann');

    logOn(2);
    // Rules are also held in memory, and `get_rule_value` looks there first, so a switch has to
    // clear that map as well as the tables.
    expect(traces()).toEqual(noTraces);
    leaveTraces('bob');
    logOn(1);
    expect(traces()).toEqual(tracesOf('ann'));

    await startClient(kind, device);
    // Going round twice shows that tables brought back once are parked again properly and not lost
    // on the second change.
    for (const [id, name] of [
      [1, 'ann'],
      [2, 'bob'],
      [1, 'ann'],
      [2, 'bob'],
    ] as const) {
      logOn(id);
      expect(traces()).toEqual(tracesOf(name));
    }
  });

  test('a switch whose logon never comes costs nobody their tables', async () => {
    await startClient(kind);
    logOn(1);
    leaveTraces('ann');
    // The store now belongs to user 2 although the user id is still 1. What is written next must
    // be kept for 2, whoever the user data names.
    data.switch_db(2);
    leaveTraces('bob');
    data.switch_db(2);
    data.switch_db(3);
    expect(traces()).toEqual(noTraces);
    logOn(1);
    expect(traces()).toEqual(tracesOf('ann'));
    logOn(2);
    expect(traces()).toEqual(tracesOf('bob'));
  });
});

test('a host that throws costs nobody their conversations, and its missing id is made here and outlasts a user', async () => {
  const faults: unknown[] = [];
  const usualReport = setReport((fault) => faults.push(String(fault)));
  onTestFinished(() => void setReport(usualReport));
  const { call } = SimulatedAndroid.prototype;
  // Turns an empty answer into a throw and makes the host fail to give a device id. It is a plain
  // function because the original `call` needs the simulated host as `this`.
  vi.spyOn(SimulatedAndroid.prototype, 'call').mockImplementation(function (this: SimulatedAndroid, ...request) {
    const answer = request[1] === 'genDeviceID' ? '' : call.apply(this, request);
    if (answer === '') throw request[1];
    return answer;
  });
  const device = await startClient('android');
  const serial = data.get_client_serial();
  logOn(1);
  data.set_history_msg(line(7, 'secret'));
  await startClient('android', device);
  expect({ serial: data.get_client_serial(), talks: data.m_MapHistoryMsg.size() }).toEqual({ serial, talks: 1 });
  logOn(2);
  await startClient('android', device);
  // The id must outlast the change of user, even though `switch_db` parks the config table. One
  // fault over three starts means that the id made here was stored and used again.
  expect({ serial: data.get_client_serial(), faults }).toEqual({ serial, faults: ['genDeviceID'] });
  expect(serial).toMatch(/^[0-9a-f]{32}$/);
});

test('a damaged list of the parked tables lets nobody see those of another, or lose their own', async () => {
  const device = await startClient();
  logOn(1);
  leaveTraces('ann');
  logOn(2);
  // Cuts the list of parked users short while ann's tables are parked and user 2 owns the store.
  // Bringing ann back must therefore not depend on the list being readable.
  device.storage.set('numids', '{"numid":');
  leaveTraces('bob');
  logOn(1);
  expect(traces()).toEqual(tracesOf('ann'));
  logOn(2);
  expect(traces()).toEqual(tracesOf('bob'));
});

/** Refuses what it has no room for, as a browser does. */
class SmallStorage extends MemoryStorage {
  /**
   * Counted in string length, keys and values together.
   */
  room = 6000;

  /**
   * Leaves out one key because a write replaces its old value; without an argument it measures
   * everything stored.
   */
  sizeWithout(key = '') {
    const others = this.keys().filter((other) => other !== key);
    return others.reduce((sum, other) => sum + other.length + (this.get(other)?.length ?? 0), 0);
  }

  /**
   * Throws before storing, so a refused write leaves the old value. With 5990 taken by other
   * entries, a key of 4 and a value of 6 just fit; a value of 7 does not.
   */
  override set(key: string, value: string) {
    if (this.sizeWithout(key) + key.length + value.length > this.room) throw new Error('full');
    super.set(key, value);
  }
}

test('in a full storage whoever was parked first makes room, and never who logs on', async () => {
  const storage = new SmallStorage();
  // The list is in order of parking, oldest first.
  const parked = (): number[] => JSON.parse(storage.get('numids') ?? '').numid;
  await startClient('web', new Device({ storage }));
  for (let id = 1; id <= 30; id++) {
    logOn(id);
    leaveTraces(`${id}`);
    // Each new user must be able to write, even when that costs an earlier one their parked
    // tables.
    expect(data.get_local_accout()[0]).toBe(`${id}`);
  }
  const [first, second, ...others] = parked();
  // User 1 at least has been dropped by now. The latest parked is 29, since 30 still owns the
  // store.
  expect({ isFirstGone: first > 1, latest: others.at(-1) }).toEqual({ isFirstGone: true, latest: 29 });
  // From here on nothing more fits unless something is removed.
  storage.room = storage.sizeWithout();
  logOn(first);
  expect(traces()).toEqual(tracesOf(`${first}`));
  // The user logging on has left the list, the next oldest was given up to make room, and 30 was
  // parked at the end.
  expect(parked()).toEqual([...others, 30]);
  expect(storage.keys().filter((key) => key.endsWith(`_${second}`))).toEqual([]);

  const before = storage.keys().map((key) => [key, storage.get(key)]);
  // 24,000 characters can never fit, so the write must be given up without changing or sacrificing
  // any entry already there.
  data.set_version_value('letter', 'too long for any storage'.repeat(1000));
  expect(storage.keys().map((key) => [key, storage.get(key)])).toEqual(expect.arrayContaining(before));
});

test('what the configuration says of games and addresses holds for the next user, who keeps an order of their own', async () => {
  await startClient();
  logOn(1);
  data.set_room_list('315,311,107,106,298');
  logOn(2);
  // The extra information is JSON inside JSON, so it is turned into text once by itself and again
  // with the answer.
  const extrainfo = JSON.stringify({ delroomlist: '311' });
  const result = JSON.stringify({ rescode: 0, resdata: [], iplist: '10.1.2.3,10.4.5.6', extrainfo });
  g_the_web_socket.on_http_sql2(null, { flag: 0, result, tag: '' });
  logOn(1);
  // User 2 was logged on when 311 was withdrawn, yet user 1's own order loses it too and otherwise
  // keeps its sequence.
  expect({ games: data.get_room_list(), addresses: data._str_ip_list }).toEqual({
    games: '315,107,106,298',
    addresses: '10.1.2.3,10.4.5.6',
  });
});

test('whoever gives the store away before leaving also takes along what the gate has told since', async () => {
  await startClient();
  logOn(1);
  data.switch_db(2);
  // Arrives after the store went to user 2 but before user 1 has left. The position 106,003 means
  // kind 106, room 3.
  Object.assign(data, { m_nSelfBankGold: 500, m_nIsInGame: 106_003 });
  data.log_off();
  const { m_nSelfBankGold: safe, m_nIsInGame: position } = data;
  expect({ safe, position }).toEqual({ safe: 0, position: 0 });
});

test('a digest is stored as it is, and anything shorter never', async () => {
  await startClient();
  // 31 characters are one short of a digest and get hashed; the 32-digit text is stored unchanged
  // and not hashed again.
  const kept = ['x'.repeat(31), DIGEST_OF_123456].map((password) => {
    data.set_local_accout('ann', password);
    return data.get_local_accout()[1];
  });
  expect(kept).toEqual([expect.stringMatching(/^[0-9a-f]{32}$/), DIGEST_OF_123456]);
});

// Only Android in the edition for the one market keeps orders; elsewhere setting and deleting do
// nothing and reading gives ''. The second order id for the same product and token replaces the
// first.
test.each([
  ['android', 299, 'second'],
  ['android', 298, ''],
  ['web', 299, ''],
] as const)('market orders on %s in edition %i', async (kind, edition, kept) => {
  await startClient(kind, undefined, edition);
  data.set_orderid2('gold', 'a', 'first');
  data.set_orderid2('gold', 'a', 'second');
  data.set_orderid2('gold', 'b', 'settled');
  data.del_orderid2('gold', 'b');
  expect({ unsettled: data.get_orderid2('gold', 'a'), settled: data.get_orderid2('gold', 'b') }).toEqual({
    unsettled: kept,
    settled: '',
  });
});

test.each([
  ['android', 'remote'],
  ['web', ''],
] as const)("the remote configuration's statements on %s", async (kind, stored) => {
  await startClient(kind);
  // Without a table kind the text itself is the statement. Off Android it is not run at all, so
  // the value stays empty.
  data.execute_sql("insert into config values ('note', 'remote')");
  expect(data.get_config_value('note')).toBe(stored);
});

test('damaged tables read as empty, are put aside by the next write, and never reach the log', async () => {
  const log = vi.spyOn(console, 'log').mockImplementation(() => {});
  const device = await startClient();
  // A different kind of damage for each table: JSON cut short, a list instead of an object, rows
  // that are no objects, a number instead of rows, and a lone quote.
  const damaged = {
    accouts: '{"password":"secret',
    config: '[1]',
    notice2: '{"val":[null,7]}',
    chathistory: '{"val":3}',
    gamerule: '"',
  };
  for (const [table, text] of Object.entries(damaged)) device.storage.set(table, text);
  await startClient('web', device);
  expect([...traces(), data.get_music_volume()]).toEqual([...noTraces, 0.3]);
  data.set_local_accout('ann', '123456');
  data.set_config_value('note', 'new');
  await startClient('web', device);
  expect({ account: data.get_local_accout()[0], note: data.get_config_value('note') }).toEqual({
    account: 'ann',
    note: 'new',
  });
  // The first write to a damaged table must move the old text to a key of its own instead of
  // overwriting it.
  expect(['accouts', 'config'].map((table) => device.storage.get(`${table}_damaged`))).toEqual([
    damaged.accouts,
    damaged.config,
  ]);

  expect(data.get_sql_result(damaged.accouts, 'accouts')).toBeNull();
  expect(log.mock.calls.join()).toMatch(/accouts json parse error.*get_sql_result json parse error/);
  expect(log.mock.calls.join()).not.toContain('secret');
});

test('the mini-game reports a refused write, but without the account', async () => {
  await startClient('minigame');
  // The promise never settles, so nothing is sent and no answer can disturb the test.
  const request = vi.spyOn(platform, 'request').mockReturnValue(new Promise(() => {}));
  vi.spyOn(platform.storage, 'set').mockImplementation(() => {
    throw new Error('full');
  });
  data.set_version_value('a', 'b');
  data.set_local_accout('ann', '123456');
  const reports = request.mock.calls.map(([{ body }]) => Object.fromEntries(new URLSearchParams(String(body))));
  // Exactly two reports are expected. The first carries the refused text; the second names the
  // account table but leaves its content empty.
  expect(reports).toMatchObject([
    { appid: data.getAppid(), eventid: '2', arg1: 'version', arg2: '{"a":"b"}', arg3: 'Error: full' },
    { arg1: 'accouts', arg2: '' },
  ]);
});
