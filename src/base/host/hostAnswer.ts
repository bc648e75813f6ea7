/** How the bridges hand a host's answer to the caller who waits for it. */
import type { structCallback } from '../lobby_define.ts';
import { living } from '../wire/listeners.ts';

/** A function that is called on its target, so a method can be passed bare. */
export type Handler<Args extends unknown[]> = ((...args: Args) => unknown) | null;
export type Target = object | null;

/** A callback record; written as `{ ptr, fun }`, its function is type-checked. */
export type Answer<Args extends unknown[], More = unknown> =
  ({ ptr: Target; fun: Handler<Args> } & More) | structCallback | null;

/** Does nothing unless there are both a target and a function. A host may answer when the target's scene is gone. */
export function callOn(target: unknown, fun: unknown, ...args: unknown[]): void {
  if (target && living(target) && typeof fun === 'function') fun.apply(target, args);
}
