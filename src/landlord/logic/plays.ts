/** Which cards make which play, and which play beats which. */
import { type Cards, getAllSameSizeCards, getCardSize, isRocket, isRun, runsOf } from './cards.ts';
import { CARD_TYPE, Combo } from './vocabulary.ts';

/** Gives the key card when the rising groups of `count` cards have the shape. */
type Shape = (groups: Cards[], count: number) => number | undefined;

const ofSize = (groups: Cards[], size: number) => groups.filter((group) => group.length === size);

/** `count` cards with one group of `size` among them, which is the key. */
const around =
  (size: number, count = size): Shape =>
  (groups, given) =>
    given === count ? ofSize(groups, size)[0]?.[0] : undefined;

const line =
  (width: number, least: number): Shape =>
  (groups) =>
    groups.length >= least && ofSize(groups, width).length === groups.length && isRun(groups)
      ? groups[0][0]
      : undefined;

/** Any cards are wings. Where the plane can be read in two ways, the higher one counts. */
const planeWithWings: Shape = (groups, count) => {
  if (count < 8 || count % 4) return;
  const triples = groups.filter((group) => group.length >= 3);
  return runsOf(triples, count / 4)
    .at(-1)
    ?.at(-1)?.[0];
};

const planeWithPairs: Shape = (groups, count) => {
  const triples = ofSize(groups, 3);
  const fits = count >= 10 && triples.length * 5 === count && isRun(triples) && !ofSize(groups, 1).length;
  return fits ? triples.at(-1)?.[0] : undefined;
};

/** The first shape that fits names the play: 333 444 555 666 is a plane, though it could be read with wings. */
const shapes: [CARD_TYPE, Shape][] = [
  [CARD_TYPE.CT_SINGLE, around(1)],
  [CARD_TYPE.CT_DOUBLE, around(2)],
  [CARD_TYPE.CT_THREE, around(3)],
  [CARD_TYPE.CT_ONE_LINE, line(1, 5)],
  [CARD_TYPE.CT_DOUBLE_LINE, line(2, 3)],
  [CARD_TYPE.CT_THREE_TAKE_ONE, around(3, 4)],
  [CARD_TYPE.CT_THREE_TAKE_TWO, (groups, count) => (groups.length === 2 ? around(3, 5)(groups, count) : undefined)],
  [CARD_TYPE.CT_THREE_LINE, line(3, 2)],
  [CARD_TYPE.CT_THREE_LINE_TAKE_ONE, planeWithWings],
  [CARD_TYPE.CT_THREE_LINE_TAKE_TWO, planeWithPairs],
  [CARD_TYPE.CT_FOUR_TAKE_TWO, around(4, 6)],
  [CARD_TYPE.CT_BOMB_CARD, around(4)],
  [CARD_TYPE.CT_MISSILE_CARD, (groups) => (groups.length === 2 && isRocket(groups.flat()) ? groups[0][0] : undefined)],
];

/** The play that the cards make in either game, if any. */
export function cardsToCombo(cards: Cards): Combo | null {
  const groups = getAllSameSizeCards([...cards]);
  for (const [type, shape] of shapes) {
    const key = shape(groups, cards.length);
    if (key !== undefined) return new Combo(type, key, cards);
  }
  return null;
}

const is = (type: CARD_TYPE) => (cards: Cards) => cardsToCombo(cards)?.type === type;

export const isOneLine = is(CARD_TYPE.CT_ONE_LINE);
export const isDoubleLine = is(CARD_TYPE.CT_DOUBLE_LINE);
export const isThreeLine = is(CARD_TYPE.CT_THREE_LINE);
export const isThreeTakeOne = is(CARD_TYPE.CT_THREE_TAKE_ONE);
export const isThreeTakeTwo = is(CARD_TYPE.CT_THREE_TAKE_TWO);
export const isThreeLineTakeOne = is(CARD_TYPE.CT_THREE_LINE_TAKE_ONE);
export const isThreeLineTakeTwo = is(CARD_TYPE.CT_THREE_LINE_TAKE_TWO);

/** Whether `a` beats `b`. */
export function compareTwoCombos(a: Combo, b: Combo) {
  if (a.type === CARD_TYPE.CT_INVALID || b.type === CARD_TYPE.CT_INVALID) return false;
  if (a.type === CARD_TYPE.CT_MISSILE_CARD) return true;
  if (a.type !== b.type) return a.type === CARD_TYPE.CT_BOMB_CARD && b.type < CARD_TYPE.CT_BOMB_CARD;
  return a.cards.length === b.cards.length && getCardSize(a.key_card) > getCardSize(b.key_card);
}
