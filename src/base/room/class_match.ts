// The client of the server for private matches. It connects only once it is given an address and pumped.

import { dispatch, type MessageTable, on } from '../codec/dispatch.ts';
import type { RecordClass, WireRecord } from '../codec/index.ts';
import { state } from '../global/state.ts';
import { struct_match_req_data } from '../lobby_define.ts';
import * as Match from '../messages/match/CMD_Match.ts';
import { class_game_socket_callback } from '../wire/class_game_socket.ts';
import { addressesFor, FailOver } from '../wire/failOver.ts';
import { class_match_callback, type class_record_callback, living, NO_CONNECTION } from '../wire/listeners.ts';

export { class_match_callback };

const Sub = Match.SubCmdMatch;
const PUMPS_PER_ADDRESS = 60;
/** Seconds for which an attempt counts as under way, and between two looks at a missing connection. */
const ATTEMPT_TIME = 3;
/**
 * Longer than `ATTEMPT_TIME`, so an unanswered attempt has lapsed by the next look; otherwise that
 * look would take it for one still under way and do nothing.
 */
const RECONNECT_INTERVAL = 10;

/**
 * A function, because the class is declared further down and a number may be taken only when a
 * request is really built.
 */
const askId = () => class_match.GetAskID();

/**
 * Builds the body for a sub command from the fields it needs of the shared match data. Operating
 * on a user, adding rounds and asking for records carry no number and use none up.
 */
const requests: Partial<Record<number, (data: struct_match_req_data) => WireRecord>> = {
  [Sub.SUB_GR_REQ_CREATE_MATCH]: ({ kindID, sex, faceId, right, username, gameRule, ruleDesc }) =>
    new Match.CMD_GR_ReqCreateMatch({ askid: askId(), kindID, sex, faceId, right, name: username, gameRule, ruleDesc }),
  [Sub.SUB_GR_REQ_JOIN_MATCH]: ({ faceId, right, sex, password, username }) =>
    new Match.CMD_GR_ReqJoinMatch({ nAskid: askId(), faceId, right, sex, password, name: username }),
  [Sub.SUB_GR_REQ_QUIT_MATCH]: ({ matchID }) => new Match.CMD_GR_ReqQuitMatch({ nAskid: askId(), nMatchId: matchID }),
  [Sub.SUB_GR_REQ_STOP_MATCH]: ({ kindID, matchID }) =>
    new Match.CMD_GR_ReqStopMatch({ nAskid: askId(), nKindID: kindID, nMatchID: matchID }),
  [Sub.SUB_GR_REQ_START_MATCH]: () => new Match.CMD_GR_ReqStartMatch({ nAskid: askId() }),
  [Sub.SUB_GR_REQ_OPERATE_USER]: ({ userid, optcode }) =>
    new Match.CMD_GR_ReqOperateUser({ userId: userid, state: optcode }),
  [Sub.SUB_GR_REQ_ADD_MATCH_COUNT]: ({ matchround }) => new Match.CMD_GR_ReqAddMatchCount({ count: matchround }),
  [Sub.SUB_GR_REQ_RANK_INFO]: ({ ranktype }) => new Match.CMD_GR_ReqRankInfo({ nAskid: askId(), rankType: ranktype }),
  [Sub.SUB_GR_REQ_MATCH_PLAYER_LIST]: ({ matchID }) =>
    new Match.CMD_GR_ReqMatchPlayerList({ nAskid: askId(), nMatchId: matchID }),
  [Sub.SUB_GR_REQ_MATCH_RECORD]: ({ pageNum }) => new Match.CMD_GR_ReqMatchRecord({ pageNum }),
};

/** The callback's operations that take one reply. */
type Notice = Exclude<Extract<keyof class_match_callback, `on_notice_${string}`>, keyof class_record_callback>;
/**
 * Ties each notice to the record it takes, so that a reply paired with the wrong notice does not
 * compile.
 */
type ReplyOf<N extends Notice> = Parameters<NonNullable<class_match_callback[N]>>[0];

/**
 * Keeps a logged-on connection for as long as it is pumped. `update` looks for a missing
 * connection, the link opens a socket, the opened socket sends the logon, and its reply sets the
 * connected flag. Only then does `send` let requests out; replies go through the table to the
 * callback.
 */
export class class_match extends class_game_socket_callback {
  /**
   * Shared by all instances, and not reset by a new connection or by closing.
   */
  static m_iAskID = 0;

