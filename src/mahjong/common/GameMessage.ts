/** What the mahjong table and its room server say to each other. All records are packed; lists of four go by chair. */
import { bool, type Init, i32, i64, nested, record, text, u8, u16, u32 } from '../../base/codec/index.ts';
import { WireMask } from './fanMask.ts';
import { ComboMah, INVALID_BYTECHAIR, JiaoInfo2 } from './GameData.ts';

export {
  GAME_PLAYER,
  PLAY_FOUR_PEOPLE,
  PLAY_GENNERAL_RULE,
  PLAY_MI_YI_RULE,
  PLAY_THREE_PEOPLE,
  PLAY_TWO_PEOPLE,
} from './GameData.ts';

export const KIND_ID = 298;

// The clocks, and their lengths in seconds.
export const IDC_PLAYING_MAH = 0;
export const IDC_ACTION = 1;
export const IDC_GANG_BU = 2;
export const IDC_BUY = 3;
export const IDC_DING = 4;
export const IDC_START = 5;
export const IDC_DINGQUE = 6;
export const IDC_BAOJIAO = 7;
export const CLOCK_PLAYING = 10;
export const CLOCK_ACTION = 8;
export const CLOCK_GANGBU = 15;
export const CLOCK_BUY = 10;
export const CLOCK_DING = 10;
export const CLOCK_START = 15;
export const CLOCK_DINGQUE = 8;
export const CLOCK_BAOJIAO = 10;

/** What is paid for: an open kong, a concealed one, a win on a discard, a self-draw. `END` is added when it ends the hand. */
export const EndTYPE = { GUAFENG: 1, XIAYU: 2, FANGPAO: 3, ZIMO: 4, END: 10 } as const;
export const { GUAFENG, XIAYU, FANGPAO, ZIMO, END } = EndTYPE;

// Server to client.
export const SUB_S_GAMESTART = 1;
export const SUB_S_GAMEEND = 2;
export const SUB_S_MESSAGE = 3;
export const SUB_S_CLOCK = 6;
export const SUB_S_GAMEEND2 = 8;
export const SUB_S_GAMEEND3 = 9;
export const ASS_DICE = 41;
export const ASS_WALL_MAH = 42;
export const ASS_HAND_MAH = 43;
export const ASS_PLAYED_MAH = 44;
export const ASS_COMBO_MAH = 45;
export const ASS_BANKER = 47;
export const ASS_MING_MAH = 48;
export const ASS_ACTION_TYPE = 49;
export const ASS_ACTION_POWER = 50;
export const ASS_BASE_POINT = 56;
export const ASS_TING_STATE = 57;
export const ASS_TUOGUAN_STATE = 58;
export const ASS_HAND_MAH2 = 60;
export const ASS_WIN_LOSE = 63;
export const ASS_HU_STATE = 64;
export const ASS_HU_MAH = 65;
export const ASS_PLAYING_MAH_ACTION = 66;
export const ASS_JIAO_MAH = 67;
export const ASS_RESP_HULOG = 70;
export const ASS_MISSION_INFO = 71;
export const ASS_GET_GIFT = 72;
export const ASS_RESP_HULOG2 = 74;
export const ASS_USER_STATUS = 76;
export const ASS_MING_MAH2 = 77;
export const ASS_JIAO_INFO2 = 78;
export const ASS_PLAY_STYLE = 79;
export const ASS_PLAYTING_USER = 80;
export const ASS_GANG_MAH = 81;
export const SUB_S_GAMERULEMESSAGE = 82;
export const SUB_C_SENDGIFT = 105;

// Client to server.
export const ASS_ACTION = 52;
export const ASS_TUOGUAN = 59;
export const ASS_REQ_HULOG = 69;
export const ASS_BAO_JIAO = 75;

// Both ways.
export const ASS_PLAYING_MAH = 51;
export const SUB_C_PLAY_EMOTION = 103;
export const SUB_C_PLAY_CHAT = 104;

// Taken, but never sent.
export const SUB_S_REQKANPAI = 4;
export const SUB_S_RESPKANPAI = 5;
export const ASS_CLOCK = 46;
export const ASS_MESSAGE = 53;
export const ASS_OPEN_MAH = 54;
export const ASS_BACK_MAH = 55;
export const ASS_DING_QUE = 61;
export const ASS_QUE_MAH = 62;
export const ASS_JIAO_INFO = 68;
export const ASS_GAME_END = 100;
export const SUB_C_REQKANPAI = 101;
export const SUB_C_RESPKANPAI = 102;

