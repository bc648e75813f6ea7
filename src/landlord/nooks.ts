/** Where bubbles lie at the landlord tables: on the speaker's name, clear of the counter, the cards and the multiples. */
import type { Nook } from '../Public/table/traits.ts';

export const OWN_NOOK: Nook = { side: 'right', w: 166, h: 78, rise: -10, isRoomy: true };
export const OTHER_NOOK: Nook = { side: 'below', w: 166, h: 96, isRoomy: true };
