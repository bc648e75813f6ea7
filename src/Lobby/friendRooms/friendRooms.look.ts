/*
 * Supplies named views of the friend room windows, each a function that brings the lobby into one
 * state. `opened` sets up a lobby, names the fees, opens a window and performs the taps in turn.
 * `form` and `drumlow` build on it for the two create-room forms, and `inDrumlow` adds the rooms
 * that the second one needs.
 */
import { roomRecord } from '../../../test/fixtures/lobbyData.ts';
import { inMiniGame, lookAtLobby, YEAR_MEMBER } from '../../../test/fixtures/lobbyLook.ts';
import type { Looks } from '../../../test/looks.ts';
import { pass, tap } from '../../../test/stage.ts';
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { g_pRoomScene, type LobbyScene } from '../LobbyScene.ts';

const opened =
  (open: (scene: LobbyScene) => unknown, taps: string[] = [], ...setting: Parameters<typeof lookAtLobby>) =>
  async () => {
    await lookAtLobby(...setting);
    // '24' means 2 diamonds for four hands and 4 for eight. It has to be in place before the
    // window is opened, as the prices are read when a page is drawn.
    for (const kind of [298, 299, 106, 110, 205]) g_the_global_data.m_MapGameDiamondFee.add(kind, '24');
    open(g_pRoomScene);
    for (const path of taps) {
      // Time passes before each tap, and once more after the last, so that a tap meets the window
      // as the previous step left it.
      pass(0.4);
      tap(path);
    }
    pass(0.4);
  };

const form = (kind: number, ...taps: string[]) =>
  opened((scene) => scene.m_pRule298Layer.ShowLayer(true, false, kind), taps);

function inDrumlow(open: (scene: LobbyScene) => unknown, ...taps: string[]) {
  const withRooms = (scene: LobbyScene) => {
    // The rooms are added before the window opens, because the form decides on its tabs while it
    // is being shown.
    g_the_global_data._vector_room_data.push(
      ...[205, 108, 212, 102].map((game) => roomRecord(game, 5, { _int_station: 5 })),
    );
    open(scene);
  };
  return opened(withRooms, taps, { _int_experience: 100 }, 205);
}

/**
 * Goes through `show`, so a kind such as 110 lands on the landlord page with two players.
 */
const drumlow = (kind: number, ...taps: string[]) =>
  inDrumlow((scene) => scene.m_pAllRuleLayer.show(true, kind), ...taps);

export default {
  keypad: opened((scene) => scene.m_pKeyboardLayer.ShowLayer(true), ['Key_4', 'Key_5', 'Key_0']),
  mahjong: form(298),
  variant: form(298, 'TabMMJ', 'style_2/Toggle'),
  customBase: form(298, 'base_custom/Toggle', 'Key_2', 'Key_5'),
  landlord: form(106),
  drumlow205: drumlow(205),
  drumlow108: drumlow(108, 'syfb/Help'),
  drumlow212: drumlow(212),
  drumlow110: drumlow(110),
  drumlowGuests: inDrumlow((scene) => scene.m_pFriendLayer.SelectGameLayer.SetValue([7])),
  elmsby: opened((scene) => scene.m_pRule298Layer.ShowLayer(true, false, 299), [], {}, 299),
  quota: opened((scene) => scene.m_pJuShuVipTipNode.showNode('year')),
  sync: inMiniGame(opened((scene) => scene.showSyncWXNode(true, 1))),
  privileges: opened((scene) => scene.m_pVipIntroduceLayer.showLayer(true)),
  member: opened((scene) => scene.m_pVipIntroduceLayer.showLayer(true), [], YEAR_MEMBER),
} satisfies Looks;
