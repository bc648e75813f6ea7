/** What the two-player table makes of each scene message. */
import { backs } from '../landlord/PlayTurn.ts';
import { onExactly, restoreBidding, restorePlay, type Scenes } from '../landlord/restore.ts';
import type { ERDDZScene } from './ERDDZScene.ts';
import * as M from './logic/GameMessage110.ts';

export const scenesOf = (table: ERDDZScene): Scenes => ({
  free: onExactly(M.CMD_S_StatusFree, ({ lReserved }) => (table.client.m_nBasePoint = lReserved)),
  bidding: onExactly(M.CMD_S_StatusScore, ({ wCurrentUser, wGameStatus, bCardData, bCardCount }) => {
    // The index in bCardCount is the chair. The own chair goes through restoreBidding, the other
    // one straight to the card manager.
    for (const [chair, count] of bCardCount.entries()) {
      // A watcher gets backs, as many as the count says, whatever faces the message carries.
      const cards = table.isWatching ? backs(count) : bCardData[chair];
      if (table.isOwnChair(chair)) restoreBidding(table, wGameStatus, cards, count);
      else table.cardMgr.setOtherHandCards(cards, count, true);
    }
    for (const [chair, count] of bCardCount.entries()) table.seatOf(chair)?.showCardsLeft(count);
    restoreStakes(table);
    // Buttons are offered last, when hands, counts and stakes are back in place.
    table.bidding.offer(wCurrentUser, wGameStatus);
  }),
  playing: onExactly(M.CMD_S_StatusPlay, (scene) => {
    restorePlay(table, scene);
    restoreStakes(table);
    // Uses the counts of the same scene from which restorePlay has just rebuilt the table.
    table.tricks.showOther(scene.bCardCount);
    table.hands.showBonus(scene.bBackCard);
  }),
});

/** No scene tells them. They are as the table knows them from before a gap. */
function restoreStakes({ client, stakes }: ERDDZScene) {
  // A multiple of 0 counts as unknown, and then nothing is shown.
  if (client.m_nGameMul) stakes.showFigures();
}