/** The values of `bAction` in `CMD_C_BAOJIAO`. */
export const BAOJIAO_CANCEL = 0;
export const BAOJIAO_REPORT = 1;
export const BAOJIAO_SING = 2;
export const BAOJIAO_DANCE = 3;

/** The scene is the table's rule text; all else follows in messages of its own. */
export { CMD_S_StatusFree, CMD_S_StatusPlay } from '../../base/messages/frame/gameRecords.ts';

export class CMD_S_GameDice extends record(2, { nDice1: u8(0), nDice2: u8(1) }) {}

export class CMD_S_Banker extends record(2, { nBanker: u8(0), nBankerCount: u8(1) }) {}

export class CMD_S_BasePoint extends record(4, { wBasePoint: i32(0) }) {}

export class CMD_S_WallMah extends record(3, { nStart: u8(0), nEnd: u8(1), nWall: u8(2) }) {}

export class CMD_S_PlayStyle extends record(4, { nPlayStyle: i32(0) }) {}

export class CMD_S_PlayingUser extends record(4, { bPlaying: u8(0, 4) }) {}

/** The player's own hand. */
export class CMD_S_HandMah extends record(15, { nCount: u8(0), bMah: u8(1, 14) }) {}

/** The size of another chair's hand. */
export class CMD_S_HandMah2 extends record(2, { nCount: u8(0), nChair: u8(1) }) {}

/** A discard row. */
export class CMD_S_PlayedMah extends record(32, { bMah: u8(0, 30), nCount: u8(30), nChair: u8(31) }) {}

export class CMD_S_ComboMah extends record(42, { bMah: nested(0, ComboMah, 4), nCount: u8(40), nChair: u8(41) }) {}

/** All hands, laid open. */
export class CMD_S_MingMah extends record(60, { bMah: u8(0, 4, 14), nCount: u8(56, 4) }) {}

/** One hand, laid open in a replay. */
export class CMD_S_MingMah2 extends record(16, { bMah: u8(0, 14), nCount: u8(14), nChair: u8(15) }) {}

/** A winner's hand, the winning tile last. */
export class CMD_S_HuMah extends CMD_S_MingMah2 {}

/** What a dancer lays open, and what they wait on. */
export class CMD_S_JiaoMah extends record(26, {
  bMah: u8(0, 14),
  nCount: u8(14),
  bTingMah: u8(15, 9),
  nTingCount: u8(24),
  nChair: u8(25),
}) {}

/** The tile that the next kong draws. */
export class CMD_S_Gang_Mah extends record(1, { nGangMah: u8(0) }) {}

export class CMD_S_Clock extends record(3, { nID: u8(0), nSec: u8(1), nChair: u8(2) }) {}

/** What the player may do now, with the tiles that may be konged and the discards that leave the hand ready. */
export class CMD_S_ActionPower extends record(25, {
  bCanPlay: u8(0),
  dwActionType: u32(1),
  bKong: u8(5, 4),
  nKong: u8(9),
  bTing: u8(10, 14),
  nTing: u8(24),
}) {}

export class CMD_S_ActionType extends record(5, { nChair: u8(0), dwActionType: u32(1) }) {}

export class CMD_S_PlayingMah extends record(2, { nChair: u8(0), bMah: u8(1) }) {}

/** Where the last discard went. `nPos` counts melds, or places of the discard row, from 1. */
export class CMD_S_PlayingMahAction extends record(6, { nChair: u8(0), dwAction: u32(1), nPos: u8(5) }) {}

export class CMD_S_TingState extends record(4, { bState: u8(0, 4) }) {}

export class CMD_S_TuoGuan extends record(4, { bTuoGuan: u8(0, 4) }) {}

export class CMD_S_HuState extends record(4, { bHu: u8(0, 4) }) {}

export class CMD_S_UserStatus extends record(16, { dwUserStatus: u32(0, 4) }) {}

/** The hints: each discard that leaves the hand ready, with what it then waits on. */
export class CMD_S_JiaoInfo2 extends record(407, {
  nJiao: u8(0),
  bMah: u8(1, 14),
  nTingCount: u8(15, 14),
  sJiaoInfo2: nested(29, JiaoInfo2, 14),
}) {
  reset() {
    Object.assign(this, new CMD_S_JiaoInfo2());
  }
}

/** A payment in mid-hand. */
export class CMD_S_WinLose extends record(36, { llWinLose: i64(0, 4), type: i32(32) }) {}

