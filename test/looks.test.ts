/** Builds and draws every look, so that a broken binding or a missing picture fails. */
import { afterEach, describe, expect, test } from 'vitest';
import { setReport } from '../src/engine/index.ts';
import { lookFiles, stageLook } from './looks.ts';
import { colorAt } from './stage.ts';

const reported: unknown[] = [];
setReport((error) => reported.push(error));
afterEach(() => void reported.splice(0));

describe.each(lookFiles)('$name', async ({ load }) => {
  test.each(Object.entries(await load()))('%s', async (_, look) => {
    await stageLook(look);
    expect(colorAt({ x: 480, y: 320 }), 'the middle of the screen is drawn').not.toBe('#000000');
    expect(reported).toEqual([]);
  });
});
