/*
 * Runs AndroidHelper against a simulated phone, from the request to the answer that comes back
 * through JavaNativeCallBack. `device.plan` sets the outcome of coming calls, one for each call,
 * after which they succeed again. Answers come later than the request, so the tests either await a
 * record made by answerTo or awaited, or let setImmediate pass before they look. Calling simulate
 * again with the same device stands for a restart, which keeps what the device has stored.
 */
import { setImmediate } from 'node:timers/promises';
import { loadImage } from '@napi-rs/canvas';
import { expect, test, vi } from 'vitest';
import { answerTo, awaited, useDevice } from '../../test/fixtures/simulatedHost.ts';
import { NotificationCenter } from '../base/events/NotificationCenter.ts';
import { EXEC_SQL_TYPE } from '../base/lobby_define.ts';
import { MSG_KEY_BACK_PRESS } from '../base/vocabulary/index.ts';
import { fileAddress, platform } from '../platform/index.ts';
import { simulate } from '../platform/simulated/index.ts';
import { AndroidHelper, JavaNativeCallBack } from './AndroidHelper.ts';

/**
 * Each test gets a new device, so plans and files of one do not reach the next.
 */
async function usePhone() {
  const around = await useDevice();
  for (const till of ['host', 'market']) around.pages.set(`/PaySite/${till}`, '');
  const phone = await simulate('android', around.device);
  return { ...around, phone, folder: platform.files.writablePath };
}

test('a picked or taken photo is a picture in the face folder; a cancel leaves none', async () => {
  const { device, folder } = await usePhone();
  const path = `${folder}face/temp.jpg`;
  device.plan('openCamera', 'cancel');
  // The photo callback gets its own target as first argument, before the result. The record can
  // still be read from its slot after the answer.
  expect(await answerTo(AndroidHelper.openCamera)).toEqual([AndroidHelper.s_pfPhotoCallback?.ptr, 'cancel']);
  expect(fileAddress(platform.files, path)).toBeNull();

  expect((await answerTo(AndroidHelper.openCamera))[1]).toBe('ok');
  expect((await loadImage(fileAddress(platform.files, path) ?? '')).width).toBe(480);
  // A single byte is enough here: the gallery's file must arrive unchanged and replace the
  // camera's picture.
  device.album.push(Uint8Array.of(7));
  expect((await answerTo(AndroidHelper.openGallery))[1]).toBe('ok');
  expect(platform.files.read(path)).toEqual(Uint8Array.of(7));
});

// Each request with an empty argument must return before it touches the slot. If it did not, the
// intruder would take the place of the caller who still waits.
test('a call that its guard stops leaves the waiting caller in place', async () => {
  const { device } = await usePhone();
  const [dialog, pay, intruder] = [awaited(), awaited(), { ptr: {}, fun: vi.fn() }];
  AndroidHelper.showDialogEx('退出？', '', 1, dialog);
  AndroidHelper.showDialogEx('', '提示', 0, intruder);
  AndroidHelper.payMoney('30', 'order', '', 'WXPay', pay);
  AndroidHelper.payMoney('', 'order', '', 'WXPay', intruder);
  // Consuming shares the slot with paying, so this too could push out `pay`.
  AndroidHelper.consumeProduct('', intruder);
  device.screen.press('取消');
  // A closed dialog leaves nothing on the screen.
  expect({ dialog: await dialog.answer, paid: (await pay.answer)[0], shown: device.screen.dialog }).toEqual({
    dialog: ['cancel'],
    paid: 'success',
    shown: undefined,
  });

  AndroidHelper.copyStringToClipboard('123456');
  // An empty text must not wipe what was copied before.
  AndroidHelper.copyStringToClipboard('');
  // Without a corpId nothing opens, so only the second address is found below.
  AndroidHelper.wxOpenCustomerServiceChat('', 'https://a/1');
  AndroidHelper.wxOpenCustomerServiceChat('corp', 'https://a/2');
  expect({ clipboard: device.clipboard, opened: device.opened, intruder: intruder.fun.mock.calls }).toEqual({
    clipboard: '123456',
    opened: ['https://a/2'],
    intruder: [],
  });
});

