// The one connection to a room server: it logs on, finds a seat and serves the table's frame.

import { now } from '../../engine/component.ts';
import { dispatch } from '../codec/dispatch.ts';
import { offsetOf, type WireRecord } from '../codec/index.ts';
import { g_the_global_data } from '../global/class_global_data.ts';
import { logonInfo } from '../global/identity.ts';
import { struct_game_data, struct_match_req_data, struct_room_data } from '../lobby_define.ts';
import { CMD_Command, INVALID_TABLE, IPC_PACKAGE, STATION_FRIEND } from '../messages/def/GlobalDef.ts';
import {
  IPC_SUB_SOCKET_CLOSE,
  IPC_SUB_SOCKET_TIMEOUT,
  MDM_GF_FRAME,
  MDM_GF_GAME,
} from '../messages/frame/GlobalFrame.ts';
import * as Game from '../messages/game/CMD_Game.ts';
import { class_game_socket_callback } from '../wire/class_game_socket.ts';
import { addressesFor, FailOver, logonHost } from '../wire/failOver.ts';
import {
  type ChannelData,
  CODE_CONNECT_CLOSE,
  CODE_NOCONNECT,
  type class_game_frame_callback,
  type class_game_room_callback,
  living,
} from '../wire/listeners.ts';
import { showFailure } from './failureBox.ts';
import { FrameChannel } from './frameChannel.ts';
import { roomMessages } from './roomMessages.ts';
import { brokenLimits, NO_ACTION } from './seating.ts';
import { isAtTable, RoomUsers } from './users.ts';

const PUMPS_PER_ADDRESS = 100;
/** A request for a place counts as lost after this. */
const PATIENCE_MS = 10_000;
/** A request for a seat ends where its table password would begin. */
const SIT_REQUEST_SIZE = offsetOf(new Game.CMD_GR_UserSitReq(), 'szTablePass');
/** What last emptied the user map. The number is shown with a failure, for customer service to read. */
const CLEARED_BY = { entering: 1, closing: 2, sitting: 3, readying: 4, watching: 5, joining: 6, opening: 7, match: 8 };

export class LiveRoom extends class_game_socket_callback {
  /** The id under which the room knows the player; in a replay, the recorded one. */
  _int_user_id = 0;
  _ptr_game_room_callback: class_game_room_callback | null = null;
  _ptr_game_frame_callback: class_game_frame_callback | null = null;
  _the_game_data = new struct_game_data();
  _the_room_data = new struct_room_data();
  _the_room_data_ext = new Game.CMD_GR_ServerInfo();
  /** The series at the player's own friend table. */
  _the_table_info2 = new Game.CMD_GR_TableInfo2();
  _clear_user_map_position = 0;
  _temp_come_user_id = 0;
  /** The request for a place that is unanswered. */
  placeAsked: { text: string; at: number } | undefined;
  /** How often the player has come to a table. Numbers are used again, so only this tells a new one from the last. */
  tablesJoined = 0;

  readonly users = new RoomUsers();
  readonly _map_user_data = this.users.records;
  readonly _map_user_data_ex = this.users.names;
  readonly _map_user_bless_member_order = this.users.dress;

  /** The request to send once the logon has finished, by its sub number, and its arguments. */
  _int_action_type = NO_ACTION;
  _int_action_param = 0;
  _str_action_data = '';
  _the_match_data = new struct_match_req_data();
  /** Whom the table invites when it has just been opened. */
  _str_invite_users = '';

  /** A replay runs and is not paused. */
  _bool_start_play_record_tag = false;

  readonly channel = new FrameChannel(this);
  private readonly link = new FailOver(this, PUMPS_PER_ADDRESS);
  private readonly messages = roomMessages(this);

  get _the_game_socket() {
    return this.link.socket;
  }

  get callback() {
    return living(this._ptr_game_room_callback);
  }

  /** The room's record of the player. */
  get own() {
    return this.select_user_data(this._int_user_id);
  }

  select_user_data(userId: number) {
    return this.users.records.find(userId);
  }

  /** The user through whose eyes the table is seen. A stream that has not announced that user first is broken. */
  viewpointUser() {
    const { m_bool_look_replay, m_nLook_userid, _the_user_data } = g_the_global_data;
    const user = this.select_user_data(m_bool_look_replay ? m_nLook_userid : _the_user_data._int_user_id);
    if (!user) throw new Error('the player is not in the room');
    return user;
  }

  // Entering and leaving

  set_game_room_callback(callback: class_game_room_callback | null) {
    this._ptr_game_room_callback = callback;
  }

