/**
 * Gaps in the network and a hidden page at the landlord table, in Chromium. `GAP=20` makes each gap so many seconds,
 * and plays the hand out for one more at its result.
 */
import { setTimeout } from 'node:timers/promises';
import { expect, test, vi } from 'vitest';
import { lingerIn } from './enterRoom.ts';
import { fragileNetwork, raise } from './fragileSockets.ts';
import { openPage, type Player, restartServer } from './harness.ts';
import { BIDS, cardsHeld, takeTurn } from './landlordHand.ts';
import { logOn } from './logOn.ts';
import { waitFor } from './player.ts';

// A long gap is tried at the players' speed, where the hand outlasts it.
vi.hoisted(() => Object.assign(process.env, { LOCAL_SEED: '3', LOCAL_SPEED: process.env.GAP ? '1' : '2' }));

const GAP_SECONDS = Number(process.env.GAP ?? 1);
const OWN_TURN = ['btnNode/out', 'NoOutCard'];
const MOVES = ['ReadyBtn', 'ChangeTableBtn', 'BtnKanPai', 'btnNode/out', 'CancelTuo', 'Clock'];

const shownOf = ({ page }: Player, paths: string[]) =>
  page.evaluate((paths) => paths.filter((path) => probe.isShown(path)), paths);
const ownClock = async ({ page }: Player) => Number(await page.evaluate(() => probe.texts('Player_1/Clock')[0]));

async function sitDown(account: string) {
  const visit = await openPage({ prepare: (page) => page.addInitScript(fragileNetwork) });
  const player = await lingerIn(await logOn(visit, account));
  await player.sees('FreeButtons/ReadyBtn');
  return player;
}

async function outliveGap(player: Player, name: string) {
  await raise(player, 'cut');
  await player.reads('与服务器断开连接', 'TipNode');
  expect(await shownOf(player, MOVES)).toEqual([]);
  await player.shot(`gap-${name}`);
  await setTimeout(GAP_SECONDS * 1000);
  await raise(player, 'mend');
  await waitFor('the box to close', async () => !(await shownOf(player, ['TipNode'])).length);
  await player.reaches('GameScene106');
}

/** The page is hidden, and its wall clock jumps, as if it had slept. So it returns a moment after it shows. */
const stayAway = ({ page }: Player, seconds: number) =>
  page.evaluate((seconds) => {
    const hide = (value: boolean) => {
      Object.defineProperty(document, 'hidden', { value, configurable: true });
      document.dispatchEvent(new Event('visibilitychange'));
    };
    const before = Date.now;
    hide(true);
    Date.now = () => before() + seconds * 1000;
    hide(false);
    return new Promise((done) => globalThis.setTimeout(done, 400));
  }, seconds);

test("a gap at the free table, in the bidding or on the player's own turn ends without a tap", async () => {
  const player = await sitDown('player3');
  await outliveGap(player, 'free');
  await player.tap('FreeButtons/ReadyBtn');

  // Which bids are offered depends on the deal, and so on how many tables the gap has made.
  await player.seesAny(...BIDS, ...OWN_TURN);
  await outliveGap(player, 'bidding');
  await waitFor('the hand', async () => (await cardsHeld(player)) > 0);
  while (!OWN_TURN.includes(await player.seesAny(...OWN_TURN, 'CancelTuo', ...BIDS))) await takeTurn(player);

  const held = await cardsHeld(player);
  await outliveGap(player, 'turn');
  // On a stalled machine the turn may have run out, and the server plays on.
  if ((await player.seesAny('CancelTuo', ...OWN_TURN)) !== 'CancelTuo') expect(await cardsHeld(player)).toBe(held);

  if (!process.env.GAP) return;
  while (await takeTurn(player));
  await player.spot('Buttons/ReadyBtn');
  await outliveGap(player, 'result');
  await player.spot('FreeButtons/ReadyBtn');
});

test('the clock loses an absence, and with the server gone the back arrow leads to the lobby', async () => {
  const player = await sitDown('player1');
  await player.sees('Player_1/Clock');
  const before = await ownClock(player);
  await stayAway(player, 8);
  await player.page.evaluate(() => new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(done))));
  expect(await ownClock(player)).toBeLessThanOrEqual(before - 8);

  await player.tap('FreeButtons/ReadyBtn');
  await player.sees('selfHand/card0');
  await restartServer(async () => {
    await player.reads('与服务器断开连接', 'TipNode');
    await player.shot('gap-way-out');
    await player.tap('TipNode/WayOut');
    await player.reaches('LobbyScene');
  });
});

test('graphics that do not come back in plain sight have the page start again, which leads back to the hand', async () => {
  const player = await sitDown('player2');
  await player.tap('FreeButtons/ReadyBtn');
  await player.sees('selfHand/card0');
  const { page } = player;
  await page.clock.install();
  await player.hide(true);
  await page.evaluate(() => {
    const graphics = document.querySelector('canvas')?.getContext('webgl2');
    graphics?.getExtension('WEBGL_lose_context')?.loseContext();
  });
  await page.clock.fastForward(10_000);
  await player.hide(false);
  await player.reaches('GameScene106');
  await page.clock.fastForward(5000);
  await player.reaches('LobbyScene');
  await player.reads('您正在', 'TipNode');
  await player.shot('gap-graphics');
});
