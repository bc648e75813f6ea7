/*
 * Checks how the player's hand reacts to fingers, how its cards are spaced on screens of different
 * widths, and how it is drawn with and without animation. Tests put known cards into the hand of a
 * landlord who leads, press or drag at the visible edges of the cards, and read back which are
 * raised. Positions count only the visible cards from left to right, starting at 0.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { cards, faces } from '../../test/fixtures/cards.ts';
import { choices, edgeOf, table, tapCards } from '../../test/fixtures/landlordPlayer.ts';
import { sitDown } from '../../test/fixtures/landlordTable.ts';
import { colorAt, pass, press, resize, tap } from '../../test/stage.ts';
import { loadSheets, type Node, visibleSize } from '../engine/index.ts';
import { CARD_SIZE } from '../Public/cards/faces.ts';

const FELT = { x: 480, y: 380 };

/** The player leads with these cards, in this order. */
async function holding(text: string) {
  await (await sitDown()).becomeLandlord('');
  const { cardMgr } = table();
  cardMgr.setSelfHandCards(cards(text));
  // Lets the new hand settle before its places are read.
  pass(0.3);
  return cardMgr;
}

/**
 * Lists the raised cards from high to low, the order in which they lie in the hand.
 */
const raised = () => faces(table().cardMgr.getSelectCard());
const fingerOn = (k: number, id: number) => press(edgeOf(shownPlaces()[k]), id);
const shownPlaces = () => table().cardMgr.selfHandCardArr.filter(({ active }) => active);

/**
 * Leaves the finger down, so that a test can look at the range, move on or lock the hand before it
 * releases.
 */
function dragOver(from: number, to: number) {
  const [start, end] = [from, to].map((k) => edgeOf(shownPlaces()[k]));
  const finger = press(start);
  finger.moveBy({ x: end.x - start.x });
  return finger;
}

test('a drag toggles its range in either direction, also when it leaves the hand; the felt lowers all', async () => {
  await holding('2 A Q T 8 6 4');
  tapCards(cards('Q'));
  // The range runs from T back to A and includes the Q that is already raised. On release A and T
  // go up and Q comes down, which gives AT.
  const finger = dragOver(3, 1);
  // A 1 marks a card that is tinted because the drag covers it.
  expect(shownPlaces().map(({ color }) => +(color !== '#FFFFFF'))).toEqual([0, 1, 1, 1, 0, 0, 0]);
  finger.moveBy({ y: 300 });
  finger.release();
  pass(0.1);
  expect(raised()).toBe('AT');
  // A raised card stands a sixth of its height above the others.
  expect(shownPlaces().map(({ y }) => y / (CARD_SIZE.h / 6))).toEqual([0, 1, 0, 1, 0, 0, 0]);
  expect(shownPlaces().every(({ color }) => color === '#FFFFFF')).toBe(true);

  dragOver(5, 6).release();
  expect(raised()).toBe('AT64');
  tap(FELT);
  expect(raised()).toBe('');
});

test('a finger that rests on felt or card leaves the others their cards, and quick taps all count', async () => {
  await holding('2 A Q T 8 6 4');
  const resting = press(FELT, 1);
  dragOver(1, 3).release();
  expect(raised()).toBe('AQT');
  // Two fingers press the 6 while both are down, and it still counts as raised once.
  const [first, second, third] = [fingerOn(4, 2), fingerOn(5, 3), fingerOn(5, 4)];
  for (const finger of [first, second, third, resting]) finger.release();
  expect(raised()).toBe('AQT86');

  const onCard = fingerOn(0, 1);
  const sweep = dragOver(6, 5);
  // With other fingers on the cards, a tap on the felt does not lower the hand. The 2 stays up,
  // and the sweep lowers the 6 and raises the 4: 2AQT84.
  tap(FELT);
  for (const finger of [sweep, onCard]) finger.release();
  expect(raised()).toBe('2AQT84');
});

test.each([
  [960, 20],
  [1138, 17],
  [1385, 17],
  [1385, 13],
  [1385, 12],
])('on a screen %d wide each of %d cards shows its large picture whole or not at all', async (width, count) => {
  await holding('2222 AAAA KKKK QQQQ JJJJ'.replaceAll(' ', '').slice(0, count));
  await loadSheets(['cards']);
  // Registered before the resize, so the screen is restored even if an expectation fails.
  onTestFinished(() => resize());
  resize(width);
  const places = shownPlaces();
  const step = places[1].x - places[0].x;
  // Measures x from the card's left edge. A colour counts as blank when each of its channels
  // starts with F, so #FAF8F0 is paper and #E02020 is ink.
  const isInked = (place: Node, x: number) => {
    const color = colorAt(place.toWorld({ x: x - CARD_SIZE.w / 2, y: -25 }));
    return !/^#(F.){3}$/.test(color);
  };
  // Just before the shade of the next card, and in the picture's middle.
  expect(places.slice(0, -1).filter((place) => isInked(place, step - 7))).toEqual([]);
  expect({ isLastInked: isInked(places[count - 1], 79), isFirstWide: step > 90 && isInked(places[0], 79) }).toEqual({
    isLastInked: true,
    isFirstWide: count === 12,
  });
});

