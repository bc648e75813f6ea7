/*
 * Drives voice messages from the pressed button to the stored file, against a local server and a
 * simulated device. `speaker` builds the stage with two hosts and a counted microphone, `hold`
 * presses and lets stage time pass, and `outcomeOf` waits for the message or error that reaches a
 * host. Two kinds of time are at work: `pass` moves the timers of the stage, while `settle` and
 * `until` let promises and the server catch up. The tests then compare what was sent, whether the
 * microphone is closed and whether the game has its sound back.
 */
import { describe, expect, onTestFinished, test, vi } from 'vitest';
import { signIn, useLocalServer } from '../../../test/fixtures/localServer.ts';
import { isShown, pass, press, settle, show, showWith, texts, until } from '../../../test/stage.ts';
import { addObservers, removeObservers } from '../../base/events/observers.ts';
import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { MSG_SHOW_VIP_TIP_NODE } from '../../base/vocabulary/index.ts';
import { bind, Component, canvas, node, setBackground, sound } from '../../engine/index.ts';
import { cancelAllTouches } from '../../engine/touch.ts';
import { httpReply } from '../../platform/http.ts';
import { type Capture, platform } from '../../platform/index.ts';
import { Device, type SimulatedKind, simulate } from '../../platform/simulated/index.ts';
import { roundButton } from '../kit/index.ts';
import { voiceObservers } from './PushToTalk.ts';
import { Record, type struct_record_info } from './Record.ts';
import { RecordLayer, recordLayerPrefab } from './RecordLayer.ts';
import { createWavFile, interleaveLeftAndRight, mergeArray } from './wav.ts';

const LOST = '语音没有发出，请重试';

/**
 * Collects outcomes in place of a real page. Its `update` hands the stage's time on to the web
 * socket.
 */
class Host extends Component {
  m_pTastLayer = { ShowMsg: vi.fn() };
  sent: struct_record_info[] = [];
  errors: string[] = [];

  override update(dt: number) {
    g_the_web_socket.update(dt);
  }
}

/** Two hosts, "A" and "B", each with its button, and a microphone that hears one block. */
async function speaker(kind: SimulatedKind | 'web' = 'web', name: 'player1' | 'player2' = 'player1') {
  const server = await useLocalServer();
  const device = new Device({ pageAddress: `http://${server.host}/` });
  const me = await signIn(server.world.accounts.ready(name));
  if (kind !== 'web') await simulate(kind, device);
  // Makes the player a member on the client, whatever the server knows. Otherwise the overlay
  // would refuse the press before any recording began.
  g_the_global_data.setMemberOverTime(1, 86_400);

  // `open` counts grants less closes, so 0 at the end means that each grant was closed. With
  // `blocks` at 0 the capture starts but delivers no samples.
  const microphone = { open: 0, blocks: 1, isSilenced: false };
  const capture: Capture = {
    start: (take) => microphone.blocks && take(new Float32Array(4096), new Float32Array(4096)),
    close: () => microphone.open--,
  };
  // The wait before counting puts the grant after the caller's own steps, as with a real
  // permission. A test can thus release the button before the microphone opens.
  platform.openMicrophone = async () => {
    await undefined;
    microphone.open++;
    return capture;
  };
  // These model the order that `Recording` must keep. If the sound were resumed before the
  // microphone closed, `open` would still be 1 and `isSilenced` would stay true.
  const spies = [
    vi.spyOn(sound, 'pauseAll').mockImplementation(() => (microphone.isSilenced = true)),
    // Beside an open microphone a phone plays softly.
    vi.spyOn(sound, 'resumeAll').mockImplementation(() => (microphone.isSilenced = microphone.open > 0)),
  ];

  const [a, b] = ['A', 'B'].map((name, i) => {
    const [host, button, layer] = [new Host(), roundButton('Speak', { x: i * 200 }), recordLayerPrefab()];
    bind(node(name, {}, [button, layer]), host);
    layer.need(RecordLayer).serve(host, button);
    const outcomes = {
      onReady: (info: struct_record_info) => host.sent.push(info),
      onError: (text: string) => host.errors.push(text),
    };
    const observers = voiceObservers(host, button, outcomes);
    addObservers(host, observers);
    onTestFinished(() => removeObservers(host, observers));
    return host;
  });
  await showWith(['common'], () => canvas([a.node, b.node]));
  // The stage is emptied while the spies still stand, so a press that is still held is cancelled
  // against them and not against the real sound.
  onTestFinished(() => {
    show(canvas([]));
    device.stopApplication();
    for (const spy of spies) spy.mockRestore();
  });
  return { server, device, me, microphone, a, b };
}

