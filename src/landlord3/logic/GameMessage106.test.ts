/*
 * Checks that the records leave no byte unaccounted for, including those re-exported from the
 * landlord's messages.
 */
import { expect, test } from 'vitest';
import { WireRecord } from '../../base/codec/index.ts';
import * as messages from './GameMessage106.ts';

const records = Object.entries(messages).flatMap(([name, Type]) => {
  // Constants among the exports yield false and drop out below.
  const made = typeof Type === 'function' && new Type();
  return made instanceof WireRecord ? [{ name, made }] : [];
});

test.each(records)('$name is packed: no gap, no overlap, nothing past its size', ({ made }) => {
  let end = 0;
  // Fields must be listed in byte order.
  for (const { offset, width, count } of made.fieldTable) {
    expect(offset).toBe(end);
    end += width * (count || 1);
  }
  expect(end).toBe(made.fieldSize);
});
