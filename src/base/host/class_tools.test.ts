/*
 * Checks the text conversions on plain values, then drives the tool functions that need a host
 * against a simulated device. A test takes a device from useDevice, and until simulate names a
 * platform the code runs as the web page, which some tests use to show that nothing is sent there.
 * The device's planned failures and pressed buttons decide what the host answers. Answers come
 * back later through callbacks, so the tests let the event loop turn before they look at what was
 * heard.
 */
import { setImmediate } from 'node:timers/promises';
import { describe, expect, test, vi } from 'vitest';
import { observe } from '../../../test/fixtures/freshClient.ts';
import { answerTo, useDevice } from '../../../test/fixtures/simulatedHost.ts';
import { pass, settle } from '../../../test/stage.ts';
import { JavaNativeCallBack } from '../../android/AndroidHelper.ts';
import { platform } from '../../platform/index.ts';
import type { HostValue } from '../../platform/native.ts';
import { simulate } from '../../platform/simulated/index.ts';
import { KeyedMap } from '../lobby_define.ts';
import { fromGbk, toGbk } from '../text/gbk.ts';
import { UnicodeToUtf8 } from '../text/textCodings.ts';
import { MSG_SHOW_LOGON_TYPE_BY_ZTY, MSG_SHOW_SHOP_LAYER } from '../vocabulary/index.ts';
import { class_tools, GBK2UTF8, g_mapRecordData, MB_OKCANCEL, showModal, UTF2UTF8, UTF82GBK } from './class_tools.ts';

describe('texts', () => {
  test('byte lists decode alike as signed, unsigned and character codes', () => {
    // The three lists hold the same bytes, since just the low eight bits of a number count. For
    // the first byte, -60, 196 and 65476 (0xFFC4) all come to 0xC4.
    for (const list of ['-60,-29,-70,-61', '196,227,186,195', '65476,65507,65466,65475']) {
      expect(GBK2UTF8(list)).toBe('你好');
    }
    // An empty list gives an empty text, not one zero byte. An entry that is no number reads as 0,
    // so "x" becomes \0 and the bytes after it keep their places.
    expect([GBK2UTF8(''), UTF2UTF8('-30,-126,-84,x,65')]).toEqual(['', '€\0A']);
  });

  test('GBK carries every Chinese sign both ways, and marks what it lacks', () => {
    // The range runs from U+4E00 to U+9FA5, which makes 20902 signs.
    const all = Array.from({ length: 0x9fa6 - 0x4e00 }, (_, i) => String.fromCharCode(0x4e00 + i)).join('');
    expect(fromGbk(toGbk(all))).toBe(all);
    // The result has one character per byte: two for the Chinese sign and two for the full-width
    // comma. The emoji is a surrogate pair but gives one question mark, not two.
    expect(UTF82GBK('a你，😀한')).toBe('a\xc4\xe3\xa3\xac??');
  });

  test('digests and Base64 are taken of UTF-8', () => {
    expect(class_tools.md5('你好')).toBe('7eca689f0d3389d9dea66ae112e5cfd7');
    for (const [text, coded] of Object.entries({ '': '', abcd: 'YWJjZA==', '你😀': '5L2g8J+YgA==' })) {
      expect({ coded: class_tools.base64_encode(text), text: class_tools.base64_decode(coded) }).toEqual({
        coded,
        text,
      });
    }
    // Text that is no Base64 gives an empty text and does not throw.
    expect(class_tools.base64_decode('不是*')).toBe('');
    // The euro sign takes three bytes and é takes two. The emoji between them leaves no bytes at
    // all.
    expect(UnicodeToUtf8('a€😀é')).toBe('a\xe2\x82\xac\xc3\xa9');
  });

  // The exact form keeps all digits, the rounded one a single decimal below 100万 and none from
  // there on. Unit and decimals are chosen before rounding, so 999999 reads 100.0万 and 99999999
  // reads 10000万, not 1.0亿. Halves go up: 115000000 is 1.15亿 and must read 1.2亿, where a bare
  // toFixed(1) would give 1.1 because 1.15 is stored slightly too low.
  test.each([
    [-250000, '-250000', '-250000'],
    [99999, '99999', '99999'],
    [100000, '10W', '10.0万'],
    [100001, '10.0001W', '10.0万'],
    [104500, '10.45W', '10.5万'],
    [999999, '99.9999W', '100.0万'],
    [1235000, '123.5W', '124万'],
    [99999999, '9999.9999W', '10000万'],
    [115000000, '11500W', '1.2亿'],
  ])('%i gold reads %s or %s', (gold, exact, rounded) => {
    expect({
      exact: class_tools.convert_gold_tostring(gold),
      rounded: class_tools.convert_gold_tostring2(gold),
    }).toEqual({ exact, rounded });
  });

  test('input checks, placeholders and the list scramble', () => {
    expect(['aZ09', '熊猫😀', 'a b', 'a_b'].filter(class_tools.have_special_characters)).toEqual(['a b', 'a_b']);
    // Exactly eleven digits are accepted. Ten, twelve, a trailing letter and a trailing line break
    // are all refused.
    const numbers = ['13800138000', '1380013800', '138001380001', '1380013800a', '13800138000\n'];
    expect(numbers.filter(class_tools.is_phone_characters)).toEqual(['13800138000']);
    // "$&" has a meaning in a replacement string, where it would insert the placeholder again. It
    // has to arrive here as plain text.
    expect(class_tools.string_replace_key('{ID}&{ID}', '{ID}', '$&')).toBe('$&&$&');
    const bytes = new Uint8Array(7).fill(8);
    class_tools.Makecode(bytes, [1, 2, 3, 4, 5], 6);
    // 8 XOR 1 is 9, 8 XOR 2 is 10, and so on. The sixth byte starts the key over and gives 9
    // again, while the seventh lies beyond the count of 6 and stays 8.
    expect([...bytes]).toEqual([9, 10, 11, 12, 13, 9, 8]);
  });
});

