import { clamp, type Node } from '../engine/index.ts';

/** Puts a strip as near to its home as these limits allow. It shrinks only when it is longer than they are apart. */
export function fitBetween(strip: Node, home: number, left: number, right: number) {
  strip.scale = Math.min(1, (right - left) / strip.width);
  const reach = (strip.width * strip.scale) / 2;
  strip.x = clamp(home, left + reach, right - reach);
}
