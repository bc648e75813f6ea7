/*
 * Plays tricks against a simulated server and checks what the player sees, hears and sends.
 * `waiting` brings the table to the point where the landlord has led a 3, and `facing` then lets
 * the previous player play and hands over the turn. Most cases read the buttons through `choices`,
 * where brackets mark a button that is at rest and an empty text means that no buttons are
 * offered. Cases about timing move the clock with `pass` and look at the messages sent.
 */
import { expect, test } from 'vitest';
import { cards, faces } from '../../test/fixtures/cards.ts';
import { choices, table, tapCards } from '../../test/fixtures/landlordPlayer.ts';
import { listen, type Sitting, sitDown } from '../../test/fixtures/landlordTable.ts';
import { flow } from '../../test/fixtures/memoryLines.ts';
import { isShown, pass, tap, texts } from '../../test/stage.ts';
import { set_effects_volume } from '../base/global/preferences.ts';
import * as M from './logic/GameMessage106.ts';

/**
 * Seventeen cards before the bars and three after them make the landlord's 20. There is no triple,
 * no bomb and only one joker, which the cases below rely on.
 */
const HAND = '3 44 55 6 7 88 9 TT J QQ K A | | | A 2 W';

const raised = () => faces(table().cardMgr.getSelectCard());
/**
 * The first card stands for the whole hand here.
 */
const isGrey = () => isShown('selfHand/card0/shadow');
const lying = (view: number) => table().cardMgr.outCardNode[view].node.children.filter((card) => card.activeInTree);

/** The player is the landlord, has led a 3, and waits. */
async function waiting() {
  const sitting = await (await sitDown()).becomeLandlord(HAND);
  tapCards(cards('3'));
  await sitting.press('out');
  return sitting;
}

/** The previous player plays, and the clock goes to the player's own seat. */
async function facing(sitting: Sitting, text: string) {
  // Chair 2 sits before the player and is seen at view 0. Chair 1 is next and is seen at view 2.
  await sitting.hear(M.SUB_S_OUT_CARD, new M.CMD_S_OutCard({ wOutCardUser: 2, bCardData: cards(text) }));
  await sitting.hear(M.SUB_S_CLOCK, new M.CMD_S_Clock({ nSec: 25 }));
}

test('a play leaves the hand for the table, and the turn and its clock go on', async () => {
  await waiting();
  // The landlord's 20 cards less the 3 just led leave 19.
  expect({ held: table().cardMgr.gethanddata().length, lying: lying(1).length, choices: choices() }).toEqual({
    held: 19,
    lying: 1,
    choices: '',
  });
  expect({ ownClock: isShown('Player_1/Clock'), othersClock: isShown('Player_2/Clock') }).toEqual({
    ownClock: false,
    othersClock: true,
  });
});

test('a play that has been sent rests on its button until the server announces it', async () => {
  const sitting = await (await sitDown()).becomeLandlord(HAND);
  tapCards(cards('3'));
  const before = choices();
  tap('out');
  // Read straight after the tap, before the server's answer can arrive. Pass and hint rest
  // already, since the player is leading; the tap puts the third button to rest too.
  const asked = choices();
  await sitting.wait(0.1);
  expect([before, asked, choices()]).toEqual(['(pass) (hint) out', '(pass) (hint) (out)', '']);
});

test('cards raised while waiting are judged when the turn comes; hints go round', async () => {
  const sitting = await waiting();
  tapCards(cards('88'));
  await facing(sitting, '99');
  // The raised 88 stay up but do not beat 99, so the out button rests. The player's own 3 is taken
  // off the table when the turn comes.
  expect({ raised: raised(), choices: choices(), lying: lying(1).length }).toEqual({
    raised: '88',
    choices: 'pass hint (out)',
    lying: 0,
  });
  const hints = [1, 2, 3, 4].map(() => {
    tap('hint');
    return raised();
  });
  // Above 99 the hand holds just the pairs TT, QQ and AA, so the fourth tap begins again at TT.
  // The pair then raised is playable, and the out button wakes.
  expect({ hints, choices: choices() }).toEqual({ hints: ['TT', 'QQ', 'AA', 'TT'], choices: 'pass hint out' });
});