/**
 * Returns the finger still down. Settling before time passes lets the microphone's grant arrive,
 * so the web recorder has its block by the time of release.
 */
async function hold(seconds: number, host = 'A') {
  const finger = press(`${host}/Speak`);
  await settle();
  pass(seconds);
  return finger;
}

const outcomeOf = (host: Host) => until(() => host.sent[0] ?? host.errors[0]);

test('a WAV file has its header, and its samples cut towards zero and clamped', () => {
  // Left is 0.5 and 3, right is -1 and -3, so the interleaved order is 0.5, -1, 3, -3. Half of
  // 32767 is 16383.5, which is cut to 16383 where rounding would give 16384; 3 and -3 are clamped
  // to full scale.
  const samples = interleaveLeftAndRight(mergeArray([[0.5], [3]]), mergeArray([[-1, -3]]));
  const file = Buffer.from(createWavFile(samples));
  expect(file.toString('hex', 0, 44)).toBe(
    '524946462c00000057415645666d7420100000000100020044ac000010b10200040010006461746108000000',
  );
  expect([44, 46, 48, 50].map((at) => file.readInt16LE(at))).toEqual([16383, -32767, 32767, -32767]);
});

test.each(['web', 'android', 'ios', 'minigame'] as const)(
  'a message from %s is stored where the others find it',
  async (kind) => {
    const { a, me, server, microphone } = await speaker(kind);
    const finger = await hold(3);
    expect(microphone.isSilenced).toBe(true);
    finger.release();
    await outcomeOf(a);
    const [{ url, sec }] = a.sent;
    expect(url).toMatch(new RegExp(`^http://${server.host}/storage/VOICE/298/${me.id}_\\d{10}\\.mp3$`));
    expect({ seconds: sec, open: microphone.open, isSilenced: microphone.isSilenced }).toEqual({
      seconds: 3,
      open: 0,
      isSilenced: false,
    });
    // Asking for four bytes is enough to see the start of the file, and 206 shows that the store
    // serves ranges. The content is WAV although the name ends in `.mp3`.
    const start = await fetch(url, { headers: { range: 'bytes=0-3' } });
    expect([start.status, start.headers.get('content-type'), await start.text()]).toEqual([206, 'audio/wav', 'RIFF']);
  },
);

test('a message that is still on its way stays with its own host when another button is pressed', async () => {
  const { a, b } = await speaker();
  (await hold(2)).release();
  // Starting the second take cancels the latest one, but a stopped recording has already given up
  // its take, so its upload goes on.
  const second = press('B/Speak');
  await outcomeOf(a);
  pass(4);
  second.release();
  await outcomeOf(b);
  expect({ first: a.sent.length, second: b.sent.length, seconds: a.sent[0].sec }).toEqual({
    first: 1,
    second: 1,
    seconds: 2,
  });
  // The file name holds the account and the second of the press. The two seconds that A was held
  // keep the names apart.
  expect(b.sent[0].url).not.toBe(a.sent[0].url);
});

test('the countdown shows from five, and ends the press at twenty seconds', async () => {
  const { a } = await speaker();
  // Fourteen ticks leave 6, which stays hidden. At 15.1 seconds the figure is 5, and at 20.1 the
  // press has ended by itself.
  const finger = await hold(14.9);
  expect(isShown('A/RecordLayer/Speak/LeftTime')).toBe(false);
  pass(0.2);
  expect(texts('A/RecordLayer/Speak/LeftTime')).toEqual(['5']);
  pass(5);
  await outcomeOf(a);
  finger.release();
  // The length is the difference of two clock readings cut to whole seconds, so 20.1 seconds may
  // count as 21. One entry also shows that the later release sent nothing more.
  expect({ seconds: a.sent.map(({ sec }) => Math.min(sec, 20)), isRecording: isShown('A/RecordLayer') }).toEqual({
    seconds: [20],
    isRecording: false,
  });
});

