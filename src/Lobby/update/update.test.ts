import { expect, test } from 'vitest';
import { inLobbyAs } from '../../../test/fixtures/ownAccount.ts';
import { isShown, tap, texts, until } from '../../../test/stage.ts';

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
  device.plan('downloadFile', 'fail');
  tap('Update');
  await isTold('下载失败，请检查网络后重试');
  tap('Update');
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
