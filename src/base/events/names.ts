// The names that components post through the NotificationCenter; arguments stand in parentheses.

// Updates of the player's own record
export const MSG_UPDATE_SELF_GOLD = 'MSG_UPDATE_SELF_GOLD';
export const MSG_UPDATE_SELF_SCORE = 'MSG_UPDATE_SELF_SCORE';
export const MSG_UPDATE_SELF_CHARM = 'MSG_UPDATE_SELF_CHARM';
export const MSG_UPDATE_SELF_FACE = 'MSG_UPDATE_SELF_FACE';
export const MSG_UPDATE_RED_FLAG = 'MSG_UPDATE_RED_FLAG';
export const MSG_UPDATE_SELF_GIFT = 'MSG_UPDATE_SELF_GIFT';
export const MSG_UPDATE_SELF_TICKET = 'MSG_UPDATE_SELF_TICKET';
export const MSG_UPDATE_SELF_DIAMOND = 'MSG_UPDATE_SELF_DIAMOND';
export const MSG_UPDATE_SELF_POSITION = 'MSG_UPDATE_SELF_POSITION';
export const MSG_UPDATE_SELF_MEMBER_INFO = 'MSG_UPDATE_SELF_MEMBER_INFO';
export const MSG_UPDATE_SELF_DRESS_INFO = 'MSG_UPDATE_SELF_DRESS_INFO';
export const MSG_UPDATE_SELF_PROPS = 'MSG_UPDATE_SELF_PROPS';

// Avatars
/** (user id, the face's address or local path) */
export const MSG_UPDATE_FACE_URL = 'MSG_UPDATE_FACE_URL';
/** (user id, local path) */
export const MSG_UPDATE_CHARM_FACE_URL = 'MSG_UPDATE_CHARM_FACE_URL';

// Friends, invitations and watching
export const MSG_UPDATE_FRIEND_RED_FLAG = 'MSG_UPDATE_FRIEND_RED_FLAG';
/** (friend row) Watch that friend's table. */
export const MSG_UPDATE_FRIEND_SEE = 'MSG_UPDATE_FRIEND_SEE';
/** (NotifyData with the user id) */
export const MSG_REVIEW_USER_INFORMATION = 'MSG_REVIEW_USER_INFORMATION';
export const MSG_HIDE_FRIEND_INFO_LAYER = 'MSG_HIDE_FRIEND_INFO_LAYER';
/** (keyboard) The room number is complete. */
export const MSG_UPDATE_KEYBOARD_FINISH = 'MSG_UPDATE_KEYBOARD_FINISH';
/** (NotifyData) */
export const FRIENDMESSAGE = 'FRIENDMESSAGE';
/** (NotifyData with the dialog's tag) */
export const DIALOGMESSAGE = 'DIALOGMESSAGE';
export const INVITEMESSAGE = 'INVITEMESSAGE';
export const COPYROOMNUMMESSAGE = 'COPYROOMNUMMESSAGE';
export const ONBTNCOPYINVITEFRIEND = 'ONBTNCOPYINVITEFRIEND';
export const LOOKONMESSAGE = 'LOOKONMESSAGE';
export const OPENROOMMESSAGE = 'OPENROOMMESSAGE';
export const CLICKINVITECONVMESSAGE = 'CLICKINVITECONVMESSAGE';

// Voice messages
export const MSG_START_AUDIO_RECORD = 'MSG_START_AUDIO_RECORD';
export const MSG_CANCEL_AUDIO_RECORD = 'MSG_CANCEL_AUDIO_RECORD';
export const MSG_FINISH_AUDIO_RECORD = 'MSG_FINISH_AUDIO_RECORD';
/** (struct_record_info) The message is uploaded. */
export const RECORDINFOMESSAGE = 'RECORDINFOMESSAGE';
/** (struct_record_error) */
export const RECORDERRORMESSAGE = 'RECORDERRORMESSAGE';
export const MSG_CLICK_VOICE = 'MSG_CLICK_VOICE';
export const MSG_CLICK_VOICE2 = 'MSG_CLICK_VOICE2';

