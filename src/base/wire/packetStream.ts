/** Frames bodies as packets, and cuts received bytes into packets again. Client and local server share it. */
import { sizeof, viewOf, type WireRecord, writeBuffer } from '../codec/index.ts';
import { HEAD_SIZE, MAX_BUFFERSIZE, SOCKET_BUFFER, SOCKET_PACKAGE, SOCKET_VER } from '../messages/def/GlobalDef.ts';
import { Scrambler } from './scrambler.ts';

/** A record, or bytes that are laid out already. */
export type Body = WireRecord | Uint8Array;

export interface Packet {
  main: number;
  sub: number;
  /** The plain packet with its head; the body begins at `HEAD_SIZE`. */
  data: DataView;
  /** Of the body. */
  size: number;
}

/** Why no packet came: more bytes are needed, the head makes no sense, or the check code does not add up. */
type NoPacket = 'incomplete' | 'broken' | 'corrupt';

export const bodyOf = ({ data, size }: Packet) => new Uint8Array(data.buffer, data.byteOffset + HEAD_SIZE, size);

const bodySize = (body?: Body) => (!body ? 0 : 'fieldSize' in body ? sizeof(body) : body.length);

/** Packets are built one at a time, so one block serves all connections. A record may be larger than what is sent. */
const block = new Uint8Array(4 * SOCKET_BUFFER);
const blockView = viewOf(block);

export class PacketStream {
  private readonly scrambler: Scrambler;
  private readonly m_receive_buffer = new Uint8Array(MAX_BUFFERSIZE);
  private front = 0;
  private end = 0;

  constructor(side: 'client' | 'server') {
    this.scrambler = new Scrambler(side);
  }

  /** The packet for the first `size` bytes of a body; nothing when they are too many. It must then be sent. */
  pack(main: number, sub: number, body?: Body, size = bodySize(body)) {
    if (!(size >= 0 && size <= SOCKET_PACKAGE)) return undefined;
    block.fill(0, HEAD_SIZE, HEAD_SIZE + size);
    blockView.setUint16(4, main, true);
    blockView.setUint16(6, sub, true);
    if (body && 'fieldSize' in body) writeBuffer(body, HEAD_SIZE, blockView);
    else if (body) block.set(body.subarray(0, size), HEAD_SIZE);
    return this.scrambler.EncryptBuffer(block, HEAD_SIZE + size);
  }

  /** Keeps as much of a chunk as fits, and gives back the rest. */
  append(chunk: Uint8Array) {
    const buffer = this.m_receive_buffer.copyWithin(0, this.front, this.end);
    const { held } = this;
    const taken = Math.min(chunk.length, buffer.length - held);
    buffer.set(chunk.subarray(0, taken), held);
    this.front = 0;
    this.end = held + taken;
    return chunk.subarray(taken);
  }

  private get held() {
    return this.end - this.front;
  }

  /** Takes out the next packet. After a broken head or a wrong check code the rest of the stream means nothing. */
  next(): Packet | NoPacket {
    if (this.held < HEAD_SIZE) return 'incomplete';
    const { m_receive_buffer: buffer, front } = this;
    const length = buffer[front] | (buffer[front + 1] << 8);
    const size = length - HEAD_SIZE - this.scrambler.keySize;
    if (buffer[front + 3] !== SOCKET_VER || size < 0 || size > SOCKET_PACKAGE) return 'broken';
    if (this.held < length) return 'incomplete';

    this.front += length;
    const plain = this.scrambler.CrevasseBuffer(buffer.subarray(front, front + length));
    if (!plain) return 'corrupt';
    const data = new DataView(plain.buffer);
    return { main: data.getUint16(4, true), sub: data.getUint16(6, true), data, size };
  }
}
