/** The lobby around its middle: top bar, buttons, marquee, sounds, and the chores of its start. */
import { expect, onTestFinished, test, vi } from 'vitest';
import { roomRecord } from '../../test/fixtures/lobbyData.ts';
import { go, offlineLobby, openLobby } from '../../test/fixtures/lobbyVisit.ts';
import { boxText } from '../../test/fixtures/messageBox.ts';
import { isShown, pass, shown, tap, texts } from '../../test/stage.ts';
import { NotificationCenter } from '../base/events/NotificationCenter.ts';
import { g_the_web_socket } from '../base/gate/class_web_socket.ts';
import { g_the_global_data } from '../base/global/class_global_data.ts';
import { MEMBER_MONTHLY, struct_broadcast_data, struct_receive_web_msg } from '../base/lobby_define.ts';
import { g_the_game_room } from '../base/room/class_game_room.ts';
import * as Words from '../base/vocabulary/index.ts';
import { ifBuilt, node, rgb, Sprite, sound } from '../engine/index.ts';
import { RED_ON_DARK } from '../Public/kit/index.ts';
import { on_http_gameloadingmsg } from './entry/loadingTips.ts';
import { ROOM_LAYER_MISSION } from './LobbyScene.ts';
import { GASHAPON } from './plaza/roomList.ts';
import { promptForUpdate } from './startUp.ts';

const data = g_the_global_data;
const post = NotificationCenter.postNotification;
const DAY = 86_400;
const [ORANGE, GREEN] = [rgb(255, 90, 0), rgb(86, 255, 40)];

test('the top bar follows face, frame, membership and friends, and the room list shows gold and dots too', async () => {
  const lobby = await offlineLobby(() => (data._the_user_data._str_nick_name_utf8 = '小满'));
  const frames = () => ['ImageHeadBack', 'ImageTXK', 'ImageTXKAni'].filter(isShown);
  expect({ texts: texts('Player'), frames: frames() }).toEqual({
    texts: ['小满', '开通会员'],
    frames: ['ImageHeadBack'],
  });

  data.set_self_face(7);
  // The yearly frame is a still picture, `ImageTXK`; the monthly one set further down is the
  // animated `ImageTXKAni`. Just one of the three frame nodes may be visible at a time.
  data.setSelfUseingDress(`${Words.TXK_YEAR}`);
  data.setMemberOverTime(5, 100 * DAY);
  expect(shown('ImageFace').need(Sprite).frame?.label).toBe('textures/lobby/userinfo/user2_07');
  expect({ texts: texts('Player'), frames: frames(), color: shown('TextNick').color }).toEqual({
    texts: ['小满', '年5', '特权'],
    frames: ['ImageTXK'],
    color: RED_ON_DARK,
  });
  data.setSelfUseingDress(`${Words.TXK_MOON}`);
  expect(frames()).toEqual(['ImageTXKAni']);

  // Set before the post, because the lobby reads this field and ignores the 0 that comes with the
  // message.
  data.m_iNewMessageType = 1;
  post(Words.MSG_UPDATE_FRIEND_RED_FLAG, 0);
  lobby.dayHintH5.active = true;
  go('Game106');
  data.set_self_gold(2_500_000);
  // Large amounts are shown in units of 万, ten thousand: 2,500,000 / 10,000 = 250.
  expect(texts('Counter')).toEqual(['250万']);
  // The first dot was lit by the message and the second by hand; the notice dot, which nobody lit,
  // shows that they do not share a state.
  expect(['ButtonFriend/Hint', 'ButtonDay/Hint', 'ButtonNotice/Hint'].map(isShown)).toEqual([true, true, false]);
});

