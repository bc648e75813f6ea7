/** The messages of the zodiac table, and the numbers that they speak in. */
import { i32, i64, record, u8 } from '../../base/codec/index.ts';

export { CMD_S_StatusFree, CMD_S_StatusPlay, CMD_S_Sub_Score } from '../../base/messages/frame/gameRecords.ts';

export const KIND_ID = 315;
export const GAME_PLAYER = 3;
export const HOLE_COUNT = 10;
export const MALLET_COUNT = 5;
/** The tiles of a complete set. */
export const SET_SIZE = 4;

export const MalletEnum = {
  MalletOne: 1,
  MalletTwo: 2,
  MalletThree: 3,
  MalletFour: 4,
  MalletFive: 5,
  EnumCount: 6,
} as const;

export const ZodiacEnum = {
  Zodiac_Shu: 0,
  Zodiac_Niu: 1,
  Zodiac_Hu: 2,
  Zodiac_Tu: 3,
  Zodiac_Long: 4,
  Zodiac_She: 5,
  Zodiac_Ma: 6,
  Zodiac_Yamg: 7,
  Zodiac_Hou: 8,
  Zodiac_Ji: 9,
  Zodiac_Gou: 10,
  Zodiac_Zhu: 11,
  Zodiac_count: 12,
} as const;

export const isChair = (chair: number) => chair >= 0 && chair < GAME_PLAYER;
export const isHole = (hole: number) => hole >= 0 && hole < HOLE_COUNT;
export const isAnimal = (animal: number) => animal >= 0 && animal < ZodiacEnum.Zodiac_count;
export const isMallet = (mallet: number) => mallet >= MalletEnum.MalletOne && mallet < MalletEnum.EnumCount;

export const SUB_S_GAME_CONFIG = 1;
export const SUB_S_GAME_TOTAL_DATA = 2;
export const SUB_S_GAME_REFLSH_ONE_DATA = 3;
export const SUB_S_GAME_HIT_ANI = 4;
export const SUB_S_GAME_MAH_DATA = 5;
export const SUB_S_GAME_AWARD_DATA = 6;
export const SUB_S_SUB_SCORE = 7;
/** The server repeats it to the whole table. */
export const SUB_C_GAME_HIT_MARK = 106;
/** These two numbers are taken, but never sent. */
export const SUB_C_OPEN_CHEST_AWARD = 107;
export const SUB_C_DOWN_DATA = 108;
export const SUB_C_CHANGE_CHUIZI = 109;

/** The client uses only the prices. */
export class struct_game_config extends record(120, {
  int_Mallet_value: i32(0, MALLET_COUNT),
  int_ani_mul: i32(20, ZodiacEnum.Zodiac_count),
  int_stand_time: i32(68, ZodiacEnum.Zodiac_count),
  int_aim_time: i32(116),
}) {}

/** The whole board. */
export class struct_game_total_data extends record(41, {
  bool_first_start: u8(0),
  int_total_data: i32(1, HOLE_COUNT),
}) {}

/** The `type` of a refresh: the hole is empty, or its animal sinks first. */
export const REFRESH = { fills: 1, replaces: 2 } as const;

export class struct_game_reflsh_one_data extends record(9, {
  int_index: i32(0),
  int_reflash_data: i32(4),
  type: u8(8),
}) {}

/** A kill. */
export class struct_game_hit_ani extends record(20, {
  int_chair_id: i32(0),
  int_index: i32(4),
  int_mark_id: i32(8),
  int_gold: i32(12),
  int_mallet_type: i32(16),
}) {}

/** The player's own tiles, a row for each mallet. With `isAni` the newest flies in from hole `nIndex`. */
export class struct_game_mah_data extends record(46, {
  nCount: i32(0, MALLET_COUNT),
  bMah: u8(20, MALLET_COUNT, SET_SIZE),
  nIndex: i32(40),
  isAni: u8(44),
  nFlag: u8(45),
}) {}

/** What a complete set pays; nothing unless the multiple is above 0. */
export class struct_game_award_data extends record(13, { nAwardMul: i32(0), nAwardGold: i64(4), nFlag: u8(12) }) {}

/** A tap. Unlike in a kill, the animal comes before the hole. */
export class struct_game_hit_mark extends record(16, {
  int_chair_id: i32(0),
  int_mark_id: i32(4),
  int_index: i32(8),
  int_MalletType: i32(12),
}) {}

export class struct_change_chuizi extends record(8, { int_chair_id: i32(0), int_chuizi_style: i32(4) }) {}
