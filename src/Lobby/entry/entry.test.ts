/** The way into a room, by real touches against the local server. */
import { expect, onTestFinished, test, vi } from 'vitest';
import { BROADCAST_SECONDS } from '../../../localserver/services/lobby.ts';
import { go, logOnToLobby, openLobby, reaches } from '../../../test/fixtures/lobbyVisit.ts';
import { emptyScene } from '../../../test/fixtures/logonVisit.ts';
import { boxText } from '../../../test/fixtures/messageBox.ts';
import { PATIENCE_MS } from '../../../test/patience.ts';
import { away, drag, isShown, pass, shown, tap, texts, until } from '../../../test/stage.ts';
import { class_game_frame } from '../../base/frame/class_game_frame.ts';
import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import { g_config } from '../../base/global/class_config.ts';
import { g_the_global_data, PLAZA_GOLD } from '../../base/global/class_global_data.ts';
import { US_PLAY } from '../../base/messages/def/GlobalDef.ts';
import { SUB_GR_USER_REQ_LOOK_USER, SUB_GR_USER_REQ_NEW_TABLE } from '../../base/messages/game/CMD_Game.ts';
import { g_the_game_room } from '../../base/room/class_game_room.ts';
import { bind, canvas, registerScenes, sceneName } from '../../engine/index.ts';
import { platform } from '../../platform/index.ts';
import { scenes } from '../../scenes/index.ts';
import { g_pRoomScene, ROOM_LAYER_SHOP } from '../LobbyScene.ts';
import { roomAt, roomsOf } from '../plaza/roomList.ts';

/**
 * Reads the room socket's own status, so the answer depends on the line to the room and not on
 * which scene is being shown.
 */
const isInRoom = () => g_the_game_room._the_game_socket.get_connect_status();

// Follows one entry from the card to the table and back by the Leave button. The steps build on
// each other: the lobby is prodded while the table is up, and the way back is checked last.
test('a card leads to its table behind the loader with the tip of its game, and the lobby is harmless meanwhile', async () => {
  const { server, account } = await logOnToLobby();
  // What was asked of the last room, by a watcher who left while its line was renewed, is not asked of this one.
  g_the_game_room.set_action_type(SUB_GR_USER_REQ_LOOK_USER, 7);
  go('Game106');
  tap('Room106_1');
  // The error names the layer that lies over the second card, so this also proves that the first
  // tap has already blocked the lobby.
  expect(() => tap('Room106_2')).toThrow('LoadingLayer');
  // An answer of the gate that comes in the middle of the entry must not take the room away.
  g_the_global_data.set_self_position(0);
  await until(() => isShown('GameLoadingLayer'));
  // The loader shows the name of the game, the progress and a tip, in that order. The progress is
  // matched by pattern because its number depends on the moment of reading.
  expect(texts('GameLoadingLayer')).toEqual([
    '三人斗地主',
    expect.stringMatching(/^\d+%$/),
    expect.stringContaining('王炸'),
  ]);
  await reaches('GameScene106');
  // A position is the kind of the game times 1000 plus the room, so room 1 of game 106 is 106 *
  // 1000 + 1 = 106001. The gate learns it in its own time, hence the wait.
  await until(() => server.world.gate.positions.get(account.id) === 106_001);

  // The lobby object can still be called while the table is on the stage. Neither a second entry
  // nor its windows and toasts may throw or disturb the room, which the check below confirms to be
  // room 1 still.
  expect(g_pRoomScene.enter_room(roomsOf(106)[1])).toBe(false);
  g_pRoomScene.OnEventPlaza(null, '好友场');
  g_pRoomScene.SwitchLayer(ROOM_LAYER_SHOP, true);
  g_pRoomScene.m_pToastLayer.ShowMsg('无人看见');
  g_pRoomScene.m_pLoadingLayer.ShowLoading(true);
  expect({ isInRoom: isInRoom(), room: g_the_game_room._the_room_data._int_room_id }).toEqual({
    isInRoom: true,
    room: 1,
  });

  // The spy starts after the entry, so it counts just what the return to the lobby sends. Once a
  // reply has stored the day of the tips, HttpGetGameloadingMsg has to stay quiet.
  const asked = vi.spyOn(g_the_web_socket, 'sendWeb');
  tap('Leave');
  await reaches('LobbyScene');
  expect(isShown('Game106')).toBe(true);
  expect(asked.mock.calls.filter(([address]) => address.includes('gameloadingmsg'))).toEqual([]);
  await until(() => !server.world.gate.positions.has(account.id));
});