test('a membership that is about to end is told with its time, until the player silences it for the day', async () => {
  const lobby = await offlineLobby();
  // Closes the tip of the case before, so that a tip seen afterwards belongs to this one. The
  // result is `false` without a tip, otherwise its time and colour.
  const tipFor = (order: number, left: number) => {
    lobby.expiryTip.close();
    data.setMemberOverTime(order, left);
    lobby.expiryTip.checkMemberExpire();
    return isShown('vipOverTimeTip') && [...texts('time'), shown('time').color];
  };
  // The flag marks a monthly membership; the bare 1 in the later cases is one without it, which is
  // warned about much earlier.
  const month = MEMBER_MONTHLY | 1;
  // Each limit is tried on both sides or right on it. Monthly: up to 3 days is orange, up to 7
  // green, beyond that silent. Without the flag the limits are 7 and 30 days. One second over 3
  // days still reads "3 天" but is already green, so the colour follows the seconds and not the
  // rounded text. Nothing left means no tip.
  const cases = [
    [month, 60, ['60 秒', ORANGE]],
    [month, 61, ['1分钟', ORANGE]],
    [month, DAY, ['24小时', ORANGE]],
    [month, 3 * DAY, ['3 天', ORANGE]],
    [month, 3 * DAY + 1, ['3 天', GREEN]],
    [month, 7 * DAY + 1, false],
    [1, 30 * DAY + 1, false],
    [1, 0, false],
    [1, 30 * DAY, ['30 天', GREEN]],
    [1, 7 * DAY, ['7 天', ORANGE]],
  ] as const;
  expect(cases.map(([order, left]) => tipFor(order, left))).toEqual(cases.map(([, , tip]) => tip));

  // The last case leaves 7 days in the shared data, so a new lobby shows the tip by itself.
  // `Later` is tapped there, and the lobby after it has to stay silent with the same data.
  await openLobby();
  go('qiangweisai_goumaidi/tip', 'Later');
  await openLobby();
  expect(isShown('vipOverTimeTip')).toBe(false);
});

test('a button builds and opens its window with a sound, and the back key closes it', async () => {
  const lobby = await offlineLobby();
  const heard: string[] = [];
  sound.watch((clip) => heard.push(clip));
  // The watcher belongs to the whole engine, so it is taken off even when an expectation fails.
  onTestFinished(() => sound.watch(undefined));
  // `ifBuilt` asks without building, which is why the window is not read from the lobby until the
  // button has been tapped.
  expect(ifBuilt(lobby, 'm_pShopLayer')).toBeUndefined();
  go('ButtonProp');
  const shop = lobby.m_pShopLayer;
  expect({ isFromOutside: shop.isFromOutside, showsProps: shop.exchangePropNode.node.active, heard }).toEqual({
    isFromOutside: true,
    showsProps: true,
    heard: ['sound/Effect/button'],
  });
  data.set_effects_volume(0);
  // The key has to be used up by the open shop. A box here would mean that the lobby had heard it
  // as well.
  post(Words.MSG_KEY_BACK_PRESS);
  pass(1);
  expect({ isOpen: shop.node.active, box: boxText() }).toEqual({ isOpen: false, box: undefined });
  lobby.m_pLoadingLayer.ShowLoading(false);
  // Counted before the tap: with the volume at 0 the number must be the same afterwards, though
  // the window opens as before.
  const sounds = heard.length;
  go('ButtonAddGold');
  expect({ isFromOutside: shop.isFromOutside, isOpen: shop.node.active, sounds: heard.length }).toEqual({
    isFromOutside: false,
    isOpen: true,
    sounds,
  });
});

test('the plaza clicks once for every tap, and not for a tab that is chosen without one', async () => {
  const heard: string[] = [];
  sound.watch((clip) => heard.push(clip));
  onTestFinished(() => sound.watch(undefined));
  await offlineLobby();
  // This makes the plaza choose its tab from code, the case in which no click may be heard.
  post(Words.MSG_RETURN_TO_PLAZA);
  expect(heard).toEqual([]);
  go('CheckBoxDiamond', 'ButtonFGold');
  // One sound for each of the two taps; a tab that clicked again on its own change would make it
  // three.
  expect(heard).toEqual(['sound/Effect/button', 'sound/Effect/button']);
});

test('the exchange window slides in and out, and never hears of an arrival that was called off', async () => {
  const lobby = await offlineLobby();
  const exchange = lobby.m_pMissionLayer;
  const [window, arrived] = [exchange.node, vi.spyOn(exchange, 'OnMissionActionCallBack')];
  // Starts a slide, lets the time run and reports whether the window is visible, its height and
  // how many arrivals have been told so far.
  const after = (show: boolean, seconds: number) => {
    lobby.SwitchLayer(ROOM_LAYER_MISSION, show);
    pass(seconds);
    return [window.active, window.y, arrived.mock.calls.length];
  };
  // Stopped on its way in after 0.2 seconds. The next line turns it round and waits 0.5 more, long
  // enough for the first slide to have ended, and still expects 0 arrivals.
  after(true, 0.2);
  expect(after(false, 0.5)).toEqual([false, 640, 0]);
  expect(after(true, 0.5)).toEqual([true, 0, 1]);
});

