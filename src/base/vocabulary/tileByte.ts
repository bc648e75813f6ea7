/** A mahjong tile is one byte: the type in its high half, the value in its low half. */
export const MAH_TYPE_MASK = 0xf0;
export const MAH_VALUE_MASK = 0x0f;

export const MAKE_MAH = (type: number, value: number) => ((type << 4) & MAH_TYPE_MASK) | (value & MAH_VALUE_MASK);
export const GET_MAH_TYPE = (tile: number) => (tile & MAH_TYPE_MASK) >> 4;
export const GET_MAH_VALUE = (tile: number) => tile & MAH_VALUE_MASK;
