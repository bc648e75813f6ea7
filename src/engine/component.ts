/** Components: their life and their schedules. This module loads no PixiJS, so services may import it directly. */
import type { Node } from './node.ts';
import { guarded, report } from './world.ts';

export { guarded, now, random, randomInt, report, setClock, setRandom, setReport } from './world.ts';

/** Waits are added up in whole ticks: the sums are exact, and no engine puts them on the heap as it does fractions. */
const TICKS_PER_SECOND = 360_000;

// The length of the latest step
let stepSeconds = 0;
let stepTicks = 0;

/** For whoever adds up the `dt` of their updates. */
export const ticksOf = (seconds: number) =>
  seconds === stepSeconds ? stepTicks : Math.round(seconds * TICKS_PER_SECOND);

type Tick<This> = (this: This, elapsed: number) => unknown;

interface Timer {
  readonly owner: Component;
  readonly fn: Tick<never>;
  readonly once: boolean;
  /** The step in which it was made or went on again, and of which it gets no time. */
  born: number;
  /** In ticks, as are the two waits. */
  elapsed: number;
  /** The wait before the first call, where that is not the interval. */
  delay: number | undefined;
  interval: number;
  callsLeft: number;
}

/** How far a component has come. It hides behind a symbol, so that no member of a subclass can collide with it. */
class Life {
  stage: 'new' | 'loading' | 'loaded' = 'new';
  enabled = false;
  started = false;
  destroyed = false;
  /** The step in which it was last enabled. */
  enabledAt = -1;
  readonly timers: Timer[] = [];
}
export const life = Symbol('life');

let stepCount = 0;
const starting = new Set<Component>();
const updating = new Set<Component>();
/** Paused ones are held by their owners alone, so that a node that is dropped takes them with it. */
const timers = new Set<Timer>();

/**
 * Behaviour on a node. A subclass may name itself for look-ups by text: `static override id = 'RoomScene'`.
 * Its constructor has no side effects. One made without a node gets no life-cycle calls, but its schedules run.
 */
export class Component {
  /** The text by which `getComponent` finds this class; class names do not survive minifying. */
  static id?: string;

  node!: Node;
  readonly [life] = new Life();

  /** When it is put on its node, with its members bound: for what must be right before the node is ever active. */
  onAttach?(): void;
  /** Once, when the node first becomes active in the tree. All of a subtree load, parents first, before any enables. */
  onLoad?(): void;
  /** At every activation. */
  onEnable?(): void;
  /** Once, with the step after the first activation, before the first scheduled call and the first `update`. */
  start?(): void;
  /** Each step while active, in the order of enabling. `dt` is in seconds. */
  update?(dt: number): void;
  /** At every deactivation, and before `onDestroy`. */
  onDisable?(): void;
  /** Only after an `onLoad`. The tree is still whole. */
  onDestroy?(): void;

  get destroyed() {
    return this[life].destroyed;
  }

  /**
   * Calls `fn` on this component every `interval` seconds (0: every step), with the time since the call before.
   * Remainders carry over, so the mean rate is exact. It pauses while the node is inactive.
   * Scheduling the same function again keeps its phase and takes the new interval.
   */
  schedule(fn: Tick<this>, interval = 0, { delay, times = Infinity }: { delay?: number; times?: number } = {}) {
    const running = findTimer(this, fn, false);
    if (!running) return addTimer(this, fn, false, interval, delay, times);
    running.interval = ticksOf(interval);
    if (running.delay === undefined) running.elapsed = Math.min(running.elapsed, running.interval);
  }

  /** Calls `fn` once after `delay` seconds (0: the next step). The same function again restarts the delay. */
  scheduleOnce(fn: Tick<this>, delay = 0) {
    endTimer(findTimer(this, fn, true));
    addTimer(this, fn, true, delay, undefined, 1);
  }

  /** Ends the repeating and the one-shot schedule of a function, if there are any. */
  unschedule(fn: Tick<this>) {
    endTimer(findTimer(this, fn, false));
    endTimer(findTimer(this, fn, true));
  }

