/** The posters of the first list of activities. Only the local server reads this sheet. */
import { material } from '../../src/Public/kit/palette.ts';
import { poster } from '../kit/festive.ts';
import { coinHeap, friendsAtTable, ingot } from '../kit/lobby.ts';
import { pandaHead } from '../kit/panda.ts';
import { icon, place } from '../kit/pen.ts';
import type { Sheet } from '../sheet.ts';

/**
 * The looks serve as grounds, a different one for each of the four posters below.
 */
const { jade, lacquer, leaf, sea } = material;
/**
 * The two icons stand at the same distance from the middle and lean outwards, the left by -10 and
 * the right by 10. They come back as one array, which poster accepts as a single mark, so the
 * subject can simply follow it.
 */
const beside = (left: string, right: string) => [
  icon({ x: -190, y: 16, size: 130, name: left, turn: -10 }),
  icon({ x: 190, y: 16, size: 130, name: right, turn: 10 }),
];

/**
 * The manners poster leaves out call, so that setting must remain optional in poster. The gold
 * poster sets two coin heaps at the sides in place of beside, painted before the ingot, which
 * therefore covers them wherever they overlap.
 */
export default {
  'posters/fair': poster(
    { look: lacquer, title: '熊猫游园会', line: '逛商城、换装扮、领会员，一次玩个够', call: '马上去逛' },
    beside('wrapped-gift', 'party-popper'),
    pandaHead({ size: 200, turn: -5 }),
  ),
  'posters/gold': poster(
    { look: jade, title: '金币满仓', line: '备足金币，高倍场也能放手一搏', call: '前往商城' },
    [-170, 170].map((x) => coinHeap({ x, y: 64, size: 62, count: 5 })),
    ingot({ y: 6, size: 200 }),
  ),
  'posters/manners': poster(
    { look: sea, title: '文明游戏', line: '适度游戏益脑，合理安排时间' },
    beside('alarm-clock', 'handshake'),
    place({ scale: 1.35 }, friendsAtTable()),
  ),
  'posters/teahouse': poster(
    { look: leaf, title: '慢慢茶馆', line: '好茶要慢慢泡，这一页也要多等一会儿', call: '进去坐坐' },
    beside('dumpling', 'teacup-without-handle'),
    icon({ size: 190, name: 'teapot' }),
  ),
} satisfies Sheet;
