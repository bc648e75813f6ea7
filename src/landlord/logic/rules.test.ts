/*
 * Runs the card logic of two landlord games over hands written as text and compares the answers as
 * text again. `cards` turns '333 4' into card numbers and `faces` turns numbers back, so the
 * tables of plays leave suits out. The checks climb from sorting through recognising and comparing
 * plays to the hints, which are also set against a search through every choice of cards.
 */
import { describe, expect, test } from 'vitest';
import { cards, faces } from '../../../test/fixtures/cards.ts';
import { BCT_TYPE } from '../../landlord2/logic/GameDefine110.ts';
import { GameLogic as GameLogic110 } from '../../landlord2/logic/GameLogic110.ts';
import { CARD_TYPE, type Combo } from '../../landlord3/logic/GameDefine106.ts';
import { GameLogic } from '../../landlord3/logic/GameLogic106.ts';
import { DECK } from './cards.ts';
import { HintList } from './HintList.ts';

const three = new GameLogic();
const two = new GameLogic110();
/**
 * The cast hides a null, which cardsToCombo gives for cards that make no play; the table of such
 * texts counts on it.
 */
const play = (text: string) => three.cardsToCombo(cards(text)) as Combo;
const said = (combos: Combo[]) => combos.map((combo) => faces(combo.cards)).join(' ');

test('cards sort by weight, then suit, or by the size of their group', () => {
  expect(three.sortCardsBySizeUp([0x32, 0x42, 0x23, 0x01, 0x03, 0x41, 0x0d])).toEqual([
    0x03, 0x23, 0x0d, 0x01, 0x32, 0x41, 0x42,
  ]);
  expect(three.sortCardsBySizeDown([0x32, 0x23, 0x01, 0x03])).toEqual([0x32, 0x01, 0x23, 0x03]);
  expect(three.sortCardsByCount([0x03, 0x04, 0x14, 0x24, 0x05])).toEqual([0x24, 0x14, 0x04, 0x05, 0x03]);
});

describe('recognition', () => {
  // Straights and bare planes are keyed by their lowest card, planes with wings by their highest
  // triple. Twelve cards in '333 555 666 777' mean three triples and three wings; 555 666 777 run
  // on, so 333 are the wings and 7 is the key.
  test.each([
    ['W', 'SINGLE', 'W', true],
    ['22', 'DOUBLE', '2', true],
    ['777', 'THREE', '7', true],
    ['Ww', 'MISSILE_CARD', 'w', true],
    ['5555', 'BOMB_CARD', '5', true],
    ['222 3', 'THREE_TAKE_ONE', '2', true],
    ['33 444', 'THREE_TAKE_TWO', '4', false],
    ['TJQKA', 'ONE_LINE', 'T', true],
    ['55 33 44', 'DOUBLE_LINE', '3', true],
    ['333 444 555 666', 'THREE_LINE', '3', true],
    ['333 444 55', 'THREE_LINE_TAKE_ONE', '4', true],
    ['3333 4444', 'THREE_LINE_TAKE_ONE', '4', true],
    ['333 444 5555', 'THREE_LINE_TAKE_TWO', '4', false],
    ['3333 444 5', 'THREE_LINE_TAKE_ONE', '4', true],
    ['333 555 666 777', 'THREE_LINE_TAKE_ONE', '7', true],
    ['QQQ KKK AAA 222', 'THREE_LINE_TAKE_ONE', 'A', true],
    ['333 444 555 666 777 8', 'THREE_LINE_TAKE_ONE', '7', true],
    ['333 444 55 66', 'THREE_LINE_TAKE_TWO', '4', false],
    ['4444 wW', 'FOUR_TAKE_TWO', '4', true],
    ['4444 55', 'FOUR_TAKE_TWO', '4', false],
  ])('%s is %s keyed by %s; three players may play it: %s', (text, type, key, admitted) => {
    expect({ type: CARD_TYPE[play(text).type], key: faces([play(text).key_card]) }).toEqual({
      type: `CT_${type}`,
      key,
    });
    // `three` turns down pairs as wings even where cardsToCombo names the type, while `two` takes
    // every row.
    expect(three.getAllCombs(cards(text))).toHaveLength(admitted ? 1 : 0);
    expect(two.getAllCombs(cards(text))[0].type).toBe(play(text).type);
  });

  // A two cannot join a run, a straight needs five cards and a pair straight three pairs, the
  // jokers are no pair, and a four takes two cards but not two pairs.
  test.each([
    '',
    '34',
    'JQKA2',
    '3456',
    '33 44',
    'AAA 222',
    '333 wW',
    '4444 5',
    '4444 55 66',
    '333 555 67',
    '333 444 55 66 7',
  ])('"%s" is no play', (text) =>
    expect({ play: play(text), combinations: two.getAllCombs(cards(text)) }).toEqual({ play: null, combinations: [] }),
  );

  test('the play check keys by the lowest card', () => {
    expect(faces([three.getAllCombs(cards('222 3'))[0].key_card])).toBe('3');
  });

  // 'AAAA 34' is a four with two cards and no bomb, so it does not beat 3333; '444 3' beats '333
  // W' on the triples alone.
  test.each([
    ['wW', '2222', true],
    ['2222', 'wW', false],
    ['2222', 'AAAA', true],
    ['3333', '3456789TJQKA', true],
    ['AAAA 34', '3333', false],
    ['33', '33', false],
    ['456789', '34567', false],
    ['444 3', '333 W', true],
    ['222', '33', false],
  ])('%s beats %s: %s', (a, b, beats) => expect(three.compareTwoCombos(play(a), play(b))).toBe(beats));
});

