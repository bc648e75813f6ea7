/** Keeps the screen lit, which a phone would darken while its player waits for the others. */
import { offApp, onApp } from '../engine/app.ts';

/** Without a touch. Not every table sends a player away who has left it lying. */
const PATIENCE_MS = 600_000;

/**
 * Lasts until the function is called that this gives. Browsers let go when the page is hidden, and Safari refuses when
 * the last touch was more than 5 s ago, so every touch asks again.
 */
export function keepScreenLit() {
  const wakeLock = globalThis.navigator?.wakeLock;
  if (!wakeLock) return () => {};
  let lock: WakeLockSentinel | undefined;
  let patience: ReturnType<typeof setTimeout> | undefined;

  const isHeld = () => lock?.released === false;
  const letGo = () => {
    clearTimeout(patience);
    patience = undefined;
    lock?.release();
    lock = undefined;
  };
  const ask = async () => {
    clearTimeout(patience);
    patience = setTimeout(letGo, PATIENCE_MS);
    if (isHeld()) return;
    try {
      const given = await wakeLock.request('screen');
      // The answer to an earlier request may have come first, or the player has left meanwhile.
      if (isHeld() || !patience) await given.release();
      else lock = given;
    } catch {}
  };

  onApp('show', ask);
  addEventListener('pointerup', ask);
  ask();
  return () => {
    offApp('show', ask);
    removeEventListener('pointerup', ask);
    letGo();
  };
}
