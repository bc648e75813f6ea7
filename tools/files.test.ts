/*
 * Makes a change fail twice with a given code and counts how often insist calls it, under a faked
 * platform, so that the Windows cases run on any system.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { insist } from './files.ts';

test.each([
  ['win32', 'EPERM', 3],
  ['win32', 'EBUSY', 3],
  ['win32', 'ENOENT', 1],
  ['linux', 'EPERM', 1],
])('on %s a change that ends in %s twice is tried %i times', (platform, code, tries) => {
  vi.stubGlobal('process', { ...process, platform });
  onTestFinished(() => void vi.unstubAllGlobals());
  const refusal = Object.assign(new Error(), { code });
  const change = vi.fn();
  // Only two refusals are queued. A third call reaches the bare mock, which returns normally and
  // ends the retries.
  for (const _ of [1, 2])
    change.mockImplementationOnce(() => {
      throw refusal;
    });
  if (tries > 1) insist(change);
  else expect(() => insist(change)).toThrow(refusal);
  expect(change).toHaveBeenCalledTimes(tries);
});
