/** The fields of the global data object. It imports no service, so any module may read it without a cycle. */
import { settings } from '../../settings.ts';
import {
  Deque,
  KeyedMap,
  KeyedSet,
  type struct_active_info,
  type struct_broadcast_data,
  type struct_friend_info,
  struct_game_data,
  struct_global_user_data,
  type struct_history_msg,
  type struct_room_data,
} from '../lobby_define.ts';
import { gameNames } from '../vocabulary/games.ts';
import { PLAZA_NULL, SCENE_NULL } from '../vocabulary/index.ts';
import { HTTP_GET_CONFIG } from '../web/serviceTemplates.ts';
import { tableList } from './tables.ts';

export class GlobalState {
  // Records and collections
  _the_user_data = new struct_global_user_data();
  _the_game_data = new struct_game_data();
  _vector_room_data: struct_room_data[] = [];
  _vector_replay_gameid = new KeyedSet<number>();
  m_MapGameName = new KeyedMap<string>();
  /** By kind: one fee digit for each series length. */
  m_MapGameDiamondFee = new KeyedMap<string>();
  m_MapHideList = new KeyedMap<number>();
  m_MapActiveInfo = new KeyedMap<struct_active_info>();
  m_MapFriendInfo = new KeyedMap<struct_friend_info>();
  /** The conversations, by peer. */
  m_MapHistoryMsg = new KeyedMap<struct_history_msg[]>();
  m_MapNoticeAddFriend = new KeyedMap<struct_friend_info>();
  /** Peers with unread lines. */
  m_sNoticeConv = new KeyedSet<number>();
  m_qBCData = new Deque<struct_broadcast_data>();
  m_mapRuleData = new KeyedMap<string>();

  // The edition, written by `g_config.init_parameter`
  _int_kindid = 0;
  _str_game_name = '';
  _str_app_key = '';
  /** Never sent, shown or logged. */
  _str_app_sign = '';
  _int_game_version = 0;
  _str_game_sub_version = '';
  _str_release_server_version = '';
  _int_channelid = 1;
  _str_config_url = `${settings.configUrl}/${HTTP_GET_CONFIG}`;
  /** Connect through the stored address list instead of the logon host. */
  _bool_OpenAntiAttack = false;
  _bool_TestLogin = false;
  _str_login_addr = '';
  _int_login_port = 0;
  _str_login_addr_test = '';
  _int_login_port_test = 0;
  _str_ver = '';
  _str_default_ip_list = '';
  _str_default_room_list = '';
  m_MarkectType = 0;
  _str_feedback_url = '';
  _str_loading_server_path = '';
  _str_apk_server_path = '';
  _str_face_server_path = '';
  _str_voice_server_path = '';
  _str_face_upload_url = '';
  HTTP_H5_SHARE_URL = '';
  m_bool_look_replay = false;
  m_nLook_userid = 0;
  m_nLook_gameid = 0;
  m_nLook_password = 0;
  m_nLook_dwRoundKey = 0;

  // Mirrors of the store's `config` table
  readonly _str_default_music_volume = '0.3';
  readonly _str_default_effects_volume = '1';
  readonly _str_default_dub = '0';
  _float_music_volume = Number(this._str_default_music_volume);
  _float_effects_volume = Number(this._str_default_effects_volume);
  /** 0 for standard speech, 1 for the dialect. */
  _int_dub = 0;
  _int_room_default = 1;
  _int_active_version = 0;
  _int_pop_up_time = 0;
  _int_share_today = 0;
  _int_protocol_id = 1;
  _int_share_day = 0;
  _int_notice_day = 0;
  _int_cache_clear_day = 0;
  _int_mission_id = 0;
  _int_gameloadingmsg_day = 0;
  /** The lobby's game order: kinds joined by commas. */
  _str_room_list = '';
  _str_ip_list = '';

  // From the remote configuration
  _int_pop_up_location = 1;
  _str_app_server_version = '';
  _str_loading_server_version = '';
  _str_share_server_version = '';
  _str_ws_addr = '';
  m_bHasNewVersion = false;
  m_bMustUpdate = false;
  /** 0 hides uploaded faces. */
  m_nShowUrlFace = 1;
  m_nShowOpenRoomDiamondNum = 6;
  /** Gold needed for each point of a friend room's base score. */
  m_nBaseMul = 2000;
  m_nOpenWXPay = 0;
  m_nWXIosOpenShowExp = 0;

  // The device
  _int_client_mobile = 2;
  _str_client_serial = '';
  _dw_real_ip = 0;
  /** Battery level, 0 to 1. */
  m_fDL = 0;
  /** Half the round trip to the gate, in milliseconds. */
  m_nDelay = 0;
  m_bIOSIsSupportMidasPayment = false;
  _str_loading_local_version = '';
  _str_share_local_version = '';

  // Logging on
  m_nStartTick = 0;
  /** Seconds for which the environment switch of the settings page must be held. */
  _int_switch_time = 10;
  m_bIsSwitching = false;
  /** Something has been left open of which only a logon tells. The next lobby sees to it. */
  isLogonDue = false;
  /** The user to whom the store was last switched; 0 before the first switch of a run. */
  storeOwner = 0;
  m_bIsAutoLogin = false;
  m_strAutoAccount = '';
  m_strAutoPassword = '';
  m_strVisitorToken = '';
  m_strVisitorOpenId = '';
  /** True until the first table after logon. */
  m_bFromLogonToLobby = true;
  /** The log-on may have found the player in a running hand, and nobody has told them yet. */
  isHandUntold = true;

  // What scenes hand to one another
  _int_curr_scene: number = SCENE_NULL;
  _int_curr_plaza: number = PLAZA_NULL;
  /** 0 outside a table, else kind × 1000 + room id. */
  m_nIsInGame = 0;
  /** Bits of the friend overlay's pending notices. */
  m_iNewMessageType = 0;
  m_bIsFirstOpenFriendLayer = true;
  /** The one face re-sync of this run has been asked for. */
  m_bGetSlefFaceUrl = false;
  m_nSelfBankGold = 0;
  /** Seconds of membership left. */
  m_nSelfOverTime = 0;
  m_nFundType: 0 | 'free' | 'vip' = 0;
  m_nFundKey = 0;
  _bool_replay = false;
  m_nCharmPropFrom = 0;
  m_bIsWXShareSuccess = false;
  /** Joining a friend room failed on the round limit. */
  m_bJuShuFlig = false;
  /** The number of the friend room being joined. */
  _str_room_id = '';
  _bool_friend_gold = false;

  // Addresses, and paths inside the writable folder
  _str_share_domain = settings.shareUrl;
  _str_comment_url = '';
  readonly _str_loading_local_path = 'download/startup.jpg';
  readonly _str_apk_local_path = 'download/new.apk';
  readonly _str_share_local_path = 'download/share.jpg';
  readonly _str_face_local_path = 'face/';
  readonly _str_voice_local_path = 'voice/';
  readonly _str_active_local_path = 'active/';

  constructor() {
    for (const [kind, name] of Object.entries(gameNames)) this.m_MapGameName.add(kind, name);
  }

  get _str_space_url() {
    return settings.storageUrl;
  }

  get _str_file_url() {
    return settings.storageUrl.replace(/^https:/, 'http:');
  }

  get _str_h5pay_url() {
    return settings.payUrl;
  }

  get _table() {
    return tableList();
  }
}

/** The same object as `g_the_global_data`, seen without its operations. */
export const state = new GlobalState();
