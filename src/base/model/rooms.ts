// What the client remembers of games, rooms, matches and played series.

/** A room's limit applies only when its bit is set in `_int_limit_mask`. */
export const ROOM_LIMIT = {
  ROOM_LIMIT_SCORE_MIN: 1,
  ROOM_LIMIT_SCORE_MAX: 2,
  ROOM_LIMIT_GOLD_MIN: 4,
  ROOM_LIMIT_GOLD_MAX: 8,
  ROOM_LIMIT_CHARM_MIN: 16,
  ROOM_LIMIT_CHARM_MAX: 32,
} as const;

export class struct_room_data {
  _int_room_id = 0;
  _str_name = '';
  _int_online_count = 0;
  /** Empty until the server list's extension gives it. */
  _str_address = '';
  _int_port = 0;
  /** Game kind. */
  _int_game_id = 0;
  /** One of `ROOMMODE_*`. */
  _int_room_mode = 0;
  /** Genre. */
  _int_room_kind = 0;
  _int_min_score = 0;
  _int_max_score = 0;
  _int_min_gold = 0;
  _int_max_gold = 0;
  _int_min_charm = 0;
  _int_max_charm = 0;
  _str_rule = '';
  _int_station = 0;
  _int_limit_mask = 0;

  /** The limit mask stays. */
  reset(): void {
    Object.assign(this, new struct_room_data(), { _int_limit_mask: this._int_limit_mask });
  }
}

export class struct_game_data {
  _int_game_id = 0;
  _str_name = '';
  _int_online_count = 0;
  /** The client versions that the server accepts. */
  _int_min_version = 0;
  _int_max_version = 0;
}

export class struct_match_req_data {
  userid = 0;
  optcode = 0;
  pageNum = 0;
  ranktype = 0;
  matchround = 0;
  matchID = 0;
  matchOwner = 0;
  kindID = 0;
  faceId = 0;
  right = 0;
  sex = 0;
  username = '';
  gameRule = '';
  ruleDesc = '';
  password = '';

  reset(): void {
    Object.assign(this, new struct_match_req_data());
  }
}

export class struct_match_owner_data {
  matchId = 0;
  userid = 0;
  applyCnt = 0;

  reset(): void {
    Object.assign(this, new struct_match_owner_data());
  }
}

/** The result of one game of a friend-room series, players in seat order. */
export class struct_bill_data {
  _int_time = 0;
  _int_kindid = 0;
  /** The friend room's number. */
  _int_passwd = 0;
  nick0 = '';
  nick1 = '';
  nick2 = '';
  nick3 = '';
  score0 = 0;
  score1 = 0;
  score2 = 0;
  score3 = 0;
}
