// Message tables: a message number leads to its record class and its handler, so that no handler reads bytes.
import { decodeBody, type RecordClass, type WireRecord } from './codec.ts';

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

/** Runs the handler of a message; one that the table does not know is accepted. */
export function dispatch(table: MessageTable | undefined, sub: number, data: DataView, size: number): boolean {
  return table?.[sub]?.(data, size) !== false;
}
