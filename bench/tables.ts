/** A card table in Chromium: what its frames take, what idle frames allocate, and what fifty visits leave behind. */
import type { Player } from '../test/browser/player.ts';
import { asPlayer, coarse, desktop, WITH_HANDLES } from './browser.ts';
import { gaugeFrames, processorFrames, scriptTime, wholeFrame } from './gauge.ts';
import { countGraphics, idleFrame, keptByVisits } from './memory.ts';
import type { Place } from './places.ts';

const FULL_HAND_MS = 3000;
const RESULT_MS = 5000;
/** A short hand is mostly dealing and paying, and how long one lasts is chance: others follow until then. */
const PLAY_MS = 15_000;
const switches = { LOCAL_SPEED: '2' };

/** How a table is played, by the paths of its nodes. */
export interface TablePlan {
  place: Place;
  ready: string;
  /** Shown once the player's own hand is dealt. */
  fullHand: string;
  /** Gives nothing once the hand is over. */
  takeTurn(player: Player): Promise<unknown>;
  /** Can be pressed at the result. */
  again: string;
  /** All shown once the whole company waits for the player. */
  waiting: string[];
}

export const measureTable = (plan: TablePlan) =>
  asPlayer({ page: WITH_HANDLES, screen: desktop, prepare: gaugeFrames, switches }, async (player) => {
    const { page } = player;
    async function playHands(milliseconds = PLAY_MS) {
      for (const start = performance.now(); ; await player.tap(plan.again)) {
        while (await plan.takeTurn(player));
        await player.spot(plan.again);
        if (performance.now() - start > milliseconds) return;
      }
    }
    await plan.place.enter(player);
    await player.tap(plan.ready);
    await player.sees(plan.fullHand);
    const fullHand = await wholeFrame('with a full hand', page, () => page.waitForTimeout(FULL_HAND_MS));
    const hands = await processorFrames(page, playHands);
    return [
      fullHand,
      await wholeFrame('at the result', page, () => page.waitForTimeout(RESULT_MS)),
      await wholeFrame('over another hand', page, () => player.tap(plan.again).then(() => playHands(0))),
      ...scriptTime('over a hand', hands),
    ];
  });

export const countTable = ({ place, waiting }: TablePlan) =>
  asPlayer({ screen: coarse, prepare: countGraphics, account: 'player2', switches }, async (player) => {
    const cold = await idleFrame('allocated in an idle frame', player, place, waiting);
    await place.enter(player);
    const kept = await keptByVisits(player, place);
    await place.leave(player);
    return [cold, await idleFrame('the same, once the code is optimised', player, place, waiting), ...kept];
  });
