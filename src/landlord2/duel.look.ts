/** The two-player table in each of its states, reached by playing against the local server's bot. */
import { cards } from '../../test/fixtures/cards.ts';
import { BOT_ROBS, duel, sitDown } from '../../test/fixtures/duelTable.ts';
import { choices, tapCards } from '../../test/fixtures/landlordPlayer.ts';
import { FRIEND_ROOM } from '../../test/fixtures/landlordTable.ts';
import type { Looks } from '../../test/looks.ts';
import { isShown, tap } from '../../test/stage.ts';
import { JavaDLCallBack } from '../base/global/device.ts';
import { SUB_GR_USER_REQ_LOOK_USER, SUB_GR_USER_REQ_NEW_TABLE } from '../base/messages/game/CMD_Game.ts';
import * as M from './logic/GameMessage110.ts';

/**
 * Passes its arguments on to sitDown, so a look can win in a friend room as well as at the default
 * table. It plays as the farmer until the result panel shows and leaves that panel open for the
 * caller.
 */
async function won(...visit: Parameters<typeof sitDown>) {
  const sitting = await (await sitDown(...visit)).becomeFarmer();
  await sitting.playUntil(() => isShown('SettlementLayer'));
  await sitting.wait(1.6);
  return sitting;
}

/**
 * Each look starts a sitting of its own and returns once the table has reached the wanted state.
 */
export default {
  friends: async () => {
    JavaDLCallBack('0.7');
    await sitDown(FRIEND_ROOM, {}, SUB_GR_USER_REQ_NEW_TABLE);
    // Undoes the value set above, which would otherwise still hold for the looks that follow.
    JavaDLCallBack('0');
  },
  calling: async () => (await (await sitDown()).deal(BOT_ROBS)).wait(1),
  robbing: async () => {
    const sitting = await (await (await sitDown()).deal(BOT_ROBS)).bid('BtnJiao');
    await sitting.until(choices);
    await sitting.wait(1);
  },
  landlord: async () => {
    const sitting = await (await sitDown()).becomeLandlord();
    tapCards(cards('55'));
    await sitting.wait(1);
  },
  waiting: async () => {
    const sitting = await (await sitDown()).becomeLandlord();
    tapCards(cards('55'));
    // The landlord look stops with the same cards tapped; here they are played, so the turn passes
    // on.
    await sitting.press('out');
    await sitting.hear(M.SUB_S_SOUNDCHAT, new M.CMD_S_SoundChat({ Chair: 1, bSoundChatID: 1 }));
    await sitting.wait(0.6);
  },
  vote: async () => (await (await sitDown()).becomeLandlord()).putToVote(),
  farmer: async () => (await (await sitDown(1, { memberOrder: 12, memberUntil: 2 ** 32 })).becomeFarmer()).wait(1),
  won: () => won(),
  remains: async () => {
    await won();
    tap('ImageBack/CloseBtn');
  },
  seriesOver: async () => {
    const sitting = await won(FRIEND_ROOM, {}, SUB_GR_USER_REQ_NEW_TABLE);
    // OnSubGameEnd2 counts a series as dissolved only for a reason above GER_NORMAL other than
    // GER_USER_LEFT, and none is given here.
    await sitting.hear(M.SUB_S_GAMEEND2, new M.CMD_S_GameEnd2({ nWinLoseScore: [4, -4] }));
  },
  bill: async () => {
    const sitting = await (await sitDown(FRIEND_ROOM, {}, SUB_GR_USER_REQ_NEW_TABLE)).becomeLandlord();
    // Dissolves the room in the middle of a hand, the case in which the bill opens by itself.
    duel().vote.on_btn_diss_ok();
    await sitting.wait(5);
  },
  watcher: async () => {
    const sitting = await (await sitDown()).becomeFarmer();
    await sitting.enter(1, { nickname: '看客' }, SUB_GR_USER_REQ_LOOK_USER, duel().headNode[0].m_nUserID);
    await sitting.wait(1);
  },
} satisfies Looks;