test.each([
  ['a moment', async () => pass(0.7)],
  [
    'the next lead',
    (sitting: Sitting) =>
      sitting.hear(M.SUB_S_OUT_CARD, new M.CMD_S_OutCard({ bCardData: cards('4'), wCurrentUser: 1 })),
  ],
])('the passes of a trick that is over go with %s', async (_, goOn) => {
  const sitting = await waiting();
  const passing = () => [0, 1, 2].filter((view) => isShown(`Player_${view}/BuChu`));
  await sitting.hear(M.SUB_S_PASS_CARD, new M.CMD_S_PassCard({ wPassUser: 1, wCurrentUser: 2 }));
  // The second pass closes the trick, and yet both passes must still be seen before they go.
  await sitting.hear(M.SUB_S_PASS_CARD, new M.CMD_S_PassCard({ wPassUser: 2, bNewTurn: 1 }));
  expect(passing()).toEqual([0, 2]);
  await goOn(sitting);
  expect(passing()).toEqual([]);
});

// The hand has no bomb or rocket against 2222, and no triple to set against 33344.
test.each([
  ['a bomb', '2222'],
  ['a play that only the other game knows', '33344'],
])('when nothing beats %s, the hand is grey and down, and the hint button passes', async (_, play) => {
  const sitting = await waiting();
  tapCards(cards('88'));
  await facing(sitting, play);
  pass(0.2);
  // The raised 88 have been put down by now, and a grey hand does not let a new card be raised
  // either.
  tapCards(cards('9'));
  expect({ isStuck: isShown('NoOutCard'), isGrey: isGrey(), raised: raised(), choices: choices() }).toEqual({
    isStuck: true,
    isGrey: true,
    raised: '',
    choices: 'pass hint (out)',
  });
  const sent = sitting.overhear();
  await sitting.press('hint');
  expect(sent).toEqual([M.SUB_C_PASS_CARD]);
  // The hint button has only sent the pass. The notice and the grey go when the server announces
  // it.
  await sitting.hear(M.SUB_S_PASS_CARD, new M.CMD_S_PassCard({ wCurrentUser: 1 }));
  expect({ isStuck: isShown('NoOutCard'), isGrey: isGrey(), hasPassed: isShown('Player_1/BuChu') }).toEqual({
    isStuck: false,
    isGrey: false,
    hasPassed: true,
  });
});

// The automatic pass comes when the play is a rocket or has more cards than the hand, as with 33
// against a lone 2. A bomb, or a single that the last card cannot beat, is left for the player to
// pass.
test.each([
  ['a rocket', 'wW', undefined, true],
  ['a pair with the last card', '33', '2', true],
  ['a single with the last card', 'W', '2', false],
  ['a bomb', '2222', undefined, false],
])('facing %s: %s', async (_, play, hand, passes) => {
  const sitting = await waiting();
  if (hand) table().cardMgr.setSelfHandCards(cards(hand));
  await facing(sitting, play);
  const sent = sitting.overhear();
  // The two waits enclose the moment of the automatic pass: nothing at 1.1 seconds, sent by 1.3.
  pass(1.1);
  expect(sent).toEqual([]);
  pass(0.2);
  expect(sent).toEqual(passes ? [M.SUB_C_PASS_CARD] : []);
});

test('the automatic pass ends with its turn, and cannot hit the next one', async () => {
  const sitting = await waiting();
  await facing(sitting, 'wW');
  const sent = sitting.overhear();
  // The turn ends before the pending pass is due. Had it survived, the two seconds below would let
  // it go out against the 4.
  await sitting.hear(M.SUB_S_PASS_CARD, new M.CMD_S_PassCard({ wCurrentUser: 1 }));
  await facing(sitting, '4');
  pass(2);
  expect({ sent, choices: choices() }).toEqual({ sent: [], choices: 'pass hint (out)' });
});

test("the player's own clock ticks aloud through its last seconds, and rests at 0", async () => {
  const sitting = await waiting();
  const heard = listen(/tick/);
  await sitting.hear(M.SUB_S_CLOCK, new M.CMD_S_Clock({ nSec: 8 }));
  pass(2);
  expect({ clock: texts('Player_1/Clock'), heard: heard.length }).toEqual({ clock: ['6'], heard: 0 });
  // Eleven seconds have now passed on a clock of eight, so it must stop at 0 and not go below. The
  // six ticks fall in the six seconds after it showed 6.
  pass(9);
  expect({ clock: texts('Player_1/Clock'), heard: heard.length }).toEqual({ clock: ['0'], heard: 6 });
});

