/** The mahjong table. */
import { takeTurn } from '../test/browser/mahjongHand.ts';
import { places } from './places.ts';
import { countTable, measureTable } from './tables.ts';

/**
 * Both exports take this one plan, so a changed node path here reaches the measurement and the
 * count alike.
 */
const plan = {
  place: places.mahjong,
  ready: 'ButtonReady',
  fullHand: 'HandMah2_12',
  takeTurn,
  again: 'ButtonReady',
  waiting: ['Signs1/Ready'],
};

export const measure = () => measureTable(plan);
export const count = () => countTable(plan);
