/** The words that both landlord games share: cards, plays, limits. */

/** The high nibble of a card. */
export enum COLOR {
  FANG,
  MEI,
  HONG,
  HEI,
  JOKER,
}

/** The low nibble of a card. */
export const SIZE = {
  _A: 1,
  _2: 2,
  _3: 3,
  _4: 4,
  _5: 5,
  _6: 6,
  _7: 7,
  _8: 8,
  _9: 9,
  _10: 10,
  _J: 11,
  _Q: 12,
  _K: 13,
  _BJOKER: 1,
  _RJOKER: 2,
} as const;

/** What a card is ranked by. */
export enum WEIGHT {
  _3 = 3,
  _4,
  _5,
  _6,
  _7,
  _8,
  _9,
  _10,
  _J,
  _Q,
  _K,
  _A,
  _2,
  _BJOKER,
  _RJOKER,
}

export enum CARD_TYPE {
  CT_INVALID,
  CT_SINGLE,
  CT_DOUBLE,
  CT_THREE,
  /** Straight. */
  CT_ONE_LINE,
  /** Pair straight. */
  CT_DOUBLE_LINE,
  CT_THREE_TAKE_ONE,
  CT_THREE_TAKE_TWO,
  /** Plane. */
  CT_THREE_LINE,
  /** Plane with wings. */
  CT_THREE_LINE_TAKE_ONE,
  /** Plane with pairs. */
  CT_THREE_LINE_TAKE_TWO,
  CT_FOUR_TAKE_TWO,
  CT_BOMB_CARD,
  /** Rocket: both jokers. */
  CT_MISSILE_CARD,
}

/** The groups of spoken clips. */
export enum Audio_Type {
  Audio_Card,
  Audio_Pass,
  Opt_Card,
  Audio_Chat,
  Audio_Warn,
}

/** A face-down card, or an empty slot. */
export const CARD_INVALID = 0;
export const MAX_HAND_CARD = 20;
export const DEALT_COUNT = 17;
/** Nobody, in a chair field of one byte. */
export const INVALID_BYTE_CHAIR = 255;

/** One play. The weight of its key card decides between two plays of one type. */
export class Combo {
  readonly cards: number[];

  constructor(
    readonly type: CARD_TYPE,
    readonly key_card: number,
    cards: readonly number[],
  ) {
    this.cards = [...cards];
  }
}