test.each([
  ['web', 298, false, ['ButtonBank', 'ButtonShop', 'ButtonSort', 'Button_Promote', 'PanelSetH5']],
  ['web', 298, true, ['ButtonShop', 'Button_Promote', 'PanelSetH5']],
  ['android', 299, true, ['Button_Promote', 'PanelSetH5']],
  ['minigame', 298, false, ['ButtonBank', 'ButtonShop', 'ButtonSort', 'ButtonRedBag', 'PanelSet2']],
] as const)(
  'on %s, edition %i, unreleased %s: only what may be offered is shown',
  async (kind, edition, isNew, seen) => {
    // Raising the program's version by one before the lobby opens is what makes the edition count
    // as unreleased.
    await offlineLobby(() => isNew && data._int_game_version++, kind, edition);
    // `filter` keeps this order, so the lists in the table above have to be written in it too.
    const all = ['ButtonBank', 'ButtonShop', 'ButtonSort', 'Button_Promote', 'ButtonRedBag', 'PanelSet2', 'PanelSetH5'];
    expect(all.filter(isShown)).toEqual(seen);
  },
);

test('the capsule stands on the shelf only where the servers have its room', async () => {
  await offlineLobby();
  go('Game106');
  expect(['ButtonBill', 'ButtonND'].map(isShown)).toEqual([true, false]);
  // The room list outlives the lobby, so the record is added to it and a second lobby is opened to
  // build its shelf from it.
  data._vector_room_data.push(roomRecord(GASHAPON, 1));
  await openLobby();
  go('Game106');
  expect(isShown('ButtonND')).toBe(true);
});

test('marquee lines follow each other at their distance and run once; the advice comes only after a logon', async () => {
  // A start tick other than 0 stands for a fresh logon. The lobby sets it back to 0 in `start`, so
  // the second one below gives no advice.
  await offlineLobby(() => (data.m_nStartTick = 1));
  expect(texts('Strip')).toEqual([expect.stringContaining('健康游戏忠告')]);
  await openLobby();
  expect(isShown('BroadcastNode')).toBe(false);
  // The way to the list is there when there are lines to read.
  data.add_broadcast_data(new struct_broadcast_data());
  await openLobby();
  expect({ isOpen: isShown('BroadcastNode'), running: texts('Strip') }).toEqual({ isOpen: true, running: [] });

  // Sends a line the way the servers' news arrives and returns the newest node on the strip, or an
  // empty node when nothing was added.
  const say = (line: Partial<struct_broadcast_data>) => {
    post(Words.MSG_UPDATE_NEW_BROADCAST, new Words.NotifyData(-1, Object.assign(new struct_broadcast_data(), line)));
    return shown('Strip').children.at(-1) ?? node('');
  };
  const first = say({ _str_msg: '维护' });
  // A line with a nickname is a player's and white; without one it is the system's and red. The
  // line break becomes a space, as the strip has a single row.
  const second = say({ _int_numid: 7, _str_nickname: '小满', _str_msg: '大家\n好' });
  expect({ texts: texts('Strip'), first: first.color, second: second.color }).toEqual({
    texts: ['【系统消息】维护', '小满 说：大家 好'],
    first: RED_ON_DARK,
    second: '#FFFFFF',
  });
  // Lines run 60 units a second, and x = 0 is the strip's right edge. A line is gone when it has
  // covered its starting x, the strip's width and its own width.
  const seconds = (second.x + shown('Strip').width + second.width) / 60;
  pass(5);
  expect(second.x - first.x - first.width).toBeCloseTo(30);
  // With the 5 seconds above this makes `seconds - 0.1`, so the second line has 6 units to go. The
  // 0.2 further down carries it over the end.
  pass(seconds - 5.1);
  // The second line's end is far to the left by now, so a new one does not queue behind it but
  // starts 30 right of the edge.
  expect({
    isFirstGone: first.destroyed,
    isSecondGone: second.destroyed,
    thirdX: say({ _str_msg: '又来了' }).x,
  }).toEqual({ isFirstGone: true, isSecondGone: false, thirdX: 30 });
  pass(0.2);
  expect(second.destroyed).toBe(true);
});

