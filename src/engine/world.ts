/** What the engine takes from outside, each in one replaceable place: the time, chance, and where errors go. */

let clock = () => Date.now();
let chance = () => Math.random();
let reporter = (error: unknown) => console.error(error);

/** The wall clock, in milliseconds. */
export const now = () => clock();
/** Gives back the one that it replaces. */
export function setClock(source: () => number) {
  const before = clock;
  clock = source;
  return before;
}

/** From 0 up to, but without, 1. */
export const random = () => chance();
/** A whole number from 0 up to, but without, `count`. */
export const randomInt = (count: number) => Math.floor(chance() * count);
export function setRandom(source: () => number) {
  chance = source;
}

/** Takes every error that a callback throws. Tests let it throw on. */
export const report = (error: unknown) => reporter(error);
/** Gives back the function that it replaces. */
export function setReport(handler: (error: unknown) => void) {
  const before = reporter;
  reporter = handler;
  return before;
}

/** Calls a callback so that an error in it is reported and stops nothing else. */
export function guarded<This, Args extends unknown[]>(
  fn: ((this: This, ...args: Args) => unknown) | undefined,
  self?: This,
  ...args: Args
) {
  try {
    fn?.apply(self as This, args);
  } catch (error) {
    report(error);
  }
}
