/** However a start is disturbed, it ends in the lobby, or at a logon that lets the player in. */
import { expect, test, vi } from 'vitest';
import { g_the_web_socket } from '../src/base/gate/class_web_socket.ts';
import { g_the_global_data } from '../src/base/global/class_global_data.ts';
import { g_the_game_lobby } from '../src/base/logon/class_game_lobby.ts';
import { logOnAgain } from '../src/base/logon/logOnAgain.ts';
import { registerScenes, sceneName, setBackground, Toggle } from '../src/engine/index.ts';
import { HotUpdate } from '../src/LogonScene/HotUpdate.ts';
import { TipNode } from '../src/Public/dialogs/TipScript.ts';
import type { PlatformKind } from '../src/platform/index.ts';
import { dice } from './fixtures/dice.ts';
import { emptyScene } from './fixtures/logonVisit.ts';
import type { ServerLine } from './fixtures/serverLine.ts';
import { type SteadyVisit, useSteadyVisit } from './fixtures/steadyVisit.ts';
import { isInReach, isShown, shown, texts, type } from './stage.ts';

/**
 * Starts the game against servers in the same process, disturbs the network, the configuration or
 * the player's choice, and checks which scene, box and account come out. Each test makes its own
 * visit, begins it with a saved account or none, and moves time on with `wait` and `until`. The
 * tests with fixed steps put one disturbance at an exact moment, so the order of their lines is
 * what they test. `RandomStart` draws disturbances from seeded dice instead; then the servers are
 * put right and the player has to get in.
 */
const isInLobby = () => sceneName() === 'LobbyScene';
const ownAccount = () => g_the_global_data._the_user_data._str_account;

/**
 * Leaving the password box by Enter submits the form, so no button is tapped.
 */
function submit(account: string, panel = 'Form') {
  type(`${panel}/Account`, account);
  type(`${panel}/Password`, '123456', 'enter');
}

/** The player's other device. It hears whether it is thrown out. */
function logOnElsewhere({ network }: SteadyVisit, name: string) {
  const heard: unknown[] = [];
  const account = network.world?.accounts.byName(name);
  // Joins the gate directly, without a line of its own, and notes the command of each message sent
  // to it. While the servers are down nobody joins, and the list stays empty.
  if (account) network.world?.gate.join({ account, send: ({ cmd }) => heard.push(cmd) });
  return heard;
}

test('a saved account that starts without a network is logged on when that is back', async () => {
  const { network, until, wait, begin } = useSteadyVisit('web', {});
  network.stop();
  await begin('player1');
  // Long enough for the start to give up and show the logon. After that nothing is tapped, so the
  // way into the lobby is the game's own doing.
  await wait(20);
  expect(isShown('ButtonPasswd')).toBe(true);
  network.start();
  await until(isInLobby);
  expect(ownAccount()).toBe('player1');
});

test.each([298, 299])('the main table travels once the lobby is there (edition %i)', async (edition) => {
  const { launch } = useSteadyVisit('web', { edition });
  const askedIn: string[] = [];
  // Stands in for the table's scene and notes which scene is running when its loading ends. One
  // entry, the lobby, shows that it was loaded once and not before.
  registerScenes({ GameScene: () => emptyScene().finally(() => askedIn.push(sceneName())) });
  await launch('player1');
  expect(askedIn).toEqual(['LobbyScene']);
});

test('while only the logon server is down, it is told of once, and tried on unseen', async () => {
  const { network, wait, go, until, begin } = useSteadyVisit('web', { delay: 0.1 });
  const tries = vi.spyOn(g_the_game_lobby, 'init_game_lobby');
  const boxes = vi.spyOn(TipNode.prototype, 'notice');
  await begin('player1');
  for (let ticks = 0; ticks < 350; ticks++) {
    // Closes the logon lines on every tick, for 350 ticks of 0.1 s, 35 s in all; the other lines
    // stay up.
    for (const line of network.lines) if (line.path === 'login') line.close();
    await wait(0.1);
  }
  // Four tries but one box: the later tries fail without telling the player again.
  expect({ tries: tries.mock.calls.length, boxes: boxes.mock.calls.length }).toEqual({ tries: 4, boxes: 1 });
  await go('btn_sure');
  await until(isInLobby);
});

test('a line that breaks at the logon, and takes 2.2 s each way, still leads to the lobby', async () => {
  const { network, until, begin } = useSteadyVisit('web', { delay: 2.2 });
  const logon = () => [...network.lines].find(({ path }) => path === 'login');
  await begin('player1');
  await until(logon);
  // Broken as soon as it exists. The game has to open another by itself, although a round trip
  // takes 4.4 s.
  logon()?.close();
  await until(isInLobby);
});

