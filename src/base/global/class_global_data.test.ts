/*
 * Runs the assembled global data object against a client started anew for each test, and checks
 * what its modules do together: setters and their events, items, stored settings, broadcasts,
 * rooms, versions and replies from the web. Tests act through the object's own methods, or write
 * its fields directly to set up a case, then read back memory, store or recorded calls. The gate
 * and the message box are spied on, because what matters there is the call and its order. The last
 * test starts a second client, as Android, for what only that host offers.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { observe, startClient } from '../../../test/fixtures/freshClient.ts';
import { PATIENCE_MS } from '../../../test/patience.ts';
import { platform } from '../../platform/index.ts';
import { g_the_web_socket as gate } from '../gate/class_web_socket.ts';
import { class_tools } from '../host/class_tools.ts';
import { struct_broadcast_data, struct_room_data } from '../lobby_define.ts';
import * as words from '../vocabulary/index.ts';
import { g_the_global_data as data } from './class_global_data.ts';

// The arrow hands back the promise of the start, so the runner waits for it before the test body
// runs.
beforeEach(() => startClient());
// Spies sit on objects shared by the whole file, so one left in place would still be there in the
// next test.
afterEach(() => vi.restoreAllMocks());

test.each([
  ['set_self_gold', '_long_gold', words.MSG_UPDATE_SELF_GOLD],
  ['set_self_score', '_long_score', words.MSG_UPDATE_SELF_SCORE],
  ['set_self_gift', '_int_gift', words.MSG_UPDATE_SELF_GIFT],
  ['set_self_ticket', '_int_ticket', words.MSG_UPDATE_SELF_TICKET],
  ['set_self_charm', '_int_charm', words.MSG_UPDATE_SELF_CHARM],
  ['set_self_face', '_int_face_id', words.MSG_UPDATE_SELF_FACE],
  ['set_self_diamond', '_int_diamond', words.MSG_UPDATE_SELF_DIAMOND],
] as const)('observers of %s see the new value', (setter, field, event) => {
  // The field is read while the event is being delivered. A setter that announced before assigning
  // would return the old value here.
  const heard = observe(event).mockImplementation(() => data._the_user_data[field]);
  data[setter](12);
  expect(heard).toHaveLastReturnedWith(12);
});

test('a new position goes to the gate before it is announced, an unchanged one is only announced', () => {
  const order: string[] = [];
  vi.spyOn(gate, 'ReportPosition').mockImplementation(() => void order.push('gate'));
  observe(words.MSG_UPDATE_SELF_POSITION).mockImplementation(() => order.push('event'));
  data.set_self_position(106_002);
  // The same position again: `changed` is false, so the gate is skipped and only the event
  // follows.
  data.set_self_position(106_002);
  expect(order).toEqual(['gate', 'event', 'event']);
});

test('an item replaces the worn one of its family, and is not put on without one', () => {
  const heard = observe(words.MSG_UPDATE_SELF_DRESS_INFO);
  data.setSelfUseingDress('5003,9001,8001,6004');
  data.setUsedDress(6007);
  // No item of this family is worn, so the text stays as it is, yet the change is announced: the
  // third event.
  data.setUsedDress(7002);
  const worn = data._the_user_data._str_now_useing_dress;
  expect({ worn, heard: heard.mock.calls.length }).toEqual({ worn: '5003,9001,8001,6007', heard: 3 });
  expect([1, 2, 3, 4, 5, 6].map((type) => data.getUsedDressByType(type, worn))).toEqual([5003, 9001, 8001, 6007, 0, 0]);
  // 5022 wins over 5019 although it is worn second, because the order of the family's list
  // decides, not that of the text.
  expect(['5019,5022', '', null].map((text) => data.getUsedDressByType(1, text))).toEqual([5022, 0, 0]);
});

test('owned items come in pages, and count or run out by their kind', () => {
  // Page 0 with a count of 0 empties the list, whatever the text holds.
  data.setSelfProps(0, '4001,9,0', 0);
  expect(data.getSelfOwnPropData()).toEqual([]);
  data.setSelfProps(0, '1001,1,500|7001,2,600|7002,1,-999', 3);
  // Page 1 is appended, and the empty entry after the last bar is dropped. The second 1001 stays
  // behind the first, which is the one found: 500, not 800.
  data.setSelfProps(1, '3008,4,700|1001,5,800|11010,6,0|', 3);
  const ids = [1001, 7001, 7002, 3008, 11010, 4001, 0];
  expect(ids.map(data.getPropCntEndTimeByID)).toEqual([500, 2, -999, 4, 6, -1, -1]);
});

test.each([
  ['315,311,107,106,298', '315,311,107,106,298'],
  ['106,298,110', '107,311,315,106,298'],
  ['107,298,106,311,315,312', '107,298,106,311,315'],
  ['junk', '298,106,107,311,315'],
])('the stored game order %s becomes %s', (stored, merged) => {
  // Goes into the store as well, from where `init` reads and merges it. For '106,298,110' the
  // missing 107, 311 and 315 go in front and 110 is dropped.
  data.set_room_list(stored);
  data.init();
  expect({ list: data.get_room_list(), stored: data.get_config_value('room_list') }).toEqual({
    list: merged,
    stored: merged,
  });
});

test('a broadcast line is lost only to make room for the fifty-first', () => {
  const add = (id: number) => data.add_broadcast_data(Object.assign(new struct_broadcast_data(), { _int_numid: id }));
  for (let id = 0; id < 120; id++) {
    add(id);
    expect(data.get_broadcast_data()?._int_numid).toBe(id);
  }
  for (let id = 0; id <= 50; id++) add(id);
  // `kept` must be read first, since reading a line takes it out. Of the ids 0 to 50 only 0 had to
  // go.
  expect({ kept: data.m_qBCData.Size(), first: data.get_broadcast_data()?._int_numid }).toEqual({ kept: 50, first: 1 });
});

test.each([
  [4, 0, true, false],
  [5, 3, false, true],
  [6, 4, true, false],
  [6, 5, false, false],
])('a room at station %i in mode %i is ordinary: %s, for friends: %s', (_int_station, _int_room_mode, ...expected) => {
  data._vector_room_data = [Object.assign(new struct_room_data(), { _int_game_id: 106, _int_station, _int_room_mode })];
  expect([data.find_room_list(106), data.find_room_list(106, true)]).toEqual(expected);
  expect(data.find_room_list(110)).toBe(false);
});

test('the business version falls back to the stored one, and a four-digit client is its own', () => {
  data.set_config_value('business_version', '400');
  expect(data.get_business_version()).toBe(517);
  // While this text is filled, the stored 400 is not looked at.
  data._str_release_server_version = '';
  expect(data.get_business_version()).toBe(400);
  data._int_game_version = 1000;
  expect(data.get_business_version()).toBe(1000);
});

test.each([
  [0, '{"rescode":0}', []],
  [0, '{"rescode":7,"resmsg":"太频繁"}', ['太频繁(7)']],
  [0, '<html>', ['同步头像失败（解析错误）']],
  [3, '', ['同步头像失败(3)']],
])('the face re-sync answered with flag %i and %s', (flag, result, boxes) => {
  const box = vi.spyOn(class_tools, 'show_messagebox');
  // A flag other than 0 decides before the body does, so the empty result with flag 3 is not
  // reported as a parse error.
  data.on_http_user_face(null, { flag, result, tag: '' });
  expect(box.mock.calls.map(([text]) => text)).toEqual(boxes);
});

test('on Android the battery level arrives, and the packaged picture is copied out and shared', async () => {
  const device = await startClient('android');
  globalThis.JavaNativeCallBack?.nativeDLCallBack('0.42');
  expect(data.get_dl()).toBe(0.42);
  data.share_pic_to_wx('1');
  // The share runs on unawaited, so the test waits for the device to record it.
  await vi.waitFor(() => expect(device.shared).toHaveLength(1), PATIENCE_MS);
  const path = data.get_wx_share_path(data._str_share_local_path);
  expect(platform.files.read(path)?.length).toBe(platform.files.read('assets/local/share.jpg')?.length);
});
