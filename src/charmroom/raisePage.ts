/** The page on how to raise charm. */
import { sprite } from '../engine/index.ts';
import { closingDialog } from '../Public/charm/surfaces.ts';
import { label, listRow, note, type } from '../Public/kit/index.ts';
import { isWeChatGame } from '../platform/index.ts';

/** Without the chat room, the tasks that need it are missing. */
const ways = () => [
  ['gala/door/raise', '使用魅力道具', '点击任何人的头像送出道具，也可以送给自己'],
  [
    'textures/lobby/friend/qiangweisai_icon_fudai',
    '完成福袋任务',
    isWeChatGame() ? '停留、送道具，每天最多可领1100魅力' : '停留、发弹幕、送道具，每天最多可领1500魅力',
  ],
  ['gala/door/table', '在牌桌上互送', '收到玫瑰等道具加魅力，送出的人也得到十分之一'],
];

/**
 * The rows stand at 126, 22 and -82: steps of 104 for a height of 94 leave gaps of 10. The last
 * one ends at -129, above the limit note at -164, so a fourth way would need a new layout. `ways`
 * is called anew for each page, and so is the question about the platform.
 */
export const raisePage = (onClose: () => void) =>
  closingDialog('CharmRaiseNode', { w: 640, h: 460, order: 70, title: '如何提升魅力', sound: 'scene', onClose }, [
    ways().map(([picture, title, text], i) =>
      listRow(`Way${i}`, { y: 126 - 104 * i, w: 576, h: 94 }, [
        sprite('Icon', { picture, x: -234, w: 68, h: 68 }),
        label('Title', { x: -184, y: 19, align: 'left', size: type.label, text: title }),
        note('Text', { x: -184, y: -19, align: 'left', size: type.body, text }),
      ]),
    ),
    note('Limit', { y: -164, text: '每位玩家每天对同一个人最多加减10000魅力' }),
  ]);