  _str_address = '';
  _int_port = 0;
  _ptr_callback: class_match_callback | null = null;
  /** Set by the logon reply, not by the connection. */
  _bool_is_connected = false;
  /**
   * Set when an attempt starts; cleared by the logon reply or once `ATTEMPT_TIME` has passed. A
   * failed connection does not clear it.
   */
  _bool_connecting = false;
  _the_match_data = new struct_match_req_data();
  /**
   * Seconds since the last attempt began. It runs on while connected, where it has no effect.
   */
  _double_conntimeout = 0;
  _double_matchtick = 0;

  /**
   * Reports to this object, which is how the `on_socket_` methods below are called.
   */
  private readonly link = new FailOver(this, PUMPS_PER_ADDRESS);

  /**
   * Built once with the object, yet the callback may be set or exchanged later, as each entry
   * looks it up when its reply comes.
   */
  private readonly replies: MessageTable = {
    [Sub.SUB_GR_RESP_LOGON_MATCH]: on(Match.CMD_GR_RespLogonMatch, (reply) => this.loggedOn(reply)),
    [Sub.SUB_GR_RESP_CREATE_MATCH]: this.pass(Match.CMD_GR_RespCreateMatch, 'on_notice_create_match'),
    [Sub.SUB_GR_RESP_JOIN_MATCH]: this.pass(Match.CMD_GR_RespJoinMatch, 'on_notice_join_match'),
    [Sub.SUB_GR_RESP_QUIT_MATCH]: this.pass(Match.CMD_GR_RespQuitMatch, 'on_notice_quit_match'),
    [Sub.SUB_GR_RESP_STOP_MATCH]: this.pass(Match.CMD_GR_RespStopMatch, 'on_notice_stop_match'),
    [Sub.SUB_GR_RESP_START_MATCH]: this.pass(Match.CMD_GR_RespStartMatch, 'on_notice_start_match'),
    [Sub.SUB_GR_RESP_OPERATE_USER]: this.pass(Match.CMD_GR_RespOperateUser, 'on_notice_opt_user'),
    [Sub.SUB_GR_MATCH_INFO]: this.pass(Match.MatchInfo, 'on_notice_match_info'),
    [Sub.SUB_GR_ROUND_INFO]: this.pass(Match.MatchRoundInfo, 'on_notice_match_round_info'),
    [Sub.SUB_GR_USER_STATE]: this.pass(Match.MatchUserState, 'on_notice_match_user_state'),
    [Sub.SUB_GR_RESP_MATCH_PLAYER_LIST]: this.pass(Match.CMD_GR_RespMatchPlayerList, 'on_notice_player_list_info'),
    [Sub.SUB_GR_RESP_RANK_INFO]: this.pass(Match.CMD_GR_RespRankInfo, 'on_notice_rank_info'),
    [Sub.SUB_GR_RESP_ADD_MATCH_COUNT]: this.pass(Match.CMD_GR_RespAddMatchCount, 'on_notice_add_match_round'),
    [Sub.SUB_GR_RESP_MATCH_RECORD2]: this.pass(Match.CMD_GR_RespMatchRecord, 'on_notice_match_record'),
    [Sub.SUB_GR_MATCH_MESSAGE]: this.pass(Match.CMD_GR_MatchMessage, 'on_notice_match_message'),
    [Sub.SUB_GR_MATCH_RICH_CHANGE]: this.pass(Match.CMD_GR_RichInfo, 'on_notice_rich_change'),
    [Sub.SUB_GR_NOTICE_MATCH_PLAYER_INFO]: this.pass(Match.CMD_GR_NoticeMatchPlayerInfo, 'on_notice_player_info'),
    [Sub.SUB_GR_NOTICE_PATCH_START]: this.pass(Match.NoticePatchInfo, 'on_notice_patch_info_start'),
    [Sub.SUB_GR_NOTICE_PATCH_END]: this.pass(Match.NoticePatchInfo, 'on_notice_patch_info_end'),
  };

  static GetAskID() {
    return class_match.m_iAskID++;
  }

  get _the_game_socket() {
    return this.link.socket;
  }

  /**
   * Only notes the address. The connection follows from `update`, at first after a full
   * `RECONNECT_INTERVAL`, or from a direct call of `connect2matchsvr`.
   */
  init_match(host: string, port: number) {
    this._str_address = host;
    this._int_port = port;
    return true;
  }

  set_match_callback(callback: class_match_callback | null) {
    this._ptr_callback = callback;
  }

