/** What the card counter of both landlord games counts. */
import { BIG_JOKER, type Cards, getSameSizeCard, SMALL_JOKER } from './cards.ts';

/** A card of each face, in the order of the counts: 大王, 小王, 2, A, K … 3. */
export const COUNTED_FACES = [BIG_JOKER, SMALL_JOKER, 2, 1, 13, 12, 11, 10, 9, 8, 7, 6, 5, 4, 3];

/** In place of a chair: the player has no counter. */
export const NO_COUNTER = 99;

export const countByFace = (cards: Cards) => COUNTED_FACES.map((face) => getSameSizeCard(cards, face).length);
