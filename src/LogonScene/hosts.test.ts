/** The ways through the logon that only the native hosts and the mini-game runtime have. */
import { setImmediate } from 'node:timers/promises';
import { expect, onTestFinished, test, vi } from 'vitest';
import { CHAT_PLATFORM, GUEST } from '../../localserver/people/passes.ts';
import { ownUser, reachesLobby, sees, taps, useVisit } from '../../test/fixtures/logonVisit.ts';
import { PATIENCE_MS } from '../../test/patience.ts';
import { isShown, openScene, pass, settle, shown, step, tap, texts, until } from '../../test/stage.ts';
import { JavaNativeCallBack } from '../android/AndroidHelper.ts';
import { g_the_web_socket } from '../base/gate/class_web_socket.ts';
import { g_config } from '../base/global/class_config.ts';
import { g_the_global_data } from '../base/global/class_global_data.ts';
import { class_tools } from '../base/host/class_tools.ts';
import { MARKECT_TYPE } from '../base/lobby_define.ts';
import { g_the_game_lobby } from '../base/logon/class_game_lobby.ts';
import { isGateUp } from '../base/logon/logOnAgain.ts';
import { sceneName } from '../engine/index.ts';
import { shareCard } from '../Public/shareGame.ts';
import { type PlatformKind, platform } from '../platform/index.ts';
import { Updater } from '../platform/updater.ts';
import { editionSettings } from '../settings.ts';
import { versionCompareHandle } from './HotUpdate.ts';

/**
 * The labels of the logon kinds on offer, in the order of the tree. The filter drops other texts
 * under the same node name.
 */
const kinds = () => texts('TypeImageBack').filter((text) => text.endsWith('登录'));

/**
 * Brings a visit past the consent to the choice of logon kinds. Tests that must act before or
 * instead of agreeing use useVisit directly.
 */
async function atTheKindsOn(...where: Parameters<typeof useVisit>) {
  const visit = await useVisit(...where);
  await visit.launch();
  await sees('agree');
  taps('agree');
  return visit;
}

test('Android logs on through the chat app, and offers the phone where there is none', async () => {
  const { device, isTold, launch } = await atTheKindsOn('android');
  expect(kinds()).toEqual(['微信登录', '账号登录']);
  // The cancelled logon must leave the kinds usable: the same button is tapped again below and
  // then gets through.
  device.plan('login3rd', 'cancel');
  tap('ButtonWeiXin');
  await isTold('登录失败或者取消');
  // The gate has had to go past the address list.
  g_config.m_bIsOpenAntiAttack = false;
  tap('ButtonWeiXin');
  await reachesLobby();
  expect({ type: ownUser()._int_user_type, usesList: g_the_global_data._bool_OpenAntiAttack }).toEqual({
    type: CHAT_PLATFORM,
    usesList: false,
  });

  device.plan('checkZYT', 'fail');
  // While m_bIsSwitching is set, Start gives out no saved account, so this launch stops at the
  // kinds instead of logging on by itself.
  await launch(() => (g_the_global_data.m_bIsSwitching = true));
  await sees('agree');
  // The phone takes the place of the chat app, and the account logon stays.
  expect(kinds()).toEqual(['手机登录', '账号登录']);
});

test('an Android guest is its device', async () => {
  const { device, server } = await atTheKindsOn('android');
  // A consent that stays open forever keeps the chat app from answering, so the callback made by
  // hand below is the only answer to the tap.
  vi.spyOn(device, 'consent').mockReturnValue(new Promise(() => {}));
  tap('ButtonWeiXin');
  JavaNativeCallBack.nativeLoginCallBack('ok');
  await reachesLobby();
  // The server's record shows who was logged on: an account tied to the device, not to a chat
  // identity.
  expect(server.world.accounts.byId(ownUser()._int_user_id)?.outsideId).toBe(`device:${device.id}`);
});

test('on Android a logon server that cannot be reached is told, and OK starts the scene anew', async () => {
  const { device, isTold } = await atTheKindsOn('android');
  device.plan('connect', 'fail', 'fail');
  tap('ButtonWeiXin');
  await isTold('请检查网络或稍后重试:-1');
  // The new scene has a LogonLayer too, so only the old node, held here and seen destroyed, proves
  // that the scene was started anew.
  const before = shown('LogonLayer');
  await until(() => before.destroyed && isShown('ButtonWeiXin'));
});

