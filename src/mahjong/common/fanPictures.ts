/** The fans that have a picture. */
import { type Fan, hasFan, readMask } from './fanMask.ts';

/** The rarest first. */
const FAN_PICTURES: readonly (readonly [Fan, string])[] = [
  ['HT_HU_TIANHU', 'tianhu'],
  ['HT_HU_TIANTING', 'tianjiao'],
  ['HT_HU_18XUESHI', 'shibaxueshi'],
  ['HT_HU_QFENGQIDUI', 'qinglongfengdui'],
  ['HT_HU_JFENGQD', 'jianglongfengdui'],
  ['HT_HU_JLONGQD', 'jianglongqidui'],
  ['HT_HU_QINGLONGQIDUI', 'qinglongqidui'],
  ['HT_HU_JIANGQIDUI', 'jiangqidui'],
  ['HT_HU_FENGQIDUI', 'longfengdui'],
  ['HT_HU_QYSSHOUBAYI', 'qingshoubayi'],
  ['HT_HU_QINGYAOJIU', 'qingyaojiu'],
  ['HT_HU_QINGQIDUI', 'qingqidui'],
  ['HT_HU_LONGQIDUI', 'longqidui'],
  ['HT_HU_JIANGDUI', 'jiangdui'],
  ['HT_HU_QINGDUI', 'qingdui'],
];

/** The frame for a mask in its text form; empty when none of its fans has one. */
export function GetFanTypeRes(text: unknown) {
  const mask = readMask(text);
  return FAN_PICTURES.find(([fan]) => hasFan(mask, fan))?.[1] ?? '';
}
