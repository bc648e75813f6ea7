// The record server's client: it fetches the packets of a played series into a queue, which the room plays back.
import { isAndroid } from '../../platform/index.ts';
import { dispatch, type MessageTable, on } from '../codec/dispatch.ts';
import { NotificationCenter } from '../events/NotificationCenter.ts';
import { Deque } from '../lobby_define.ts';
import * as Game from '../messages/game/CMD_Game.ts';
import { gbkText } from '../text/textCodings.ts';
import { MSG_RECORD_PLAY_GAME } from '../vocabulary/index.ts';
import { class_game_socket_callback } from '../wire/class_game_socket.ts';
import { addressesFor, FailOver, serverList } from '../wire/failOver.ts';
import { class_record_callback, living, NO_CONNECTION } from '../wire/listeners.ts';

export { PORT_RECORD_SERVER } from '../messages/def/GlobalDef.ts';
export { class_record_callback };

/** The Android build's test host has no record server. */
const KEEP_HOST = 1;
const { SubCmdRecord, BatchType, Result } = Game;

export class class_record extends class_game_socket_callback {
  _str_address = '';
  _int_port = 0;
  _ptr_callback: class_record_callback | null = null;
  _bool_is_connected = false;
  _bool_connecting = false;
  _the_record_data = new Game.CMD_GR_ReqRecord();
  /** Filled at the back here while the room's replay takes from the front. */
  readonly _records_all_buff = new Deque<Game.CMD_Record_Buffer>();
  /** How many records the server announced. */
  _records_all_buff_length = 0;

  private readonly link = new FailOver(this);

  private readonly replies: MessageTable = {
    [SubCmdRecord.SUB_GR_RESP_RECORD]: on(Game.CMD_GR_RespRecord, ({ data }) => this._records_all_buff.push_back(data)),
    [SubCmdRecord.SUB_GR_RECORD_BATCH]: on(Game.CMD_GR_RecordBatch, ({ batchType, count }) => {
      if (batchType === BatchType.START) this.beginBatch(count);
      else if (batchType === BatchType.END) this.Close_socket();
    }),
    [SubCmdRecord.SUB_GR_RECORD_ERROR]: on(Game.CMD_GR_RecordError, ({ type, errMsg }) => {
      if (type !== Result.FAILED) return;
      living(this._ptr_callback)?.on_notice_error?.(gbkText(errMsg));
      this.Close_socket();
    }),
  };

  get _the_game_socket() {
    return this.link.socket;
  }

  set_record_callback(callback: class_record_callback | null) {
    this._ptr_callback = callback;
  }

  /** Names the series as the bill lists it: `nPass` is its room number, `dwRoundKey` its time. */
  set_record_data(nUserid: number, nPass: number, nKind: number, dwRoundKey: number) {
    this._the_record_data = new Game.CMD_GR_ReqRecord({ nUserid, nPass, nKind, dwRoundKey });
  }

  /** Fetches the series, unless a fetch is under way. */
  init_record(host: string, port: number) {
    this._str_address = host;
    this._int_port = port;
    return this.connect2matchsvr();
  }

  connect2matchsvr() {
    if (this._bool_is_connected || this._bool_connecting) return true;
    this._bool_connecting = true;
    this.connect();
    return true;
  }

  connect() {
    return this.link.start(isAndroid() ? serverList() : addressesFor(this._str_address), this._int_port, KEEP_HOST);
  }

  start_srs_conn() {
    return this.link.next();
  }

  send(sub: number) {
    if (!this._bool_is_connected) return false;
    if (sub === SubCmdRecord.SUB_GR_REQ_RECORD)
      this.link.socket.send_data2(Game.MDM_GR_RECORD, sub, this._the_record_data);
    return true;
  }

  /** Ends a stream that is up, without a report. The queue keeps its records. */
  Close_socket() {
    if (this.link.socket.get_connect_status()) this.close_record();
  }

  close_record() {
    this._ptr_callback = null;
    this.link.socket.socket_close();
    this.becomeIdle();
    return true;
  }

  isconnected() {
    return this._bool_is_connected;
  }

  connecting() {
    return this._bool_connecting;
  }

  override update() {
    this.link.update();
  }

  override on_socket_connect(code: number) {
    if (code === 0) {
      this._bool_is_connected = true;
      this.send(SubCmdRecord.SUB_GR_REQ_RECORD);
    } else {
      // No close follows a refused connect, and a mark left standing would block every later replay.
      this.becomeIdle();
      living(this._ptr_callback)?.on_notice_error?.(NO_CONNECTION);
    }
  }

  override on_socket_receive(main: number, sub: number, data: DataView, size: number) {
    if (main === Game.MDM_GR_RECORD) dispatch(this.replies, sub, data, size);
  }

  override on_socket_close(code: unknown) {
    this.becomeIdle();
    living(this._ptr_callback)?.on_notice_socket_close?.(code);
  }

  override on_socket_timeout(code: number) {
    this.becomeIdle();
    living(this._ptr_callback)?.on_notice_socket_timeout?.(code);
  }

  private becomeIdle() {
    this._bool_is_connected = false;
    this._bool_connecting = false;
  }

  private beginBatch(count: number) {
    this._records_all_buff_length = count;
    this._records_all_buff.clear();
    NotificationCenter.postNotification(MSG_RECORD_PLAY_GAME);
  }
}

export const g_the_class_record = new class_record();