test('the mini-game recorder that stops by itself sends its ten seconds, once', async () => {
  const { a, microphone } = await speaker('minigame');
  const finger = await hold(10);
  // Stops the runtime's recorder past the take, as its own time limit would. The file then arrives
  // while the take is still held, which makes the length the fixed ten seconds.
  platform.miniGame?.getRecorder().stop();
  await outcomeOf(a);
  // Watched from here on, after the first message has asked for its policy, so a call could come
  // from the release alone.
  const asked = vi.spyOn(g_the_web_socket, 'sendWeb');
  finger.release();
  await settle();
  expect({ seconds: a.sent[0].sec, isSilenced: microphone.isSilenced, asked: asked.mock.calls }).toEqual({
    seconds: 10,
    isSilenced: false,
    asked: [],
  });
  asked.mockRestore();
});

describe('a press that sends nothing leaves the microphone closed and the sound on', () => {
  const ends: [string, (host: Host) => Promise<unknown>][] = [
    ['too short', async () => (await hold(0.5)).release()],
    [
      'slid up',
      async (host) => {
        const finger = await hold(2);
        finger.moveBy({ y: 60 });
        expect(isShown('A/RecordLayer')).toBe(true);
        finger.moveBy({ y: 1 });
        finger.release();
        expect(host.m_pTastLayer.ShowMsg).toHaveBeenCalledWith('取消发送', 3);
      },
    ],
    [
      'released before the grant',
      async () => {
        // No `settle` here: the release comes before the grant, which must then be closed at once.
        // Two seconds have passed, so the press is not merely too short.
        const finger = press('A/Speak');
        pass(2);
        finger.release();
      },
    ],
    ['the host closes', (host) => hold(2).then(() => (host.node.active = false))],
    ['the player turns to another window', () => hold(2).then(cancelAllTouches)],
  ];
  test.each(ends)('%s', async (_, end) => {
    const { a, microphone } = await speaker();
    const asked = vi.spyOn(g_the_web_socket, 'sendWeb');
    await end(a);
    // Lets a late grant arrive and be closed. The 0.2 seconds after it outlast the 0.1 for which
    // the warning shows.
    await settle();
    pass(0.2);
    expect({ open: microphone.open, isSilenced: microphone.isSilenced, isRecording: isShown('A/RecordLayer') }).toEqual(
      { open: 0, isSilenced: false, isRecording: false },
    );
    expect({ asked: asked.mock.calls, errors: a.errors }).toEqual({ asked: [], errors: [] });
    asked.mockRestore();
  });
});

test('a press that the hidden page interrupts leaves the microphone closed, and the page silent', async () => {
  const { microphone } = await speaker();
  await hold(2);
  // Hiding the page cancels the take but must not resume the sound, hence `isSilenced` stays true
  // here, unlike in the cases above.
  setBackground(true);
  onTestFinished(() => setBackground(false));
  expect({ ...microphone, isRecording: isShown('A/RecordLayer') }).toMatchObject({
    open: 0,
    isSilenced: true,
    isRecording: false,
  });
});

test('a message that is spoken while the gate is away is stored once it is back', async () => {
  const { a } = await speaker();
  const finger = await hold(2);
  g_the_web_socket._the_game_socket.socket_close();
  finger.release();
  // The length was taken at the release, so the wait for the gate does not add to it.
  expect(await outcomeOf(a)).toMatchObject({ sec: 2 });
});

