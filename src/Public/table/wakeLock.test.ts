/** A phone's screen stays lit at a table, as far as its browser lets it. */
import { expect, onTestFinished, test, vi } from 'vitest';
import { useBareTable } from '../../../test/fixtures/bareTable.ts';
import { away, settle, show } from '../../../test/stage.ts';
import { canvas } from '../../engine/index.ts';

const GOLD_ROOM = 1;
const TEN_MINUTES = 600_000;

/**
 * Stands in for the browser's lock; `released` is what the test counts by.
 */
class Lock {
  released = false;

  async release() {
    this.released = true;
  }
}

const touch = () => dispatchEvent(new Event('pointerup'));

test('the screen stays lit until the table is left, or has not been touched for ten minutes', async () => {
  const locks: Lock[] = [];
  // `push` returns the new length, so the index less one is the lock just added.
  const request = vi.fn(async () => locks[locks.push(new Lock()) - 1]);
  vi.stubGlobal('navigator', { wakeLock: { request } });
  onTestFinished(() => void vi.unstubAllGlobals());
  const held = async () => {
    await settle();
    return locks.filter(({ released }) => !released).length;
  };
  // A browser drops its locks when the page is hidden, so this releases them before going away.
  const hide = () => {
    for (const lock of locks) lock.release();
    away(1);
  };

  // The first request is refused, as without a touch. Two quick touches must then yield one lock,
  // not two.
  request.mockRejectedValueOnce(new DOMException('No touch', 'NotAllowedError'));
  await useBareTable().visit(GOLD_ROOM);
  expect(await held()).toBe(0);
  touch();
  touch();
  expect(await held()).toBe(1);
  hide();
  expect(await held()).toBe(1);

  // Faked before the touch, so that the ten-minute timer it starts is under the test's control.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  touch();
  vi.advanceTimersByTime(TEN_MINUTES - 1);
  expect(await held()).toBe(1);
  vi.advanceTimersByTime(1);
  expect(await held()).toBe(0);

  // Both answers are still out when the player leaves.
  touch();
  // Neither request has settled, so a lock granted late must be released at once.
  touch();
  show(canvas([]));
  expect(await held()).toBe(0);
  touch();
  hide();
  expect(await held()).toBe(0);
});
