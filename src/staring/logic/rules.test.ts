/*
 * Checks the rules of play on hands written as short texts, in which w is the black joker and W
 * the red one. The tables fix single cases of leads, answers, hints and the stock rule. In the
 * tables of plays a result is turned back into text before it is compared, so the order of its
 * cards counts too. The last test runs over generated hands and holds the code that searches for
 * plays against the code that judges a selection.
 */
import { expect, test } from 'vitest';
import { cards, faces } from '../../../test/fixtures/staringCards.ts';
import { allHands, allPlays } from '../../../test/fixtures/staringPositions.ts';
import { canOutSelfCardComb, judgeCanOutCombEx, obeysStockRule, readRow, readSelection } from './answers.ts';
import { enCardType, type preCombCard } from './CardDefine107.ts';
import { GetCardsPowerGDY, RemoveCards } from './cards.ts';
import { g_GameLogic107 } from './GameLogic107.ts';
import { allowedHints, getCanOutCardComb, getPlayFirstCards } from './hints.ts';
import { cardsOf } from './plays.ts';

/** As "SHUN 5 w65": type, rank, and the cards in their order. */
const told = (play: preCombCard | undefined) =>
  play ? `${enCardType[play.cardType].slice(3)} ${faces([play.maxCard])} ${faces(play.out_cards)}` : '';

/**
 * Wild 2s are on here, whatever the test itself plays with, so a joker beside a 2 may also be a
 * play to beat. A text that forms no play throws at once and names itself.
 */
function led(text: string) {
  const play = readSelection(undefined, cards(text), true);
  if (!play) throw new Error(`${text} is no play`);
  return play;
}

// A row of two entries expects the same with and without wild 2s; a third entry is the reading
// with them. "KAw" starts at the Q because a line takes the highest run that holds its cards: the
// K has rank 11, but a run of 3 that ends at the ace starts at 12 - 3 + 1 = 10 at most.
test.each([
  ['7', 'DAN 7 7'],
  ['W', ''],
  ['W7', 'DUI 7 7W'],
  ['78', ''],
  ['Ww', 'TIANWANG W wW'],
  ['2W', '', 'DUI 2 2W'],
  ['22w', '', 'SAN_ZHA 2 22w'],
  ['222', 'SAN_ZHA 2 222'],
  ['WA wA', 'SI_ZHA A AAwW'],
  ['9999W', 'WU_ZHA 9 9999W'],
  ['9999Ww', 'LIU_ZHA 9 9999wW'],
  ['56w', 'SHUN 5 w65'],
  ['46w', 'SHUN 4 6w4'],
  ['KAw', 'SHUN Q AKw'],
  ['TJQKwW', 'SHUN 9 WKQJTw'],
  ['KA2', ''],
  ['A23', ''],
  ['556', ''],
  ['3459w', ''],
  ['556w', 'SHUANGSHUN 5 6w55'],
  ['4466wW', 'SHUANGSHUN 4 66wW44'],
  ['4477wW', ''],
  ['5556', ''],
  ['AA22', ''],
])('a lead of %s is "%s"', (text, strict, withWildTwos = strict) => {
  const read = (wildTwos: boolean) => told(readSelection(undefined, cards(text), wildTwos));
  expect([read(false), read(true)]).toEqual([strict, withWildTwos]);
});

// An answering line runs upwards, so "w56" after 345 makes the joker a 4, though the same cards
// led are 5 6 7. "9wW" cannot fill 4 5 6 and falls through to the bomb. The two jokers carry W as
// `maxCard` over a pair but w over a bomb, as different functions build the two answers.
test.each([
  ['5', '6', 'DAN 6 6'],
  ['5', '7', ''],
  ['5', '2', 'DAN 2 2'],
  ['2', '2', ''],
  ['2', 'w', ''],
  ['55', '6w', 'DUI 6 w6'],
  ['55', '2w', ''],
  ['22', 'wW', 'TIANWANG W wW'],
  ['345', '56w', 'SHUN 4 w56'],
  ['345', '567', ''],
  ['345', '4567', ''],
  ['345', '5wW', 'SHUN 4 W5w'],
  ['345', '9wW', 'SAN_ZHA 9 9wW'],
  ['QKA', 'KA2', ''],
  ['3344', '45wW', 'SHUANGSHUN 4 4W5w'],
  ['3344', '44wW', 'SI_ZHA 4 44wW'],
  ['777', '999', 'SAN_ZHA 9 999'],
  ['777', '44w', ''],
  ['777', '4444', 'SI_ZHA 4 4444'],
  ['7777', '222', ''],
  ['7777', 'wW', 'TIANWANG w Ww'],
  ['wW', '2222', ''],
])('after %s, %s is "%s"', (toBeat, text, meaning) => {
  const answer = canOutSelfCardComb(led(toBeat), cards(text), false);
  expect(told(answer)).toBe(meaning);
});

