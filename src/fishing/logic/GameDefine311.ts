/** The vocabulary and the limits of the fish table. */

export const FireLevel = {
  FL_NULL: 0,
  FL_ONE: 1,
  FL_TWO: 2,
  FL_THREE: 3,
  FL_FOUR: 4,
  FL_FIVE: 5,
  FL_SIX: 6,
  FL_COUNT: 7,
};

export const FishType = {
  FT_NULL: 0,
  FT_YINGGUANG_YU: 1,
  FT_XIAOHUANG_YU: 2,
  FT_XIAOHONG_YU: 3,
  FT_XIAOMIFENG: 4,
  FT_YINGGE: 5,
  FT_XIAOCHOU_YU: 6,
  FT_XIAOLAN_YU: 7,
  FT_NIHONG_YU: 8,
  FT_NIUJIAO_YU: 9,
  FT_SHENXIAN_YU: 10,
  FT_DIEWEI_YU: 11,
  FT_BLUE_HETUN: 12,
  FT_HETUN: 13,
  FT_ANKANG: 14,
  FT_SHIZI_YU: 15,
  FT_WUGUI: 16,
  FT_G_WUGUI: 17,
  FT_YOUYU: 18,
  FT_DOUYU: 19,
  FT_FANGFU: 20,
  FT_PANGXIE: 21,
  FT_LONGXIA: 22,
  FT_FUFEN: 23,
  FT_SHUIMU: 24,
  FT_XIAOSHA_YU: 25,
  FT_MANYU: 26,
  FT_JINLONG_YU: 27,
  FT_JUCHI_SHARK: 28,
  FT_HUJING: 29,
  FT_BIG_SHARK: 30,
  FT_SHUANGJI_SHARK: 31,
  FT_GOLD_SHUANGJI_SHARK: 32,
  FT_BLOOD_ZHANGYU: 33,
  FT_BLOOD_SHARK: 34,
  FT_BOSS_JINCHAN: 35,
  FT_GIFT_JINLI: 36,
  FT_COUNT: 37,
};

export const TraceType = { TRACE_LINEAR: 0, TRACE_BEZIER: 1 };
export const AimActionType = { DO_AIM: 0, STOP_AIM: 1 };

/** A higher one is drawn on top. The banner and the shared windows bring orders of their own, above these. */
export const UIZOrder = {
  WAIT_FLAG_Z_ORDER: 1,
  FISH_Z_ORDER: 2,
  BULLET_Z_ORDER: 4,
  AIM_FLAG_ORDER: 5,
  BOSS_COMING_Z_ORDER: 6,
  HEAD_Z_ORDER: 7,
  BUTTON_Z_ORDER: 8,
  CANNON_Z_ORDER: 9,
  COIN_Z_ORDER: 10,
  HINT_SELF_Z_ORDER: 11,
  NO_MONEY_FLAG_Z_ORDER: 12,
  STAGE_INFO_Z_ORDER: 13,
  FISH_HELP_Z_ORDER: 14,
};

/** Chairs 0 and 1 are at the lower edge, from the left; 2 and 3 at the upper, from the right. */
export const MAX_PLAYER = 4;
export const INVALID_BYTECHAIR = -1;

// The pools. A cannon's bullets are also the most that a player may have in flight.
export const PRESTRAIN_EACH_BULLET_CNT = 40;
export const MAX_FISH = 80;
export const MAX_COIN = 8;
export const MAX_ADD_NODE = 20;

// Path indices: rows of the sides, then columns of the lower and upper edge; and rows of a curve's control points.
export const MAX_START_LEFT_POINT = 65;
export const MAX_START_POINT = 90;
export const MAX_CONFIG1_POINT = 49;
export const MAX_CONFIG2_POINT = 49;

export const isChair = (chair: number) => chair >= 0 && chair < MAX_PLAYER;
export const isLevel = (level: number) => level > FireLevel.FL_NULL && level < FireLevel.FL_COUNT;
export const isFishType = (type: number) => type > FishType.FT_NULL && type < FishType.FT_COUNT;
export const hasHealth = (type: number) => type === FishType.FT_BLOOD_ZHANGYU || type === FishType.FT_BLOOD_SHARK;

export interface Point {
  x: number;
  y: number;
}

export interface Size {
  width: number;
  height: number;
}
