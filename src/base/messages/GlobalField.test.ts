/*
 * Pins the item tail down byte by byte: the reading cases feed hand-written bytes to readTail, and
 * the writing ones compare the whole buffer. itemsOf gathers what the readers accept into one
 * list, so order, skipped items and an early end all show in a single comparison.
 */
import { expect, test } from 'vitest';
import { CSendPacketHelper, numberItem, readTail, tagDataDescribe, textItem, withTail } from './GlobalField.ts';

function itemsOf(bytes: number[]) {
  const items: unknown[] = [];
  const take = (item: unknown) => items.push(item);
  // The range starts after two stray bytes and stops before a well-formed item holding 88; reading
  // on past the end could add an 'X'.
  readTail(Uint8Array.of(9, 9, ...bytes, 1, 0, 1, 0, 88), 2, 2 + bytes.length, {
    1: textItem(3, take),
    2: numberItem('int', 4, take),
  });
  return items;
}

test.each([
  ['a text loses its zero bytes', [3, 0, 1, 0, 0x41, 0, 0xc8], ['A\xc8']],
  ['a short number is padded, a whole one signed', [1, 0, 2, 0, 0xff, 4, 0, 2, 0, 255, 255, 255, 255], [255, -1]],
  ['an empty item is delivered', [0, 0, 1, 0, 0, 0, 2, 0], ['', 0]],
  [
    'an item over its limit and an unknown one are skipped',
    [4, 0, 1, 0, 1, 2, 3, 4, 1, 0, 7, 0, 1, 1, 0, 2, 0, 5],
    [5],
  ],
  ['a zero head ends the tail', [0, 0, 0, 0, 1, 0, 2, 0, 5], []],
  ['an item that runs past the end ends it', [1, 0, 2, 0, 5, 2, 0, 1, 0, 0x41], [5]],
  ['so does half a head', [1, 0, 2, 0, 5, 1, 0], [5]],
])('reading a tail: %s', (_, bytes, items) => expect(itemsOf(bytes)).toEqual(items));

test('items follow the fixed part, cut or padded to their size', () => {
  const fixed = new tagDataDescribe({ wDataSize: 7 });
  const bytes = withTail(fixed, [
    [10, 'ab', 3],
    [301, 'xyz', 2],
    [14, -2],
  ]);
  // Code 301 is 45 + 1 * 256, hence the bytes 45 1.
  expect([...bytes].join(' ')).toBe('7 0 0 0 3 0 10 0 97 98 0 2 0 45 1 120 121 4 0 14 0 254 255 255 255');
});

test('a full writer refuses an item and stays as it is', () => {
  // An item takes 4 + 2 bytes, so the second would end at 12, over the capacity of 11 though
  // within the 16-byte buffer.
  const writer = new CSendPacketHelper(new Uint8Array(16), 11);
  const item = writer.AddNumber('ushort', 65535);
  expect({
    fits: writer.AddPacket(item, 2, 1),
    overflows: writer.AddPacket(item, 2, 1),
    size: writer.GetDataSize(),
  }).toEqual({ fits: true, overflows: false, size: 6 });
  expect([...writer.GetDataBuffer()].join('')).toBe('20102552550000000000');
});