describe('hints', () => {
  // Lone cards come before those broken out of a pair or triple, so 4 and 5 follow the 2, and the
  // sixes and jokers are not offered singly. The slice ends at 666637, the first four with two
  // cards.
  test('a new trick offers every type in its order', () => {
    expect(said(three.hintAllOut(cards('3 44 555 6666 79TJQKA2 wW')).slice(0, 33))).toBe(
      '3 7 9 T J Q K A 2 4 5 44 55 555 5553 5557 5559 555T 555J 555Q 555K 555A 5552 5554 55544 ' +
        '34567 9TJQK TJQKA 9TJQKA 445566 6666 wW 666637',
    );
  });

  test.each([
    ['333 4', '', '3334'],
    ['A wW', '2', 'wW'],
    ['555 666 789', '333 444 56', '55566678 55566679 55566689'],
    ['555 666 77 9', '333 444 56', '55566697 55566677'],
    ['555 666 77 999 J', '333 444 56', '555666J7 55566677 555666J9 55566679 55566699'],
    ['555 666 77 999', '333 444 55 66', '5556667799'],
    ['4444 9999 wW', '5555', '9999 wW'],
    ['9999 3 44 555', '8888 34', '999934 999935 999945 9999'],
    ['2222', 'wW', ''],
  ])('%s on "%s" offers %s', (hand, previous, offered) => {
    // An empty text gives a null previous play, so '333 4' is offered whole as an opening.
    // Otherwise plays of the same type come first and bombs after: on '8888 34' it is 999934 to
    // 999945 and then 9999.
    expect(said(two.hintAllOut(cards(hand), play(previous)))).toBe(offered);
  });

  test('what cannot be played is not offered', () => {
    const hand = cards('3333 44 555 666 88');
    // hintAllOut does not ask whether the game admits a play: 55544 is a triple with a pair, which
    // `three` refuses, and 33334488 is no play at all.
    expect(said(three.hintAllOut(hand)).split(' ')).toEqual(
      expect.arrayContaining(['55544', '33334488', '5556664488']),
    );
    for (const { cards } of three.playableHints(hand)) expect(three.getAllCombs(cards)).toHaveLength(1);
    // Read as a whole these twelve cards are a bare plane, which does not beat one with wings.
    expect(three.playableHints(cards('777 888 999 TTT'), play('333 444 555 JQK'))).toEqual([]);
  });

  test('the list is empty only when no choice of cards beats the play', () => {
    // The fixed seed gives the same hands in each run: 7 leads to 7 * 16807 = 117649, and so on.
    let seed = 7;
    const draw = (from: readonly number[], count: number) => {
      const rest = [...from];
      return Array.from({ length: count }, () => {
        seed = (seed * 16807) % 2147483647;
        return rest.splice(seed % rest.length, 1)[0];
      });
    };
    const crowded = DECK.filter((card) => three.getCardSize(card) < 9);
    for (let round = 0; round < 60; round += 1) {
      const [hand, other] = [draw(crowded, 11), draw(crowded, 14)];
      // Every answer in eleven cards: 2 ** 11 - 1 = 2047 choices before those alike but for suits
      // drop out. playOf makes the plays, since it keeps the key that compareTwoCombos needs and
      // getAllCombs does not.
      const held = [1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11]
        .flatMap((count) => three.getNoSameArr(three.getAllNumbersCombo(hand, count)))
        .flatMap((choice) => three.playOf(choice) ?? []);
      for (const previous of three.playableHints(other).flatMap(({ cards }) => three.playOf(cards) ?? [])) {
        const beatable = held.some((answer) => three.compareTwoCombos(answer, previous));
        expect(three.playableHints(hand, previous).length > 0, `${faces(hand)} on ${faces(previous.cards)}`).toBe(
          beatable,
        );
      }
    }
  });

  test('selections go by position, and lists that differ in suits only count once', () => {
    expect(three.getAllNumbersCombo([1, 2, 3, 4], 2).join(' ')).toBe('1,2 1,3 1,4 2,3 2,4 3,4');
    const ways = three.getNoSameArr(three.getAllNumbersCombo(cards('3 4 3 4'), 2));
    expect(ways.map(faces)).toEqual(['34', '33', '44']);
  });

  test('the button goes round the list', () => {
    const list = new HintList();
    list.init(['3', '4'].map(play));
    expect(said([1, 2, 3].flatMap(() => list.getNextHint() ?? []))).toBe('3 4 3');
    list.clear();
    expect(list.getNextHint()).toBeNull();
  });
});

// Where two types fit, a joker counts before a pair, one suit before a run, and a triple or pair
// before small cards. Q K A is a run but K A 2 is not; nine is still small, ten is not.
test.each([
  [[0x09, 0x19, 0x41], 'BCT_ONE_JOKER'],
  [[0x42, 0x19, 0x41], 'BCT_TWO_JOKER'],
  [[0x03, 0x04, 0x05], 'BCT_SAME_COLOR'],
  [[0x0c, 0x1d, 0x01], 'BCT_ONE_LINE'],
  [[0x0d, 0x11, 0x02], 'CT_NULL'],
  [[0x03, 0x13, 0x23], 'BCT_THREE'],
  [[0x03, 0x13, 0x29], 'BCT_DOUBLE'],
  [[0x03, 0x15, 0x29], 'BCT_ALL_SMALL'],
  [[0x03, 0x15, 0x2a], 'CT_NULL'],
])('the bottom cards %j make %s', (bottom, type) => expect(BCT_TYPE[two.getTopCardType(bottom)]).toBe(type));
