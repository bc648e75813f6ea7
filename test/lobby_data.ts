/** Fills the global data as a logon at the local server would, without a connection. */
import { KINDS, ROOMS } from '../localserver/room/rooms.ts';
import { g_the_global_data } from '../src/base/class_global_data.ts';
import { ROOM_LIMIT, struct_room_data } from '../src/base/lobby_define.ts';
import { UTF82GBK } from '../src/base/text_codings.ts';

/**
 * Fields in `more` are assigned last, so they win over the defaults: `{ _int_station: 3 }` gives
 * station 3 instead of 1.
 */
export const roomRecord = (kind: number, id: number, more: Partial<struct_room_data> = {}): struct_room_data =>
  Object.assign(new struct_room_data(), { _int_game_id: kind, _int_room_id: id, _int_station: 1, ...more });

/**
 * Replaces the room list whole, so a test's own rooms must be added afterwards, as `offlineLobby`
 * does with `prepare`. Each room carries the minimum-gold limit, whatever its `minGold`.
 */
export function listLocalRooms() {
  for (const { kind, name } of KINDS) g_the_global_data.m_MapGameName.add(kind, name);
  g_the_global_data._vector_room_data = ROOMS.map((room) =>
    roomRecord(room.kind, room.id, {
      _str_name: UTF82GBK(room.name),
      _str_rule: UTF82GBK(room.rule),
      _int_port: room.port,
      _int_station: room.station,
      _int_room_mode: room.mode,
      _int_min_gold: room.minGold,
      _int_limit_mask: ROOM_LIMIT.ROOM_LIMIT_GOLD_MIN,
    }),
  );
}
