/*
 * Builds an instance of the wire records that five games' message modules export, and walks each
 * field table to prove that the offsets follow one another up to the record's size.
 */
import { expect, test } from 'vitest';
import { WireRecord } from '../src/base/codec/index.ts';
import * as landlord2 from '../src/landlord2/logic/GameMessage110.ts';
import * as landlord3 from '../src/landlord3/logic/GameMessage106.ts';
import * as mahjong from '../src/mahjong/common/GameMessage.ts';
import * as staring from '../src/staring/logic/GameMessage107.ts';
import * as zodiac from '../src/zodiac/logic/GameMessage315.ts';

/** Declared with room to spare. */
const LOOSE: unknown[] = [mahjong.CMD_SendGift, staring.CMD_SendGift];

const records = [landlord2, landlord3, mahjong, staring, zodiac]
  .flatMap(Object.entries<unknown>)
  .flatMap(([name, Type]) => {
    // Arrow functions have no prototype and would make Reflect.construct throw, so they drop out
    // first.
    const made = typeof Type === 'function' && Type.prototype && !LOOSE.includes(Type) && Reflect.construct(Type, []);
    return made instanceof WireRecord ? [{ name, made }] : [];
  });

test.each(records)('$name is packed: no gap, no overlap, nothing past its size', ({ made }) => {
  let end = 0;
  for (const { offset, width, count } of made.fieldTable) {
    expect(offset).toBe(end);
    // A count of 0 or none means one value: width 2 adds 2, with count 5 it adds 10.
    end += width * (count || 1);
  }
  expect(end).toBe(made.fieldSize);
});
