/** A staged hand of the staring game in Chromium, which a friend is invited into and waits out. */
import { expect, test, vi } from 'vitest';
import { enterRoom } from './enterRoom.ts';
import { fragileSockets } from './fragileSockets.ts';
import { openPage, type Player, restartServer, shapes } from './harness.ts';
import { logOn } from './logOn.ts';
import { takeTurn } from './staringHand.ts';

vi.hoisted(() =>
  Object.assign(process.env, { LOCAL_SEED: '3', LOCAL_SPEED: '1.5', LOCAL_DEALS: '1', LOCAL_DELAY: '0.3' }),
);

const cardsHeld = ({ page }: Player) =>
  page.evaluate(() => [0, 1, 2, 3, 4, 5].filter((k) => probe.isShown(`selfHand/card${k}`)).length);

async function leave(player: Player) {
  await player.tapAll('ToolbarLayer/Toggle', 'Entries/left');
  await player.reaches('LobbyScene');
}

test('a drag, a draw, a hint, a pass that makes itself, a cut, a friend, the result, the next hand and a crash', async () => {
  const [player, friend] = await Promise.all([
    openPage({ viewport: shapes[1], prepare: (page) => page.addInitScript(fragileSockets) }).then((page) =>
      logOn(page, 'player1'),
    ),
    openPage().then((page) => logOn(page, 'player2')),
  ]);
  const { page } = player;
  await enterRoom(player, 107);
  await player.tap('ReadyBtn');

  // Of K K 9 5 4 3, the last three.
  await player.sees('btnNode/out');
  const [from, to] = [await player.spot('selfHand/card5'), await player.spot('selfHand/card3')];
  await page.mouse.move(from.x, from.y);
  await page.mouse.down();
  await page.mouse.move(to.x - 20, to.y, { steps: 4 });
  await page.mouse.up();
  await player.tap('btnNode/out');
  await player.sees('outCard3/card2');
  await player.reads('32', 'FontLabelLeftcards');
  await player.spot('selfHand/card3');
  await player.tap('btnNode/hint');
  await player.tap('btnNode/out');
  await player.sees('NoOutCard');
  await player.sees('Pass3');

  await page.evaluate(() => dispatchEvent(new Event('cut')));
  await player.reads('重新连接游戏成功');
  await player.sees('Player_3/Seated/Image_bank');
  expect(await cardsHeld(player)).toBe(3);

  await player.tap('Player_2/SeatBtn');
  await player.tap('100002/Invite');
  await friend.isTold('邀请你进入干瞪眼', 'btn_ok');
  await friend.sees('Image_lookwait');
  await player.sees('Player_2/Image_wait');
  await friend.shot('staring-waiting');

  while (await takeTurn(player));
  for (const each of [player, friend]) await each.tap('ReadyBtn');
  await friend.sees('selfHand/card0');
  await player.sees('btnNode/hint');
  expect([await cardsHeld(player), await cardsHeld(friend), await friend.isShown('Image_lookwait')]).toEqual([
    6,
    5,
    false,
  ]);
  while (await takeTurn(player)) await friend.tapIfThere('btnNode/pass');
  await friend.reads('春天', 'Row4');
  await player.shot('staring-result');
  await leave(friend);
  await friend.page.close();

  await restartServer(async () => {
    await player.tap('btn_sure');
    await leave(player);
    await page.close();
  });
});
