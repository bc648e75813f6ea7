/*
 * Stages the daily panel for its looks. Each opens the lobby and hands the sign-in row a ready
 * answer; some go on with a tap or one more answer.
 */
import { inMiniGame, lookAtLobby } from '../../../test/fixtures/lobbyLook.ts';
import { webReply } from '../../../test/fixtures/webReply.ts';
import type { Looks } from '../../../test/looks.ts';
import { pass, tap } from '../../../test/stage.ts';
import { g_pRoomScene } from '../LobbyScene.ts';

/**
 * A streak of 4 picks the fifth entry, so the row offers 3000, the same sum that the signed look
 * then pays.
 */
function greeted() {
  const panel = g_pRoomScene.m_pDayLayer;
  panel.m_pSignNode.on_http_signinfo(
    null,
    webReply({ sign_today: false, sign_count: 4, gold: [500, 800, 1200, 2000, 3000] }),
  );
  pass(0.3);
  return panel;
}

const onPage = () => lookAtLobby().then(greeted);

export default {
  greeting: onPage,
  rule: async () => {
    await onPage();
    tap('ButtonTip');
  },
  signed: async () => {
    (await onPage()).m_pSignNode.on_http_dosign(null, webReply({ changegold: 3000 }));
  },
  relief: async () => {
    const { m_pDiBaoNode: row } = await onPage();
    row.node.active = true;
    row.on_http_dibaoinfo(null, webReply({ timesStart: 3 }));
  },
  miniGame: inMiniGame(async () => {
    (await onPage()).on_http_gamelist(null, webReply([{ id: 1, name: '竹林消消乐', desc: '体验即得2000金币' }]));
  }),
} satisfies Looks;
