/** One packet connection to one server. It answers heartbeats itself and reports every other packet to its owner. */
import { Component, guarded } from '../../engine/component.ts';
import { isWeChatGame } from '../../platform/index.ts';
import { CMD_KN_DetectSocket, MDM_KN_COMMAND, SUB_KN_DETECT_SOCKET } from '../messages/def/GlobalDef.ts';
import { gettimestamp } from '../util/time.ts';
import { GameWebSocket, transportAddress } from './GameWebSocket.ts';
import { type Body, bodyOf, type Packet, PacketStream } from './packetStream.ts';

/** The base of a socket's owners. */
export class class_game_socket_callback extends Component {
  /** 0 is connected. Only the Android host reports a failure here; web sockets report it as a close. */
  on_socket_connect?(code: number): unknown;
  /** `data` holds the packet with its head, `size` is the length of the body. */
  on_socket_receive?(main: number, sub: number, data: DataView, size: number): unknown;
  /** Never for a close of our own, but maybe twice for one of the other side. */
  on_socket_close?(code: unknown): unknown;
  /** At every `update`, until a heartbeat comes or the owner closes. */
  on_socket_timeout(_code: number): void {}
}

export type SocketOwner = Partial<Pick<class_game_socket_callback, keyof class_game_socket_callback & `on_${string}`>>;

/** The limit is in whole seconds, and each look at the wall clock leaves garbage. */
const UPDATES_PER_LOOK = 60;
const heartbeatLimit = () => (isWeChatGame() ? 10 : 20);

export class class_game_socket {
  /** From `connect` until the attempt is answered or given up. */
  isConnecting = false;
  private m_isConnected = false;
  /** When the last heartbeat came, in seconds; 0 until the first. */
  private m_nHeartTick = 0;
  private updatesToLook = 0;
  private _ptr_socket_callback: SocketOwner | undefined;
  private websock: GameWebSocket | undefined;
  private stream = new PacketStream('client');

  set_socket_callback(owner: SocketOwner | undefined) {
    this._ptr_socket_callback = owner;
  }

  get_connect_status() {
    return this.m_isConnected;
  }

  /** The answer comes later, as `on_socket_connect` or `on_socket_close`. */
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
    transport.connect();
    return true;
  }

  /** No close report follows, and the owner is forgotten. */
  socket_close() {
    const transport = this.websock;
    this.ResetData();
    transport?.close();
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

  package_data(main: number, sub: number, body?: Body, size?: number) {
    return this.stream.pack(main, sub, body, size);
  }

  /** Reports an overdue heartbeat, then every whole packet. */
  update() {
    if (this.isOverdue()) {
      const owner = this._ptr_socket_callback;
      guarded(owner?.on_socket_timeout, owner, 0);
    }
    // An owner that closes meanwhile leaves a new, empty stream, which ends the loop.
    let packet = this.stream.next();
    for (; typeof packet !== 'string'; packet = this.stream.next()) this.handle(packet);
    if (packet === 'corrupt') this.socket_close();
  }

  on_socket_connect(event: unknown) {
    const code = typeof event === 'number' ? event : 0;
    this.isConnecting = false;
    this.m_isConnected = code === 0;
    const owner = this._ptr_socket_callback;
    guarded(owner?.on_socket_connect, owner, code);
  }

  /** Takes a chunk in parts where it is larger than the free buffer; what parsing makes no room for is dropped. */
  on_socket_receive(bytes: Uint8Array) {
    const { stream } = this;
    let rest = bytes;
    this.updatesToLook = 0;
    do {
      rest = stream.append(rest);
      this.update();
    } while (rest.length && this.stream === stream && !stream.isFull);
  }

  on_socket_close(code: unknown) {
    this.isConnecting = this.m_isConnected = false;
    const owner = this._ptr_socket_callback;
    guarded(owner?.on_socket_close, owner, code);
  }

  private isOverdue() {
    if (--this.updatesToLook > 0) return false;
    const overdue = this.m_nHeartTick !== 0 && gettimestamp() - this.m_nHeartTick > heartbeatLimit();
    this.updatesToLook = overdue ? 0 : UPDATES_PER_LOOK;
    return overdue;
  }

  private handle(packet: Packet) {
    const { main, sub, data, size } = packet;
    const owner = this._ptr_socket_callback;
    if (main !== MDM_KN_COMMAND) guarded(owner?.on_socket_receive, owner, main, sub, data, size);
    else if (sub === SUB_KN_DETECT_SOCKET && size === CMD_KN_DetectSocket.fieldSize) {
      this.m_nHeartTick = gettimestamp();
      this.send_data2(main, sub, bodyOf(packet));
    }
  }

  private ResetData() {
    this.stream = new PacketStream('client');
    this.m_nHeartTick = 0;
    this._ptr_socket_callback = this.websock = undefined;
    this.isConnecting = this.m_isConnected = false;
  }
}