describe('a message that is lost says why', () => {
  type Scene = Awaited<ReturnType<typeof speaker>>;
  // Each row has a name, the arguments for `speaker`, what to spoil before the press, and the
  // words the host must get. In the last row nothing is spoiled: the client takes the player for a
  // member and the server refuses.
  const faults: [string, Parameters<typeof speaker>, (scene: Scene) => unknown, string][] = [
    ['no samples', [], ({ microphone }) => (microphone.blocks = 0), '录音数据异常，请重新录音'],
    ['the store is down', [], () => (platform.request = async () => httpReply(0)), LOST],
    ['the form fails', ['minigame'], ({ device }) => device.plan('uploadFile', 'fail'), LOST],
    ['the iOS host has no file', ['ios'], ({ device }) => device.plan('stopRecord', 'fail'), '录音失败'],
    ['the Android host fails', ['android'], ({ device }) => device.plan('stopRecordVoice', 'fail'), '录音失败'],
    [
      'the Android upload fails',
      ['android'],
      ({ device }) => device.plan('uploadFile', 'fail'),
      'on_upload_finish, param=2',
    ],
    ['the server knows no membership', ['web', 'player2'], () => {}, '开通会员后才能发送语音'],
  ];
  test.each(faults)('%s', async (_, who, spoil, text) => {
    const scene = await speaker(...who);
    spoil(scene);
    (await hold(2)).release();
    expect({ outcome: await outcomeOf(scene.a), isSilenced: scene.microphone.isSilenced }).toEqual({
      outcome: text,
      isSilenced: false,
    });
  });

  test.each(['before', 'after'])('the gate is cut %s the release', async (moment) => {
    const { a } = await speaker();
    const finger = await hold(2);
    if (moment === 'after') finger.release();
    g_the_web_socket._the_game_socket.socket_close();
    finger.release();
    // The two steps lie on either side of the 15 seconds that a recording waits for its policy,
    // counted from the release.
    pass(14.9);
    expect(a.errors).toEqual([]);
    pass(0.2);
    expect(a.errors).toEqual([LOST]);
  });

  test('the microphone was refused at the press before', async () => {
    const { a } = await speaker();
    platform.openMicrophone = () => Promise.reject(new Error('NotAllowedError'));
    (await hold(2)).release();
    // The first press only learns of the refusal and ends without words. The second finds it
    // remembered and fails as soon as it begins, so exactly one error is there.
    expect(a.errors).toEqual([]);
    (await hold(2)).release();
    expect(a.errors).toEqual([expect.stringContaining('已拒绝麦克风请求')]);
  });
});

test('who is no member meets the offer, and no microphone', async () => {
  const { microphone } = await speaker();
  const offers = { [MSG_SHOW_VIP_TIP_NODE]: vi.fn() };
  // Takes back the membership that `speaker` gave.
  g_the_global_data.setMemberOverTime(0, 0);
  addObservers(offers, offers);
  await hold(2);
  removeObservers(offers, offers);
  expect({
    offers: offers[MSG_SHOW_VIP_TIP_NODE].mock.calls.length,
    open: microphone.open,
    isRecording: isShown('A/RecordLayer'),
  }).toEqual({ offers: 1, open: 0, isRecording: false });
});

test("only what lies in the platform's own store is played", async () => {
  const { host } = await useLocalServer();
  const heard: string[] = [];
  sound.watch((clip) => heard.push(clip));
  const own = [`http://${host}/storage/VOICE/298/1_2.mp3`, `https://${host}/storage/a.mp3`];
  // The rows lack the `.mp3`, climb out of the store's folder plainly or in escaped form, or name
  // another host. An `@` turns the part before it into user details, so the host is what follows.
  const foreign = [
    '',
    `http://${host}/storage/a.png`,
    `http://${host}/storage/../report?a.mp3`,
    `http://${host}/storage/%2e%2e/a.mp3`,
    `http://${host}@elsewhere.test/storage/a.mp3`,
    '//elsewhere.test/storage/a.mp3',
    'data:audio/mp3,.mp3',
  ];
  for (const url of [...own, ...foreign]) Record.playRecordByUrl(url);
  // `splice` empties the list as it compares, so the last check sees just the clip played after
  // the change of settings.
  expect(heard.splice(0)).toEqual(own);
  // Such a build does as a secure page, where plain http is silent.
  vi.stubEnv('VITE_RECORD_HOST', 'real.test');
  onTestFinished(() => void vi.unstubAllEnvs());
  Record.playRecordByUrl(own[0]);
  expect(heard).toEqual([own[0].replace('http:', 'https:')]);
});
