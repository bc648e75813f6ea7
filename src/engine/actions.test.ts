/*
 * Runs actions on a node that is on stage and moves time by hand, by seconds with `pass` or by
 * frames with `step`. A table checks single actions halfway and at their end; the other tests
 * cover loops, stopping, and nodes that are hidden or removed.
 */
import { expect, test, vi } from 'vitest';
import { pass, show, step } from '../../test/stage.ts';
import { act, ease, isActing, type Node, node, type Steps } from './index.ts';

const mover = () => show(node('mover', { x: 10, y: 20, angle: 350 }));

// Each row lasts one second in all and gives the values at 0.5 s and at 1 s. Two "by" moves add
// up: 10 + 50 + 8 = 68 halfway, then 10 + 100 + 8 = 118.
test.each<[string, Steps, Partial<Node>, Partial<Node>]>([
  ['move to', act.moveTo(1, { x: 110 }), { x: 60, y: 20 }, { x: 110, y: 20 }],
  ['eased', act.moveTo(1, { x: 110 }, ease.out), { x: 85 }, { x: 110 }],
  ['two "by" at once', act.together(act.moveBy(1, { x: 100 }), act.moveBy(0.5, { x: 8 })), { x: 68 }, { x: 118 }],
  ['rotate the long way', act.rotateTo(1, 0), { angle: 175 }, { angle: 0 }],
  ['rotate by', act.rotateBy(1, 720), { angle: 710 }, { angle: 1070 }],
  ['scale one axis', act.scaleTo(1, { x: -1 }), { scaleX: 0, scaleY: 1 }, { scaleX: -1 }],
  ['fade', [act.fadeOut(0.5), act.fadeTo(0.5, 100)], { opacity: 0 }, { opacity: 100 }],
  ['hop', act.hopBy(1, { x: 20 }, 50), { x: 20, y: 70 }, { x: 30, y: 20 }],
  ['no duration', [act.moveTo(0, { x: 0 }), act.moveBy(-1, { x: 5 }), act.wait(1)], { x: 5 }, { x: 5 }],
])('%s', (_, steps, halfway, end) => {
  const moved = mover();
  for (const [i, expected] of [halfway, end].entries()) {
    // Only in the first round; a second run would start the steps over from the halfway values.
    if (!i) moved.run(steps);
    pass(0.5);
    for (const [key, value] of Object.entries(expected)) expect(moved[key as 'x'], key).toBeCloseTo(value as number);
  }
  expect(isActing(moved)).toBe(false);
});

// A wait of 0.025 s is one and a half frames, so 80 laps in 2 s need the leftover time carried
// into the next lap. A loop that takes no time runs once a frame: 120 times.
test('loops keep exact time and never spin', () => {
  const [lap, spin] = [vi.fn(), vi.fn()];
  const moved = mover();
  moved.run(act.forever(act.wait(0.025), act.call(lap)));
  moved.run(act.forever(act.call(spin)));
  pass(2);
  expect({ laps: lap.mock.calls.length, spins: spin.mock.calls.length }).toEqual({ laps: 80, spins: 120 });
});

test('stopping ends the very sequence that asked for it; a tag stops only its own', () => {
  const [never, moved] = [vi.fn(), mover()];
  moved.run([act.wait(0.2), act.call(never)], 'doomed');
  moved.run(act.moveBy(1, { y: 100 }), 'doomed');
  moved.run(act.moveBy(1, { x: 100 }));
  moved.run([act.wait(0.5), act.together([act.call(() => moved.stopActions()), act.call(never)], act.call(never))]);
  // No time has passed yet, so neither tagged run has any effect and `y` stays 20. The untagged
  // move goes on until the stop at 0.5 s, at 60.
  moved.stopActions('doomed');
  pass(2);
  expect({ x: Math.round(moved.x), y: moved.y, never: never.mock.calls }).toEqual({ x: 60, y: 20, never: [] });
});

test('after hiding, calls still come and moves wait; after removing, nothing does', () => {
  const [hidden, never, moved] = [vi.fn(), vi.fn(), mover()];
  moved.run([act.hide(), act.call(hidden), act.moveBy(1, { x: 60 }), act.remove(), act.call(never)]);
  pass(3);
  expect({ hidden: hidden.mock.calls.length, x: moved.x }).toEqual({ hidden: 1, x: 10 });
  moved.active = true;
  // At 60 frames a second, 59 of them move `x` by 59; the next two complete the move and reach
  // `remove`.
  step(59);
  expect(moved.x).toBeCloseTo(69);
  step(2);
  expect({ isDestroyed: moved.destroyed, never: never.mock.calls }).toEqual({ isDestroyed: true, never: [] });
});