test('the server refuses a full room and a purse that it knows to be emptier', async () => {
  const { account, isTold } = await logOnToLobby();
  go('Game106');
  // The card of room 7 has to be scrolled in before it can be touched.
  drag('Room106_4', { x: -600 });
  tap('Room106_7');
  await isTold('房间已满，请选择其他房间');

  // Just the server's account is changed. The client still believes in its former gold, so its own
  // limit check lets the tap through and the refusal has to come from the server.
  account.gold = 4000;
  tap('Room106_6');
  expect(await until(boxText)).toContain('需要5000金币');
  // A refusal has to undo the whole attempt: the busy layer goes, the line closes and the room
  // number falls back to 0. Otherwise the next tap on a card would meet a half-finished entry.
  expect({
    isBusy: isShown('LoadingLayer'),
    isInRoom: isInRoom(),
    room: g_the_game_room._the_room_data._int_room_id,
  }).toEqual({ isBusy: false, isInRoom: false, room: 0 });
  // The refusal names a required amount, so serverRefusal has attached a top-up tier to the box,
  // and OK opens that window instead of the shop.
  go('btn_ok');
  expect(texts('FastPayLayer')).toContain('1万金币');
});

test('a player who left a running hand is led back to it, though the gold is now below its limit', async () => {
  const { server, account, launch } = await logOnToLobby();
  go('Game106', 'Room106_3');
  await reaches('GameScene106');
  await until(() => isShown('FreeButtons/ReadyBtn'));
  tap('FreeButtons/ReadyBtn');
  // The hand starts by the server's clock, so each poll moves that clock on by 0.2 seconds. The
  // player's own record may not exist yet, hence the optional access.
  await until(() => {
    server.world.clock.advance(0.2);
    return g_the_game_room.own?.cbUserStatus === US_PLAY;
  });
  // Closes the line without leaving the table, so the server keeps the seat and the hand goes on.
  g_the_game_room.close_room();
  await openLobby();
  // Books the difference, which brings the purse to exactly 2000 whatever the hand has cost: an
  // account with 9500 would be booked -7500.
  server.world.accounts.book(account, { gold: 2000 - account.gold });
  await until(() => texts('Canvas/PanelUser').includes('2000'));

  go('Game106', 'Room106_1');
  // Room 1 was tapped, but the box names the room of the running hand, which is room 3.
  expect(await until(boxText)).toBe('您已经在三人斗地主中级场中游戏，无法进入该房间，是否重连进入原房间？');
  // Answers the box with OK and checks that the player sits in room 3 with the hand still running,
  // not in the room that was tapped. Both ways back use it, so the box has to be open when it is
  // called.
  const returns = async () => {
    tap('btn_ok');
    await reaches('GameScene106');
    expect({ room: g_the_game_room._the_room_data._int_room_id, state: g_the_game_room.own?.cbUserStatus }).toEqual({
      room: 3,
      state: US_PLAY,
    });
  };
  await returns();

  // A reload leaves the player in the lobby, and nobody else tells them that the hand goes on.
  g_the_game_room.close_room();
  await launch();
  await reaches('LobbyScene');
  // After a log-on no other room has been asked for, so the words leave out the part about a room
  // that cannot be entered.
  expect(await until(boxText)).toBe('您正在三人斗地主中级场中游戏，是否重连进入原房间？');
  // Meant for a game that lay there.
  tap(shown('btn_cancel').toWorld());
  // Gives the early touch time to take effect. The OK button that is pressed next is there just
  // because the box ignored that touch on its cancel button.
  pass(0.4);
  await returns();
  g_the_game_room.close_room();
  await openLobby();
  // The position outlives the closed room. Setting the same value again is no news, so the box
  // must not open a second time.
  const { m_nIsInGame: position } = g_the_global_data;
  g_the_global_data.set_self_position(position);
  expect({ position, box: boxText() }).toEqual({ position: 106_003, box: undefined });
});

