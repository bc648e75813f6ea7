/** A bare packet client over a real socket, for talking to the local servers without the client's own logic. */
import { once } from 'node:events';
import { onTestFinished, vi } from 'vitest';
import { WebSocket } from 'ws';
import { decodeBody, type RecordClass, type WireRecord } from '../src/base/codec.ts';
import { type Body, type Packet, PacketStream } from '../src/base/packet_stream.ts';

export const until = <T>(condition: () => T) => vi.waitUntil(condition, { timeout: 15_000, interval: 2 });

export async function wireClient(host: string, path: string | number) {
  const socket = new WebSocket(`ws://${host}/${path}`);
  const stream = new PacketStream('client');
  const packets: Packet[] = [];
  socket.on('message', (bytes: Buffer) => {
    stream.append(bytes);
    for (let packet = stream.next(); typeof packet !== 'string'; packet = stream.next()) packets.push(packet);
  });
  socket.on('error', () => socket.terminate());
  onTestFinished(() => socket.terminate());
  await once(socket, 'open');

  const pack = (main: number, sub: number, body?: Body, size?: number) =>
    stream.pack(main, sub, body, size) ?? new Uint8Array(0);
  return {
    socket,
    /** Received and not yet taken. */
    packets,
    pack,
    send: (main: number, sub: number, body?: Body, size?: number) => socket.send(pack(main, sub, body, size)),
    /** Waits for the next packet of a number, and takes it. */
    async take<R extends WireRecord>(main: number, sub: number, Record: RecordClass<R>) {
      const packet = await until(() => packets.find((other) => other.main === main && other.sub === sub));
      packets.splice(packets.indexOf(packet), 1);
      return decodeBody(Record, packet.data, packet.size);
    },
    closed: () => until(() => socket.readyState === WebSocket.CLOSED),
  };
}
