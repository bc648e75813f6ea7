/** The web page's ways through the logon, by real touches. */
import { describe, expect, onTestFinished, test, vi } from 'vitest';
import {
  atTheKinds,
  emptyScene,
  ownUser,
  reachesLobby,
  sees,
  submitAccount,
  taps,
  useVisit,
} from '../../test/fixtures/logonVisit.ts';
import { away, drag, isShown, pass, sceneArrives, settle, shown, tap, texts, type, until } from '../../test/stage.ts';
import { NotificationCenter } from '../base/events/NotificationCenter.ts';
import { g_the_web_socket } from '../base/gate/class_web_socket.ts';
import { g_the_global_data, SCENE_ROOM } from '../base/global/class_global_data.ts';
import { isGateUp } from '../base/logon/logOnAgain.ts';
import { md5 } from '../base/text/textCodings.ts';
import { MSG_GET_CONFIG_FINISH } from '../base/vocabulary/index.ts';
import { Button, comingScene, EditBox, registerScenes, sceneName, setReport } from '../engine/index.ts';
import { LogonLayer } from './LogonLayer.ts';

const TIMED_OUT = '网络超时，请重试';

// Agreeing ticks the box, so the tap on Select unticks it again, and ButtonPasswd then has to
// bring the prompt back in place of the form.
test('nothing goes without consent; a wrong password is told, the right one is remembered as its digest', async () => {
  const { launch, isTold, device } = await useVisit();
  await launch();
  await sees('ConsentPrompt');
  taps('refuse');
  await isTold('拒绝以后您将无法进入游戏，请您重新选择！');
  taps('agree', 'Select', 'ButtonPasswd');
  expect({ asksConsent: isShown('ConsentPrompt'), hasForm: isShown('AccountLoginLayer') }).toEqual({
    asksConsent: true,
    hasForm: false,
  });
  taps('agree');

  // Signs that would break an address that is not encoded.
  submitAccount('player1&ismd5=0 #', 'wrong');
  await isTold('账号或密码错误');
  // With the space that a phone's keyboard adds to a word.
  submitAccount('player1 ');
  expect(await reachesLobby()).toBe('player1');
  // `update` gives nothing back, so `??` goes on to the flag: each poll drives the socket one step
  // by hand and then looks whether it is authorised.
  await until(() => g_the_web_socket.update(0) ?? g_the_web_socket.m_bIsAuthSuccess);
  // Every stored value is searched, whatever its key, so the plain password may not turn up under
  // another key either.
  const stored = device.storage.keys().map((key) => device.storage.get(key));
  expect(stored.join()).toContain(md5('123456'));
  expect(stored.join()).not.toContain('123456');

  // No touch follows this launch: the stored account and digest have to be enough.
  await launch();
  expect(await reachesLobby()).toBe('player1');

  // The flag makes the scene pass over the saved account and ask for consent again. It holds for
  // one start, so the scene must have cleared it by the time the prompt is up.
  await launch(() => (g_the_global_data.m_bIsSwitching = true));
  await sees('ConsentPrompt');
  expect(g_the_global_data.m_bIsSwitching).toBe(false);
});

test('a phone number is checked, gets its code, and becomes an account that logs on by itself', async () => {
  const { launch, isTold, code } = await atTheKinds();
  taps('ButtonMobile');
  const refusals = {
    '': '手机号不能为空',
    '1390000123': '手机号位数不对',
    '10000000000': '手机号有误，请检查后重试(1001)',
  };
  // Object.entries puts keys that are array indices first. 1390000123 is below 2^32 - 1, so it is
  // tried before the empty number, and 10000000000, which is above, comes last. The cases must
  // therefore not lean on their written order.
  for (const [number, words] of Object.entries(refusals)) {
    type('Form/Phone', number, 'enter');
    await isTold(words);
    expect(isShown('PhoneLoginPassLayer')).toBe(false);
  }
  type('Form/Phone', '13900001234', 'enter');
  await isTold('验证码获取成功');
  // Kept until two more codes have been asked for, to be typed when it no longer holds.
  const first = code();
  taps('Form/OK');
  await isTold('请输入手机短信收到的验证码');

  taps('PhoneLoginPassLayer/ImageInfoBack/Header/Return');
  tap('Form/GetCode');
  await isTold('验证码获取成功');
  tap({ x: 100, y: 320 });
  away(50);
  // Pairs the time shown with whether ReSend can be pressed; the two have to change together.
  const countdown = () => [...texts('Form/Time'), shown('ReSend').need(Button).enabled];
  // The last second is the edge: at 00:01 the button is still off, at 00:00 it is on, and a tap
  // sets it back to 00:59 and off.
  await until(() => texts('Form/Time').includes('00:01'), { speed: 4 });
  expect(countdown()).toEqual(['00:01', false]);
  pass(3);
  expect(countdown()).toEqual(['00:00', true]);
  tap('ReSend');
  expect(countdown()).toEqual(['00:59', false]);
  await isTold('验证码获取成功');

  type('Form/Code', first, 'enter');
  await isTold('验证码错误或已过期(1003)');
  // An iPhone may fill it in twice.
  type('Form/Code', code().repeat(2), 'enter');
  const account = await reachesLobby();
  expect(ownUser()._str_mobile).toBe('13900001234');
  // The account made from the phone number has to be the one that comes back, without a new code.
  await launch();
  expect(await reachesLobby()).toBe(account);
});

