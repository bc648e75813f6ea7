/** The result of a two-player hand. */
import type { LandlordScene } from '../landlord/LandlordScene.ts';
import { isWorthSharing, linesOf } from '../landlord/logic/result.ts';
import { ResultPanel } from '../landlord/ResultPanel.ts';
import { isFriendRoom } from '../Public/table/index.ts';
import type { DetailGameMul } from './logic/GameMessage110.ts';

/**
 * Turns the breakdown of the multiple into result lines and hands them to the inherited panel.
 */
export class SettlementLayer extends ResultPanel {
  static override id = 'SettlementLayer';

  ShowLayer({ qiangBank, backCard, bomb, spring }: DetailGameMul, scene: LandlordScene) {
    const lines = linesOf([
      ['叫/抢地主', '+', qiangBank, 1],
      ['底牌', 'x', backCard, 1],
      ['炸弹', 'x', bomb, 2],
      ['春天', 'x', spring, 2],
    ]);
    // The second argument is false in a friend room, where isWorthSharing is not even asked;
    // elsewhere that check on the client data decides.
    this.show(lines, !isFriendRoom() && isWorthSharing(scene.client), scene);
  }
}
