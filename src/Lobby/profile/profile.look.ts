/*
 * Brings the profile page into the states that are to be looked at. `page` enters the lobby with
 * the given user fields, taps its way in and returns the `FaceChoice`, through which the picture
 * sources and the crop view are then opened directly, without a device's camera or album.
 */
import { inMiniGame, lookAtLobby, YEAR_MEMBER } from '../../../test/fixtures/lobbyLook.ts';
import type { Looks } from '../../../test/looks.ts';
import { drag, pass, tap } from '../../../test/stage.ts';
import { UR_REALNAME, USER_RIGHT_BINDMOBILE } from '../../base/lobby_define.ts';
import { loadFrame } from '../../engine/index.ts';
import { bytesToBase64 } from '../../platform/index.ts';
import { samplePhoto } from '../../platform/simulated/media.ts';
import { g_pRoomScene } from '../LobbyScene.ts';
import { FaceChoice } from './FaceChoice.ts';

async function page(user = {}, ...taps: string[]) {
  await lookAtLobby({ _int_user_id: 100_286, _str_account: 'player2', ...user });
  for (const path of ['Player/Head/Press', ...taps]) {
    // Each tap is followed by 0.6 seconds, longer than the page's slide of 0.5, so the next one
    // meets a page at rest.
    tap(path);
    pass(0.6);
  }
  return g_pRoomScene.node.getComponentsBelow(FaceChoice)[0];
}

async function crop(width: number, height: number) {
  const { m_pImageEditLayer: view } = await page();
  const address = `data:image/bmp;base64,${bytesToBase64(samplePhoto(width, height))}`;
  // The view is activated first, then given its picture, and dragged last.
  view.node.active = true;
  view.LoadImage(await loadFrame(address), address);
  drag({ x: 480, y: 320 }, { x: -60, y: -40 });
}

export default {
  plain: () => page(),
  member: () =>
    page({
      ...YEAR_MEMBER,
      _str_nick_name_utf8: '名字很长很长的十个字',
      _long_gold: 9_876_543_210,
      _str_mobile: '13800000001',
      _int_user_right: UR_REALNAME | USER_RIGHT_BINDMOBILE,
    }),
  miniGame: inMiniGame(page),
  charm: () => page({}, 'charmNode/ButtonAddGold'),
  sources: async () => {
    (await page()).m_pFaceTypeLayer.ShowLayer(true);
    pass(0.3);
  },
  // Fitting keeps the shape, so the wide picture has room to move only sideways and the tall one
  // only up and down.
  cropWide: () => crop(600, 320),
  cropTall: () => crop(320, 480),
} satisfies Looks;
