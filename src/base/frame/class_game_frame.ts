// The root of every table scene and of the lobby: it takes the room's messages and turns them into hooks.
import { onApp } from '../../engine/app.ts';
import { platform } from '../../platform/index.ts';
import { dispatch, type MessageTable, on } from '../codec/dispatch.ts';
import { HEAD_SIZE, offsetOf, sizeof } from '../codec/index.ts';
import { NotificationCenter } from '../events/NotificationCenter.ts';
import { g_the_global_data } from '../global/class_global_data.ts';
import { struct_match_req_data, textBytes } from '../lobby_define.ts';
import {
  type CMD_Command,
  ROOMMODE_MATCH,
  type tagUserData,
  tagUserInfoHead,
  US_PLAY,
  US_SIT,
} from '../messages/def/GlobalDef.ts';
import * as Frame from '../messages/frame/GlobalFrame.ts';
import { SUB_GR_USER_REQ_ENTER_MATCH_ROOM } from '../messages/game/CMD_Game.ts';
import { g_the_game_room } from '../room/class_game_room.ts';
import { g_the_class_match } from '../room/class_match.ts';
import { isWatching } from '../room/users.ts';
import { gbkText } from '../text/textCodings.ts';
import * as Words from '../vocabulary/index.ts';
import type { ChannelData, class_game_room_callback } from '../wire/listeners.ts';
import { readArrival } from './arrival.ts';
import { allowedAbsence, comeBack, goToBackground, RELOAD_IF_LONG } from './background.ts';
import { FrameRequests } from './requests.ts';

export { RELOAD_ALWAYS, RELOAD_IF_LONG, RELOAD_NEVER } from './background.ts';
export { MAX_CHAT_BYTES } from './requests.ts';

const OBSERVERS = [
  [Words.MSG_KEY_BACK_PRESS, 'OnKeyBackPress'],
  [Words.MSG_CLOSE_GAME, 'doCloseGame'],
  [Words.MSG_TIREN_ACTION, 'doTiRenAction'],
  [Words.MSG_LAHEI_ACTION, 'doLaHeiAction'],
  [Words.MSG_LAHEI_MANAGE_LIST, 'get_lahei_manage_list'],
  [Words.MSG_LAHEI_MANAGE_USER, 'lahei_manage_user'],
  [Words.MSG_UPDATE_SELF_DRESS_INFO, 'update_game_dress'],
] as const;

const CHANNELS: Partial<Record<number, `on_${'socket' | 'config' | 'user' | 'control'}_message`>> = {
  [Frame.IPC_MAIN_SOCKET]: 'on_socket_message',
  [Frame.IPC_MAIN_CONFIG]: 'on_config_message',
  [Frame.IPC_MAIN_USER]: 'on_user_message',
  [Frame.IPC_MAIN_CONCTROL]: 'on_control_message',
};

// These messages carry their text cut to its length, behind a head of this size.
const CHAT_HEAD = offsetOf(new Frame.CMD_GF_UserChat(), 'szChatMessage');
const CHARM_CHAT_HEAD = offsetOf(new Frame.CMD_GF_UserRankChatResp(), 'szChatMessage');
const MESSAGE_HEAD = offsetOf(new Frame.CMD_GF_Message(), 'szContent');

const EMPTY_PACKET = new DataView(new ArrayBuffer(HEAD_SIZE));

/**
 * A table scene registers with `g_the_game_room.set_game_frame_callback(this)`, fills `gameMessages` and
 * `frameMessages`, and overrides the hooks that it needs. An exception in any of them costs the connection.
 */
export class class_game_frame extends FrameRequests {
  /** When the application last went to the background; 0 before. */
  lastTime = 0;
  /** `RELOAD_IF_LONG`, `RELOAD_NEVER` or `RELOAD_ALWAYS`: set before the user is handed to another application. */
  reloadFlag = RELOAD_IF_LONG;
  /** The longest absence, in milliseconds, that a visit survives. */
  backTime = 0;
  /** The application starts anew, and nobody sees what still comes. */
  isOver = false;
  _the_option = new Frame.CMD_GF_Option();

  /** The game's own messages, by sub number. */
  protected gameMessages: MessageTable = {};
  /** The frame messages that the scene reads itself: gifts, voice, votes. They run after the frame's own handling. */
  protected frameMessages: MessageTable = {};

  private readonly ownMessages: MessageTable = {
    [Frame.SUB_GF_OPTION]: on(Frame.CMD_GF_Option, (option) => Object.assign(this._the_option, option)),
    [Frame.SUB_GF_SCENE]: (data, size) =>
      this.on_game_scene_message(this._the_option.bGameStatus, this._bool_look_mode, data, size),
    [Frame.SUB_GF_USER_CHAT]: on(Frame.CMD_GF_UserChat, (chat, size) => this.takeChat(chat, size), CHAT_HEAD),
    [Frame.SUB_GF_RANK_CHAT_RESP]: on(
      Frame.CMD_GF_UserRankChatResp,
      (chat, size) =>
        size === CHARM_CHAT_HEAD + chat.wChatLength &&
        this.on_game_charm_user_chat(chat, textBytes(chat.szChatMessage)),
      CHARM_CHAT_HEAD,
    ),
    [Frame.SUB_GF_MESSAGE]: on(Frame.CMD_GF_Message, (message, size) => this.takeMessage(message, size), MESSAGE_HEAD),
  };

