/** The three-player table in each of its states, reached by playing against the local server's bots. */

import { cards } from '../../test/fixtures/cards.ts';
import { choices, table, tapCards } from '../../test/fixtures/landlordPlayer.ts';
import { FRIEND_ROOM, NO_CHEAT_ROOM, setMonths, sitDown } from '../../test/fixtures/landlordTable.ts';
import { flow } from '../../test/fixtures/memoryLines.ts';
import { broadcast } from '../../test/fixtures/tablePanels.ts';
import { wearing } from '../../test/fixtures/wearing.ts';
import type { Looks } from '../../test/looks.ts';
import { isShown, pass, tap } from '../../test/stage.ts';
import { SUB_GR_USER_REQ_LOOK_USER, SUB_GR_USER_REQ_NEW_TABLE } from '../base/messages/game/CMD_Game.ts';
import { g_the_game_room } from '../base/room/class_game_room.ts';
import { CLOCK_MOON, TXK_LONG } from '../base/vocabulary/index.ts';
import { ClipPlayer } from '../engine/index.ts';
import { lossLine } from '../Public/table/lossLine.ts';
import * as M from './logic/GameMessage106.ts';

/**
 * The heaps are the player's own 17 cards, what the two others must hold, and the three bottom
 * cards. As landlord the player ends up with 20, here including A 2 W.
 */
const MIXED = '3 44 55 6 7 88 9 TT J QQ K A | 2 w | 22 | A 2 W';
/**
 * With the bottom cards this holds four twos, both jokers and a run from 3 to A, strong enough to
 * play through to a win.
 */
const MIGHTY = '3456789TJQKA 222 wW | | | 2 AA';
const member = { memberOrder: 5, memberUntil: 2 ** 32, ...wearing(TXK_LONG, CLOCK_MOON) };

async function leading(heaps = MIXED) {
  return (await sitDown()).becomeLandlord(heaps);
}

/**
 * Leads the pair of fours out of MIXED and comes back once the player has choices again, so the
 * others have had their turn.
 */
async function following() {
  const sitting = await leading();
  tapCards(cards('44'));
  await sitting.press('out');
  await sitting.until(choices);
  return sitting;
}

/** Holds the clip still at that moment. */
async function play(chair: number, text: string, seconds: number) {
  const sitting = await leading(MIGHTY);
  // The turn goes from chair 0 or 2 to 1 and from chair 1 to 2. It never reaches chair 0, the
  // player's own, so no new choices cover the clip.
  const play = { wOutCardUser: chair, wCurrentUser: chair === 1 ? 2 : 1, bCardData: cards(text) };
  // leading() leaves the player's own turn open, and no button is pressed here that would end it.
  table().buttons.withdraw();
  await sitting.hear(M.SUB_S_OUT_CARD, new M.CMD_S_OutCard(play));
  pass(seconds);
  for (const player of table().effects.node.getComponentsBelow(ClipPlayer)) player.paused = true;
}

async function result(heaps: string) {
  const sitting = await leading(heaps);
  await sitting.playUntil(() => isShown('SettlementLayer'));
  await sitting.wait(1.6);
  return sitting;
}

