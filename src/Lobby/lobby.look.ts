import { listLocalRooms, roomRecord } from '../../test/fixtures/lobbyData.ts';
import type { Looks } from '../../test/looks.ts';
import { openScene, pass, tap } from '../../test/stage.ts';
import { g_config } from '../base/global/class_config.ts';
import { g_the_global_data, PLAZA_GOLD, TXK_YEAR } from '../base/global/class_global_data.ts';
import { MEMBER_MONTHLY, type struct_global_user_data, struct_room_data } from '../base/lobby_define.ts';
import { g_the_game_room } from '../base/room/class_game_room.ts';
import { Button } from '../engine/index.ts';
import { Broadcast } from './bars/Broadcast.ts';
import { g_pRoomScene } from './LobbyScene.ts';

const DAY = 86_400;

async function lobby(user: Partial<struct_global_user_data> = {}, edition = 298) {
  g_config.init_parameter(edition);
  g_the_global_data.init();
  g_the_global_data.set_room_list(g_the_global_data._str_default_room_list);
  g_the_global_data.set_room_default(PLAZA_GOLD);
  g_the_global_data._the_user_data.reset();
  const purse = { _long_gold: 123_456, _int_diamond: 880, _int_charm: 1200 };
  Object.assign(g_the_global_data._the_user_data, { _str_nick_name_utf8: '小雨点', _int_face_id: 4 }, purse, user);
  g_the_game_room._the_room_data = new struct_room_data();
  listLocalRooms();
  g_the_global_data._vector_room_data.push(...[205, 121, 108, 119, 212, 115].map((kind) => roomRecord(kind, 1)));
  await openScene('LobbyScene');
  pass(0.6);
}

const after =
  (...taps: string[]) =>
  async () => {
    await lobby();
    for (const path of taps) {
      tap(path);
      pass(1);
    }
  };

export default {
  games: after(),
  /** As it looks with all its windows, for a member with news. */
  member: async () => {
    const member = { _int_member_order: 5, _int_member_over_time: 300 * DAY, _str_now_useing_dress: `${TXK_YEAR}` };
    await lobby({ ...member, _str_nick_name_utf8: '名字很长很长的一位玩家', _long_gold: 98_765_432 });
    for (const button of g_pRoomScene.node.getComponentsBelow(Button)) button.enabled = true;
    for (const dot of [g_pRoomScene.dayHintH5, g_pRoomScene.firendHint1]) dot.active = true;
    Broadcast.show('【系统消息】欢迎来到棋牌大厅，祝您手气长红！', true);
    pass(3.6);
  },
  manyGames: () => lobby({}, 205),
  friends: after('CheckBoxDiamond'),
  wayBack: async () => {
    await lobby();
    g_the_global_data.set_self_position(106_005);
  },
  contest: after('CheckBoxMatch'),
  rooms: after('Game106'),
  lastRooms: async () => {
    await after('Game106')();
    g_pRoomScene.plaza.m_pSVRoom.scrollToEnd();
  },
  fewRooms: after('Game311'),
  refused: after('Game298', 'Room298_4'),
  sorting: after('ButtonSort', 'CheckBox_3', 'CheckBox_1'),
  expiry: () => lobby({ _int_member_order: MEMBER_MONTHLY | 2, _int_member_over_time: 2.5 * DAY }),
  loading: async () => {
    await lobby();
    g_pRoomScene.m_pGameLoadingLayer.show(106);
  },
} satisfies Looks;