test('of one kind the latest caller gets every answer, of a socket the first', async () => {
  const { device } = await usePhone();
  const [early, late] = [vi.fn(), vi.fn()];
  // The first login is cancelled and the second succeeds. Both were asked before any answer came,
  // so `late` holds the slot by then and hears both; `early` hears neither.
  device.plan('login3rd', 'cancel');
  for (const fun of [early, late]) AndroidHelper.login3rd('weixin', '', '', { ptr: {}, fun });
  await setImmediate();
  expect(late.mock.calls).toEqual([['cancel'], [expect.stringContaining(device.openId)]]);

  // The id -1 is never registered, so its reports reach nobody. For 900 the first record stays and
  // the second is ignored.
  for (const id of [-1, 900]) {
    for (const fun of [early, late]) AndroidHelper.setSocketCallback({ id, ptr: {}, fun, fun2: null, fun3: null });
    // Ids arrive from the host as text, while the records are kept by number.
    JavaNativeCallBack.native_socket_on_connect('0', `${id}`);
    // fun3 is null here, and a report without a handler must pass quietly.
    JavaNativeCallBack.native_socket_on_close('0', `${id}`);
    // A connection that was closed is forgotten, and with it whoever listened.
    AndroidHelper.close(id);
    JavaNativeCallBack.native_socket_on_connect('0', `${id}`);
  }
  // `early` has one report, the connect of 900 before it was closed. The two calls of `late` are
  // still those from the login.
  expect({ early: early.mock.calls, late: late.mock.calls.length }).toEqual({ early: [['0', '900']], late: 2 });
});

test('battery and back key find their listeners, but not after the application has ended', async () => {
  const { device, phone } = await usePhone();
  const [battery, back] = [vi.fn(), vi.fn()];
  AndroidHelper.registerCallback({ ptr: {}, fun: battery });
  NotificationCenter.addObserver(MSG_KEY_BACK_PRESS, {}, back);
  phone.reportBattery(0.25);
  device.screen.press('返回键');
  // Lets both reports arrive before the application ends.
  await setImmediate();
  device.onEnd = vi.fn();
  platform.quit();
  phone.reportBattery(0.2);
  await setImmediate();
  // The level comes as text. Neither the 0.2 sent after quitting nor anything else adds to the
  // first calls.
  expect({ battery: battery.mock.calls, back: back.mock.calls.length }).toEqual({ battery: [['0.25']], back: 1 });
  expect(device.onEnd).toHaveBeenCalledWith('quit');
});

test('a download reports its progress, lands in the folder and can be installed', async () => {
  const { device, pages, folder } = await usePhone();
  // The length is checked below against what was written to the folder.
  pages.set('/new.apk', new Uint8Array(300_000).fill(5));
  const process_fun = vi.fn();
  // Adds the progress handler to the record that answerTo supplies, as both belong to one slot.
  const download = (address: string, path: string) =>
    answerTo((record) => AndroidHelper.downloadFile(address, path, { ...record, process_ptr: {}, process_fun }));

  const path = `${folder}download/new.apk`;
  // The host reports text and then code; the caller gets the code first, as a number, and 0 means
  // success.
  expect(await download('/new.apk', 'download/new.apk')).toEqual([0, path]);
  expect({ progress: process_fun.mock.lastCall, bytes: platform.files.read(path)?.length }).toEqual({
    progress: [100, path],
    bytes: 300_000,
  });
  // A file that is not there is not opened, so `opened` holds only the second path.
  AndroidHelper.openAPK(`${folder}missing.apk`);
  AndroidHelper.openAPK(path);
  await setImmediate();
  expect({ opened: device.opened, path: AndroidHelper.getApkPath() }).toEqual({ opened: [path], path });

  // Used up by the first of the four downloads. The others fail by themselves: a page that does
  // not exist, an address that is no web page, and a target outside the folder.
  device.plan('downloadFile', 'fail');
  for (const [address, to] of [
    ['/new.apk', 'a'],
    ['/missing', 'a'],
    ['data:,x', 'a'],
    ['/new.apk', '../a'],
  ]) {
    expect((await download(address, to))[0]).not.toBe(0);
    // A failed download must leave no file behind either.
    expect(platform.files.exists(folder + to)).toBe(false);
  }
});

