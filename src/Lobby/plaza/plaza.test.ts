/** The lobby's middle: tabs, tiles, cards and the order of the games. */
import { expect, test, vi } from 'vitest';
import { roomRecord } from '../../../test/fixtures/lobbyData.ts';
import { go, offlineLobby, openLobby, pieces } from '../../../test/fixtures/lobbyVisit.ts';
import { boxText } from '../../../test/fixtures/messageBox.ts';
import { drag, isShown, pass, resize, shown, tap, texts } from '../../../test/stage.ts';
import { NotificationCenter } from '../../base/events/NotificationCenter.ts';
import { g_the_global_data, MSG_KEY_BACK_PRESS, MSG_RETURN_TO_PLAZA } from '../../base/global/class_global_data.ts';
import { ROOMMODE_NOCHEAT } from '../../base/messages/def/GlobalDef.ts';
import { Sprite, Toggle } from '../../engine/index.ts';
import { platform } from '../../platform/index.ts';

/**
 * Works through the fixtures' stage: a test puts records into the shared global data, opens a
 * lobby, taps or drags pieces by their node names, and compares names, texts, opacity and picture
 * labels with what it expects. `data` is the object the lobby code itself reads, so a change made
 * here shows up in the next list that is built. Time on the stage moves by `pass`, which lets a
 * test stop in the middle of a fade.
 */
const data = g_the_global_data;
const pictureAt = (path: string) => shown(path).need(Sprite).frame?.label;

test('each tab shows its field and its money, and the next lobby opens on the same tab', async () => {
  await offlineLobby(() =>
    Object.assign(data._the_user_data, { _long_gold: 123_456, _int_diamond: 123_456, _int_charm: 7 }),
  );
  const fields = ['RoomList', 'FriendField', 'MatchField'];
  const tabs = [
    ['CheckBoxDiamond', 'FriendField', '123456'],
    ['CheckBoxMatch', 'MatchField', '7'],
    ['CheckBoxGold', 'RoomList', '12.3万'],
  ];
  // The checks look at a second lobby, opened after the tab was chosen, so the choice has to
  // outlive the first one. Gold is shortened, 123456 to 12.3万, while the same number of diamonds
  // is written out.
  for (const [tab, field, money] of tabs) {
    go(tab);
    const lobby = await openLobby();
    expect({
      fields: fields.filter(isShown),
      counter: texts('Counter'),
      isTicked: shown(tab).need(Toggle).checked,
    }).toEqual({ fields: [field], counter: [money], isTicked: true });
    // The contest's panel waits for a server, and there is none.
    lobby.m_pLoadingLayer.ShowLoading(false);
  }
  go('CheckBoxDiamond');
  // Changed while the tab is open: the counter must follow without a new lobby.
  data.set_self_diamond(5);
  expect({ counter: texts('Counter'), opacity: shown('FriendField').opacity }).toEqual({
    counter: ['5'],
    opacity: 255,
  });
  go('ButtonFGold');
  expect(pieces()).toEqual(['Game298', 'Game106', 'Game107', 'Game311', 'Game315']);
});

test('a game gets a tile only with an ordinary room, and with the experience that the hide list asks', async () => {
  await offlineLobby(() => {
    data._the_user_data._int_experience = 1000;
    // With 1000 experience, 106 passes because its limit is just reached and 107 fails by one. 999
    // is no limit but the mark for hidden from everyone, so 298 stays away although 1000 is more.
    for (const [kind, experience] of Object.entries({ 298: 999, 106: 1000, 107: 1001 }))
      data.m_MapHideList.add(kind, experience);
    // Every room of 311 gets station 7, which leaves the game without an ordinary room. 315 is
    // untouched and has no entry in the hide list, so it keeps its tile.
    for (const room of data._vector_room_data) if (room._int_game_id === 311) room._int_station = 7;
  });
  expect(pieces()).toEqual(['Game106', 'Game315']);
});

