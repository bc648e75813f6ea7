/*
 * Stages the red packet window in its various states, each as a named look of the lobby. Every
 * look opens the lobby, makes the window active and then fills it, mostly by passing made-up
 * replies to on_notice_packet_info, so the real handlers choose what is shown. The plain envelopes
 * and the records are set directly on their nodes. Time moves on after the staging, not before it.
 */
import { lookAtLobby } from '../../../test/fixtures/lobbyLook.ts';
import type { Looks } from '../../../test/looks.ts';
import { pass, tap } from '../../../test/stage.ts';
import * as Plaza from '../../base/messages/plaza/CMD_Plaza.ts';
import { base64_encode } from '../../base/text/textCodings.ts';
import { TXK_YEAR } from '../../base/vocabulary/items.ts';
import { g_pRoomScene } from '../LobbyScene.ts';
import type { RedBagLayer } from './RedBagLayer.ts';

/**
 * Encoded because the layer decodes the names of claimers and records. The second is long, to show
 * how a row copes.
 */
const [nickName0, nickName1, nickName2, nickName3] = ['万人迷', '名字很长很长很长的好友', '桂花糕', '小满'].map(
  base64_encode,
);
const names = { nickName0, nickName1, nickName2 };

const look = (stage: (layer: RedBagLayer) => unknown) => async () => {
  await lookAtLobby();
  const layer = g_pRoomScene.m_pRedBagLayer;
  layer.node.active = true;
  stage(layer);
  pass(0.8);
};

/**
 * No claims make one reply, and 6 make two of three rows each. The second reply doubles the
 * amounts: 2000 and 4000 add up to 6000, and 2260 in the fifth row is the luckiest.
 */
function claims(layer: RedBagLayer, claimedCount: number, rewardState: number) {
  const totals = { claimedCount, rewardState, leftGold: claimedCount ? 0 : 6000, totalPage: claimedCount / 3 };
  for (const curPage of claimedCount ? [1, 2] : [1]) {
    const golds = { claimedGold0: 320 * curPage, claimedGold1: 1130 * curPage, claimedGold2: 550 * curPage };
    const page = { curPage, curCount: claimedCount / 2, ...totals, ...names, ...golds };
    layer.on_notice_packet_info(new Plaza.CMD_AUXI_SendPacketInfoResp(page));
  }
}

/**
 * Size 4 gives two pages and a total of 5080. Size 0 gives no pages, which brings up the empty
 * note.
 */
const records = (size: number) =>
  look((layer) => {
    const rows = {
      claimGold: [2260, 320, 100, 1130],
      claimTime: Array(4).fill(1_798_000_000),
      memberOrder: [12, 0, 3, 0],
    };
    const page = { size, pageNum: 1, totalPage: size / 2, headFrames: [TXK_YEAR], ...rows, ...names, nickName3 };
    layer.sendNode.active = true;
    layer.recordNode.ShowLayer(true);
    layer.recordNode.setRecordInfo(new Plaza.CMD_AUXI_PacketRecvListResp(page), size * 1270, 0);
  });

export default {
  send: look((layer) => (layer.sendNode.active = true)),
  open: look((layer) => {
    layer.openNode.active = true;
    layer.cardSender.showCard('竹林小侠', '');
  }),
  gold: look((layer) => layer.on_notice_packet_info(new Plaza.CMD_AUXI_PacketRecvResp({ gold: 1288 }))),
  untouched: look((layer) => claims(layer, 0, 0)),
  sent: look((layer) => {
    claims(layer, 0, 0);
    g_pRoomScene.m_pToastLayer.ShowMsg('红包已发出');
  }),
  complete: look((layer) => claims(layer, 6, 1)),
  waiting: look((layer) => {
    // Must be set before the claims, for the waiting text is taken from it while they are handled.
    layer.leftTime = 5000;
    claims(layer, 6, 2);
  }),
  rules: look((layer) => {
    claims(layer, 0, 0);
    pass(0.3);
    tap('Explain');
  }),
  records: records(4),
  noRecords: records(0),
} satisfies Looks;