  /** Enters the last room of the list whose limits the user meets. */
  init_game_room() {
    const { _vector_room_data, _the_user_data, _the_game_data } = g_the_global_data;
    const room = _vector_room_data.findLast((candidate) => !brokenLimits(candidate, _the_user_data));
    return room !== undefined && this.init_game_room2(_the_game_data, room);
  }

  /** Set the room callback before this call, and a pending action after it. */
  init_game_room2(game: struct_game_data, room: struct_room_data) {
    this._int_user_id = g_the_global_data._the_user_data._int_user_id;
    this._the_game_data = game;
    this._the_room_data = room;
    this.users.forgetAll();
    this._clear_user_map_position = CLEARED_BY.entering;
    this.callback?.on_enter_room_start();
    return this.link.start(addressesFor(logonHost()), room._int_port);
  }

  start_srs_conn() {
    return this.link.next();
  }

  /** `param` is the user to watch; `data` the number or invitation to join, or whom to invite to a new table. */
  set_action_type(type: number, param = 0, data = '') {
    this._int_action_type = type;
    this._int_action_param = param;
    this._str_action_data = data;
  }

  set_action_type2(type: number, match: struct_match_req_data) {
    this._int_action_type = type;
    this._the_match_data = match;
  }

  /** The pending action ends with the entry that it was meant for, or it would run in the next room. */
  failEntry(code: number, text: string, error: number) {
    this.set_action_type(NO_ACTION);
    this.callback?.on_enter_room_finish(code, text, error);
  }

  /** Hands a seated user over to the table. From then on the room reports to the table's frame. */
  start_game_client() {
    if (!this.own || !isAtTable(this.own)) return false;
    this.callback?.StartGame();
    this._ptr_game_room_callback = null;
    return true;
  }

  close_room() {
    this.link.socket.socket_close();
    this._int_user_id = 0;
    this._ptr_game_frame_callback = null;
    this._ptr_game_room_callback = null;
    this.users.clear();
    this._clear_user_map_position = CLEARED_BY.closing;
  }

  /** Once a frame, from the lobby or the table. */
  override update(dt?: number) {
    this.link.update(dt);
  }

  // The connection's reports

  override on_socket_connect(code: number) {
    if (code !== 0) return this.failEntry(CODE_NOCONNECT, '连接游戏服务失败', code);
    this.placeAsked = undefined;
    // The flag may be of a friend room that has refused the player.
    const isForGold = this._the_room_data._int_station === STATION_FRIEND && g_the_global_data._bool_friend_gold;
    const logon = new Game.CMD_GR_LogonByUserID2({
      dwPlazaVersion: isForGold ? 1 : 0,
      dwUserID: this._int_user_id,
      szPassWord: g_the_global_data._the_user_data._str_password_md5,
      logoninfo: logonInfo(),
      dwClientIP: g_the_global_data._dw_real_ip,
    });
    this.link.socket.send_opening(Game.MDM_GR_LOGON, Game.SUB_GR_LOGON_USERID2, logon);
    this.callback?.on_enter_room_connect();
  }

  /** Every packet, live or replayed. One that is malformed, or that a handler fails on, ends the connection. */
  override on_socket_receive(main: number, sub: number, data: DataView, size: number) {
    // A handler may close the room and enter another, whose connection has no fault.
    const { socket } = this.link;
    socket.answered();
    if (this.callback?.on_socket_receive_before(main, sub, data, size) === false) return;
    const accepted = this.handle(main, sub, data, size);
    this.callback?.on_socket_receive_after(main, sub, data, size);
    if (!accepted) socket.socket_fail();
  }

  override on_socket_close(code: unknown) {
    this.tellLoss(IPC_SUB_SOCKET_CLOSE, '网络连接已断开，请尝试重新进入房间。', code);
  }

  override on_socket_timeout(code = 0) {
    this.tellLoss(IPC_SUB_SOCKET_TIMEOUT, '网络连接已超时，请尝试重新进入房间。', code);
  }

  /** To the table's frame, or to whoever is entering. */
  private tellLoss(sub: number, text: string, code: unknown) {
    if (this.channel.sendEnd(sub, text)) return;
    this.failEntry(CODE_CONNECT_CLOSE, '与服务器断开连接', typeof code === 'number' ? code : 0);
  }

  private handle(main: number, sub: number, data: DataView, size: number) {
    try {
      if (main === MDM_GF_GAME || main === MDM_GF_FRAME) return this.channel.relay(main, sub, data, size);
      return dispatch(this.messages[main], sub, data, size);
    } catch (error) {
      const numbers = [main, sub, size, this._clear_user_map_position, this._temp_come_user_id].join('-');
      showFailure(`${main}-${sub}`, numbers, error);
      return false;
    }
  }

  // Requests for a place

