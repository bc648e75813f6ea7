/*
 * Drives the simulated mini-game runtime through `platform.miniGame` and reads the effects from
 * the simulated device and the test server. `device.plan` queues outcomes for a method by name: a
 * call takes the next one, and calls after the last succeed. A press on the screen returns before
 * the promises behind it have settled, so the tests await `setImmediate` before they look at what
 * the listeners heard.
 */
import { setImmediate } from 'node:timers/promises';
import { expect, onTestFinished, test, vi } from 'vitest';
import { useDevice } from '../../test/fixtures/simulatedHost.ts';
import { Node, registerScenes } from '../engine/index.ts';
import { type MiniGameRuntime, platform } from './index.ts';
import { simulate } from './simulated/index.ts';

/**
 * The runtime is read from `platform` only once `simulate` has resolved, for that puts the new
 * driver in force.
 */
async function useRuntime() {
  const around = await useDevice();
  const host = await simulate('minigame', around.device);
  return { ...around, host, runtime: platform.miniGame as MiniGameRuntime };
}

test('login codes are fresh, and the profile comes only after the user allowed it on the button', async () => {
  const { device, runtime } = await useRuntime();
  const codes = [await runtime.login(), await runtime.login()];
  // A code begins with the user's open id and a dot, so the first part stays while the whole
  // differs. Two equal codes would leave a set of size 1.
  expect({ codes: new Set(codes).size, openId: codes[1].split('.')[0] }).toEqual({ codes: 2, openId: device.openId });
  await expect(runtime.getUserInfo()).rejects.toThrow();

  const button = runtime.createUserInfoButton('button.png', { left: 0, top: 0, width: 9, height: 9 });
  const tapped = vi.fn();
  button.onTap(tapped);
  // Only the first press meets the refusal: it grants nothing, and the listener hears null. The
  // second finds no plan left, so the scope is granted.
  device.plan('authorize', 'cancel');
  for (const granted of [{}, { 'scope.userInfo': true }]) {
    device.screen.press('授权登录');
    await setImmediate();
    expect(await runtime.getSetting()).toEqual(granted);
  }
  const { encryptedData } = await runtime.getUserInfo();
  expect(tapped.mock.calls).toEqual([[null], [expect.objectContaining({ encryptedData })]]);
  button.destroy();
  expect(() => device.screen.press('授权登录')).toThrow();
});

test('a shared card opens a running game and launches a new one with its query', async () => {
  const { device, host, runtime } = await useRuntime();
  runtime.showShareMenu({ withShareTicket: true, menus: ['shareAppMessage'] });
  runtime.onShareAppMessage(() => ({ title: '来玩' }));
  expect((await runtime.shareAppMessage({ title: '邀请', query: 'type=1&roomid=5' })).shareTickets).toHaveLength(1);
  device.screen.press('转发');
  await setImmediate();
  expect(device.shared.map(({ title }) => title)).toEqual(['邀请', '来玩']);

  const [shown, launch] = [vi.fn(), { query: { type: '1', roomid: '5' } }];
  runtime.onShow(shown);
  // Only this opening is heard, as `offShow` comes before the next. `type=1&roomid=5` reaches the
  // listener as an object of strings, while the launch options stay empty, since no card launched
  // this game.
  host.openCard(device.shared[0]);
  runtime.offShow(shown);
  host.openCard(device.shared[0]);
  expect({ shown: shown.mock.calls, launch: runtime.getLaunchOptions() }).toEqual({
    shown: [[launch]],
    launch: { query: {} },
  });
  expect((await simulate('minigame', device, device.shared[0].query)).getLaunchOptions()).toEqual(launch);
});

test('a video must be loaded, and says whether it was watched to the end', async () => {
  const { device, runtime } = await useRuntime();
  const video = runtime.createRewardedVideoAd('unit');
  const closed = vi.fn();
  // The same unit gives the same object, so a listener added here hears what is shown through
  // `video`.
  runtime.createRewardedVideoAd('unit').onClose(closed);
  device.plan('watchVideo', 'cancel');
  // A new video can be shown at once, but showing it uses it up: the next `show` rejects until
  // `load` has run.
  await video.show();
  await expect(video.show()).rejects.toThrow();
  await video.load();
  await video.show();
  await setImmediate();
  expect(closed.mock.calls).toEqual([[{ isEnded: false }], [{ isEnded: true }]]);
});

