// The tail of self-describing items that follows the fixed part of a logon reply or a user arrival.
import { type Bytes, encode, readBuffer, record, u16, viewOf, type WireRecord, writeBuffer } from '../codec/index.ts';

export const DTP_NULL = 0;

export const DTP_USER_ID = 1;
export const DTP_USER_REGACCOUNTS = 2;
export const DTP_USER_PASS = 3;
export const DTP_USER_GENDER = 4;
export const DTP_USER_FACE = 5;
export const DTP_USER_RIGHT = 6;
export const DTP_MASTER_RIGHT = 7;
export const DTP_USER_CAMERA = 8;
export const DTP_USER_HAND = 9;
export const DTP_USER_NICKNAME = 10;
export const DTP_USER_MOBILE = 11;
export const DTP_USER_PHONE = 12;
export const DTP_USER_UTF8NICKNAME = 13;
export const DTP_USER_DIAMOND = 14;
export const DTP_USER_USE_ITEMS = 15;
export const DTP_USER_GIFT = 16;
export const DTP_USER_CHARM = 17;
export const DTP_USER_MEMBER_ORDER = 18;

export const DTP_USER_STATUS = 100;
export const DTP_USER_TABLE = 101;
export const DTP_USER_CHAIR = 102;
export const DTP_USER_PING = 103;
export const DTP_USER_INDEX = 104;
export const DTP_USER_ROUND = 105;

export const DTP_USER_WIN = 200;
export const DTP_USER_LOST = 201;
export const DTP_USER_DRAW = 202;
export const DTP_USER_FLEE = 203;
export const DTP_WIN_RATE = 204;
export const DTP_LOST_RATE = 205;
export const DTP_DRAW_RATE = 206;
export const DTP_FLEE_RATE = 207;
export const DTP_USER_TAX = 208;
export const DTP_USER_GOLD = 209;
export const DTP_USER_SCORE = 210;
export const DTP_USER_PLAY_COUNT = 211;
export const DTP_USER_EXPERIENCE = 212;
export const DTP_GAME_LEVEL = 213;
export const DTP_COMMUNITY_LEVEL = 214;
export const DTP_USERBEAUTY = 215;

export const DTP_USER_GROUP_ID = 300;
export const DTP_USER_GROUP_NAME = 301;
export const DTP_USER_NOTE = 302;
export const DTP_USER_DESCRIBE = 303;
export const DTP_USER_COMPANION = 304;

export const DTP_COMPUTER_ID = 1000;
export const DTP_STATION_PAGE = 1001;
export const DTP_OPTION_BUFFER = 1002;
export const DTP_BUSINESS_VERSION = 1003;

/** The longest `DTP_USER_UTF8NICKNAME`, as Base64. */
export const UTF8_NICKNAME_LEN = 128;

/** The head of one item; `wDataSize` bytes follow it. */
export class tagDataDescribe extends record(4, { wDataSize: u16(0), wDataDescribe: u16(2) }) {}

const ITEM_HEAD = tagDataDescribe.fieldSize;

const NUMBER_TYPES = {
  int: [4, 'Int32'],
  long: [4, 'Int32'],
  uint: [4, 'Uint32'],
  ulong: [4, 'Uint32'],
  float: [4, 'Float32'],
  double: [8, 'Float64'],
  short: [2, 'Int16'],
  ushort: [2, 'Uint16'],
  uchar: [1, 'Uint8'],
} as const;

type NumberType = keyof typeof NUMBER_TYPES;

/** Appends items to a buffer that the caller owns. */
export class CSendPacketHelper {
  private size = 0;

  constructor(
    private readonly buffer: Uint8Array,
    private readonly capacity = buffer.length,
  ) {}

  CleanData() {
    this.size = 0;
  }

  GetDataSize() {
    return this.size;
  }

  /** Lets the items follow a fixed part that is already in the buffer. */
  SetDataSize(size: number) {
    this.size = size;
  }

  GetDataBuffer() {
    return this.buffer;
  }

