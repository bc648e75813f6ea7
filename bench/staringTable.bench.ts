/** The staring table, with all six seats taken. */
import { takeTurn } from '../test/browser/staringHand.ts';
import { places } from './places.ts';
import { countTable, measureTable } from './tables.ts';

/**
 * `waiting` names five of the six seats and leaves out view 3. The same button readies the player
 * for the first hand and for the next.
 */
const plan = {
  place: places.staring,
  ready: 'ReadyBtn',
  fullHand: 'selfHand/card0',
  takeTurn,
  again: 'ReadyBtn',
  waiting: [0, 1, 2, 4, 5].map((view) => `Player_${view}/Ready`),
};

export const measure = () => measureTable(plan);
export const count = () => countTable(plan);