test('a market purchase is owned over a restart until it is consumed', async () => {
  const { device } = await usePhone();
  // The pay answer is a result and a JSON text; both are joined in one object for comparing.
  const told = async (request: Parameters<typeof answerTo>[0]) => {
    const [result, json] = await answerTo(request);
    return { result, ...JSON.parse(json as string) };
  };
  const buy = () => told((record) => AndroidHelper.payMoney('1002', 'order-1', '', 'HWPay', record));
  const consume = () => told((record) => AndroidHelper.consumeProduct('order-1', record));
  // Two outcomes for three purchases, so the third one goes through.
  device.plan('payMoney', 'cancel', 'fail');
  expect([(await buy()).result, (await buy()).result]).toEqual(['cancel', 'fail']);
  const bought = await buy();
  expect(bought).toMatchObject({ result: 'success', type: 'buy', pid: '1002', orderid: 'order-1' });

  await simulate('android', device);
  // The same purchase is told again, now as 'deliver' instead of 'buy', because it was not yet
  // consumed.
  expect(await told(AndroidHelper.checkProduct)).toEqual({ ...bought, type: 'deliver' });
  // Consuming works once; after that there is nothing left to consume.
  expect([(await consume()).result, (await consume()).result]).toEqual(['success', 'fail']);
});

test('cards and pictures reach the chat platform unless the user backs out', async () => {
  const { device } = await usePhone();
  const invite = () => answerTo((record) => AndroidHelper.wxInvite('邀请', '房号', 'https://a/', 'logo', record));
  device.plan('wxInvite', 'cancel');
  expect([await invite(), await invite()]).toEqual([['cancel'], ['ok']]);

  const path = platform.android?.getWxSharePath('download/share.jpg') ?? '';
  // Shared before the file exists, so nothing goes out. After copyFile the same call succeeds.
  platform.android?.wxShareImg(path, '0');
  platform.android?.copyFile('assets/local/share.jpg', path);
  platform.android?.wxShareImg(path, '0');
  await setImmediate();
  // One picture from the invitation that went through and one from the second share. The cancelled
  // invitation left no trace.
  expect(device.shared.map(({ imageUrl }) => imageUrl)).toEqual(['logo', path]);
});

test('the database binds values, types its answers, and keeps each user apart over a restart', async () => {
  const { device } = await usePhone();
  const { CREATE_TABLE, INSERT_TABLE, SELECT_TABLE, SQLITE_OPEN, SWITCH_DB } = EXEC_SQL_TYPE;
  const { execSQL } = AndroidHelper;
  const create = () => execSQL(CREATE_TABLE, 'create table gamerule (id integer, rule text)');
  const rules = () => execSQL(SELECT_TABLE, 'select id, rule from gamerule', '{"id":"int","rule":"string"}');
  const id = platform.android?.genDeviceID();

  // '0' is success and an empty string is failure, here because the table already exists. A query
  // without rows gives '[]', which is not the same as a failed one.
  expect([create(), create(), execSQL(SQLITE_OPEN), rules()]).toEqual(['0', '', '0', '[]']);
  // The quote and the statement inside the value must come back as plain text, which shows that it
  // was bound and not pasted into the SQL.
  execSQL(INSERT_TABLE, 'insert into gamerule values (?, ?)', '', ['298', "'); drop table gamerule; --"]);
  execSQL(SWITCH_DB, '1', '2');
  // Creating the table succeeds again, so the second user's database does not have the first
  // one's.
  expect([create(), rules()]).toEqual(['0', '[]']);

  await simulate('android', device);
  execSQL(SWITCH_DB, '2', '1');
  // The id went in as '298' and comes back as a number, as the keys ask for "int".
  expect(JSON.parse(rules())).toEqual([{ id: 298, rule: "'); drop table gamerule; --" }]);
  device.plan('execSQL', 'fail');
  // A failed query gives an empty string. The device's id is the same as before the restart.
  expect([rules(), platform.android?.genDeviceID()]).toEqual(['', id]);
});