test('a log-on elsewhere is told in every scene until it is answered, and a long absence does not undo it', async () => {
  const { server, account } = await logOnToLobby();
  const restart = vi.spyOn(platform, 'restart');
  // A second connection of the same account, reduced to what this test needs from it: the account
  // and a spy that records what the gate sends there.
  const elsewhere = { account, send: vi.fn() };
  const isAsked = () => until(() => boxText() === '您的账号在其他设备登录，是否重新登录？');
  server.world.gate.join(elsewhere);
  await isAsked();
  // Cancel closes the box but settles nothing: the same question has to come up again at the
  // table.
  go('btn_cancel', 'Game106', 'Room106_1');
  await reaches('GameScene106');
  await isAsked();
  // A long absence could end in a restart or a fresh log-on, which would push out the other device
  // without the player's consent. Neither may happen while the question is open.
  away(70);
  expect(restart).not.toHaveBeenCalled();
  expect(server.world.gate.has(elsewhere)).toBe(true);
  tap('btn_ok');
  await until(() => g_the_web_socket.m_bIsAuthSuccess);
  // The other device is told to log on again after this player has pressed OK and the gate has
  // accepted the client once more.
  expect(elsewhere.send).toHaveBeenLastCalledWith({ cmd: 'relogin' });
});

test('a friend table that is held open selects the friend tab, whose join button returns to it', async () => {
  const { server, account } = await logOnToLobby();
  const room = roomAt(106_005);
  expect(room && g_pRoomScene.enter_room(room)).toBe(true);
  // Set after enter_room because an entry drops what was asked of an earlier room, as the first
  // test shows.
  g_the_game_room.set_action_type(SUB_GR_USER_REQ_NEW_TABLE);
  await reaches('GameScene106');
  // Renamed because pass is already the stage helper in this file. The number is kept to recognise
  // the same table at the end.
  const { pass: number } = g_the_game_room._the_table_info2;
  await until(() => server.world.gate.positions.has(account.id));
  g_the_game_room.close_room();
  // With the gold tab as the default, the friend tab can be selected just because a table is being
  // held.
  g_the_global_data.set_room_default(PLAZA_GOLD);
  await openLobby();
  const offersWayBack = () => isShown('ButtonFJoin') && texts('ButtonFJoin').includes('返回房间');
  await until(offersWayBack);
  // True means that the attempt has begun, not that a seat was given. The refusal follows as a
  // box, which is cancelled here to reach the join button.
  const goldRoom = roomAt(106_001);
  expect(goldRoom && g_pRoomScene.enter_room(goldRoom)).toBe(true);
  expect(await until(boxText)).toContain('您已经在');
  tap('btn_cancel');
  tap('ButtonFJoin');
  await reaches('GameScene106');
  // The same number proves that the button led back to the held table and did not open another.
  expect(g_the_game_room._the_table_info2.pass).toBe(number);
});

// Two ways for a scene to fail: its name is not registered at all, or its loader rejects. Each has
// its own words, but both must leave the same state behind.
test.each([
  ['that this client does not have', 'NoSuchScene', '该游戏暂未开放，敬请期待'],
  ['that does not load', 'BrokenScene', '游戏加载失败，请检查网络后重试'],
])('a table %s leaves nobody seated in the lobby', async (_, scene, words) => {
  const { isTold } = await logOnToLobby();
  registerScenes({ BrokenScene: () => Promise.reject(new Error('no connection')) });
  g_config.m_MapGameScene.add(106, scene);
  go('Game106', 'Room106_1');
  await isTold(words);
  // The line had been opened before the scene failed, so it has to be closed again. A position
  // other than 0 would make the lobby offer a way back to a table that never appeared.
  expect({
    isInRoom: isInRoom(),
    isLoading: isShown('GameLoadingLayer'),
    position: g_the_global_data.m_nIsInGame,
  }).toEqual({ isInRoom: false, isLoading: false, position: 0 });

  // With the proper scene name back, a neighbouring room opens at once, so the failure has left
  // nothing that blocks the next entry.
  g_config.m_MapGameScene.add(106, 'GameScene106');
  tap('Room106_2');
  await reaches('GameScene106');
});

