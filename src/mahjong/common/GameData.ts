/** The game's constants, its small records, and what any table knows of a hand. */
import { i32, record, u8 } from '../../base/codec/index.ts';
import { INVALID_MAH, LIE_MAH_BACK } from '../MJDef.ts';

export { HuType } from './fanMask.ts';

export const GAME_PLAYER = 4;
export const INVALID_BYTECHAIR = 255;
export const MAH_COUNT = 108;
/** The longest side of the wall. */
export const MAH_WALL_COUNT = 28;
export const MAH_HAND_COUNT = 14;
export const MAH_COMBO_COUNT = 4;
export const MAH_LEFT_COUNT = 0;
/** The places of a discard row. */
export const MAH_PLAY_COUNT = 30;
export const MAH_TING_COUNT = 27;
export const MAH_FENG_COUNT = 7;
export const MAH_FAN_COUNT = 5;
/** The most tiles that a hand can wait on. */
export const MAX_JIAO_CNT = 9;

export const PLAY_FOUR_PEOPLE = 1;
export const PLAY_THREE_PEOPLE = 2;
export const PLAY_TWO_PEOPLE = 3;
export const PLAY_GENNERAL_RULE = 10;
export const PLAY_MI_YI_RULE = 11;

/** Where a chair is drawn; the player's own is South. */
export const ViewDirection = {
  enDirectionNorth: 0,
  enDirectionEast: 1,
  enDirectionSouth: 2,
  enDirectionWest: 3,
  enDirectionCount: 4,
  enDirectionError: -1,
} as const;
export const {
  enDirectionNorth,
  enDirectionEast,
  enDirectionSouth,
  enDirectionWest,
  enDirectionCount,
  enDirectionError,
} = ViewDirection;
export const IS_VALID_DIRECTION = (direction: number) => direction >= 0 && direction < enDirectionCount;

/** Three kinds of chow, the pung, and the kongs: of a discard (M), concealed (A), added to a pung (B). */
export const ComboMahFlag = {
  CMF_NONE: 0,
  CMF_QCHOW: 1,
  CMF_ZCHOW: 2,
  CMF_HCHOW: 3,
  CMF_PUNG: 4,
  CMF_MKONG: 5,
  CMF_AKONG: 6,
  CMF_BKONG: 7,
} as const;
export const { CMF_NONE, CMF_QCHOW, CMF_ZCHOW, CMF_HCHOW, CMF_PUNG, CMF_MKONG, CMF_AKONG, CMF_BKONG } = ComboMahFlag;
export const IS_VALID_COMBOFLAG = (flag: number) => flag >= CMF_QCHOW && flag <= CMF_BKONG;

export const PlayerAction = {
  AT_NONE: 0,
  AT_QCHOW: 1,
  AT_ZCHOW: 2,
  AT_HCHOW: 4,
  AT_PENG: 8,
  AT_MKONG: 16,
  AT_AKONG: 32,
  AT_BKONG: 64,
  /** Declare ready by dancing. */
  AT_MTING: 128,
  AT_HU: 256,
  /** Declare ready by singing. */
  AT_TING: 512,
  /** Choose the void suit. */
  AT_DINGQUE: 1024,
  /** Declare a hand that was dealt ready. */
  AT_BAOJIAO: 2048,
} as const;
export const {
  AT_NONE,
  AT_QCHOW,
  AT_ZCHOW,
  AT_HCHOW,
  AT_PENG,
  AT_MKONG,
  AT_AKONG,
  AT_BKONG,
  AT_MTING,
  AT_HU,
  AT_TING,
  AT_DINGQUE,
  AT_BAOJIAO,
} = PlayerAction;

export const ULS_NONE = 0;
/** Has declared the hand as it was dealt. */
export const ULS_TIANTING = 1;
/** Has passed a win. */
export const ULS_MODA = 2;

/** The values of `m_bTing`. */
export const UNDECLARED = 0;
export const SUNG = 1;
export const DANCED = 2;
/** In `m_bHu`; a win on a discard is the discarder's chair plus 1. */
export const SELF_DRAWN = 255;

