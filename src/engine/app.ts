/** The application as a whole: the visible size, foreground and background. It loads no PixiJS. */
import type { Component } from './component.ts';
import { guarded, now } from './world.ts';

export interface Size {
  width: number;
  height: number;
}
export interface Point {
  x: number;
  y: number;
}
/** From its lower left corner. */
export interface Rect extends Point, Size {}

export const designSize: Readonly<Size> = { width: 960, height: 640 };
const visible = { ...designSize };
/** What the frame shows, in design units: never less than the design size. */
export const visibleSize: Readonly<Size> = visible;

let frameScale = 1;
/** The page's pixels to one design unit. */
export const pixelsPerUnit = () => frameScale;

interface AppEvents {
  resize: [];
  hide: [];
  /** With the seconds of absence, by the wall clock. */
  show: [absence: number];
}
interface Listener {
  event: keyof AppEvents;
  fn: (...args: never) => unknown;
  owner: Component | undefined;
}

const listeners = new Set<Listener>();
let hiddenSince: number | undefined;

/** Listens until `offApp`, or until the owner is destroyed. The owner is `this`; twice is once. */
export function onApp<Event extends keyof AppEvents, Owner extends Component | undefined = undefined>(
  event: Event,
  fn: (this: Owner, ...args: AppEvents[Event]) => unknown,
  owner?: Owner,
) {
  offApp(event, fn, owner);
  listeners.add({ event, fn, owner });
}

export function offApp(event: keyof AppEvents, fn: (...args: never) => unknown, owner?: Component) {
  for (const other of listeners) {
    const same = other.event === event && other.fn === fn && other.owner === owner;
    if (same || other.owner?.destroyed) listeners.delete(other);
  }
}

function raise<Event extends keyof AppEvents>(event: Event, ...args: AppEvents[Event]) {
  for (const listener of [...listeners]) {
    if (listener.event !== event || listener.owner?.destroyed || !listeners.has(listener)) continue;
    guarded(listener.fn as (...args: unknown[]) => unknown, listener.owner, ...args);
  }
}

export const inBackground = () => hiddenSince !== undefined;

/**
 * For the page or host to say that the application has left the screen, or is back. Steps stop meanwhile.
 * `at` is when, if that was earlier.
 */
export function setBackground(hidden: boolean, at = now()) {
  const since = hiddenSince;
  if (hidden === inBackground()) return;
  hiddenSince = hidden ? at : undefined;
  if (since === undefined) raise('hide');
  else raise('show', (at - since) / 1000);
}

/** A frame wider than the design keeps the design's height and shows more width; any other keeps the width. */
export function fitFrame(width: number, height: number) {
  const wide = width * designSize.height > height * designSize.width;
  visible.width = wide ? (designSize.height * width) / height : designSize.width;
  visible.height = wide ? designSize.height : (designSize.width * height) / width;
  frameScale = width / visible.width;
  raise('resize');
}
