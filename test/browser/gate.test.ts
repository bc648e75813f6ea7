/*
 * Loads a page without screens, reads in its title that the gate has confirmed once, and expects a
 * second confirmation after a restart.
 */
import { expect, test } from 'vitest';
import { openPage, restartServer } from './harness.ts';

test('a page logs on through real scrambling, and finds a restarted server again without a reload', async () => {
  const { page } = await openPage({ path: 'test/browser/gate.html' });
  const title = () => expect.poll(() => page.title());
  await title().toBe('竹林小侠 2000000, confirmed 1');
  await restartServer();
  await title().toBe('竹林小侠 2000000, confirmed 2');
});
