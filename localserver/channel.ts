/** The server's end of one packet connection: framing, heartbeat and a typed table of handlers. */
import { decodeBody, type RecordClass, sizeof, type WireRecord } from '../src/base/codec/index.ts';
import { CMD_KN_DetectSocket, MDM_KN_COMMAND, SUB_KN_DETECT_SOCKET } from '../src/base/messages/def/GlobalDef.ts';
import { type Body, type Packet, PacketStream } from '../src/base/wire/packetStream.ts';
import type { Clock } from './clock.ts';

const HEARTBEAT_SECONDS = 5;

export type Handler = (packet: Packet, channel: Channel) => void;
/** By sub command. */
export type Handlers = Record<number, Handler>;

/** What a channel writes to: a web socket, or a test's own ends. */
export interface Line {
  send(bytes: Uint8Array): void;
  close(): void;
}

/** A handler of one record. A body shorter than `least` ends the connection: give it for records sent cut short. */
export function on<R extends WireRecord>(
  Record: RecordClass<R>,
  handle: (request: R, channel: Channel, packet: Packet) => void,
  least = sizeof(Record),
): Handler {
  return (packet, channel) =>
    packet.size < least ? channel.close() : handle(decodeBody(Record, packet.data, packet.size), channel, packet);
}

/** Takes a new connection, and sets its routes. */
export type Accept = (channel: Channel) => void;

export class Channel {
  closed = false;
  private readonly stream = new PacketStream('server');
  private readonly routes = new Map<number, Handlers | Handler>();
  private readonly closeListeners: (() => void)[] = [];
  /** The client's first packet brings the key; nothing can be sent before it. */
  private keyed = false;

  constructor(
    private readonly line: Line,
    private readonly clock: Clock,
    private readonly report: (error: unknown) => void,
  ) {}

  /** Sets the handlers of a main command, or one for all its subs. What has no handler is passed over. */
  route(main: number, handlers: Handlers | Handler) {
    this.routes.set(main, handlers);
  }

  /** Called once, whichever side ends the connection. */
  onClose(listener: () => void) {
    this.closeListeners.push(listener);
  }

  send(main: number, sub: number, body?: Body, size?: number) {
    if (this.closed || !this.keyed) return;
    const packet = this.stream.pack(main, sub, body, size);
    if (!packet) throw new RangeError(`The body of ${main}/${sub} does not fit a packet`);
    this.line.send(packet);
  }

  /** What was sent before still arrives. */
  close() {
    if (this.closed) return;
    this.closed = true;
    this.line.close();
    for (const listener of this.closeListeners) this.guarded(listener);
  }

  /** A fault in one conversation ends that one alone. */
  fail(error: unknown) {
    this.report(error);
    this.close();
  }

  receive(chunk: Uint8Array) {
    for (let rest = chunk; rest.length && !this.closed; ) {
      rest = this.stream.append(rest);
      this.dispatchAll();
    }
  }

  private dispatchAll() {
    while (!this.closed) {
      const packet = this.stream.next();
      if (packet === 'incomplete') return;
      if (typeof packet === 'string') return this.close();
      if (!this.keyed) {
        this.keyed = true;
        this.startHeartbeat();
      }
      const route = this.routes.get(packet.main);
      const handler = typeof route === 'function' ? route : route?.[packet.sub];
      this.guarded(() => handler?.(packet, this));
    }
  }

  protected startHeartbeat() {
    const beat = () => {
      const ticks = new CMD_KN_DetectSocket({ dwSendTickCount: this.clock.now() * 1000 });
      this.send(MDM_KN_COMMAND, SUB_KN_DETECT_SOCKET, ticks);
    };
    this.onClose(this.clock.every(HEARTBEAT_SECONDS, beat));
    beat();
  }

  private guarded(fn: () => void) {
    try {
      fn();
    } catch (error) {
      this.fail(error);
    }
  }
}
