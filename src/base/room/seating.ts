// Finding a place: which room a user may enter, and what the room does once its logon has finished.

import { g_the_global_data } from '../global/class_global_data.ts';
import { ROOM_LIMIT, type struct_global_user_data, type struct_room_data } from '../lobby_define.ts';
import { ROOMMODE_NOCHEAT, STATION_FRIEND } from '../messages/def/GlobalDef.ts';
import * as Game from '../messages/game/CMD_Game.ts';
import { CODE_LOGON_ERROR, ERROR_FRIEND_TABLE_GONE } from '../wire/listeners.ts';
import type { LiveRoom } from './liveRoom.ts';
import { isAtTable } from './users.ts';

export const NO_ACTION = 0;

/** The `ROOM_LIMIT` bits of the room's limits that the user breaks; 0 lets the user in. */
export function brokenLimits(
  room: struct_room_data,
  user: Pick<struct_global_user_data, `_long_${'gold' | 'score' | 'charm'}`>,
) {
  const limits = [
    [ROOM_LIMIT.ROOM_LIMIT_GOLD_MIN, user._long_gold < room._int_min_gold],
    [ROOM_LIMIT.ROOM_LIMIT_GOLD_MAX, user._long_gold > room._int_max_gold],
    [ROOM_LIMIT.ROOM_LIMIT_SCORE_MIN, user._long_score < room._int_min_score],
    [ROOM_LIMIT.ROOM_LIMIT_SCORE_MAX, user._long_score > room._int_max_score],
    [ROOM_LIMIT.ROOM_LIMIT_CHARM_MIN, user._long_charm < room._int_min_charm],
    [ROOM_LIMIT.ROOM_LIMIT_CHARM_MAX, user._long_charm > room._int_max_charm],
  ] as const;
  return limits.reduce((bits, [bit, broken]) => (broken ? bits | bit : bits), 0) & room._int_limit_mask;
}

type Action = (room: LiveRoom, userId: number, text: string) => unknown;

/** What a user who is at no table gets for each pending action. */
const actions: Partial<Record<number, Action>> = {
  [NO_ACTION]: takeAnySeat,
  [Game.SUB_GR_USER_SIT_REQ]: missFormerSeat,
  [Game.SUB_GR_USER_REQ_LOOK_USER]: (room, userId) => room.look_user(userId),
  [Game.SUB_GR_USER_REQ_JOIN_TABLE]: (room, _userId, text) => room.join_table(text),
  [Game.SUB_GR_USER_REQ_NEW_TABLE]: (room) => room.new_table(),
  [Game.SUB_GR_USER_REQ_ENTER_MATCH_ROOM]: (room) => room.enter_match(),
};

/** A user who still has a seat goes back to it, whatever was asked for. */
export function stepAfterLogon(room: LiveRoom) {
  const { _int_action_type: type, _int_action_param: userId, _str_action_data: text } = room;
  room.set_action_type(NO_ACTION);
  room._str_invite_users = type === Game.SUB_GR_USER_REQ_NEW_TABLE ? text : '';
  if (isAtTable(room.viewpointUser())) room.start_game_client();
  else actions[type]?.(room, userId, text);
}

function takeAnySeat(room: LiveRoom) {
  const { _int_room_mode, _int_station } = room._the_room_data;
  if (_int_room_mode === ROOMMODE_NOCHEAT) room.sit_and_ready();
  else if (_int_station !== STATION_FRIEND) room.sit_down();
  else room.failEntry(CODE_LOGON_ERROR, '好友房重连失败，请重新进入', ERROR_FRIEND_TABLE_GONE);
}

function missFormerSeat(room: LiveRoom) {
  room._the_game_socket.socket_close();
  room.failEntry(CODE_LOGON_ERROR, '房间重连失败，请重新进入', 0);
  g_the_global_data.set_self_position(0);
}