test('the recommendation page opens once loaded, and a person at the screen decides', async () => {
  const { device, host } = await useRuntime();
  device.attended = true;
  const [page, heard] = [host.createRecommendPage(), vi.fn()];
  page.onShow(heard);
  page.onDestroy(heard);
  await expect(page.show()).rejects.toThrow();
  await page.load('link');
  await page.show();
  device.screen.press('取消');
  await setImmediate();
  // One mock listens to both events, so the calls also prove their order: shown without arguments,
  // then closed with false.
  expect(heard.mock.calls).toEqual([[], [false]]);
});

test('a recording stops by itself at its limit, and its file can be uploaded', async () => {
  const { runtime, pages, received } = await useRuntime();
  const stopped = new Promise<string>((resolve) => runtime.getRecorder().onStop(resolve));
  // Must come before `start`, so that the timer of the recording's limit is a fake one and 10
  // seconds pass at once.
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  runtime
    .getRecorder()
    .start({ duration: 10_000, sampleRate: 16_000, numberOfChannels: 1, encodeBitRate: 48_000, format: 'mp3' });
  vi.advanceTimersByTime(10_000).useRealTimers();

  const upload = { url: '/store', filePath: await stopped, name: 'file', formData: { key: 'a.mp3' } };
  // With no page at `/store` the upload rejects, yet the server has received it. The successful
  // one is therefore `received[1]`.
  await expect(runtime.uploadFile(upload)).rejects.toThrow();
  pages.set('/store', '');
  await runtime.uploadFile(upload);
  expect([...(await received[1].body.formData()).keys()]).toEqual(['key', 'file']);
});

test('what fails or is cancelled rejects with a code and has no effect', async () => {
  const { device, pages, received, runtime } = await useRuntime();
  pages.set('/PaySite/runtime', '');
  const order = { signData: '{}', paySig: 'a', signature: 'b' };
  const calls = {
    requestItemPayment: () => runtime.requestItemPayment(order),
    shareAppMessage: () => runtime.shareAppMessage({ title: 'card' }),
    navigateToMiniProgram: () => runtime.navigateToMiniProgram({ appId: 'app', path: 'p?a=1', envVersion: 'trial' }),
    openCustomerServiceConversation: () => runtime.openCustomerServiceConversation({ sessionFrom: 'ios' }),
    // `set` throws at once; the async wrapper turns that into a rejection like those of the other
    // calls.
    setStorage: async () => platform.storage.set('config', '{}'),
  };
  const effects = () =>
    [received.map(({ path }) => path), device.shared, device.opened, platform.storage.keys()].flat();

  for (const [method, call] of Object.entries(calls)) {
    device.plan(method, 'fail', 'cancel');
    await expect(call()).rejects.toMatchObject({ code: -1 });
    await expect(call()).rejects.toMatchObject({ code: expect.any(Number) });
  }
  expect(effects()).toEqual([]);
  for (const call of Object.values(calls)) await call();
  expect(effects()).toEqual(['/PaySite/runtime', { title: 'card' }, 'app/p?a=1', 'service:ios', 'config']);
});

test("a sub-package brings its table's code, unless it fails or the game has none of that name", async () => {
  const { device } = await useRuntime();
  const fetchTable = vi.fn(async () => ({ build: () => new Node('Canvas') }));
  registerScenes({ GameScene: fetchTable, GameScene106: fetchTable });
  device.plan('loadSubpackage', 'fail');
  for (const name of ['Game106', 'Game999', 'Lobby']) {
    await expect(platform.loadSubpackage(name)).rejects.toMatchObject({ code: -1 });
  }
  expect(fetchTable).not.toHaveBeenCalled();
  // `Game106` brings `GameScene106`, and `GameScene` brings itself. The repeated `Game106` fetches
  // nothing more, which leaves two fetches.
  for (const name of ['Game106', 'GameScene', 'Game106']) await platform.loadSubpackage(name);
  expect(fetchTable).toHaveBeenCalledTimes(2);
});
