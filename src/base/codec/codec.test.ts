/*
 * Pins the wire format by comparing encoded records with literal hex and decoded members with
 * expected values. The case table puts a single field into a class built on the spot, writes it,
 * then reads the expected bytes back, so writer and reader are checked separately. The later tests
 * take whole records through end limits, cut sending, lists, copying and the field list. `Seat`
 * serves several of them as the nested or repeated record.
 */
import { describe, expect, test } from 'vitest';
import { ConvertStringToSplitType } from '../util/bytes.ts';
import * as codec from './index.ts';

const { bool, cutSize, decode, decodeBody, decodeList, encode, f32, f64, i8, i16, i32, i64, nested } = codec;
const { readBuffer, record, text, u8, u16, u32, u64, viewOf } = codec;

const hex = (bytes: Uint8Array) => Buffer.from(bytes).toString('hex');
/**
 * The spaces must go because `Buffer.from` stops at the first character that is not hex. The copy
 * gives the array a buffer of its own that starts at byte 0.
 */
const bytesOf = (digits: string) => new Uint8Array(Buffer.from(digits.replaceAll(' ', ''), 'hex'));

/**
 * Byte 1 belongs to no field, so it stays 0 in an encoded record.
 */
class Seat extends record(4, { chair: u8(0), score: i16(2) }) {}

describe('one field at an odd offset', () => {
  const cases: [string, codec.Field, unknown, string, unknown?][] = [
    ['a signed byte', i8(1), -2, 'fe'],
    ['an unsigned byte wraps', u8(1), 300.9, '2c', 44],
    ['a flag', bool(1), 2, '01', true],
    ['a short wraps', i16(1), 2 ** 15, '0080', -(2 ** 15)],
    ['an unsigned short wraps', u16(1), -1, 'ffff', 65535],
    ['an int is cut toward zero', i32(1), -2.7, 'feffffff', -2],
    ['an unsigned int', u32(1), 2 ** 32 - 2, 'feffffff'],
    ['a single', f32(1), 1.5, '0000c03f'],
    ['a double', f64(1), -2.5, '00000000000004c0'],
    ['a debt', i64(1), -5, 'fbffffff ffffffff'],
    ['a debt is cut toward zero', i64(1), -0.5, '00000000 00000000', 0],
    ['gold beyond 2^31', i64(1), 2 ** 31 + 1, '01000080 00000000'],
    ['the lowest exact number', i64(1), 1 - 2 ** 53, '01000000 0000e0ff'],
    ['an unsigned high half', u64(1), 2 ** 63, '00000000 00000080'],
    ['64-bit numbers in a row', i64(1, 2), [2 ** 32, -1], '00000000 01000000 ffffffff ffffffff'],
    [
      'rows and columns',
      u16(1, 2, 2),
      [
        [1, 2],
        [3, 4],
      ],
      '0100 0200 0300 0400',
    ],
    ['a short array is padded', u8(1, 3), [7], '07 00 00', [7, 0, 0]],
    ['a long array is cut', u8(1, 2), [7, 8, 9], '07 08', [7, 8]],
    [
      'records in a row',
      nested(1, Seat, 2),
      [new Seat({ chair: 1, score: -1 }), new Seat({ chair: 2 })],
      '0100ffff 02000000',
    ],
    ['a short text', text(1, 3), 'a', '61 00 00'],
    ['a text that fills its field', text(1, 3), 'abcd', '61 62 63', 'abc'],
    ['a high byte', text(1, 2), '\xc8', 'c8 00', '\uffc8'],
    ['a received text sent on', text(1, 2), '\uffc8a', 'c8 61'],
    ['a wide unit, and one on the last byte', text(1, 3), '\u4e2d\u4e2d', '2d 4e 2d', '-N-'],
  ];
  test.each(cases)('%s', (_name, field, value, digits, back = value) => {
    // The zero byte on either side reveals a write that spills over the field's edges.
    const wire = bytesOf(`00 ${digits} 00`);
    const One = record(wire.length, { value: field });
    // Assigning after construction hands the writer the value as it stands, so padding and cutting
    // of arrays are tested in the writer and not in the constructor.
    expect(hex(encode(Object.assign(new One(), { value })))).toBe(hex(wire));
    expect(decode(One, wire).value).toEqual(back);
  });
});

class Cut extends record(12, { name: text(0, 4), cards: u8(4, 4), score: i16(8, 2) }) {}

