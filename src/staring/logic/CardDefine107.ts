/** The words of the staring game: cards, plays and seats. */

export const LOGIC_MASK_COLOR = 0xf0;
export const LOGIC_MASK_VALUE = 0x0f;
/** In a hand, and in any play. */
export const MAX_HAND_CARDS = 6;
export const LESS_SHUNZI_LENGTH = 3;

export enum enCardPoint {
  CP_A = 1,
  CP_2,
  CP_3,
  CP_4,
  CP_5,
  CP_6,
  CP_7,
  CP_8,
  CP_9,
  CP_10,
  CP_J,
  CP_Q,
  CP_K,
  CP_BJ,
  CP_RJ,
}

export enum enCardType {
  CT_NONE,
  CT_DAN,
  CT_DUI,
  CT_SHUN,
  CT_SHUANGSHUN,
  CT_SAN_ZHA,
  CT_SI_ZHA,
  /** The two jokers together. */
  CT_TIANWANG,
  CT_WU_ZHA,
  CT_LIU_ZHA,
  /** No play: it chooses the voice and the clip of a spring. */
  CT_SPRING,
}

/** The view seats. */
export enum MyEnumDir {
  DIR_TOP,
  DIR_LEFT_TOP,
  DIR_LEFT,
  DIR_SELF,
  DIR_RIGHT,
  DIR_RIGHT_TOP,
  DIR_COUNT,
}

export const SELFLCOAL = MyEnumDir.DIR_SELF;

/** A card within a play. */
export interface TCARD {
  realCard: number;
  bJoker: boolean;
  /** The diamond of the rank that a joker stands for; otherwise 0. */
  insteadCard: number;
}

/** A play as the rules recognise it. */
export interface T_COMBCARD {
  cardType: enCardType;
  cardLength: number;
  cards: TCARD[];
  /** Its power is the play's rank: of a sequence or double sequence, the lowest. */
  maxCard: number;
}

/** A play as the table keeps it, and as it travels. */
export interface preCombCard {
  cardType: enCardType;
  maxCard: number;
  out_cards: number[];
  out_count: number;
}

/** Cards by rank: group k holds those of power k + 1, highest suit first. */
export type T_CRADMODLE = number[][];
