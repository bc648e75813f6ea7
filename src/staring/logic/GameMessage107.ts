/** What the staring table and its room server say to each other. All records are packed. */
import { i32, record, u8 } from '../../base/codec/index.ts';

export const KIND_ID = 107;
export const GAME_PLAYER = 6;

export enum GameStep {
  GS_CALL_BANK = 101,
  GS_TAKE_FIRST = 102,
  GS_PLAYE_CARD = 103,
  GS_END_GAME = 104,
}

/** The bits of a turn's rights. */
export enum PlayerPower {
  PP_NotPlay = 1,
  PP_Play = 4,
}

export const CHECK_BIT = (value: number, bit: number) => (value & bit) === bit;

// Server to client; CMD_TRUST also goes the other way.
export const CMD_GAME_STEP = 9;
export const CMD_RESETGAME = 10;
export const CMD_BANK_MSG = 11;
export const CMD_PLAY_BANK_ANI = 12;
export const CMD_HAND_CARDS = 13;
export const CMD_HAND_BACKS = 14;
export const CMD_TAKE_FIRST = 15;
export const CMD_POWER = 16;
export const CMD_CLEAR_NOT_SIGN = 17;
export const CMD_BASE_SCORE = 18;
export const CMD_OUT_CARDS = 19;
export const CMD_BOMB_TIMES = 20;
export const CMD_GAME_END = 21;
export const CMD_SINGLE_CARD = 22;
export const CMD_LESS_CARDS = 23;
export const CMD_TRUST = 24;
export const CMD_NOW_TURNS = 25;
export const CMD_RELIN_ENTER = 26;
export const CMD_RELIN_TURN_DATA = 27;
export const CMD_SPRING = 28;
export const CMD_CONFIG_MSG = 29;

// Client to server. From 103 on, the server passes them on to the whole table under the same number.
export const CMD_C_BANK_ANI_END = 101;
export const CMD_C_TAKEFIRST_END_WAIT = 102;
export const CMD_C_OUT_CARDS = 103;
export const CMD_C_NOT_PLAY = 104;
export const CMD_C_PLAY_EMOTION = 110;
export const CMD_C_PLAY_CHAT = 111;
/** Gifts travel in the frame's own message; this one changes nothing. */
export const CMD_C_SENDGIFT = 112;

export { CMD_S_StatusFree, CMD_S_StatusPlay } from '../../base/messages/frame/gameRecords.ts';

export class CMD_S_GameStep extends record(1, { stepId: u8(0) }) {}
export class CMD_S_ResetGame extends record(6, { bActive: u8(0, 6) }) {}
export class CMD_S_BankMsg extends record(1, { bankChair: u8(0) }) {}
export class CMD_S_PlayBankAni extends record(1, { chair: u8(0) }) {}
/** A card that may not be seen is 0, here and in a draw. */
export class CMD_S_HandCards extends record(8, { chair: u8(0), count: u8(1), handCards: u8(2, 6) }) {}
export class CMD_S_HandBacks extends record(2, { chair: u8(0), count: u8(1) }) {}
export class CMD_S_TakeFirst extends record(1, { chair: u8(0) }) {}
export class CMD_S_Power extends record(6, { chair: u8(0), powerid: u8(1), powerTime: i32(2) }) {}
export class CMD_S_ClearNotSign extends record(1, { flag: u8(0) }) {}
export class CMD_S_Spring extends record(12, { bSpringChair: u8(0, 6), bSpringBeiShu: u8(6, 6) }) {}
export class CMD_S_Turns extends record(4, { nowTurn: i32(0) }) {}
export class CMD_S_BombTimes extends record(4, { bombTimes: i32(0) }) {}
export class CMD_S_BaseScore extends record(4, { baseScore: i32(0) }) {}
export class CMD_S_OutCards extends record(42, { out_cards: u8(0, 6, 6), out_count: u8(36, 6) }) {}
export class CMD_S_Single_Card extends record(2, { chair: u8(0), card: u8(1) }) {}
export class CMD_S_Less_Cards extends record(1, { lessCards: u8(0) }) {}
export class CMD_S_Trust extends record(2, { chair: u8(0), btrust: u8(1) }) {}
export class CMD_S_RelinEnter extends record(1, { flag: u8(0) }) {}
export class CMD_S_RelinTurnData extends record(2, { preSeat: u8(0), nowSeat: u8(1) }) {}

export class CMD_GameEnd extends record(90, {
  endScore: i32(0, 6),
  endBeiShu: i32(24, 6),
  less_cards: u8(48, 6, 6),
  less_count: u8(84, 6),
}) {}

/** The multiples of the bombs of three to six and of the two springs; above 0, a joker may stand for a 2. */
export class CMD_S_ConfigMsg extends record(28, {
  m_nSanZhaTimes: i32(0),
  m_nSiZhaTimes: i32(4),
  m_nWuZhaTimes: i32(8),
  m_nLiuZhaTimes: i32(12),
  m_nChunTianTimes: i32(16),
  m_nFanChunTianTimes: i32(20),
  m_nErCanStead: i32(24),
}) {}

export class CMD_C_CallBank_Wait extends record(1, { nChair: u8(0) }) {}
export class CMD_C_TakeFirst_Wait extends record(1, { nChair: u8(0) }) {}
export class CMD_C_NotPlay extends record(1, { nChair: u8(0) }) {}

export class CMD_C_PlayOutCard extends record(10, {
  chair: u8(0),
  maxCard: u8(1),
  cardType: u8(2),
  out_cards: u8(3, 6),
  out_count: u8(9),
}) {}

const chairAndIndex = { _int_chair_id: i32(0), _int_index: i32(4) };
export class struct_play_emotion extends record(8, chairAndIndex) {}
export class struct_play_chat extends record(8, chairAndIndex) {}
export class CMD_SendGift extends record(32, { from: i32(0), to: i32(4), gift: i32(8), touserid: i32(12) }) {}
