// The lists of games and rooms that follow a successful logon.

import { type MessageTable, on, onEach, onWhole } from '../codec/dispatch.ts';
import { g_config } from '../global/class_config.ts';
import { state } from '../global/state.ts';
import { struct_room_data } from '../lobby_define.ts';
import { tagGameKind, tagGameKindEx, tagGameServer, tagGameServerEx } from '../messages/def/GlobalDef.ts';
import * as Plaza from '../messages/plaza/CMD_Plaza.ts';
import { gbkText } from '../text/textCodings.ts';

/**
 * A room comes in two halves: addRoom appends it, and completeRoom later finds it by its two ids
 * and fills in address, limits and rule. Both list messages go through addRoom, which looks for no
 * duplicate: a room sent twice stands twice, and completeRoom fills only the first.
 */
export const serverLists: MessageTable = {
  [Plaza.SUB_GP_LIST_KIND]: onEach(tagGameKind, renameGame),
  [Plaza.SUB_GP_LIST_KINDEX]: onWhole(tagGameKindEx, takeVersions),
  [Plaza.SUB_GP_LIST_SERVER]: onEach(tagGameServer, addRoom),
  [Plaza.SUB_GP_LIST_SERVER_APPEND]: onEach(tagGameServer, addRoom),
  [Plaza.SUB_GP_LIST_SERVEREX]: on(tagGameServerEx, completeRoom),
};

/** The server names the games, but the edition decides which there are. */
function renameGame({ wKindID, szKindName }: tagGameKind) {
  // Each map is asked on its own, so a game can be renamed in one and stay absent from another; an
  // id that none of them holds is dropped.
  for (const names of [state.m_MapGameName, g_config.m_MapSelectGame, g_config.m_MapPayment, g_config.m_MapProfile]) {
    if (names.has(wKindID)) names.add(wKindID, gbkText(szKindName));
  }
}

function takeVersions({ wKindID, minversion, maxversion }: tagGameKindEx) {
  // The state keeps a single version range, so the ranges of other games must not overwrite it.
  if (wKindID !== state._int_kindid) return;
  state._the_game_data._int_min_version = minversion;
  state._the_game_data._int_max_version = maxversion;
}

function addRoom(server: tagGameServer) {
  const room = new struct_room_data();
  room._int_room_id = server.wServerID;
  room._str_name = server.szServerName;
  room._int_online_count = server.dwOnLineCount;
  room._int_port = server.wServerPort;
  room._int_game_id = server.wKindID;
  room._int_room_mode = server.cbRoomMode;
  room._int_room_kind = server.wRoomGenre;
  // Station 0 becomes 1, so a room added here never has station 0.
  room._int_station = server.wStationID || 1;
  state._vector_room_data.push(room);
}

function completeRoom(server: tagGameServerEx) {
  const room = state._vector_room_data.find(
    ({ _int_game_id, _int_room_id }) => _int_game_id === server.wKindID && _int_room_id === server.wServerID,
  );
  // Limits that arrive ahead of their room are dropped, not kept for later.
  if (!room) return;
  room._str_address = server.szAddr;
  room._int_limit_mask = server.dwGameLimitMask;
  room._int_min_score = server.lScoreLeast;
  room._int_max_score = server.lScoreMost;
  room._int_min_gold = server.lGoldLeast;
  room._int_max_gold = server.lGoldMost;
  room._int_min_charm = server.lBeautyLeast;
  room._int_max_charm = server.lBeautyMost;
  room._str_rule = server.szRule;
}
