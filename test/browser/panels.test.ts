/** The landlord table's panels in Chromium: what is bought there, what is dragged, and what a new visit finds. */
import { expect, test, vi } from 'vitest';
import { lingerIn } from './enterRoom.ts';
import { openPage, type Player } from './harness.ts';
import { takeTurn } from './landlordHand.ts';
import { logOn } from './logOn.ts';
import { waitFor } from './player.ts';

// Set before the imports are evaluated, since Vitest hoists this call.
vi.hoisted(() => Object.assign(process.env, { LOCAL_SEED: '3', LOCAL_SPEED: '3' }));

/** Holds on until the node follows the pointer. */
async function carry(player: Player, path: string, to: { x: number; y: number }) {
  const { mouse } = player.page;
  const from = await player.spot(path);
  await mouse.move(from.x, from.y);
  await mouse.down();
  // Each try moves the pointer a pixel aside and back, so the page gets fresh moves even when the
  // pointer is already at its goal. The button stays down until the node's y is within 2 pixels of
  // the wanted one. The node's x is not compared.
  await waitFor(`${path} to follow`, async () => {
    await mouse.move(to.x + 1, to.y);
    await mouse.move(to.x, to.y);
    return Math.abs((await player.page.evaluate((path) => probe.spot(path), path)).y - to.y) < 2;
  });
  await mouse.up();
}

test('a yearly member takes a blessing, buys the counter, reads the rules, and counts a hand', async () => {
  const player = await lingerIn(await logOn(await openPage()));
  await player.tap('GameBlessLayer/Move');
  await player.reads('已拥有: 2', 'Xianglu');
  await player.tap('Caishen/Take');
  await player.sees('Ceremony');
  await player.shot('panels-ceremony');
  await player.tap('noJPQFlag');
  await player.isTold('6颗钻石', 'btn_ok');
  await player.reads('小时', 'jpqFlag');
  await carry(player, 'jpqFlag', { x: 200, y: 320 });

  await player.tap('ToolbarLayer/Leave');
  await player.reaches('LobbyScene');
  await lingerIn(player);
  // A precision of -1 allows a difference of less than 5, so the counter must stand between 315
  // and 325. It was dragged to 320 before the player left the table, so its place has to outlast
  // the visit.
  expect((await player.spot('jpqFlag')).y).toBeCloseTo(320, -1);
  await player.tap('GameBlessLayer/Move');
  await player.reads('650', 'Panel/Diamonds');
  await player.tap('Bg/Panel/Close');
  await player.tap('ToolbarLayer/Toggle');
  await player.tap('Menu/Entries/robot');
  await player.reads('★ 基本规则', 'GameRuleLayer');
  await player.tap('GameRuleLayer/ImageInfoBack/Header/Return');

  await player.tap('FreeButtons/ReadyBtn');
  // \w matches ASCII letters, digits and the underscore, so blank texts and purely Chinese labels
  // do not count as plays.
  const plays = () => player.page.evaluate(() => probe.texts('cardBg').filter((text) => /\w/.test(text)));
  while ((await takeTurn(player)) !== 'btnNode/out');
  await player.tap('cardLeft/Details');
  // No play may be listed yet when the details open, so the hand goes on until one is. The
  // expectation stops the loop with a failure if the hand ends first.
  while (!(await plays()).length) expect(await takeTurn(player)).toBeDefined();
  await player.shot('panels-counter');
});

test('a player without membership meets the offer, and the day bought there brings the counter', async () => {
  const player = await lingerIn(await logOn(await openPage(), 'player2'));
  await player.tap('noJPQFlag');
  await player.reads('是否花12颗钻石获得：', 'vipTipNode');
  await player.tap('Buttons/Diamond');
  await player.isTold('购买成功');
  await player.reads('小时', 'jpqFlag');
  await player.tap('GameBlessLayer/Move');
  // 88 fits a purse of 100 less the 12 diamonds of the offer.
  await player.reads('88', 'Panel/Diamonds');
});

test('a month member buys the year from the counter, and may then open the play details', async () => {
  const player = await lingerIn(await logOn(await openPage(), 'monthly'));
  await player.tap('noJPQFlag');
  await player.isTold('6颗钻石', 'btn_ok');
  await player.tap('jpqFlag');
  // The first tap on the details meets an offer instead of the list. After the purchase the same
  // tap opens them, which the tap on cardBg/Close proves, as it waits for a button that can be
  // reached.
  await player.tap('cardLeft/Details');
  await player.isTold('1268颗钻石', 'btn_ok');
  await player.isTold('购买成功');
  await player.tap('cardLeft/Details');
  await player.tap('cardBg/Close');
  await player.tap('GameBlessLayer/Move');
  // 726 fits a purse of 2000 less the two purchases of 6 and 1268 diamonds.
  await player.reads('726', 'Panel/Diamonds');
});
