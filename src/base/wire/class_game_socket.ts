/** One packet connection to one server. It answers heartbeats itself and reports every other packet to its owner. */
import { Component, guarded } from '../../engine/component.ts';
import { isWeChatGame } from '../../platform/index.ts';
import { CMD_KN_DetectSocket, MDM_KN_COMMAND, SUB_KN_DETECT_SOCKET } from '../messages/def/GlobalDef.ts';
import { gettimestamp } from '../util/time.ts';
import { GameWebSocket, transportAddress } from './GameWebSocket.ts';
import { type Body, bodyOf, type Packet, PacketStream } from './packetStream.ts';

/**
 * The base of a socket's owners. A line that ends by anything but the owner's own `socket_close` is always told to the
 * owner, and once: as a failed connect, a close or a time-out. The socket is idle by then and has forgotten its owner,
 * who may connect anew within the report.
 */
export class class_game_socket_callback extends Component {
  /** 0 is connected. Only the Android host reports a failure here; web sockets report it as a close. */
  on_socket_connect?(code: number): unknown;
  /** `data` holds the packet with its head, `size` is the length of the body. */
  on_socket_receive?(main: number, sub: number, data: DataView, size: number): unknown;
  /** The other side has closed, or has sent what makes no sense, or the owner has called `socket_fail`. */
  on_socket_close?(code: unknown): unknown;
  /** No heartbeat has come for too long, or no answer to the call, to an opening, to a move or to a first question. */
  on_socket_timeout(_code: number): void {}
}

export type SocketOwner = Partial<Pick<class_game_socket_callback, keyof class_game_socket_callback & `on_${string}`>>;

// In whole seconds
const heartbeatLimit = (isUnanswered: boolean) => (isUnanswered || isWeChatGame() ? 10 : 20);
const ANSWER_LIMIT = 10;
/** A slow line may take so long to answer a move. */
const SLOW_ANSWER = 3;
/** Each look at the wall clock leaves garbage. */
const UPDATES_PER_LOOK = 60;

export class class_game_socket {
  /** From `connect` until the attempt is answered or given up. */
  isConnecting = false;
  private m_isConnected = false;
  /** When the last heartbeat came, in seconds; 0 until the first. */
  private m_nHeartTick = 0;
  /** Since when an answer is awaited without which nothing can go on, in seconds; 0 once it has come. */
  private askedAt = 0;
  /** Since when nothing has come although an answer is due, in seconds. */
  private silentSince = 0;
  private updatesToLook = 0;
  private wasOverdue = false;
  private _ptr_socket_callback: SocketOwner | undefined;
  private websock: GameWebSocket | undefined;
  private stream = new PacketStream('client');

  set_socket_callback(owner: SocketOwner | undefined) {
    this._ptr_socket_callback = owner;
  }

  get_connect_status() {
    return this.m_isConnected;
  }

  /** The answer comes later, as `on_socket_connect` or `on_socket_close`. Some networks give none: that is a time-out. */
  connect(host: string, port: number, keepHost = 0) {
    // A transport that was closed may still report; it must not revive this socket or end its next connection.
    const isCurrent = () => this.websock === transport;
    const transport: GameWebSocket = new GameWebSocket(transportAddress(host, port, keepHost), port, {
      on_socket_connect: (code) => isCurrent() && this.on_socket_connect(code),
      on_socket_receive: (bytes) => isCurrent() && this.on_socket_receive(bytes),
      on_socket_close: (code) => isCurrent() && this.on_socket_close(code),
    });
    this.websock = transport;
    this.isConnecting = true;
    this.askedAt = gettimestamp();
    transport.connect();
    return true;
  }

  /** No close report follows, and the owner is forgotten. */
  socket_close() {
    const transport = this.websock;
    this.ResetData();
    transport?.close();
  }

  /** Ends a line on which its owner has found a fault, as if the other side had closed it. */
  socket_fail() {
    this.end('on_socket_close', 0);
  }

  send_data(main: number, sub: number) {
    return this.send_data2(main, sub);
  }

  /** Sends the first `size` bytes of a body, by default all. False when not connected, or when they are too many. */
  send_data2(main: number, sub: number, body?: Body, size?: number) {
    // Asked first: a packet that is built but not sent would put the key chain out of step.
    const packet = this.m_isConnected && this.package_data(main, sub, body, size);
    if (packet) this.websock?.Send(packet);
    return Boolean(packet);
  }

