/*
 * Brings up the watcher list in two states: with nobody in it, and after play has gone on until
 * someone watches.
 */
import { sitDown } from '../../../test/fixtures/landlordTable.ts';
import type { Looks } from '../../../test/looks.ts';
import { tap } from '../../../test/stage.ts';

export default {
  nobody: async () => {
    await sitDown();
    tap('LookBtn');
  },
  list: async () => {
    const sitting = await sitDown();
    await sitting.playUntilWatched();
    tap('LookBtn');
  },
} satisfies Looks;
