// What the web services hand to the screens.

/** The reply of a relayed web request. */
export class struct_receive_web_msg {
  /** 0 when the gate relayed the request. */
  flag = 0;
  result = '';
  /** The requester's own tag, unchanged. */
  tag = '';
}

export class struct_notice_data {
  _int_id = 0;
  _int_type = 0;
  _str_title = '';
  _str_content = '';
  /** The day it was stored; only a notice read back from the store has one. */
  declare _str_date?: string;
}

export class struct_active_info {
  id = 0;
  index = 0;
  title = '';
  img = '';
  url = '';
  imgver = 0;
  flag = 0;
  isdown = 0;

  reset(): void {
    Object.assign(this, new struct_active_info());
  }
}

/** A parsed call-back address of an activity page. */
export class struct_url_info {
  arg = '';
  url = '';
  /** One of `URL_FLAG_*`. */
  flag = 0;

  reset(): void {
    Object.assign(this, new struct_url_info());
  }
}

export class struct_product_data {
  _str_product_id = '';
  _str_title = '';
  _str_content = '';
  _int_price = 0;
  /** The product's number, not an amount. */
  _int_gold = 0;
  _int_icon = 0;
  _int_flag = 0;
  /** The bonus, or the empty text. */
  _str_hint = '';
  _str_type: 'gold' | 'diamond' = 'gold';
}

export class struct_sign_data {
  _int_index = 0;
  _int_gold = 0;
}

export class struct_commend_data {
  _str_keyword = '';
  _str_downloadurl = '';
  _str_executionurl = '';
}