test('the back key of Android closes the open panel, and then the application', async () => {
  const { device } = await atTheKindsOn('android');
  const ended = vi.fn();
  device.onEnd = ended;
  // Gives the key press a turn of the event loop to arrive, then lets a second of scene time go by
  // for the panel to slide away.
  const pressBack = async () => {
    device.screen.press('返回键');
    await setImmediate();
    pass(1);
  };
  tap('ButtonPasswd');
  await pressBack();
  // The first press must do no more than close the form. A quit already at this point would show
  // up in the recorded calls.
  expect({ ended: ended.mock.calls, hasForm: isShown('AccountLoginLayer') }).toEqual({ ended: [], hasForm: false });
  await pressBack();
  expect(ended).toHaveBeenCalledWith('quit');
});

// Stops at the consent, since agreeing would take the other road. The market is set after the
// launch and just before the tap, so it is the refusal that has to look at it.
test('a refused consent ends the application of the Huawei market', async () => {
  const { device, launch } = await useVisit('android');
  const ended = vi.fn();
  await launch();
  await sees('refuse');
  device.onEnd = ended;
  g_the_global_data.m_MarkectType = MARKECT_TYPE.MT_HUAWEI;
  tap('refuse');
  await vi.waitFor(() => expect(ended).toHaveBeenCalledWith('quit'), PATIENCE_MS);
});

test('Android keeps the start-up picture of each version, and drops it when there is none', async () => {
  const { launch, server } = await useVisit('android');
  const download = vi.spyOn(class_tools, 'download_file');
  // A function, because the local path in the global data can change from one start to the next.
  const kept = () => platform.files.writablePath + g_the_global_data._str_loading_local_path;
  // Launches with `lv` as the configured version and a download that ends with `code`, and gives
  // back the names of the files that were asked for.
  const startWith = async (lv: string, code = 0) => {
    server.world.configuration.config = { lv };
    download.mockReset().mockImplementation((_address, _path, _target, _progress, _owner, done) => {
      if (code === 0) platform.files.write(kept(), Uint8Array.of(1));
      done?.call(null, code, '');
    });
    await launch();
    await sees('agree');
    return download.mock.calls.map(([address]) => address.split('/').at(-1));
  };
  // Also runs when an expectation fails, so the replaced download does not reach the next test.
  onTestFinished(() => download.mockRestore());
  // Four starts that build on one another. The failed download leaves nothing, so the second start
  // asks again; the third finds the kept picture and asks for nothing; the last asks for nothing
  // either, and the file is gone.
  expect(await startWith('7', 1)).toEqual(['startup_V7.jpg']);
  expect(await startWith('7')).toEqual(['startup_V7.jpg']);
  expect([await startWith('7'), platform.files.exists(kept())]).toEqual([[], true]);
  expect([await startWith(''), platform.files.exists(kept())]).toEqual([[], false]);
});

// The same channel with two business versions: under the high one the guest button is missing and
// the other two kinds stay.
test.each([
  ['0', true],
  ['99999999', false],
])('iOS channel 2 under the business version %s offers the guest button: %s', async (bv, isOffered) => {
  const { launch } = await useVisit('ios', { configuration: { bv } });
  await launch();
  step();
  g_the_global_data.set_channel_id(2);
  await sees('agree');
  expect(kinds()).toEqual(['手机登录', '账号登录', ...(isOffered ? ['游客登录'] : [])]);
});

// The expected address is a function because it is read only after the visit has set up the global
// data.
test.each<[PlatformKind, () => string]>([
  ['android', () => editionSettings(298).serviceChatUrl],
  ['ios', () => g_the_global_data._str_feedback_url],
  ['minigame', () => 'android'],
])('the customer service of %s opens', async (kind, where) => {
  const { device } = await atTheKindsOn(kind);
  tap('ButtonService');
  await until(() => device.opened.length);
  // An empty address is contained in every string, so without this line the next one could pass
  // for nothing.
  expect(where()).not.toBe('');
  expect(device.opened).toEqual([expect.stringContaining(where())]);
});

