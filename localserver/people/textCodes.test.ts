/*
 * Takes codes through sending, redeeming and expiry, reading each from the log line as no phone
 * receives it.
 */
import { expect, test } from 'vitest';
import { createWorld } from '../world.ts';

test('a code is good once, for its phone and purpose, for ten minutes and five tries', () => {
  let line = '';
  const { codes, clock } = createWorld({ speed: 0, log: (text) => (line = text) });
  const send = () => {
    codes.send('1', 'logon');
    // Codes run from 100000 to 999999, so the line always ends in six digits.
    return line.slice(-6);
  };
  const redeem = (code: string) => codes.redeem('1', 'logon', code);

  let code = send();
  expect([codes.redeem('2', 'logon', code), codes.redeem('1', 'reset', code)]).toEqual([false, false]);
  expect([redeem('0'), redeem(code), redeem(code)]).toEqual([false, true, false]);

  code = send();
  // The fifth wrong try deletes the code, so even the right one then fails.
  for (let i = 0; i < 5; i++) redeem('0');
  expect(redeem(code)).toBe(false);

  code = send();
  clock.advance(601);
  expect(redeem(code)).toBe(false);
});
