import { expect, onTestFinished, test, vi } from 'vitest';
import { useGate, useOpenGate } from '../../../test/fixtures/fakeGate.ts';
import { NotificationCenter } from '../events/NotificationCenter.ts';
import { g_the_global_data as data } from '../global/class_global_data.ts';
import * as Gate from '../messages/CMD_Gate.ts';
import { MSG_CONFIG_REFUSED, MSG_GET_CONFIG_FINISH, SCENE_NULL, SCENE_ROOM } from '../vocabulary/index.ts';

test('the configuration is asked for until it has come, also on later lines', () => {
  const { gate, lines, line, reply, pump, posted } = useGate();
  const asked = () =>
    line()
      .packets.splice(0)
      .filter(({ sub }) => sub === Gate.SUB_GG_GATE_WEB).length;
  gate.m_bGetConfig = true;
  gate.init();
  line().open();
  expect(asked()).toBe(1);
  line().fail();
  line().open();
  expect({ asked: asked(), lines: lines.length }).toEqual({ asked: 1, lines: 2 });
  reply(0, { rescode: 3, resmsg: '维护中' });
  pump(3);
  reply(1, { rescode: 3, resmsg: '维护中' });
  pump(3);
  expect({ asked: asked(), refused: posted(MSG_CONFIG_REFUSED), finished: posted(MSG_GET_CONFIG_FINISH) }).toEqual({
    asked: 2,
    refused: 2,
    finished: 0,
  });
  reply(2, { rescode: 0, resdata: [] });
  pump(20);
  expect({ asked: asked(), refused: posted(MSG_CONFIG_REFUSED), finished: posted(MSG_GET_CONFIG_FINISH) }).toEqual({
    asked: 0,
    refused: 2,
    finished: 1,
  });
});

test('at play a service that fails is asked once a minute, and after a new start at once', () => {
  const { gate, line, reply, pump } = useGate();
  data.set_curr_scene(SCENE_ROOM);
  onTestFinished(() => data.set_curr_scene(SCENE_NULL));
  gate.m_bGetConfig = true;
  gate.init();
  line().open();
  pump(3.1);
  const askedWithin = (seconds: number, id: number) => {
    reply(id, '', 4);
    line().packets.length = 0;
    pump(seconds);
    return line().packets.filter(({ sub }) => sub === Gate.SUB_GG_GATE_WEB).length;
  };
  expect([0, 1, 2].map((id) => askedWithin(60, id))).toEqual([1, 1, 1]);
  gate.init();
  expect(askedWithin(3.1, 3)).toBe(1);
});

test.each([
  ['', 4, MSG_GET_CONFIG_FINISH, '获取配置数据失败(4)', []],
  ['<html>', 0, MSG_GET_CONFIG_FINISH, '获取配置数据失败(parse)', []],
  [{ rescode: 3, resmsg: '维护中' }, 0, MSG_CONFIG_REFUSED, '维护中(3)', []],
  [{ rescode: 0, mv: '9999' }, 0, MSG_GET_CONFIG_FINISH, undefined, ['解析配置信息时发生错误...']],
  [{ rescode: 0, resdata: [], extrainfo: '{' }, 0, MSG_GET_CONFIG_FINISH, undefined, []],
])('the configuration %j with flag %i changes nothing', (result, flag, event, words, texts) => {
  const { gate, reply, boxes } = useOpenGate();
  const posts = vi.mocked(NotificationCenter.postNotification).mockClear();
  gate.HttpGetSQL();
  reply(0, result, flag);
  expect({ posts: posts.mock.calls, boxes: boxes(), mustUpdate: data.m_bMustUpdate }).toEqual({
    posts: [[event, words]],
    boxes: texts,
    mustUpdate: false,
  });
});

test('a full configuration sets versions, games, fees and switches', () => {
  const { gate, reply } = useOpenGate();
  const hlist = [{ kindid: 106, exp: 3.05 }, { kindid: 110, exp: 3.5 }, { kindid: 298, exp: 1.12, exp2: 2 }, null];
  const extrainfo = JSON.stringify({ hlist, delroomlist: '311,999', bm: '500', face: 0 });
  gate.HttpGetSQL();
  reply(0, { rescode: 0, resdata: [], bv: 600, mv: '518', config: { lv: 3, av: '520' }, extrainfo });
  expect(data).toMatchObject({
    _str_release_server_version: '600',
    _str_loading_server_version: '3',
    _str_room_list: '298,106,107,315',
    m_bMustUpdate: true,
    m_bHasNewVersion: true,
    m_nBaseMul: 500,
    m_nShowUrlFace: 0,
  });
  const entries = [106, 110, 298].map((kind) => [data.m_MapHideList.find(kind), data.m_MapGameDiamondFee.find(kind)]);
  expect(entries).toEqual([
    [3.05, '05'],
    [3.5, null],
    [2, '12'],
  ]);
});
