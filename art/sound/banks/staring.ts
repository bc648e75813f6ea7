/** The calls of the staring table. */
import { quickChat } from '../../../src/base/vocabulary/quickChat.ts';
import { numbered, spoken } from '../recipe.ts';

/** Cards as players call them, by face. */
const faces = [...'尖二三四五六七八九十勾圈凯'];

export default spoken({
  ...numbered('single', 1, faces),
  ...numbered(
    'pair',
    1,
    faces.map((face) => `对${face}`),
  ),
  sequence: '顺子',
  pairs: '连对',
  bomb: '炸弹',
  spring: '春天',
  ...numbered('pass', 0, ['不要', '过', '要不起']),
  ...numbered('talk', 0, quickChat.staring),
});
