/** The two landlord tables, under the same limits. */
import { takeTurn } from '../test/browser/landlordHand.ts';
import { type Figure, prefixed } from './figure.ts';
import { places } from './places.ts';
import { countTable, measureTable, type TablePlan } from './tables.ts';

const plan = {
  ready: 'FreeButtons/ReadyBtn',
  fullHand: 'selfHand/card16',
  takeTurn,
  again: 'Buttons/ReadyBtn',
  waiting: ['Player_0/Ready'],
};

/**
 * Adds the table's place to the shared plan, runs it, and marks the figures with the table's name,
 * since both tables yield the same ones.
 */
const at = async (table: 'landlord3' | 'landlord2', run: (plan: TablePlan) => Promise<Figure[]>) =>
  prefixed(table, await run({ ...plan, place: places[table] }));

/**
 * One table after the other, so that they do not slow each other's frames. The counts below may
 * overlap.
 */
export const measure = async () => [...(await at('landlord3', measureTable)), ...(await at('landlord2', measureTable))];
export const count = async () => (await Promise.all([at('landlord3', countTable), at('landlord2', countTable)])).flat();
