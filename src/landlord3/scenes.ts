/** What the three-player table makes of each scene message. */
import { onExactly, restoreBidding, restorePlay, type Scenes } from '../landlord/restore.ts';
import type { DDZScene } from './DDZScene.ts';
import * as M from './logic/GameMessage106.ts';

/**
 * The handlers close over the table and keep no state of their own. Everything they learn goes
 * into table.client and the parts of the table.
 */
export const scenesOf = (table: DDZScene): Scenes => ({
  free: onExactly(M.CMD_S_StatusFree, ({ lBaseScore }) => {
    table.client.m_nBasePoint = lBaseScore;
    table.status.showBase(lBaseScore);
  }),
  bidding: onExactly(M.CMD_S_StatusScore, (scene) => {
    restoreStakes(table, scene);
    restoreBidding(table, scene.wGameStatus, scene.bCardData, scene.bCardCount);
    // Below SUB_S_ZHUALAND nobody is crowned. The crown comes before the bidding resumes, and it
    // resumes only if the player may act.
    if (scene.wGameStatus >= M.SUB_S_ZHUALAND) table.bidding.crown(scene.wLandUser);
    if (table.mayAct(scene.wCurrentUser)) table.bidding.resume(scene);
  }),
  playing: onExactly(M.CMD_S_StatusPlay, (scene) => {
    restoreStakes(table, scene);
    restorePlay(table, scene);
  }),
});

/**
 * Bidding and play both begin with this. The wire number becomes a boolean, and each multiple
 * belongs to the chair of its index.
 */
function restoreStakes(table: DDZScene, { bIsMenZhua, dwGameMultiple }: M.CMD_S_StatusScore | M.CMD_S_StatusPlay) {
  table.client.m_bIsMenZhua = !!bIsMenZhua;
  for (const [chair, multiple] of dwGameMultiple.entries()) table.hands.setMultiple(chair, multiple);
}
