/*
 * Plays the bidding of the three-player table against a simulated server and checks which buttons
 * the player gets. Some tests deal a hand and press the real buttons; others feed in a single
 * report and look only at the offer that follows. Both read the result from the stage, through the
 * button names, the marks at the seats and the number of cards that lie face up.
 */
import { expect, test } from 'vitest';
import { choices, table } from '../../test/fixtures/landlordPlayer.ts';
import { listen, sitDown } from '../../test/fixtures/landlordTable.ts';
import { flow } from '../../test/fixtures/memoryLines.ts';
import { isShown, shown, tap, texts } from '../../test/stage.ts';
import { sceneRoot } from '../engine/scenes.ts';
import { nodeAt } from '../engine/touch.ts';
import * as M from './logic/GameMessage106.ts';

const WEAK = '333 44 55 66 7 88 99 J Q K';
/**
 * A card that lies face down is a 0 in the hand's data, so counting what is truthy counts the open
 * cards.
 */
const faceUp = () => table().cardMgr.gethanddata().filter(Boolean).length;

test('looking turns the cards up; grabbing brings the bottom cards, the hat and the lead', async () => {
  const sitting = await (await sitDown(1, { gender: 0 })).deal(`${WEAK} | wW`);
  const heard = listen(/ac_/);
  expect({ choices: choices(), faceUp: faceUp(), clock: texts('Player_1/Clock') }).toEqual({
    choices: 'kanpai menzhua',
    faceUp: 0,
    clock: ['15'],
  });
  // The place is noted before the press, because the look button is gone afterwards.
  const finger = shown('BtnKanPai').toWorld();
  await sitting.press('BtnKanPai');
  // The second tap of a hasty finger comes down on a refusal.
  expect(nodeAt(sceneRoot(), finger)?.name).toBe('BtnBuZhua');
  // This tap hits the button that declines, yet the expectation below still finds both choices on
  // offer. The button ignores a tap that comes this early.
  tap(finger);
  await flow();
  expect({ choices: choices(), faceUp: faceUp(), hasLooked: isShown('Player_1/KanPai') }).toEqual({
    choices: 'buzhua zhualand',
    faceUp: 17,
    hasLooked: true,
  });
  // After this pause the new buttons do accept a press.
  await sitting.wait(0.4);
  await sitting.press('BtnZhuaLand');
  expect({ choices: choices(), faceUp: faceUp(), hasLooked: isShown('Player_1/KanPai') }).toEqual({
    choices: '',
    faceUp: 20,
    hasLooked: false,
  });
  expect(['1/Chair/Head/LandFlag', '0/Chair/Head/FarmerFlag'].map((path) => isShown(`Player_${path}`))).toEqual([
    true,
    true,
  ]);

  await sitting.until(choices);
  expect({ choices: choices(), hasDoubled: isShown('Player_2/Dao') }).toEqual({ choices: 'bula la', hasDoubled: true });
  await sitting.press('BtnLa');
  // The first four characters, "ac_3", are cut off before matching. Otherwise the 3 of the table
  // would match in clips such as ac_3_5_0. What remains are the player's look, grab and redouble.
  expect(heard.filter((clip) => /_[137]_/.test(clip.slice(4)))).toEqual(['ac_3_1_0', 'ac_3_3_0', 'ac_3_7_0']);
  await sitting.until(choices);
  expect({ choices: choices(), hasDoubled: isShown('Player_2/Dao') }).toEqual({
    choices: '(pass) (hint) (out)',
    hasDoubled: false,
  });
  // One double and one redouble make 2 x 2 = 4 at this seat.
  expect(texts('Player_2/Chair/Head/beiSp')).toEqual(['4', '倍']);
});

test('a finger that is still getting ready when the cards are dealt makes no bid', async () => {
  const sitting = await sitDown();
  const finger = shown('FreeButtons/ReadyBtn').toWorld();
  // The deal is fixed with chair 0 first, so the player is the one who gets buttons right after
  // pressing ready.
  sitting.world.fixedDeals.push({ kind: M.KIND_ID, first: 0, heaps: [] });
  await sitting.press('FreeButtons/ReadyBtn');
  await sitting.until(choices, 60);
  // Confirms that the blind grab has come up exactly where the ready button was; without this the
  // tap would prove nothing.
  expect(nodeAt(sceneRoot(), finger)?.name).toBe('BtnMenZhua');
  tap(finger);
  await flow();
  expect(choices()).toBe('kanpai menzhua');
});

test('who must grab gets that button alone, also after a reconnect', async () => {
  const sitting = await (await sitDown()).deal('wW');
  await sitting.press('BtnKanPai');
  expect(choices()).toBe('bizhua');
  await sitting.reconnect();
  expect({ choices: choices(), faceUp: faceUp() }).toEqual({ choices: 'bizhua', faceUp: 17 });
});

/**
 * Later fields win in the spread, so a row can replace bAction. A row that leaves out bCurrentUser
 * means chair 0, the player's.
 */
const look = (more: object) => new M.CMD_S_KanPai_MenZhua({ bAction: M.ACTION_LOOK, bActionUser: 2, ...more });

// In the fourth row the current user and the landlord are both chair 0 and bIsNextActionLa is
// unset, so neither offer in OnSubSDao applies.
test.each([
  ['declining is used up', M.SUB_S_KANPAI_MENZHUA, look({ bExceedMaxTimes: 1 }), 'zhualand'],
  ['a blind grab obliges to double', M.SUB_S_KANPAI_MENZHUA, look({ bAction: 2, bIsMustDao: 1 }), 'bidao'],
  ['nobody is next', M.SUB_S_KANPAI_MENZHUA, look({ bCurrentUser: 255 }), ''],
  ['the landlord is next, but not to redouble', M.SUB_S_DAO, new M.CMD_S_Dao({ bActionUser: 2, bBankUser: 0 }), ''],
  ['a farmer follows a redouble', M.SUB_S_LA, new M.CMD_S_La({ bActionUser: 2, bLa: 1 }), 'budao dao'],
])('when %s', async (_, sub, report, offered) => {
  const sitting = await (await sitDown()).deal('', 2);
  await sitting.hear(sub, report);
  expect(choices()).toBe(offered);
});

test('when nobody has taken the place, the first bidder grabs blind without being asked', async () => {
  const sitting = await (await sitDown()).deal();
  // Takes away the buttons of the deal, so that the grab can only come from the report.
  table().buttons.withdraw();
  // bZhuaLand is left out, which makes this a refusal. It leads to offerLook(1), which sends the
  // blind grab, and the answer brings the hand to 17 + 3 = 20 open cards.
  await sitting.hear(M.SUB_S_ZHUALAND, new M.CMD_S_ZhuaLand({ bActionUser: 2, noPlayerCatchLand: 1 }));
  expect({ choices: choices(), hasGrabbed: isShown('Player_1/MenZhua'), faceUp: faceUp() }).toEqual({
    choices: '',
    hasGrabbed: true,
    faceUp: 20,
  });
});