const NOBODY = { nBanker: INVALID_BYTECHAIR, nWinner: INVALID_BYTECHAIR, nLoser: INVALID_BYTECHAIR };

class GameEndFields extends record(75, {
  nWinLoseGold: i64(0, 4),
  nBanker: u8(32),
  nWinner: u8(33),
  nLoser: u8(34),
  dwFanType: nested(35, WireMask),
  nFanNum: i32(43, 4),
  nGuaFengGold: i32(59),
  nXiaYuGold: i32(63),
  llWinLose: i64(67),
}) {}

export class CMD_S_GameEnd extends GameEndFields {
  constructor(init?: Init<GameEndFields>) {
    super({ ...NOBODY, ...init });
  }

  reset() {
    Object.assign(this, NOBODY);
  }
}

/** The hand's settlement. Its squares go by [receiver][payer]. */
export class CMD_S_GameEnd2 extends record(272, {
  nWinLoseGold: i64(0, 4),
  nGuaFeng: u8(32, 4, 4),
  nXiaYu: u8(48, 4, 4),
  nHuaZhu: u8(64, 4, 4),
  nDaJiao: u8(80, 4, 4),
  nHuLog: u8(96, 4, 4),
  llWinLose: i64(112, 4, 4),
  dwHuType: nested(240, WireMask, 4),
}) {}

/** A series' totals. */
export class CMD_S_GameEnd3 extends record(20, { nWinLose: i32(0, 4), nTime: i32(16) }) {}

const HU_LOG = {
  nWinLose: i64(0),
  nHuType: nested(8, WireMask, 4),
  nGangFan: i32(40),
  nHuFan: i32(44, 4),
  nAllFan: i32(60),
  bTing: u8(64, 4, 4),
};

/** The asker's own account of the hand. */
export class CMD_S_RespHuLog extends record(80, HU_LOG) {}

export class CMD_S_RespHuLog2 extends record(100, { ...HU_LOG, bHuOrder: u8(80, 4), nFanNum: i32(84, 4) }) {}

export class CMD_S_MissionInfo extends record(13, {
  dwFanType: nested(0, WireMask),
  nFanTypeGift: u8(8),
  nFanCount: u8(9),
  nFanCountGift: u8(10),
  nMahType: u8(11),
  nMahTypeGift: u8(12),
}) {}

export class CMD_S_Message extends record(200, { szMessage: text(0, 200) }) {}

export class CMD_S_GameRuleMessage extends CMD_S_Message {}

export class struct_play_emotion extends record(8, { _int_chair_id: i32(0), _int_index: i32(4) }) {}

export class struct_play_chat extends struct_play_emotion {}

export class CMD_SendGift extends record(32, { from: i32(0), to: i32(4), gift: i32(8), touserid: i32(12) }) {}

export class CMD_S_GetGift extends record(8, { chair: i32(0), gift: i32(4) }) {}

export class CMD_C_PlayingMah extends record(1, { bMah: u8(0) }) {}

export class CMD_C_Action extends record(5, { dwAction: u32(0), bMah: u8(4) }) {}

export class CMD_C_TuoGuan extends record(1, { bTuoGuan: u8(0) }) {}

export class CMD_C_ReqHuLog extends record(1, { bType: u8(0) }) {}

export class CMD_C_BAOJIAO extends record(1, { bAction: u8(0) }) {}

// The records of the numbers that are never sent.

export class CMD_S_OpenMah extends record(2, { nPos: u8(0), bMah: u8(1) }) {}

export class CMD_S_BackMah extends record(2, { bMah: u8(0, 2) }) {}

export class CMD_S_QueMah extends record(4, { bQueMah: u8(0, 4) }) {}

export class CMD_C_DingQue extends record(1, { bMahType: u8(0) }) {}

export class CMD_S_JiaoInfo extends record(57, {
  nJiao: u8(0),
  bMah: u8(1, 14),
  nCount: u8(15, 14),
  nMaxFan: u8(29, 14),
  nAvgFan: u8(43, 14),
}) {
  reset() {
    Object.assign(this, new CMD_S_JiaoInfo());
  }
}

export class CMD_S_ReqKanPai extends record(204, { dwUserID: u32(0), szReqMessage: text(4, 200) }) {}

export class CMD_S_RespKanPai extends record(5, { dwUserID: u32(0), bAllow: bool(4) }) {}

export class CMD_C_ReqKanPai extends record(1, { nChair: u8(0) }) {}

export class CMD_C_RespKanPai extends CMD_S_RespKanPai {}

export class CMD_C_Version extends record(2, { wVersion: u16(0) }) {}
