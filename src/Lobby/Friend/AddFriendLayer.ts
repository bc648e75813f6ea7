/** The page for finding new friends: by number, face to face, or by recommending the game. */

import { EditBox, node, row } from '../../engine/index.ts';
import { ownId } from '../../Public/friends/friendState.ts';
import { button, field, figures, label, note, palette, type, well } from '../../Public/kit/index.ts';
import { shareGame } from '../../Public/shareGame.ts';
import type { FriendLayer } from './FriendLayer.ts';
import { FOOT, notTwice, ROW_WIDTH } from './panel.ts';

/**
 * The page gives each entry a note of its own, 30 units below the one before: the first stands at
 * y -2, the second at -32.
 */
const HELP = ['1.点击“推荐游戏”按钮，邀请微信好友加入游戏。', '2.新用户进入游戏，搜索您的游戏ID，加您为牌友。'];

/**
 * FriendMainLayer finds the page by its node name when tabs change, and the box by SearchID when a
 * request has gone out, so both names must stay.
 */
export function addFriendPage(hub: FriendLayer) {
  // The return key and the button share this one guarded function. The empty test must come first:
  // /\D/ finds nothing in an empty text, and Number('') would search for user 0. A text such as
  // 12a or -5 stops at the second test.
  const search = notTwice(() => {
    const { text } = box.need(EditBox);
    if (!text) hub.tell('输入的玩家数字ID不能为空');
    else if (/\D/.test(text)) hub.tell('玩家ID只能输入数字');
    else hub.SearchFriendLayer.search(Number(text));
  });
  // Nine digits at most, so the number is at most 999999999 and Number keeps it exact.
  const box = field('SearchID', {
    x: -64,
    y: 84,
    w: 324,
    hint: '搜索用户ID号',
    mark: 'search',
    maxLength: 9,
    onReturn: search,
  });
  const left = { x: 8 - ROW_WIDTH / 2, align: 'left' } as const;
  // The guide is read from the hub inside the callback, so it is not built before the first tap.
  const faceToFace = notTwice(() => hub.Face2FaceGuideLayer.ShowLayer(true));
  return node('AddFriendLayer', {}, [
    node('Upper', { edge: 'top' }, [
      note('Hint', { ...left, y: 136, text: '搜索游戏中玩家添加为牌友' }),
      box,
      button('Search', {
        x: 168,
        y: 80,
        w: 116,
        h: 64,
        size: type.label,
        text: '搜索',
        sound: 'click',
        onClick: search,
      }),
      row('Own', { y: 20, gap: 4 }, [
        label('Caption', { text: '告诉好友我的ID是：' }),
        figures('ID', { text: ownId(), size: type.button, color: palette.jade }),
      ]),
      button('FaceToFace', {
        y: -52,
        w: ROW_WIDTH,
        kind: 'secondary',
        mark: 'user',
        text: '面对面加好友',
        sound: 'click',
        onClick: faceToFace,
      }),
    ]),
    well('Help', { y: -166, w: ROW_WIDTH, h: 120, edge: 'bottom' }, [
      label('Question', { ...left, x: left.x + 8, y: 32, text: '如何将微信好友变牌友？' }),
      HELP.map((text, i) => note(`Step${i}`, { ...left, x: left.x + 8, y: -2 - 30 * i, text })),
    ]),
    button('Recommend', {
      ...FOOT,
      w: ROW_WIDTH,
      kind: 'secondary',
      text: '推荐游戏',
      sound: 'click',
      onClick: notTwice(() => shareGame(hub.m_pToastLayer)),
    }),
  ]);
}
