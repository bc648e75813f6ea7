/** The definitions of the two-player game. */
export * from '../../landlord/logic/vocabulary.ts';

export const MAX_PLAYER = 2;
export const MOST_ROBS = 4;
/** The cards that are dealt to nobody. */
export const UNUSED_COUNT = 9;

/** What a bidder can say: call the landlord (jiao), rob them (qiang), and the refusals (bu). */
export enum Opt_Type {
  Opt_BuJiao,
  Opt_Jiao,
  Opt_Qiang,
  Opt_BuQiang,
}

/** What the three bottom cards make. */
export enum BCT_TYPE {
  CT_NULL,
  BCT_ONE_JOKER,
  BCT_DOUBLE,
  BCT_ONE_LINE,
  BCT_THREE,
  BCT_TWO_JOKER,
  BCT_ALL_SMALL,
  BCT_SAME_COLOR,
}

/** What each of them multiplies the hand by. */
export const BONUS: Record<BCT_TYPE, number> = {
  [BCT_TYPE.CT_NULL]: 1,
  [BCT_TYPE.BCT_ONE_JOKER]: 2,
  [BCT_TYPE.BCT_DOUBLE]: 2,
  [BCT_TYPE.BCT_ONE_LINE]: 3,
  [BCT_TYPE.BCT_THREE]: 3,
  [BCT_TYPE.BCT_TWO_JOKER]: 4,
  [BCT_TYPE.BCT_ALL_SMALL]: 3,
  [BCT_TYPE.BCT_SAME_COLOR]: 3,
};

/** The base score is a number. */
export const BASESCORE_FIXED = 1;
/** The base score is the server's description. */
export const BASESCORE_FLOAT = 2;

/** Why a hand has ended. */
export const GER_NORMAL = 0;
export const GER_DISMISS = 1;
export const GER_USER_LEFT = 2;
