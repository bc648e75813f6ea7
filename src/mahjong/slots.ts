/** Which tile stands on which of the 14 slots of a row. The last slot stands apart: it is the drawn tile's. */
import { MAH_HAND_COUNT } from './common/GameData.ts';

/** By slot; a free one is `undefined`. */
export type Slots = readonly (number | undefined)[];

export const DRAWN_SLOT = MAH_HAND_COUNT - 1;

/** After a draw or a claim. */
export const mustDiscard = (count: number) => count % 3 === 2;

export const firstSlot = (count: number) => Math.max(0, MAH_HAND_COUNT - count - (mustDiscard(count) ? 0 : 1));

export const from = (first: number, tiles: readonly number[]): Slots =>
  Array.from({ length: MAH_HAND_COUNT }, (_, slot) => tiles[slot - first]);

/** A dancer's `laidOpen` tiles lie between the standing ones and the one just drawn. */
export function standingSlots(tiles: readonly number[], laidOpen: number): Slots {
  const first = firstSlot(tiles.length + laidOpen);
  if (!mustDiscard(tiles.length + laidOpen)) return from(first, tiles);
  return from(first, tiles.slice(0, -1)).with(DRAWN_SLOT, tiles.at(-1));
}
