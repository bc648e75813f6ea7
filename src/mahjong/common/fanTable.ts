/** What each fan is called and is worth, and which fans make a greater one together. */
import { type Fan, type FanMask, HuType, hasFan, isHighFan, readMask, withFans, withoutFans } from './fanMask.ts';

export interface FanType {
  /**
   * A bit within one word, not unique by itself: 1 is HT_HU_PIHU in the low word and HT_HU_JLONGQD
   * in the high one. Read it together with `isHigh`.
   */
  dwFanType: number;
  /**
   * Added to the sum, not multiplied. A row with 0 is named without raising the count.
   */
  nMul: number;
  strName: string;
  isHigh: boolean;
}

const row = (fan: Fan, nMul: number, strName: string): FanType => ({
  dwFanType: HuType[fan],
  nMul,
  strName,
  isHigh: isHighFan(fan),
});

/** In the order in which they are named. */
export const g_pFanTypes: readonly FanType[] = [
  row('HT_HU_ZIMO', 0, '自摸'),
  row('HT_HU_CHAJIAO', 0, '查叫'),
  row('HT_HU_CHAHUAZHU', 0, '查花猪'),
  row('HT_HU_QUEMEN', 1, '缺门'),
  row('HT_HU_PENGPENGHU', 1, '大对子'),
  row('HT_HU_QINGYISE', 2, '清一色'),
  row('HT_HU_DAIYAOJIU', 2, '带幺九'),
  row('HT_HU_QIDUI', 2, '七对'),
  row('HT_HU_JINGOUDIAO', 2, '手把一'),
  row('HT_HU_QINGDUI', 3, '清对'),
  row('HT_HU_JIANGDUI', 3, '将对'),
  row('HT_HU_LONGQIDUI', 3, '龙七对'),
  row('HT_HU_QINGQIDUI', 4, '清七对'),
  row('HT_HU_QINGYAOJIU', 4, '清幺九'),
  row('HT_HU_QYSSHOUBAYI', 4, '清一色手把一'),
  row('HT_HU_FENGQIDUI', 4, '龙凤对'),
  row('HT_HU_JIANGQIDUI', 4, '将七对'),
  row('HT_HU_QINGLONGQIDUI', 5, '清龙七对'),
  row('HT_HU_JLONGQD', 5, '将龙七对'),
  row('HT_HU_QFENGQIDUI', 6, '清龙凤对'),
  row('HT_HU_JFENGQD', 6, '将龙凤对'),
  row('HT_HU_18XUESHI', 6, '十八学士'),
  row('HT_HU_KAWUXIN', 1, '卡五心'),
  row('HT_HU_GANGSHANGHUA', 1, '杠上花'),
  row('HT_HU_GANGSHANGPAO', 1, '杠上炮'),
  row('HT_HU_QIANGGANG', 1, '抢杠'),
  row('HT_HU_TIANTING', 4, '天叫'),
  row('HT_HU_BKD', 1, '边卡吊'),
  row('HT_HU_GSH2', 2, '杠上花*2'),
  row('HT_HU_GSH3', 3, '杠上花*3'),
  row('HT_HU_GSH4', 4, '杠上花*4'),
  row('HT_HU_HAIDILAO', 1, '海底捞月'),
  row('HT_HU_MSG1', 1, '明四归*1'),
  row('HT_HU_MSG2', 2, '明四归*2'),
  row('HT_HU_MSG3', 3, '明四归*3'),
  row('HT_HU_MSG4', 4, '明四归*4'),
  row('HT_HU_ASG1', 2, '暗四归*1'),
  row('HT_HU_ASG2', 4, '暗四归*2'),
  row('HT_HU_ASG3', 6, '暗四归*3'),
  row('HT_HU_ASG4', 8, '暗四归*4'),
  row('HT_HU_CHANGGE', 1, '唱歌'),
  row('HT_HU_TIAOWU', 2, '跳舞'),
  row('HT_HU_TIANHU', 5, '天和'),
  row('HT_HU_DIHU', 5, '地和'),
  row('HT_HU_HAIDIPAO', 1, '海底炮'),
];

