/** What every scene asks for: the scene marker, rooms, broadcast lines and button sounds. */

import { PlayEffect, type struct_broadcast_data } from '../lobby_define.ts';
import { ROOMMODE_NOCHEAT, STATION_FRIEND } from '../messages/def/GlobalDef.ts';
import { state } from './state.ts';

const MAX_WAITING_LINES = 50;
const SOUNDS = ['button', 'click', 'slide_open', 'slide_close', 'drop_gold'];

export const get_curr_scene = () => state._int_curr_scene;

export function set_curr_scene(scene: number) {
  state._int_curr_scene = scene;
}

/** Whether the logon server has announced an ordinary room of the kind, or else a friend room. */
export const find_room_list = (kind: number, friendRooms = false) =>
  state._vector_room_data.some(({ _int_game_id, _int_station, _int_room_mode }) => {
    const isOrdinary = _int_station < STATION_FRIEND || _int_room_mode === ROOMMODE_NOCHEAT;
    return _int_game_id === kind && (friendRooms ? _int_station === STATION_FRIEND : isOrdinary);
  });

export function add_broadcast_data(line: struct_broadcast_data) {
  if (state.m_qBCData.Size() >= MAX_WAITING_LINES) remove_broadcast_data();
  state.m_qBCData.push_back(line);
}

/** Takes the oldest waiting line away. */
export const get_broadcast_data = () => state.m_qBCData.pop_front();

export function remove_broadcast_data() {
  state.m_qBCData.pop_front();
}

export function playMusic(name: string) {
  const { _float_effects_volume: volume } = state;
  if (volume && SOUNDS.includes(name)) PlayEffect(`sound/Effect/${name}`, volume);
}
