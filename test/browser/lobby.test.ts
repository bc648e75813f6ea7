/** The lobby in Chromium, from the logon to a table and back, with the server stopped and started on the way. */
import type { Route } from 'playwright-core';
import { expect, test } from 'vitest';
import { enterRoom, tapRoom } from './enterRoom.ts';
import { openPage, type Player, restartServer, shapes } from './harness.ts';
import { logOn } from './logOn.ts';

/** In one go, so that a busy machine cannot pull the two taps apart. */
async function doubleTap(player: Player, path: string) {
  await player.page.evaluate(
    ({ x, y }) => {
      for (const type of ['pointerdown', 'pointerup', 'pointerdown', 'pointerup'])
        document
          .querySelector('canvas')
          ?.dispatchEvent(new PointerEvent(type, { clientX: x, clientY: y, bubbles: true }));
    },
    await player.spot(path),
  );
}

test('tab and order are chosen without the server and remembered, and a table that was cut off loads at the next try', async () => {
  const player = await logOn(await openPage({ viewport: shapes[1] }));
  await player.reads('88.0万', 'Counter');
  await player.reads('健康游戏忠告', 'BroadcastNode');
  await restartServer(async () => {
    await player.tapAll('ButtonSort', 'CheckBox_1', 'CheckBox_3', 'OK', 'CheckBoxDiamond');
    await player.reads('660', 'Counter');
    await player.tap('CheckBoxMatch');
    await player.reads('1200', 'Counter');
  });

  await player.page.reload();
  await player.reaches('LobbyScene');
  await player.sees('MatchField');
  await player.tap('CharmAwardNode/Panel/Sure');
  await player.tap('CheckBoxGold');
  const [first, second, third] = await Promise.all([106, 311, 298].map((kind) => player.spot(`Game${kind}`)));
  expect([first.x < second.x, second.y < third.y]).toEqual([true, true]);
  await player.shot('lobby');

  // The server goes away while the table's code is on its way.
  const asked = new Promise<Route>((hold) => player.page.route(/GameScene106/, hold, { times: 1 }));
  await player.tap('Game106');
  await tapRoom(player, 106, 1);
  await player.reads('王炸', 'GameLoadingLayer');
  await restartServer(async () => {
    await (await asked).abort();
    await player.isTold('游戏加载失败');
  });
  player.errors.splice(0, Infinity, ...player.errors.filter((error) => !error.includes('net::ERR')));
  await tapRoom(player, 106, 1);
  await player.reaches('GameScene106');
});

test('a player is refused for gold, a full room and a running game, and takes the way back', async () => {
  const player = await logOn(await openPage(), 'player2');
  // The card of the richest room comes up where the tile was.
  await doubleTap(player, 'Game106');
  expect(await player.page.evaluate(() => ['Room106_4', 'TipNode'].map(probe.isShown))).toEqual([true, false]);
  await tapRoom(player, 106, 4);
  await player.isTold('您的金币少于2000000，不能进入该房间', 'btn_cancel');
  await restartServer(async () => {
    await tapRoom(player, 106, 1);
    await player.isTold('与服务器断开连接');
  });
  await tapRoom(player, 106, 7);
  await player.isTold('房间已满');

  await player.tap('ButtonReturn');
  await enterRoom(player, 106, 1);
  await player.tap('FreeButtons/ReadyBtn');
  // The others hold their cards: the hand has begun.
  await expect.poll(() => player.page.evaluate(() => probe.texts())).toContain('17');
  await player.page.reload();
  await player.reaches('LobbyScene');
  // The lobby asks by itself once, and then whenever another room is chosen.
  await player.isTold('您正在三人斗地主新手场中游戏', 'btn_cancel');
  await player.tap('Game106');
  await tapRoom(player, 106, 2);
  await player.isTold('您已经在三人斗地主新手场中游戏', 'btn_ok');
  await player.reaches('GameScene106');

  await restartServer(() => player.isTold('与服务器断开连接'));
  await player.tap('Leave');
  await player.reaches('LobbyScene');
  await player.sees('Game106');
});