  /** Any seat; a user who has one asks for another table. */
  sit_down() {
    const request = new Game.CMD_GR_UserSitReq({ wTableID: this.own?.wTableID ?? INVALID_TABLE });
    return this.ask(Game.SUB_GR_USER_SIT_REQ, request, { size: SIT_REQUEST_SIZE, clearedBy: CLEARED_BY.sitting });
  }

  sit_down2(wTableID: number, wChairID: number) {
    return this.ask(Game.SUB_GR_USER_SIT_REQ, new Game.CMD_GR_UserSitReq({ wTableID, wChairID }), {
      size: SIT_REQUEST_SIZE,
    });
  }

  sit_and_ready() {
    const request = new Game.CMD_GR_UserSitAndReady({ userid: this._int_user_id });
    return this.ask(Game.SUB_GR_USER_SIT_AND_READY, request, { clearedBy: CLEARED_BY.readying });
  }

  look_user(userid: number) {
    const request = new Game.CMD_GR_UserReqLookUser({ userid });
    return this.ask(Game.SUB_GR_USER_REQ_LOOK_USER, request, { clearedBy: CLEARED_BY.watching });
  }

  join_table(pass: string) {
    const request = new Game.CMD_GR_UserReqJoinTable({ pass });
    return this.ask(Game.SUB_GR_USER_REQ_JOIN_TABLE, request, { clearedBy: CLEARED_BY.joining });
  }

  /** Opens a friend table with the rule stored for the room's game. */
  new_table() {
    const rule = g_the_global_data.get_rule_value(this._the_room_data._int_game_id, '');
    const request = new Game.CMD_GR_UserReqNewTable({ userid: this._int_user_id, rule });
    return this.ask(Game.SUB_GR_USER_REQ_NEW_TABLE, request, { clearedBy: CLEARED_BY.opening });
  }

  enter_match() {
    const { matchID: matchId, matchOwner, gameRule } = this._the_match_data;
    const request = new Game.CMD_GR_UserReqEnterMatchRoom({ userid: this._int_user_id, matchId, matchOwner, gameRule });
    return this.ask(Game.SUB_GR_USER_REQ_ENTER_MATCH_ROOM, request, { clearedBy: CLEARED_BY.match });
  }

  sit_down_from_look(wTableID: number, wChairID: number) {
    return this.ask(Game.SUB_GR_USER_SIT_FROM_LOOK, new Game.CMD_GR_UserSitFromLook({ wTableID, wChairID }));
  }

  stand_up(leftGame: boolean) {
    this.send_data_to_server(
      Game.MDM_GR_USER,
      leftGame ? Game.SUB_GR_USER_LEFT_GAME_REQ : Game.SUB_GR_USER_STANDUP_REQ,
    );
    return true;
  }

  /**
   * Nothing goes out while the same is unanswered: a second seat would be refused, or lead on to a third table. A request
   * with `clearedBy` forgets the other users, for the server announces those of the new table again.
   */
  private ask(sub: number, request: WireRecord, { size, clearedBy }: { size?: number; clearedBy?: number } = {}) {
    const { own, placeAsked } = this;
    if (!own) return false;
    const text = JSON.stringify([sub, request]);
    if (text === placeAsked?.text && now() - placeAsked.at < PATIENCE_MS) return true;
    this.placeAsked = { text, at: now() };
    if (clearedBy) {
      this.users.forgetAll(own);
      this._clear_user_map_position = clearedBy;
    }
    this.send_data_to_server2(Game.MDM_GR_USER, sub, request, size);
    return true;
  }

  // The table's frame

  /** The frame hears the table's state at once, as if everybody arrived now. */
  set_game_frame_callback(frame: class_game_frame_callback) {
    this._ptr_game_frame_callback = frame;
    this.channel.send_game_info_to_client();
    this.channel.send_table_users_to_client();
    this.channel.sendStartFinish();
  }

  send_data_to_client(main: number, sub: number) {
    return this.send_data_to_client2(main, sub, undefined, 0);
  }

  /** False when no frame is registered or the message is too large; it is then lost. */
  send_data_to_client2(wMainCmdID: number, wSubCmdID: number, data: ChannelData, size: number) {
    const frame = living(this._ptr_game_frame_callback);
    if (!frame || size > IPC_PACKAGE) return false;
    return frame.on_channel_message(new CMD_Command({ wMainCmdID, wSubCmdID }), data, size);
  }

  send_data_to_server(main: number, sub: number) {
    return this.send_data_to_server2(main, sub);
  }

  send_data_to_server2(main: number, sub: number, message?: WireRecord, size?: number) {
    const by = this.own && isAtTable(this.own) ? 'send_move' : 'send_data2';
    return this.link.socket[by](main, sub, message, size);
  }
}
