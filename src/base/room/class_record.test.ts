/*
 * Drives the record client over a fake connection, with the tests in the server's role: they open
 * the line, answer with packets and then look at the queue, the notices and the number of lines
 * opened. The first two share a setup whose fetch is already under way. The last replaces the
 * socket's connect and checks just its arguments.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { useFakeClient } from '../../../test/fixtures/fakeClient.ts';
import { NotificationCenter } from '../events/NotificationCenter.ts';
import { g_the_global_data } from '../global/class_global_data.ts';
import * as Game from '../messages/game/CMD_Game.ts';
import { UTF82GBK } from '../text/textCodings.ts';
import { MSG_RECORD_PLAY_GAME } from '../vocabulary/index.ts';
import { class_game_socket } from '../wire/class_game_socket.ts';
import { class_record, class_record_callback } from './class_record.ts';

function fetchSeries() {
  const fake = useFakeClient(1);
  const client = new class_record();
  const heard: unknown[] = [];
  const note = (what: unknown) => heard.push(what);
  // Errors and closes land in one list, so an empty list proves that neither was reported.
  client.set_record_callback(
    Object.assign(new class_record_callback(), { on_notice_error: note, on_notice_socket_close: note }),
  );
  client.set_record_data(1, 450123, 106, 99);
  client.init_record('records/', 9009);
  return { ...fake, client, heard };
}

test('a batch replaces the queue, announces itself before its records, and ends the connection silently', () => {
  const { client, line, lines, last, heard } = fetchSeries();
  // Reads both values at the moment of the notice; read afterwards, the queue would already hold
  // two records.
  const announced = vi.fn(() => [client._records_all_buff_length, client._records_all_buff.Size()]);
  NotificationCenter.addObserver(MSG_RECORD_PLAY_GAME, client, announced);
  onTestFinished(() => NotificationCenter.removeObserver(MSG_RECORD_PLAY_GAME, client));
  // The first fetch is still connecting, so this call returns without opening a second line.
  client.init_record('records/', 9009);
  line().open();
  expect({ lines: lines.length, address: line().address }).toEqual({
    lines: 1,
    address: expect.stringMatching(/records\/9009$/),
  });
  expect(last(Game.CMD_GR_ReqRecord)).toEqual({ nUserid: 1, nPass: 450123, nKind: 106, dwRoundKey: 99 });

  const record = (first: number) => line().answer(9, 2, new Game.CMD_GR_RespRecord({ data: { cbBuffer: [first] } }), 9);
  // Arrives before START, which clears the queue, so 1 is absent from the final [2, 3].
  record(1);
  line().answer(9, 3, new Game.CMD_GR_RecordBatch({ batchType: Game.BatchType.START, count: 2 }));
  record(2);
  // Only FAILED ends the fetch; after this packet record 3 must still be queued.
  line().answer(9, 4, new Game.CMD_GR_RecordError({ type: Game.Result.SUCCESSED }));
  record(3);
  line().answer(9, 3, new Game.CMD_GR_RecordBatch({ batchType: Game.BatchType.END }));
  // END has already dropped the callback, so this failure reaches nobody.
  line().fail();
  expect(announced).toHaveReturnedWith([2, 0]);
  expect(client._records_all_buff.values().map(({ cbBuffer }) => cbBuffer[0])).toEqual([2, 3]);
  expect({ isClosed: line().isClosed, heard, isConnecting: client.connecting() }).toEqual({
    isClosed: true,
    heard: [],
    isConnecting: false,
  });
});

test('after a refused connect or a refused series the next replay can be fetched', () => {
  const { client, line, lines, heard } = fetchSeries();
  // A non-zero code is a refusal: it clears the connecting mark but keeps the callback, which
  // therefore hears the second error too.
  line().open(61);
  client.init_record('records/', 9009);
  line().open();
  line().answer(9, 4, new Game.CMD_GR_RecordError({ type: Game.Result.FAILED, errMsg: UTF82GBK('没有录像') }));
  client.init_record('records/', 9009);
  expect({ heard, lines: lines.length }).toEqual({ heard: ['网络连接异常，请重试', '没有录像'], lines: 3 });
});

test("Android goes to the server list even when that is off, and past the test logon's host", () => {
  useFakeClient(1, 'android');
  g_the_global_data._str_ip_list = 'listed';
  const connect = vi.spyOn(class_game_socket.prototype, 'connect').mockReturnValue(true);
  // The spy sits on the shared prototype and would otherwise outlive this test.
  onTestFinished(() => connect.mockRestore());
  new class_record().init_record('records/', 9009);
  expect(connect.mock.calls).toEqual([['listed', 9009, 1]]);
});