  /** The item is `size` bytes long, however many are given. False when it does not fit. */
  AddPacket(bytes: Uint8Array, size: number, code: number) {
    const end = this.size + ITEM_HEAD + size;
    if (end > this.capacity) return false;
    writeBuffer(new tagDataDescribe({ wDataSize: size, wDataDescribe: code }), this.size, viewOf(this.buffer));
    this.buffer.set(bytes.subarray(0, size), this.size + ITEM_HEAD);
    this.size = end;
    return true;
  }

  /** One byte for each character, cut or padded with zeros to `size`. */
  AddString(text: string, size = text.length) {
    return Uint8Array.from({ length: size }, (_, i) => text.charCodeAt(i));
  }

  AddNumber(type: NumberType, value: number) {
    const [width, form] = NUMBER_TYPES[type];
    const bytes = new Uint8Array(width);
    viewOf(bytes)[`set${form}`](0, value, true);
    return bytes;
  }
}

/** Walks the items of a tail that starts at the buffer's first byte. */
export class CRecvPacketHelper {
  private position = 0;

  constructor(
    private readonly buffer: Uint8Array,
    private readonly size = buffer.length,
  ) {}

  /** The next item's data, its head in `describe`: `DTP_NULL` at the end and at an item that runs past it. */
  GetData(describe: tagDataDescribe): Uint8Array {
    const start = this.position + ITEM_HEAD;
    if (start <= this.size) {
      readBuffer(describe, this.position, viewOf(this.buffer));
      if (start + describe.wDataSize <= this.size) {
        this.position = start + describe.wDataSize;
        return this.buffer.slice(start, this.position);
      }
    }
    describe.wDataSize = 0;
    describe.wDataDescribe = DTP_NULL;
    return new Uint8Array(0);
  }

  /** One character for each byte; zero bytes are dropped wherever they stand. */
  GetString(bytes: Uint8Array) {
    return String.fromCharCode(...bytes.filter(Boolean));
  }

  /** Missing bytes count as zero. */
  GetNumber(type: NumberType, bytes: Uint8Array) {
    const [width, form] = NUMBER_TYPES[type];
    const whole = new Uint8Array(width);
    whole.set(bytes.subarray(0, width));
    return viewOf(whole)[`get${form}`](0, true);
  }
}

type ItemReader = (data: Uint8Array, tail: CRecvPacketHelper) => unknown;

/** Takes an item as a text of one character per byte, unless it is longer than `limit` bytes. */
export function textItem(limit: number, take: (text: string) => unknown): ItemReader {
  return (data, tail) => data.length <= limit && take(tail.GetString(data));
}

/** Takes an item as a number, unless it is longer than `limit` bytes. */
export function numberItem(type: NumberType, limit: number, take: (value: number) => unknown): ItemReader {
  return (data, tail) => data.length <= limit && take(tail.GetNumber(type, data));
}

/** Hands each item between `start` and `end` to the reader of its code, and skips the others. */
export function readTail(bytes: Bytes, start: number, end: number, readers: Partial<Record<number, ItemReader>>) {
  const tail = new CRecvPacketHelper(
    new Uint8Array(bytes.buffer, bytes.byteOffset, bytes.byteLength).subarray(start, end),
  );
  const head = new tagDataDescribe();
  for (let data = tail.GetData(head); head.wDataDescribe !== DTP_NULL; data = tail.GetData(head)) {
    readers[head.wDataDescribe]?.(data, tail);
  }
}

/** A number is written as an "int", a text as one byte for each character, cut or padded to `size`. */
export type TailItem = readonly [code: number, value: string | number, size?: number];

/** The bytes of a fixed part and of its items. */
export function withTail(fixed: WireRecord, items: readonly TailItem[]): Uint8Array<ArrayBuffer> {
  const sizes = items.map(([, value, size]) => size ?? (typeof value === 'string' ? value.length : 4));
  const bytes = encode(
    fixed,
    sizes.reduce((sum, size) => sum + ITEM_HEAD + size, fixed.fieldSize),
  );
  const tail = new CSendPacketHelper(bytes);
  tail.SetDataSize(fixed.fieldSize);
  items.forEach(([code, value], i) => {
    tail.AddPacket(typeof value === 'string' ? tail.AddString(value) : tail.AddNumber('int', value), sizes[i], code);
  });
  return bytes;
}
