/** A staged hand of mahjong in Chromium: a pung, the hints, a drag, a song, a cut, a win, and the next hand. */
import { expect, test, vi } from 'vitest';
import { lingerIn } from './enterRoom.ts';
import { fragileSockets } from './fragileSockets.ts';
import { openPage, shapes } from './harness.ts';
import { logOn } from './logOn.ts';
import { takeTurn, tilesHeld } from './mahjongHand.ts';

// Set before harness.ts is loaded, which starts the server. The steps below rely on the staged
// first deal, since they name its tiles and buttons.
vi.hoisted(() =>
  Object.assign(process.env, {
    LOCAL_SEED: '3',
    LOCAL_DELAY: '0.3',
    LOCAL_SPEED: '3',
    LOCAL_DEALS: '1',
    LOCAL_FIRSTDEAL: 'pungAndSong',
  }),
);

/** After the pung: behind the meld's three slots and the eight dots. */
const CHARACTER = 'HandMah2_11';

test('from the logon through a hand and a reconnect to the account, and into the next hand', async () => {
  const visit = await openPage({ viewport: shapes[1], prepare: (page) => page.addInitScript(fragileSockets) });
  const player = await lingerIn(await logOn(visit, 'player3'), 298, 1, 'GameScene');
  const { page } = player;
  await player.tap('ButtonReady');
  await player.tap('ButtonPeng');

  // The mark on the tile shows that the hints have arrived, so the drag does not start too early.
  await player.sees(`${CHARACTER}/ImageTip2`);
  const { x, y } = await player.spot(CHARACTER);
  await page.mouse.move(x, y);
  await page.mouse.down();
  await player.reads('番', 'HuTips');
  // Some steps between, so that the page sees a drag and not one jump. Letting go well above the
  // hand plays the tile.
  await page.mouse.move(x - 40, y - 200, { steps: 3 });
  await page.mouse.up();
  await player.tap('ButtonChangGe');
  await player.sees('Player2/Head/HeadBack/ImageTing');

  await page.evaluate(() => dispatchEvent(new Event('cut')));
  await player.reads('重新连接游戏成功');
  // The meld and the mark of the song were made before the cut, so the server has to bring both
  // back.
  await player.sees('ComboMah2_0_2');
  await player.sees('Player2/Head/HeadBack/ImageTing');
  await player.tap('ButtonHu');
  await player.sees('Player2/ImageHu');
  // Of 13 tiles two went into the pung and one was played, which leaves 10.
  await expect.poll(() => tilesHeld(player)).toBe(10);
  await player.shot('mahjong-won');

  while (await takeTurn(player));
  await player.shot('mahjong-result');
  // Opened twice, to see that the account can be closed and shown again with the same contents.
  for (let opened = 0; opened < 2; opened++) {
    await player.tap('ButtonWinLose');
    await player.reads('唱歌', 'TextZiJia');
    const gain = Number(await page.evaluate(() => probe.texts('TextWinLose')[0]));
    expect(gain).toBeGreaterThan(0);
    // A gain of 600 must make 80600.
    await player.reads(`${80_000 + gain}`, 'Player2');
    await player.tap('Detail/Close');
  }

  await player.tap('ButtonReady');
  await player.sees('HandMah2_0');
  // The last hand's pung must not lie on the table in the new one.
  expect(await player.isShown('ComboMah2_0_0')).toBe(false);
});
