/*
 * Drives the clock with fake timers, so that time passes on command: first at ten times the speed,
 * with pauses that repeat, fail, nest or are cancelled, then at speed 1 while the machine's own
 * time jumps.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { Clock } from './clock.ts';

afterEach(() => vi.useRealTimers());

test('pauses end in order at the speed of the clock, and a fault in one stops no other', () => {
  vi.useFakeTimers();
  const calls: unknown[] = [];
  const clock = new Clock(10, () => calls.push('fault'));
  const endTicks = clock.every(2, () => calls.push('tick'));
  clock.after(5, endTicks);
  clock.after(3, () => JSON.parse('{'));
  clock.after(3, () => clock.after(0.5, () => calls.push('nested')));
  clock.after(1, () => calls.push('cancelled'))();
  clock.after(20, () => calls.push('stopped'));

  // At speed 10 these 190 ms are 1.9 seconds, just short of the first tick. The next 1000 ms bring
  // the clock to 11.9: past 5, where the ticks end, but short of 20.
  vi.advanceTimersByTime(190);
  expect(calls).toEqual([]);
  vi.advanceTimersByTime(1000);
  clock.stop();
  clock.advance(100);
  expect(calls).toEqual(['tick', 'fault', 'nested', 'tick']);
});

test('a machine whose clock is put back holds up no pause, and one that has slept is on time again', () => {
  vi.useFakeTimers();
  const clock = new Clock(1, () => {});
  const ended = vi.fn();
  clock.after(10, ended);
  vi.advanceTimersByTime(5000);
  vi.setSystemTime(Date.now() - 3_600_000);
  vi.advanceTimersByTime(4900);
  expect(ended).not.toHaveBeenCalled();
  vi.advanceTimersByTime(200);
  expect(ended).toHaveBeenCalled();

  vi.setSystemTime(Date.now() + 36_000_000);
  expect(clock.now()).toBeCloseTo(Date.now() / 1000);
});
