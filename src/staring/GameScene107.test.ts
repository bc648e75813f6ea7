/*
 * Plays whole hands at the table and compares what the stage shows with what the rules demand. A
 * test sits down, often through `dealt` with a fixed deal, then presses buttons or taps cards and
 * lets time run until something appears. Messages can also be put in by hand with `hear`, which is
 * how late, repeated and malformed ones are tried. Expectations are mostly gathered in one object,
 * so that a failure shows the hand, the rows and the buttons together. The last test plays
 * complete hands in three rooms and checks the gold.
 */
import { expect, test } from 'vitest';
import { boxText } from '../../test/fixtures/messageBox.ts';
import { listen } from '../../test/fixtures/sitting.ts';
import { cards, faces } from '../../test/fixtures/staringCards.ts';
import {
  choices,
  FOUR_SEATS,
  held,
  raised,
  rowLength,
  SHORT_STOCK,
  SIX_SEATS,
  sitDown,
  table,
  takeTurn,
  tapFaces,
} from '../../test/fixtures/staringTable.ts';
import { isInReach, isShown, pass, tap, texts } from '../../test/stage.ts';
import { SUB_GR_USER_REQ_LOOK_USER } from '../base/messages/game/CMD_Game.ts';
import { pressExit, sceneName } from '../engine/index.ts';
import { rankOf } from './logic/answers.ts';
import { g_GameData107 as data } from './logic/GameData107.ts';
import * as M from './logic/GameMessage107.ts';

/**
 * Hands to play per room in the last test, taken from the environment. The time limit there grows
 * with it: 2 hands allow 120,000 ms.
 */
const HANDS = Number(process.env.HANDS ?? 2);
/** Nobody can answer anything but the 3, which the next chair does. */
const LONELY = '3 9 9 K W | 4 7 7 J J | 6 6 8 Q Q | 6 8 8 Q J > 2 5';

/**
 * Hands are separated by bars, and what follows the `>` is the top of the stock. The banker takes
 * the first card of it, so the chair that leads starts with six cards.
 */
const dealt = async (text: string, room = FOUR_SEATS, banker = 0) => (await sitDown(room)).deal(text, banker);
/**
 * Type, count and rank, without the cards themselves. Falsy while there is nothing to beat, which
 * also compares equal before and after a cut.
 */
const toBeat = () => data.toBeat && [data.toBeat.cardType, data.toBeat.out_count, rankOf(data.toBeat)];

test('the banker leads: hints go round, only a play lights the button, and the trick’s winner draws', async () => {
  const sitting = await dealt(LONELY);
  expect({ held: held(), choices: choices(), isBanker: isShown('Player_3/Seated/Image_bank') }).toEqual({
    held: 'W2K993',
    choices: '(pass) hint (out)',
    isBanker: true,
  });
  // This hand has four leads on offer, so the fifth press comes back to the first: 3, K, 2, 99, 3.
  // The joker is not offered alone.
  const hints = [0, 1, 2, 3, 4].map(() => {
    tap('hint');
    return raised();
  });
  expect(hints).toEqual(['3', 'K', '2', '99', '3']);
  // Showing the hand anew must not lower a raised card, since the server may repeat the hand while
  // the player is choosing.
  await sitting.hear(M.CMD_HAND_CARDS, new M.CMD_S_HandCards({ chair: 0, count: 6, handCards: data._handCards }));
  expect(raised(), 'the same hand told again leaves them up').toBe('3');
  // With the 3 still up, K makes 3K, which is no play, so the out button stays unlit. The next tap
  // lowers both and leaves nothing raised for the 2.
  tapFaces('K');
  expect(choices()).toBe('(pass) hint (out)');
  tapFaces('3K');

  const heard = listen(/staring/);
  await sitting.play('2');
  // The 2 has left both the shown hand and the stored one, and lies alone in the player's row.
  expect({ held: held(), hand: faces(data._handCards), row: rowLength(3), choices: choices() }).toEqual({
    held: 'WK993',
    hand: 'WK993',
    row: 1,
    choices: '',
  });
  // The others pass, so the 2 wins the trick. The player draws the 5, which is sorted in between
  // the 9s and the 3, and the row is cleared for the next lead.
  await sitting.until(choices);
  expect({ held: held(), row: rowLength(3), table: texts('LeftCardsBg').join(' ') }).toEqual({
    held: 'WK9953',
    row: 0,
    table: '余牌 32 倍数 1 轮数 1 底分 100',
  });
  // Cuts off the variant of a clip: `single_2_1` becomes `single_2`, and whatever follows `pass`
  // goes. Only the first match is replaced, so the card's own number stays.
  expect(heard.map((clip) => clip.replace(/(?<=pass).*|_\d$/, ''))).toEqual(['single_2', 'pass', 'pass', 'pass']);
});