test('a room list holds the rooms that suit, then the companion and the friend room, and changes no record', async () => {
  // The records are frozen at the end of the chain; in a module a write to a frozen object throws,
  // so a list that altered its records would fail the test.
  const rooms = [
    roomRecord(106, 1, { _int_station: 0, _str_rule: '{"desc":"first"}' }),
    roomRecord(106, 2, { _int_station: 5 }),
    roomRecord(106, 3, { _int_station: 7, _int_room_mode: ROOMMODE_NOCHEAT }),
    roomRecord(106, 4, { _str_rule: '{broken' }),
    roomRecord(106, 5, { _str_rule: '{"maxversion":105}' }),
    roomRecord(106, 6, { _int_station: 109 }),
    roomRecord(106, 7, { _int_station: 110 }),
    roomRecord(106, 8, { _str_rule: '{"roompic":0,"desc":"hidden"}' }),
    roomRecord(110, 1),
    roomRecord(110, 2),
    roomRecord(115, 1, { _int_station: 5, _int_room_mode: ROOMMODE_NOCHEAT }),
    roomRecord(115, 2, { _int_station: 7 }),
    roomRecord(298, 6, { _str_rule: '{"roompic":1}' }),
  ].map((room) => Object.freeze(room));
  const lobby = await offlineLobby(() => (data._vector_room_data = rooms));
  go('Game106');
  // Room 2 falls out by its friend station, 4 by its unreadable rule and 7 because special
  // stations end at 109. Room 3 has a high station too, but its no-cheat mode lets it in. Of the
  // two rooms of 110 the companion is the last with station 1, hence Room110_2.
  expect(pieces()).toEqual([
    'Room106_1',
    'Room106_3',
    'Room106_5',
    'Room106_6',
    'Room106_8',
    'Room110_2',
    'FriendRoom',
  ]);
  expect({ first: texts('Room106_1'), last: texts('Room106_8'), title: texts('Title') }).toEqual({
    first: ['first'],
    last: [],
    title: ['三人斗地主'],
  });
  // Ordinary cards carry their picture on a Level child; the special station and the rule's
  // "roompic" change the picture of the button itself.
  const pictures = [
    'Room106_1/ButtonRoom/Level',
    'Room106_3/ButtonRoom/Level',
    'Room106_6/ButtonRoom',
    'Room106_8/ButtonRoom',
  ];
  expect(pictures.map((path) => pictureAt(path)?.split('/').at(-1))).toEqual([
    'room_1',
    'room_6',
    'room_back_04',
    'room_erren',
  ]);

  const listedAt = (version: number) => {
    data._int_game_version = version;
    lobby.SwitchLayer(106, true);
    return pieces().includes('Room106_5');
  };
  // Room 5 has "maxversion" 105: 104 is below it and 111 is above the last capped version, 110, so
  // both list the room. 105 and 110 are the two ends of the hidden span.
  expect([104, 105, 110, 111].map(listedAt)).toEqual([true, false, false, true]);
  lobby.SwitchLayer(115, true);
  // For 115 the station alone decides: room 1 has the friend station and is dropped in spite of
  // its no-cheat mode, while station 7 is accepted. No companion is set for this game.
  expect(pieces()).toEqual(['Room115_2', 'FriendRoom']);
  lobby.SwitchLayer(298, true);
  expect(pictureAt('Room298_6/ButtonRoom')).toBe('lobby/room/room_ermj');
});

test('the panels come back from a room list however it is left, also in the middle of their fade', async () => {
  await offlineLobby();
  const back = () => NotificationCenter.postNotification(MSG_KEY_BACK_PRESS);
  const ways = [() => tap('ButtonReturn'), back, () => NotificationCenter.postNotification(MSG_RETURN_TO_PLAZA)];
  for (const [i, leave] of ways.entries()) {
    tap('Game107');
    // Leaves 0.1, 0.3 and 0.5 seconds after the tap, a different moment for each way out. The full
    // second afterwards lets the return finish before the opacities are read.
    pass(0.1 + i * 0.2);
    leave();
    pass(1);
    expect(['Canvas/PanelUser', 'ImageRoomTypeBack'].map((path) => shown(path).opacity)).toEqual([255, 255]);
    expect(['NormalRoomLayer', 'ImageBottomBack', 'TipNode'].filter(isShown)).toEqual([]);
  }
  // The spy keeps the platform from really quitting. With no room list open, the same back message
  // now brings up the question instead of a return.
  const quit = vi.spyOn(platform, 'quit').mockReturnValue();
  back();
  expect(boxText()).toBe('是否确定退出游戏？');
  go('btn_ok');
  expect(quit).toHaveBeenCalledOnce();
});

test('the friend-room card, reached by dragging on any screen, leads to the friend tab and the form of its game', async () => {
  const lobby = await offlineLobby();
  vi.spyOn(lobby.m_pRule298Layer, 'ShowLayer');
  go('Game106');
  resize(1386, 640);
  drag('Room106_4', { x: -700 });
  go('FriendRoom');
  resize();
  // The way leads over the game tiles: they are on view first, and the friend tab follows within
  // the next 0.6 seconds.
  expect(isShown('Game106')).toBe(true);
  pass(0.6);
  expect(isShown('FriendField')).toBe(true);
  expect(lobby.m_pRule298Layer.ShowLayer).toHaveBeenCalledWith(true, false, 106, []);
});

test('picked games come first, in the order of the picks; closing keeps the picks and reset drops them', async () => {
  // Hiding 107 leaves four games to sort, 298, 106, 311 and 315, as boxes 0 to 3.
  await offlineLobby(() => data.m_MapHideList.add(107, 999));
  // One character for each box: the last of its number picture's label, or a dash where no number
  // is shown.
  const places = () =>
    [0, 1, 2, 3]
      .map((i) => (isShown(`CheckBox_${i}/Image_num`) ? pictureAt(`CheckBox_${i}/Image_num`)?.at(-1) : '-'))
      .join('');
  go('ButtonSort', 'CheckBox_1', 'Reset', 'OK');
  expect(data.get_room_list()).toBe('298,106,107,311,315');

  go('ButtonSort', 'CheckBox_1', 'CheckBox_3', 'CheckBox_2');
  // Picking boxes 1, 3 and 2 numbers them 1, 2 and 3, which reads as -132 in box order.
  expect({ places: places(), hasMore: isShown('CheckBox_4') }).toEqual({ places: '-132', hasMore: false });
  go('CheckBox_1', 'ImageBack/Close', 'ButtonSort');
  // Taking back box 1 moves the others up: box 3 becomes first and box 2 second, and closing
  // without OK has kept that.
  expect(places()).toBe('--21');
  go('OK');
  expect(pieces()).toEqual(['Game315', 'Game311', 'Game298', 'Game106']);
  // The stored order also holds the hidden 107, so the game still has a place should it be listed
  // again.
  expect(data.get_config_value('room_list')).toBe('315,311,298,106,107');
  go('ButtonSort');
  expect(places()).toBe('----');
});
