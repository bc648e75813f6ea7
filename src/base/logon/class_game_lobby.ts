// The logon server's client: one connection a logon, which fills the player's record and the lists of games and rooms.

import { dispatch, type MessageTable, on, onWhole } from '../codec/dispatch.ts';
import { g_the_global_data } from '../global/class_global_data.ts';
import { LOGON_TYPE } from '../lobby_define.ts';
import * as Plaza from '../messages/plaza/CMD_Plaza.ts';
import { class_game_socket_callback } from '../wire/class_game_socket.ts';
import { FailOver, logonHost, logonPort, serverList, usesServerList } from '../wire/failOver.ts';
import { living } from '../wire/listeners.ts';
import { canLogOnAs, logonRequest } from './requests.ts';
import { serverLists } from './serverLists.ts';
import { takeLogonSuccess } from './success.ts';

const PUMPS_PER_ADDRESS = 60;

/** Sees every packet before the client does: the user and the lists are complete at the logon's finish, not before. */
export class class_game_logon_callback extends class_game_socket_callback {
  /** The client is too old. The connection is closed already. */
  on_check_version?(minimum: number, maximum: number): void;
}

export class class_game_lobby extends class_game_socket_callback {
  _str_account = '';
  _str_password = '';
  _int_logon_type: number = LOGON_TYPE.LOGON_KIND_TEMP;
  /** Refuses a client that is merely not the newest, too. */
  _bool_check_version = true;
  _ptr_logon_callback: class_game_logon_callback | null = null;

  private readonly link = new FailOver(this, PUMPS_PER_ADDRESS);

  /** A handler that answers false ends the conversation. */
  private readonly messages: Partial<Record<number, MessageTable>> = {
    [Plaza.MDM_GP_LOGON]: {
      [Plaza.SUB_GP_LOGON_SUCCESS]: onWhole(Plaza.CMD_GP_LogonSuccess, (reply, size, data) => {
        g_the_global_data.switch_db(reply.dwUserID);
        takeLogonSuccess(reply, data, size, this._str_password);
      }),
      [Plaza.SUB_GP_LOGON_ERROR]: () => false,
      [Plaza.SUB_GP_LOGON_FINISH]: () => false,
    },
    [Plaza.MDM_GP_SERVER_LIST]: serverLists,
    [Plaza.MDM_GP_SYSTEM]: {
      [Plaza.SUB_GP_RESPVERSION]: on(Plaza.CMD_GP_RespVersion, (versions) => this.checkVersion(versions)),
    },
  };

  get _the_game_socket() {
    return this.link.socket;
  }

  /** Starts a logon, in place of any that is under way. Only the server list uses `port`; host and port are the edition's. */
  init_game_lobby(
    _address: string,
    port: number,
    account: string,
    password: string,
    kind: number,
    callback: class_game_logon_callback,
    checkVersion = true,
  ) {
    if (!canLogOnAs(kind)) return false;
    this._str_account = account;
    this._str_password = password;
    this._int_logon_type = kind;
    this._bool_check_version = checkVersion;
    this._ptr_logon_callback = callback;
    return usesServerList() ? this.link.start(serverList(), port) : this.link.start([logonHost()], logonPort());
  }

  start_srs_conn() {
    return this.link.next();
  }

  override update() {
    this.link.update();
  }

  override on_socket_connect(code: number) {
    const { socket } = this.link;
    this.callback?.on_socket_connect?.(code);
    if (code !== 0) return;
    if (this._int_logon_type === LOGON_TYPE.LOGON_KIND_TEMP) this._str_password = g_the_global_data.m_strVisitorToken;
    socket.send_data2(Plaza.MDM_GP_LOGON, ...logonRequest(this._int_logon_type, this._str_account, this._str_password));
  }

  override on_socket_receive(main: number, sub: number, data: DataView, size: number) {
    // The callback may answer a refusal with the next logon at once; that one's socket must stay open.
    const { socket } = this.link;
    this.callback?.on_socket_receive?.(main, sub, data, size);
    if (!dispatch(this.messages[main], sub, data, size)) socket.socket_close();
    return true;
  }

  override on_socket_close(code: unknown) {
    this.callback?.on_socket_close?.(code);
  }

  private get callback() {
    return living(this._ptr_logon_callback);
  }

  private checkVersion({ minver, maxver }: Plaza.CMD_GP_RespVersion) {
    const version = g_the_global_data.get_version();
    if (version >= minver && (version >= maxver || !this._bool_check_version)) return;
    this.link.socket.socket_close();
    this.callback?.on_check_version?.(minver, maxver);
  }
}

export const g_the_game_lobby = new class_game_lobby();