  unscheduleAll() {
    for (const timer of this[life].timers.splice(0)) timers.delete(timer);
  }

  /** Makes a callback that does nothing once this component is destroyed. Wrap replies in it. */
  alive<Args extends unknown[]>(fn: (this: this, ...args: Args) => unknown) {
    return (...args: Args) => {
      if (!this[life].destroyed) fn.apply(this, args);
    };
  }
}

function findTimer(owner: Component, fn: Tick<never>, once: boolean) {
  return owner[life].timers.find((timer) => timer.fn === fn && timer.once === once);
}

function addTimer(
  owner: Component,
  fn: Tick<never>,
  once: boolean,
  interval: number,
  delay: number | undefined,
  callsLeft: number,
) {
  if (owner[life].destroyed || callsLeft <= 0) return;
  const waits = { delay: delay && ticksOf(delay), interval: ticksOf(interval) };
  const timer: Timer = { owner, fn, once, born: stepCount, elapsed: 0, ...waits, callsLeft };
  owner[life].timers.push(timer);
  if (!owner.node || owner[life].enabled) timers.add(timer);
}

function endTimer(timer: Timer | undefined) {
  if (!timer) return;
  timers.delete(timer);
  const own = timer.owner[life].timers;
  own.splice(own.indexOf(timer), 1);
}

function runTimer(timer: Timer) {
  if (timer.born === stepCount || !isRunning(timer.owner)) return;
  timer.elapsed += stepTicks;
  do {
    const wait = timer.delay ?? timer.interval;
    if (timer.elapsed < wait) return;
    const passed = wait > 0 ? wait : timer.elapsed;
    timer.elapsed -= passed;
    timer.delay = undefined;
    timer.callsLeft -= 1;
    if (timer.callsLeft <= 0) endTimer(timer);
    try {
      timer.fn.call(timer.owner as never, passed / TICKS_PER_SECOND);
    } catch (error) {
      report(error);
    }
  } while (timer.interval > 0 && timers.has(timer) && isRunning(timer.owner));
}

function isRunning(component: Component) {
  return !component.node || (component[life].enabled && component[life].started);
}

/** The turns of a component's life, as its node takes it through them. Each skips what is done already. */
export const turns = {
  load(component: Component) {
    const state = component[life];
    if (state.stage !== 'new' || state.destroyed) return;
    state.stage = 'loading';
    guarded(component.onLoad, component);
    state.stage = 'loaded';
  },
  enable(component: Component) {
    const state = component[life];
    if (state.stage !== 'loaded' || state.enabled || state.destroyed) return;
    state.enabled = true;
    state.enabledAt = stepCount;
    if (!state.started) starting.add(component);
    if (component.update) updating.add(component);
    for (const timer of state.timers) {
      timer.born = stepCount;
      timers.add(timer);
    }
    guarded(component.onEnable, component);
  },
  disable(component: Component) {
    if (!component[life].enabled) return;
    component[life].enabled = false;
    starting.delete(component);
    updating.delete(component);
    for (const timer of component[life].timers) timers.delete(timer);
    guarded(component.onDisable, component);
  },
  destroy(component: Component) {
    const state = component[life];
    if (state.destroyed) return;
    state.destroyed = true;
    component.unscheduleAll();
    if (state.stage !== 'new') guarded(component.onDestroy, component);
  },
};

function startOne(component: Component) {
  if (component[life].enabledAt === stepCount) return;
  starting.delete(component);
  component[life].started = true;
  guarded(component.start, component);
}

function updateOne(component: Component) {
  if (component[life].enabledAt === stepCount) return;
  try {
    component.update?.(stepSeconds);
  } catch (error) {
    report(error);
  }
}

/** The components' share of a step: starts, schedules, updates. What is enabled meanwhile waits for the next step. */
export function stepComponents(dt: number) {
  stepCount += 1;
  stepTicks = ticksOf(dt);
  stepSeconds = dt;
  // A loop over a set would leave its iterator and a result for each entry behind, sixty times a second.
  starting.forEach(startOne);
  timers.forEach(runTimer);
  updating.forEach(updateOne);
}
