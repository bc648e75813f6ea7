/*
 * Poses the update panel in a lobby, once as offered and once at 62 percent of a download. The
 * panel is activated directly instead of through ShowLayer, so no request overwrites the sample
 * news.
 */
import { lookAtLobby } from '../../../test/fixtures/lobbyLook.ts';
import type { Looks } from '../../../test/looks.ts';
import { pass, tap } from '../../../test/stage.ts';
import { g_pRoomScene } from '../LobbyScene.ts';

async function prompt() {
  await lookAtLobby();
  const layer = g_pRoomScene.m_pUpdateLayer;
  layer.node.active = true;
  layer.m_pTextUpdateMsg.text = '牌桌更稳了：网络短暂断开后会自动回到原来的牌局。\n\n进入大厅更快，也更省内存。';
  pass(0.3);
  return layer;
}

export default {
  offered: () => prompt(),
  downloading: async () => {
    const layer = await prompt();
    tap('Update');
    // Comes after the tap, because DownloadApk sets the bar back to 0.
    layer.on_download_process(62);
  },
} satisfies Looks;
