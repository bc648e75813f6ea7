/*
 * Plays the update on an Android device of the test kit, from the offer in the lobby to the
 * package being opened. The tests start through `prompted`, which waits until the news has
 * arrived, so their taps meet a filled panel. They cover a retry after a failure, packages that
 * are turned down, and downloads that outlast their lobby.
 */
import { expect, test, vi } from 'vitest';
import { openLobby } from '../../../test/fixtures/lobbyVisit.ts';
import { emptyScene } from '../../../test/fixtures/logonVisit.ts';
import { inLobbyAs } from '../../../test/fixtures/ownAccount.ts';
import { isShown, openScene, tap, texts, until } from '../../../test/stage.ts';
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { downloads } from '../../base/host/downloads.ts';
import { registerScenes } from '../../engine/index.ts';

async function prompted(app: string) {
  const visit = await inLobbyAs('player2', 'android', { app, speed: 50 });
  await until(() => texts('UpdateLayer').join().includes('牌桌更稳了'));
  return visit;
}

test.each([
  ['offered', true],
  ['forced', false],
])('a package that is %s is downloaded and installed, after a failure too', async (app, mayClose) => {
  const { device, isTold } = await prompted(app);
  expect([isShown('UpdateLayer/Panel/Close'), texts('Heading')[0] === '您的版本太老啦！']).toEqual([
    mayClose,
    !mayClose,
  ]);
  // The first tap meets the planned failure. The second must get through, which also proves that
  // the button has come back.
  device.plan('downloadFile', 'fail');
  tap('Update');
  await isTold('下载失败，请检查网络后重试');
  tap('Update');
  // Looked at straight after the tap, while the label still holds what DownloadApk wrote.
  expect([isShown('Update'), texts('Percent')]).toEqual([false, ['准备下载中']]);
  await until(() => device.opened.length);
  expect(device.opened).toEqual([expect.stringMatching(/download\/new\.apk$/)]);
});

test.each(['short', 'foreign'])('a %s package is not installed', async (app) => {
  const { device, isTold } = await prompted(app);
  tap('Update');
  await isTold('貌似更新失败了，是否重试或者直接下载最新apk安装包？');
  expect([isShown('Update'), device.opened]).toEqual([true, []]);
});

test.each(['at a table', 'in the next lobby'])(
  'a package whose download ends %s is fetched and installed once',
  async (where) => {
    const { device } = await prompted('offered');
    const { request } = device;
    // A stand-by value for the type checker. The Promise runs its executor at once, so `arrive` is
    // the real resolver before anyone calls it.
    let arrive = () => {};
    const arrival = new Promise<void>((resolve) => {
      arrive = resolve;
    });
    // Holds back downloads until `arrive` is called and lets other requests pass. The genuine
    // `request` was taken from the device before the spy replaced it; calling device.request here
    // would end in the spy again.
    const fetched = vi.spyOn(device, 'request').mockImplementation(async (method, asked) => {
      if (method === 'downloadFile') await arrival;
      return request.call(device, method, asked);
    });
    const packages = () => fetched.mock.calls.filter(([, { url }]) => url.includes('.apk')).length;
    tap('Update');
    registerScenes({ Table: emptyScene });
    await openScene('Table');
    if (where === 'at a table') {
      arrive();
      await until(() => downloads()?.saved.has(g_the_global_data._str_apk_local_path));
      // A package that arrives at a table is kept, but the installer must not interrupt the game.
      expect(device.opened).toEqual([]);
    }
    const lobby = await openLobby();
    // No tap follows in this case: the new lobby has to take up the running download by itself. In
    // the other case the player taps, and the saved package must be used without a second request.
    if (where === 'in the next lobby') arrive();
    else {
      lobby.m_pUpdateLayer.ShowLayer();
      tap('Update');
    }
    await until(() => device.opened.length);
    expect({ opened: device.opened.length, packages: packages() }).toEqual({ opened: 1, packages: 1 });
  },
);
