/** The posters of the activities. */
import { material } from '../../src/Public/kit/palette.ts';
import { poster } from '../kit/festive.ts';
import { coinHeap, friendsAtTable, ingot } from '../kit/lobby.ts';
import { pandaHead } from '../kit/panda.ts';
import { icon, place } from '../kit/pen.ts';
import { diamond } from '../kit/people.ts';
import type { Sheet } from '../sheet.ts';

const { jade, lacquer, leaf, plum, sea } = material;
/**
 * Gives the two icons that flank a poster's middle, at equal distances and with opposite turns so
 * that the pair stays symmetrical. Size 130 and y 16 are fixed here, so 'posters/friends', which
 * flips its megaphone and sets both icons at y 10, passes them to `poster` itself.
 */
const beside = (left: string, right: string) => [
  icon({ x: -190, y: 16, size: 130, name: left, turn: -10 }),
  icon({ x: 190, y: 16, size: 130, name: right, turn: 10 }),
];

/**
 * A key is also the path of the finished file: art/served/build.ts writes 'posters/fair' to
 * served/posters/fair.png in the cache. That build spreads these, the share cards and the tasks
 * into one object, where a repeated key would silently replace the earlier picture, so keep the
 * 'posters/' prefix.
 */
export default {
  'posters/fair': poster(
    { look: lacquer, title: '熊猫游园会', line: '逛商城、换装扮、领会员，一次玩个够', call: '马上去逛' },
    beside('wrapped-gift', 'party-popper'),
    pandaHead({ size: 200, turn: -5 }),
  ),
  'posters/gold': poster(
    { look: jade, title: '金币满仓', line: '备足金币，高倍场也能从容应对', call: '前往商城' },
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
  'posters/gems': poster(
    { look: plum, title: '金币满仓', line: '钻石也能换金币，随用随换', call: '前往商城' },
    [-170, 170].map((x) => coinHeap({ x, y: 64, size: 62, count: 5 })),
    diamond({ size: 180 }),
  ),
  'posters/friends': poster(
    { look: jade, title: '呼朋唤友', line: '好友绑定您的推广码，一起免费领会员', call: '邀请好友' },
    icon({ x: -190, y: 10, size: 130, name: 'megaphone', flip: true }),
    icon({ x: 190, y: 10, size: 130, name: 'crown', turn: 10 }),
    place({ y: -8, scale: 1.15 }, friendsAtTable()),
  ),
} satisfies Sheet;
