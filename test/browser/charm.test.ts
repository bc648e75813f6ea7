/** The charm contest in Chromium: the lobby's tab, the room with a second window in it, and the way back. */
import { expect, test, vi } from 'vitest';
import { enterHall } from './enterRoom.ts';
import { fragileSockets } from './fragileSockets.ts';
import { openPage, restartServer, shapes } from './harness.ts';
import { logOn } from './logOn.ts';
import { waitFor } from './player.ts';

// Hoisted above the imports, because the settings have to be in the environment before the modules
// that are imported run. The seed and the absence of bots keep the amounts below the same in each
// run.
vi.hoisted(() => Object.assign(process.env, { LOCAL_SEED: '3', LOCAL_BOTS: '0', LOCAL_DELAY: '0.3' }));

test('an award, the kings and the history; throws, a comment, a task and a thank; a cut, and the way out', async () => {
  // The init script runs before the page's own code, so the sockets are already wrapped when the
  // game opens them. The `cut` event further down depends on that.
  const visit = await openPage({ viewport: shapes[1], prepare: (page) => page.addInitScript(fragileSockets) });
  const [player, guest] = await Promise.all([logOn(visit), openPage().then((page) => logOn(page, 'player4'))]);
  const { page } = player;
  await player.tap('CheckBoxMatch');
  await player.reads('50000金币', 'CharmAwardNode');
  await player.tap('Sure');
  const { x, y } = await player.spot('Kings');
  // The wheel acts on what lies under the pointer, so the pointer has to rest on the list first.
  await page.mouse.move(x, y);
  await waitFor('the first king', async () => {
    await page.mouse.wheel(0, 300);
    return page.evaluate(() => probe.isShown('King1'));
  });
  await player.shot('charm-kings');
  await player.tapAll('ButtonDetail', 'togRec', 'Pages/Next');
  await player.reads('第500+名', 'Records');
  await player.tap('CharmDetaiLayer/Panel/Close');

  await enterHall(player);
  await guest.tap('CheckBoxMatch');
  await guest.sees('King10');
  await enterHall(guest);
  await player.reads('25', 'OnLine');
  await player.reads('92000', 'Rank15');
  await player.tapAll('Rank15', 'Burst', 'Item3002');
  await guest.sees('CharmValue');
  await guest.shot('charm-throw');
  // The throw adds 5000 to the 92000 read before, which lifts its target from rank 15 to rank 11.
  // Both windows must show it, not just that of the thrower.
  await Promise.all([player, guest].map((viewer) => viewer.reads('97000', 'Rank11')));

  await player.tap('qiangweisai_icon_liaotianshi');
  await player.type('CharmChatLayer/Line', '我来啦');
  await player.tap('ButtonDanMu');
  await guest.reads('我来啦', 'DanChatNode');
  await player.tapAll('Tasks', 'Task3/Take');
  await player.sees('Task3/Taken');
  await player.reads('1300', 'Own');
  await player.tapAll('CharmTaskLayer/ImageInfoBack/Header/Return', 'Log', 'Entry2/ThankBtn', 'Burst', 'Item3006');
  await player.reads('91560', 'Entry2');
  await player.shot('charm-thank');
  await player.tap('CharmRecordLayer/Panel/Close');

  // Breaks the sockets of this page alone. The throw that follows shows that the new line carries
  // play again, not merely that the message came up.
  await page.evaluate(() => dispatchEvent(new Event('cut')));
  await player.reads('重新连接游戏成功');
  await player.tapAll('Own', 'Item3006');
  await player.reads('1500', 'Own');
  await player.shot('charm-room');
  await player.tap('Leave');
  await player.reaches('LobbyScene');
  await player.sees('King10');
  await player.reads('1500', 'Counter');
  await player.tap('CheckBoxGold');
  await player.reads('92.8万', 'Counter');
  // The award was taken at the first visit to the tab, so coming back to the lobby must not offer
  // it again.
  expect(await page.evaluate(() => probe.isShown('CharmAwardNode'))).toBe(false);

  // Closed before the restart, so that only the guest is left to live through it.
  await page.close();
  await restartServer(async () => {
    await guest.isTold('与服务器断开连接');
    await guest.tap('Leave');
    await guest.reaches('LobbyScene');
  });
});
