// The hub through which components that do not hold each other talk.

type Observer<T> = (this: T, ...args: never[]) => unknown;

interface Registration {
  readonly target: unknown;
  readonly observer: Observer<never>;
  readonly once: boolean;
  removed: boolean;
}

/** Lists are replaced, never changed, so a post walks the registrations that it began with. */
const registry = new Map<string, readonly Registration[]>();
const observersOf = (name: string) => registry.get(name) ?? [];

function add(name: string, target: unknown, observer: Observer<never>, once: boolean): void {
  registry.set(name, [...observersOf(name), { target, observer, once, removed: false }]);
}

function remove(name: string, registration: Registration): void {
  registration.removed = true;
  const others = observersOf(name).filter((other) => other !== registration);
  registry.set(name, others);
}

export class NotificationCenter {
  /** `observer` runs with `target` as `this`. Registering the same three again changes nothing. */
  static addObserver<T>(name: string, target: T, observer: Observer<T>): void {
    const known = observersOf(name).some((other) => other.target === target && other.observer === observer);
    if (!known) add(name, target, observer, false);
  }

  static readonly addObserverSafe = NotificationCenter.addObserver;

  /** Observes the next post only. */
  static addAutoObserver<T>(name: string, target: T, observer: Observer<T>): void {
    add(name, target, observer, true);
  }

  /** Removes the target's earliest registration for the event. */
  static removeObserver(name: string, target: unknown): void {
    const earliest = observersOf(name).find((other) => other.target === target);
    if (earliest) remove(name, earliest);
  }

  /** Delivers at once, in order of registration, at most six arguments. A failing observer stops nobody. */
  static postNotification(name: string, ...args: unknown[]): void {
    args.length = 6;
    for (const registration of observersOf(name)) {
      if (registration.removed) continue;
      if (registration.once) remove(name, registration);
      try {
        Reflect.apply(registration.observer, registration.target, args);
      } catch (error) {
        console.warn(`An observer of ${name} failed`, error);
      }
    }
  }
}
