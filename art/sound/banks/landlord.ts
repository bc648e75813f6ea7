/** The calls that both landlord tables have. */
import { quickChat } from '../../../src/base/vocabulary/quickChat.ts';
import { numbered, spoken } from '../recipe.ts';

/** Cards as players call them, from the 3 upwards. */
const ranks = ['三', '四', '五', '六', '七', '八', '九', '十', '勾', '圈', '凯', '尖', '二'];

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
  ...numbered('talk', 0, quickChat.cardTable),
});