test('a table whose files are gone has the client start anew, and meanwhile others can be entered', async () => {
  const { isTold } = await logOnToLobby();
  // The mocked return keeps the restart from really running, so the test can go on in the same
  // client.
  const restart = vi.spyOn(platform, 'restart').mockReturnValue();
  registerScenes({ GameScene107: () => Promise.reject(new Error('404')) });
  // Puts the real loaders back even when an expectation fails, because a registration would
  // otherwise outlast this test.
  onTestFinished(() => registerScenes(scenes));
  go('Game107');
  // The first failure is just told, with 0 restarts; the second one for the same game brings the
  // count to 1.
  for (const restarts of [0, 1]) {
    tap('Room107_1');
    await isTold('游戏加载失败，请检查网络后重试');
    expect(restart).toHaveBeenCalledTimes(restarts);
  }
  go('ButtonReturn', 'Game106', 'Room106_1');
  await reaches('GameScene106');
});

test('a room that is lost behind the loader gives the lobby back instead of an empty table', async () => {
  const { server, isTold } = await logOnToLobby();
  // Loses the room while the scene is loading and waits until the client has noticed. The loader
  // itself then succeeds, so the lost line is the one reason left to refuse the table.
  const lost = async () => {
    await server.stop();
    await vi.waitFor(() => expect(isInRoom()).toBe(false), PATIENCE_MS);
    return emptyScene();
  };
  registerScenes({ GameScene106: lost });
  go('Game106', 'Room106_1');
  await isTold('游戏加载失败，请检查网络后重试');
  expect(sceneName()).toBe('LobbyScene');
});

test('a room that is lost in the last moment of the loader is told to the table', async () => {
  await logOnToLobby();
  const frame = new class_game_frame();
  const heard = vi.spyOn(frame, 'on_socket_close');
  // The order is the point: the line closes before the frame is registered as the listener. The
  // table must still hear of the loss, and exactly once.
  const build = () => {
    g_the_game_room._the_game_socket.socket_close();
    g_the_game_room.set_game_frame_callback(frame);
    return bind(canvas([]), frame);
  };
  registerScenes({ GameScene106: async () => ({ build }) });
  go('Game106', 'Room106_1');
  await reaches('GameScene106');
  expect(heard).toHaveBeenCalledOnce();
});

test('the mini-game runtime loads the package of the game first, and tells when that fails', async () => {
  const { device, isTold } = await logOnToLobby({}, 'minigame');
  const loading = vi.spyOn(platform, 'loadSubpackage');
  // Plans a failure for the first request, so the second tap can succeed.
  device.plan('loadSubpackage', 'fail');
  go('Game106', 'Room106_1');
  await isTold('游戏加载失败，请检查网络后重试');
  tap('Room106_1');
  await reaches('GameScene106');
  // Two calls for the same package show that the failed load was not remembered as done.
  expect(loading.mock.calls).toEqual([['Game106'], ['Game106']]);
});

test('the lobby outlives its server: it tells of the failure, and then hears broadcasts and enters again', async () => {
  const { server, isTold } = await logOnToLobby();
  go('Game106');
  await server.stop();
  tap('Room106_1');
  await isTold('与服务器断开连接');
  // The entry fails on a dead line, so the lobby has to stay and the busy layer has to go;
  // otherwise the later tap could not reach the card.
  expect({ scene: sceneName(), isBusy: isShown('LoadingLayer') }).toEqual({ scene: 'LobbyScene', isBusy: false });

  await server.start();
  // The client finds its way back unaided once the server runs again. The test waits for the
  // finished log-on, because broadcasts and the next entry depend on it.
  await until(() => g_the_web_socket.m_bIsAuthSuccess, { speed: 8 });
  server.world.clock.advance(BROADCAST_SECONDS);
  // The health advice has the marquee first, for nearly as long as a wait may last. Heartbeats keep the line up.
  const isHeard = () => {
    server.world.clock.advance(0.1);
    return texts('BroadcastNode').some((line) => line.startsWith('【系统消息】'));
  };
  await until(isHeard, { speed: 8 });
  pass(0.1);
  tap('Room106_1');
  await reaches('GameScene106');
});