// Nothing of its kind beats a single 2, so "3 44 wW" offers just bombs, by size, then by rank, and
// the two jokers last.
test.each([
  ['', '559K', '9 K 55'],
  ['', 'W', ''],
  ['', '7W', '7W'],
  ['', '333 2 W', '2 333'],
  ['K', 'A22', 'A 2'],
  ['A', 'A22', '2'],
  ['55', '6W2', 'W6'],
  ['55', '66W', '66 66W'],
  ['2', '3 44 wW', '3wW 44W 44wW wW'],
  ['777', '2222w', '2222'],
  ['777', '999 33 w', '999 999w'],
  ['wW', '2222', ''],
])('after "%s", the hints of %s are "%s"', (toBeat, text, hints) => {
  const found = toBeat ? getCanOutCardComb(led(toBeat), cards(text), false) : getPlayFirstCards(cards(text), false);
  expect(found.map((play) => faces(cardsOf(play))).join(' ')).toBe(hints);
});

// Without wild 2s, "2W" is no pair, so the 2 may leave the joker behind; with them the pair must
// go. That exception needs a hand of exactly two cards, so "22" out of "22W" is refused.
test.each([
  ['55', '55W', 1, false, true],
  ['55', '55W', 0, false, false],
  ['55', '55wW', 0, false, true],
  ['5', '5W', 0, false, false],
  ['2', '2W', 0, false, true],
  ['2', '2W', 0, true, false],
  ['22', '22W', 0, false, false],
  ['6', '55', 9, false, false],
])('%s out of %s with a stock of %i and wild 2s %s may go: %s', (play, hand, stock, wildTwos, may) => {
  expect(obeysStockRule(cards(play), cards(hand), stock, wildTwos)).toBe(may);
});

// After 345 the one hint, 456, would strand the W, so the three lines that use it are offered
// instead. For "22W" the pair is refused, and each 2 then comes as a selection of its own.
test.each([
  ['5', '6W', 0, ''],
  ['5', '6W', 1, '6'],
  ['5', '26W', 0, '6 2'],
  ['5', '2W', 0, '2'],
  ['55', '66W', 0, '66W'],
  ['345', '456W', 0, 'W54 6W4 W65'],
  ['', '22W', 0, '2 2'],
])('after "%s", %s with a stock of %i is offered "%s"', (toBeat, text, stock, offered) => {
  const [hand, play] = [cards(text), toBeat ? led(toBeat) : undefined];
  const hints = play ? getCanOutCardComb(play, hand, false) : getPlayFirstCards(hand, false);
  const found = allowedHints(hints, play, hand, stock, false);
  expect(found.map((each) => faces(cardsOf(each))).join(' ')).toBe(offered);
});

test('cards are taken only from where they are, once each, and only the counted ones count', () => {
  expect([[5], [5, 5], [9], []].map((taken) => RemoveCards([5, 6], taken))).toEqual([
    [6],
    undefined,
    undefined,
    undefined,
  ]);
  expect(['57', '7', ''].map((hand) => judgeCanOutCombEx(led('5'), cards(hand)))).toEqual([true, false, false]);
  // Just the first five are sorted: 78, a joker, stays last. 53 and 5 are both fives, and the
  // higher colour goes first.
  expect(g_GameLogic107.SortCardByValueAndColorGDY([5, 53, 18, 79, 35, 78], 5)).toEqual([79, 18, 53, 5, 35, 78]);
  g_GameLogic107.setErCanStead(1);
  expect(g_GameLogic107.judgeCanOutComb(cards('2W9'), 2)?.cardType).toBe(enCardType.CT_DUI);
});

/** With `HANDS`, all thirteen ranks; otherwise those at both ends, where the rules have their corners. */
const RANKS = process.env.HANDS ? '3456789TJQKA2' : '345KA2';

test.each([false, true])(
  'with wild 2s %s, search and selection test agree on every hand, and an answer is read back as it was meant',
  (wildTwos) => {
    const hands = allHands(RANKS).map((text) => ({ text, hand: cards(text) }));
    const faults: string[] = [];
    for (const toBeat of allPlays(hands.map(({ hand }) => hand))) {
      const answering = new Set<string>();
      // Shorter hands come first, so that a hand's parts are known by its time.
      for (const { text, hand } of hands) {
        const answer = canOutSelfCardComb(toBeat, hand, wildTwos);
        // A hand can answer as a whole or through a hand with one card fewer. After a 3, "4"
        // answers, hence "4K" does, and hence "45K".
        if (answer || hand.some((_, k) => answering.has(text.slice(0, k) + text.slice(k + 1)))) answering.add(text);
        const hints = getCanOutCardComb(toBeat, hand, wildTwos).map(cardsOf);
        const arePlayable = hints.every(
          (hint) => RemoveCards(hand, hint) && canOutSelfCardComb(toBeat, hint, wildTwos),
        );
        const reread = answer && readRow(answer.out_cards);
        // Over a bomb the two jokers carry the black one as `maxCard`, but read back they carry
        // the red one, so only their type is compared.
        const isJokers = answer?.cardType === enCardType.CT_TIANWANG;
        const keepsMeaning =
          reread?.cardType === answer?.cardType &&
          (isJokers || GetCardsPowerGDY(reread?.maxCard ?? 0) === GetCardsPowerGDY(answer?.maxCard ?? 0));
        // `>` binds before `!==`: it is a fault to have hints for a hand that cannot answer, and
        // to have none for one that can.
        if (!arePlayable || !keepsMeaning || hints.length > 0 !== answering.has(text))
          faults.push(`${told(toBeat)}: ${text}`);
      }
    }
    expect(faults.slice(0, 5)).toEqual([]);
  },
  1_200_000,
);
