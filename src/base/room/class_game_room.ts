// The room client: a live room, or one that is fed from a recording.

import { g_the_global_data } from '../global/class_global_data.ts';
import { type struct_game_data, struct_room_data } from '../lobby_define.ts';
import { ROOMMODE_NORMAL } from '../messages/def/GlobalDef.ts';
import { CMD_GR_TableInfo2 } from '../messages/game/CMD_Game.ts';
import type { class_game_room_callback } from '../wire/listeners.ts';
import { g_the_class_record } from './class_record.ts';
import { LiveRoom } from './liveRoom.ts';
import { faster, NORMAL_SPEED, needsTableScene, packetOf, slower } from './replay.ts';
import { NO_ACTION } from './seating.ts';

export * from '../wire/listeners.ts';
export { brokenLimits, NO_ACTION } from './seating.ts';
export { class_game_table, tagUserDataEx } from './users.ts';

const nothing = () => {};

export class class_game_room extends LiveRoom {
  _int_record_speed = NORMAL_SPEED;
  _play_record_count = 0;
  /** Records, not bytes: one more than were played, and how many there are. */
  _int_cur_byte = 0;
  _int_total_byte = 0;
  /** Whether the page's object database can read all records of a key at once. */
  _bool_has_getall_inface = true;
  /** A table scene sets this once its frame is registered. */
  _bool_in_gamescene = false;

  /** The room's record from before a replay, while the replay's own stands in its place. */
  private roomBeforeReplay: struct_room_data | undefined;

  override init_game_room2(game: struct_game_data, room: struct_room_data) {
    this._bool_start_play_record_tag = false;
    this.roomBeforeReplay = undefined;
    return super.init_game_room2(game, room);
  }

  override update(dt?: number) {
    super.update(dt);
    if (!this._bool_start_play_record_tag || ++this._play_record_count < this._int_record_speed) return;
    this._play_record_count = 0;
    this.record_update();
  }

  /** A replay has a room record of its own, so that it never writes into the room list. */
  beginReplay(kind: number, station: number) {
    g_the_global_data._bool_replay = true;
    this.roomBeforeReplay ??= this._the_room_data;
    const own = { _int_game_id: kind, _int_station: station, _int_room_mode: ROOMMODE_NORMAL };
    this._the_room_data = Object.assign(new struct_room_data(), own);
    this.set_action_type(NO_ACTION);
  }

  /** Leaves nothing of a replay behind, however far it came. */
  endReplay() {
    g_the_global_data._bool_replay = false;
    if (!this.roomBeforeReplay) return;
    this.stop_play_socket();
    g_the_class_record.close_record();
    g_the_class_record._records_all_buff.clear();
    this.close_room();
    this._the_table_info2 = new CMD_GR_TableInfo2();
    this._the_room_data = this.roomBeforeReplay;
    this.roomBeforeReplay = undefined;
  }

  /** The room in which the gate sees the player. A replay keeps its own record, and gives this one back. */
  takePosition(room: struct_room_data) {
    if (this.roomBeforeReplay) this.roomBeforeReplay = room;
    else this._the_room_data = room;
  }

  /** The answer to `MSG_RECORD_PLAY_GAME`: the records follow, and `callback` hears `StartGame` as in a live room. */
  start_play_record(callback: class_game_room_callback) {
    this._ptr_game_room_callback = callback;
    this._int_total_byte = g_the_class_record._records_all_buff_length;
    this._int_cur_byte = 1;
    this._int_record_speed = NORMAL_SPEED;
    this._bool_start_play_record_tag = true;
  }

  /** Plays the next record, if it has come and need not wait for the table scene. */
  record_update() {
    const queue = g_the_class_record._records_all_buff;
    const next = queue.front();
    if (!next || (!this._bool_in_gamescene && needsTableScene(next))) return;
    queue.pop_front();
    this.on_socket_receive(...packetOf(next));
    this._int_cur_byte += 1;
  }

  set_fast() {
    this._int_record_speed = faster(this._int_record_speed);
  }

  set_back() {
    this._int_record_speed = slower(this._int_record_speed);
  }

  set_pause_and_play() {
    this._bool_start_play_record_tag = !this._bool_start_play_record_tag;
  }

  stop_play_socket() {
    this._bool_in_gamescene = false;
    this._ptr_game_frame_callback = null;
    this._bool_start_play_record_tag = false;
    g_the_class_record._records_all_buff_length = 0;
    g_the_class_record.Close_socket();
  }

  // The record server does the recording, and packets are never held back, so these have nothing to do.

  readonly start_record_socket = nothing;
  readonly start_record_socket2: (flag: boolean) => void = nothing;
  readonly stop_record_socket = nothing;
  readonly finish_record_socket: (series?: unknown) => void = nothing;
  readonly delete_record_socket = () => true;
  readonly pause_message = () => 0;
  readonly restore_message = () => 0;
}

export const g_the_game_room = new class_game_room();
