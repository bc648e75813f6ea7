/** The pictures of the share cards and of the follow card. */
import { material, palette } from '../../src/Public/kit/palette.ts';
import { litField, redPacket } from '../kit/festive.ts';
import { coinHeap } from '../kit/lobby.ts';
import { pandaHead } from '../kit/panda.ts';
import { icon, lettering, type Marks, place } from '../kit/pen.ts';
import { picture, type Sheet } from '../sheet.ts';

const { jade, lacquer } = material;

/**
 * `whole` brings the margin to 0, so the picture keeps exactly 500 x 400 pixels and is laid out
 * from its upper left corner. The subject is moved to (250, 254) and counts from there: the bell
 * of 'cards/follow' at (160, 40) lands at (410, 294), and the coin heaps of 'cards/packet' at x
 * 100 and 400.
 */
const card = (look: typeof jade, words: string, ...subject: Marks[]) =>
  picture(
    { w: 500, h: 400, scale: 1, whole: true },
    litField({ w: 500, h: 400 }, look),
    lettering({ x: 250, y: 66, size: 76, spacing: 4, words, fill: palette.gold, edge: look.base }),
    place({ x: 250, y: 254 }, subject),
  );

export default {
  'cards/game': card(jade, '熊猫棋牌', pandaHead({ size: 260 })),
  'cards/packet': card(
    lacquer,
    '天天红包',
    [-150, 150].map((x) => coinHeap({ x, y: 110, size: 54, count: 4 })),
    redPacket({ scale: 1.8, turn: -6 }),
  ),
  'cards/follow': card(
    jade,
    '关注公众号',
    pandaHead({ size: 220 }),
    icon({ x: 160, y: 40, size: 120, name: 'bell', turn: 14 }),
  ),
} satisfies Sheet;
