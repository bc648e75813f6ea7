/** The mahjong table in company: results, bills, missions, bubbles, cloths and the shared picture. */
import { LONGEST_FANS, openSeries, settleHand } from '../../test/fixtures/mahjongSeries.ts';
import { sitDown, table } from '../../test/fixtures/mahjongTable.ts';
import type { Looks } from '../../test/looks.ts';
import { pass } from '../../test/stage.ts';
import { setSelfUseingDress } from '../base/global/ownUser.ts';
import { ROOMMODE_MATCH } from '../base/messages/def/GlobalDef.ts';
import { CMD_GF_DiamondFee } from '../base/messages/frame/GlobalFrame.ts';
import { g_the_game_room } from '../base/room/class_game_room.ts';
import { CHAT_BUBBLE_MONTH } from '../base/vocabulary/index.ts';
import { ChatNode } from '../Public/chat/ChatNode.ts';
import { CLOTHS, wearCloth } from './cloth.ts';
import { maskOf } from './common/fanMask.ts';
import * as M from './common/GameMessage.ts';
import { MT_SUO } from './MJDef.ts';

/**
 * The seats as the player sees them; `sitting.chair` turns one into a chair number.
 */
const VIEWS = [0, 1, 2, 3];

/**
 * Stops three seconds after the deal, so that the pictures built on it start from the same moment.
 */
async function inSeries(rule = {}) {
  const sitting = await openSeries(rule);
  await sitting.deal();
  await sitting.wait(3);
  return sitting;
}

/**
 * The amounts in these bills add up to zero, as one player's gain is the others' loss.
 */
async function billed(nWinLose: number[], rule = {}, mode?: number) {
  const sitting = await inSeries(rule);
  // The mode has to be in place before the end message that brings up the bill. Without one the
  // room keeps its own.
  if (mode) g_the_game_room._the_room_data._int_room_mode = mode;
  await sitting.hear(M.SUB_S_GAMEEND3, new M.CMD_S_GameEnd3({ nWinLose, nTime: 1_741_312_024 }));
  pass(0.4);
}

/**
 * Gives all four views the same pile, so that their layouts can be compared.
 */
async function midHand() {
  const sitting = await (await sitDown()).deal();
  await sitting.wait(7);
  for (const view of VIEWS) await sitting.pile(view, '1289c 1379b 159d');
  return sitting;
}

/**
 * The dress must be set before the call, since wearCloth is handed the sprite and no id.
 */
const clothed = (id: string) => async () => {
  await midHand();
  setSelfUseingDress(id);
  await wearCloth(table().bg_sprite_298);
};

export default {
  series: inSeries,
  // The hand is settled before its message goes out, and the fee is shown on the end layer after
  // that.
  hand: async () => {
    const sitting = await inSeries();
    sitting.overhear();
    await sitting.hear(M.ASS_RESP_HULOG2, new M.CMD_S_RespHuLog2(await settleHand(sitting, LONGEST_FANS)));
    table().m_pEndLayer.ShowDiamondFee(new CMD_GF_DiamondFee({ diamond: 2, orig: 4 }));
    pass(0.4);
  },
  bill: () => billed([128, -36, 0, -92]),
  // The two zeros are the seats that have no part in this result.
  billOfTwo: async () => {
    await billed([-1_280_000, 0, 1_280_000, 0], { style: 3 });
    table().m_pEndLayer.pose(true);
  },
  matchBill: () => billed([12, -4, -8, 0], { style: 2 }, ROOMMODE_MATCH),
  missions: async () => {
    const sitting = await (await sitDown()).deal();
    const gifts = { nFanTypeGift: 5, nFanCountGift: 16, nMahTypeGift: 3 };
    const missions = { ...gifts, dwFanType: maskOf('HT_HU_LONGQIDUI'), nFanCount: 64, nMahType: MT_SUO };
    await sitting.hear(M.ASS_MISSION_INFO, new M.CMD_S_MissionInfo(missions));
    pass(2);
  },
  // Each seat sends the phrase of its own index, so four different bubbles show at once.
  bubbles: async () => {
    const sitting = await midHand();
    for (const view of VIEWS)
      await sitting.hear(
        M.SUB_C_PLAY_CHAT,
        new M.struct_play_chat({ _int_chair_id: sitting.chair(view), _int_index: view }),
      );
    pass(0.4);
  },
  longLines: async () => {
    await midHand();
    // The four views pair both values of the first argument with both bubble styles: views 0 and 1
    // pass false, 2 and 3 true, and the style alternates.
    for (const [view, seat] of table().node.getComponentsBelow(ChatNode).entries())
      seat.SetChat(view > 1, '今天手气真不错，'.repeat(9), CHAT_BUBBLE_MONTH + (view % 2));
    pass(0.4);
  },
  share: async () => {
    await inSeries({ style: 3 });
    table().m_pWXShareLayer.showLayer();
  },
  ...Object.fromEntries(Object.keys(CLOTHS).map((id) => [`cloth${id}`, clothed(id)])),
} satisfies Looks;
