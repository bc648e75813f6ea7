/*
 * Runs the transport against a simulated host as web, iOS, mini-game and Android, and the Android
 * socket by itself. An owner writes the reports it gets into one list, and the tests poll that
 * list, because connecting, receiving and closing are reported only after the call has returned.
 * The test-logon flag is shared state, so the test that sets it also puts it back.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { useDevice } from '../../../test/fixtures/simulatedHost.ts';
import { JavaNativeCallBack } from '../../android/AndroidHelper.ts';
import { bytesToLatin1 } from '../../platform/index.ts';
import { simulate } from '../../platform/simulated/index.ts';
import { settings } from '../../settings.ts';
import { state } from '../global/state.ts';
import { GameNativeSocket } from './GameNativeSocket.ts';
import { GameWebSocket, transportAddress } from './GameWebSocket.ts';

/** An owner that writes down what it hears. */
function listener() {
  const heard: string[] = [];
  return {
    heard,
    // A web socket reports an event where the Android host reports a number, so the event is
    // written as 0 and both read "connect 0".
    on_socket_connect: (code: unknown) => heard.push(`connect ${typeof code === 'number' ? code : 0}`),
    on_socket_receive: (bytes: Uint8Array) => heard.push(bytesToLatin1(bytes)),
    on_socket_close: () => heard.push('close'),
  };
}

function dial(host: string, port: number) {
  const owner = listener();
  const transport = new GameWebSocket(transportAddress(`${host}/`, port), port, owner);
  transport.connect();
  return { transport, heard: owner.heard };
}

test.each([
  ['web', 9002, '/login', 'close'],
  ['ios', 9003, '/aux', 'close'],
  ['minigame', 9009, '/9009', 'close'],
  ['android', 9006, '/gate', 'connect -1'],
] as const)('on %s port %i reaches %s, carries only bytes, and a dead server reads "%s"', async (...row) => {
  const [kind, port, path, refusal] = row;
  const { device, host, dropSockets, stopServer } = await useDevice();
  if (kind !== 'web') await simulate(kind, device);

  const [one, two] = [dial(host, port), dial(host, port)];
  await expect.poll(() => [one.heard, two.heard]).toEqual([0, 0].map(() => ['connect 0', path]));
  // The view starts one byte into its buffer, so a transport that sent the whole buffer would have
  // the 9 come back too. Text would not do either: 128 and 255 are not valid UTF-8 here.
  one.transport.Send(Uint8Array.of(9, 0, 128, 255).subarray(1));
  await expect.poll(() => one.heard[2]).toBe('\x00\x80\xff');
  one.transport.close();
  dropSockets();
  await expect.poll(() => two.heard[2]).toBe('close');

  // A web socket that cannot connect only closes, while Android answers the connect with -1.
  stopServer();
  const late = dial(host, port);
  await expect.poll(() => late.heard[0]).toBe(refusal);
});

test('a malformed address fails later, like an unreachable one', async () => {
  const { heard } = dial('[', 9002);
  // The call has returned by now, so a caller holds its transport before it hears of the failure.
  expect(heard).toEqual([]);
  await expect.poll(() => heard).toEqual(['close']);
});

test('test logon replaces the host on Android alone, unless it is to be kept', async () => {
  const { device } = await useDevice();
  state._bool_TestLogin = true;
  onTestFinished(() => {
    state._bool_TestLogin = false;
  });
  expect(transportAddress('a.example/', 9003)).toBe(`${settings.socketScheme}a.example/aux`);
  await simulate('android', device);
  expect([transportAddress('a.example', 9002), transportAddress('a.example', 9009, 1)]).toEqual([
    settings.testHost,
    'a.example',
  ]);
});

test('a native socket knows its state, and takes no report that is not its own', async () => {
  const { device } = await useDevice();
  await simulate('android', device);
  vi.spyOn(console, 'warn').mockImplementationOnce(() => {});
  const owner = listener();
  const socket = new GameNativeSocket('any', 9002, owner);
  socket.connect();
  JavaNativeCallBack.native_socket_on_receive('QQ==', `${socket.m_iSocketID + 1}`);
  // Called directly, so the socket itself must see that the id is not its own. The next call has
  // the right id, but its data is no string.
  socket.on_close('0', `${socket.m_iSocketID + 1}`);
  socket.on_receive(7, `${socket.m_iSocketID}`);
  expect({ heard: owner.heard, isConnected: socket.isConnected() }).toEqual({ heard: [], isConnected: false });

  await expect.poll(() => socket.isConnected()).toBe(true);
  device.plan('send', 'fail');
  socket.send(Uint8Array.of(1));
  await expect.poll(() => owner.heard.at(-1)).toBe('close');
  expect(socket.isConnected()).toBe(false);
});