test('trusteeship takes the turn away, and ending it gives the lead back', async () => {
  const sitting = await (await sitDown()).becomeLandlord(HAND);
  // The raised 3 must come down when play is handed over. That is why all three buttons rest once
  // the lead is back: nothing is raised, and a lead offers neither pass nor hint.
  tapCards(cards('3'));
  table().handOverPlay();
  await flow();
  expect({ choices: choices(), isGrey: isGrey(), raised: raised() }).toEqual({ choices: '', isGrey: true, raised: '' });
  await sitting.press('CancelTuo');
  expect({ choices: choices(), isGrey: isGrey(), isTrusted: isShown('CancelTuo') }).toEqual({
    choices: '(pass) (hint) (out)',
    isGrey: false,
    isTrusted: false,
  });
});

test("another player's trusteeship leaves raised cards, the round of hints and a pressed button as they are", async () => {
  const sitting = await waiting();
  await facing(sitting, '99');
  pass(0.5);
  sitting.overhear();
  const hint = async () => {
    tap('hint');
    const other = { bTuoGuan: [0, 1, 0], currentUser: 0, gameStatus: M.SUB_S_GAME_START };
    await sitting.hear(M.SUB_S_TUOGUAN, new M.CMD_S_TuoGuan(other));
    return raised();
  };
  // If the message restarted the round of hints, the second one would be TT again.
  expect([await hint(), await hint()]).toEqual(['TT', 'QQ']);
  tap('out');
  await sitting.hear(M.SUB_S_TUOGUAN, new M.CMD_S_TuoGuan({ gameStatus: M.SUB_S_GAME_START }));
  // The pressed button must still rest after the message; waking it would let the same play be
  // sent twice.
  expect(choices()).toBe('pass hint (out)');
});

test('the last two cards and the last one are warned of in place of the count', async () => {
  const sitting = await waiting();
  for (const [count, warning] of [
    [2, 'JumpNum2'],
    [1, 'JumpNum1'],
    [17, 'CardNum'],
  ] as const) {
    // Counts are listed by chair, and chair 1 is seen at view 2. The nines belong to the other two
    // seats.
    await sitting.hear(M.SUB_S_HANDCARDCOUNT, new M.CMD_S_HandCardCount({ bHandCardCount: [9, count, 9] }));
    const shown = table().marks[2].cardBack.children.filter(({ active }) => active);
    expect(shown.map(({ name }) => name)).toEqual([warning]);
  }
});

test('plays are spoken in their player’s voice, and the great ones are celebrated at the seat', async () => {
  const sitting = await waiting();
  const voice = table().get_user_data(2)?.cbGender;
  const heard = listen(/ac_/);
  // A row without a third entry expects no effect. Singles and pairs have a clip for each rank,
  // while the other kinds here share one clip per kind.
  for (const [play, clip, effect] of [
    ['W', 'ac_1_1_17'],
    ['22', 'ac_1_2_15'],
    ['3334', 'ac_1_6'],
    ['34567', 'ac_1_4', 'AniNodeOne'],
    ['334455', 'ac_1_5', 'AniNodeLian'],
    ['333444 56', 'ac_1_8', 'AniNodeAir'],
    ['3333', 'ac_1_10', 'AniNodeBoom'],
    ['wW', 'ac_1_11', 'AniNodeBoom'],
  ]) {
    const playing = () => table().effects.players[0].flatMap(({ node }) => (node.active ? [node.name] : []));
    await facing(sitting, play);
    // `splice(0)` empties the list as it reads it, so each play is compared with its own clip
    // alone.
    expect({ voice: heard.splice(0), effect: playing() }).toEqual({
      voice: [`${clip}_${voice}`],
      effect: effect ? [effect] : [],
    });
    // Two seconds are enough for an effect to end, so the next row does not see the one before.
    pass(2);
    expect(playing()).toEqual([]);
  }
  set_effects_volume(0);
  await facing(sitting, '3');
  expect(heard).toEqual([]);
});
