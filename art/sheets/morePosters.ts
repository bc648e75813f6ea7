/** The posters of the second list of activities, and the share cards' pictures. Only the local server reads this sheet. */
import { material, palette } from '../../src/Public/kit/palette.ts';
import { litField, poster, redPacket } from '../kit/festive.ts';
import { coinHeap, friendsAtTable } from '../kit/lobby.ts';
import { pandaHead } from '../kit/panda.ts';
import { icon, lettering, type Marks, place } from '../kit/pen.ts';
import { diamond } from '../kit/people.ts';
import { picture, type Sheet } from '../sheet.ts';

/**
 * These are whole looks: poster and card take one as the ground of a picture, and card also reads
 * its base for the edge of the words.
 */
const { jade, lacquer, plum } = material;

/**
 * The field and the words count from the top left corner, with x 250 as the middle of 500. The
 * subject is moved to (250, 254) as one group, so callers draw it around 0, 0 and need not know
 * the size of the card: a heap at y 110 ends up at 364 of 400.
 */
const card = (look: typeof jade, words: string, ...subject: Marks[]) =>
  picture(
    { w: 500, h: 400, scale: 1, whole: true },
    litField({ w: 500, h: 400 }, look),
    lettering({ x: 250, y: 66, size: 76, spacing: 4, words, fill: palette.gold, edge: look.base }),
    place({ x: 250, y: 254 }, subject),
  );

/**
 * Marks for a poster are also drawn around a middle, which is why the side pieces mirror each
 * other at -170 and 170 or -190 and 190. They come before the main subject and so lie beneath it
 * where they meet.
 */
export default {
  'posters/gems': poster(
    { look: plum, title: '金币满仓', line: '钻石也能换金币，随用随换', call: '前往商城' },
    [-170, 170].map((x) => coinHeap({ x, y: 64, size: 62, count: 5 })),
    diamond({ size: 180 }),
  ),
  'posters/friends': poster(
    { look: jade, title: '呼朋唤友', line: '好友绑定你的推广码，一起免费领会员', call: '邀请好友' },
    icon({ x: -190, y: 10, size: 130, name: 'megaphone', flip: true }),
    icon({ x: 190, y: 10, size: 130, name: 'crown', turn: 10 }),
    place({ y: -8, scale: 1.15 }, friendsAtTable()),
  ),
  'posters/game': card(jade, '熊猫棋牌', pandaHead({ size: 260 })),
  'posters/packet': card(
    lacquer,
    '天天红包',
    [-150, 150].map((x) => coinHeap({ x, y: 110, size: 54, count: 4 })),
    redPacket({ scale: 1.8, turn: -6 }),
  ),
} satisfies Sheet;