test('a refused start is told of once, waits at the logon, and goes on when the service thinks better of it', async () => {
  const { network, until, wait, go, begin } = useSteadyVisit('web', {
    configuration: { rescode: 1, resmsg: '维护中' },
  });
  await begin('player1');
  await until(() => isShown('TipNode'));
  // The box shows the service's message with its code in brackets.
  expect(texts('TipNode')).toContain('维护中(1)');
  await go('btn_sure');
  // A minute in which the refusal goes on must bring no second box.
  await wait(60);
  expect({ scene: sceneName(), hasBox: isShown('TipNode') }).toEqual({ scene: 'LogonScene', hasBox: false });
  // Changed in the running world with no tap after it, so the game has to ask again by itself.
  if (network.world) network.world.configuration.rescode = 0;
  await until(isInLobby);
});

test('at the logon nobody is logged on, however often the line is renewed', async () => {
  const visit = useSteadyVisit('web', {});
  const { network, until, wait, go, launch } = visit;
  await launch('player1');
  logOnAgain({ switching: true });
  await until(() => isShown('agree'));
  const heard = logOnElsewhere(visit, 'player1');
  // Forces the game to renew its lines. Had a renewed one logged player1 on again, the other
  // device would have heard of it.
  for (const line of network.lines) line.close();
  await wait(5);
  expect(heard).toEqual([]);
  await go('agree', 'ButtonPasswd');
  submit('player2');
  await until(isInLobby);
  expect(ownAccount()).toBe('player2');
});

test('nor is who has closed the identity check', async () => {
  const visit = useSteadyVisit('web', {});
  const { until, go, begin } = visit;
  await begin('newcomer');
  await until(() => isShown('TipNode'));
  // Closing the identity check leaves the newcomer's logon unfinished, and another account is
  // chosen from there.
  await go('btn_sure', 'CertificateNode/Panel/Close');
  logOnElsewhere(visit, 'newcomer');
  await go('Select', 'ButtonPasswd');
  submit('player2');
  await until(isInLobby);
});

test('nor is whose logon breaks off before its end', async () => {
  const visit = useSteadyVisit('web', { delay: 0.1 });
  const { network, until, wait, begin } = visit;
  await begin('player1');
  const loses = (line: ServerLine) => {
    // The second packet tells who the player is, and none follows it.
    let packets = 0;
    // Packets one and two pass, and from the third on the bytes are empty. The count belongs to
    // one line, so a renewed line is not spoiled.
    line.spoil = (bytes) => (++packets > 2 ? new Uint8Array() : bytes);
  };
  await until(() => [...network.lines].find(({ path }) => path === 'login'));
  for (const line of network.lines) if (line.path === 'login') loses(line);
  // The name is known from here on but the logon has not ended, which is the moment the break has
  // to hit.
  await until(() => ownAccount() === 'player1');
  const heard = logOnElsewhere(visit, 'player1');
  for (const line of network.lines) line.close();
  await wait(5);
  expect(heard).toEqual([]);
});

test('before a logon a line that dies without a word is noticed', async () => {
  const { network, until, wait, go, begin } = useSteadyVisit('web', {});
  await begin();
  await until(() => isShown('agree'));
  for (const line of network.lines) line.close();
  // The silence is meant for a renewed line, so the test waits until there is one again.
  await until(() => network.lines.size);
  for (const line of network.lines) line.isSilent = true;
  await go('agree', 'ButtonPasswd');
  submit('player1');
  // Enough for the game to stop waiting for an answer and say that the outcome is unknown.
  await wait(14);
  expect(texts('TipNode')).toContain('没有收到答复，结果未知，请先查看是否已经成功');
  await go('btn_sure');
  submit('player1');
  await until(isInLobby);
});

test.each([
  ['player1', 'LobbyScene'],
  ['vanished', 'LogonScene'],
])('what the logon server says of %s in the moment of the configuration is asked once', async (account, scene) => {
  const { network, until, wait, begin } = useSteadyVisit('web', { delay: 0.1 });
  // Swallows the answer about the configuration but keeps its arguments, so that the test can
  // deliver it at a moment of its choosing.
  const configuration = vi.spyOn(g_the_web_socket, 'on_http_sql2').mockReturnValue();
  const asked = vi.spyOn(g_the_game_lobby, 'init_game_lobby');
  network.stop();
  await begin(account);
  await wait(20);
  network.start();
  // Tries made while the network was down do not count towards the one expected below.
  asked.mockClear();
  const logon = () => [...network.lines].filter(({ path }) => path === 'login');
  await until(() => logon().length);
  const [[, reply]] = configuration.mock.calls;
  // The real method has to be back before the spoiled line calls it.
  configuration.mockRestore();
  for (const line of logon())
    line.spoil = (bytes) => {
      // Sends the kept answer on its way whenever a logon packet comes through, so the two meet.
      network.world?.travel(() => g_the_web_socket.on_http_sql2(null, reply));
      return bytes;
    };
  await wait(5);
  // Both accounts are asked about once; player1 gets in, and the vanished one stays at the logon.
  expect({ scene: sceneName(), asked: asked.mock.calls.length }).toEqual({ scene, asked: 1 });
});