test('a hot update holds the lobby back, survives a failed download, and restarts on the new files', async () => {
  const { device, launch, server } = await useVisit('android', { update: '1.0.1' });
  // With a saved account the start needs no typing and would run through to the lobby, which is
  // what the update has to hold back.
  await launch(() => g_the_global_data.set_local_accout('player1', '123456'));
  await sees('HandOver');
  pass(6);
  // With the server stopped, the download that the tap starts must fail. The scene has to be the
  // same afterwards, with the button still there for a second try.
  await server.stop();
  tap('btnUpdate');
  await until(() => texts('update').includes('更新没有完成，请检查网络后重试'));
  expect(sceneName()).toBe('LogonScene');

  await server.start();
  const ended = vi.fn();
  device.onEnd = ended;
  tap('btnUpdate');
  await vi.waitFor(() => expect(ended).toHaveBeenCalledWith('restart'), PATIENCE_MS);
  expect(texts('update')).toEqual(expect.arrayContaining(['2 / 2', '100 %']));

  await launch();
  // A missing file decodes to an empty text and so fails the comparison, not the decoding.
  expect(new TextDecoder().decode(platform.files.read('version.txt') ?? undefined)).toBe('1.0.1');
  await reachesLobby();
});

test('a hot update that ends in the lobby disturbs nobody, and counts from the next start on', async () => {
  const { device, launch } = await useVisit('android', { update: '1.0.1' });
  await launch(() => g_the_global_data.set_local_accout('player1', '123456'));
  await sees('HandOver');
  pass(6);
  const ended = vi.fn();
  device.onEnd = ended;
  // Taken before the spy is set, so that the replacement can still reach the real request.
  const { request } = platform;
  let arrive = () => {};
  // A promise that the test resolves itself: it decides when the files arrive, here not before the
  // player is in the lobby.
  const arrival = new Promise<void>((resolve) => {
    arrive = resolve;
  });
  vi.spyOn(platform, 'request').mockImplementation(async (asked) => {
    // Only the files of the update are held up; other requests go straight through, or the logon
    // would stand still as well.
    if (asked.url.includes('/files/')) await arrival;
    return request.call(platform, asked);
  });
  taps('btnUpdate', 'close');
  await reachesLobby();
  arrive();
  // The stored search paths are the sign that the update has finished. Only after that does it
  // mean something that no restart was asked for.
  await vi.waitFor(() => expect(platform.storage.get('HotUpdateSearchPaths')).toBeTruthy(), PATIENCE_MS);
  expect(ended).not.toHaveBeenCalled();

  await launch();
  expect(new TextDecoder().decode(platform.files.read('version.txt') ?? undefined)).toBe('1.0.1');
});

test('an update check that never ends delays the start until the five-second mark', async () => {
  // The check returns once without reporting a result, so the clock alone can let the start go on.
  const check = vi.spyOn(Updater.prototype, 'check').mockResolvedValueOnce();
  const { launch } = await useVisit('android');
  await launch();
  step();
  // The overlay goes when the configuration is there. From here on only the update check is being
  // waited for.
  await vi.waitFor(() => expect(isShown('LoadingLayer')).toBe(false), PATIENCE_MS);
  // 4.8 seconds stay below the mark of five; the further 0.3 make 5.1 and cross it.
  pass(4.8);
  expect(isShown('ConsentPrompt')).toBe(false);
  pass(0.3);
  expect(isShown('ConsentPrompt')).toBe(true);
  check.mockRestore();
});

// Parts are compared as numbers, so 1.10 is above 1.9. The first two rows show that the sides are
// not alike: a part missing on the left makes that version older, one missing on the right makes
// no difference. Only the sign is checked, as the size of the result carries no meaning.
test.each([
  ['1.2', '1.2.0', -1],
  ['1.2.0', '1.2', 0],
  ['1.10', '1.9', 1],
  ['2', '1.9.9', 1],
  ['1.0.9', '1.1', -1],
])('version %s against %s', (a, b, sign) => expect(Math.sign(versionCompareHandle(a, b))).toBe(sign));

test('the mini-game’s guest needs the token of the code exchange', async () => {
  const { device, launch, isTold } = await useVisit('minigame');
  // With these requests failing the code exchange brings no token, so the guest is turned away
  // with a notice. The second launch has no such plan and gets one.
  device.plan('request', 'fail', 'fail');
  await launch();
  await sees('agree');
  expect(kinds()).toEqual(['微信登录', '游客登录']);
  taps('agree', 'ButtonVisitor');
  await isTold('尚未收到token，请稍后再试！');

  await launch();
  // The button can be there before the token, so both are waited for.
  await until(() => isShown('ButtonVisitor') && g_the_global_data.m_strVisitorToken);
  taps('Select', 'ButtonVisitor');
  await reachesLobby();
  expect({ type: ownUser()._int_user_type, openId: g_the_global_data.get_openid_value('openid') }).toEqual({
    type: GUEST,
    openId: device.openId,
  });
});

