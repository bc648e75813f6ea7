/** Opens the store and loads what it keeps: at every start of the logon scene, and when the user changes. */
import { AndroidHelper } from '../../android/AndroidHelper.ts';
import { isAndroid, isWeChatGame } from '../../platform/index.ts';
import { EXEC_SQL_TYPE } from '../lobby_define.ts';
import { wholeOf } from '../text/json.ts';
import { get_client_serial, JavaDLCallBack } from './device.ts';
import { load_preferences, set_ip_list } from './preferences.ts';
import { state } from './state.ts';
import {
  _ptr_sqlite,
  get_config_value,
  get_history_msg,
  get_unread_peers,
  set_config_value,
  set_uuid_value,
} from './store.ts';

const { SQLITE_CLOSE, SQLITE_OPEN, SWITCH_DB } = EXEC_SQL_TYPE;
/** The setting by which the store knows its owner after a restart. */
const OWNER = 'store_owner';

/** Call it after `g_config.init_parameter`. */
export function init() {
  openStore();
  if (isAndroid()) AndroidHelper.registerCallback({ ptr: state, fun: JavaDLCallBack });
  load_preferences();
  state.m_MapFriendInfo.clear();
  state.m_bIsFirstOpenFriendLayer = true;
  if (!state.m_MapHistoryMsg.size()) {
    get_history_msg(state.m_MapHistoryMsg);
    for (const peer of get_unread_peers()) state.m_sNoticeConv.add(peer);
  }
  state.m_qBCData.clear();
}

function openStore() {
  for (const table of state._table) _ptr_sqlite.CreateTable(table);
  if (isWeChatGame()) _ptr_sqlite.CreateTable('orderids');
  if (!isAndroid()) _ptr_sqlite.CreateTable('serial');
  else if (Number.parseInt(AndroidHelper.execSQL(SQLITE_OPEN), 10) !== 0) AndroidHelper.execSQL(SQLITE_CLOSE);
}

/**
 * Gives the store to another user, and forgets the one before. Call it once the server has confirmed them, before storing
 * their account.
 */
export function switch_db(userId: number) {
  // The user record only follows when the logon succeeds, so after a failed one it names the wrong owner.
  const owner = state.storeOwner || state._the_user_data._int_user_id || wholeOf(get_config_value(OWNER));
  if (owner !== 0 && owner !== userId) {
    const { _str_ip_list: addresses } = state;
    handOver(owner, userId);
    forgetPlayer();
    // What belongs to the device lies among the tables that have just changed.
    set_ip_list(addresses);
    // The host may have none to give again.
    if (isAndroid()) set_uuid_value('uuid', get_client_serial());
  }
  set_config_value(OWNER, userId);
}

/** Nobody is logged on any more. */
export function log_off() {
  const { _int_user_id: userId } = state._the_user_data;
  state._the_user_data.reset();
  // Binding can give the store to another account first. The gate has told of this one since.
  if (userId !== 0 && state.storeOwner !== 0 && state.storeOwner !== userId) forgetPlayer();
}

function handOver(owner: number, userId: number) {
  state.storeOwner = userId;
  if (isAndroid()) AndroidHelper.execSQL(SWITCH_DB, String(owner), String(userId));
  else _ptr_sqlite.SwitchTable(owner, userId);
}

/** What is shown until the servers have told of the next one. */
function forgetPlayer() {
  state.m_nSelfBankGold = 0;
  state.m_nIsInGame = 0;
  state._str_room_id = '';
  state.m_bIsWXShareSuccess = false;
  state.m_MapActiveInfo.clear();
  state.m_iNewMessageType = 0;
  state.m_MapHistoryMsg.clear();
  state.m_MapNoticeAddFriend.clear();
  state.m_sNoticeConv.clear();
  state.m_mapRuleData.clear();
  init();
}
