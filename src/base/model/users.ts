// What the client remembers of people: the player, friends and what they wrote.

/** The avatar is a picture at an address, not a built-in face. */
export const USER_RIGHT_FACE_URL = 1 << 24;
/** Identity verified. */
export const UR_REALNAME = 1 << 27;
export const USER_RIGHT_VISITOR = 1 << 28;
export const USER_RIGHT_BINDMOBILE = 1 << 29;
/** Tables skip robots. */
export const USER_RIGHT_ROBOT = 1 << 30;

export class struct_global_user_data {
  /** 0 while nobody is signed in. */
  _int_user_id = 0;
  _str_account = '';
  /** Raw GBK, one character per byte; `_str_nick_name_utf8` is the readable form. */
  _str_nick_name = '';
  _str_nick_name_utf8 = '';
  /** What this logon was made with: the typed password or a saved digest. */
  _str_password = '';
  /** The digest that the logon reply returns; the gate and room logons send it. */
  _str_password_md5 = '';
  _int_user_right = 0;
  _long_gold = 0;
  _long_score = 0;
  /** What room entry compares with the charm limits; the charm shown is `_int_charm`. */
  _long_charm = 0;
  _int_experience = 0;
  _int_face_id = 0;
  _int_sex = 0;
  _int_win = 0;
  _int_lose = 0;
  _int_draw = 0;
  _int_escape = 0;
  _int_gift = 0;
  _int_ticket = 0;
  _str_mobile = '';
  _str_faceurl = '';
  _str_facepath = '';
  _int_diamond = 0;
  /** Total paid. */
  _int_pay = 0;
  _int_user_type = 0;
  /** Read with `membershipOfOrder`. */
  _int_member_order = 0;
  /** Seconds of membership left; 0 or less is none. */
  _int_member_over_time = 0;
  /** Worn item ids joined by ",". */
  _str_now_useing_dress = '';
  /** One "id,count,end time" for each owned item. */
  _array_own_props: string[] = [];
  _int_charm = 0;

  /** The digest survives until a logon reply brings a new one. */
  reset(): void {
    Object.assign(this, new struct_global_user_data(), { _str_password_md5: this._str_password_md5 });
  }
}

export class struct_friend_info {
  _int_numid = 0;
  _int_faceid = 0;
  _int_right = 0;
  _long_long_gold = 0;
  _int_gift = 0;
  /** An online state or, when its thousands exceed 100, the position kind × 1000 + room id. */
  _int_online = 0;
  _int_pay = 0;
  /** Relation state; -1 until the friend list gives one. */
  _int_status = -1;
  /** Time stamp of the last chat line, which is `_str_msg`. */
  _int_chattime = 0;
  _int_vip = 0;
  _str_nickname = '';
  _str_city = '';
  _str_msg = '';
  _int_diamond = 0;
  /** Worn head frame. */
  _int_txk_id = 0;
  /** Read with `membershipOfMonths`. */
  _int_member_order = 0;
  _int_charm = 0;
}

/** The parameters of one friend command; -1 is "not given". */
export class struct_friend_ws_msg {
  userid = 0;
  opcode = -1;
  action = -1;
  presentid = -1;
  number = '';
  value = '';
  time = 0;
}

/** One stored private chat line. */
export class struct_history_msg {
  /** The friend the conversation is with; `_int_fromnumid` is the sender. */
  _int_numid = 0;
  /** 1 text, 2 voice. */
  _int_chattype = 0;
  /** Seconds. */
  _int_voicetime = 0;
  /** The text, or the voice message's name. */
  _str_msg = '';
  _str_path = '';
  _int_chattime = 0;
  _int_fromnumid = 0;
}

/** One lobby broadcast line. */
export class struct_broadcast_data {
  /** 0 for a system line. */
  _int_numid = 0;
  _int_faceid = 0;
  _int_right = 0;
  _int_pay = 0;
  _str_nickname = '';
  _str_msg = '';
}
