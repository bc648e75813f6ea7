/** What the two-player table and its room server say to each other. All records are packed. */
import { i32, nested, record, text, u8, u16, u32 } from '../../base/codec/index.ts';

export * from '../../landlord/logic/messages.ts';

export const KIND_ID = 110;
export const GAME_PLAYER = 2;

// Server to client. 103, 104 and 107 also name the step of the hand that is in progress.
export const SUB_S_JIAO_LAND = 103;
export const SUB_S_QIANG_LAND = 104;
export const SUB_S_FIRSTACTIONDATA = 105;
export const SUB_S_ALLOW_SANDAIER = 125;
export const SUB_S_MING_CARDS = 128;
export const SUB_S_JIPAIQI_DATA = 129;
export const SUB_S_RECD_CARDS = 130;
export const SUB_S_REPLY_FEI_CARDS = 131;
/** A hand begins; `SUB_S_GAME_START` comes after its bids. */
export const SUB_S_GAMESTART = 132;

// Client to server
export const SUB_C_JIAO_LAND = 1;
export const SUB_C_QIANG_LAND = 2;

/** The scene of a free table: its base score. */
export class CMD_S_StatusFree extends record(4, { lReserved: i32(0) }) {}

/** The scene while the landlord is being settled. A hand that may not be seen is all zeros. */
export class CMD_S_StatusScore extends record(46, {
  wCurrentUser: u16(0),
  wGameStatus: u16(2),
  bCardData: u8(4, 2, 20),
  bCardCount: u8(44, 2),
}) {}

/** The scene while tricks are played. `bTurnCardCount` is 0 when a new trick is led. */
export class CMD_S_StatusPlay extends record(54, {
  wLandUser: u16(0),
  wLastOutUser: u16(2),
  wCurrentUser: u16(4),
  bBackCard: u8(6, 3),
  bCardData: u8(9, 20),
  bCardCount: u8(29, 2),
  bTurnCardCount: u8(31),
  bTurnCardData: u8(32, 20),
  bIsPassCard: u8(52, 2),
}) {}

/** The deal, and who calls first. */
export class CMD_S_SendCard extends record(39, {
  bReStart: u8(0),
  wCurrentUser: u16(1),
  bCardData: u8(3, 2, 17),
  bCardCount: u8(37, 2),
}) {}

/** A player called, or declined. A call with nobody to follow makes them the landlord. */
export class CMD_S_JiaoLand extends record(24, {
  bJiaoLand: u8(0),
  bActionUser: u8(1),
  bCurrentUser: u8(2),
  bHandCardData: u8(3, 20),
  bHandCardCount: u8(23),
}) {}

/** A player robbed, or declined. With nobody to follow, the robber or else `bBankerUser` is the landlord. */
export class CMD_S_QiangLand extends record(26, {
  bQiangLand: u8(0),
  bQiangCount: u8(1),
  bActionUser: u8(2),
  bCurrentUser: u8(3),
  bBankerUser: u8(4),
  bHandCardData: u8(5, 20),
  bHandCardCount: u8(25),
}) {}

/** The card whose holder calls first. */
export class CMD_S_FirstActionData extends record(3, { bFirstActionUser: u8(0), bRandCard: u16(1) }) {}

/** Bidding is over: the bottom cards, and who leads. */
export class CMD_S_GameStart extends record(7, { wLandUser: u16(0), wCurrentUser: u16(2), bBackCard: u8(4, 3) }) {}

/** The end of a hand. `bCardData` holds the cards left, chair by chair, and then the nine that were out of play. */
export class CMD_S_GameEnd extends record(64, {
  lGameTax: i32(0),
  lGameScore: i32(4, 2),
  bCardCount: u8(12, 2),
  bCardData: u8(14, 46),
  wSpring: u16(60),
  wBomb: u16(62),
}) {}

/** The end of a friend room's series. */
export class CMD_S_GameEnd2 extends record(16, { nWinLoseScore: i32(0, 2), nTime: i32(8), nReason: i32(12) }) {}

/** What the multiple is made of. */
export class DetailGameMul extends record(16, { qiangBank: i32(0), backCard: i32(4), bomb: i32(8), spring: i32(12) }) {}

export class CMD_S_DetailGameMul extends record(16, { detailGameMul: nested(0, DetailGameMul) }) {}

/** The multiple, and the farmer's handicap in cards. */
export class CMD_S_GameMulInfo extends record(5, { dwMultiple: u32(0), bBenefitCardCount: u8(4) }) {}

export class CMD_S_HandCardCount extends record(42, { bHandCardCount: u8(0, 2), bHandCard: u8(2, 2, 20) }) {}

/** `szDesc` stands for a floating base score between hands. */
export class CMD_S_BasePoint extends record(26, {
  lBasePoint: i32(0),
  bBaseType: u8(4),
  bGameStatus: u8(5),
  szDesc: text(6, 20),
}) {}

/** The table takes no action on it. */
export class CMD_S_AllowSanDaiEr extends record(2, { bAllow: u8(0), bKindID: u8(1) }) {}

/** The chairs that the server plays for, and the step in progress. */
export class CMD_S_TuoGuan extends record(4, { bTuoGuan: u8(0, 2), currentUser: u8(2), gameStatus: u8(3) }) {}

/** The cards that were dealt to nobody. */
export class CMD_S_FeiCards extends record(10, { bCardCount: u8(0), bCardData: u8(1, 9) }) {}

/** A hand shown open. */
export class struct_ming_cards extends record(25, {
  _int_chair_id: i32(0),
  _byte_hand_cards: u8(4, 20),
  _byte_hand_count: u8(24),
}) {}

export class CMD_C_JiaoLand extends record(1, { bJiaoLand: u8(0) }) {}
export class CMD_C_QiangLand extends record(1, { bQiangLand: u8(0) }) {}
