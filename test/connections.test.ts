/** The real gate client against the local servers, over real sockets. */
import { expect, onTestFinished, test, vi } from 'vitest';
import { NotificationCenter } from '../src/base/events/NotificationCenter.ts';
import { g_the_web_socket as gate } from '../src/base/gate/class_web_socket.ts';
import type { CommandName } from '../src/base/gate/commands.ts';
import { g_config } from '../src/base/global/class_config.ts';
import { g_the_global_data as data } from '../src/base/global/class_global_data.ts';
import * as Gate from '../src/base/messages/CMD_Gate.ts';
import { MSG_GET_CONFIG_FINISH } from '../src/base/vocabulary/index.ts';
import { platform } from '../src/platform/index.ts';
import { Device, simulate } from '../src/platform/simulated/index.ts';
import { dice } from './fixtures/dice.ts';
import { useFakeLines } from './fixtures/fakeLines.ts';
import { pumpUntil, signIn, useLocalServer } from './fixtures/localServer.ts';

/** Ten frames at once, for what waits on the gate's checks. */
const hurry = () => gate.update(1 / 6);

/**
 * The answer comes as JSON text in `result`. A relay that stays silent leaves the promise pending,
 * and the test then runs into its time limit.
 */
const relayed = (url: string) =>
  new Promise((resolve) => gate.sendWeb(url, {}, (_, { result }) => resolve(JSON.parse(result))));

/**
 * Gives the message that `ask` brings about. The callback is registered before asking, so a quick
 * answer is not missed, and each call has its own mock, so an answer from an earlier round cannot
 * end the wait. The message is the second argument of the callback.
 */
async function answerTo(cmd: CommandName, ask: () => void) {
  const OnWSMessage = vi.fn();
  gate.AddCallback(cmd, { OnWSMessage });
  ask();
  return (await pumpUntil(() => OnWSMessage.mock.lastCall))[1];
}

test('the start-up learns the public address and a new address list, which is stored', async () => {
  await useLocalServer({ configuration: { iplist: '10.0.0.1,10.0.0.2' } });
  const finished = vi.fn();
  NotificationCenter.addAutoObserver(MSG_GET_CONFIG_FINISH, null, finished);
  gate.m_bGetConfig = true;
  gate.init();
  // The address and the list come separately, so the wait ends when both are there.
  await pumpUntil(() => finished.mock.lastCall && data._dw_real_ip);
  // The list in memory is emptied first, so what `init` brings back can only have come from
  // storage.
  data._str_ip_list = '';
  data.init();
  expect({ ownAddress: data._dw_real_ip, list: data._str_ip_list }).toEqual({
    ownAddress: 0x0100_007f,
    list: '10.0.0.1,10.0.0.2',
  });
});

test('the relay tells a forged request from an unknown one, and logs no parameter', async () => {
  const server = await useLocalServer();
  await signIn(server.world.accounts.byName('player1'));
  // The address is signed for user 100001. Sent as it is, it passes the signature check and fails
  // for want of a service, with 404. With the user changed after signing, the signature no longer
  // fits, and 403 comes first. The log lines hold the bare path, without the query that carries
  // the account and the code.
  const url = data.make_url3('/no/such?{USERID}&{ACCOUNTS}', { code: 'secret' });
  expect(await relayed(url)).toMatchObject({ rescode: 404 });
  expect(await relayed(url.replace('100001', '100002'))).toMatchObject({ rescode: 403 });
  expect(server.log).toEqual(['relay: no service answers "/no/such"', 'relay: WRONG SIGNATURE, refused: "/no/such"']);
});

test('wealth and long messages are pushed', async () => {
  const { world } = await useLocalServer();
  const account = await signIn(world.accounts.byName('player2'));
  // The booking is added to what the account has: 120,000 gold less 20,000 leaves the 100,000
  // expected below, and 100 diamonds become 105.
  world.accounts.book(account, { gold: -20_000, diamonds: 5 });
  // The sign takes three bytes in UTF-8 and the rest of the compact JSON takes 25, so the first
  // three messages have 1021, 1024 and 1027 bytes: just under, at and just over 1024. The last has
  // 15,025.
  for (const length of [332, 333, 334, 5000]) {
    const message = { cmd: 'reqsig' as const, sig: '熊'.repeat(length) };
    expect(await answerTo('reqsig', () => world.gate.push(account.id, message))).toEqual(message);
  }
  expect(data._the_user_data).toMatchObject({ _long_gold: 100_000, _int_diamond: 105 });
});

