/** Web sockets whose far end the test plays by hand, with real framing and scrambling. */
import { type Body, type Packet, PacketStream } from '../src/base/packet_stream.ts';
import { httpReply } from '../src/platform/http.ts';
import { type PlatformKind, type SocketEvents, usePlatform, WebPlatform } from '../src/platform/index.ts';

export class FakeLine {
  /** What the client has sent: as it travelled, and decoded. */
  readonly bytes: Uint8Array[] = [];
  readonly packets: Packet[] = [];
  isClosed = false;
  private readonly stream = new PacketStream('server');

  constructor(
    readonly address: string,
    private readonly events: SocketEvents,
  ) {}

  /** A number other than 0 is a failure, as the Android host reports it. */
  open(code: unknown = {}) {
    this.events.open(code);
  }

  /** As a browser does: an error, then a close. */
  fail() {
    this.events.close('error');
    this.events.close('close');
  }

  pack(main: number, sub: number, body?: Body, size?: number) {
    return this.stream.pack(main, sub, body, size) ?? new Uint8Array(0);
  }

  deliver(...chunks: Uint8Array[]) {
    this.events.message(new Uint8Array(Buffer.concat(chunks)).buffer);
  }

  answer(main: number, sub: number, body?: Body, size?: number) {
    this.deliver(this.pack(main, sub, body, size));
  }

  send(bytes: Uint8Array) {
    this.bytes.push(bytes);
    this.stream.append(bytes);
    const packet = this.stream.next();
    if (typeof packet === 'string') throw new Error(`The client's packet is ${packet}`);
    this.packets.push(packet);
  }

  close() {
    this.isClosed = true;
  }
}

/** Installs a platform that answers no direct request, and gives the list of its sockets, which grows. */
export function useFakeLines(kind: PlatformKind = 'web') {
  const lines: FakeLine[] = [];
  const openSocket = (address: string, events: SocketEvents) => lines[lines.push(new FakeLine(address, events)) - 1];
  usePlatform(Object.assign(new WebPlatform(), { kind, openSocket, request: async () => httpReply(0) }));
  return lines;
}
