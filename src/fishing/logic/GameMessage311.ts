/** The game messages of the fish table. Angles are degrees clockwise from straight up; scores count in base points. */
import { bool, f32, i32, record, u8 } from '../../base/codec/index.ts';

export const KIND_ID = 311;

// From the server

export const SUB_S_GAMESTART = 1;
export const SUB_S_BASEPOINT = 7;
export const SUB_S_GAME_CONFIG = 106;
export const SUB_S_BULLET_INFO = 107;
export const SUB_S_FISH_INFO = 108;
export const SUB_S_CATCH_FISH = 109;
export const SUB_S_SUB_SCORE = 110;
export const SUB_S_USER_FIRE = 111;
export const SUB_S_HINT_BOSS_COMING = 112;
export const SUB_S_BOSS_BLOOD_INFO = 113;
export const SUB_S_STAGE_INFO = 114;
export const SUB_S_STAGE_CATCH_FISH_CNT = 115;
export const SUB_S_USER_FIRE_2 = 116;
export const SUB_S_AIM_ACTION = 117;
export const SUB_S_GAME_CONFIG_2 = 118;
export const SUB_S_GIFT_FISH_INFO = 119;

export class CMD_S_BasePoint extends record(4, { wBasePoint: i32(0) }) {}

/** Times are seconds for a whole path; the last three are the boss's shares of his, in percent. */
export class CMD_S_GameConfig extends record(345, {
  nFishMoveTime: i32(0, 35),
  nBulletSpeed: i32(140, 6),
  nBulletScore: i32(164, 6),
  nFishMul: i32(188, 32),
  nBossStartMul: i32(316),
  nBossAddMul: i32(320),
  nAutoFireTimes: i32(324),
  nAddSecond: f32(328),
  nShowBar: u8(332),
  nMove1TimePer: i32(333),
  nStayTimePer: i32(337),
  nMove2TimePer: i32(341),
}) {}

/** `nFlag0` is the koi's path time, `nFlag1` the milliseconds between two tapped shots. */
export class CMD_S_GameConfig_2 extends record(24, {
  nAimKeepTime: i32(0),
  nAimScore: i32(4),
  nFlag0: i32(8),
  nFlag1: i32(12),
  nFlag2: i32(16),
  nFlag3: i32(20),
}) {}

/** A cannon's level. With `bAction` the change is shown off. */
export class CMD_S_BulletInfo extends record(10, {
  chair_id: u8(0),
  bulletLevel: i32(1),
  nBulletScore: i32(5),
  bAction: u8(9),
}) {}

/** A fish that has swum for `nRunTime` seconds, with its health in percent. */
export class CMD_S_FishInfo extends record(26, {
  fishType: i32(0),
  traceType: i32(4),
  nPointIndex: u8(8, 4),
  nPosCount: u8(12),
  nDirection: u8(13),
  nFishID: i32(14),
  nRunTime: i32(18),
  nbBoodPer: f32(22),
}) {}

export class CMD_S_GiftFishInfo extends record(20, {
  fishType: i32(0),
  nPointIndex: u8(4, 2),
  nDirection: u8(6),
  nFishID: i32(7),
  nRunTime: i32(11),
  nGiftNum: i32(15),
  nFlag: u8(19),
}) {}

/** Only shows the reward. Without `show_dead` the fish swims on. */
export class CMD_S_CatchFish extends record(14, {
  chair_id: u8(0),
  fish_id: i32(1),
  add_score: i32(5),
  show_dead: u8(9),
  boss_mul: i32(10),
}) {}

export { CMD_S_Sub_Score } from '../../base/messages/frame/gameRecords.ts';

/** `nFlag` is 1 for the copy that follows an aimed shot. */
export class CMD_S_UserFire extends record(10, { chair_id: u8(0), bulletLevel: i32(1), angle: f32(5), nFlag: u8(9) }) {}

/** An aimed shot. */
export class CMD_S_UserFire_2 extends record(14, {
  chair_id: u8(0),
  bulletLevel: i32(1),
  angle: f32(5),
  fishId: i32(9),
  nFlag: u8(13),
}) {}

export class CMD_S_HintBossComing extends record(5, { boss_mul: i32(0), nFlag: u8(4) }) {}

export class CMD_S_BossBloodInfo extends record(8, { fish_id: i32(0), blood_per: f32(4) }) {}

export class CMD_S_StageInfo extends record(9, { stage_id: i32(0), need_fish_num: i32(4), nFlag: u8(8) }) {}

export class CMD_S_CatchFishCnt extends record(6, { catch_fish_cnt: i32(0), show_warning: u8(4), nFlag: u8(5) }) {}

export class CMD_S_AimAction extends record(6, { chair_id: u8(0), aimActionType: i32(1), nFlag: u8(5) }) {}

// From the client

export const SUB_C_CATCH_FISH = 131;
export const SUB_C_USER_FIRE = 132;
export const SUB_C_BOSS_TRACE_FINISH = 133;
export const SUB_C_BULLET_OPERATE = 134;
export const SUB_C_USER_FIRE_2 = 135;
export const SUB_C_AIM_ACTION = 136;

/** A hit. The server decides whether it catches. */
export class CMD_C_CatchFish extends record(12, { nFishID: i32(0), fishType: i32(4), bulletLevel: i32(8) }) {}

export class CMD_C_UserFire extends CMD_S_UserFire {}

export class CMD_C_BossTraceFinish extends record(5, { fishType: i32(0), nFlag: u8(4) }) {}

/** From the present level: 1 up, 0 down. */
export class CMD_C_BulletOperate extends record(6, { bulletLevel: i32(0), nOperateFlag: u8(4), nFlag: u8(5) }) {}

export class CMD_C_UserFire_2 extends record(15, {
  chair_id: u8(0),
  bulletLevel: i32(1),
  angle: f32(5),
  bOpenAim: bool(9),
  fishId: i32(10),
  nFlag: u8(14),
}) {}

export class CMD_C_AimAcion extends CMD_S_AimAction {}