test('an update check that takes long lets no refused start through', async () => {
  const { network, device, wait, begin } = useSteadyVisit('android', {
    configuration: { rescode: 1, resmsg: '维护中' },
  });
  // With the callback emptied, the update check brings no result for as long as the test runs.
  vi.spyOn(HotUpdate.prototype, 'checkCb').mockImplementation(() => {});
  network.stop();
  await begin('player1');
  // By now no address has answered, and the start goes on without the configuration.
  await wait(4);
  network.start();
  await wait(10);
  // The servers are back, but the refusal still holds the start at the logon, told in the device's
  // own dialog.
  expect({ scene: sceneName(), text: device.screen.dialog?.text }).toEqual({ scene: 'LogonScene', text: '维护中(1)' });
});

test('a logon that was given up does not get in any more once the player chooses another', async () => {
  const { network, until, wait, go, begin } = useSteadyVisit('web', {});
  await begin();
  await until(() => isShown('agree'));
  await go('agree', 'ButtonPasswd');
  const { world } = network;
  if (!world) throw new Error('The servers are down');
  // Gives the line a known pace at first: 0.1 s for one way, 0.2 s for two.
  const late = vi.spyOn(world, 'travel').mockImplementation((arrive, ways = 1) => world.clock.after(ways / 10, arrive));
  submit('player2');
  await until(() => g_the_game_lobby._the_game_socket.isConnecting);
  // What sets out between here and the restore takes 12 s, so the connection opens far too late
  // for the waiting player.
  late.mockImplementation((arrive) => world.clock.after(12, arrive));
  await until(() => g_the_game_lobby._the_game_socket.get_connect_status());
  late.mockRestore();
  await until(() => isShown('TipNode'));
  await go('btn_sure', 'ButtonPasswd');
  await wait(5);
  // An empty account at the logon shows that nothing of the abandoned attempt took hold.
  expect({ scene: sceneName(), account: ownAccount() }).toEqual({ scene: 'LogonScene', account: '' });
});

test('after a chat logon that found no server, the account that was left stays out', async () => {
  const { network, device, until, wait, go, launch } = useSteadyVisit('android', { delay: 0.2 });
  await launch('player1');
  logOnAgain({ switching: true });
  await until(() => isShown('agree'));
  await go('agree', 'ButtonWeiXin');
  await until(() => g_the_game_lobby._the_game_socket.isConnecting);
  // Cut off while the chat logon is still connecting. The servers return before the dialog is
  // confirmed, so a logon of the old account could succeed if the game tried one.
  network.stop();
  await until(() => device.screen.dialog);
  network.start();
  device.screen.press('确定');
  await wait(10);
  expect({ account: ownAccount(), canChoose: isShown('ButtonWeiXin') }).toEqual({ account: '', canChoose: true });
});

const HOSTS: readonly PlatformKind[] = ['web', 'android', 'ios', 'minigame'];
const STARTS = Number(process.env.MOVES ?? 20);
/**
 * Start number i has the seed SEED * 10,000 + i, so the defaults run 10000 to 10019. To repeat
 * 10007, keep SEED at 1 and let MOVES be at least 8.
 */
const SEED = Number(process.env.SEED ?? 1);

/** A start to which anything may happen. It keeps a diary, to tell with a fault. */
class RandomStart {
  readonly diary: string[] = [];
  readonly dice;
  readonly visit;
  private readonly host;
  /** The player has chosen a logon, or has left the account. */
  hasInterfered = false;

  constructor(seed: number) {
    // Host, delay and happenings all come from these dice, so a seed repeats its start. An extra
    // draw anywhere shifts all that follow.
    this.dice = dice(seed);
    this.host = this.dice.pick(HOSTS);
    this.visit = useSteadyVisit(this.host, { seed, delay: this.dice.pick([0, 0.1, 0.6]) });
    this.diary.push(this.host);
  }

