/** What any spawned client does before it plays: log on and enter a room, without the screens for either. */
import { READY_PASSWORD } from '../../localserver/people/readyAccounts.ts';
import { decodeBody } from '../../src/base/codec/index.ts';
import { g_the_global_data } from '../../src/base/global/class_global_data.ts';
import { LOGON_TYPE } from '../../src/base/lobby_define.ts';
import { class_game_logon_callback, g_the_game_lobby } from '../../src/base/logon/class_game_lobby.ts';
import * as Plaza from '../../src/base/messages/plaza/CMD_Plaza.ts';
import { type class_game_room_callback, g_the_game_room } from '../../src/base/room/class_game_room.ts';
import { gbkText } from '../../src/base/text/textCodings.ts';
import { until } from '../stage.ts';

class Logon extends class_game_logon_callback {
  isOver = false;
  refusal = '';

  override on_socket_receive(main: number, sub: number, data: DataView, size: number) {
    if (main !== Plaza.MDM_GP_LOGON || sub === Plaza.SUB_GP_LOGON_SUCCESS) return;
    this.isOver = true;
    if (sub !== Plaza.SUB_GP_LOGON_ERROR) return;
    this.refusal = gbkText(decodeBody(Plaza.CMD_GP_LogonError, data, size).szErrorDescribe);
  }
}

/** Gives the user's id, and throws the server's refusal. */
export async function logOn(account: string, password = READY_PASSWORD) {
  const logon = new Logon();
  const { _str_login_addr: host, _int_login_port: port, _the_user_data: user } = g_the_global_data;
  g_the_game_lobby.init_game_lobby(host, port, account, password, LOGON_TYPE.LOGON_KIND_LOCAL, logon);
  await until(() => logon.isOver);
  if (logon.refusal) throw new Error(logon.refusal);
  return user._int_user_id;
}

export type Action = Parameters<typeof g_the_game_room.set_action_type>;

/** Enters a room of the logon server's list as the lobby does; `callback` hears the rest. */
export function enterRoom(callback: class_game_room_callback, kind: number, id: number, action?: Action) {
  const room = g_the_global_data._vector_room_data.find((one) => one._int_game_id === kind && one._int_room_id === id);
  if (!room) throw new Error(`No room ${id} of kind ${kind} is listed`);
  g_the_game_room.set_game_room_callback(callback);
  g_the_game_room.init_game_room2(g_the_global_data._the_game_data, room);
  if (action) g_the_game_room.set_action_type(...action);
}
