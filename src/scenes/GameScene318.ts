/** The charm room: a podium between two wings of ranked heads, those present above, and the player's own things below. */

import { CharmEnqureLayer, lookupPrefab } from '../charmroom/CharmEnqureLayer.ts';
import { CharmLookOnLayer, userListPrefab } from '../charmroom/CharmLookOnLayer.ts';
import { CharmRecordLayer, logPrefab } from '../charmroom/CharmRecordLayer.ts';
import { CharmTaskLayer, tasksPrefab } from '../charmroom/CharmTaskLayer.ts';
import { CharmUserInfoLayer, userCardPrefab } from '../charmroom/CharmUserInfoLayer.ts';
import { GameScene318 } from '../charmroom/GameScene318.ts';
import { ownHead, podiumHead, presentHead, rankHead } from '../charmroom/heads.ts';
import { raisePage } from '../charmroom/raisePage.ts';
import {
  act,
  bind,
  bindLater,
  canvas,
  designSize,
  ease,
  Label,
  row,
  sprite,
  times,
  visibleSize,
} from '../engine/index.ts';
import { CharmHead } from '../Public/charm/CharmHead.ts';
import { charmChatPrefab } from '../Public/chat/CharmChatLayer.ts';
import { ChatLayer2 } from '../Public/chat/ChatLayer2.ts';
import { overlays } from '../Public/dialogs/overlays.ts';
import * as kit from '../Public/kit/index.ts';
import { backArrow } from '../Public/table/backArrow.ts';
import { tableOverlayMembers } from '../Public/table/index.ts';
import { isWeChatGame } from '../platform/index.ts';
import { withTableWindows } from './windows.ts';

export const sheets = ['common', 'heads', 'dress', 'charm', 'gala'];

const { palette, material, type } = kit;
/**
 * Listed by rank: the first stands highest in the middle, the second lower on the left, the third
 * lowest on the right.
 */
const STEPS = [
  { x: 0, y: 46 },
  { x: -146, y: -2 },
  { x: 146, y: -34 },
];
/**
 * Heads in one wing. With the three steps this makes 3 + 2 * 6 = 15 ranked heads, and both the
 * drawing and the binding count from it.
 */
const WING = 6;

/** Sweeps from the ceiling across the podium. */
function beam(side: number) {
  // The side is -1 for left and 1 for right. The anchor is the upper end of the picture, so the
  // beam turns about its ceiling point. The right one starts at -34 degrees and the left one at
  // 34.
  const made = sprite('Beam', { picture: 'gala/beam', x: side * 250, y: 350, anchor: [0.5, 1], angle: -side * 34 });
  // Each beam swings between 34 and 16 degrees on its own side. The way in takes 4 + side / 2
  // seconds, so a full swing lasts 3.5 + 4 = 7.5 on the left and 4.5 + 4 = 8.5 on the right, and
  // the two drift out of step.
  made.run(act.forever(act.rotateTo(4 + side / 2, -side * 16, ease.inOut), act.rotateTo(4, -side * 34, ease.inOut)));
  return made;
}

/**
 * Ranks 1 to 3 stand on the podium, 4 to 9 run down the left wing and 10 to 15 down the right. The
 * remainder by WING restarts the height for the second wing: i = 6 is rank 10, at x 348 and y 190
 * again, and the lowest head of a wing is at 190 - 5 * 73 = -175.
 */
const ranking = () => [
  sprite('Podium', { picture: 'gala/podium', y: -78 }),
  STEPS.map((step, i) => podiumHead(i + 1, step)),
  times(2 * WING, (i) => rankHead(i + 4, { x: i < WING ? -348 : 348, y: 190 - (i % WING) * 73 })),
];

/**
 * The three heads of those present are 180 apart, at x -176, 4 and 184 within their glass.
 */
