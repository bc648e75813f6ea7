/*
 * Checks the order and the number of deliveries when observers are added, removed or fail, even in
 * the middle of a post. Each test registers through the static methods, posts, and compares the
 * words that its observers left in `heard`, or the calls of a mock. The centre's registry outlives
 * a test, so each test posts under an event name of its own.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { NotificationCenter } from './NotificationCenter.ts';

/**
 * The methods can be detached because none of them uses `this`.
 */
const { addAutoObserver, addObserver, addObserverSafe, postNotification, removeObserver } = NotificationCenter;
const [a, b, c] = [{}, {}, {}];
let event = '';
let heard: string[] = [];
const note = (word: string) => () => heard.push(word);

beforeEach(({ task }) => {
  event = task.name;
  heard = [];
});

test('an observer runs once for equal registrations, on its target, with six arguments', () => {
  const observer = vi.fn();
  addObserver(event, a, observer);
  addObserverSafe(event, a, observer);
  postNotification(event, 1, 2, 3, 4, 5, 6, 7, 8);
  postNotification('another');
  expect(observer.mock.calls).toEqual([[1, 2, 3, 4, 5, 6]]);
  expect(observer.mock.contexts[0]).toBe(a);
});

test("removing takes the target's earliest registration only", () => {
  addObserver(event, b, note('other'));
  addObserver(event, a, note('first'));
  addObserver(event, a, note('second'));
  removeObserver(event, a);
  removeObserver(event, c);
  postNotification(event);
  expect(heard).toEqual(['other', 'second']);
});

test('a failing observer is logged and stops nobody', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  addObserver(event, a, () => JSON.parse('{'));
  addObserver(event, b, note('b'));
  postNotification(event);
  expect(heard).toEqual(['b']);
  expect(warn).toHaveBeenCalledOnce();
  warn.mockRestore();
});

test('a post skips who was removed during it and who was added during it', () => {
  const late = note('late');
  addObserver(event, a, () => {
    removeObserver(event, b);
    addObserver(event, c, late);
  });
  addObserver(event, b, note('removed'));
  postNotification(event);
  expect(heard).toEqual([]);
  // The first observer runs again here, but registering `late` for `c` a second time changes
  // nothing, so it is heard once.
  postNotification(event);
  expect(heard).toEqual(['late']);
});

test('a one-shot observer hears one post, even one of its own making, and takes no other along', () => {
  addObserver(event, a, note('lasting'));
  addAutoObserver(event, a, () => {
    postNotification(event);
    heard.push('once');
  });
  postNotification(event);
  postNotification(event);
  // The one-shot is removed before it runs, so its inner post reaches the lasting observer alone.
  // That gives the second 'lasting' ahead of 'once'; the last comes from the second outer post.
  expect(heard).toEqual(['lasting', 'lasting', 'once', 'lasting']);
});
