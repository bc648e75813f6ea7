/** The cries of the big creatures, numbered from 1. */

export const CRY_COUNT = 16;

const SECONDS: Partial<Record<number, number>> = { 5: 4, 6: 3, 7: 3, 11: 1, 12: 1, 13: 3 };

/** One that was not played counts as a usual one. */
export const crySeconds = (number = 0) => SECONDS[number] ?? 2;