export default {
  cutOff: async () => {
    await leading();
    table().node.add(lossLine('您的账号在其他设备登录，这里已停止连接', () => {}));
  },
  free: async () => (await sitDown(1, member)).wait(2),
  friends: async () => {
    await sitDown(FRIEND_ROOM, {}, SUB_GR_USER_REQ_NEW_TABLE);
    tap('ToolbarLayer/Toggle');
  },
  matching: () => sitDown(NO_CHEAT_ROOM),
  unmatched: async () => {
    const sitting = await sitDown(NO_CHEAT_ROOM);
    await sitting.until(() => table().isInHand());
    await sitting.playUntil(() => isShown('SettlementLayer'));
    await sitting.wait(1.6);
    tap('CloseBtn');
  },
  bidding: async () => (await sitDown()).deal(),
  broadcast: async () => {
    const sitting = await (await sitDown()).deal();
    broadcast('恭喜晚风轻轻集齐顺子，赢得80倍大奖！');
    await sitting.wait(5);
  },
  doubling: async () => {
    // Only a farmer is asked to double. The player's own heap is left empty and the next one gets
    // the twos, a joker and aces, so that a bot can become landlord.
    const sitting = await (await sitDown()).deal('| 222 w AAA KK', 1);
    await sitting.playUntil(() => isShown('BtnDao'));
  },
  turn: async () => {
    const sitting = await following();
    tap('hint');
    await sitting.wait(20.3);
  },
  vote: async () => (await following()).putToVote(),
  nothing: async () => {
    const sitting = await leading();
    await sitting.hear(M.SUB_S_HANDCARDCOUNT, new M.CMD_S_HandCardCount({ bHandCardCount: [20, 2, 5] }));
    for (const [chair, text] of [[1, '33445566778899'] as const, [2, '88 99 TT JJ QQ KK AA'] as const]) {
      // The turn goes round: chair 1 hands it to 2, chair 2 to 0. The player must then beat seven
      // pairs from 8 to A, the highest such row, and MIXED with its bottom cards has neither a
      // bomb nor both jokers.
      const play = { wOutCardUser: chair, wCurrentUser: (chair + 1) % 3, bCardData: cards(text) };
      await sitting.hear(M.SUB_S_OUT_CARD, new M.CMD_S_OutCard(play));
    }
    await sitting.hear(M.SUB_S_CLOCK, new M.CMD_S_Clock({ nChair: 0, nSec: 25 }));
    pass(1);
  },
  open: async () => {
    const sitting = await leading();
    for (const nChair of [1, 2]) {
      const bMah = cards('W 22 AA KK QQ JT9876543');
      await sitting.hear(
        M.SUB_S_MING_CARDS,
        new M.CMD_S_MingPai({ nChair, bMah, nCount: 17, nBackCard: bMah.slice(0, 3) }),
      );
    }
    for (const [view, months] of [
      [0, 3],
      [2, 60],
    ])
      setMonths(table().headNode[view].m_nUserID, months);
  },
  trusteeship: async () => {
    const sitting = await leading();
    table().handOverPlay();
    await sitting.wait(4);
  },
  // The last number picks the moment of the clip that is shown, counted in seconds from the
  // arrival of the play.
  straight: () => play(1, '789TJQK', 0.5),
  plane: () => play(2, '777888 34', 0.7),
  bomb: () => play(0, '2222', 0.3),
  rocket: () => play(2, 'wW', 0.4),
  won: () => result(MIGHTY),
  lastHand: async () => {
    const sitting = await sitDown(FRIEND_ROOM, { ...member, nickname: '山高水长流远' }, SUB_GR_USER_REQ_NEW_TABLE);
    await sitting.becomeLandlord(MIGHTY);
    // Set while the hand is still running, so that the settlement already finds it when it opens.
    g_the_game_room._the_table_info2.nJS = 1;
    await sitting.playUntil(() => isShown('SettlementLayer'));
    await sitting.wait(1.6);
  },
  lost: async () => {
    // One opponent holds the four twos, both jokers and three aces, so the landlord's low cards
    // cannot keep the lead.
    await result('333 44 55 66 7 88 99 J Q K | 2222 wW AAA | KK | T T J');
  },
  remains: async () => {
    await result(MIGHTY);
    tap('CloseBtn');
  },
  reconnecting: async () => {
    const { line } = await following();
    // Emptied before the line closes: a call of StartGame during the reconnect then leaves the
    // table as it is, and the look can show the state in between.
    table().StartGame = () => {};
    line.close();
    await flow();
  },
  watcher: async () => {
    const sitting = await following();
    await sitting.enter(1, { nickname: '看客' }, SUB_GR_USER_REQ_LOOK_USER, table().headNode[2].m_nUserID);
  },
} satisfies Looks;
