/** Listens to a whole table of the notification centre's events. */
import { NotificationCenter } from './NotificationCenter.ts';

/** By event name. Each runs with the target as `this`. */
export type Observers = Readonly<Record<string, (...payload: never[]) => unknown>>;

export function addObservers(target: object, observers: Observers = {}) {
  for (const [event, observer] of Object.entries(observers)) NotificationCenter.addObserver(event, target, observer);
}

export function removeObservers(target: object, observers: Observers = {}) {
  for (const event of Object.keys(observers)) NotificationCenter.removeObserver(event, target);
}