  override onLoad() {
    this.backTime = allowedAbsence();
    onApp('hide', goToBackground, this);
    onApp('show', comeBack, this);
    for (const [event, observer] of OBSERVERS) NotificationCenter.addObserver(event, this, this[observer]);
  }

  override onDestroy() {
    this._the_option = new Frame.CMD_GF_Option();
    this._the_server_info = new Frame.IPC_GF_ServerInfo();
    this.forgetUsers();
    for (const [event] of OBSERVERS) NotificationCenter.removeObserver(event, this);
  }

  // Hooks; those about users are in `FrameSeats`. Texts given as bytes are GBK.

  /** The back key in the lobby. */
  LeaveLobby(): void {}

  /** The back key at a table. */
  LeaveGame(): void {}

  on_frame_message(sub: number, data: DataView, size: number): boolean {
    return dispatch(this.ownMessages, sub, data, size) && dispatch(this.frameMessages, sub, data, size);
  }

  on_game_message(sub: number, data: DataView, size: number): boolean {
    return dispatch(this.gameMessages, sub, data, size);
  }

  /** The table's state, for a user who has just come or come back. */
  on_game_scene_message(_status: number, _watching: boolean, _data: DataView, _size: number): boolean {
    return true;
  }

  on_game_user_chat(_sender: tagUserData, _text: Uint8Array): boolean {
    return true;
  }

  on_game_charm_user_chat(_chat: Frame.CMD_GF_UserRankChatResp, _text: Uint8Array): boolean {
    return true;
  }

  on_system_message(_type: number, _text: Uint8Array): boolean {
    return true;
  }

  /** The server has ended the visit; the frame is empty by now. */
  on_game_close(_text: string): void {}

  /** Another seat was refused to a player who has one. The room is closed, and can be entered again. */
  on_seat_refused(text: string): void {
    this.on_game_close(text);
  }

  on_socket_close(text: string): void {
    this.on_game_close(text);
  }

  on_socket_timeout(text: string): void {
    this.on_game_close(text);
  }

  /** Type 1 kicks the user, 2 blacklists them. */
  doTiRenAction(_request: { type: number; userid: number }): void {}

  doLaHeiAction(_topic: string): void {}

  get_lahei_manage_list(_request: { type: number; page: number }): void {}

  update_game_dress(): void {}

  // The table's state

  is_allow_look() {
    return this._the_option.bAllowLookon !== 0;
  }

  get_game_status() {
    return this._the_option.bGameStatus;
  }

  set_game_status(status: number) {
    this._the_option.bGameStatus = status;
  }

  get_game_data() {
    return g_the_global_data._the_game_data;
  }

  get_room_data() {
    return g_the_game_room._the_room_data;
  }

  /** The option message, the scene and all that belongs to it come anew. */
  askForTable() {
    const { bAllowLookon } = this._the_option;
    return this.send_data2(Frame.MDM_GF_FRAME, Frame.SUB_GF_INFO, new Frame.CMD_GF_Info({ bAllowLookon }));
  }

  pause_message() {
    return g_the_game_room.pause_message();
  }

  restore_message() {
    return g_the_game_room.restore_message();
  }

  // Leaving

  OnKeyBackPress() {
    const scene = g_the_global_data.get_curr_scene();
    if (scene === Words.SCENE_GAME) this.LeaveGame();
    else if (scene === Words.SCENE_ROOM) this.LeaveLobby();
    else platform.quit();
  }

  doCloseGame() {
    this.close_game();
  }

  /** Empties the table without a hook; the server information and the option stay. */
  close_frame(sendLeave: boolean) {
    if (sendLeave) {
      g_the_game_room.stand_up(true);
      g_the_game_room.stand_up(false);
    }
    this.forgetUsers();
  }

  /** Gives the seat up and closes the room. */
  leave_game() {
    return this.endVisit(true);
  }

  /** Closes the room without a word: in play, the server keeps the seat. */
  close_game() {
    return this.endVisit(false);
  }

  /** Enters the same room again. `callback` hears how it goes, and registers the frame anew in its `StartGame`. */
  re_enter_game(callback: class_game_room_callback) {
    const room = g_the_game_room;
    this.close_game();
    room.set_game_room_callback(callback);
    room.init_game_room2(room._the_game_data, room._the_room_data);
    if (room._the_room_data._int_room_mode === ROOMMODE_MATCH) {
      const { matchID, matchOwner, gameRule } = g_the_class_match.get_match_data();
      const match = Object.assign(new struct_match_req_data(), { matchID, matchOwner, gameRule });
      room.set_action_type2(SUB_GR_USER_REQ_ENTER_MATCH_ROOM, match);
    }
    return true;
  }

