/** What the two-player table makes of each scene message. */
import { backs } from '../landlord/PlayTurn.ts';
import { onExactly, restoreBidding, restorePlay, type Scenes } from '../landlord/restore.ts';
import type { ERDDZScene } from './ERDDZScene.ts';
import { g_GameData } from './logic/GameClientData110.ts';
import * as M from './logic/GameMessage110.ts';

export const scenesOf = (table: ERDDZScene): Scenes => ({
  free: onExactly(M.CMD_S_StatusFree, ({ lReserved }) => (g_GameData.m_nBasePoint = lReserved)),
  bidding: onExactly(M.CMD_S_StatusScore, ({ wCurrentUser, wGameStatus, bCardData, bCardCount }) => {
    for (const [chair, count] of bCardCount.entries()) {
      const cards = table.isWatching ? backs(count) : bCardData[chair];
      if (table.isOwnChair(chair)) restoreBidding(table, wGameStatus, cards, count);
      else if (!table.isWatching) table.cardMgr.setOtherHandCards(cards, count, true);
    }
    table.bidding.offer(wCurrentUser, wGameStatus);
  }),
  playing: onExactly(M.CMD_S_StatusPlay, (scene) => {
    for (const [chair, count] of scene.bCardCount.entries())
      if (!table.isOwnChair(chair)) table.cardMgr.setOtherHandCards(backs(count), count);
    restorePlay(table, scene);
    table.hands.showBonus(scene.bBackCard);
  }),
});
