/** A card table in Chromium: its frame rate, what idle frames allocate, and what fifty visits leave behind. */
import type { Player } from '../test/browser/player.ts';
import { asPlayer, coarse, desktop } from './browser.ts';
import { framesOf, gaugeFrames, pace, processorFrames, scriptTime } from './gauge.ts';
import { countGraphics, idleFrame, keptByVisits } from './memory.ts';
import type { Place } from './places.ts';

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

/** Runs in the page. Most frames of a hand are the same as the last, and are not drawn; a page shown anew always is. */
async function drawEveryFrame() {
  for (let i = 0; i < 180; i++) {
    document.dispatchEvent(new Event('visibilitychange'));
    await new Promise(requestAnimationFrame);
  }
}

export const measureTable = (plan: TablePlan) =>
  asPlayer({ screen: desktop, prepare: gaugeFrames, switches }, async (player) => {
    const { page } = player;
    async function playHands() {
      for (const start = performance.now(); ; await player.tap(plan.again)) {
        while (await plan.takeTurn(player));
        await player.spot(plan.again);
        if (performance.now() - start > PLAY_MS) return;
      }
    }
    await plan.place.enter(player);
    await player.tap(plan.ready);
    await player.sees(plan.fullHand);
    const drawn = await framesOf(page, () => page.evaluate(drawEveryFrame), 0);
    const hand = await processorFrames(page, playHands);
    const result = await framesOf(page, () => page.waitForTimeout(RESULT_MS), 0);
    return [
      pace('with a full hand, all drawn', drawn),
      pace('over a hand', hand),
      pace('at the result', result),
      ...scriptTime('over a hand', hand),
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
