/** What happens at a table while the page is hidden: the board knows it, and nothing of it plays when the page shows. */
import { expect, onTestFinished, test } from 'vitest';
import { type Node, setBackground } from '../src/engine/index.ts';
import { sceneRoot } from '../src/engine/scenes.ts';
import * as duelMessages from '../src/landlord2/logic/GameMessage110.ts';
import * as landlordMessages from '../src/landlord3/logic/GameMessage106.ts';
import { AT_PENG } from '../src/mahjong/common/GameData.ts';
import * as Mahjong from '../src/mahjong/common/GameMessage.ts';
import { enCardType } from '../src/staring/logic/CardDefine107.ts';
import * as Staring from '../src/staring/logic/GameMessage107.ts';
import { REFRESH } from '../src/zodiac/logic/GameMessage315.ts';
import { cards } from './fixtures/cards.ts';
import * as duel from './fixtures/duelTable.ts';
import * as landlord from './fixtures/landlordTable.ts';
import * as mahjong from './fixtures/mahjongTable.ts';
import * as staring from './fixtures/staringTable.ts';
import * as zodiac from './fixtures/zodiacTable.ts';
import { pass } from './stage.ts';

const SETTLED_SECONDS = 6;
/**
 * The first table is read after six seconds and the second right after its events, so anything
 * that runs by the clock may differ and is left out by its path.
 */
const CLOCK = /clock|time/i;
/**
 * Both landlord tables take this play: chair 0 puts down four threes, and the turn goes to chair
 * 1.
 */
const BOMB = { wOutCardUser: 0, wCurrentUser: 1, bCardData: cards('3333') };

/** Each sits down, and gives what the room then tells. */
const TABLES: Record<string, () => Promise<() => Promise<unknown>>> = {
  async mahjong() {
    const sitting = await mahjong.sitDown();
    await sitting.pretend();
    const nChair = sitting.chair(2);
    // Only what stands in the returned function happens out of sight. The steps before it run
    // while the page still shows, so both sittings of the test reach the same starting point.
    return async () => {
      await sitting.hear(Mahjong.ASS_DICE, new Mahjong.CMD_S_GameDice({ nDice1: 3, nDice2: 4 }));
      await sitting.plays(3, '5d');
      const claim = { nChair, dwAction: AT_PENG, nPos: 1 };
      await sitting.hear(Mahjong.ASS_PLAYING_MAH_ACTION, new Mahjong.CMD_S_PlayingMahAction(claim));
      await sitting.hear(Mahjong.ASS_ACTION_TYPE, new Mahjong.CMD_S_ActionType({ nChair, dwActionType: AT_PENG }));
      const payment = { type: Mahjong.ZIMO, llWinLose: [300, -100, -100, -100] };
      await sitting.hear(Mahjong.ASS_WIN_LOSE, new Mahjong.CMD_S_WinLose(payment));
      await sitting.hear(Mahjong.ASS_GET_GIFT, new Mahjong.CMD_S_GetGift({ chair: nChair, gift: 3 }));
    };
  },
  async 'landlord for three'() {
    const sitting = await (await landlord.sitDown()).becomeLandlord('3 44 55 6 7 88 9 TT J QQ K A | | | A 2 W');
    return () => sitting.hear(landlordMessages.SUB_S_OUT_CARD, new landlordMessages.CMD_S_OutCard(BOMB));
  },
  async 'landlord for two'() {
    const sitting = await (await duel.sitDown()).becomeLandlord();
    return () => sitting.hear(duelMessages.SUB_S_OUT_CARD, new duelMessages.CMD_S_OutCard(BOMB));
  },
  async 'the staring game'() {
    const sitting = await (await staring.sitDown()).deal('3 9 9 K W | 4 7 7 J J | 6 6 8 Q Q | 6 8 8 Q J > 2 5', 1);
    // out_count has to agree with the list of cards, here three sevens.
    const bomb = { chair: 1, cardType: enCardType.CT_SAN_ZHA, out_cards: cards('777'), out_count: 3 };
    return async () => {
      await sitting.hear(Staring.CMD_C_OUT_CARDS, new Staring.CMD_C_PlayOutCard(bomb));
      for (const chair of [0, 2])
        await sitting.hear(Staring.CMD_SINGLE_CARD, new Staring.CMD_S_Single_Card({ chair, card: cards('5')[0] }));
    };
  },
  async 'the zodiac table'() {
    const sitting = await zodiac.sitDown();
    await sitting.wait(2.2);
    await sitting.board([0, 11, 2, 3, 4, 5, 11, 7, 8, 0]);
    // No wait is written between these events, so later ones can arrive while the effects of
    // earlier ones are still under way.
    return async () => {
      await sitting.hits(0, 3, 4);
      await sitting.kills(0, 1);
      await sitting.refresh(1, 5, REFRESH.fills);
      await sitting.refresh(2, 6, REFRESH.replaces);
      await sitting.kills(0, 4);
      await sitting.tiles([0x21, 0x22, 0x23, 0x24], 4);
      await sitting.prize(80);
    };
  },
};

/**
 * A node that is inactive, fully transparent or scaled to nothing ends the walk, and its children
 * are left out with it. Only path and opacity are compared, so a wrong position or text would not
 * show here.
 */
const inView = (node: Node): string[] =>
  node.active && node.opacity && node.scaleX ? [`${node.path} ${node.opacity}`, ...node.children.flatMap(inView)] : [];
const look = () => inView(sceneRoot()).filter((path) => !CLOCK.test(path));

test.each(Object.entries(TABLES))('%s', async (_name, sitDown) => {
  // The background flag outlives a test. If an expectation or a message throws while the page is
  // hidden, the next table would otherwise start hidden.
  onTestFinished(() => setBackground(false));
  const happen = await sitDown();
  await happen();
  const atOnce = look();
  pass(SETTLED_SECONDS);
  const settled = look();
  // Guards the test itself: if the events set nothing moving that look() can see, the comparisons
  // below would pass without proving anything.
  expect(atOnce).not.toEqual(settled);

  // A new sitting goes through the same setup, so what the first one settled to is the measure for
  // this one.
  const happenUnseen = await sitDown();
  pass(1);
  setBackground(true);
  await happenUnseen();
  setBackground(false);
  // No time has passed since the page came back, so an effect that was kept for its return, or a
  // board that lags behind, shows up here.
  expect(look()).toEqual(settled);
  pass(SETTLED_SECONDS);
  // Catches what was only put off: an effect that starts some time after the return would leave a
  // different picture.
  expect(look()).toEqual(settled);
});
