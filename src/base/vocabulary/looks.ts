// What it takes to draw another user.

export class HeadData {
  userid = 0;
  /** Built-in face; 0 is the default of the gender. */
  faceid = 0;
  /** 0 female, otherwise male. */
  sex = 0;
  /** With `USER_RIGHT_FACE_URL` the user has an uploaded face. */
  right = 0;

  reset(): void {
    Object.assign(this, new HeadData());
  }
}

export class gameUserBlessMemberOrder {
  /** Worn item ids joined by ",". */
  game_str_now_useing_dress = '';
  /** 0 without membership. */
  game_member_order = 0;
}