test('a number that is refused late leaves the next one its panel', async () => {
  const { isTold } = await atTheKinds();
  taps('ButtonMobile');
  type('Form/Phone', '10000000000', 'enter');
  // The code panel is already up here, though the refusal is still to come. When that arrives, it
  // must not close the panel that the second number has opened in the meantime.
  pass(0.25);
  taps('PhoneLoginPassLayer/ImageInfoBack/Header/Return');
  type('Form/Phone', '13900001234', 'enter');
  await isTold('验证码获取成功');
  expect(texts('PhoneLoginPassLayer')).toContain('13900001234');
});

// The columns are the account, the words, and whether the switch panel is offered. As wordRefusal
// has it, codes under 100 offer it, so 4 does and 100 does not; 5 is the exception, as registering
// failed. The two accounts with the same words, and the barred one, are told without a code.
test.each([
  ['vanished', '请检查账号或者密码', true],
  ['barred', '您的账号已被冻结，请联系客服', true],
  ['outdated', '请检查账号或者密码', true],
  ['otherdevice', '该账号已绑定其他设备(4)', true],
  ['unregistered', '注册失败，请稍后再试(5)', false],
  ['maintenance', '服务器正在维护，请稍后再来(100)', false],
])('the saved account "%s" is refused with its words, and a way on', async (account, words, switches) => {
  const { launch, isTold } = await useVisit();
  await launch(() => g_the_global_data.set_local_accout(account, '123456'));
  await isTold(words);
  expect({ offersChange: isShown('SwitchUserLayer'), hasPassword: isShown('ButtonPasswd') }).toEqual({
    offersChange: switches,
    hasPassword: true,
  });
});

test('an answer logs on the account that it was asked for, whatever has been tried since', async () => {
  await atTheKinds();
  const layer = shown('Canvas').getComponentsBelow(LogonLayer)[0];
  // Both requests leave in the same turn, so the first answer comes when the second account is
  // already the latest one tried. What is saved must come from the request that was answered.
  layer.HttpTestUserLogin('player1', '123456');
  layer.HttpTestUserLogin('player2', 'a guess');
  expect(await reachesLobby()).toBe('player1');
  expect(g_the_global_data.get_local_accout()[0]).toBe('player1');
});

test('after a refusal, the switch panel takes the right password and the scene starts anew with it', async () => {
  const { launch, isTold } = await useVisit();
  await launch(() => g_the_global_data.set_local_accout('player2', 'an old password'));
  await isTold('请检查账号或者密码');
  // The panel is filled in with the refused account, so only the password is left to type. OK
  // without a change is refused again, this time with the code 1002.
  expect(shown('Panel/Account').need(EditBox).text).toBe('player2');
  taps('Panel/OK');
  await isTold('账号或密码错误(1002)');
  type('Panel/Password', '123456', 'enter');
  expect(await reachesLobby()).toBe('player2');
});

test('a forgotten password is reset by a code to the bound phone', async () => {
  const { isTold, code } = await atTheKinds();
  taps('ButtonPasswd', 'Form/Forget');
  // Gives whether GetCode is still there a second after the words: true after a refusal, so that
  // another number can be tried, and false once a code is on its way.
  const ask = async (phone: string, words: string) => {
    type('Mobile', phone);
    tap('Panel/GetCode');
    await isTold(words);
    pass(1);
    return isShown('Panel/GetCode');
  };
  expect(await ask('138', '手机号输入有误')).toBe(true);
  expect(await ask('13900000000', '该手机号没有绑定账号(1004)')).toBe(true);
  expect(await ask('13800000001', '验证码发送成功')).toBe(false);

  // Each row passes the checks of the one before: a code, six characters, two equal passwords, and
  // then the server's own look at the code. 12345 is one character short, while the new password
  // has just six, with a space and an ampersand that must survive the sending. `code()` is read as
  // the list is built, so the code must have been sent before the loop.
  for (const [typedCode, password, again, words] of [
    ['', '', '', '请输入手机短信收到的验证码'],
    ['1', '12345', '12345', '请输入至少6位密码'],
    ['1', '新的 密码&', '新的密码', '两次密码输入不一致'],
    ['1', '新的 密码&', '新的 密码&', '验证码错误或已过期(1003)'],
    [code(), '新的 密码&', '新的 密码&', '修改密码成功，请重新用新密码登录'],
  ]) {
    type('Panel/Code', typedCode);
    type('Panel/Password', password);
    type('Panel/Again', again, 'enter');
    await isTold(words);
  }
  await sees('agree');
  taps('agree');
  // The bound phone number serves as the account name here, and the lobby is reached as player1.
  submitAccount('13800000001', '新的 密码&');
  expect(await reachesLobby()).toBe('player1');
});

