/** The zodiac table on auto-hit, beside two bots who tap as fast. */
import { MALLET_COUNT } from '../src/zodiac/logic/GameMessage315.ts';
import { type Player, waitFor } from '../test/browser/player.ts';
import { startAutoHit, whack } from '../test/browser/zodiacPlay.ts';
import { asPlayer, coarse, desktop, WITH_HANDLES } from './browser.ts';
import { gaugeFrames, processorFrames, scriptTime, wholeFrame } from './gauge.ts';
import { countGraphics, keptByVisits } from './memory.ts';
import { places } from './places.ts';

const [WARM_MS, PLAY_MS] = [5000, 20_000];

export const measure = () =>
  asPlayer({ page: WITH_HANDLES, screen: desktop, prepare: gaugeFrames }, async (player) => {
    const { page } = player;
    await places.zodiac.enter(player);
    await startAutoHit(player);
    // Lets the first seconds of auto-hit pass ungauged.
    await page.waitForTimeout(WARM_MS);
    // A function, not a promise, because it is run twice: each of the two gauges gets its own 20
    // seconds of play.
    const play = () => page.waitForTimeout(PLAY_MS);
    return [
      await wholeFrame('on auto-hit', page, play),
      ...scriptTime('on auto-hit', await processorFrames(page, play)),
    ];
  });

/** The sound player keeps what it has decoded, and a neighbour's first kill could come at any visit. */
async function hearAllSounds(player: Player) {
  // Steps through the mallets with the button and strikes once after each step.
  for (let i = 0; i < MALLET_COUNT; i++) {
    await player.tap('Button_right');
    await whack(player, 'dear');
  }
  // Each try whacks first, then looks in the page for the score that tells of a kill.
  await waitFor('a kill', () =>
    whack(player, 'cheap').then(() => player.page.evaluate(() => probe.isShown('BfontScore1'))),
  );
}

export const count = () =>
  asPlayer({ screen: coarse, prepare: countGraphics, account: 'player2' }, async (player) => {
    await places.zodiac.enter(player);
    // Comes before the visits are counted, or sounds decoded during them would pass for memory
    // that the visits leave behind.
    await hearAllSounds(player);
    return keptByVisits(player, places.zodiac);
  });
