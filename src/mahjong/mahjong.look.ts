/** The mahjong table in each of its states. */
import { type MahjongSitting, makeMembers, sitDown, slotOf, table, tiles } from '../../test/fixtures/mahjongTable.ts';
import type { Looks } from '../../test/looks.ts';
import { pass, tap } from '../../test/stage.ts';
import { US_SIT } from '../base/messages/def/GlobalDef.ts';
import { SUB_GR_USER_REQ_NEW_TABLE } from '../base/messages/game/CMD_Game.ts';
import { maskOf, WireMask } from './common/fanMask.ts';
import * as G from './common/GameData.ts';
import * as M from './common/GameMessage.ts';

const FRIEND_ROOM = 5;
const VIEWS = [0, 1, 2, 3];
/**
 * Nine tiles in each of three suits and three more: 9 + 9 + 9 + 3 = 30.
 */
const THIRTY = '123456789c 123456789b 123456789d 158c';

/**
 * Piles, melds and hands go by view, where 2 is the player's own seat. The sitting is returned so
 * that a look can go on from here. The default hand has 11 tiles and comes to 14 with the meld
 * 222d.
 */
async function midHand(hand = '234c 45666d 77b 6d') {
  const sitting = await sitDown();
  await sitting.pretend();
  for (const [view, pile] of [
    '9c 9b 18d 3b 5c 7d',
    '9d 1c 1b 7c 2d 8b 6c',
    '1b 9c 1d 9b 1c 9d 2b 8c',
    '1b 9d 9c 4b 2c 4d 3d',
  ].entries()) {
    // View 0 hides only 10 tiles because 333c is laid out for it below, and 10 + 3 makes 13.
    await sitting.hidden(view, view ? 13 : 10);
    await sitting.pile(view, pile);
  }
  await sitting.melds(0, '333c');
  // A hand given in full needs no meld: 14 tiles get none, while the 10 of the claims look get
  // 222d and so count as 13.
  if (tiles(hand).length < 13) await sitting.melds(2, '222d');
  await sitting.hand(hand);
  await sitting.hear(M.ASS_BANKER, new M.CMD_S_Banker({ nBanker: sitting.chair(1) }));
  await sitting.clock(2, 9);
  return sitting;
}

/**
 * Throwing 5d leaves 1112345678999c, which waits for all nine ranks of its suit, so the hints
 * reach nine entries. They are keyed by the tile to throw, hence the tap on 5d once they are
 * there.
 */
async function nineWaits() {
  const sitting = await midHand('111c 2345678c 999c 5d');
  await sitting.offer(G.AT_TING | G.AT_MTING, { ready: '5d' });
  await sitting.hints({ '5d': '123456789c' });
  tap(slotOf('5d'));
  return sitting;
}

/**
 * Written by view and put in chair order for the messages. View 3 has an empty mask, for it wins
 * nothing in settled; view 2 has six names and so the fullest line.
 */
const masks = (sitting: MahjongSitting) =>
  sitting
    .byChair([
      maskOf('HT_HU_QINGDUI'),
      maskOf('HT_HU_LONGQIDUI'),
      maskOf('HT_HU_ZIMO', 'HT_HU_QYSSHOUBAYI', 'HT_HU_GSH2', 'HT_HU_HAIDILAO', 'HT_HU_MSG2', 'HT_HU_TIAOWU'),
      maskOf(),
    ])
    .map((mask) => new WireMask(mask));

/**
 * Four of 1c among 14 tiles let ready, kong and win be offered at once. Every tile named in ready
 * needs its own hints: 5d has nine, 9c two, 8c and 7c one each, so the strip can be seen at
 * different lengths.
 */
async function ownTurn() {
  const sitting = await midHand('1111c 2345678c 99c 5d');
  await sitting.offer(G.AT_TING | G.AT_AKONG | G.AT_HU, { kongs: '1c', ready: '5d 9c 8c 7c' });
  await sitting.hints({ '5d': '123456789c', '9c': '12c', '8c': '1c', '7c': '5d' });
  return sitting;
}

/**
 * View 0 wins on a tile of view 3, told as its chair plus one; views 1 and 2 win by their own
 * draw. With the melds from midHand each winner has 14 tiles: 11 and 333c, 14 alone, 11 and 222d.
 * The gains go by view.
 */
async function settled(gains: number[]) {
  const sitting = await midHand();
  await sitting.wins(0, '111444777c 99c', sitting.chair(3) + 1);
  await sitting.wins(1, '1111335577b 2299d', G.SELF_DRAWN);
  await sitting.wins(2, '234c 45666d 77b 6d', G.SELF_DRAWN);
  const end = { nWinLoseGold: sitting.byChair(gains), dwHuType: masks(sitting) };
  await sitting.hear(M.SUB_S_GAMEEND2, new M.CMD_S_GameEnd2(end));
  sitting.setStatus(US_SIT);
  await sitting.clock(2, 30, M.IDC_START);
  pass(1);
  return sitting;
}

