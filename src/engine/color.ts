/** Colours, written as "#RRGGBB". */
import { clamp } from './numbers.ts';

export type Color = string;

/**
 * Padded to two digits, since a lone "5" would shift what `channels` reads.
 */
const hex = (part: number) =>
  Math.round(clamp(part, 0, 255))
    .toString(16)
    .padStart(2, '0');

export const rgb = (red: number, green: number, blue: number): Color =>
  `#${hex(red)}${hex(green)}${hex(blue)}`.toUpperCase();

export function channels(color: Color): [red: number, green: number, blue: number] {
  const value = Number.parseInt(color.slice(1), 16);
  // For "#FF8000" this gives 255, 128 and 0; the masks drop the higher channels.
  return [value >> 16, (value >> 8) & 0xff, value & 0xff];
}
