// Where the user is, and what a web page's call-back turned out to be.

export const SCENE_NULL = 0;
export const SCENE_LOGON = 1;
/** The lobby. */
export const SCENE_ROOM = 2;
export const SCENE_GAME = 3;

// The lobby's page; the shop opens on the matching one.
export const PLAZA_NULL = 0;
export const PLAZA_GOLD = 1;
export const PLAZA_DIAMOND = 2;
export const PLAZA_MATCH = 3;

/** Empty input. */
export const URL_FLAG_NULL = 0;
/** A bare word that is a known action. */
export const URL_FLAG_FIRST_INDEX = 1;
/** A call-back address with a known action. */
export const URL_FLAG_SECOND_INDEX = 2;
/** A bare word that is no action. */
export const URL_FLAG_THIRD_INDEX = 3;
