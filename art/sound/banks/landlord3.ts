/** The calls of the three-player landlord table. */
import { quickChat } from '../../../src/base/vocabulary/quickChat.ts';
import { spoken } from '../recipe.ts';

/** Cards as players call them, from the 3 upwards. */
const ranks = ['三', '四', '五', '六', '七', '八', '九', '十', '勾', '圈', '凯', '尖', '二'];
const bids = ['看牌', '闷抓', '抓', '不抓', '倒', '不倒', '拉', '不拉'];

const numbered = (stem: string, first: number, texts: string[]) =>
  Object.fromEntries(texts.map((text, i) => [`${stem}_${first + i}`, text]));

export default spoken({
  ...numbered('ac_1_1', 3, [...ranks, '小王', '大王']),
  ...numbered(
    'ac_1_2',
    3,
    ranks.map((rank) => `对${rank}`),
  ),
  ...numbered('ac_1', 3, ['三个', '顺子', '连对', '三带一']),
  ...numbered('ac_1', 8, ['飞机', '四带二', '炸弹', '王炸']),
  ac_2_0: '不要',
  ...numbered('ac_3', 1, bids),
  ...numbered('talk', 0, quickChat.cardTable),
});