// Table services
export const MSG_AGREE_DISSMISS_TABLE = 'MSG_AGREE_DISSMISS_TABLE';
export const MSG_CANCEL_DISSMISS_TABLE = 'MSG_CANCEL_DISSMISS_TABLE';
/** (prop page) Give a prop to one player. */
export const GAMEPROPSEND = 'GAMEPROPSEND';
/** (prop page) Give a prop to the whole table. */
export const GAMEPROPSENDALL = 'GAMEPROPSENDALL';
/** ({ type, userid }) Kick (1) or blacklist (2) a player. */
export const MSG_TIREN_ACTION = 'MSG_TIREN_ACTION';
/** ("shuoming" or "xiangqing") Show the blacklist's explanation or details. */
export const MSG_LAHEI_ACTION = 'MSG_LAHEI_ACTION';
/** ({ type, page }) Ask for a page of the blacklist. */
export const MSG_LAHEI_MANAGE_LIST = 'MSG_LAHEI_MANAGE_LIST';
/** ({ userid, page }) Remove a blacklist entry. */
export const MSG_LAHEI_MANAGE_USER = 'MSG_LAHEI_MANAGE_USER';
/** ("justclock", or "open" which also hides the toolbar) Play the button sound. */
export const MSG_PLAY_CLICK_BTN = 'MSG_PLAY_CLICK_BTN';
export const MSG_SHOW_TOOLBAR = 'MSG_SHOW_TOOLBAR';
/** (text) */
export const MSG_SHOW_TIP_MESSAGE = 'MSG_SHOW_TIP_MESSAGE';
export const MSG_SHOW_VIP_TIP_NODE = 'MSG_SHOW_VIP_TIP_NODE';
/** The card counter's setting changed. */
export const MSG_HIDE_JPQ_UPDATE = 'MSG_HIDE_JPQ_UPDATE';
export const MSG_HIDE_BLESS_UPDATE = 'MSG_HIDE_BLESS_UPDATE';
export const MSG_ON_SCROLL_ITEM_CLICK = 'MSG_ON_SCROLL_ITEM_CLICK';
/** (NotifyData with the struct_broadcast_data) */
export const MSG_UPDATE_NEW_BROADCAST = 'MSG_UPDATE_NEW_BROADCAST';
export const MSG_FINISH_PLAY_BROADCAST = 'MSG_FINISH_PLAY_BROADCAST';
export const MSG_MUSIC_VOLUME_UPDATE = 'EFFECT_VOLUME_UPDATE';
/** The same event as `MSG_MUSIC_VOLUME_UPDATE`. */
export const MSG_EFFECT_VOLUME_UPDATE = 'EFFECT_VOLUME_UPDATE';
/** (text) Why the server closed the table; the lobby shows it. */
export const HINTKICKUSERMESSAGE = 'HINTKICKUSERMESSAGE';
export const MSG_CLOSE_GAME = 'MSG_CLOSE_GAME';
export const MSG_KEY_BACK_PRESS = 'MSG_KEY_BACK_PRESS';

// Logon, profile and settings
export const MSG_GET_CONFIG_FINISH = 'MSG_GET_CONFIG_FINISH';
/** (the service's words) It is asked again, and the start goes on if it then says yes. */
export const MSG_CONFIG_REFUSED = 'MSG_CONFIG_REFUSED';
/** Nothing is sent for the player until they have asked to go on here. */
export const MSG_LOGGED_ON_ELSEWHERE = 'MSG_LOGGED_ON_ELSEWHERE';
/** The player has said OK to a native box whose question another one has replaced. */
export const MSG_OK_UNHEARD = 'MSG_OK_UNHEARD';
export const MSG_SHOW_LOGON_TYPE = 'MSG_SHOW_LOGON_TYPE';
/** (host's answer) "1" offers the phone logon, any other the chat platform's. */
export const MSG_SHOW_LOGON_TYPE_BY_ZTY = 'MSG_SHOW_LOGON_TYPE_BY_ZTY';
export const MSG_ON_SELECT_CAMERA = 'MSG_ON_SELECT_CAMERA';
export const MSG_ON_SELECT_GALLERY = 'MSG_ON_SELECT_GALLERY';
export const MSG_EDIT_NICKNAME_JUMP_TO_SHOP = 'MSG_EDIT_NICKNAME_JUMP_TO_SHOP';
export const MSG_SHOW_SHOP_LAYER = 'MSG_SHOW_SHOP_LAYER';

// Lobby, bills, activities
export const MSG_RETURN_TO_PLAZA = 'MSG_RETURN_TO_PLAZA';
export const MSG_DO_START_GAME = 'MSG_DO_START_GAME';
export const MSG_UPDATE_BILL = 'MSG_UPDATE_BILL';
export const MSG_RECORD_PLAY_GAME = 'RECORD_PLAY_GAME';
export const MSG_CLICK_ACTIVE_NODE = 'MSG_CLICK_ACTIVE_NODE';
/** (NotifyData with the struct_url_info) */
export const MSG_JS_CALLBACK = 'MSG_JS_CALLBACK';

// Matches
export const MSG_UPDATE_MATCH_REC = 'MSG_UPDATE_MATCH_REC';
export const MSG_MATCH_PASS_INPUT_FINISH = 'MSG_MATCH_PASS_INPUT_FINISH';
export const MSG_MATCH_REFRESH_RED_FLAG = 'MSG_MATCH_REFRESH_RED_FLAG';
export const MSG_MATCH_ADD_ROUND = 'MSG_ADD_MATCH_ROUND';
export const FINISHMATCHGAMEMESSAGE = 'FINISHMATCHGAMEMESSAGE';
export const FINISHMATCHRULEMESSAGE = 'FINISHMATCHRULEMESSAGE';

// Zodiac table
/** (zodiac number, hole) */
export const MSG_CLICK_ANI_EVENT = 'MSG_CLICK_ANI_EVENT';
/** (zodiac number, hole) */
export const MSG_DOWN_START_ANI_EVENT = 'MSG_DOWN_START_ANI_EVENT';
/** (delay in seconds, hole) */
export const MSG_DOWN_END_ANI_EVENT = 'MSG_DOWN_END_ANI_EVENT';
/** (animation's mark, hole) */
export const MSG_UP_ANI_EVENT = 'MSG_UP_ANI_EVENT';
export const MSG_CLICK_AUTO_SURE = 'MSG_CLICK_AUTO_SURE';

// Charm room
export const GAMECHARMPROPSEND = 'GAMECHARMPROPSEND';
export const GAMECHARMCLICKHEAD = 'GAMECHARMCLICKHEAD';
export const GAMECHARMCLICKHEADTOP3 = 'GAMECHARMCLICKHEADTOP3';
/** (task id) */
export const GAMECHARMPTAKEAWARD = 'GAMECHARMPTAKEAWARD';
