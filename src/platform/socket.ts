/** Web sockets, and the path under which each server's port is reached by one. */
import type { Socket, SocketEvents } from './types.ts';

const namedPorts: Record<number, string> = { 9002: 'login', 9003: 'aux', 9006: 'gate' };

export const serverPath = (port: number) => namedPorts[port] ?? String(port);

export function openWebSocket(address: string, events: SocketEvents): Socket {
  let socket: WebSocket;
  try {
    socket = new WebSocket(address);
  } catch (error) {
    // A malformed address fails like an unreachable one, so that the caller moves on to its next.
    setTimeout(() => events.close(error));
    return { send() {}, close() {} };
  }
  socket.binaryType = 'arraybuffer';
  socket.onopen = (event) => events.open(event);
  socket.onmessage = ({ data }) => events.message(data);
  // An error says nothing, and the close that follows it has a code.
  socket.onerror = () => {};
  socket.onclose = (event) => events.close(event);
  return {
    send(bytes) {
      if (socket.readyState === socket.OPEN) socket.send(bytes as Uint8Array<ArrayBuffer>);
    },
    close: () => socket.close(),
  };
}
