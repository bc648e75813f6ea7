import { servedPicture } from '../../../localserver/builtArt.ts';
import { lookAtLobby } from '../../../test/fixtures/lobbyLook.ts';
import type { Looks } from '../../../test/looks.ts';
import { pass } from '../../../test/stage.ts';
import { struct_active_info } from '../../base/lobby_define.ts';
import { loadFrame } from '../../engine/index.ts';
import { g_pRoomScene } from '../LobbyScene.ts';
import type { ActiveLayer } from './ActiveLayer.ts';

const TITLES = ['熊猫游园会', '金币满仓', '文明游戏', '名字很长很长很长的活动'];

const panel = (titles: string[], then?: (layer: ActiveLayer) => unknown) => async () => {
  await lookAtLobby();
  const layer = g_pRoomScene.m_pActiveLayer;
  layer.activities.list = titles.map((title, index) => Object.assign(new struct_active_info(), { title, index }));
  layer.ShowLayer(true);
  await then?.(layer);
  pass(0.5);
};

const poster = (name: string) =>
  panel(TITLES, async ({ m_pImgActive }) => {
    const file = Buffer.from(await (await servedPicture(`posters/${name}`)).arrayBuffer());
    m_pImgActive.frame = await loadFrame(`data:image/png;base64,${file.toString('base64')}`);
  });

export default {
  none: panel([]),
  ...Object.fromEntries(['fair', 'gold', 'manners', 'teahouse', 'gems', 'friends'].map((name) => [name, poster(name)])),
  pageLoading: panel(TITLES, ({ m_pActiveWebViewLayer: page }) => {
    page.SetURL('', TITLES[0]);
    page.node.active = true;
    page.OnWebFinished('loading');
  }),
} satisfies Looks;