export default {
  free: async () => (await sitDown()).wait(9),
  friends: async () => (await sitDown(FRIEND_ROOM, {}, SUB_GR_USER_REQ_NEW_TABLE)).wait(1),
  // The wait of one second is as long as the dice clip, so the hand comes after the throw. With 13
  // tiles there is none to throw, hence bCanPlay 0.
  dice: async () => {
    const sitting = await sitDown();
    await sitting.pretend();
    await sitting.hear(M.ASS_DICE, new M.CMD_S_GameDice({ nDice1: 4, nDice2: 5 }));
    pass(1);
    await sitting.hand('123456789c 1155d');
    await sitting.offer(G.AT_BAOJIAO, { bCanPlay: 0 });
  },
  // The 6d from view 3 fits all three claims: 666d in hand makes a triplet or a kong with it, and
  // 234c 456d 666d 77b beside the meld 222d is a win.
  claims: async () => {
    const sitting = await midHand('234c 45666d 77b');
    await sitting.plays(3, '6d');
    await sitting.clock(3, 8);
    await sitting.offer(G.AT_PENG | G.AT_MKONG | G.AT_HU, { bCanPlay: 0 });
  },
  // Three sets of four fill all three kong keys of the claim panel.
  kongs: async () => {
    const sitting = await midHand('1111c 4444c 7777d 12d');
    await sitting.offer(G.AT_AKONG, { kongs: '14c 7d' });
    tap(slotOf('1d'));
  },
  ownTurn,
  vote: async () => (await ownTurn()).putToVote(1),
  longRule: async () => {
    await midHand();
    table().status.showRule('四人 必缺 边卡吊翻倍 128倍封顶 8局 底注100 金币结算');
  },
  ownTurnRaised: async () => {
    await ownTurn();
    tap(slotOf('5d'));
  },
  hints: nineWaits,
  declaring: async () => {
    await nineWaits();
    tap(slotOf('5d'));
  },
  // Each seat is near its fullest. Four melds count as 12 tiles, which leaves one hidden for view
  // 0 and two for view 1; the player's own 8 go with two melds. The pile of view 3 stops at 9 + 9
  // + 2 = 20.
  crowded: async () => {
    const sitting = await midHand();
    for (const view of VIEWS) await sitting.pile(view, view === 3 ? '123456789c 123456789b 12d' : THIRTY);
    await sitting.melds(0, '1111c 222b 3333d 444c');
    await sitting.melds(1, '1111c 222b 3333d 444c');
    await sitting.melds(2, '1111c 222b');
    await sitting.melds(3, '555b');
    await sitting.dances(3, '23467d 88b', '58d');
    await sitting.dances(2, '12c 99d', '3c');
    await sitting.hidden(0, 1);
    await sitting.hidden(1, 2);
    await sitting.hidden(3, 11);
    await sitting.hand('12c 555d 99d 7b');
    await sitting.hear(M.ASS_USER_STATUS, new M.CMD_S_UserStatus({ dwUserStatus: sitting.byChair([1, 2, 0, 0]) }));
    await sitting.hear(M.ASS_TUOGUAN_STATE, new M.CMD_S_TuoGuan({ bTuoGuan: sitting.byChair([1, 0, 0, 0]) }));
  },
  // The winner's 4800 is the sum of what the others lose: 800 + 3200 + 800. The short wait at the
  // end catches calls, scores and gift while they are still new.
  calls: async () => {
    const sitting = await midHand();
    for (const [view, dwActionType] of [
      [0, G.AT_MTING],
      [3, G.AT_PENG],
    ])
      await sitting.hear(M.ASS_ACTION_TYPE, new M.CMD_S_ActionType({ nChair: sitting.chair(view), dwActionType }));
    const llWinLose = sitting.byChair([-800, -3200, 4800, -800]);
    await sitting.hear(M.ASS_WIN_LOSE, new M.CMD_S_WinLose({ llWinLose, type: M.ZIMO }));
    await sitting.hear(M.ASS_GET_GIFT, new M.CMD_S_GetGift({ chair: sitting.chair(1), gift: 5 }));
    pass(0.1);
  },
  // View 3 pays what the three winners take: 800 + 400 + 12800 = 14000.
  won: async () => void (await settled([800, 400, 12800, -14000])),
  othersReady: async () => {
    await settled([800, 400, 12800, -14000]);
    for (const view of [0, 1, 3]) table().seatViews[view].m_pImgReady.active = true;
  },
  members: async () => {
    await settled([800, 400, 12800, -14000]);
    makeMembers();
    for (const { m_pHeadNode } of table().seatViews) m_pHeadNode.SetRoomMaster(true);
  },
  lost: async () => void (await settled([800, 400, -1200, 0])),
  detail: async () => {
    const sitting = await settled([800, 400, 12800, -14000]);
    // Both rows and columns stand for seats, so byChair is applied to each line and then to the
    // list of lines. With only one of the two, the marks would land on the wrong pair of seats.
    const bTing = sitting.byChair(
      [
        [0, 0, 0, 0],
        [0, 0, 1, 0],
        [1, 0, 0, 4],
        [0, 0, 0, 0],
      ].map((line) => sitting.byChair(line)),
    );
    // The 12800 repeats the player's own gain from settled, so that banner and account agree.
    const log = { nWinLose: 12800, nGangFan: -2, nAllFan: 128, nHuFan: sitting.byChair([0, -8, 16, 0]), bTing };
    await sitting.hear(M.ASS_RESP_HULOG, new M.CMD_S_RespHuLog({ ...log, nHuType: masks(sitting) }));
  },
} satisfies Looks;