test('loading tips are asked two games a page; a bad reply is told and leaves the day open', async () => {
  // Nothing is sent; the addresses are only recorded, and the replies are handed in below.
  const asked = vi.spyOn(g_the_web_socket, 'sendWeb').mockReturnValue();
  onTestFinished(() => asked.mockRestore());
  const lobby = await offlineLobby(() => {
    data._vector_room_data = data._vector_room_data.filter((room) => room._int_game_id < 200);
  });
  // Other requests of the lobby's start go through the same call; those without a page number give
  // an empty list and drop out.
  expect(asked.mock.calls.flatMap(([address]) => /page=(\d)/.exec(address)?.[1] ?? [])).toEqual(['1', '2']);

  // Hands a reply to the handler with the lobby as its `this`. The box is closed after reading, so
  // the next reply cannot be credited with an old text.
  const told = (result: string, flag = 0) => {
    on_http_gameloadingmsg.call(lobby, null, Object.assign(new struct_receive_web_msg(), { flag, result }));
    const text = boxText();
    if (text) tap('btn_sure');
    return text;
  };
  // Four ways to fail: the request itself, text that is not JSON, a refusal with its code, and
  // data of the wrong shape.
  expect([told('', 3), told('<html>'), told('{"rescode":7,"resmsg":"忙"}'), told('{"rescode":0,"resdata":5}')]).toEqual(
    ['获取游戏加载信息失败...(3)', '解析游戏加载信息失败...', '忙(7)', '解析游戏加载信息时发生错误...'],
  );
  // Still 0 after four failures, so the tips count as not yet fetched today.
  expect(data.get_gameloadingmsg_day()).toBe(0);
  // An empty entry and a game without text must not spoil the good entry that follows them.
  expect(told('{"rescode":0,"resdata":[null,{"gameid":107},{"gameid":106,"content":"先出小牌"}]}')).toBeUndefined();
  for (const kind of [106, 107]) lobby.m_pGameLoadingLayer.show(kind);
  expect({ tip: texts('TipBack'), day: data.get_gameloadingmsg_day() }).toEqual({
    tip: ['先出小牌'],
    day: data.get_day(),
  });
});

test('the cache is cleared after a week, and the box about it is gone by the first frame', async () => {
  const protocolAfter = async (days: number) => {
    await offlineLobby(() => {
      data.set_curr_protocol_id(9);
      data.set_cache_clear_day(data.get_day() - days);
    });
    // The protocol id falling from 9 to 1 is the sign that the clearing ran; the middle number is
    // the days since the last one.
    return [data.get_curr_protocol_id(), data.get_day() - data.get_cache_clear_day(), boxText()];
  };
  // As many days back as today's number puts the stored day at 0, which means no clearing yet:
  // today is noted, but nothing is cleared.
  expect(await protocolAfter(data.get_day())).toEqual([9, 0, undefined]);
  expect(await protocolAfter(6)).toEqual([9, 6, undefined]);
  expect(await protocolAfter(7)).toEqual([1, 0, undefined]);
});

test('a needed update is urged by every lobby, an optional one once a day; the room from before a replay comes back once', async () => {
  const lobby = await offlineLobby();
  const prompts = vi.spyOn(lobby.m_pUpdateLayer, 'ShowLayer');
  // The flags pile up in the shared data, so an empty entry asks again with those before it. The
  // optional update prompts once, the needed one on both of its turns.
  for (const flags of [{}, { m_bHasNewVersion: true }, {}, { m_bMustUpdate: true }, {}]) {
    Object.assign(data, flags);
    promptForUpdate(lobby);
  }
  expect(prompts.mock.calls).toEqual([[], [1], [1]]);

  const [before, next] = [roomRecord(106, 3), roomRecord(106, 1)];
  g_the_game_room._the_room_data = before;
  // Puts a replay's room in place of `before`; the next lobby ends the replay as it loads and has
  // to bring `before` back.
  g_the_game_room.beginReplay(298, 5);
  await openLobby();
  expect({ room: g_the_game_room._the_room_data, station: before._int_station, isReplay: data._bool_replay }).toEqual({
    room: before,
    station: 1,
    isReplay: false,
  });
  // With the replay over, another new lobby must leave the current room alone and not restore
  // `before` a second time.
  g_the_game_room._the_room_data = next;
  await openLobby();
  expect(g_the_game_room._the_room_data).toBe(next);
});
