import { expect, test, vi } from 'vitest';
import { atBills, billIn, listAfter, playToEnd, startReplay } from '../../../test/fixtures/billVisit.ts';
import { go, reaches } from '../../../test/fixtures/lobbyVisit.ts';
import { isShown, pass, tap, texts, until } from '../../../test/stage.ts';
import { state } from '../../base/global/state.ts';
import { g_the_game_room as room } from '../../base/room/class_game_room.ts';
import { g_the_class_record } from '../../base/room/class_record.ts';
import { sceneName } from '../../engine/index.ts';

vi.setConfig({ testTimeout: 120_000 });

/** As the newest three bills of either sort stand. */
const SCENES = ['GameScene110', 'GameScene106', 'GameScene'];
const tip = () => texts('ReplayLayer/ImageBack/Text_Tip')[0];
const belongings = () =>
  structuredClone([{ ...state._the_user_data, _int_member_over_time: 0 }, state._vector_room_data]);

test.for([0, 1, 2])('the series in row %i ends with the totals of its bill, which add up to 0', async (row) => {
  await atBills();
  const scores = [...billIn(row).vWinLose];
  expect(scores.reduce((sum, score) => sum + score)).toBe(0);
  await startReplay(row, SCENES[row]);
  await playToEnd();
  expect(texts('EndLayer').map(Number)).toEqual(expect.arrayContaining(scores));
  pass(8);
  expect(tip()).toBe('进度：100%，速度：X4');
  go('Button_Close');
  await reaches('LobbyScene');
});

test.for([0, 1, 2])('the gold hand in row %i can be paused, stays when over, and leaves all as it was', async (row) => {
  await atBills();
  await listAfter('Sorts/Gold');
  const [before, record] = [belongings(), room._the_room_data];
  await startReplay(row, SCENES[row]);
  pass(4);
  tap('Button_Pause');
  const played = room._int_cur_byte;
  pass(60);
  expect([room._int_cur_byte, isShown('ReplayLayer/ImageBack')]).toEqual([played, false]);
  go('ImageTM', 'Button_Play');
  await playToEnd();
  pass(40);
  expect(sceneName()).toBe(SCENES[row]);
  go('ImageTM', 'Button_Close');
  await reaches('LobbyScene');
  expect([belongings(), room._the_room_data, state._bool_replay]).toEqual([before, record, false]);
  expect(g_the_class_record._records_all_buff.Size()).toBe(0);
});

test('a bill without a recording and a stream that breaks off are told, and the next replay works at every speed', async () => {
  const { server } = await atBills();
  await listAfter('Sorts/Gold');
  const [, , newest] = server.world.bills.all.toReversed();
  const { tapes } = newest;
  newest.tapes = new Map();
  tap('Row2/Button_record');
  await until(() => texts().includes('没有找到这场牌局的录像'));
  go('btn_sure');
  expect(state._bool_replay).toBe(false);

  // A stream that breaks off before anybody is seated.
  newest.tapes = new Map([...tapes].map(([id, tape]) => [id, tape.slice(0, 3)]));
  tap('Row2/Button_record');
  await until(() => room._bool_start_play_record_tag);
  pass(31);
  expect(texts()).toContain('网络超时，请重试');
  expect([state._bool_replay, room._bool_start_play_record_tag]).toEqual([false, false]);
  go('btn_sure');

  await startReplay(1, SCENES[1]);
  const speedAfter = (key: string) => {
    go(`Button_${key}`);
    return tip().split('：').at(-1);
  };
  const keys = ['fast', 'fast', 'fast', 'Rew', 'Rew', 'Rew', 'Rew', 'fast'];
  expect(keys.map(speedAfter).join()).toBe('X2,X4,X4,X2,X1,X1,X0.25,X0.5');
});
