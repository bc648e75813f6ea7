/** Many throws and comments at once. */
import { encode, HEAD_SIZE } from '../../src/base/codec/index.ts';
import * as GF from '../../src/base/messages/frame/GlobalFrame.ts';
import { CHARM_PROPS } from '../../src/base/vocabulary/index.ts';
import { GameScene318 } from '../../src/charmroom/GameScene318.ts';
import { find } from '../../src/engine/index.ts';

/**
 * Looked up anew on every call, so the handles keep working after the room has been left and
 * entered again.
 */
function room() {
  const found = find('Canvas')?.getComponent(GameScene318);
  if (!found) throw new Error('The charm room is not on the screen');
  return found;
}

/**
 * Wraps after 15 places, so 16 gives the user at place 1; those places must be filled.
 */
const userAt = (i: number) => room().m_pCharmRankNode[i % 15].user;

/**
 * Takes the room's own path for a received message. Sender and receiver are four places apart and
 * so never share one: for 13 they are places 2 and 13.
 */
function echo(i: number) {
  const { item: itemId, charm: charmAdd } = CHARM_PROPS[i % CHARM_PROPS.length];
  const ends = { fromUserId: userAt(i + 4).m_NumId, toUserId: userAt(i).m_NumId };
  const body = encode(new GF.CMD_GF_SendRoomItem({ ...ends, itemId, charmAdd }));
  const packet = new Uint8Array(HEAD_SIZE + body.length);
  // The head stays zero, and the length passed on counts the body alone.
  packet.set(body, HEAD_SIZE);
  room().on_frame_message(GF.SUB_GF_SEND_ROOM_ITEM, new DataView(packet.buffer), body.length);
}

/**
 * Goes straight to the banners, without a packet.
 */
function comment(i: number) {
  const { m_NumId: dwSendUserID, m_nStrName: nickName, m_nFaceUrl: faceUrl, m_nVip: memberOrder } = userAt(i);
  room().bullets.launch(
    new GF.CMD_GF_UserRankChatResp({ dwSendUserID, nickName, faceUrl, memberOrder }),
    `第${i}条弹幕`,
  );
}

const handles = {
  stir(echoes: number, comments: number) {
    for (let i = 0; i < echoes; i++) echo(i);
    for (let i = 0; i < comments; i++) comment(i);
  },
  pooled: () => room().bullets.m_pDanMuList.length,
};

declare global {
  var charmBench: typeof handles;
}
// Callbacks that a bench evaluates in the page find the handles under this global name.
globalThis.charmBench = handles;
