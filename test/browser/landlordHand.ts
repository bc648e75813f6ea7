/** Plays at either landlord table by clicks on its buttons and cards. */
import { type Player, waitFor } from './player.ts';

export const BIDS = ['BtnKanPai', 'BtnZhuaLand', 'BtnBiZhua', 'BtnDao', 'BtnBiDao', 'BtnBuLa', 'BtnJiao', 'BtnQiang'];
const RESULT = 'SettlementLayer';

export const cardsHeld = ({ page }: Player) =>
  page.evaluate(() => Array.from({ length: 20 }, (_, k) => probe.isShown(`selfHand/card${k}`)).filter(Boolean).length);

/** Another player's cards lie on the table, which is so unless the player leads. */
const isFollowing = async (player: Player) =>
  (await player.isShown('outCard0/card0')) || (await player.isShown('outCard2/card0'));

/** Leads the lowest card, the only one that lies wholly in view; follows with the first hint. */
async function playCards(player: Player) {
  const leads = !(await isFollowing(player));
  await player.tap(leads ? `selfHand/card${(await cardsHeld(player)) - 1}` : 'btnNode/hint');
  await player.tap('btnNode/out');
}

/** Waits for the player's turn and takes it. Gives what was pressed, or nothing once the result has come. */
export async function takeTurn(player: Player) {
  // On a stalled machine the server may have taken over.
  const seen = await player.seesAny(RESULT, 'CancelTuo', 'NoOutCard', 'btnNode/out', ...BIDS);
  if (seen === RESULT) return undefined;
  if (seen === 'btnNode/out') {
    const held = await cardsHeld(player);
    await playCards(player);
    await waitFor('the play', async () => !(await player.isShown(seen)) || (await cardsHeld(player)) < held);
    return seen;
  }
  // The table may pass by itself meanwhile.
  await player.tapIfThere(seen === 'NoOutCard' ? 'btnNode/pass' : seen);
  // Fast bots may bring the same choice back unseen. Then it is taken again.
  await player.page.evaluate((path) => probe.soon(() => !probe.isShown(path)), seen);
  return seen;
}
