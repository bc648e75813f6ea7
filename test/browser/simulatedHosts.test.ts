/** What only a page shows of the simulated hosts: a person can press them, and they outlive a reload. */
import { expect, test } from 'vitest';
import type { SimulatedAndroid } from '../../src/platform/simulated/android.ts';
import type { Device } from '../../src/platform/simulated/device.ts';
import type { SimulatedMiniGame } from '../../src/platform/simulated/miniGame.ts';
import { openPage } from './harness.ts';

/**
 * Only a declaration for the type checker: the value lives in the page, so it can be used only
 * inside functions given to `page.evaluate`. The type joins what the tests need of two hosts,
 * though each test opens just one of them through `platform`.
 */
declare const simulated: {
  device: Device;
  host: SimulatedAndroid & Pick<SimulatedMiniGame, 'createUserInfoButton' | 'canvasToTempFile'>;
};

test('the Android host’s dialog can be pressed, and its database is there after quitting and opening again', async () => {
  const player = await openPage({ path: '?platform=android' });
  const { page } = player;
  await player.reaches('LogonScene');
  await page.evaluate(() => {
    simulated.host.call('activity', 'execSQL', 6, "create table kept as select '还在' as word", '', '[]');
    // The `<b>` must appear as plain characters. If the dialog took it for markup, the filter on
    // its text below would find nothing.
    simulated.host.call('application', 'showDialogEx', '提示', '是否确定退出游戏？<b>', 1);
  });
  const dialog = page.getByRole('dialog').filter({ hasText: '是否确定退出游戏？<b>' });
  await player.shot('android-dialog');
  await dialog.getByRole('button', { name: '确定' }).click();
  // `count` does not wait, so the dialog has to be gone by the time the click returns.
  expect(await dialog.count()).toBe(0);

  await page.evaluate(() => simulated.host.quit());
  const reopen = page.getByRole('button', { name: '重新打开' });
  await reopen.waitFor();
  // After quitting, `probe` may be missing altogether, and then the optional chain gives
  // undefined, which passes as well.
  expect(await page.evaluate(() => globalThis.probe?.scene())).toBeFalsy();
  await reopen.click();
  await player.reaches('LogonScene');
  // The one row was written before the quit, so it can come back only from a database that was
  // kept. The answer is JSON text, hence the comparison with a string.
  const rows = await page.evaluate(() => simulated.host.call('activity', 'execSQL', 2, 'select * from kept', '', '[]'));
  expect(rows).toBe('[{"word":"还在"}]');
});

test('the mini-game’s user-info button lies where it is put, and asks the person', async () => {
  const player = await openPage({ path: '?platform=minigame' });
  const { page } = player;
  await player.reaches('LogonScene');
  await page.evaluate(() => {
    const button = simulated.host.createUserInfoButton('', { left: 20, top: 60, width: 100, height: 40 });
    button.onTap((profile) => simulated.device.screen.toast(`你好，${profile?.nickName}`, 60_000));
  });
  // The button covers 20 to 120 across and 60 to 100 down, so this point lies 5 inside its right
  // and lower edges. A button that is shifted or scaled down a little would be missed.
  await page.mouse.click(115, 95);
  await page.getByRole('button', { name: '确定' }).click();
  await page.getByText('你好，牌友').waitFor();
});

test('a picture of the screen is not blank where design units and pixels do not come out even', async () => {
  const player = await openPage({ path: '?platform=minigame', viewport: { width: 1280, height: 720 } });
  await player.reaches('LogonScene');
  const bytes = await player.page.evaluate(async () => {
    // The whole window is asked for in another shape: 1280 to 500 is a factor of 2.56, but 720 to
    // 400 only 1.8. If no file can be read, the length is undefined and the expectation fails.
    const box = { left: 0, top: 0, width: 1280, height: 720 };
    return simulated.device.files.read(await simulated.host.canvasToTempFile(box, { width: 500, height: 400 }))?.length;
  });
  expect(bytes).toBeGreaterThan(15_000); // a JPEG of one colour takes about 2,000
});