test('an uploaded face is named by the gate and can be fetched, but nothing else can', async () => {
  const { world } = await useLocalServer();
  const { id } = await signIn(world.accounts.byName('player1'));
  // The file is called abc.jpg whatever its content, so the .png in the address below cannot come
  // from the name that was sent.
  async function upload(content: Uint8Array<ArrayBuffer>) {
    const body = new FormData();
    body.append('userid', String(id));
    body.append('fileData', new Blob([content]), 'abc.jpg');
    return (await platform.request({ url: data.make_url2(data._str_face_upload_url), method: 'POST', body })).text;
  }
  // The first four bytes are those that open every PNG file; the rest is filler that must come
  // back unchanged.
  const picture = Uint8Array.of(0x89, 0x50, 0x4e, 0x47, 1, 2, 3);
  expect(await upload(new TextEncoder().encode('<script>'))).not.toMatch(/^http/);
  const address = await upload(picture);
  expect(address).toMatch(/^http:\/\/.*\/100001_\w+\.png$/);

  const { faceurl } = await answerTo('req_faceurl', () =>
    gate.send(JSON.stringify({ cmd: 'req_faceurl', userid: id })),
  );
  expect(faceurl).toBe(new URL(address).pathname);
  expect([...(await platform.request({ url: faceurl })).bytes]).toEqual([...picture]);
  // Flushed first, so that the 404 cannot be put down to accounts that were not written yet.
  world.accounts.flush();
  expect((await platform.request({ url: '/faces/accounts.json' })).status).toBe(404);
});

// The number of turns decides how far the log-on has come when the server stops, from not begun to
// well under way. The gold differs too: after 5 turns the account holds 80,006, which the client
// can show only once the new log-on has reached it.
test.each([0, 1, 2, 3, 5, 30])('a server killed %i turns into the log-on is found again', async (turns) => {
  const server = await useLocalServer();
  const account = await signIn(server.world.accounts.byName('player3'));
  server.world.accounts.book(account, { gold: turns + 1 });
  gate._the_game_socket.socket_close();
  gate.init();
  // The argument is evaluated at once, so the gate is updated before the immediate is queued. Each
  // turn then lets the sockets work for one round of the event loop, while no game time passes.
  for (let turn = 0; turn < turns; turn += 1) await new Promise((resolve) => setImmediate(resolve, gate.update(0)));
  await server.stop();

  let frames = 0;
  // One look at the status would not do, as the client may merely be between two attempts. More
  // than 50 looks let it fail for a while first.
  await pumpUntil(() => ++frames > 50 && !gate._the_game_socket.get_connect_status(), hurry);
  await server.start();
  await pumpUntil(() => server.world.gate.sessionOf(account.id) && data._the_user_data._long_gold > 80_000, hurry);
  await pumpUntil(() => gate.m_bIsAuthSuccess);
  expect(data._the_user_data._long_gold).toBe(80_001 + turns);
});

test.each(['android', 'ios', 'minigame'] as const)('on %s a restarted server is found again', async (kind) => {
  const server = await useLocalServer();
  const device = new Device({ pageAddress: platform.pageAddress });
  await simulate(kind, device);
  g_config.m_bIsOpenAntiAttack = kind === 'android';
  // The configuration is shared by all tests in this file, so the flag is put back even if this
  // one fails.
  onTestFinished(() => {
    g_config.m_bIsOpenAntiAttack = false;
    device.stopApplication();
  });
  g_config.init_parameter(298);
  data.init();
  await signIn(server.world.accounts.byName('player2'));
  await server.stop();
  // The client must notice the loss before the server returns. Otherwise the flag of the old
  // log-on would still be set, and the next wait would end at once.
  await pumpUntil(() => !gate.m_bIsAuthSuccess, hurry);
  await server.start();
  await pumpUntil(() => gate.m_bIsAuthSuccess, hurry);
  expect(await relayed(data.make_url('/no/such?{AREAID}'))).toMatchObject({ rescode: 404 });
});

test('a gate that talks nonsense raises no error, and what it sends is not kept', async () => {
  await useLocalServer();
  const lines = useFakeLines();
  gate.init();
  lines[0].open();
  gate.ConnectWS();
  const { below, pick, noise } = dice(3);
  for (let i = 0; i < 500; i += 1) {
    const action = new Gate.CMD_GATE_WSResp({ nActionType: below(10), szMsg: String.fromCharCode(...noise(50)) });
    // The random size need not match the body, so records arrive cut short as well as whole.
    lines[0].answer(1, 103, action, below(80));
    lines[0].answer(below(2), pick([1, 102, 103]), noise(below(2) ? below(20) : 1100));
    gate.update(1 / 60);
  }

  const kept = vi.fn();
  gate.AddCallback('fnew', { OnWSMessage: kept });
  const piece = (nActionType: number, szMsg: string) =>
    lines[0].answer(1, 103, new Gate.CMD_GATE_WSResp({ nActionType, szMsg }));
  gate.init();
  piece(Gate.AT_MSG_START, '{"cmd":"fnew"');
  // The blanks come to 1,126,400 characters, more than a mebibyte. JSON allows them before the
  // closing brace, so the message is well formed, and its length is what keeps it from the
  // callback.
  for (let i = 0; i < 1100; i += 1) piece(Gate.AT_MSG_BLOCK, ' '.repeat(1024));
  piece(Gate.AT_MSG_END, '}');
  gate.update(0);
  expect({
    kept: kept.mock.calls,
    lines: lines.length,
    isConnected: gate._the_game_socket.get_connect_status(),
  }).toEqual({ kept: [], lines: 1, isConnected: true });
});
