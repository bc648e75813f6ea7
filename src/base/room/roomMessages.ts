// The room server's messages by main number: logon, room information, table states and system messages.

import { type MessageTable, on, onWhole } from '../codec/dispatch.ts';
import { offsetOf } from '../codec/index.ts';
import { IPC_SUB_CLOSE_FRAME } from '../messages/frame/GlobalFrame.ts';
import * as Game from '../messages/game/CMD_Game.ts';
import { gbkText } from '../text/textCodings.ts';
import { CODE_LOGON_ERROR, CODE_SUCCESS } from '../wire/listeners.ts';
import type { LiveRoom } from './liveRoom.ts';
import { stepAfterLogon } from './seating.ts';
import { userMessages } from './userMessages.ts';

/**
 * Builds the handlers that write the server's messages into one LiveRoom. The result is keyed
 * first by main number, then by sub number, and its handlers share the room passed in. A logon
 * stores the player's id, and its finish hands over to stepAfterLogon, which picks the next step.
 * News of a table updates room.users.tables and, if the player is there, also the room's own table
 * record and the channel.
 */
const ERROR_CODE_SIZE = offsetOf(new Game.CMD_GR_LogonError(), 'szErrorDescribe');
const MESSAGE_HEAD = offsetOf(new Game.CMD_GR_Message(), 'szContent');

export function roomMessages(room: LiveRoom): Partial<Record<number, MessageTable>> {
  return {
    [Game.MDM_GR_LOGON]: {
      [Game.SUB_GR_LOGON_SUCCESS]: on(Game.CMD_GR_LogonSuccess, ({ dwUserID }) => {
        room._int_user_id = dwUserID;
      }),
      [Game.SUB_GR_LOGON_ERROR]: on(Game.CMD_GR_LogonError, (error) => refuseLogon(room, error), ERROR_CODE_SIZE),
      [Game.SUB_GR_LOGON_FINISH]: () => {
        // Success is reported first, because stepAfterLogon may at once start the game client or,
        // in a friend room without a seat, call failEntry.
        room.callback?.on_enter_room_finish(CODE_SUCCESS, '', 0);
        stepAfterLogon(room);
      },
    },
    [Game.MDM_GR_USER]: userMessages(room),
    [Game.MDM_GR_INFO]: {
      [Game.SUB_GR_SERVER_INFO]: onWhole(Game.CMD_GR_ServerInfo, (info) => {
        room._the_room_data_ext = info;
        // Replaces every table with an empty one, so seats filled earlier are gone. It has to come
        // before users who are at a table: seat throws a RangeError for a table number at or above
        // this count.
        room.users.setTableCount(info.wTableCount);
      }),
    },
    [Game.MDM_GR_STATUS]: {
      [Game.SUB_GR_TABLE_INFO2]: onWhole(Game.CMD_GR_TableInfo2, (info) => {
        room._the_table_info2 = info;
      }),
      [Game.SUB_GR_TABLE_STATUS]: onWhole(Game.CMD_GR_TableStatus, (status) => changeTable(room, status)),
      [Game.SUB_GR_TABLE_STATUS2]: (_data, size) => size >= Game.CMD_GR_TableStatus2.fieldSize,
      [Game.SUB_GR_START_GAMECLIENT]: () => void room.start_game_client(),
    },
    [Game.MDM_GR_SYSTEM]: {
      [Game.SUB_GR_MESSAGE]: on(Game.CMD_GR_Message, (message, size) => obey(room, message, size), MESSAGE_HEAD),
    },
  };
}

function refuseLogon(room: LiveRoom, { lErrorCode, szErrorDescribe }: Game.CMD_GR_LogonError) {
  room._the_game_socket.socket_close();
  room.failEntry(CODE_LOGON_ERROR, gbkText(szErrorDescribe), lErrorCode);
}

function changeTable(room: LiveRoom, status: Game.CMD_GR_TableStatus) {
  const table = room.users.tables[status.wTableID];
  if (table) {
    table.set_lock(status.bTableLock !== 0);
    table._int_play_count = status.dwTablePlayRanderTimes;
  }
  // Before the player's own record exists, own is undefined and this returns too.
  if (room.own?.wTableID !== status.wTableID) return;
  room._the_table_info2.wTablePlayRanderTimes = status.dwTablePlayRanderTimes;
  room.channel.sendPlaying(status.bPlayStatus !== 0);
}

/** Only a system message that ends the visit is shown. */
function obey(room: LiveRoom, { wMessageType, wMessageLength, szContent }: Game.CMD_GR_Message, size: number) {
  // The size must match exactly: with wMessageLength 20, only MESSAGE_HEAD + 20 passes.
  if (size !== MESSAGE_HEAD + wMessageLength) return false;
  if (wMessageType & (Game.SMT_INTERMIT_LINE | Game.SMT_CLOSE_ROOM)) {
    room.channel.sendEnd(IPC_SUB_CLOSE_FRAME, gbkText(szContent));
  }
  return true;
}
