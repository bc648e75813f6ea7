/** Plays at the staring table by clicks on its buttons. */
import type { Player } from './player.ts';

const RESULT = 'EndPanel';

/** Plays the next hint, if it is the player's turn. Gives nothing once the result has come. */
export async function takeTurn(player: Player) {
  if ((await player.seesAny(RESULT, 'ClockNode')) === RESULT) return undefined;
  const isOwn = await player.isShown('btnNode/hint');
  for (const path of isOwn ? ['btnNode/hint', 'btnNode/out'] : ['Image_trust']) {
    await player.tapIfThere(path);
    await player.page.waitForTimeout(100);
  }
  return true;
}