test('a reset takes one request at a time, a box ends the typing, and no long password passes for a digest', async () => {
  const { isTold, code, device } = await atTheKinds();
  // Each of these signs takes two UTF-16 units, so the string's length is 2 × 16 = 32, just that
  // of an MD5 digest in hex. A check by length alone would take it for a digest and leave it
  // unhashed.
  const password = '🐼'.repeat(16);
  taps('ButtonPasswd', 'Form/Forget');
  type('Mobile', '13800000001');
  tap('Panel/GetCode');
  // The editing starts while the request is under way, so that the message box comes up over an
  // open keyboard.
  shown('Panel/Code').need(EditBox).beginEditing();
  await sees('btn_sure');
  expect(shown('Panel/Code').need(EditBox).editing).toBe(false);
  await isTold('验证码发送成功');

  type('Panel/Code', code());
  type('Panel/Password', password);
  type('Panel/Again', password, 'enter');
  // The enter above has sent the reset, and the error must name the layer that now covers the
  // button. Without that cover a second request could go out with the same code.
  expect(() => tap('Submit')).toThrow('LoadingLayer');
  await isTold(/^修改密码成功/);
  await sees('agree');
  taps('agree');
  submitAccount('player1', password);
  await reachesLobby();
  expect(
    device.storage
      .keys()
      .map((key) => device.storage.get(key))
      .join(),
  ).not.toContain('🐼');
});

test('outside the logon scene only the bound number gets a reset code', async () => {
  const { isTold } = await atTheKinds();
  taps('ButtonPasswd', 'Form/Forget');
  // Just the global scene number changes; the panel on show stays the same. So the check of the
  // bound number hangs on that value.
  g_the_global_data.set_curr_scene(SCENE_ROOM);
  ownUser()._str_mobile = '13800000001';
  for (const [phone, words] of [
    ['13800000002', '该手机号与绑定的手机号不一致'],
    ['13800000001', '验证码发送成功'],
  ]) {
    type('Mobile', phone);
    tap('Panel/GetCode');
    await isTold(words);
  }
});

test('a player without the identity right enters only after the check', async () => {
  const { isTold } = await atTheKinds();
  submitAccount('newcomer');
  await isTold(/^根据国家规定/);
  await until(() => g_the_web_socket.m_bIsAuthSuccess);
  // The first two rows are refused without a code. A single space is not empty and gets as far as
  // 1011. The first full card differs from the accepted one in its check digit alone, the 15-digit
  // one has 31 February as its birthday, and the last is of someone born at the end of 2024.
  for (const [name, card, words] of [
    ['', '', '名字不能为空！'],
    ['张三', '', '身份证号码不能为空！'],
    [' ', '1', '请填写真实姓名(1011)'],
    ['张三', '110105194912310021', '身份证号码有误(1012)'],
    ['张三', '110105490231002', '身份证号码有误(1012)'],
    ['张三', '110105202412310020', '未满18周岁，不能进入游戏(1013)'],
  ]) {
    expect(sceneName()).toBe('LogonScene');
    type('Name', name);
    type('CardID', card, 'enter');
    await isTold(words);
  }
  // The name is still there from the last row, and a small x has to do as the check digit.
  type('CardID', '11010519491231002x', 'enter');
  // The spy comes after the first enter, so it sees the second one alone, which must send nothing
  // while the first is unanswered.
  const second = vi.spyOn(g_the_web_socket, 'sendWeb');
  type('CardID', '1', 'enter');
  expect(second).not.toHaveBeenCalled();
  await isTold('认证成功，点击确定重新登录');
  expect(await reachesLobby()).toBe('newcomer');
});

test('with the server down the scene starts once, tells each failure, and goes on when it is back', async () => {
  const { launch, isTold, server } = await useVisit();
  await server.stop();
  await launch(() => g_the_global_data.set_local_accout('player1', '123456'));
  await until(() => isShown('TipNode'), { speed: 20 });
  await isTold(/^与服务器连接断开\.\.\.:\d*$/);
  taps('Select', 'ButtonMobile');
  type('Form/Phone', '13900001234', 'enter');
  await isTold(TIMED_OUT);
  taps('Return');
  submitAccount('player2');
  await isTold('网络未连接，操作没有提交，请稍后再试');

  // The scene has long started without the configuration. A late notice must not start it again,
  // which would bring back the prompt or the loading layer, or take away the open form.
  NotificationCenter.postNotification(MSG_GET_CONFIG_FINISH);
  expect({
    isBusy: isShown('LoadingLayer'),
    asksConsent: isShown('ConsentPrompt'),
    hasForm: isShown('Form/Login'),
  }).toEqual({ isBusy: false, asksConsent: false, hasForm: true });
  await server.start();
  await until(isGateUp, { speed: 10 });
  // The form still holds what was typed while the server was down, so one tap is enough.
  tap('Form/Login');
  expect(await reachesLobby()).toBe('player2');
});

