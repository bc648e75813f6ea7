/** What every card game knows of a card: its byte names its picture. */

export type Cards = readonly number[];

export const CARD_SIZE = { w: 126, h: 173 };

/** The card's frame in the card atlas; "00" is the back. */
export const frameName = (card: number) => card.toString(16).padStart(2, '0');
