/** A TCP connection that the Android host holds. Its bytes cross the bridge as Base64. */
import { AndroidHelper } from '../../android/AndroidHelper.ts';
import { base64ToBytes, bytesToBase64 } from '../../platform/index.ts';

/** The socket client, as its transport sees it. */
export interface TransportOwner {
  /** The Android host's code, 0 for connected; from a web socket its open event, which counts as 0. */
  on_socket_connect(code: unknown): void;
  on_socket_receive(bytes: Uint8Array): void;
  /** The Android host's code, or a web socket's event. It can come twice, for some hosts report the error too. */
  on_socket_close(code: unknown): void;
}

export class GameNativeSocket {
  private static m_iIncreaseID = 0;
  readonly m_iSocketID = GameNativeSocket.m_iIncreaseID++;

  constructor(
    readonly m_strIP: string,
    readonly m_intPort: number,
    private readonly m_socket: TransportOwner,
  ) {}

  connect() {
    const id = this.m_iSocketID;
    AndroidHelper.setSocketCallback({
      id,
      ptr: this,
      fun: this.on_connect,
      fun2: this.on_receive,
      fun3: this.on_close,
    });
    AndroidHelper.connect(this.m_strIP, this.m_intPort, id);
  }

  send(bytes: Uint8Array) {
    AndroidHelper.send(bytesToBase64(bytes), this.m_iSocketID);
  }

  close() {
    AndroidHelper.close(this.m_iSocketID);
    console.debug(`native socket ${this.m_iSocketID} closed`);
  }

  isConnected() {
    return AndroidHelper.isConnected(this.m_iSocketID);
  }

  on_connect(code: string, id: string) {
    if (this.isOwn(id)) this.m_socket.on_socket_connect(Number.parseInt(code, 10));
  }

  on_receive(data: unknown, id: string) {
    if (this.isOwn(id) && typeof data === 'string') this.m_socket.on_socket_receive(base64ToBytes(data));
  }

  on_close(code: string, id: string) {
    if (this.isOwn(id)) this.m_socket.on_socket_close(Number.parseInt(code, 10));
  }

  private isOwn(id: string) {
    const own = Number.parseInt(id, 10) === this.m_iSocketID;
    if (!own) console.warn(`native socket ${this.m_iSocketID} got a report for ${id}`);
    return own;
  }
}