// Once the 3 is answered, AKK99 holds nothing to go over it. Only the pass is offered, and its
// sign must come up within 2.2 seconds with no button pressed.
test('with nothing to play the table passes by itself, and what the trustee plays is seen and heard', async () => {
  const sitting = await (await dealt('3 9 9 K A | 4 7 7 J J | 6 6 8 Q Q | 6 8 8 Q J > K')).play('3');
  await sitting.until(choices);
  expect({ choices: choices(), isStuck: isShown('NoOutCard') }).toEqual({ choices: 'pass', isStuck: true });
  await sitting.until(() => isShown('Pass3'), 2.2);

  await sitting.press('ToolbarLayer/Toggle');
  expect(pressExit()).toBe(true);
  await sitting.press('ToolbarLayer/Toggle');
  pass(0.6);
  await sitting.press('robot');
  expect(isShown('Image_trust')).toBe(true);
  await sitting.until(choices);
  await sitting.press('Image_trust');
  expect(isShown('Image_trust')).toBe(false);

  const heard = listen(/staring/);
  // Both messages concern the player's own chair though nothing was pressed: the 5 is drawn, then
  // the 99 is played. AKK99 thus becomes AKK5, with two cards in the row.
  await sitting.hear(M.CMD_SINGLE_CARD, new M.CMD_S_Single_Card({ chair: 0, card: cards('5')[0] }));
  await sitting.hear(
    103,
    new M.CMD_C_PlayOutCard({ chair: 0, cardType: 2, maxCard: 9, out_cards: cards('99'), out_count: 2 }),
  );
  expect({ held: held(), row: rowLength(3), choices: choices(), voice: heard[0].slice(0, -2) }).toEqual({
    held: 'AKK5',
    row: 2,
    choices: '',
    voice: 'pair_9',
  });
  // The cards can still be raised while no buttons are shown, so that the next play can be
  // prepared.
  tapFaces('5');
  expect(raised()).toBe('5');
});

// A play is laid down at once, before the server confirms it: W2K993 becomes W2K3. When a pass for
// the same chair arrives instead, the 99 must return to the hand and the row must empty.
test('a play that comes after the server has passed for the player goes back to the hand', async () => {
  const sitting = await dealt(LONELY);
  sitting.overhear();
  await sitting.play('99');
  expect({ held: held(), row: rowLength(3) }).toEqual({ held: 'W2K3', row: 2 });
  await sitting.hear(M.CMD_C_NOT_PLAY, new M.CMD_C_NotPlay());
  expect({ held: held(), row: rowLength(3), hasPassed: isShown('Pass3') }).toEqual({
    held: 'W2K993',
    row: 0,
    hasPassed: true,
  });
});

// The server's play is the last card of the stored hand, the 3, since the hand is sorted high
// first. The unconfirmed 99 comes back and the 3 goes, which leaves W2K99 and one card in the row.
test('a play that comes after the server has played for the player goes back to the hand', async () => {
  const sitting = await dealt(LONELY);
  sitting.overhear();
  await sitting.play('99');
  await sitting.hear(
    M.CMD_C_OUT_CARDS,
    new M.CMD_C_PlayOutCard({
      chair: 0,
      cardType: 1,
      maxCard: 3,
      out_cards: [data._handCards.at(-1) ?? 0],
      out_count: 1,
    }),
  );
  expect({ held: held(), row: rowLength(3) }).toEqual({ held: 'W2K99', row: 1 });
});

// The same two cards come back reversed, so the comparison must not depend on order. `toReversed`
// makes a copy and leaves the stored play as it was.
test("the player's own play is called once, in whatever order the server tells it back", async () => {
  const sitting = await dealt(LONELY);
  sitting.overhear();
  const heard = listen(/staring/);
  await sitting.play('99');
  const { cardType, maxCard, out_cards } = data._OutCard[0];
  const told = { chair: 0, cardType, maxCard, out_cards: out_cards.toReversed(), out_count: 2 };
  await sitting.hear(M.CMD_C_OUT_CARDS, new M.CMD_C_PlayOutCard(told));
  expect({ calls: heard.length, held: held(), row: rowLength(3) }).toEqual({ calls: 1, held: 'W2K3', row: 2 });
});

