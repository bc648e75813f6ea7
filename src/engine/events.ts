/** Events of nodes: they reach the sender first and bubble to its ancestors, synchronously. */
import type { Point } from './app.ts';
import type { Component } from './component.ts';
import type { Node } from './node.ts';
import { guarded } from './world.ts';

export class NodeEvent<Detail = unknown> {
  stopped = false;

  constructor(
    readonly type: string,
    /** The node that sent it, or that was touched. */
    readonly target: Node,
    readonly detail: Detail,
  ) {}

  /** Keeps it from the ancestors. */
  stop() {
    this.stopped = true;
  }
}

/** A finger, in world space. */
export interface Touch extends Point {
  readonly id: number;
  readonly start: Point;
  /** The way since the event before. */
  delta: Point;
  /** Set it to keep the touch from the scroll views around the node. */
  kept: boolean;
  /** The player has turned away from the game in the middle of it. */
  isLost?: boolean;
}

/** How far a finger is from where it came down. */
export const wayOf = ({ x, y, start }: Touch) => Math.hypot(x - start.x, y - start.y);

export const touchTypes = ['touchstart', 'touchmove', 'touchend', 'touchcancel'] as const;
type TouchType = (typeof touchTypes)[number];
export type NodeTouch = NodeEvent<Touch>;

/** What the engine's own events carry; any other name carries what its sender gives. */
export type DetailOf<Type, Custom> = Type extends TouchType ? Touch : Type extends 'wheel' ? Point : Custom;

interface Listener {
  readonly type: string;
  readonly fn: (event: never) => unknown;
  readonly owner: Component | undefined;
}

/** The listeners of one node. One whose owner is destroyed is as good as gone. */
export class Listeners {
  #all: readonly Listener[] = [];

  add(type: string, fn: Listener['fn'], owner: Component | undefined) {
    if (this.#all.some((other) => other.type === type && other.fn === fn && other.owner === owner)) return;
    this.#all = [...this.#all.filter((other) => !other.owner?.destroyed), { type, fn, owner }];
  }

  hasAny(types: readonly string[]) {
    return this.#all.some(({ type, owner }) => types.includes(type) && !owner?.destroyed);
  }

  call(event: NodeEvent) {
    for (const listener of this.#all) {
      if (listener.type !== event.type || listener.owner?.destroyed) continue;
      guarded(listener.fn, listener.owner, event as never);
    }
  }
}
