// Date and time texts in the device's zone, and the guard against double taps.
import { now } from '../../engine/component.ts';

const twoDigits = (n: number) => String(n).padStart(2, '0');

/** Whole seconds since the epoch. */
export function gettimestamp(): number {
  return Math.floor(now() / 1000);
}

/** Today as "2025-03-07". */
export function getlocaltime(): string {
  const today = new Date(now());
  return `${today.getFullYear()}-${twoDigits(today.getMonth() + 1)}-${twoDigits(today.getDate())}`;
}

/** A time stamp as "2025/3/7". */
export function dateText(seconds: number): string {
  const date = new Date(seconds * 1000);
  return `${date.getFullYear()}/${date.getMonth() + 1}/${date.getDate()}`;
}

/** The date so many seconds from now. */
export const dateTextIn = (seconds: number) => dateText(now() / 1000 + seconds);

/** A time stamp as "3月7号". */
export function getmonthtime(seconds: number): string {
  const date = new Date(seconds * 1000);
  return `${date.getMonth() + 1}月${date.getDate()}号`;
}

/** A time stamp as "9:05". */
export function gethourtime(seconds: number): string {
  const date = new Date(seconds * 1000);
  return `${date.getHours()}:${twoDigits(date.getMinutes())}`;
}

let lastTap: number | null = null;

/** True for a tap that follows an accepted one too soon; the tap after a rejected one always passes. */
export function isQuickClicked(seconds = 1): boolean {
  const time = now();
  const quick = lastTap !== null && Math.abs(time - lastTap) < seconds * 1000;
  lastTap = quick ? null : time;
  return quick;
}
