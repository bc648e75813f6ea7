/** What the three-player table and its room server say to each other. All records are packed. */
import { i32, nested, record, u8, u16, u32 } from '../../base/codec/index.ts';

export * from '../../landlord/logic/messages.ts';

export const KIND_ID = 106;
export const GAME_PLAYER = 3;

// Server to client. The numbers 103 to 107 also name the step of the hand that is in progress.
export const SUB_S_KANPAI_MENZHUA = 103;
export const SUB_S_ZHUALAND = 104;
export const SUB_S_DAO = 105;
export const SUB_S_LA = 106;
export const SUB_S_ZHUADAOSTATUS = 125;
export const SUB_S_MING_CARDS = 127;
export const SUB_S_JIPAIQI_DATA = 128;
export const SUB_S_RECD_CARDS = 129;

// Client to server.
export const SUB_C_KANPAI_MENZHUA = 1;
export const SUB_C_ZHUALAND = 2;
export const SUB_C_LA = 3;
export const SUB_C_DAO = 4;

/** The values of `bAction`. */
export const ACTION_LOOK = 1;
export const ACTION_GRAB_BLIND = 2;

/** The scene of a free table. */
export class CMD_S_StatusFree extends record(4, { lBaseScore: i32(0) }) {}

/** The scene while the landlord is being settled. A hand that is still face down is all zeros. */
export class CMD_S_StatusScore extends record(46, {
  wCurrentUser: u16(0),
  wGameStatus: u16(2),
  wLandUser: u16(4),
  bCardData: u8(6, 20),
  bCardCount: u8(26),
  dwGameMultiple: u32(27, 3),
  bIsMenZhua: u8(39),
  bExceedMaxTimes: u8(40),
  hasKanPaiMenZhua: u8(41),
  noPlayerCatchLand: u8(42),
  hasDao: u8(43),
  bIsAutoZhuaLand: u8(44),
  bIsAutoDao: u8(45),
}) {}

/** The scene while tricks are played. `bTurnCardCount` is 0 when a new trick is led. */
export class CMD_S_StatusPlay extends record(71, {
  wLandUser: u16(0),
  wBombTime: u16(2),
  dwGameMultiple: u32(4, 3),
  wLastOutUser: u16(16),
  wCurrentUser: u16(18),
  bBackCard: u8(20, 3),
  bCardData: u8(23, 20),
  bCardCount: u8(43, 3),
  bTurnCardCount: u8(46),
  bTurnCardData: u8(47, 20),
  bIsMenZhua: u8(67),
  bIsPassCard: u8(68, 3),
}) {}

/** The deal, and who bids first. */
export class CMD_S_SendCard extends record(22, {
  bReStart: u8(0),
  wCurrentUser: u16(1),
  bCardData: u8(3, 18),
  bCardCount: u8(21),
}) {}

/** A player looked at the hand, or grabbed blind. */
export class CMD_S_KanPai_MenZhua extends record(29, {
  bAction: u8(0),
  bActionUser: u8(1),
  bCurrentUser: u8(2),
  bHandCardData: u8(3, 20),
  bHandCardCount: u8(23),
  bExceedMaxTimes: u8(24),
  bIsAutoZhuaLand: u8(25),
  bIsAutoDao: u8(26),
  bIsMustZhuaLand: u8(27),
  bIsMustDao: u8(28),
}) {}

/** A player who has looked grabbed, or declined. */
export class CMD_S_ZhuaLand extends record(27, {
  bZhuaLand: u8(0),
  bActionUser: u8(1),
  bCurrentUser: u8(2),
  bHandCardData: u8(3, 20),
  bHandCardCount: u8(23),
  noPlayerCatchLand: u8(24),
  bIsAutoDao: u8(25),
  bIsMustDao: u8(26),
}) {}

/** A farmer doubled, or declined. */
export class CMD_S_Dao extends record(7, {
  bDao: u8(0),
  bActionUser: u8(1),
  bIsNextActionLa: u8(2),
  bCurrentUser: u8(3),
  bBankUser: u8(4),
  bIsAutoDao: u8(5),
  bIsMustDao: u8(6),
}) {}

/** The landlord redoubled, or declined. */
export class CMD_S_La extends record(5, {
  bLa: u8(0),
  bActionUser: u8(1),
  bCurrentUser: u8(2),
  bIsAutoDao: u8(3),
  bIsMustDao: u8(4),
}) {}

/** Whether the player must grab or double when asked. */
export class CMD_S_ZhuaDaoStatus extends record(6, { bIsMustZhuaLand: u8(0), bIsMustDao: u8(1), wRersver: i32(2) }) {}

/** Bidding is over: the bottom cards, and who leads. */
export class CMD_S_GameStart extends record(8, {
  wLandUser: u16(0),
  wCurrentUser: u16(2),
  bBackCard: u8(4, 3),
  bIsMenZhua: u8(7),
}) {}

/** The end of a hand. `bCardData` holds the cards left, one chair's after the other's. */
export class CMD_S_GameEnd extends record(77, {
  lGameTax: i32(0),
  lGameScore: i32(4, 3),
  bCardCount: u8(16, 3),
  bCardData: u8(19, 54),
  wSpring: u16(73),
  wBomb: u16(75),
}) {}

/** The end of a friend room's series. */
export class CMD_S_GameEnd2 extends record(16, { nWinLoseScore: i32(0, 3), nTime: i32(12) }) {}

/** What one chair's multiple is made of. */
export class DetailGameMul extends record(20, {
  zhuaOrMenZhua: i32(0),
  dao: i32(4),
  la: i32(8),
  bomb: i32(12),
  spring: i32(16),
}) {}

export class CMD_S_DetailGameMul extends record(60, { detailGameMul: nested(0, DetailGameMul, 3) }) {}

/** One chair's multiple. */
export class CMD_S_GameMulInfo extends record(6, { dwMultiple: u32(0), MulChair: u8(4), bShow: u8(5) }) {}

export class CMD_S_HandCardCount extends record(63, { bHandCardCount: u8(0, 3), bHandCard: u8(3, 3, 20) }) {}

export class CMD_S_BasePoint extends record(4, { lBasePoint: i32(0) }) {}

/** The chairs that the server plays for, and the step in progress. */
export class CMD_S_TuoGuan extends record(5, { bTuoGuan: u8(0, 3), currentUser: u8(3), gameStatus: u8(4) }) {}

/** A hand shown open. */
export class CMD_S_MingPai extends record(28, {
  nChair: i32(0),
  bMah: u8(4, 20),
  nCount: u8(24),
  nBackCard: u8(25, 3),
}) {}

/** No message carries it. */
export class struct_play_emotion extends record(8, { _int_chair_id: i32(0), _int_index: i32(4) }) {}

export class CMD_C_KanPai_MenZhua extends record(1, { bAction: u8(0) }) {}
export class CMD_C_ZhuaLand extends record(1, { bZhuaLand: u8(0) }) {}
export class CMD_C_La extends record(1, { bLa: u8(0) }) {}
export class CMD_C_Dao extends record(1, { bDao: u8(0) }) {}
