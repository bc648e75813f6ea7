/**
 * The actions: `node.run([act.moveTo(0.3, { x: 0 }, ease.out), act.call(done)])`. Times are seconds.
 * Start values are read when an action's turn comes. "To" actions write their value; "by" actions add up.
 */
import type { Point } from './app.ts';
import type { Easing } from './ease.ts';
import { type Action, inTurn, RUNNING, type Steps, toAction } from './motion.ts';
import type { Node } from './node.ts';
import { EPSILON, mix } from './numbers.ts';
import { guarded } from './world.ts';

/** Any change over time: `begin` reads the start values and gives what shows a share of the way, from 0 to 1. */
export function tween(seconds: number, begin: (node: Node) => (share: number) => void, easing?: Easing): Action {
  return (node) => {
    let elapsed = 0;
    let show: ((share: number) => void) | undefined;
    return (dt) => {
      if (dt <= 0 && seconds > 0) return RUNNING;
      show ??= begin(node);
      elapsed += dt;
      if (elapsed + EPSILON < seconds) {
        show(easing ? easing(elapsed / seconds) : elapsed / seconds);
        return RUNNING;
      }
      show(1);
      return Math.max(0, elapsed - Math.max(0, seconds));
    };
  };
}

/** An axis that is not named is never written. */
export const moveTo = (seconds: number, { x, y }: Partial<Point>, easing?: Easing) =>
  tween(
    seconds,
    (node) => {
      const from = node.position;
      return (share) => {
        if (x !== undefined) node.x = mix(from.x, x, share);
        if (y !== undefined) node.y = mix(from.y, y, share);
      };
    },
    easing,
  );

/** Follows a way that begins at (0, 0), on top of whatever else moves the node. */
function along(node: Node, xAt: (share: number) => number, yAt: (share: number) => number) {
  const origin = node.position;
  const last = node.position;
  return (share: number) => {
    origin.x += node.x - last.x;
    origin.y += node.y - last.y;
    last.x = origin.x + xAt(share);
    last.y = origin.y + yAt(share);
    node.setPosition(last.x, last.y);
  };
}

const straight = (way: number) => (share: number) => way * share;

export const moveBy = (seconds: number, { x = 0, y = 0 }: Partial<Point>, easing?: Easing) =>
  tween(seconds, (node) => along(node, straight(x), straight(y)), easing);

/** Along a parabola of that height above the straight way. */
export const hopBy = (seconds: number, { x = 0, y = 0 }: Partial<Point>, height: number) =>
  tween(seconds, (node) => along(node, straight(x), (share) => y * share + 4 * height * share * (1 - share)));

export function scaleTo(seconds: number, scale: number | Partial<Point>, easing?: Easing) {
  const { x, y } = typeof scale === 'number' ? { x: scale, y: scale } : scale;
  const begin = (node: Node) => {
    const { scaleX, scaleY } = node;
    return (share: number) => {
      if (x !== undefined) node.scaleX = mix(scaleX, x, share);
      if (y !== undefined) node.scaleY = mix(scaleY, y, share);
    };
  };
  return tween(seconds, begin, easing);
}

const numberTo = (member: 'angle' | 'opacity') => (seconds: number, to: number, easing?: Easing) => {
  const begin = (node: Node) => {
    const from = node[member];
    return (share: number) => {
      node[member] = mix(from, to, share);
    };
  };
  return tween(seconds, begin, easing);
};

/** To the very number given, counter-clockwise: from 350 to 0 it goes all the way back. */
export const rotateTo = numberTo('angle');

export function rotateBy(seconds: number, degrees: number, easing?: Easing) {
  const begin = (node: Node) => {
    let origin = node.angle;
    let last = origin;
    return (share: number) => {
      origin += node.angle - last;
      last = origin + degrees * share;
      node.angle = last;
    };
  };
  return tween(seconds, begin, easing);
}

export const fadeTo = numberTo('opacity');
export const fadeIn = (seconds: number, easing?: Easing) => fadeTo(seconds, 255, easing);
export const fadeOut = (seconds: number, easing?: Easing) => fadeTo(seconds, 0, easing);

const idle = () => {};
export const wait = (seconds: number) => tween(seconds, () => idle);

export const call =
  (fn: (node: Node) => unknown): Action =>
  (node) =>
  (dt) => {
    guarded(fn, undefined, node);
    return dt;
  };

/** Switches the node off. Steps without duration that follow still run; the rest waits until it is on again. */
export const hide = () =>
  call((node) => {
    node.active = false;
  });

/** Destroys the node. */
export const remove = () => call((node) => node.destroy());

export const repeat = (count: number, ...steps: Steps[]) => inTurn(count, () => steps);
export const forever = (...steps: Steps[]) => repeat(Infinity, ...steps);

/** Side by side; it ends with the longest. */
export function together(...parts: Steps[]): Action {
  return (node, run) => {
    const open = new Set(parts.map((part) => toAction(part)(node, run)));
    return (dt) => {
      let least = dt;
      for (const advance of open) {
        const left = advance(dt);
        if (run.stopped) return RUNNING;
        if (left !== RUNNING) open.delete(advance);
        least = Math.min(least, left);
      }
      return open.size ? RUNNING : least;
    };
  };
}