  private endVisit(sendLeave: boolean) {
    this.close_frame(sendLeave);
    g_the_class_match.close_match();
    g_the_game_room.close_room();
    // The rest of a replay would fail in the closed room.
    if (g_the_game_room._bool_start_play_record_tag) g_the_game_room.stop_play_socket();
    return true;
  }

  // The room's messages. Each answers false for one that is too short, and true for one that it does not know.

  on_channel_message(command: CMD_Command, data: ChannelData, size: number): boolean {
    const handler = CHANNELS[command.wMainCmdID];
    return handler ? this[handler](command, data, size) : true;
  }

  on_socket_message({ wSubCmdID }: CMD_Command, data: ChannelData, size: number): boolean {
    if (wSubCmdID !== Frame.IPC_SUB_SOCKET_RECV || !(data instanceof Frame.IPC_SocketPackage)) return true;
    const { wMainCmdID: main, wSubCmdID: sub } = data.Command;
    const packet = data.dataview ?? EMPTY_PACKET;
    if (main === Frame.MDM_GF_FRAME) return this.on_frame_message(sub, packet, size - sizeof(data));
    return main !== Frame.MDM_GF_GAME || this.on_game_message(sub, packet, size - sizeof(data));
  }

  on_config_message({ wSubCmdID }: CMD_Command, data: ChannelData, size: number): boolean {
    if (wSubCmdID !== Frame.IPC_SUB_SERVER_INFO) return true;
    if (!(data instanceof Frame.IPC_GF_ServerInfo) || size < sizeof(data)) return false;
    this.takeServerInfo(data);
    return true;
  }

  on_user_message({ wSubCmdID }: CMD_Command, data: ChannelData, size: number): boolean {
    if (wSubCmdID === Frame.IPC_SUB_USER_COME) {
      if (!ArrayBuffer.isView(data) || size < sizeof(tagUserInfoHead)) return false;
      this.takeArrival(readArrival(data, size));
    } else if (wSubCmdID === Frame.IPC_SUB_USER_STATUS) {
      if (!(data instanceof Frame.IPC_UserStatus) || size < sizeof(data)) return false;
      this.takeStatus(data);
    } else if (wSubCmdID === Frame.IPC_SUB_USER_SCORE) {
      if (!(data instanceof Frame.IPC_UserScore) || size < sizeof(data)) return false;
      this.update_user_data(data.dwUserID, data.UserScore);
    } else if (wSubCmdID === Frame.IPC_SUB_GAME_START) this.setPlayersStatus(US_PLAY);
    else if (wSubCmdID === Frame.IPC_SUB_GAME_FINISH) this.setPlayersStatus(US_SIT);
    return true;
  }

  on_control_message({ wSubCmdID }: CMD_Command, data: ChannelData, _size: number): boolean {
    const text = typeof data === 'string' ? data : '';
    if (wSubCmdID === Frame.IPC_SUB_START_FINISH) this.askForTable();
    else if (wSubCmdID === Frame.IPC_SUB_CLOSE_FRAME) {
      this.close_frame(false);
      this.on_game_close(text);
    } else if (wSubCmdID === Frame.IPC_SUB_SOCKET_CLOSE) this.on_socket_close(text);
    else if (wSubCmdID === Frame.IPC_SUB_SOCKET_TIMEOUT) this.on_socket_timeout(text);
    else if (wSubCmdID === Frame.IPC_SUB_SEAT_REFUSED) this.on_seat_refused(text);
    return true;
  }

  private takeArrival(user: tagUserData) {
    this.insert_user_data(user);
    if (user.dwUserID !== g_the_global_data._the_user_data._int_user_id) return;
    this.on_game_user_data(user, user.wChairID, isWatching(user));
  }

  private takeStatus({ dwUserID, wChairID, cbUserStatus, wNetDelay }: Frame.IPC_UserStatus) {
    if (cbUserStatus >= US_SIT) {
      this.update_user_data2(dwUserID, wChairID, cbUserStatus, wNetDelay);
      return;
    }
    this.delete_user_data(dwUserID);
    if (dwUserID === this._int_user_id) this.close_frame(false);
  }

  private takeChat({ wChatLength, dwSendUserID, szChatMessage }: Frame.CMD_GF_UserChat, size: number) {
    if (size !== CHAT_HEAD + wChatLength) return false;
    const sender = this.get_user_data_by_user_id(dwSendUserID);
    return !sender || this.on_game_user_chat(sender, textBytes(szChatMessage));
  }

  private takeMessage({ wMessageType, wMessageLength, szContent }: Frame.CMD_GF_Message, size: number) {
    if (size !== MESSAGE_HEAD + wMessageLength) return false;
    this.on_system_message(wMessageType, textBytes(szContent));
    if (wMessageType & Frame.SMT_CLOSE_GAME) {
      this.close_frame(true);
      this.on_game_close(gbkText(szContent));
    }
    return true;
  }
}
