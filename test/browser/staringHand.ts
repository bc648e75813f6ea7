/** Plays at the staring table by clicks on its buttons. */
import type { Player } from './player.ts';

const RESULT = 'EndPanel';

/** What was seen may be gone by now, and a click on the felt does no harm. */
async function click({ page }: Player, path: string) {
  const spot = await page.evaluate((path) => probe.spot(path), path).catch(() => undefined);
  if (spot) await page.mouse.click(spot.x, spot.y);
  await page.waitForTimeout(100);
}

/** Plays the next hint, if it is the own turn. Gives nothing once the result has come. */
export async function takeTurn(player: Player) {
  if ((await player.seesAny(RESULT, 'ClockNode')) === RESULT) return undefined;
  const isOwn = await player.isShown('btnNode/hint');
  for (const path of isOwn ? ['btnNode/hint', 'btnNode/out'] : ['Image_trust']) await click(player, path);
  return true;
}
