/** Facts about the room that the table stands in. */

import { ROOMMODE_MATCH, ROOMMODE_NOCHEAT, STATION_FRIEND } from '../../base/messages/def/GlobalDef.ts';
import { g_the_game_room } from '../../base/room/class_game_room.ts';

export { isWatching } from '../../base/room/users.ts';

/** The game of the room. One table may serve the same game of several editions. */
export const enteredKind = () => g_the_game_room._the_room_data._int_game_id;
export const isFriendRoom = () => g_the_game_room._the_room_data._int_station === STATION_FRIEND;
export const isMatchRoom = () => g_the_game_room._the_room_data._int_room_mode === ROOMMODE_MATCH;
export const isNoCheatRoom = () => g_the_game_room._the_room_data._int_room_mode === ROOMMODE_NOCHEAT;

/** At the player's own friend table. */
export const handsPlayed = () => g_the_game_room._the_table_info2.wTablePlayRanderTimes;

export const nicknameOf = (userId: number) => g_the_game_room._map_user_data_ex.find(userId)?.utf8nick ?? '';
/** 0 without membership, 1 to 11 the level of a monthly one, from 12 on twelve times the level of a yearly one. */
export const memberOrderOf = (userId: number) =>
  g_the_game_room._map_user_bless_member_order.find(userId)?.game_member_order ?? 0;
/** Item ids joined by ",". */
export const dressOf = (userId: number) =>
  g_the_game_room._map_user_bless_member_order.find(userId)?.game_str_now_useing_dress ?? '';
