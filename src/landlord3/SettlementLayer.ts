/** The result of a three-player hand. */
import { isWorthSharing } from '../landlord/logic/result.ts';
import { ResultPanel } from '../landlord/ResultPanel.ts';
import { isFriendRoom } from '../Public/table/index.ts';
import type { DDZScene } from './DDZScene.ts';
import type { DetailGameMul } from './logic/GameMessage106.ts';
import { breakdownLines } from './logic/result.ts';

export class SettlementLayer extends ResultPanel {
  static override id = 'SettlementLayer';

  /**
   * The breakdown depends on who is looking: if the banker sits on the player's own chair, the
   * bids read as added amounts, otherwise as factors. In a friend room the second argument is true
   * whatever the hand was.
   */
  ShowLayer(detail: DetailGameMul, scene: DDZScene) {
    const { client } = scene;
    const lines = breakdownLines(detail, scene.isOwnChair(client.m_nBanker), client.m_bIsMenZhua);
    this.show(lines, isFriendRoom() || isWorthSharing(client), scene);
  }
}