// Raising 34567 would leave the joker as the only card, so the play is withheld and the toast says
// why. With the joker added all six cards go, and the hand ends.
test('with an empty stock a joker may not stay behind', async () => {
  const sitting = await dealt('3 4 5 6 7 > W', SHORT_STOCK);
  await sitting.hear(M.CMD_LESS_CARDS, new M.CMD_S_Less_Cards());
  tapFaces('34567');
  expect({ choices: choices(), toast: texts('ToastLayer') }).toEqual({
    choices: '(pass) hint (out)',
    toast: ['已经没牌摸了，不能留王在手上！'],
  });
  tapFaces('W');
  await sitting.press('out');
  await sitting.until(() => isShown('EndPanel'));
  // Row 0 is the winner, without a spring. Rows 1 and 2 show one, and row 3 has no player in this
  // room. The winner's 20000 is the sum of two losses of 10000.
  expect([0, 1, 2, 3].map((row) => isShown(`Row${row}`) && isShown(`Row${row}/Spring`))).toEqual([
    false,
    true,
    true,
    false,
  ]);
  expect({ own: texts('Row0'), other: texts('Row1').slice(1) }).toEqual({
    own: ['小雨点', '1', '0', '20000'],
    other: ['春天', '2', '0', '-10000'],
  });
});

// The joker has to keep the low end: 5 6 w over 3 4 5 counts as 4 5 6, which 567 beats. Read as 5
// 6 7 it would leave the player no answer.
test('after a cut nothing stale stays, and a joker below a sequence keeps its place', async () => {
  const sitting = await dealt('5 6 7 K K | 9 9 J Q A | 3 4 5 9 J | 5 6 w > Q', FOUR_SEATS, 2);
  await sitting.until(choices);
  // Puts up a pass sign at view 4 just before the cut, which must be gone after the reconnection.
  await sitting.hear(M.CMD_C_NOT_PLAY, new M.CMD_C_NotPlay({ nChair: 1 }));
  await sitting.reconnect();
  await sitting.until(choices);
  expect({ held: held(), hasPassed: isShown('Pass4'), left: rowLength(0), right: rowLength(5) }).toEqual({
    held: 'KK765',
    hasPassed: false,
    left: 3,
    right: 3,
  });
  tapFaces('567');
  expect(choices()).toBe('pass hint out');
});

test('the delay is blank for as long as the table is cut off', async () => {
  const sitting = await dealt(LONELY);
  const delayAfter = async (seconds: number) => {
    await sitting.wait(seconds);
    return texts('TextDelay').join();
  };
  const online = await delayAfter(1.1);
  const start = await sitting.stopServers();
  const offline = await delayAfter(1.1);
  start();
  expect({ online, offline, restored: await delayAfter(4.1) }).toEqual({ online: '0ms', offline: '', restored: '0ms' });
});

// The watched player is at view 4 as seen from chair 0, which is chair 1 with JJ774. Five backs
// are shown until the request to look is granted.
test('a watcher sees backs until they may see more, and waits at an empty chair for the next hand', async () => {
  const sitting = await dealt(LONELY);
  await sitting.enter(FOUR_SEATS, { nickname: '看客' }, SUB_GR_USER_REQ_LOOK_USER, table().headNode[4].m_nUserID);
  expect({ held: held(), choices: choices(), mayReady: isShown('ReadyBtn') }).toEqual({
    held: '?????',
    choices: '',
    mayReady: false,
  });
  await sitting.press('CheckBoxApplyLook');
  await sitting.until(() => held() === 'JJ774');

  // Sitting down in an empty chair during a hand ends the view of the other player's cards. The
  // watcher now waits, and can be ready only when that hand is over.
  await sitting.press('Player_0/SeatBtn');
  expect({ held: held(), isWaiting: isShown('Image_lookwait'), mayAsk: isShown('CheckBoxApplyLook') }).toEqual({
    held: '',
    isWaiting: true,
    mayAsk: false,
  });
  await sitting.until(() => isInReach('ReadyBtn'), 600);
  expect({ isWaiting: isShown('Image_lookwait'), hasResult: isShown('EndPanel') }).toEqual({
    isWaiting: false,
    hasResult: true,
  });
  expect(texts('Countdown')).toEqual(['请在 15 秒内准备']);
  // Six cards are the five dealt and the banker's draw, so the former watcher now plays a hand of
  // their own.
  await sitting.deal('', 4);
  expect(held()).toHaveLength(6);
});

