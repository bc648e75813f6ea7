/** The staring table in each of its states, reached by playing against the local server's bots. */
import { inMiniGame } from '../../test/fixtures/lobbyLook.ts';
import { cards } from '../../test/fixtures/staringCards.ts';
import { choices, FOUR_SEATS, SIX_SEATS, sitDown, table } from '../../test/fixtures/staringTable.ts';
import type { Looks } from '../../test/looks.ts';
import { isShown, pass, tap } from '../../test/stage.ts';
import { SUB_GR_USER_REQ_LOOK_USER } from '../base/messages/game/CMD_Game.ts';
import { showBadge } from '../base/pictures/dressDisplay.ts';
import { ClipPlayer } from '../engine/index.ts';
import * as M from './logic/GameMessage107.ts';

/**
 * Builds the looks of one card table. An entry of the exported object sits down, deals scripted
 * hands, plays or waits until the wanted state is reached, and then lets some time pass so that it
 * can be seen. Most of that goes through dealt(), on which following(), lead(), result() and
 * watching() are built. The entries share no sitting: each starts its own, while table() gives
 * them the scene that stands at that moment. CHAIN is the deal that several of them use, with six
 * hands for the default six-seat room.
 */
const CHAIN = '3 8 9 K W | 4 9 9 J Q | 5 T T Q A | 3 3 J K A | 6 4 4 J Q | 7 5 5 K A > 2';

const dealt = async (text: string, room = SIX_SEATS) => (await sitDown(room)).deal(text);

async function following() {
  // The 3 comes from the first hand of CHAIN, 3 8 9 K W. The helper then waits until the test
  // `choices` holds, so its callers can tap straight away.
  const sitting = await (await dealt(CHAIN)).play('3');
  await sitting.until(choices);
  return sitting;
}

/** Holds the clip still at that moment. */
function freeze(seconds: number) {
  // The clips must run up to the wanted moment before they are paused; the other way round they
  // would stand still at their start. A player that is added below the effects node afterwards is
  // not paused.
  pass(seconds);
  for (const player of table().effects.node.getComponentsBelow(ClipPlayer)) player.paused = true;
}

async function lead(text: string, seconds: number) {
  // One text serves as both the hand and the play: for '3344' the hand 3344 is dealt and then led
  // in one go.
  await (await dealt(`${text} > K`)).play(text);
  freeze(seconds);
}

async function result(text: string, room: number) {
  const sitting = await dealt(text, room);
  await sitting.playToEnd();
  return sitting;
}

async function watching(room: number) {
  const sitting = await (await dealt('3 8 9 K W | 4 > 2', room)).play('3');
  // The user id is read from the first player's table before enter() starts, as arguments are
  // evaluated first. The second user then asks to look on at a game in which the 3 has already
  // been played.
  await sitting.enter(room, { nickname: '看客' }, SUB_GR_USER_REQ_LOOK_USER, table().headNode[4].m_nUserID);
  await sitting.wait(3);
  return sitting;
}

export default {
  free: async () => (await sitDown(FOUR_SEATS)).wait(4),
  deal: async () => (await dealt(CHAIN)).wait(1.5),
  turn: async () => {
    const sitting = await following();
    await sitting.hear(M.CMD_HAND_BACKS, new M.CMD_S_HandBacks({ chair: 4, count: 1 }));
    tap('hint');
    pass(0.5);
  },
  members: async () => {
    await following();
    for (const head of table().headNode) {
      head.m_pVipInfoBg.node.active = true;
      head.SetBankFlagVisable(true);
      showBadge(head.m_pVipInfoBg, head.m_pTxtVipLevel, { vipType: 'month', level: 11 });
    }
    pass(0.5);
  },
  nothing: async () => {
    // Passes whenever the hint button is shown, until a turn comes with NoOutCard on the table.
    // The loop has to do the passing, or the wait would stand still at the first turn that offers
    // a choice.
    const sitting = await (await dealt('3 5 7 9 J | 4 > K', FOUR_SEATS)).play('3');
    await sitting.until(
      () => isShown('NoOutCard'),
      60,
      () => isShown('hint') && tap('pass'),
    );
    pass(0.4);
  },
  crowded: async () => {
    const sitting = await following();
    await sitting.hear(M.CMD_CLEAR_NOT_SIGN);
    // fill() puts the same array in all six places, so changing one hand here would change the
    // others. For the message, place 0 gives way to an empty hand, which is why out_count starts
    // with 0.
    const out_cards = Array(6).fill(cards('9 T J Q w A'));
    await sitting.hear(
      M.CMD_OUT_CARDS,
      new M.CMD_S_OutCards({ out_cards: [[], ...out_cards.slice(1)], out_count: [0, 6, 6, 6, 6, 6] }),
    );
    // The keys run from 0 to 5, so chair 0 speaks too, although it lays no cards. Each chair says
    // the phrase of its own number.
    for (const chair of out_cards.keys()) table().chat?.PlayChat(chair, chair);
    pass(0.5);
  },
  trusteeship: async () => {
    const sitting = await following();
    table().SendTrust(true);
    await sitting.wait(3);
    tap('ToolbarLayer/Toggle');
    pass(0.6);
  },
  sequence: () => lead('345W7', 0.5),
  pairs: () => lead('3344', 0.5),
  bomb: () => lead('777W', 0.3),
  spring: async () => {
    await result('3 4 5 6 7 > 8', FOUR_SEATS);
    freeze(0.6);
  },
  result: async () =>
    (await result('3 6 6 6 8 | 4 9 T Q A | 9 J J K A | 3 9 T K A | 4 9 J Q A | 3 T T Q K > 8 w', SIX_SEATS)).wait(2),
  remains: async () => {
    await (await result(CHAIN, SIX_SEATS)).wait(2);
    tap('CloseBtn');
  },
  miniGameResult: inMiniGame(async () => (await result(CHAIN, SIX_SEATS)).wait(2)),
  watching: () => watching(SIX_SEATS),
  waiting: async () => {
    const sitting = await watching(FOUR_SEATS);
    await sitting.press('Player_0/SeatBtn');
    await sitting.wait(1);
  },
} satisfies Looks;
