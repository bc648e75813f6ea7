// Message tables: a message number leads to its record class and its handler, so that no handler reads bytes.
import { decodeBody, decodeList, HEAD_SIZE, type RecordClass, type WireRecord } from './index.ts';

/** Gets a packet with its head, and the body's length. Only an answer of `false` refuses the packet. */
export type PacketHandler = (data: DataView, size: number) => unknown;

/** Handlers by message number. A message without a body needs no more than `() => …`. */
export type MessageTable = Partial<Record<number, PacketHandler>>;

type RecordHandler<R> = (message: R, size: number, data: DataView) => unknown;

/** Reads the body as a `type` for `handle`. A body shorter than `least` bytes is refused unread. */
export function on<R extends WireRecord>(type: RecordClass<R>, handle: RecordHandler<R>, least = 0): PacketHandler {
  return (data, size) => size >= least && handle(decodeBody(type, data, size), size, data);
}

/** As `on`, for a record that must have come whole. */
export function onWhole<R extends WireRecord>(type: RecordClass<R>, handle: RecordHandler<R>): PacketHandler {
  return on(type, handle, type.fieldSize);
}

/** For a body of records back to back. One that is no whole number of them is refused. */
export function onEach<R extends WireRecord>(type: RecordClass<R>, handle: (entry: R) => void): PacketHandler {
  return (data, size) => {
    const entries = decodeList(type, data, HEAD_SIZE, HEAD_SIZE + size);
    for (const entry of entries ?? []) handle(entry);
    return entries !== null;
  };
}

/** Runs the handler of a message; one that the table does not know is accepted. */
export function dispatch(table: MessageTable | undefined, sub: number, data: DataView, size: number): boolean {
  return table?.[sub]?.(data, size) !== false;
}