/** A meld on the table. */
export class ComboMah extends record(10, { enFlag: i32(0), nCount: u8(4), bMahs: u8(5, 4), nFrom: u8(9) }) {
  reset() {
    Object.assign(this, new ComboMah());
  }
}

/** The tiles that would win after one discard, each with its fan count and the copies left. */
export class JiaoInfo2 extends record(27, { fan: u8(0, 9), leftcnt: u8(9, 9), tingmah: u8(18, 9) }) {
  reset() {
    Object.assign(this, new JiaoInfo2());
  }
}

export class JiaoInfo {
  tingcnt = 0;
  jiaocnt = 0;
  fan = new Array<number>(MAX_JIAO_CNT);
  leftcnt = new Array<number>(MAX_JIAO_CNT);
  tingmah = new Array<number>(MAX_JIAO_CNT);
  jiaomah = new Array<number>(MAX_JIAO_CNT);

  reset() {
    Object.assign(this, new JiaoInfo());
  }
}

/** The missions of a hand. One whose reward is 0 is not set. */
export class MissionInfo {
  /** A mask in its text form. */
  dwFanType: string | 0 = 0;
  nFanTypeGift = 0;
  nFanCount = 0;
  nFanCountGift = 0;
  nMahType = 0;
  nMahTypeGift = 0;

  reset() {
    Object.assign(this, new MissionInfo());
  }
}

export class goldlv_data {
  _int_max: number;
  _int_base: number;
  _str_name: string;

  constructor(max: number, base: number, name: string) {
    this._int_max = max;
    this._int_base = base;
    this._str_name = name;
  }
}

const filled = <T>(length: number, value: T) => new Array<T>(length).fill(value);
export const perChair = <T>(make: (chair: number) => T) =>
  Array.from({ length: GAME_PLAYER }, (_, chair) => make(chair));

/** What starts afresh with every hand. Lists of four go by chair. */
class HandData {
  /** The discard that may be claimed. */
  m_bPlayingMah = INVALID_MAH;
  /** The wall's head and tail. */
  m_nStart = 0;
  m_nEnd = MAH_COUNT - 2;
  m_nDice = 0;
  /** The wildcard, which this game does without. */
  m_nCaiShen = 255;
  m_bCaiShen = INVALID_MAH;
  m_nWallCount = MAH_COUNT;
  m_bWallMah = filled(MAH_COUNT, LIE_MAH_BACK);
  m_bHandMah = perChair(() => filled(MAH_HAND_COUNT, INVALID_MAH));
  m_nHandCount = perChair(() => 0);
  m_comboMah = perChair(() => Array.from({ length: MAH_COMBO_COUNT }, () => new ComboMah()));
  m_nComboCount = perChair(() => 0);
  m_bPlayedMah = perChair(() => filled(MAH_PLAY_COUNT, 0));
  m_nPlayedCount = perChair(() => 0);
  m_bTing = perChair(() => UNDECLARED);
  m_bTuoGuan = perChair(() => false);
  /** The void suit. */
  m_bQueMahType = perChair(() => INVALID_MAH);
  m_bHu = perChair(() => 0);
  /** What a dancer has laid open. */
  m_bJiaoMah = perChair(() => filled(MAH_HAND_COUNT, INVALID_MAH));
  m_nJiaoCount = perChair(() => 0);
  /** What a dancer waits on. */
  m_bTingMah = perChair(() => filled(MAX_JIAO_CNT, INVALID_MAH));
  m_nTingCount = perChair(() => 0);
  m_dwUserStatus = perChair(() => ULS_NONE);
  m_tMissionInfo = new MissionInfo();
}

export class GameData extends HandData {
  m_nBanker = INVALID_BYTECHAIR;
  m_nBankerCount = 0;
  m_wBasePoint = 1;
  m_nWallCountDetail = [26, 28, 26, 28];

  Reset() {
    Object.assign(this, new HandData());
  }
}
