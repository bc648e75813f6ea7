/** Where bubbles lie at the landlord tables: on the speaker's name, clear of the counter, the cards and the multiples. */
import type { Nook } from '../Public/table/traits.ts';

export const OWN_NOOK: Nook = { side: 'right', w: 166, h: 72, rise: -10, isRoomy: true };

/** `side` is 1 for a seat whose badge is on the right of its name, and -1 on the left. */
export const otherNook = (side: number): Nook => ({
  side: 'below',
  w: 166,
  h: 68,
  rise: 6,
  shift: side * 8,
  plate: { w: 166, h: 68 },
  isRoomy: true,
});
