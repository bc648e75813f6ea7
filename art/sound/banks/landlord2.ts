/** What only the two-player landlord table says. */
import { numbered, spoken } from '../recipe.ts';

export default spoken({
  ac_1_7: '三带一对',
  ac_1_10: '飞机带翅膀',
  ...numbered('ac_3', 1, ['叫地主', '不叫', '抢地主', '不抢']),
  ...numbered('ac_5', 1, ['我就剩一张牌了', '我就剩两张牌了']),
});
