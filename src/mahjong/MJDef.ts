/** The tiles by name, and what can be asked of one. */
import { GET_MAH_TYPE, GET_MAH_VALUE, MAKE_MAH } from '../base/vocabulary/tileByte.ts';

export * from '../base/vocabulary/tileByte.ts';

/** Dots, characters and bamboos; honours; flowers. */
export const enumMahType = { MT_TONG: 1, MT_WAN: 2, MT_SUO: 3, MT_ZI: 4, MT_HUA: 5, MT_COUNT: 6 } as const;
export const { MT_TONG, MT_WAN, MT_SUO, MT_ZI, MT_HUA, MT_COUNT } = enumMahType;

/** An empty slot. */
export const INVALID_MAH = 255;
export const LIE_MAH_BACK = 0;
export const STAND_MAH_BLANK = 0;
/** The length of a table that is indexed by the tile byte. */
export const MAH_INDEX_COUNT = 90;

export const MAH_TONG_YI = 0x11;
export const MAH_TONG_ER = 0x12;
export const MAH_TONG_SAN = 0x13;
export const MAH_TONG_SI = 0x14;
export const MAH_TONG_WU = 0x15;
export const MAH_TONG_LIU = 0x16;
export const MAH_TONG_QI = 0x17;
export const MAH_TONG_BA = 0x18;
export const MAH_TONG_JIU = 0x19;

export const MAH_WAN_YI = 0x21;
export const MAH_WAN_ER = 0x22;
export const MAH_WAN_SAN = 0x23;
export const MAH_WAN_SI = 0x24;
export const MAH_WAN_WU = 0x25;
export const MAH_WAN_LIU = 0x26;
export const MAH_WAN_QI = 0x27;
export const MAH_WAN_BA = 0x28;
export const MAH_WAN_JIU = 0x29;

export const MAH_SUO_YI = 0x31;
export const MAH_SUO_ER = 0x32;
export const MAH_SUO_SAN = 0x33;
export const MAH_SUO_SI = 0x34;
export const MAH_SUO_WU = 0x35;
export const MAH_SUO_LIU = 0x36;
export const MAH_SUO_QI = 0x37;
export const MAH_SUO_BA = 0x38;
export const MAH_SUO_JIU = 0x39;

export const MAH_DONG_FENG = 0x41;
export const MAH_NAN_FENG = 0x42;
export const MAH_XI_FENG = 0x43;
export const MAH_BEI_FENG = 0x44;
export const MAH_HONG_ZHONG = 0x45;
export const MAH_FA_CAI = 0x46;
export const MAH_BAI_BAN = 0x47;

export const MAH_CHUN = 0x51;
export const MAH_XIA = 0x52;
export const MAH_QIU = 0x53;
export const MAH_DONG = 0x54;
export const MAH_MEI = 0x55;
export const MAH_LAN = 0x56;
export const MAH_JU = 0x57;
export const MAH_ZHU = 0x58;

const HIGHEST_VALUE = [0, 9, 9, 9, 7, 8];

export const IS_VALID_MAH = (tile: number) =>
  GET_MAH_VALUE(tile) >= 1 && GET_MAH_VALUE(tile) <= (HIGHEST_VALUE[GET_MAH_TYPE(tile)] ?? 0);
/** A wind. */
export const IS_FENGMAH = (tile: number) => tile >= MAH_DONG_FENG && tile <= MAH_BEI_FENG;
/** A dragon. */
export const IS_JIANMAH = (tile: number) => tile >= MAH_HONG_ZHONG && tile <= MAH_BAI_BAN;
export const IS_ZIMAH = (tile: number) => IS_FENGMAH(tile) || IS_JIANMAH(tile);
/** Neither honour nor flower; it need not be a tile at all. */
export const IS_NUMMAH = (tile: number) => GET_MAH_TYPE(tile) !== MT_ZI && GET_MAH_TYPE(tile) !== MT_HUA;

const run = (type: number) => Array.from({ length: 9 }, (_, i) => MAKE_MAH(type, i + 1));

/** The set of 108. */
export const g_pAllMahs: readonly number[] = [MT_TONG, MT_WAN, MT_SUO].flatMap((type) =>
  [type, type, type, type].flatMap(run),
);
/** One tile of each kind. */
export const g_pTingMahs: readonly number[] = [MT_WAN, MT_TONG, MT_SUO].flatMap(run);
