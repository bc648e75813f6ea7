/** The charm room in Chromium: a busy moment, a thousand echoes and comments, and fifty visits. */
import { sum } from '../localserver/sum.ts';
import { asPlayer, coarse, WITH_HANDLES } from './browser.ts';
import type {} from './client/page.ts';
import { framesOf, gaugeFrames, scriptOf, wholeFrame } from './gauge.ts';
import { countGraphics, dataHeld, devtoolsOf, keptByVisits } from './memory.ts';
import { places } from './places.ts';

const STEP_MS = 1000 / 30;
/** Of each. A round lasts as long as a banner needs for its way: 16 s. */
const ROUND = 100;
/**
 * Only this page sets `charmBench`; the plain client lacks it.
 */
const setting = { page: WITH_HANDLES, account: 'monthly', switches: { LOCAL_BOTS: '0' } };

export const measure = () =>
  asPlayer({ ...setting, screen: { viewport: { width: 960, height: 640 } }, prepare: gaugeFrames }, async (player) => {
    const { page } = player;
    // The count goes in as an argument because Playwright runs the callback inside the page, where
    // this closure does not exist.
    const stir = (banners: number) => () => page.evaluate((banners) => charmBench.stir(20, banners), banners);
    // `stir` throws unless the room is already on the screen.
    await places.charm.enter(player);
    // The first round fetches pictures and sounds.
    await framesOf(page, stir(10), 5000);
    // No new comments are added here: the ten banners of the first round are still on their way,
    // well within their 16 s.
    const frames = await framesOf(page, stir(0), 2800);
    const steps = (frames[frames.length - 1][0] - frames[0][0]) / STEP_MS;
    // Dividing by the smaller count keeps slow drawing from flattering the figure. Over 2800 ms
    // there are 84 steps: 168 frames are divided by 84, but 40 slow frames by 40.
    const script = sum(scriptOf(frames)) / Math.min(steps, frames.length);
    return [
      { name: 'script time a step with 20 flights and 10 banners', value: script, unit: 'ms', limit: 3 },
      await wholeFrame('with them', page, () => stir(0)().then(() => page.waitForTimeout(2800))),
    ];
  });

const inHall = { ...setting, screen: coarse, prepare: countGraphics };

const grownByEchoes = () =>
  asPlayer(inHall, async (player) => {
    const { page } = player;
    const devtools = await devtoolsOf(page);
    async function heldAfter(rounds: number) {
      for (let i = 0; i < rounds; i++) {
        await page.evaluate((count) => charmBench.stir(count, count), ROUND);
        // The next round waits until the pool holds exactly ROUND banners again. A timeout of 0
        // lifts Playwright's own limit, which many rounds of 16 s would strain.
        await page.waitForFunction((count) => charmBench.pooled() === count, ROUND, { timeout: 0 });
      }
      return dataHeld(devtools);
    }
    await places.charm.enter(player);
    // PixiJS fills its own caches first.
    const before = await heldAfter(3);
    // Ten rounds of 100 make the thousand, so ROUND has to divide 1000. The last division turns
    // bytes into kB: 40,000 bytes more give 40.
    const grown = ((await heldAfter(1000 / ROUND)) - before) / 1000;
    return { name: 'memory grown by a thousand echoes and comments', value: grown, unit: 'kB', limit: 100 };
  });

const kept = () =>
  asPlayer(inHall, async (player) => {
    await places.charm.enter(player);
    return keptByVisits(player, places.charm);
  });

/**
 * Each runs in a browser of its own, so neither adds to the other's memory.
 */
export const count = async () => (await Promise.all([grownByEchoes(), kept()])).flat();
