// The aux server's client: bank gold, membership, items, charm contest, promotion and red packets, one action at a time.

import { dispatch } from '../codec/dispatch.ts';
import { MDM_GP_AUXI, MDM_GP_LOGON } from '../messages/plaza/CMD_Plaza.ts';
import { class_game_socket_callback } from '../wire/class_game_socket.ts';
import { addressesFor, FailOver, logonHost, logonPort } from '../wire/failOver.ts';
import { living, NO_CONNECTION } from '../wire/listeners.ts';
import * as Action from './actions.ts';
import type { class_game_aux_callback } from './callback.ts';
import { auxReplies } from './replies.ts';

export * from './actions.ts';
export * from './callback.ts';

const PUMPS_PER_ADDRESS = 60;
const UNKNOWN = -1;

/** Every action gets a connection of its own, and abandons the one before with whatever was still to come on it. */
export class class_game_aux extends class_game_socket_callback {
  _str_address = '';
  _int_port = 0;
  _ptr_callback: class_game_aux_callback | null = null;
  /** The action whose request is still to be written. */
  _int_curr_action = Action.ID_ACTION_NULL;
  /** As the server last reported them. */
  _long_self_gold = UNKNOWN;
  _long_bank_gold = UNKNOWN;
  _long_tran_gold = 0;

  // What the actions read. A panel sets them first; they keep their values from one action to the next.

  _cur_choose_prop_id = 0;
  _cur_choose_prop_cnt = 0;
  /** 1 wears the item at once, 0 only buys it. */
  _cur_buy_and_use = 1;
  _cur_use_dress_id = 0;
  /** Years, months or days. */
  _cur_choose_vip_cnt = 0;
  /** 1 pays with diamonds, 2 with gold. */
  _vip_day_exchange_type = 1;
  _cur_log_page = 1;
  _cur_charm_king_page = 1;
  _promote_inviter_id = 0;
  /** The milestone that is claimed: 1, 4, 10 or 20 referrals. */
  _promote_inviter_count = 0;
  _promote_inviter_list_page = 1;
  _other_packet_id = 0;
  _other_packet_own_user_id = 0;
  _my_packet_id = 0;
  _packet_record_list_page = 1;

  readonly ask_body_gold = () => this.begin(Action.ID_ACTION_ASK_GOLD);
  readonly ask_bank_gold = () => this.begin(Action.ID_ACTION_ASK_BANK_GOLD);
  readonly exchange_vip_year = () => this.begin(Action.ID_ACTION_BUY_VIP_YEAR);
  readonly exchange_vip_month = () => this.begin(Action.ID_ACTION_BUY_VIP_MONTH);
  readonly get_prop_data = () => this.begin(Action.ID_ACTION_GET_PROP_DATA);
  readonly exchange_prop = () => this.begin(Action.ID_ACTION_BUY_PROP);
  readonly use_dress = () => this.begin(Action.ID_ACTION_USE_DRESS);
  readonly get_match_info = () => this.begin(Action.ID_ACTION_MATCH_INFO);
  readonly get_match_log = () => this.begin(Action.ID_ACTION_MATCH_LOG);
  readonly get_match_list = () => this.begin(Action.ID_ACTION_MATCH_KING_LIST);
  readonly sure_match_awardinfo = () => this.begin(Action.ID_ACTION_MATCH_RANK_ID);
  readonly get_match_awards = () => this.begin(Action.ID_ACTION_MATCH_AWARDINFO);
  readonly exchange_vip_day = () => this.begin(Action.ID_ACTION_BUY_VIP_DAY);
  readonly get_promotion_info = () => this.begin(Action.ID_ACTION_PROMOTION_INFO);
  readonly get_invitee_info = () => this.begin(Action.ID_ACTION_INVITEE_INFO);
  readonly add_invitee = () => this.begin(Action.ID_ADD_INVITEE);
  readonly add_invitee_award = () => this.begin(Action.ID_INVITEE_AWARD);
  readonly add_inviter_award = () => this.begin(Action.ID_INVITER_AWARD);
  readonly add_inviter_list = () => this.begin(Action.ID_INVITER_LIST);
  readonly packet_send_info = () => this.begin(Action.ID_ACTION_PACKET_SEND_INFO);
  readonly send_packet = () => this.begin(Action.ID_ACTION_SEND_PACKET);
  readonly send_packet_recv = () => this.begin(Action.ID_ACTION_PACKET_RECV);
  readonly get_packet_info = () => this.begin(Action.ID_ACTION_PACKET_DATA);
  readonly packet_recv_or_not = () => this.begin(Action.ID_ACTION_PACKET_RECV_OR_NOT);
  readonly packet_reward = () => this.begin(Action.ID_ACTION_PACKET_REWARD);
  readonly packet_recv_list = () => this.begin(Action.ID_ACTION_PACKET_RECV_LIST);

  private readonly link = new FailOver(this, PUMPS_PER_ADDRESS);
  private readonly replies = auxReplies(this);

  get _the_game_socket() {
    return this.link.socket;
  }

  get callback() {
    return living(this._ptr_callback);
  }

  /** Names the server, and who hears every reply from now on. It neither opens nor closes a connection. */
  init_game_aux(address: string, port: number, callback: class_game_aux_callback | null) {
    this._str_address = address;
    this._int_port = port;
    this._ptr_callback = callback;
    this._long_self_gold = UNKNOWN;
    this._long_bank_gold = UNKNOWN;
    this._int_curr_action = Action.ID_ACTION_NULL;
    return true;
  }

  save_gold(amount: number) {
    this.set_tran_gold(amount);
    return this.begin(Action.ID_ACTION_SAVE_GOLD);
  }

  get_gold(amount: number) {
    this.set_tran_gold(amount);
    return this.begin(Action.ID_ACTION_TAKE_GOLD);
  }

  set_action(action: number) {
    this._int_curr_action = action;
  }

  set_tran_gold(amount: number) {
    this._long_tran_gold = amount;
  }

  connect() {
    return this.link.start(addressesFor(this._str_address), this._int_port);
  }

  start_srs_conn() {
    return this.link.next();
  }

  close() {
    this.link.socket.socket_close();
    return true;
  }

  /** Only fail-over needs the pump: replies are handled as they come. */
  override update() {
    this.link.update();
  }

  override on_socket_connect(code: number) {
    if (code !== 0) return this.callback?.on_notice_error?.(NO_CONNECTION);
    const request = Action.requests[this._int_curr_action]?.(this);
    this._int_curr_action = Action.ID_ACTION_NULL;
    if (request) this.link.socket.send_data2(MDM_GP_AUXI, ...request);
  }

  override on_socket_receive(main: number, sub: number, data: DataView, size: number) {
    if (main === MDM_GP_LOGON) dispatch(this.replies, sub, data, size);
  }

  private begin(action: number) {
    this.set_action(action);
    return this.connect();
  }
}

export const g_the_game_aux = new class_game_aux();

/** The client, set up with the edition's aux server and with `panel` to hear its replies: `auxFor(this).use_dress()`. */
export function auxFor(panel: class_game_aux_callback) {
  g_the_game_aux.init_game_aux(logonHost(), logonPort() + 1, panel);
  return g_the_game_aux;
}