describe('a configuration that does not come', () => {
  /** The gate's answers go nowhere. */
  function silence() {
    const answers = vi.spyOn(g_the_web_socket, 'on_http_sql2').mockReturnValue();
    // The socket is shared by all tests in the file, so the spy has to go even when an expectation
    // fails.
    onTestFinished(() => answers.mockRestore());
  }

  test('is told after 20 seconds, and the logon kinds are offered', async () => {
    const { launch, isTold } = await useVisit();
    silence();
    await launch();
    await until(isGateUp);
    // After 18 seconds the wait is still on; 2.6 more make 20.6, just past the limit of 20.
    pass(18);
    expect(isShown('ButtonPasswd')).toBe(false);
    pass(2.6);
    await isTold(TIMED_OUT);
    expect(isShown('ButtonPasswd')).toBe(true);
  });

  test('keeps a saved account for no longer than that', async () => {
    const { launch } = await useVisit();
    silence();
    await launch(() => g_the_global_data.set_local_accout('player1', '123456'));
    await until(isGateUp);
    pass(20);
    expect(await reachesLobby()).toBe('player1');
  });

  test.each([false, true])('starts the game when it comes at last, unless a panel was opened (%s)', async (isOpen) => {
    const { launch, isTold, server } = await useVisit('web', { configuration: { rescode: 1, resmsg: '维护中' } });
    await launch(() => g_the_global_data.set_local_accout('player1', '123456'));
    await isTold('维护中(1)');
    if (isOpen) taps('Select', 'ButtonPasswd');
    // Only now can the configuration succeed, so in the second case the panel was open before it
    // came.
    server.world.configuration.rescode = 0;
    if (!isOpen) return expect(await reachesLobby()).toBe('player1');
    await until(() => !g_the_web_socket.m_bGetConfig, { speed: 4 });
    // Leaves time for an unwanted start to show itself before the form is looked at.
    pass(1);
    expect({ hasForm: isShown('AccountLoginLayer'), isBusy: isShown('LoadingLayer') }).toEqual({
      hasForm: true,
      isBusy: false,
    });
  });
});

test('the lobby waits five seconds for a gate that is down, and can be tried again when it does not load', async () => {
  const { isTold } = await atTheKinds();
  const report = vi.fn();
  const usualReport = setReport(report);
  const lobby = vi.fn(emptyScene).mockRejectedValue(new Error('offline'));
  registerScenes({ LobbyScene: lobby });
  // The gate counts as up until HandOver is shown and as down from then on, so the logon gets
  // through and only the way to the lobby has to wait.
  const isUp = () => !isShown('HandOver');
  const gate = vi.spyOn(g_the_web_socket._the_game_socket, 'get_connect_status').mockImplementation(isUp);
  const pump = vi.spyOn(g_the_web_socket, 'update').mockReturnValue();
  try {
    submitAccount('player1');
    await sees('HandOver');
    await settle();
    // 4.8 seconds are within the wait, and no scene may be on its way yet; 0.4 more make 5.2, and
    // the lobby is loaded without the gate.
    pass(4.8);
    expect(comingScene()).toBeUndefined();
    pass(0.4);
    await until(() => report.mock.calls.length);
    // The first load has failed and been reported by now. The loader is mended before the message
    // is answered, so the next try succeeds.
    lobby.mockImplementation(emptyScene);
    await isTold(/大厅加载失败/);
    await sceneArrives();
    expect(sceneName()).toBe('LobbyScene');
  } finally {
    for (const spy of [gate, pump]) spy.mockRestore();
    setReport(usualReport);
  }
});

test('the terms and the guide grow as they are read, to their last piece', async () => {
  await atTheKinds();
  for (const [link, view, pieces] of [
    ['Consent/Privacy', 'ProtectScroll', 6],
    ['Consent/Terms', 'ServiceScroll', 12],
  ] as const) {
    taps(link);
    const count = () => shown(`${view}/view/content`).children.length;
    expect(count()).toBeLessThan(4);
    // Under four pieces are there at first. Three drags must bring in the rest, and the exact
    // count shows that none is left out or added twice.
    for (let i = 0; i < 3; i++) drag(view, { y: 200 });
    expect(count()).toBe(pieces);
    taps('Return');
  }
});