  /** Sends what must be answered before anything else can happen. Without `answered` within 10 s it is a time-out. */
  send_opening(main: number, sub: number, body?: Body, size?: number) {
    const isSent = this.send_data2(main, sub, body, size);
    if (isSent) this.askedAt ||= gettimestamp();
    return isSent;
  }

  /** Sends what will be answered. Until the first heartbeat only that shows that the line lives. */
  send_question(main: number, sub: number, body?: Body, size?: number) {
    if (this.send_data2(main, sub, body, size) && !this.m_nHeartTick) this.silentSince ||= gettimestamp();
  }

  /** Sends what the player does at a table. While nothing comes after it, heartbeats are missed sooner. */
  send_move(main: number, sub: number, body?: Body, size?: number) {
    const isSent = this.send_data2(main, sub, body, size);
    if (isSent && this.m_nHeartTick) this.silentSince ||= gettimestamp();
    return isSent;
  }

  /** For the owner to say, since other packets may come without it. */
  answered() {
    this.askedAt = 0;
  }

  package_data(main: number, sub: number, body?: Body, size?: number) {
    return this.stream.pack(main, sub, body, size);
  }

  /** Once a frame: notices a line that has gone silent. Packets are reported as they come. */
  update() {
    if (this.isOverdue()) this.end('on_socket_timeout', 0);
  }

  on_socket_connect(event: unknown) {
    const code = typeof event === 'number' ? event : 0;
    if (code !== 0) return this.end('on_socket_connect', code);
    this.isConnecting = false;
    this.m_isConnected = true;
    this.answered();
    const owner = this._ptr_socket_callback;
    guarded(owner?.on_socket_connect, owner, code);
  }

  /** Takes a chunk in parts where it is larger than the free buffer. */
  on_socket_receive(bytes: Uint8Array) {
    const { stream } = this;
    let rest = bytes;
    do {
      rest = stream.append(rest);
      this.handleAll(stream);
    } while (rest.length && this.stream === stream);
  }

  on_socket_close(code: unknown) {
    this.end('on_socket_close', code);
  }

  private end(report: 'on_socket_connect' | 'on_socket_close' | 'on_socket_timeout', code: unknown) {
    const owner = this._ptr_socket_callback;
    this.socket_close();
    guarded(owner?.[report], owner, code as never);
  }

  /** Only at the second look in a row: what came while the page slept is handed out after the first frame. */
  private isOverdue() {
    if (--this.updatesToLook > 0) return false;
    this.updatesToLook = UPDATES_PER_LOOK;
    const isPast = (since: number, limit: number) => since !== 0 && gettimestamp() - since > limit;
    const before = this.wasOverdue;
    this.wasOverdue =
      isPast(this.m_nHeartTick, heartbeatLimit(isPast(this.silentSince, SLOW_ANSWER))) ||
      isPast(this.askedAt, ANSWER_LIMIT) ||
      isPast(this.silentSince, ANSWER_LIMIT);
    return before && this.wasOverdue;
  }

  /** An owner that ends the line meanwhile leaves a new stream. */
  private handleAll(stream: PacketStream) {
    while (this.stream === stream) {
      const packet = stream.next();
      if (packet === 'incomplete') return;
      if (typeof packet === 'string') return this.socket_fail();
      this.handle(packet);
    }
  }

  private handle(packet: Packet) {
    const { main, sub, data, size } = packet;
    const owner = this._ptr_socket_callback;
    this.silentSince = 0;
    if (main !== MDM_KN_COMMAND) guarded(owner?.on_socket_receive, owner, main, sub, data, size);
    else if (sub === SUB_KN_DETECT_SOCKET && size === CMD_KN_DetectSocket.fieldSize) {
      this.m_nHeartTick = gettimestamp();
      this.send_data2(main, sub, bodyOf(packet));
    }
  }

  private ResetData() {
    this.stream = new PacketStream('client');
    this.m_nHeartTick = this.askedAt = this.silentSince = this.updatesToLook = 0;
    this.wasOverdue = false;
    this._ptr_socket_callback = this.websock = undefined;
    this.isConnecting = this.m_isConnected = false;
  }
}
