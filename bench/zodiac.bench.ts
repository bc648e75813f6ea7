/** The zodiac table on auto-hit, beside two bots who tap as fast. */
import type { Browser } from 'playwright-core';
import { MALLET_COUNT } from '../src/zodiac/logic/GameMessage315.ts';
import { type Player, waitFor } from '../test/browser/player.ts';
import { startAutoHit, whack } from '../test/browser/zodiacPlay.ts';
import { inBrowser } from './browser.ts';
import { gaugeFrames, takeFrames } from './gauge.ts';
import { countGraphics, pace, roundTrip, roundTrips, scriptTime, sitDown } from './tables.ts';

const PLAN = { kind: 315, scene: 'GameScene315', restored: 'HeadNode_1' };
const [WARM_MS, PLAY_MS] = [5000, 20_000];

/** The sound player keeps what it has decoded, and a neighbour's first kill could come at any visit. */
async function hearAllSounds(player: Player) {
  for (let i = 0; i < MALLET_COUNT; i++) {
    await whack(player, 'dear');
    await player.tap('Button_right');
  }
  await waitFor('a kill', () =>
    whack(player, 'cheap').then(() => player.page.evaluate(() => probe.isShown('BfontScore1'))),
  );
}

async function figures(browser: Browser, address: string) {
  const player = await sitDown(browser, address, 'player1', gaugeFrames, PLAN);
  const { page } = player;
  await startAutoHit(player);
  await page.waitForTimeout(WARM_MS);
  await takeFrames(page);
  await page.waitForTimeout(PLAY_MS);
  const frames = await takeFrames(page);
  await page.close();
  const visitor = await sitDown(browser, address, 'player2', countGraphics, PLAN);
  const devtools = await visitor.page.context().newCDPSession(visitor.page);
  await hearAllSounds(visitor);
  const kept = await roundTrips(visitor, devtools, () => roundTrip(visitor, PLAN));
  return [pace('from frame to frame on auto-hit', frames), ...scriptTime('on auto-hit', frames), ...kept];
}

export function measure() {
  Object.assign(process.env, { LOCAL_SEED: '3', LOCAL_SPEED: '1' });
  return inBrowser('index.html', figures, 'test');
}
