/** The numbers and records that both landlord games have. Each game's own set exports these too. */
import { i32, record, text, u8, u16 } from '../../base/codec/index.ts';

/** The player's own view seat. */
export const SELFVIEWSEAT = 1;

export const GS_WK_FREE = 0;
/** Dealt; the landlord is being settled. */
export const GS_WK_CONFIRMLAND = 100;
export const GS_WK_PLAYING = 101;

// Server to client
export const SUB_S_SEND_CARD = 102;
export const SUB_S_GAME_START = 107;
export const SUB_S_OUT_CARD = 108;
export const SUB_S_PASS_CARD = 109;
export const SUB_S_GAME_END = 110;
export const SUB_S_QUIT = 111;
export const SUB_S_GAMEMULINFO = 112;
export const SUB_S_GAMERULEMESSAGE = 113;
export const SUB_S_HANDCARDCOUNT = 114;
export const SUB_S_CLOCK = 115;
export const SUB_S_EMOTION = 116;
export const SUB_S_ROBOTSTATUS = 117;
export const SUB_S_TUOGUAN = 118;
export const SUB_S_SOUNDCHAT = 119;
export const SUB_S_DETAILGAMEMUL = 120;
export const SUB_S_BASEPOINT = 121;
export const SUB_S_LOOKONDATA = 122;
export const SUB_S_GAMEEND2 = 123;
export const SUB_S_GAMEDISMISS = 124;
export const SUB_S_REFRESHHANDDATA = 126;

// Client to server
export const SUB_C_OUT_CART = 5;
export const SUB_C_PASS_CARD = 6;
export const SUB_C_QUIT = 7;
export const SUB_C_EMOTION = 8;
export const SUB_C_TUOGUAN = 9;
export const SUB_C_SOUNDCHAT = 10;
export const SUB_C_SENDGIFT = 11;

/** A play. `wCurrentUser` is 65535 after the last one. */
export class CMD_S_OutCard extends record(25, {
  bCardCount: u8(0),
  wCurrentUser: u16(1),
  wOutCardUser: u16(3),
  bCardData: u8(5, 20),
}) {}

/** A pass. With `bNewTurn` the next player leads a new trick. */
export class CMD_S_PassCard extends record(5, { bNewTurn: u8(0), wPassUser: u16(1), wCurrentUser: u16(3) }) {}

/** The table's rule text. */
export class CMD_S_Message extends record(200, { szMessage: text(0, 200) }) {}

export class CMD_S_Clock extends record(2, { nSec: u8(0), nChair: u8(1) }) {}
export class CMD_S_Emotion extends record(2, { Chair: u8(0), bEmotionID: u8(1) }) {}
export class CMD_S_SoundChat extends record(2, { Chair: u8(0), bSoundChatID: u8(1) }) {}
export class CMD_S_RobotStatus extends record(1, { bStatus: u8(0) }) {}

/** For a watcher: the watched hand, as backs unless `bAllow`. */
export class CMD_S_LookOnData extends record(22, { bCardData: u8(0, 20), bCardCount: u8(20), bAllow: u8(21) }) {}

/** The player's own hand as the server holds it. */
export class CMD_S_RefreshHandData extends record(22, {
  bCardData: u8(0, 20),
  bCardCount: u8(20),
  bShowCard: u8(21),
}) {}

/** The card counter: the cards still out, by face. Chair 99 says that the player has no counter. */
export class struct_jipaiqi_data extends record(16, { _chair_id: u8(0), _byte_less_cards: u8(1, 15) }) {}

/** The card counter: one chair's plays, a row each. */
export class struct_spec_recdcards extends record(402, {
  _chair_id: u8(0),
  _card_num: u8(1),
  _recd_cards: u8(2, 20, 20),
}) {}

// No message carries the next two.
export class struct_play_chat extends record(8, { _int_chair_id: i32(0), _int_index: i32(4) }) {}
export class CMD_SendGift extends record(16, { from: i32(0), to: i32(4), gift: i32(8), touserid: i32(12) }) {}

export class CMD_C_OutCard extends record(21, { bCardCount: u8(0), bCardData: u8(1, 20) }) {}
export class CMD_C_Emotion extends record(1, { bEmotionID: u8(0) }) {}
export class CMD_C_SoundChat extends record(1, { bSoundChatID: u8(0) }) {}
export class CMD_C_TuoGuan extends record(1, { bTuoGuan: u8(0) }) {}
export class CMD_QUIT_GAME extends record(2, { length: u8(0), cc: u8(1) }) {}

// What the shared code reads of the records whose layout is each game's own. Arrays go by chair.

export interface PlayOpening {
  wCurrentUser: number;
  bBackCard: number[];
}

export interface Trusteeship {
  bTuoGuan: number[];
  currentUser: number;
  gameStatus: number;
}

export interface HandEnd {
  lGameScore: number[];
  bCardCount: number[];
  bCardData: number[];
  wSpring: number;
}

export interface SeriesEnd {
  nWinLoseScore: number[];
  nTime: number;
}

export interface PlayScene extends PlayOpening {
  wLandUser: number;
  wLastOutUser: number;
  bCardData: number[];
  bCardCount: number[];
  bTurnCardCount: number;
  bTurnCardData: number[];
  bIsPassCard: number[];
}
