// Codes of logon kinds, payment, the store and the shop's windows.

export const LOGON_TYPE = {
  /** Guest: registered automatically with the guest token. */
  LOGON_KIND_TEMP: 0,
  /** Account and password. */
  LOGON_KIND_LOCAL: 1,
  /** Register a new account. */
  LOGON_KIND_REGNONICK: 2,
  /** Kinds above this use another service's account; their user type is the kind minus this. */
  LOGON_KIND_3RD_START: 100,
  LOGON_KIND_3RD_WEIXIN: 107,
  LOGON_KIND_3RD_MOBILE: 200,
} as const;

/** The channel that an order's reply names. */
export const PAY_CHANNEL = {
  PC_IOSPAY: 1,
  PC_ZIFBPAY: 2,
  PC_WIPAY: 3,
  PC_SKPAY: 4,
  /** What the client asks for when it creates an order. */
  PC_WFTPAY: 6,
  /** The chat platform's app payment. */
  PC_WEXPAY: 7,
  /** The mini-game runtime's in-game payment. */
  PC_WEXZGPAY: 8,
  PC_HWPAY: 12,
} as const;

/** The kind of payment asked for with an order. */
export const PAY_TYPE = { PT_WEIXIN: 1, PT_QQ: 2, PT_ZHIFUBAO: 3, PT_HUAWEI: 4 } as const;

/** The store that the build came from. */
export const MARKECT_TYPE = { MT_HUAWEI: 1, MT_APPLE: 2 } as const;

export const EXEC_SQL_TYPE = {
  SQLITE_OPEN: 0,
  CREATE_TABLE: 1,
  SELECT_TABLE: 2,
  INSERT_TABLE: 3,
  UPDATE_TABLE: 4,
  DELETE_TABLE: 5,
  EXECUTE_SQL: 6,
  SQLITE_CLOSE: 7,
  SWITCH_DB: 8,
} as const;

// The window that a message box's OK button opens.
export const SHOW_BANK = 1;
export const SHOW_SHOP = 2;
export const SHOW_DIAMOND2GOLD = 3;
export const SHOW_FASTPAY = 4;
export const SHOW_FASTPAY_6 = 5;
export const SHOW_FASTPAY_30 = 6;
export const SHOW_FASTPAY_DIAMOND_6 = 7;
/** No window: the code in parentheses of a room's refusal for lack of gold; the gold needed stands in brackets. */
export const SHOW_FASTPAY_LAYER_CODE = 100;

/** From this application version on the settings page hides its version text. */
export const GLOBAL_MAX_GAME_VERSION = 999;