  /**
   * The keys are what the dice pick from and what the diary records; adding or reordering entries
   * changes what a seed leads to. The functions read `this.visit` when called, since the
   * constructor sets it after this field.
   */
  readonly happenings: Record<string, () => unknown> = {
    'the lines are lost': () => [...this.visit.network.lines].map((line) => line.close()),
    'the lines fall silent': () => [...this.visit.network.lines].map((line) => (line.isSilent = true)),
    'the servers go down': () => this.visit.network.stop(),
    'the servers are back': () => this.visit.network.start(),
    'the configuration is refused': () => this.setConfigurationCode(1),
    'the configuration is granted': () => this.setConfigurationCode(0),
    'the player looks away': () => this.lookAway(this.dice.pick([3, 30, 90])),
    'the player logs on elsewhere': () => logOnElsewhere(this.visit, 'player1'),
    'the player changes the account': () => this.changeAccount(),
    'the player logs on by hand': () => isInLobby() || this.logOnByHand(),
  };

  setConfigurationCode(rescode: number) {
    const { world } = this.visit.network;
    // While the servers are down there is no world, and the call changes nothing.
    if (world) Object.assign(world.configuration, { rescode, resmsg: '维护中' });
  }

  private async lookAway(seconds: number) {
    setBackground(true);
    // The time passes between the two switches, so the next happening finds the game in front
    // again.
    await this.visit.passUnseen(seconds);
    setBackground(false);
  }

  private async changeAccount() {
    // Outside the lobby this does nothing and leaves `hasInterfered` false, so a saved player1 is
    // still expected to get in unaided.
    if (!isInLobby()) return;
    this.hasInterfered = true;
    logOnAgain({ switching: true });
    await this.visit.wait(0.5);
  }

  async closeBoxes() {
    const { device, go, wait } = this.visit;
    // The host's dialogs come first, each answered with its first button, and the pause lets a
    // following one appear. After them one box of the game is closed, if a finger can reach it.
    while (device.screen.dialog?.actions) {
      const { text, actions } = device.screen.dialog;
      this.diary.push(`"${text}"`);
      device.screen.press(Object.keys(actions)[0]);
      await wait(0.3);
    }
    if (!isInReach('btn_sure')) return;
    this.diary.push(`"${texts('TipNode').join()}"`);
    await go('btn_sure');
  }

  /**
   * Goes by what can be reached on the screen and skips the rest, so one call may get only part of
   * the way; the test calls it again.
   */
  async logOnByHand() {
    const { go } = this.visit;
    this.hasInterfered = true;
    for (const path of ['CertificateNode/Panel/Close', 'agree']) if (isInReach(path)) await go(path);
    if (isInReach('SwitchUserLayer/Panel/Account')) return submit('player2', 'SwitchUserLayer/Panel');
    // A tap on a ticked box would clear it.
    if (isInReach('Select') && !shown('Select').need(Toggle).checked) await go('Select');
    const kind = this.host === 'minigame' ? 'ButtonVisitor' : 'ButtonPasswd';
    if (isInReach(kind)) await go(kind);
    if (isInReach('Form/Account')) submit('player2');
  }
}

test.for(Array.from({ length: STARTS }, (_, i) => SEED * 10_000 + i))(
  'random start %i lets the player in',
  async (seed) => {
    const start = new RandomStart(seed);
    const { dice, diary, visit, happenings } = start;
    // Player1 stands three times among six, so about half of the starts have that account saved.
    const saved = dice.pick([undefined, 'player1', 'player1', 'player1', 'vanished', 'newcomer']);
    diary.push(`saved: ${saved}`);
    // The dice are thrown only when no name is given, so the named happenings below use up no
    // draw.
    const happen = async (what = dice.pick(Object.keys(happenings))) => {
      diary.push(what);
      await happenings[what]();
    };
    const isIn = () => isInLobby() || visit.hasEnded();
    const check = (holds: boolean) => expect(holds, [...diary, texts().join('|')].join('\n')).toBe(true);

    // Comes before the start, so the servers may be down from the outset.
    await happen();
    await visit.begin(saved);
    for (let i = 0; i < 8; i++) {
      await happen();
      await visit.wait(dice.pick([0.2, 0.2, 1, 3, 8, 15]));
      if (dice.below(2)) await start.closeBoxes();
    }
    await happen('the servers are back');
    // Has to follow the return of the servers, for without a world it would change nothing.
    await happen('the configuration is granted');
    await visit.wait(45);
    expect(visit.faults).toEqual([]);
    // Where the player chose nothing, the saved account has to be in by now without a logon by
    // hand.
    if (saved === 'player1' && !start.hasInterfered) check(isIn());
    for (let tries = 0; !isIn() && tries < 4; tries++) {
      await start.closeBoxes();
      // Asked again because closing a box may itself have let the start go on.
      if (!isIn()) await happen('the player logs on by hand');
      await visit.wait(15);
    }
    check(isIn());
  },
);
