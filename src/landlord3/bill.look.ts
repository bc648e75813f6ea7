/*
 * Shows a friend room's bill with scores chosen here, for three players and for two: each look
 * sits down, deals, then adds the bill straight to the table's node.
 */
import { table } from '../../test/fixtures/landlordPlayer.ts';
import { FRIEND_ROOM, sitDown } from '../../test/fixtures/landlordTable.ts';
import type { Looks } from '../../test/looks.ts';
import { pass } from '../../test/stage.ts';
import { SUB_GR_USER_REQ_NEW_TABLE } from '../base/messages/game/CMD_Game.ts';
import { EndLayer } from '../landlord/EndLayer.ts';
import { billPrefab } from '../landlord/prefabs/bill.ts';

async function billed(nWinLoseScore: number[]) {
  const sitting = await sitDown(FRIEND_ROOM, { nickname: '一个很长很长的名字' }, SUB_GR_USER_REQ_NEW_TABLE);
  await sitting.deal();
  // The prefab is built for as many players as there are scores.
  const bill = table().node.add(billPrefab(table(), nWinLoseScore.length)).need(EndLayer);
  bill.ShowRoundEnd({ nWinLoseScore, nTime: 1_741_312_024 });
  pass(0.4);
  return bill;
}

export default {
  three: () => billed([-12, 36, -24]),
  twoAsPicture: async () => (await billed([12_800, -12_800])).pose(true),
} satisfies Looks;
