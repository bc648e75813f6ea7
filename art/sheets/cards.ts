/** The card atlas: a frame for each card byte, the back as "00", and what a hand lays over its cards. */
import { BIG_JOKER, DECK, getColor, getSize, SMALL_JOKER } from '../../src/landlord/logic/cards.ts';
import { CARD_SIZE, frameName } from '../../src/Public/cards/faces.ts';
import { palette } from '../../src/Public/kit/palette.ts';
import { cardBack, cardBlank, playingCard, type Suit } from '../kit/cards.ts';
import { box } from '../kit/pen.ts';
import { picture, type Sheet } from '../sheet.ts';

const field = { ...CARD_SIZE, scale: 1.6 };
/** By the two nibbles of a card. */
const suits: Suit[] = ['diamond', 'club', 'heart', 'spade', 'joker'];
const ranks = ['A', '2', '3', '4', '5', '6', '7', '8', '9', '10', 'J', 'Q', 'K'];

/** Parts a card from the one that it lies on. */
const leftShade = [5, 3.2, 1.5].map((way) =>
  box({ x: -way, y: 1, w: 40, h: field.h - 1, r: 15, fill: palette.night, alpha: 0.09 }),
);

function face(card: number) {
  const suit = suits[getColor(card)];
  const rank = (suit === 'joker' ? ['small', 'big'] : ranks)[getSize(card) - 1];
  return picture(field, leftShade, playingCard({ w: field.w, suit, rank }));
}

export default {
  ...Object.fromEntries(DECK.map((card) => [`cards/${frameName(card)}`, face(card)])),
  // The jokers, as the staring game numbers them.
  'cards/4e': face(SMALL_JOKER),
  'cards/4f': face(BIG_JOKER),
  'cards/00': picture(field, leftShade, cardBack({ w: field.w })),
  'cards/blank': picture(field, cardBlank({ w: field.w })),
  'cards/cover': picture({ w: 32, slice: 15 }, box({ w: 32, h: 32, r: 14.4, fill: palette.night, alpha: 0.42 })),
} satisfies Sheet;
