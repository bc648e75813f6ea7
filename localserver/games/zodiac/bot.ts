/** A played hitter: keeps at one animal for a while, and now and then takes another mallet. */
import { MALLET_COUNT, MalletEnum } from '../../../src/zodiac/logic/GameMessage315.ts';
import type { Hitter } from './hitter.ts';
import { pick } from './luck.ts';
import type { Dweller } from './meadow.ts';

/** People get the first go at an animal. */
const HEAD_START_SECONDS = 1;

/** Plays until the result is called. */
export function playBot(hitter: Hitter) {
  const { player, table, meadow } = hitter;
  const whim = table.world.chanceOf('zodiac');
  const pause = () => 1 / (2 + 2 * whim());
  let mallet: number = MalletEnum.MalletOne;
  let prey: Dweller | undefined;
  let cancel = table.after(pause(), act);

  function act() {
    if (!hitter.affords(MalletEnum.MalletOne)) return player.sendAway('金币不足');
    cancel = table.after(pause(), act);
    if (whim() < 0.03) mallet = MalletEnum.MalletOne + Math.floor(whim() ** 2 * MALLET_COUNT);
    while (!hitter.affords(mallet)) mallet -= 1;
    const standing = meadow.holes.filter(({ standsFrom }) => table.now() >= standsFrom + HEAD_START_SECONDS);
    if (!prey || !standing.includes(prey) || whim() < 0.1) {
      // Of two it takes the dearer, which dies slowly and leaves the board full.
      const [one, other] = [pick(standing, whim), pick(standing, whim)];
      prey = one?.animal > other?.animal ? one : other;
    }
    if (prey) hitter.tap(prey.animal, meadow.holes.indexOf(prey), mallet);
  }

  return () => cancel();
}