test('the runtime’s own button gives way to panels, counts two quick taps once, and renews a stale code', async () => {
  const { device, launch, isTold } = await useVisit('minigame');
  const hasButton = () => device.screen.overlays.some(({ kind }) => kind === 'button');
  // Set before the launch, so that the code fetched during the start is already the stale one.
  const codes = vi.spyOn(device, 'loginCode').mockReturnValue('stale');
  await launch();
  await sees('agree');
  pass(1);
  // The runtime draws its button over the scene, so it must stay away while the consent is open.
  expect(hasButton()).toBe(false);
  taps('agree');
  await until(hasButton);
  // From here on the device gives real codes again, so the renewed one can succeed.
  codes.mockRestore();

  const sent = vi.spyOn(g_the_web_socket, 'sendWeb');
  // Both presses come before anything has settled, and only one request may leave. The spy passes
  // calls on, so that request still gets its answer.
  for (let i = 0; i < 2; i++) device.screen.press('授权登录');
  await settle();
  expect(sent).toHaveBeenCalledOnce();
  sent.mockRestore();
  await isTold('登录凭证已过期，请重试(4505)');
  pass(2);
  device.screen.press('授权登录');
  await reachesLobby();
  expect({ type: ownUser()._int_user_type, hasButton: hasButton() }).toEqual({ type: CHAT_PLATFORM, hasButton: false });
});

test('the mini-game logs on again by itself with the token that the lobby has left', async () => {
  const { server } = await atTheKindsOn('minigame');
  // The server must know the very pair that the lobby leaves below, or the automatic logon would
  // be rejected.
  server.world.passes.grant(CHAT_PLATFORM, 'somebody', 'token');
  // Both flags are set on purpose: Start looks at m_bIsAutoLogin first, so switching holds back
  // only the saved account and not this one.
  const again = {
    m_bIsAutoLogin: true,
    m_bIsSwitching: true,
    m_strAutoAccount: 'somebody',
    m_strAutoPassword: 'token',
  };
  Object.assign(g_the_global_data, again);
  await openScene('LogonScene');
  // Waits for whichever comes first. If the logon stops at the consent or the kinds, the test
  // fails at once on the scene's name and does not wait in vain for the lobby.
  await until(() => isShown('ConsentPrompt') || isShown('TypeLayer') || sceneName() === 'LobbyScene');
  expect({ scene: sceneName(), isGateUp: isGateUp(), isSwitching: g_the_global_data.m_bIsSwitching }).toEqual({
    scene: 'LobbyScene',
    isGateUp: true,
    isSwitching: false,
  });
});

test.each([
  ['a guest', false],
  ['the logon that the lobby has left', true],
])('a logon server that never answers gives %s the logon kinds back', async (_, isAutomatic) => {
  const { launch, isTold } = await useVisit('minigame');
  // The call reports success but no answer follows, which is the silence that the test needs.
  const silence = vi.spyOn(g_the_game_lobby, 'init_game_lobby').mockReturnValue(true);
  onTestFinished(() => silence.mockRestore());
  const token = { m_strAutoAccount: 'somebody', m_strAutoPassword: 'token' };
  // The token is there in both cases; m_bIsAutoLogin alone decides whether the start uses it.
  await launch(() => Object.assign(g_the_global_data, token, { m_bIsAutoLogin: isAutomatic }));
  if (!isAutomatic) {
    await until(() => isShown('ButtonVisitor') && g_the_global_data.m_strVisitorToken);
    taps('agree', 'ButtonVisitor');
  }
  // Time may run only once the try has been made, the overlay is up and the configuration is no
  // longer being asked for. Otherwise the seconds below would count for an earlier wait.
  await until(() => silence.mock.calls.length && isShown('LoadingLayer') && !g_the_web_socket.m_bGetConfig);
  pass(10.1);
  await isTold('网络超时，请重试');
  expect(isShown('ButtonVisitor')).toBe(true);
});

test('a share from the menu has the picture that belongs to its title', () => {
  g_config.init_parameter(205);
  // The picture's number is not the title's: title 3 goes with 2.jpg and title 4 with 1.jpg.
  expect([0, 3, 4].map((title) => shareCard(title).imageUrl?.split('/').at(-1))).toEqual(['0.jpg', '2.jpg', '1.jpg']);
});
