/** Whatever goes wrong with a replay, the player is told or can leave, and the next one works. */
import { expect, onTestFinished, test, vi } from 'vitest';
import { atBills, listAfter, startReplay } from '../../../test/fixtures/billVisit.ts';
import { go, reaches } from '../../../test/fixtures/lobbyVisit.ts';
import { isShown, pass, tap, texts, until } from '../../../test/stage.ts';
import { state } from '../../base/global/state.ts';
import { g_the_game_room as room } from '../../base/room/class_game_room.ts';
import { g_the_class_record as records } from '../../base/room/class_record.ts';
import { registerScenes } from '../../engine/index.ts';
import { platform } from '../../platform/index.ts';
import { scenes } from '../../scenes/index.ts';

/** Of the first gold bill, whose recording is longer than one burst. */
const SCENE = 'GameScene';

/**
 * Starts the replay of the first row, lets `meanwhile` steer the failure, waits for the message
 * and confirms it. Then no replay, playback or loading layer may be left, and the room data must
 * equal those from before the tap.
 */
async function failsWith(text: string, meanwhile?: () => Promise<void>) {
  const record = room._the_room_data;
  tap('Row0/Button_record');
  await meanwhile?.();
  await until(() => texts().includes(text));
  pass(0.5);
  go('btn_sure');
  expect({
    isReplay: state._bool_replay,
    isPlaying: room._bool_start_play_record_tag,
    isLoading: isShown('GameLoadingLayer'),
  }).toEqual({ isReplay: false, isPlaying: false, isLoading: false });
  expect(room._the_room_data).toEqual(record);
}

const TIMED_OUT = '网络超时，请重试';

// Four failures in a row on the same bill, and then a replay that works: a state left over from
// one of them would spoil the next.
test('no recording, a dead server, a stream without a seat and a table that does not load are told', async () => {
  const { server } = await atBills();
  await listAfter('Sorts/Gold');
  // The first row shows the last bill in the server's list, hence the reversal.
  const [bill] = server.world.bills.all.toReversed();
  const { tapes } = bill;
  bill.tapes = new Map();
  await failsWith('没有找到这场牌局的回放');

  // Replaces one call only. The close is reported in a microtask, so that `openSocket` has
  // returned its socket before the event arrives.
  vi.spyOn(platform, 'openSocket').mockImplementationOnce((_address, events) => {
    queueMicrotask(() => events.close('error'));
    return { send() {}, close() {} };
  });
  await failsWith(TIMED_OUT, async () => {
    // The message must already be there when the connecting ends, so the player is not left to
    // wait for a time-out.
    await until(() => !records.connecting());
    expect(texts()).toContain(TIMED_OUT);
  });

  // Keeps the first three entries of each tape: playing starts, but too little comes to seat
  // anyone. `tapes` still holds the full recording.
  bill.tapes = new Map([...tapes].map(([id, tape]) => [id, tape.slice(0, 3)]));
  await failsWith(TIMED_OUT, async () => {
    await until(() => room._bool_start_play_record_tag);
    // Lets enough time go by for the replay to be given up.
    pass(30);
  });

  bill.tapes = tapes;
  vi.spyOn(console, 'warn').mockImplementationOnce(() => {});
  // Set before the scenes are replaced, so that the real ones return even if an expectation below
  // fails.
  onTestFinished(() => registerScenes(scenes));
  registerScenes({ [SCENE]: () => Promise.reject(new Error('offline')) });
  await failsWith('游戏加载失败，请检查网络后重试');

  registerScenes(scenes);
  await startReplay(0, SCENE);
});

// The connection breaks once part of the recording has come. The table stays, the exit key works,
// and another replay can start after it.
test('a stream that is cut in the middle leaves a table that can be left', async () => {
  await atBills();
  await listAfter('Sorts/Gold');
  const open = platform.openSocket.bind(platform);
  vi.spyOn(platform, 'openSocket').mockImplementationOnce((address, events) => {
    const socket = open(address, {
      ...events,
      message(data) {
        // Messages pass until the buffer holds 60 or more. The next one is dropped, and the socket
        // closes with an error in its place.
        if (records._records_all_buff.Size() < 60) return events.message(data);
        socket.close();
        events.close('error');
      },
    });
    return socket;
  });
  await startReplay(0, SCENE);
  pass(40);
  // What had arrived was played to its end, yet the count stays below the total: the replay
  // stopped short instead of passing for complete.
  expect(records._records_all_buff.Size()).toBe(0);
  expect(room._int_cur_byte).toBeLessThan(room._int_total_byte);
  go('ImageTM', 'Button_Close');
  await reaches('LobbyScene');

  await listAfter('CheckBoxDiamond', 'ButtonFBill');
  await startReplay(2, 'GameScene106');
});