  /** The record kept so far is reset, also for whoever still holds it. */
  set_match_data(data: struct_match_req_data) {
    // Handing in the record already held must not empty it.
    if (data !== this._the_match_data) this._the_match_data.reset();
    this._the_match_data = data;
  }

  get_match_data() {
    return this._the_match_data;
  }

  /**
   * True means connected or on the way, not that requests can be sent; `isconnected` tells that.
   */
  connect2matchsvr() {
    if (this._bool_is_connected || this._bool_connecting) return true;
    this._bool_connecting = true;
    this._double_conntimeout = 0;
    this.connect();
    return true;
  }

  connect() {
    return this.link.start(addressesFor(this._str_address), this._int_port);
  }

  start_srs_conn() {
    return this.link.next();
  }

  /**
   * The callback goes first, so closing the socket cannot notify it. The address is kept, and a
   * client that is still pumped connects again at a later look.
   */
  close_match() {
    this._ptr_callback = null;
    this._bool_is_connected = false;
    this.link.socket.socket_close();
    return true;
  }

  /**
   * False means not logged on. A sub command without a builder also gives true, though nothing is
   * sent.
   */
  send(data: struct_match_req_data, sub: number) {
    if (!this._bool_is_connected) return false;
    const request = requests[sub]?.(data);
    if (request) this.link.socket.send_data2(Match.MDM_GR_MATCH, sub, request);
    return true;
  }

  isconnected() {
    return this._bool_is_connected;
  }

  connecting() {
    return this._bool_connecting;
  }

  /**
   * Unanswered, an attempt made at second 10 counts as under way until 13, and the look at second
   * 20 starts the next. With a connection the look ends at once in `connect2matchsvr`.
   */
  override update(dt: number) {
    this.link.update(dt);
    this._double_conntimeout += dt;
    if (this._double_conntimeout >= ATTEMPT_TIME) this._bool_connecting = false;
    this._double_matchtick += dt;
    if (this._double_matchtick < RECONNECT_INTERVAL) return;
    this._double_matchtick = 0;
    this.connect2matchsvr();
  }

  override on_socket_connect(code: number) {
    // Any code but 0 is a failure. There is no new attempt here; that is left to the next look.
    if (code !== 0) return this.callback?.on_notice_error?.(NO_CONNECTION);
    const { _int_user_id: userId, _str_account: account } = state._the_user_data;
    const logon = new Match.CMD_GR_ReqLogonMatch({ userId, clientIP: state._dw_real_ip, account });
    // Goes straight to the socket, since `send` refuses everything until the reply to this very
    // message.
    this.link.socket.send_data2(Match.MDM_GR_MATCH, Sub.SUB_GR_REQ_LOGON_MATCH, logon);
  }

  override on_socket_receive(main: number, sub: number, data: DataView, size: number) {
    if (main === Match.MDM_GR_MATCH) dispatch(this.replies, sub, data, size);
  }

  override on_socket_close(code: unknown) {
    // Cleared before the notice, so a listener that asks or sends from within it sees the
    // connection as gone.
    this._bool_is_connected = false;
    this.callback?.on_notice_socket_close?.(code);
  }

  override on_socket_timeout(code: number) {
    this._bool_is_connected = false;
    this.callback?.on_notice_socket_timeout?.(code);
  }

  /**
   * Fetched anew for each notice, because a listener can be replaced or removed while handling the
   * one before.
   */
  private get callback() {
    return living(this._ptr_callback);
  }

  /** Even a refusal counts as connected: it is the callback's to show. */
  private loggedOn(reply: Match.CMD_GR_RespLogonMatch) {
    // Both flags are set before the notices, so the listener can send its first request from
    // within `on_notice_connect_success`.
    this._bool_is_connected = true;
    this._bool_connecting = false;
    this.callback?.on_notice_connect_success?.();
    this.callback?.on_notice_logon_finish?.(reply);
  }

  /**
   * Makes a table entry that decodes a reply and hands it to one notice. A callback without that
   * notice, or no callback, drops the reply.
   */
  private pass<N extends Notice>(type: RecordClass<ReplyOf<N>>, notice: N) {
    return on(type, (reply) => {
      const listener = this.callback?.[notice];
      // A method taken out of its object loses `this`; `apply` gives the callback back to it.
      if (listener) Reflect.apply(listener, this.callback, [reply]);
    });
  }
}

export const g_the_class_match = new class_match();
