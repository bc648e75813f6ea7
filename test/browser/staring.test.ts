/** A staged hand of the staring game in Chromium, which a friend is invited into and waits out. */
import { expect, test, vi } from 'vitest';
import { enterRoom } from './enterRoom.ts';
import { fragileSockets } from './fragileSockets.ts';
import { openPage, type Player, restartServer, shapes } from './harness.ts';
import { logOn } from './logOn.ts';
import { takeTurn } from './staringHand.ts';

// Set before the imports are evaluated, so that modules which read these variables while loading
// find them.
vi.hoisted(() =>
  Object.assign(process.env, { LOCAL_SEED: '3', LOCAL_SPEED: '1.5', LOCAL_DEALS: '1', LOCAL_DELAY: '0.3' }),
);

const FELT_Y = 200;

const cardsHeld = ({ page }: Player) =>
  page.evaluate(() => [0, 1, 2, 3, 4, 5].filter((k) => probe.isShown(`selfHand/card${k}`)).length);

/**
 * Reads the game's own data: an entry above 0xff counts as raised, so 0xff itself does not and
 * 0x100 does.
 */
const cardsRaised = async ({ page }: Player) => {
  const [[hand]] = await page.evaluate(() => probe.members('pokerui', ['handCardsData']));
  return (hand as number[]).filter((entry) => entry > 0xff).length;
};

/** Quickly: the second comes down before the first is lifted. A third finger rests on the felt all the while. */
async function tapWithTwoThumbs(player: Player, ...paths: [string, string]) {
  const session = await player.page.context().newCDPSession(player.page);
  // Both places are looked up before any finger goes down, so that no search comes between the two
  // taps.
  const [first, second] = await Promise.all(paths.map((path) => player.spot(path)));
  const fingers = [{ x: first.x, y: FELT_Y }, first, second].map((point, id) => ({ ...point, id }));
  // Each message lists the fingers that remain on the screen. Going from [0, 1, 2] to [0, 2]
  // therefore lifts the first thumb while the second and the resting finger stay down.
  const touch = (type: 'touchStart' | 'touchEnd', ...down: number[]) =>
    session.send('Input.dispatchTouchEvent', { type, touchPoints: down.map((id) => fingers[id]) });
  for (const down of [[0], [0, 1], [0, 1, 2]]) await touch('touchStart', ...down);
  for (const down of [[0, 2], [0], []]) await touch('touchEnd', ...down);
  await session.detach();
}

async function leave(player: Player) {
  await player.tapAll('ToolbarLayer/Toggle', 'Entries/left');
  await player.reaches('LobbyScene');
}

test('a drag, a draw, a hint, a pass that makes itself, a cut, a friend, the result, the next hand and a crash', async () => {
  // Only the first player gets the fragile sockets, and as an init script, so they are there
  // before the game's own scripts run.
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
  await tapWithTwoThumbs(player, 'selfHand/card0', 'selfHand/card1');
  expect(await cardsRaised(player)).toBe(2);
  // The two kings are raised at this point. This click on the felt comes before the drag, which is
  // to pick 5 4 3 alone.
  await page.mouse.click(from.x, FELT_Y);
  await page.mouse.move(from.x, from.y);
  await page.mouse.down();
  await page.mouse.move(to.x - 20, to.y, { steps: 4 });
  await page.mouse.up();
  await player.tap('btnNode/out');
  await player.sees('outCard3/card2');
  await player.reads('32', 'FontLabelLeftcards');
  // Three of six cards are gone, so a fourth one, `card3`, shows that a card was drawn. The hint
  // then plays one, which leaves the 3 cards counted after the cut.
  await player.spot('selfHand/card3');
  await player.tap('btnNode/hint');
  await player.tap('btnNode/out');
  await player.sees('NoOutCard');
  await player.sees('Pass3');

  await page.evaluate(() => dispatchEvent(new Event('cut')));
  await player.reads('重新连接游戏成功');
  await player.sees('Player_3/Seated/Image_bank');
  // The count does not wait, so it comes after the signs that the table has been restored.
  expect(await cardsHeld(player)).toBe(3);

  await player.tap('Player_2/SeatBtn');
  await player.tap('100002/Invite');
  await friend.isTold('邀请你进入干瞪眼', 'btn_ok');
  await friend.sees('Image_lookwait');
  await player.sees('Player_2/Image_wait');
  await friend.shot('staring-waiting');

  // `takeTurn` gives true until the result is there, so the loop plays the hand to its end.
  while (await takeTurn(player));
  for (const each of [player, friend]) await each.tap('ReadyBtn');
  await friend.sees('selfHand/card0');
  await player.sees('btnNode/hint');
  expect([await cardsHeld(player), await cardsHeld(friend), await friend.isShown('Image_lookwait')]).toEqual([
    6,
    5,
    false,
  ]);
  // The test only passes for the friend and never plays a card for them, which keeps the hand
  // moving towards its end.
  while (await takeTurn(player)) await friend.tapIfThere('btnNode/pass');
  await friend.reads('春天', 'Row4');
  await player.shot('staring-result');
  await leave(friend);
  // With the friend's page closed, a single page is left to live through the restart.
  await friend.page.close();

  await restartServer(async () => {
    await player.tap('btn_sure');
    await leave(player);
    await page.close();
  });
});
