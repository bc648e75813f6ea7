/*
 * Sets up named scenes in which the chat can be looked at: bubbles, the pages of the panel,
 * dresses, emotions and the charm room. The scenes at a table start from playing(), which seats a
 * player, makes him landlord and returns the bubbles by view. saying() and panel() return
 * functions, so no table is set up before a scene is run. The other scenes build their own tree
 * and hand it to `show`.
 */
import { table } from '../../../test/fixtures/landlordPlayer.ts';
import { sitDown } from '../../../test/fixtures/landlordTable.ts';
import { wearing } from '../../../test/fixtures/wearing.ts';
import type { Looks } from '../../../test/looks.ts';
import { pass, press, tap } from '../../../test/stage.ts';
import { CMD_GF_UserRankChatResp } from '../../base/messages/frame/GlobalFrame.ts';
import { base64_encode } from '../../base/text/textCodings.ts';
import { TXK_LONG } from '../../base/vocabulary/index.ts';
import { animation, ClipPlayer, grid, node } from '../../engine/index.ts';
import { platform } from '../../platform/index.ts';
import { TipNode, tipPrefab } from '../dialogs/TipScript.ts';
import { head } from '../kit/index.ts';
import { CharmChatLayer, charmChatPrefab } from './CharmChatLayer.ts';
import { ChatLayer2 } from './ChatLayer2.ts';
import { ChatNode, chatNodePrefab } from './ChatNode.ts';
import { EMOTION_CLIPS } from './emotionClips.ts';
import { ChatLayer } from './pages.ts';

/**
 * Twenty signs five times over: a hundred, without a space or a stop to break at.
 */
const HUNDRED = '春眠不觉晓处处闻啼鸟夜来风雨声花落知多少'.repeat(5);
const DRESSES = [8001, 8002, 8003, 8022, 8004, 8007, 8010, 8013, 8016];

async function playing() {
  const sitting = await sitDown(1, { memberOrder: 5, memberUntil: 2 ** 32, ...wearing(TXK_LONG) });
  await sitting.becomeLandlord('');
  return table().node.getComponentsBelow(ChatNode);
}

const saying = (texts: string[]) => async () => {
  // Views 0, 1 and 2 wear entries 0, 2 and 4 of the dresses: 8001, 8003 and 8004.
  for (const [view, seat] of (await playing()).entries()) seat.SetChat(view > 0, texts[view], DRESSES[view * 2]);
};

const panel = (tab: string) => async () => {
  await playing();
  const [lines] = table().node.getComponentsBelow(ChatLayer);
  // An empty seat would be dropped by flatMap and shift the names after it, so all three seats
  // must be taken.
  const [right, own, left] = [0, 1, 2].flatMap((view) => table().seats.playerAt(view) ?? []);
  lines.AddChat(right, '大家好');
  lines.AddChat(own, HUNDRED.slice(0, 25));
  lines.AddVoice(left, '', 12);
  lines.AddVoice(own, '', 3);
  tap('ChatBtn');
  // Gives the panel time to open before the tab is tapped.
  pass(0.3);
  tap(tab);
};

export default {
  lines: saying(['好', '搞快点嘛，等得花都谢了', '跟你搭伙，硬是舒服']),
  hundred: saying([HUNDRED, '好', HUNDRED]),
  ownHundred: saying(['你打得太好了，安逸，再来一盘', HUNDRED, '好']),
  speaking: async () => {
    const seats = await playing();
    // This promise never settles, so the recorder stays waiting and no real microphone is needed.
    platform.openMicrophone = () => new Promise(() => {});
    press('VoiceBtn');
    pass(15.3);
    // Set after the long press, because bubbles of five seconds would be over by then.
    seats[0].SetVoice(false, 5);
    seats[1].SetVoice(true, 5);
    seats[2].SetEmotion(true, 17);
  },
  emotionPage: panel('CheckBoxEmotion'),
  phrasePage: panel('CheckBoxTalk'),
  textPage: panel('CheckBoxChat'),
  dresses: (show) => {
    // Two places for each dress, three dresses to a row. Dress 4 has column 1 and row 1, so x is
    // -130 and 130 and y is 110 - 180 = -70.
    const places = DRESSES.flatMap((_, i) =>
      [-1, 1].map((side) => ({ x: (i % 3) * 310 - 310 + side * 130, y: 110 - Math.floor(i / 3) * 180 })),
    );
    const heads = places.map((place) => head('Head', { ...place, size: 40 }));
    const seats = heads.map((each, i) => chatNodePrefab(i, each));
    show(node('Dresses', {}, [heads, seats]));
    // Seats 8 and 9 both get entry 4: the even one speaks to the left, the odd one to the right.
    for (const [i, seat] of seats.entries())
      seat.need(ChatNode).SetChat(i % 2 === 0, i % 2 ? '好' : '再来', DRESSES[i >> 1]);
  },
  emotions: (show) => {
    const faces = EMOTION_CLIPS.map((clip) =>
      animation('Face', { w: 150, h: 150, clips: [clip], autoplay: clip.name }),
    );
    show(grid('Emotions', { w: 900 }, faces));
    // Carries the clips past the 0.3 seconds in which a face grows to its size, before they are
    // slowed down.
    pass(0.7);
    for (const face of faces) face.need(ClipPlayer).speed = 0.8;
  },
  charm: (show) => {
    const source = { send_user_charm_chat: () => true, m_pTIpNodeComponent: tipPrefab().need(TipNode) };
    const tree = show(charmChatPrefab(source));
    tree.need(ChatLayer2).ShowLayer(true);
    // The four senders differ in id, frame and months; the first has no months at all.
    for (const [i, memberOrder] of [0, 11, 13, 60].entries()) {
      const sender = { dwSendUserID: 7 + i, nickName: base64_encode('山间清风'), memberOrder, frameItemId: 5001 + i };
      tree.getComponentBelow(CharmChatLayer)?.AddChat(new CMD_GF_UserRankChatResp(sender), '送你一朵玫瑰');
    }
  },
} satisfies Looks;
