/** Every builder of the kit, in its states. */
import type { Looks } from '../../../test/looks.ts';
import { canvas, column, grid, row, type Toggle, times } from '../../engine/index.ts';
import * as kit from './index.ts';

const { palette } = kit;
/**
 * The builders leave out "Close" and "More" when they get no handler, so an empty function is what
 * makes these buttons appear.
 */
const nothing = () => {};
/**
 * Read from the palette, so a kind that is added there turns up in the gallery by itself. The cast
 * is needed because `Object.keys` gives plain strings.
 */
const allKinds = Object.keys(kit.kinds) as kit.Kind[];
/**
 * The order counts: in the row "Round" the position picks the kind, and the sixth mark is the one
 * shown disabled.
 */
const marks: kit.Mark[] = ['back', 'close', 'menu', 'plus', 'talk', 'help'];
/**
 * Numbers below ten get a leading zero: 4 ends in "user2_04", 11 in "user2_11".
 */
const face = (id: number) => `textures/lobby/userinfo/user2_${`${id}`.padStart(2, '0')}`;

/**
 * The left half of the gallery: 440 wide around x = -236, it ends at -16, while the column of
 * `overScene` begins at 240 - 220 = 20. Keep both widths in step, or the halves run into each
 * other.
 */
function controls() {
  // One array for all three radios makes them exclude each other. It is made anew on each call, so
  // two buildings of the panel do not share a group. The first radio starts ticked and the third
  // is disabled.
  const group: Toggle[] = [];
  return kit.titledPanel('Settings', { x: -236, y: -12, w: 440, h: 568, title: '个人设置', onClose: nothing }, [
    column('Rows', { y: -4, gap: 12 }, [
      row('Switches', { gap: 16 }, [
        kit.onOff('A', { checked: true }),
        kit.onOff('B'),
        kit.checkbox('C', { checked: true }),
        kit.checkbox('D', { text: '记住密码' }),
      ]),
      row(
        'Radios',
        { gap: 20 },
        ['普通话', '四川话', '静音'].map((text, i) => kit.radio(text, { text, group, checked: !i, enabled: i < 2 })),
      ),
      row('Bars', { gap: 28 }, [
        kit.slider('Volume', { w: 190, value: 0.6 }),
        kit.progress('Loaded', { w: 170, value: 0.45 }),
      ]),
      kit.field('Name', { w: 392, mark: 'user', hint: '请输入昵称' }),
      row('Secret', { gap: 12 }, [
        kit.field('Word', { w: 270, mark: 'lock', kind: 'password', text: 'secret' }),
        kit.smallButton('Save', { w: 110, text: '保存' }),
      ]),
      kit.tabs('Tabs', {
        w: 392,
        tabs: [
          ['A', '好友'],
          ['B', '消息'],
          ['C', '申请'],
        ],
      }),
      kit.listRow('Row', { w: 392 }, [
        kit.head('Head', { x: -158, size: 56, face: face(4) }),
        kit.label('Name', { x: -118, y: 13, align: 'left', text: '小雨点' }),
        kit.note('State', { x: -118, y: -14, align: 'left', text: '正在斗地主' }),
        kit.link('Details', { x: 40, text: '详情' }),
        kit.smallButton('Invite', { x: 134, y: -2, kind: 'secondary', text: '邀请' }),
      ]),
    ]),
  ]);
}

/**
 * What is made to stand on a scene, without a panel behind it. In "Round" the kind is `(i + 3) %
 * 4`, so the six marks come as plain, primary, secondary, danger, plain, primary, which shows each
 * kind at least once.
 */
const overScene = () =>
  column('Scene', { x: 240, gap: 14 }, [
    row('Money', { gap: 16 }, [
      kit.counter('Gold', { text: '12.3万', onMore: nothing }),
      kit.counter('Diamonds', { w: 124, money: 'diamond', text: '880' }),
      kit.counter('Charm', { w: 108, money: 'charm', text: '23' }),
    ]),
    kit.tabs('Tabs', {
      w: 440,
      dark: true,
      tabs: [
        ['A', '金币场'],
        ['B', '好友场'],
        ['C', '比赛场'],
      ],
    }),
    grid('Buttons', { w: 440, gap: 10 }, [
      allKinds.map((kind) => kit.button(kind, { w: 140, kind, text: '出牌' })),
      kit.button('Off', { w: 140, text: '出牌', enabled: false }),
      kit.button('Price', { w: 140, text: '60', icon: 'ui/diamond' }),
    ]),
    row(
      'Round',
      { gap: 16 },
      marks.map((mark, i) => kit.roundButton(mark, { mark, kind: allKinds[(i + 3) % 4], enabled: i < 5 })),
    ),
    row('Signs', { gap: 12 }, [
      kit.chip('Hot', { text: '热门' }),
      kit.chip('Ready', { text: '准备', look: 'leaf' }),
      kit.hintDot('New'),
      kit.hintDot('Count', { count: 12 }),
      kit.spinner('Busy', { size: 48 }),
      kit.glass('Plate', { w: 130, h: 44 }, [kit.amount('Gold', { text: '8000', color: palette.gold })]),
    ]),
    row(
      'Heads',
      { gap: 15 },
      [1, 2, 11, 13, 16].map((id) => kit.head(`Head${id}`, { face: face(id) })),
    ),
    row('Words', { gap: 24 }, [
      kit.lettering('Name', { text: '斗地主', size: kit.type.name, rim: palette.wine }),
      kit.figures('Score', { text: '+1,280', size: kit.type.name, color: palette.gold, rim: palette.wine }),
    ]),
  ]);

export default {
  gallery: () => canvas([kit.lake(), controls(), overScene()]),
  // The panel is 480 high, so its content has room from 192 down to -204. The list, 304 high
  // around y = 38, fills 190 to -114, and the buttons at -168 stand below it. The eight rows count
  // down from 98.5 to 49.5 in steps of 7.
  dialog: () =>
    kit.dialog('Ranks', { w: 640, h: 480, title: '财富排行榜', onClose: nothing }, [
      kit.list(
        'List',
        { y: 38, w: 592, h: 304 },
        times(8, (i) =>
          kit.listRow(`Row${i}`, { w: 592 }, [
            kit.figures('Rank', { x: -262, text: i + 1 }),
            kit.head('Head', { x: -200, size: 56, face: face(i + 5) }),
            kit.label('Name', { x: -156, align: 'left', text: '锦鲤本鲤' }),
            kit.amount('Gold', { x: 272, anchor: [1, 0.5], text: `${98 - i * 7}.5万` }),
          ]),
        ),
      ),
      row('Buttons', { y: -168, gap: 20 }, [
        kit.button('No', { w: 220, kind: 'secondary', text: '取消' }),
        kit.button('Yes', { w: 220, text: '去商城' }),
      ]),
    ]),
} satisfies Looks;
