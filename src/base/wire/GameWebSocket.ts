/** The transport of one connect attempt: a byte stream to a server, opened in the way of the platform. */
import { isAndroid, platform, type Socket, serverPath } from '../../platform/index.ts';
import { settings } from '../../settings.ts';
import { state } from '../global/state.ts';
import { GameNativeSocket, type TransportOwner } from './GameNativeSocket.ts';

export type { TransportOwner };

/** What the transport dials: on Android a host, elsewhere the web-socket address of the host's port. */
export function transportAddress(host: string, port: number, keepHost: number | boolean = 0): string {
  if (!isAndroid()) return settings.socketScheme + host + serverPath(port);
  return state._bool_TestLogin && !keepHost ? settings.testHost : host;
}

export class GameWebSocket {
  private stream: Socket | null = null;

  constructor(
    readonly m_strIP: string,
    readonly m_intPort: number,
    private readonly m_socket: TransportOwner,
  ) {}

  connect() {
    const owner = this.m_socket;
    if (isAndroid()) {
      const native = new GameNativeSocket(this.m_strIP, this.m_intPort, owner);
      this.stream = native;
      native.connect();
      return;
    }
    this.stream = platform.openSocket(this.m_strIP, {
      open: (event) => owner.on_socket_connect(event),
      message(data) {
        if (typeof data !== 'string') owner.on_socket_receive(new Uint8Array(data));
      },
      close: (event) => owner.on_socket_close(event),
    });
  }

  Send(bytes: Uint8Array) {
    this.stream?.send(bytes);
  }

  close() {
    this.stream?.close();
  }
}
