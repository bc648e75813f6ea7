/** The fans of a hand as a mask of 64 bits, kept as two words and handed around as text. */
import { record, u32 } from '../../base/codec/index.ts';

export interface FanMask {
  high: number;
  low: number;
}

export class WireMask extends record(8, { low: u32(0), high: u32(4) }) {}

const LOW_WORD = {
  HT_HU_PIHU: 2 ** 0,
  HT_HU_ZIMO: 2 ** 1,
  HT_HU_PENGPENGHU: 2 ** 2,
  HT_HU_QINGYISE: 2 ** 3,
  HT_HU_DAIYAOJIU: 2 ** 4,
  HT_HU_QIDUI: 2 ** 5,
  HT_HU_QINGDUI: 2 ** 6,
  HT_HU_JIANGDUI: 2 ** 7,
  HT_HU_LONGQIDUI: 2 ** 8,
  HT_HU_QINGQIDUI: 2 ** 9,
  HT_HU_QINGYAOJIU: 2 ** 10,
  HT_HU_QINGLONGQIDUI: 2 ** 11,
  HT_HU_GANGSHANGHUA: 2 ** 12,
  HT_HU_GANGSHANGPAO: 2 ** 13,
  HT_HU_QIANGGANG: 2 ** 14,
  HT_HU_KAWUXIN: 2 ** 15,
  HT_HU_MSG1: 2 ** 16,
  HT_HU_MSG2: 2 ** 17,
  HT_HU_MSG3: 2 ** 18,
  HT_HU_MSG4: 2 ** 19,
  HT_HU_ASG1: 2 ** 20,
  HT_HU_ASG2: 2 ** 21,
  HT_HU_ASG3: 2 ** 22,
  HT_HU_ASG4: 2 ** 23,
  HT_HU_HAIDILAO: 2 ** 24,
  HT_HU_JINGOUDIAO: 2 ** 25,
  HT_HU_FENGQIDUI: 2 ** 26,
  HT_HU_QYSSHOUBAYI: 2 ** 27,
  HT_HU_QFENGQIDUI: 2 ** 28,
  HT_HU_CHANGGE: 2 ** 29,
  HT_HU_TIAOWU: 2 ** 30,
  HT_HU_JIANGQIDUI: 2 ** 31,
};

const HIGH_WORD = {
  HT_HU_JLONGQD: 2 ** 0,
  HT_HU_JFENGQD: 2 ** 1,
  HT_HU_ALLJIANG: 2 ** 2,
  HT_HU_CHAJIAO: 2 ** 3,
  HT_HU_18XUESHI: 2 ** 4,
  HT_HU_CHAHUAZHU: 2 ** 5,
  HT_HU_QUEMEN: 2 ** 6,
  HT_HU_BKD: 2 ** 7,
  HT_HU_GSH2: 2 ** 8,
  HT_HU_GSH3: 2 ** 9,
  HT_HU_GSH4: 2 ** 10,
  HT_HU_HAIDIPAO: 2 ** 12,
  HT_HU_TIANHU: 2 ** 24,
  HT_HU_DIHU: 2 ** 25,
  HT_HU_RENHU: 2 ** 26,
  HT_HU_TIANTING: 2 ** 27,
};

/** Each fan's bit within its word. The words use the same values, so the functions below take a fan by its name. */
export const HuType = { HT_HU_NULL: 0, ...LOW_WORD, ...HIGH_WORD };
export type Fan = keyof typeof LOW_WORD | keyof typeof HIGH_WORD;

export const isHighFan = (fan: Fan) => fan in HIGH_WORD;
export const hasFan = (mask: FanMask, fan: Fan) => ((isHighFan(fan) ? mask.high : mask.low) & HuType[fan]) !== 0;
export const isEmptyMask = ({ high, low }: FanMask) => high === 0 && low === 0;

export function maskOf(...fans: Fan[]): FanMask {
  const mask = { high: 0, low: 0 };
  for (const fan of fans) {
    const word = isHighFan(fan) ? 'high' : 'low';
    mask[word] = (mask[word] | HuType[fan]) >>> 0;
  }
  return mask;
}

export function withFans({ high, low }: FanMask, ...fans: Fan[]): FanMask {
  const more = maskOf(...fans);
  return { high: (high | more.high) >>> 0, low: (low | more.low) >>> 0 };
}

export function withoutFans({ high, low }: FanMask, ...fans: Fan[]): FanMask {
  const less = maskOf(...fans);
  return { high: (high & ~less.high) >>> 0, low: (low & ~less.low) >>> 0 };
}

/** The text form: the high word, a comma, the low word. */
export const maskText = ({ high, low }: FanMask) => `${high},${low}`;

/** What is no text, or no number within it, counts as 0. */
export function readMask(text: unknown): FanMask {
  const [high = '', low = ''] = typeof text === 'string' ? text.split(',') : [];
  return { high: Number.parseInt(high, 10) >>> 0, low: Number.parseInt(low, 10) >>> 0 };
}