test('a hand that is locked under the finger drops the drag, and takes no orders', async () => {
  const hand = await holding('2 A Q');
  const finger = dragOver(0, 2);
  // Locking comes between press and release. The drag must neither raise cards on release nor
  // leave its tint behind, and setCardsUp has no effect on a locked hand.
  hand.setSelfHandCardCanTouch(false);
  finger.release();
  hand.setCardsUp(cards('A'), true);
  pass(0.2);
  expect(raised()).toBe('');
  expect(shownPlaces().map(({ y, color }) => `${y} ${color}`)).toEqual(Array(3).fill('0 #FFFFFF'));
});

// The second hand also holds nine singles from J to 3, but the four pairs are chosen. The third
// holds two runs of five, KQJT9 and 76543, and the lower one stays up.
test.each([
  ['9 7 6 5 4 3', '76543'],
  ['J T 9 8 7 66 55 44 33', '66554433'],
  ['K Q J T 9 7 6 5 4 3', '76543'],
])('a sweep over %s, which is no play, leaves %s raised', async (hand, line) => {
  await holding(hand);
  dragOver(0, cards(hand).length - 1).release();
  expect({ raised: raised(), choices: choices() }).toEqual({ raised: line, choices: '(pass) (hint) out' });
});

test('a selection is completed only once, until all of it has been lowered', async () => {
  await holding('9 7 6 5 4 3');
  dragOver(0, 5).release();
  // Adding the 9 by hand is respected, though it makes the selection unplayable; brackets mark a
  // button that is disabled.
  tapCards(cards('9'));
  expect({ raised: raised(), choices: choices() }).toEqual({ raised: '976543', choices: '(pass) (hint) (out)' });
  // This sweep lowers all six cards. With nothing raised, the next one is completed to 76543
  // again.
  dragOver(0, 5).release();
  dragOver(0, 5).release();
  expect(raised()).toBe('76543');
});

test('twelve cards span the screen, whatever its shape; eleven keep the step of a dealt hand', async () => {
  onTestFinished(() => resize());
  const hand = await holding('3456789TJQKA');
  const span = () => (shownPlaces().at(-1)?.x ?? 0) - shownPlaces()[0].x + CARD_SIZE.w;
  resize(1280, 640);
  expect(span()).toBeCloseTo(visibleSize.width);
  hand.setSelfHandCards(cards('3456789TJQK'));
  pass(0.3);
  // A dealt hand has 17 cards and so 16 steps: (1280 - 126) / 16 = 72.125. Eleven cards need ten
  // of them plus one card's width, 847.25 in all.
  expect(span()).toBeCloseTo(((1280 - 126) / 16) * 10 + 126);
});

test('an animated draw shows the last card first and then allows touch; a later draw ends it', async () => {
  const hand = await holding('3');
  const dealt = cards('3456789TJQKA 33445');
  hand.setSelfHandCards(dealt, 17, true);
  pass(0.1);
  // Halfway through, the places 8 to 16 are visible, which makes nine, and touch is still off.
  expect({ places: shownPlaces().length, first: shownPlaces()[0].name, isTouchable: hand.bSelfCardCanTouch }).toEqual({
    places: 9,
    first: 'card8',
    isTouchable: false,
  });
  pass(0.1);
  expect({ places: shownPlaces().length, isTouchable: hand.bSelfCardCanTouch }).toEqual({
    places: 17,
    isTouchable: true,
  });

  hand.setSelfHandCards(dealt, 17, true);
  // A plain draw right after an animated one must stop it, or the 17 cards would go on appearing
  // over the single 2.
  hand.setSelfHandCards(cards('2'));
  pass(1);
  expect(shownPlaces()).toHaveLength(1);
});

test('more cards than places, or a seat that does not exist, change nothing', async () => {
  const hand = await holding('2 A');
  const complaint = vi.spyOn(console, 'error').mockImplementation(() => {});
  onTestFinished(() => complaint.mockRestore());
  // A valid play goes first, so that the refused ones have something they could spoil.
  hand.showOutCard(0, true, cards('33'));
  hand.setSelfHandCards(Array(21).fill(3));
  hand.showOutCard(0, true, Array(21).fill(3));
  hand.showOutCard(3, true, cards('4'));
  // One complaint each for 21 cards in the hand, 21 on the table and seat 3.
  expect(complaint).toHaveBeenCalledTimes(3);
  expect(faces(hand.gethanddata())).toBe('2A');
  expect(hand.outCardNode[0].node.children.filter(({ active }) => active)).toHaveLength(2);
});
