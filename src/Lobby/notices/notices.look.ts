/*
 * Opens the lobby's notices and taps one tab for each look. The last look does the same inside the
 * mini-game runtime.
 */
import { inMiniGame, lookAtLobby } from '../../../test/fixtures/lobbyLook.ts';
import type { Looks } from '../../../test/looks.ts';
import { pass, tap } from '../../../test/stage.ts';
import { g_pRoomScene } from '../LobbyScene.ts';

const at = (tab: string) => async () => {
  await lookAtLobby();
  g_pRoomScene.toggleNotices();
  pass(0.3);
  tap(tab);
};

export default {
  empty: at('最新公告'),
  limits: at('防沉迷'),
  odds: at('捕鱼概率'),
  miniGame: inMiniGame(at('礼券兑换')),
} satisfies Looks;
