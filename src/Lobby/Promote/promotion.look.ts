/*
 * Sets up the promotion window in a range of states for the look tests. Each look opens the lobby,
 * shows the layer and hands it made-up answers through the same handlers that the server's answers
 * reach, so no promotion request is needed. The invitee and list looks build on the inviter look
 * and add their own step once it has settled.
 */
import { lookAtLobby } from '../../../test/fixtures/lobbyLook.ts';
import type { Looks } from '../../../test/looks.ts';
import { pass, tap } from '../../../test/stage.ts';
import * as Plaza from '../../base/messages/plaza/CMD_Plaza.ts';
import { base64_encode } from '../../base/text/textCodings.ts';
import { g_pRoomScene } from '../LobbyScene.ts';
import type { PromoteLayer2 } from './PromoteLayer2.ts';

const inviter = (sucessCount: number, then?: (layer: PromoteLayer2) => void) => async () => {
  await lookAtLobby({ _int_user_id: 100_001 });
  const layer = g_pRoomScene.m_pPromoteLayer2;
  layer.node.active = true;
  layer.myNumberID.text = '10086321';
  // For 12 reached this gives 15 brought, as 14.4 is rounded up, and the first milestone paid; for
  // 0 nothing is paid.
  const counts = { promotionCount: Math.ceil(sucessCount * 1.2), sucessCount, reward1: Math.min(sucessCount, 1) };
  layer.on_notice_promotion_info(new Plaza.CMD_AUXI_PromotionInfoResp(counts));
  pass(0.3);
  then?.(layer);
  pass(0.8);
};

const invitee = (inviterUserId: number, charm = 0, state = 0) =>
  inviter(0, (layer) => {
    // The tab is set silently and the pages are switched by hand, because the layer's own switch
    // would send a request.
    layer.charmToggle.group?.[1].setSilently(true);
    layer.goTuiGuangNode.active = false;
    layer.checkTuiGunagNode.node.active = true;
    layer.checkTuiGunagNode.show({ inviterUserId, charm, state });
    // Only an unbound page can take digits: the first tap opens the pad and the rest type 108.
    if (!inviterUserId) for (const key of ['Field', 'Key_1', 'Key_0', 'Key_8']) tap(key);
  });

const list = (size: number) =>
  inviter(size * 4, (layer) => {
    // Encoded because the list decodes every name it shows.
    const [nickName0, nickName1, nickName2] = ['万人迷', '一壶龙井', '名字很长很长很长的一位好友'].map(base64_encode);
    // The charms fall above, below and exactly on the goal, and each row has a different state.
    const rows = { nickName0, nickName1, nickName2, charm: [24_000, 860, 10_000], states: [1, 0, 2] };
    layer.promoteXQNode.node.active = true;
    // Size also serves as the number of pages, so an empty list hides the page bar too.
    layer.on_notice_inviter_list(new Plaza.CMD_AUXI_InviterListResp({ ...rows, size, pageNum: 2, totalPage: size }));
  });

export default {
  fresh: inviter(0),
  track: inviter(12),
  rules: inviter(12, () => tap('Explain')),
  prizes: inviter(20, (layer) => layer.on_notice_promotion_reword(20)),
  invitees: list(3),
  nobody: list(0),
  typing: invitee(0),
  below: invitee(100_002, 3200),
  reached: invitee(100_002, 12_000, 1),
  rewarded: invitee(100_002, 12_000, 2),
} satisfies Looks;
