// The aux server's client: bank gold, membership, items, charm contest, promotion and red packets, one action at a time.

import { logonHost, logonPort } from '../wire/failOver.ts';
import * as Action from './actions.ts';
import type { class_game_aux_callback } from './callback.ts';
import { Exchange } from './exchange.ts';

export * from './actions.ts';
export * from './callback.ts';

const UNKNOWN = -1;

/** Every action is answered before the next begins, so that none is lost and none is paid for twice. */
export class class_game_aux {
  _str_address = '';
  _int_port = 0;
  /** Who hears of the actions that are started from now on. */
  _ptr_callback: class_game_aux_callback | null = null;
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

  /** The first is under way, and the others wait for their turn. */
  private readonly exchanges: Exchange[] = [];
  /** It has ended, but some answers come in parts, and some late. */
  private last: Exchange | undefined;

  /** Names the server, and who hears of what is asked from now on. It neither opens nor closes a connection. */
  init_game_aux(address: string, port: number, callback: class_game_aux_callback | null) {
    this._str_address = address;
    this._int_port = port;
    this._ptr_callback = callback;
    this._long_self_gold = UNKNOWN;
    this._long_bank_gold = UNKNOWN;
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

  set_tran_gold(amount: number) {
    this._long_tran_gold = amount;
  }

  /** Forgets whatever is asked, and tells nobody. */
  close() {
    for (const exchange of this.exchanges.splice(0)) exchange.close();
    this.last?.close();
    return true;
  }

  /** Only fail-over and time-outs need the pump: replies are handled as they come. */
  update(dt: number) {
    this.exchanges[0]?.update(dt);
  }

  /** False when no address could be called. The same action with the same values is not asked twice. */
  begin(action: number, listener = this._ptr_callback) {
    const { exchanges } = this;
    const wanted = new Exchange(this, action, listener);
    const same = exchanges.find((other) => other.equals(wanted));
    if (same) {
      same.listener = listener;
      return true;
    }
    const older = exchanges.findIndex((other) => wanted.replaces(other));
    if (older < 0) exchanges.push(wanted);
    else exchanges.splice(older, 1, wanted)[0].close();
    return exchanges[0] !== wanted || wanted.begin();
  }

  /** False for one that had ended before. */
  onEnd(exchange: Exchange) {
    const { exchanges, last } = this;
    if (exchanges[0] !== exchange) return false;
    exchanges.shift();
    last?.close();
    this.last = exchange;
    while (exchanges[0]?.isWanted === false) exchanges.shift();
    exchanges[0]?.begin();
    return true;
  }
}

export const g_the_game_aux = new class_game_aux();

/** The client, set up with the edition's aux server and with `panel` to hear its replies: `auxFor(this).use_dress()`. */
export function auxFor(panel: class_game_aux_callback | null) {
  g_the_game_aux.init_game_aux(logonHost(), logonPort() + 1, panel);
  return g_the_game_aux;
}