test('the end limit stops texts and byte arrays, nothing else', () => {
  const block = viewOf(bytesOf('61626364 01020304 0500 0600'));
  const cut = new Cut({ cards: [9, 9, 9, 9] });
  const { cards } = cut;
  // With the end at 6, `cards` at 4 receives two bytes and keeps its last two nines, while `score`
  // at 8 is still read in full.
  readBuffer(cut, 0, block, 6);
  expect(cut).toEqual({ name: 'abcd', cards: [1, 2, 9, 9], score: [5, 6] });
  // Reading fills the existing array, so a reference taken earlier stays valid.
  expect(cut.cards).toBe(cards);
  expect(decode(Cut, block, 0, 3)).toEqual({ name: 'abc', cards: [0, 0, 0, 0], score: [5, 6] });
  // The block has 10 bytes, and the second `score` would start at byte 10.
  expect(() => decode(Cut, bytesOf('61626364 01020304 0500'))).toThrow(RangeError);
});

test('a record sent cut short ends with one zero, also when its text fills the field', () => {
  class Chat extends record(6, { from: u16(0), line: text(2, 4) }) {}
  // For "abcde" the size is 2 + min(5, 4) + 1 = 7, one more than the declared 6, so `encode` needs
  // a larger block to hold the closing zero.
  const sent = (line: string, chat = new Chat({ from: 1, line })) => hex(encode(chat, cutSize(chat, 'line')));
  expect(['', 'a', 'abcde'].map((line) => sent(line))).toEqual(['010000', '01006100', '01006162636400']);
  // The subarray starts at byte 1 of its buffer, so a view that ignored the byte offset would read
  // the wrong bytes. The body ends at 8 + 4 = 12, which leaves the final 63 out of the text.
  const packet = bytesOf('ff 0000000000000000 0100 616263').subarray(1);
  expect(decodeBody(Chat, packet, 4)).toEqual({ from: 1, line: 'ab' });
});

test('a list is a whole number of records or nothing', () => {
  const block = bytesOf('ff 01000200 03000400 05');
  expect(decodeList(Seat, block, 1, 9)).toEqual([
    { chair: 1, score: 2 },
    { chair: 3, score: 4 },
  ]);
  expect(decodeList(Seat, block, 1, 1)).toEqual([]);
  // Nine bytes make 2.25 records, hence null, which stays distinct from the empty list of a
  // zero-length span.
  expect(decodeList(Seat, block, 1, 10)).toBeNull();
});

test('records share nothing with each other or with what they were made from', () => {
  class Table extends record(16, { seats: nested(0, Seat, 2), hands: u8(8, 2, 2), host: nested(12, Seat) }) {}
  const first = new Table({ hands: [[1]] });
  // The copy must be made before the next line changes `first`, or the comparison would prove
  // nothing.
  const copy = new Table(first);
  // Writes through a record in an array, a row of a two-dimensional array and a single nested
  // record, the three places where sharing could hide.
  first.seats[0].chair = first.hands[0][1] = first.host.chair = 7;
  expect(hex(encode(first))).toBe('07000000000000000107000007000000');
  expect(hex(encode(copy))).toBe('00000000000000000100000000000000');
  expect(hex(encode(new Table()))).toBe('00'.repeat(16));
});

test('the field list describes the layout and shows the members in both forms', () => {
  class Bill extends record(24, { name: text(0, 4), hands: u16(4, 3, 2), gold: i64(16) }) {}
  const bill = decode(Bill, bytesOf(`c8610000 ${'00'.repeat(12)} fbffffffffffffff`));
  const [name, , gold] = bill.fieldType;
  // `Size` counts bytes, not elements: 3 rows of 2 columns at 2 bytes each make 12.
  expect(bill.fieldType.map(({ Type, Offset, Size, Col }) => [Type, Offset, Size, Col])).toEqual([
    ['char', 0, 4, 0],
    ['ushort', 4, 12, 2],
    ['longlong', 16, 0, 0],
  ]);
  expect([name.Value2, ConvertStringToSplitType(bill.name)]).toEqual(['-56,97', '65480,97']);
  expect({ value: gold.Value, text: gold.Value2 }).toEqual({ value: -5, text: `-1,${2 ** 32 - 5}` });
  // `SetValue` writes through to the record's own member, which must still hold 3 after `Get`.
  gold.SetValue(3);
  bill.Get();
  expect(bill.gold).toBe(3);
});
