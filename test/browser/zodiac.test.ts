/** The zodiac table in Chromium: kills, mallets, a set of tiles, auto-hit, a cut, another table, and the way out. */
import { expect, test, vi } from 'vitest';
import { enterRoom } from './enterRoom.ts';
import { fragileSockets } from './fragileSockets.ts';
import { openPage, restartServer, shapes } from './harness.ts';
import { logOn } from './logOn.ts';
import { waitFor } from './player.ts';
import { startAutoHit, whack } from './zodiacPlay.ts';

// Vitest runs a hoisted call before the imports, so modules that read these two variables while
// they load find them set.
vi.hoisted(() => Object.assign(process.env, { LOCAL_SEED: '3', LOCAL_DELAY: '0.3' }));

// The stages share one visit, so each begins at the table and with the panels that the last one
// left.
test('from the logon through kills, a prize and a reconnect to another table, and out of a dead one', async () => {
  const visit = await openPage({ viewport: shapes[1], prepare: (page) => page.addInitScript(fragileSockets) });
  const player = await enterRoom(await logOn(visit, 'player1'), 315);
  const { page } = player;
  const isShown = (path: string) => page.evaluate((path) => probe.isShown(path), path);
  // The texts are joined into one string so that two readings can be compared with `!==`.
  const gold = () => page.evaluate(() => probe.texts('HeadNode_1').join());
  // The condition is looked at after the tap of the same round, so at least one tap goes out even
  // if it holds already.
  const whackUntil = (what: string, choice: 'dear' | 'cheap', holds: () => Promise<unknown>) =>
    waitFor(what, () => whack(player, choice).then(holds));

  await player.sees('Mj2');
  await player.tap('Button_right');
  await player.reads('200', 'Price');
  expect([await isShown('Mj1'), await isShown('Mj2')]).toEqual([true, false]);
  const before = await gold();
  await whackUntil('a kill', 'cheap', () => isShown('BfontScore1'));
  await whackUntil('other gold', 'cheap', async () => (await gold()) !== before);

  // One tap in 55 brings a tile, whatever it hits.
  await player.tap('Button_lefft');
  // Polling gives up after a second by default, too soon for something that takes 55 taps on
  // average.
  await expect
    .poll(() => whack(player, 'dear').then(() => isShown('AwardBg')), { interval: 1, timeout: 120_000 })
    .toBe(true);
  await player.reads('倍', 'MjBg');

  await startAutoHit(player);
  await player.sees('HeadNode_0');
  await player.shot('zodiac-auto');
  await whackUntil('the end of auto-hit', 'dear', async () => !(await isShown('ZdzNode')));

  await page.evaluate(() => dispatchEvent(new Event('cut')));
  await player.reads('重新连接游戏成功');
  // Read after the reconnect, so that a later change comes from play on the new connection and not
  // from the cut itself.
  const afterCut = await gold();
  await whackUntil('other gold', 'dear', async () => (await gold()) !== afterCut);

  await player.tapAll('HeadNode_2/Head', 'TabProps', 'ButtonSend');
  await player.sees('GameAnimationLayer/Flight');
  await player.tapAll('TabInfo', 'AtTable/xiangqing');
  await player.reads('已拉黑人数', 'LHInfoLayer');
  await player.shot('zodiac-blacklist');
  // Both panels have a button at the same inner path, so the panel's name has to lead it.
  for (const panel of ['Lists', 'FriendInfoLayer']) await player.tap(`${panel}/ImageInfoBack/Header/Return`);

  await player.tapAll('Button_right', 'Button_arrow', 'Button_exchange');
  await player.reads('100', 'Price');
  await player.sees('HeadNode_1');

  await restartServer(async () => {
    await player.isTold('与服务器断开连接');
    await player.tapAll('Button_arrow', 'Button_exit');
    await player.reaches('LobbyScene');
  });
});
