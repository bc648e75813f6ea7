/** The simulated Android host's TCP sockets: whatever host is dialled, the local server's path for the port answers. */
import type { AndroidEvents } from '../android.ts';
import { base64ToBytes, bytesToBase64 } from '../bytes.ts';
import { openWebSocket, serverPath } from '../socket.ts';
import type { Socket } from '../types.ts';
import type { Device } from './device.ts';

export type Tell = (event: (script: AndroidEvents) => void) => void;

export class TcpSockets {
  /**
   * By the id that the script chose. An entry stays until its socket reports the close.
   */
  private readonly connections = new Map<number, { socket: Socket; connected: boolean }>();

  constructor(
    private readonly device: Device,
    private readonly tell: Tell,
  ) {
    device.atEnd(() => {
      for (const { socket } of this.connections.values()) socket.close();
    });
  }

  connect(port: number, id: number) {
    // The same answer serves a simulated failure and a socket that closes before it has opened.
    const refuse = () => this.tell((script) => script.native_socket_on_connect('-1', `${id}`));
    if (this.device.fails('connect')) return refuse();

    const address = new URL(`/${serverPath(port)}`, this.device.pageAddress).href.replace(/^http/, 'ws');
    const socket = openWebSocket(address, {
      open: () => {
        connection.connected = true;
        this.tell((script) => script.native_socket_on_connect('0', `${id}`));
      },
      message: (data) => {
        // The script receives bytes as base64, so text messages are dropped.
        if (typeof data === 'string') return;
        this.tell((script) => script.native_socket_on_receive(bytesToBase64(new Uint8Array(data)), `${id}`));
      },
      close: () => {
        // The entry goes first, so `isConnected` is already false when the script hears of the
        // close. Whether the socket had ever opened decides if that is told as a close or as a
        // refused connection.
        this.connections.delete(id);
        if (connection.connected) this.tell((script) => script.native_socket_on_close('0', `${id}`));
        else refuse();
      },
    });
    // The callbacks above use this constant before its declaration. That works because they run
    // later: even for a malformed address, `openWebSocket` defers the close with a timer.
    const connection = { socket, connected: false };
    this.connections.set(id, connection);
  }

  /** A write that fails breaks the connection. */
  send(base64: string, id: number) {
    // Closing leads through the socket's close event, so the script learns of the failed write as
    // a lost connection. Bytes for an unknown id are dropped.
    if (this.device.fails('send')) this.close(id);
    else this.connections.get(id)?.socket.send(base64ToBytes(base64));
  }

  close(id: number) {
    this.connections.get(id)?.socket.close();
  }

  isConnected(id: number) {
    return this.connections.get(id)?.connected ?? false;
  }
}
