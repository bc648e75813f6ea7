/*
 * Sets up the settings page and its panels for the looks, each by opening the page in the lobby
 * and sending one command.
 */
import { inMiniGame, lookAtLobby } from '../../../test/fixtures/lobbyLook.ts';
import { webReply } from '../../../test/fixtures/webReply.ts';
import type { Looks } from '../../../test/looks.ts';
import { pass, tap } from '../../../test/stage.ts';
import { USER_RIGHT_BINDMOBILE } from '../../base/lobby_define.ts';
import { g_pRoomScene } from '../../Lobby/LobbyScene.ts';
import { SettingLayer } from './SettingLayer.ts';

/**
 * The 0.4 s let the opening move on before `then` fills in what the look needs.
 */
const after =
  (command: string, then?: (page: SettingLayer) => void, user = {}) =>
  async () => {
    await lookAtLobby(user);
    tap('ButtonSet');
    const [page] = g_pRoomScene.node.getComponentsBelow(SettingLayer);
    page.OnClickEvent(null, command);
    pass(0.4);
    then?.(page);
  };

const content = '《熊猫棋牌》的程序、图画、文字和声音受著作权法保护。\n\n本软件使用了这些开源作品，谨向作者致谢。';

export default {
  page: after(''),
  editor: after(
    'EditInfo',
    (page) => page.m_pInfoEditLayer.UpdateWord('牌品如人品，输赢都开心。'.repeat(3).slice(0, 30)),
    {
      _int_user_right: USER_RIGHT_BINDMOBILE,
    },
  ),
  miniGame: inMiniGame(after('')),
  binding: after('BindMobile'),
  table: after('gameset'),
  copyright: after('SoftVersion', ({ m_pSoftwareCopyrightLayer: layer }) =>
    layer.on_http_copy_right(null, webReply({ content })),
  ),
} satisfies Looks;
