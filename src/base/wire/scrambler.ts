/** The byte substitution and key chain that hide a packet on the wire. Client and local server share it. */
import { HEAD_SIZE, SOCKET_VER } from '../messages/def/GlobalDef.ts';

/** Length, check code and version travel plain; everything behind them is scrambled. */
const PLAIN_SIZE = 4;
const KEY_SIZE = 4;

const PACKET_KEY = 0x6d2b_79f5;
const KEY_MULTIPLIER = 0x2c92_77b5;
const KEY_ADDEND = 0xac56_4b05;
const START_KEY = 0x1b87_3593;
const KEY_SEED = 0x5bd1;
const ROUND_STEP = 7;

/** The key step: 16 bits in, 16 bits out. */
export const SeedRandMap = (seed: number) => (Math.imul(KEY_MULTIPLIER, seed & 0xffff) + KEY_ADDEND) >>> 16;

const nextKey = (word: number) => (SeedRandMap(word) | (SeedRandMap(word >>> 16) << 16)) ^ PACKET_KEY;

const INITIAL_KEY = (SeedRandMap(KEY_SEED) | (SeedRandMap(0) << 16)) ^ PACKET_KEY;

/** A fixed shuffle of all bytes, and its inverse. */
function substitutionTables() {
  const there = Uint8Array.from({ length: 256 }, (_, byte) => byte);
  for (let i = 255, seed = KEY_SEED; i > 0; i -= 1) {
    seed = SeedRandMap(seed + i);
    const j = seed % (i + 1);
    [there[i], there[j]] = [there[j], there[i]];
  }
  return [there, there.map((_, byte) => there.indexOf(byte))];
}
const [m_SendByteMap, m_RecvByteMap] = substitutionTables();

const wordAt = (bytes: Uint8Array, at: number) =>
  bytes[at] | (bytes[at + 1] << 8) | (bytes[at + 2] << 16) | (bytes[at + 3] << 24);

function putWord(bytes: Uint8Array, at: number, word: number) {
  bytes[at] = word;
  bytes[at + 1] = word >>> 8;
  bytes[at + 2] = word >>> 16;
  bytes[at + 3] = word >>> 24;
}

const wholeWords = (length: number) => (length + 3) & ~3;

/** Both directions of one connection. The client's first packet carries the key at which both chains begin. */
export class Scrambler {
  private m_dwSendXorKey = START_KEY;
  private m_dwRecvXorKey = START_KEY;
  private m_cbSendRound = 0;
  private m_cbRecvRound = 0;
  private keyToSend: boolean;
  private keyToReceive: boolean;

  constructor(side: 'client' | 'server') {
    this.keyToSend = side === 'client';
    this.keyToReceive = side === 'server';
  }

  /** Bytes that the next incoming packet holds besides its head and body. */
  get keySize() {
    return this.keyToReceive ? KEY_SIZE : 0;
  }

  /** Scrambles the first `length` bytes of a block in place, and gives the finished packet as a copy. */
  EncryptBuffer(block: Uint8Array, length: number) {
    const keySize = this.keyToSend ? KEY_SIZE : 0;
    if (this.keyToSend) this.beginChains(INITIAL_KEY);

    let sum = 0;
    let round = this.m_cbSendRound;
    for (let i = PLAIN_SIZE; i < length; i += 1, round += ROUND_STEP) {
      sum += block[i];
      block[i] = m_SendByteMap[(block[i] + round) & 0xff];
    }
    this.m_cbSendRound = round & 0xff;

    block.fill(0, length, wholeWords(length));
    let key = this.m_dwSendXorKey;
    for (let i = PLAIN_SIZE; i < length; i += 4) {
      const word = wordAt(block, i) ^ key;
      putWord(block, i, word);
      key = nextKey(word);
    }
    this.m_dwSendXorKey = key;

    if (keySize) putWord(block.copyWithin(HEAD_SIZE + keySize, HEAD_SIZE, length), HEAD_SIZE, INITIAL_KEY);
    putWord(block, 0, (length + keySize) | ((-sum & 0xff) << 16) | (SOCKET_VER << 24));
    return block.slice(0, length + keySize);
  }

  /** The plain packet, filled up with zeros to whole words; nothing when its check code does not add up. */
  CrevasseBuffer(packet: Uint8Array) {
    const { keySize } = this;
    const length = packet.length - keySize;
    const block = new Uint8Array(wholeWords(length));
    if (keySize) {
      this.beginChains(wordAt(packet, HEAD_SIZE));
      block.set(packet.subarray(HEAD_SIZE + keySize), HEAD_SIZE);
      block.set(packet.subarray(0, HEAD_SIZE));
      block.set([length, length >> 8]);
    } else block.set(packet);

    let key = this.m_dwRecvXorKey;
    for (let i = PLAIN_SIZE; i < length; i += 4) {
      // The sender's filling was zeros and is not sent: scrambled, it equals the top of the key.
      const filling = length - i < 4 ? key & (-1 << ((length - i) * 8)) : 0;
      const word = wordAt(block, i) | filling;
      putWord(block, i, word ^ key);
      key = nextKey(word);
    }
    this.m_dwRecvXorKey = key;

    let sum = block[2];
    let round = this.m_cbRecvRound;
    for (let i = PLAIN_SIZE; i < length; i += 1, round += ROUND_STEP) {
      block[i] = m_RecvByteMap[block[i]] - round;
      sum += block[i];
    }
    this.m_cbRecvRound = round & 0xff;
    return sum & 0xff ? undefined : block;
  }

  private beginChains(key: number) {
    this.m_dwSendXorKey = this.m_dwRecvXorKey = key;
    this.keyToSend = this.keyToReceive = false;
  }
}