describe('with a host', () => {
  test('only the latest message box is answered, and only once; only its OK opens the shop', async () => {
    const { device } = await useDevice();
    await simulate('android', device);
    const [first, ok, cancel, shop] = [vi.fn(), vi.fn(), vi.fn(), observe(MSG_SHOW_SHOP_LAYER)];
    // This box is replaced before anyone answers it, so neither of its callbacks may ever run.
    class_tools.show_messagebox('第一个', '提示', MB_OKCANCEL, {}, first, {}, first);
    const invitation = '请前往商城开通会员享受更多特权！';
    const invite = () => class_tools.show_messagebox(invitation, '会员', MB_OKCANCEL, {}, ok, {}, cancel, 7, 'more');
    invite();
    expect(device.screen.dialog?.title).toBe('会员');

    // The cancel uses up the callbacks of the invitation. The OK that follows finds none left, so
    // both rounds expect the same calls: one cancel, no OK and no shop.
    for (const answer of ['取消', '确定']) {
      device.screen.press(answer);
      await setImmediate();
      expect({ cancel: cancel.mock.calls, ok: ok.mock.calls, shop: shop.mock.calls }).toEqual({
        cancel: [[7, 'more']],
        ok: [],
        shop: [],
      });
    }
    invite();
    // The OK callback opens another box, whose text does not invite to the shop and resets the
    // shared flag. The shop must still open once for the box that was confirmed, so the flag has
    // to be read before the callback runs.
    ok.mockImplementation(() => class_tools.show_messagebox('下一个', '提示'));
    device.screen.press('确定');
    await setImmediate();
    expect({ ok: ok.mock.calls, shop: shop.mock.calls.length, first: first.mock.calls }).toEqual({
      ok: [[7, 'more']],
      shop: 1,
      first: [],
    });
  });

  test.each([
    ['android', ['确定']],
    ['minigame', ['取消', '确定']],
    ['ios', []],
  ] as const)('a notice on %s offers %j', async (kind, buttons) => {
    const { device } = await useDevice();
    const alert = vi.spyOn(platform, 'alert');
    // No host is simulated yet, so this notice goes to the page's alert. The last expectation
    // shows that the second notice does not go there as well.
    showModal('网页', true);
    await simulate(kind, device);
    showModal('你好', true);
    // Android gets one button although a cancel button was asked for, because that request is
    // passed on to the mini-game's box alone.
    expect(Object.keys(device.screen.dialog?.actions ?? {})).toEqual(buttons);
    expect(alert.mock.calls).toEqual([['网页']]);
  });

  test('a recording ends as a file and is uploaded; a failed one says so, a cancelled one nothing', async () => {
    const { device, pages, received } = await useDevice();
    await simulate('android', device);
    const record = (file: string) => {
      class_tools.start_record_voice(file);
      return answerTo(({ ptr, fun }) => class_tools.stop_record_voice(file, ptr, fun));
    };
    expect(await record('a.mp3')).toEqual([0, 'a.mp3']);
    device.plan('startRecordVoice', 'fail');
    expect(await record('b.mp3')).toEqual([1, 'b.mp3']);
    class_tools.start_record_voice('c.mp3');
    // Stopping without a callback is a cancel. Nobody is told, yet the entry must leave the map,
    // or cancelled recordings would pile up there.
    class_tools.stop_record_voice('c.mp3');
    await setImmediate();
    expect(g_mapRecordData.size()).toBe(0);

    pages.set('/voice', '');
    const path = `${platform.files.writablePath}voice/a.mp3`;
    const sent = answerTo(({ ptr, fun }) =>
      class_tools.upload_file2(path, '/voice', new KeyedMap(), null, null, ptr, fun),
    );
    // The page answers with an empty text, so the name heard here comes from the host, not from
    // the service.
    expect(await sent).toEqual([0, 'a.mp3']);
    expect({ method: received[0].method, body: await received[0].body.text() }).toEqual({
      method: 'PUT',
      body: expect.stringMatching(/^RIFF/),
    });
  });

  test('a face goes up as a form with its fields', async () => {
    const { device, pages, received } = await useDevice();
    await simulate('android', device);
    pages.set('/face', 'http://faces/7.jpg');
    const path = `${platform.files.writablePath}face/head.jpg`;
    const fields = new KeyedMap<string>();
    fields.add('userid', '7');
    const upload = (to: string) =>
      answerTo(({ ptr, fun }) => class_tools.upload_file(path, to, fields, 0, 0, ptr, fun));

    // The file is not written yet, so the upload fails before it reaches the service. That is why
    // the form read below is the first request received.
    expect(await upload('/face')).toEqual([1, '找不到要上传的文件']);
    platform.files.write(path, Uint8Array.of(1, 2, 3));
    expect(await upload('/face')).toEqual([0, 'http://faces/7.jpg']);
    const form = await received[0].body.formData();
    expect({ keys: [...form.keys()], size: (form.get('fileData') as Blob).size }).toEqual({
      keys: ['userid', 'fileData'],
      size: 3,
    });
    // No page is set at this address, and the failure has another code than that of a missing
    // file.
    expect((await upload('/elsewhere'))[0]).toBe(2);
  });

  test('an upload that is not answered ends after a minute, and its late answer ends no other', async () => {
    const { device } = await useDevice();
    const asked: HostValue[] = [];
    const host = await simulate('android', device);
    // The host takes each call and never answers. The test plays its answers by hand, so it
    // decides their order and their delay.
    vi.spyOn(host, 'call').mockImplementation((_, _method, _path, address) => void asked.push(address));
    const heard: unknown[] = [];
    const upload = (file: string, by = class_tools.upload_file2) =>
      by(`voice/${file}`, `/${file}?{AREAID}`, new KeyedMap(), 0, 0, heard, (...answer) =>
        heard.push([file, ...answer]),
      );
    const answer = async (text: string, code: string) => {
      JavaNativeCallBack.nativeUploadCallBack(text, code);
      await settle();
      return heard.splice(0);
    };
    upload('lost.mp3');
    upload('next.mp3');
    upload('face.jpg', class_tools.upload_file);
    await settle();
    // Uploads go to the host one at a time, so the other two still wait. The braces in the address
    // must reach the host unescaped.
    expect(asked).toEqual([`${device.pageAddress}lost.mp3?{AREAID}`]);
    pass(59);
    await settle();
    expect(heard).toEqual([]);
    // Now 61 seconds have passed. The upload ends with no arguments, which leaves just the file
    // name in the record.
    pass(2);
    await settle();
    expect(heard.splice(0)).toEqual([['lost.mp3']]);
    // A failure names no file. This one comes right after a timeout and may belong to the lost
    // upload, so the running one does not take it.
    expect(await answer('网络超时', '2')).toEqual([]);
    expect(await answer('next.mp3', '0')).toEqual([['next.mp3', 0, 'next.mp3']]);
    // A face upload is running now, and it refuses a text that ends in .mp3 as a voice upload's
    // answer.
    expect(await answer('next.mp3', '0')).toEqual([]);
    expect(await answer('http://faces/7.jpg', '0')).toEqual([['face.jpg', 0, 'http://faces/7.jpg']]);
    expect(asked).toHaveLength(3);

    for (const file of ['lost.mp3', 'next.mp3', 'last.mp3']) upload(file);
    await settle();
    pass(61);
    await settle();
    await answer('next.mp3', '0');
    // The answer for next.mp3 has come since the timeout, so this failure is taken as that of the
    // upload now running.
    expect(await answer('网络超时', '2')).toEqual([['last.mp3', 2, '网络超时']]);
  });

  test('the host’s choice of logon button is announced', async () => {
    const { device } = await useDevice();
    const heard = observe(MSG_SHOW_LOGON_TYPE_BY_ZTY);
    // This call is made on the web page and asks nobody, so two answers are heard for three calls.
    class_tools.check_zyt();
    await simulate('android', device);
    device.plan('checkZYT', 'fail');
    class_tools.check_zyt();
    class_tools.check_zyt();
    await setImmediate();
    expect(heard.mock.calls.map(([answer]) => answer)).toEqual(['1', '0']);
  });
});

// The first path leads back to the writable folder itself, the second climbs out with backslashes,
// and the third is absolute. Each ends with code 1 without a call to the host.
test.each(['face/..', 'face/..\\databases\\store.db', '/etc/hosts'])(
  'the host is never asked to download to %s',
  async (path) => {
    const { device } = await useDevice();
    const call = vi.spyOn(await simulate('android', device), 'call');
    const [code] = await answerTo(({ ptr, fun }) => class_tools.download_file('/a', path, null, null, ptr, fun));
    expect({ code, calls: call.mock.calls }).toEqual({ code: 1, calls: [] });
  },
);