const topBar = (press: kit.Press) => [
  backArrow('Leave', { data: '退出', ...press }),
  kit.lettering('Title', {
    x: -304,
    y: 278,
    text: '魅力抢位赛',
    color: palette.gold,
    rim: material.plum.base,
    edge: 'top left',
    // On a narrow screen the host's menu pushes the heads over it.
    active: visibleSize.width - kit.hostCorner() >= designSize.width,
  }),
  sprite('Present', { picture: 'gala/glass', ...kit.topRight(78, 276), w: 548, h: 68 }, [
    times(3, (i) => presentHead(i + 1, { x: (i - 1) * 180 + 4 })),
  ]),
  kit.pressable(
    kit.piece('OnLine', { look: 'plum', ...kit.topRight(415, 274), w: 110, h: 74 }, [
      kit.label('Caption', { y: 19, text: '在线玩家', size: type.small, color: palette.ivory }),
      kit.figures('Count', { y: -7, color: palette.gold }),
    ]),
    { data: 'onLine', ...press },
  ),
];

function doors(press: kit.Press) {
  // All doors share one handler, and the room tells them apart by `data` alone, so that string
  // must match what OnClickEvent expects, whatever the caption says. Only the chat door passes
  // `active`; it is off in the WeChat mini-game.
  const door = (name: string, picture: string, text: string, data: string, active = true) =>
    kit.pictureButton(name, { w: 96, h: 92, active, data, ...press }, [
      sprite('Icon', { picture, y: 14, w: 64, h: 64 }),
      kit.label('Label', { y: -31, text, color: palette.ivory }),
    ]);
  // The row is anchored at its right end, so it keeps that end at x 470 however many doors it
  // holds.
  return row('Doors', { x: 470, y: -268, anchor: [1, 0.5], gap: 8, edge: 'bottom right' }, [
    door('Improve', 'gala/door/raise', '提升魅力', 'improveCharm'),
    door('Lookup', 'gala/door/lookup', '查排名', '排名'),
    door('Log', 'gala/door/log', '魅力记录', 'log'),
    door('Tasks', 'textures/lobby/friend/qiangweisai_icon_fudai', '福袋', '福袋'),
    door('qiangweisai_icon_liaotianshi', 'gala/door/chat', '聊天室', '聊天室', !isWeChatGame()),
  ]);
}

/**
 * The room comes first because the handlers and some windows need it; its members are bound once
 * the tree stands.
 */
export function build() {
  const room = new GameScene318();
  const press: kit.Press = { sound: 'scene', onClick: (sender, data) => room.OnClickEvent(sender, data) };
  // The raise page sits in the tree from the start and closes through the same OnClickEvent as the
  // buttons, but with null for the sender, so that case must not rely on one.
  const tree = canvas([
    kit.backdrop('Hall', { picture: 'gala/hall', w: 1400, h: 640 }),
    [-1, 1].map(beam),
    ranking(),
    topBar(press),
    ownHead({ x: -284, y: -272, edge: 'bottom left', data: 'Face', ...press }),
    doors(press),
    raisePage(() => room.OnClickEvent(null, 'CloseImprove')),
    overlays(),
  ]);
  // Ranks are numbered from 1 in the names and from 0 in the arrays: m_pCharmRankNode[0] is Rank1
  // and the last, at 14, is Rank15. The count must stay the one that `ranking` draws, or names and
  // heads no longer match.
  bind(tree, room, (at) => ({
    ...tableOverlayMembers(at),
    ownHead: at('Own', CharmHead),
    m_pCharmRankNode: times(STEPS.length + 2 * WING, (i) => at(`Rank${i + 1}`, CharmHead)),
    m_pLookRankNode: times(3, (i) => at(`Top${i + 1}`, CharmHead)),
    m_pOnlineTxt: at('OnLine/Count', Label),
    raiseNode: at('CharmRaiseNode'),
  }));
  // These windows are given as functions that build them, and are not part of the tree above.
  // Those that take `room` are tied to this very room.
  bindLater(room, {
    m_pCharmUserInfoLayer: () => userCardPrefab().need(CharmUserInfoLayer),
    m_pCharmEnqureLayer: () => lookupPrefab(room).need(CharmEnqureLayer),
    m_pCharmLookLayer: () => userListPrefab(room).need(CharmLookOnLayer),
    m_pCharmTaskLayer: () => tasksPrefab().need(CharmTaskLayer),
    m_pCharmRecordLayer: () => logPrefab(room).need(CharmRecordLayer),
    m_pGameCharmChatLayer: () => charmChatPrefab(room).need(ChatLayer2),
  });
  // This must stay last: the window families are handed the room with its tree and members in
  // place. It gives back the room's node, which is the result of the build.
  return withTableWindows(room);
}