/** Two fans, and the one that takes their place. Of each step only the first that fits is applied. */
const MERGERS: readonly (readonly [Fan, Fan, Fan][])[] = [
  [['HT_HU_JIANGDUI', 'HT_HU_PENGPENGHU', 'HT_HU_JIANGDUI']],
  [['HT_HU_JINGOUDIAO', 'HT_HU_PENGPENGHU', 'HT_HU_JINGOUDIAO']],
  [['HT_HU_QINGYISE', 'HT_HU_PENGPENGHU', 'HT_HU_QINGDUI']],
  [['HT_HU_JINGOUDIAO', 'HT_HU_QINGYISE', 'HT_HU_QYSSHOUBAYI']],
  [
    ['HT_HU_QIDUI', 'HT_HU_ASG1', 'HT_HU_LONGQIDUI'],
    ['HT_HU_QIDUI', 'HT_HU_ASG2', 'HT_HU_FENGQIDUI'],
    ['HT_HU_QIDUI', 'HT_HU_ASG3', 'HT_HU_FENGQIDUI'],
    ['HT_HU_QIDUI', 'HT_HU_ASG4', 'HT_HU_FENGQIDUI'],
  ],
  [
    ['HT_HU_QIDUI', 'HT_HU_QINGYISE', 'HT_HU_QINGQIDUI'],
    ['HT_HU_LONGQIDUI', 'HT_HU_QINGYISE', 'HT_HU_QINGLONGQIDUI'],
    ['HT_HU_FENGQIDUI', 'HT_HU_QINGYISE', 'HT_HU_QFENGQIDUI'],
  ],
  [
    ['HT_HU_QIDUI', 'HT_HU_ALLJIANG', 'HT_HU_JIANGQIDUI'],
    ['HT_HU_LONGQIDUI', 'HT_HU_ALLJIANG', 'HT_HU_JLONGQD'],
    ['HT_HU_FENGQIDUI', 'HT_HU_ALLJIANG', 'HT_HU_JFENGQD'],
  ],
  [['HT_HU_DAIYAOJIU', 'HT_HU_QINGYISE', 'HT_HU_QINGYAOJIU']],
];

/**
 * Keeps the table's order. The test is for non-zero, not for positive, because bit 31 gives a
 * negative result. Fans without a row, such as HT_HU_ALLJIANG, are passed over.
 */
const rowsOf = ({ high, low }: FanMask) =>
  g_pFanTypes.filter(({ dwFanType, isHigh }) => (isHigh ? high : low) & dwFanType);

/**
 * Starts from 1, so an empty mask counts 1, and HT_HU_QINGYISE with HT_HU_ZIMO counts 1 + 2 + 0 =
 * 3.
 */
export const fanCount = (mask: FanMask) => rowsOf(mask).reduce((count, { nMul }) => count + nMul, 1);

export const GetFanNum = (text: unknown) => fanCount(readMask(text));

/**
 * The plain name is a fallback: with HT_HU_ZIMO beside HT_HU_PIHU there is a name already, and the
 * plain one is dropped.
 */
export function GetFanName(text: unknown) {
  const mask = readMask(text);
  const names = rowsOf(mask).map(({ strName }) => strName);
  return names.join(' ') || (mask.low === HuType.HT_HU_PIHU ? '平胡' : '');
}

/**
 * Each step sees what earlier ones made, so their order matters. HT_HU_QIDUI, HT_HU_ASG2 and
 * HT_HU_QINGYISE first give HT_HU_FENGQIDUI, then HT_HU_QFENGQIDUI; the count goes from 1 + 2 + 4
 * + 2 = 9 to 1 + 6 = 7. The given mask is copied and stays as it was.
 */
export function FixFanType(given: FanMask) {
  return MERGERS.reduce((mask, step) => {
    const merger = step.find(([one, other]) => hasFan(mask, one) && hasFan(mask, other));
    // Both fans go before the new one is added, because it may be one of them: HT_HU_JIANGDUI
    // absorbs HT_HU_PENGPENGHU and has to remain.
    return merger ? withFans(withoutFans(mask, merger[0], merger[1]), merger[2]) : mask;
  }, withFans(given));
}