// The clock gives 15 seconds: at 14.5 the player is still at the table, and within one more second
// they are in the lobby.
test('who is not ready in time is sent to the lobby', async () => {
  const sitting = await sitDown();
  await sitting.wait(14.5);
  expect(sceneName()).toBe('GameScene107');
  await sitting.until(() => sceneName() === 'LobbyScene', 1);
  expect(texts().join()).toContain('长时间未准备，您已自动离开牌桌，请重新进入');
});

test('who has run out of gold reads in the lobby what is lacking, with the way to more', async () => {
  const sitting = await sitDown();
  sitting.me.gold = 10;
  await sitting.press('ReadyBtn');
  await sitting.until(() => sceneName() === 'LobbyScene' && isShown('TipNode'), 5);
  expect({ box: boxText(), offersTopUp: isShown('btn_ok') }).toEqual({
    box: '您的金币不足，这里至少需要1000金币',
    offersTopUp: true,
  });
});

// Chair 5 exists but takes no part in this hand, while 200 is no chair at all; both must be passed
// over. The hand message with a count of 7 must leave the six cards alone.
test('odd chairs, counts, cards and short messages skip only themselves', async () => {
  const sitting = await dealt(LONELY);
  await sitting.hear(M.CMD_HAND_CARDS, new M.CMD_S_HandCards({ count: 7 }));
  for (const chair of [5, 200]) {
    await sitting.hear(M.CMD_POWER, new M.CMD_S_Power({ chair }));
    await sitting.hear(M.CMD_SINGLE_CARD, new M.CMD_S_Single_Card({ chair }));
    await sitting.hear(M.CMD_C_OUT_CARDS, new M.CMD_C_PlayOutCard({ chair, out_count: 1 }));
  }
  // Of the second row only the 5 is a card, so one card is shown at the left. The third count has
  // no row behind it and shows nothing.
  await sitting.hear(M.CMD_OUT_CARDS, new M.CMD_S_OutCards({ out_cards: [[], [5, 0x99]], out_count: [0, 2, 9] }));
  await sitting.hear(M.CMD_C_PLAY_CHAT, new M.struct_play_chat({ _int_index: 99 }));
  // The message is cut short here, and a hand that goes on with its buttons shown proves that it
  // was dropped.
  await sitting.hear(M.CMD_GAME_END, new M.CMD_GameEnd(), 10);
  expect({ held: held(), choices: choices(), left: rowLength(4), right: rowLength(5) }).toEqual({
    held: 'W2K993',
    choices: '(pass) hint (out)',
    left: 1,
    right: 0,
  });
});

test.each([FOUR_SEATS, SIX_SEATS, SHORT_STOCK])(
  'in room %i hands end, gold adds up, no move is refused, and a cut keeps the play to beat',
  async (room) => {
    // Enough gold that a run of losses does not send the player to the lobby halfway.
    const sitting = await sitDown(room, { gold: 90_000_000 });
    for (let hand = 0; hand < HANDS; hand++) {
      const before = sitting.me.gold;
      await sitting.until(() => isInReach('ReadyBtn'));
      await sitting.press('ReadyBtn');
      // Counting starts at the number of the hand, so the cut falls on different turns: the first
      // turn of hand 0, but the third of hand 1.
      for (let turns = hand; ; turns++) {
        await sitting.until(() => isShown('hint') || isShown('EndPanel'), 600);
        if (isShown('EndPanel')) break;
        if (turns % 3 === 0) {
          const seen = [held(), toBeat()];
          await sitting.reconnect();
          await sitting.until(choices);
          expect([held(), toBeat()]).toEqual(seen);
        }
        takeTurn();
        await sitting.wait(0.1);
        // A refusal would have brought the buttons back.
        expect(choices()).toBe('');
      }
      // Hidden rows are left out, since they may hold texts of an earlier result. What remains
      // must match the room's players and add up to 0.
      const scores = table().m_pEndPanelNode.m_pPanel.flatMap((row) => (row.node.active ? Number(row.score.text) : []));
      expect({ players: scores.length, balance: scores.reduce((sum, score) => sum + score) }).toEqual({
        players: [4, 6, 3][room - 1],
        balance: 0,
      });
      // The first row is the player's own here, so its score must equal the change in their gold.
      expect(sitting.me.gold - before).toBe(scores[0]);
    }
  },
  HANDS * 60_000,
);
