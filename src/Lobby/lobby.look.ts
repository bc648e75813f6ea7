/*
 * Puts the lobby into named states for the look tests. Each entry of the default export is a
 * function that starts from `lookAtLobby`, then taps, passes time or sets data until the state is
 * reached. The entries work on the shared `g_pRoomScene` and `g_the_global_data`, so the opening
 * has to be awaited before either is touched.
 */
import { lookAtLobby, YEAR_MEMBER } from '../../test/fixtures/lobbyLook.ts';
import type { Looks } from '../../test/looks.ts';
import { openScene, pass, tap } from '../../test/stage.ts';
import { g_the_game_aux } from '../base/auxServer/class_game_aux.ts';
import { g_the_global_data } from '../base/global/class_global_data.ts';
import { MEMBER_MONTHLY, struct_broadcast_data } from '../base/lobby_define.ts';
import { Broadcast } from './bars/Broadcast.ts';
import { g_pRoomScene } from './LobbyScene.ts';

const DAY = 86_400;

/**
 * Returns the function that does the work, so nothing runs while the table below is built. Without
 * taps it just opens the lobby and closes the connection.
 */
const after =
  (...taps: string[]) =>
  async () => {
    await lookAtLobby();
    for (const path of taps) {
      tap(path);
      pass(1);
    }
    // Nobody answers here, and the box would say so.
    g_the_game_aux.close();
  };

/**
 * `after(game)` gives a function, hence the second call; the list is scrolled once the tap has
 * opened it.
 */
const lastRooms = (game: string) => async () => {
  await after(game)();
  g_pRoomScene.plaza.m_pSVRoom.scrollToEnd();
};

export default {
  games: after(),
  /** A member with news. */
  member: async () => {
    await lookAtLobby({ ...YEAR_MEMBER, _str_nick_name_utf8: '名字很长很长的一位玩家', _long_gold: 98_765_432 });
    for (const dot of [g_pRoomScene.dayHintH5, g_pRoomScene.firendHint1]) dot.active = true;
    Broadcast.show('【系统消息】欢迎来到棋牌大厅，祝您手气长红！', true);
    pass(3.6);
  },
  /** A later one, with lines of before to read and none on its way. */
  quiet: async () => {
    await lookAtLobby();
    // Queued before the scene is opened again, so that the new scene finds the line already there
    // on its start.
    g_the_global_data.m_qBCData.push_back(new struct_broadcast_data());
    await openScene('LobbyScene');
    pass(0.6);
  },
  manyGames: () => lookAtLobby({}, 205),
  friends: after('CheckBoxDiamond'),
  wayBack: async () => {
    await lookAtLobby();
    g_the_global_data.set_self_position(106_005);
  },
  contest: after('CheckBoxMatch'),
  rooms: after('Game106'),
  lastRooms: lastRooms('Game106'),
  mahjongForTwo: lastRooms('Game298'),
  fewRooms: after('Game311'),
  refused: after('Game298', 'Room298_4'),
  sorting: after('ButtonSort', 'CheckBox_3', 'CheckBox_1'),
  // In seconds, 2.5 days are 216,000.
  expiry: () => lookAtLobby({ _int_member_order: MEMBER_MONTHLY | 2, _int_member_over_time: 2.5 * DAY }),
  loading: async () => {
    await lookAtLobby();
    g_pRoomScene.m_pGameLoadingLayer.show(106);
  },
} satisfies Looks;
