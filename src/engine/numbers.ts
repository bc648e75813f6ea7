/** Small sums that engine and screens both need. */

/** What is no number becomes `low`. */
export const clamp = (value: number, low = 0, high = 1) => (value > low ? Math.min(value, high) : low);

export const mix = (from: number, to: number, share: number) => from * (1 - share) + to * share;

/** `times(4, (i) => seat(i))`: for patterned nodes and their bindings. */
export const times = <Item>(count: number, make: (index: number) => Item) =>
  Array.from({ length: count }, (_, index) => make(index));

/** Sums of sixtieths fall a hair short of the whole second. */
export const EPSILON = 1e-9;
