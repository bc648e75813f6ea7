/** Plays at the mahjong table by clicks on its buttons and tiles. */
import type { Player } from './player.ts';

/** The light of the player's own turn, and the place of the drawn tile. */
const [OWN_TURN, DRAWN] = ['ClockNode/ImageDown', 'HandMah2_13'];

export const tilesHeld = ({ page }: Player) =>
  page.evaluate(() => Array.from({ length: 14 }, (_, k) => probe.isShown(`HandMah2_${k}`)).filter(Boolean).length);

/** Takes a win, passes all else and discards what is drawn. Gives nothing once the result has come. */
export async function takeTurn(player: Player, result = 'WinLoseNode') {
  const buttons = ['ButtonCancelTuoGuan', 'ButtonHu', 'ButtonQuXiao', 'ButtonCancel'];
  const seen = await player.seesAny(result, ...buttons, 'ClockNode');
  if (seen === result) return undefined;
  const target = buttons.includes(seen) ? seen : (await player.isShown(OWN_TURN)) && DRAWN;
  if (target) await player.tapIfThere(target);
  await player.page.waitForTimeout(150);
  return seen;
}
