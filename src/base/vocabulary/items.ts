// The ids of everything a user can own or wear.

/** A user wears at most one item of each dress family. */
export const itemFamily = (id: number) => Math.floor(id / 1000);

// Card counter
export const JPQ_1_DAY = 1001;
export const JPQ_3_DAY = 1002;
export const JPQ_7_DAY = 1003;
export const JPQ_30_DAY = 1004;
export const JPQ_90_DAY = 1005;
export const JPQ_300_DAY = 1006;

// Blessing props (therification is burning incense, mammon the god of wealth)
export const QFDJ_WASH_HAND_1_TIME = 2001;
export const QFDJ_THERIFICATION_1_TIME = 2002;
export const QFDJ_MAMMON_1_TIME = 2003;

// Charm props
export const MLDJ_CUPID_1_TIME = 3001;
export const MLDJ_MONEY_1_TIME = 3002;
export const MLDJ_CHICKEN_1_TIME = 3003;
export const MLDJ_GUN_1_TIME = 3004;
export const MLDJ_ROSE_1_TIME = 3005;
export const MLDJ_BOLT_1_TIME = 3006;
export const MLDJ_WATER_1_TIME = 3007;
export const MLDJ_SLIPPER_1_TIME = 3008;

// Packs of kick cards
export const TRK_1_TIME = 4001;
export const TRK_10_TIME = 4002;
export const TRK_50_TIME = 4003;

// Dress is the family × 1000 + a theme: MOREN the default, MONTH and YEAR for members, YEAR_5 for yearly members
// from level 5, ML_KING for the charm contest's winner; the others are sold.

// Head frames
export const TXK_MOREN = 5001;
export const TXK_MONTH = 5002;
export const TXK_YEAR = 5003;
export const TXK_LONG = 5004;
export const TXK_2025 = 5007;
export const TXK_ML_KING = 5010;
export const TXK_CAISHEN = 5013;
export const TXK_MOON = 5016;
export const TXK_RICH_SOON = 5019;
export const TXK_YEAR_5 = 5022;
export const TXK_MAX_ID = 5999;

// Tablecloths
export const TABLECLOTH_MOREN = 6001;
export const TABLECLOTH_MONTH = 6002;
export const TABLECLOTH_YEAR = 6003;
export const TABLECLOTH_LONG = 6004;
export const TABLECLOTH_2025 = 6007;
export const TABLECLOTH_ML_KING = 6010;
export const TABLECLOTH_CAISHEN = 6013;
export const TABLECLOTH_MOON = 6016;
export const TABLECLOTH_YEAR_5 = 6022;
export const TABLECLOTH_MAX_ID = 6999;

// Tablecloths of kind 108
export const TABLECLOTH_108_MOREN = 7001;
export const TABLECLOTH_108_MONTH = 7002;
export const TABLECLOTH_108_YEAR = 7003;
export const TABLECLOTH_108_LONG = 7004;
export const TABLECLOTH_108_2025 = 7007;
export const TABLECLOTH_108_ML_KING = 7010;
export const TABLECLOTH_108_CAISHEN = 7013;
export const TABLECLOTH_108_MOON = 7016;
export const TABLECLOTH_108_YEAR_5 = 7022;
export const TABLECLOTH_108_MAX_ID = 7999;

// Chat bubbles
export const CHAT_BUBBLE_MOREN = 8001;
export const CHAT_BUBBLE_MONTH = 8002;
export const CHAT_BUBBLE_YEAR = 8003;
export const CHAT_BUBBLE_LONG = 8004;
export const CHAT_BUBBLE_2025 = 8007;
export const CHAT_BUBBLE_ML_KING = 8010;
export const CHAT_BUBBLE_CAISHEN = 8013;
export const CHAT_BUBBLE_MOON = 8016;
export const CHAT_BUBBLE_YEAR_5 = 8022;
export const CHAT_BUBBLE_MAX_ID = 8999;

// Turn clocks
export const CLOCK_MOREN = 9001;
export const CLOCK_MONTH = 9002;
export const CLOCK_YEAR = 9003;
export const CLOCK_LONG = 9004;
export const CLOCK_2025 = 9007;
export const CLOCK_ML_KING = 9010;
export const CLOCK_CAISHEN = 9013;
export const CLOCK_MOON = 9016;
export const CLOCK_YEAR_5 = 9022;
export const CLOCK_MAX_ID = 9999;

// Chat lines and bullet comments left to send in the charm room
export const CHARMCHAT_ITEM = 11001;
export const CHARMDANCHAT_ITEM = 11010;
