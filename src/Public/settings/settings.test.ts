/*
 * Drives the settings page and its panels by taps, drags and typed text, with time moved on by
 * `pass`. The offline tests look at what the client does alone, while the others enter the lobby
 * with an account and compare the local server's record with what the client shows. Changes to a
 * nickname, a number or a chat identity end in a new logon, so those tests wait for logsOnAgain
 * before they read ownUser().
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { aboutOf } from '../../../localserver/friends/people.ts';
import { go, offlineLobby, openLobby } from '../../../test/fixtures/lobbyVisit.ts';
import { ownUser, sees, submitAccount } from '../../../test/fixtures/logonVisit.ts';
import { boxText } from '../../../test/fixtures/messageBox.ts';
import { backInLobby, inLobbyAs, logsOnAgain } from '../../../test/fixtures/ownAccount.ts';
import { drag, isShown, pass, press, sceneArrives, tap, texts, type, until } from '../../../test/stage.ts';
import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import { g_config } from '../../base/global/class_config.ts';
import { g_the_global_data, SCENE_GAME } from '../../base/global/class_global_data.ts';
import { logOnAgain } from '../../base/logon/logOnAgain.ts';
import { loadScene, registerScenes, setReport } from '../../engine/index.ts';
import { g_pRoomScene } from '../../Lobby/LobbyScene.ts';
import { scenes } from '../../scenes/index.ts';
import { SettingLayer } from './SettingLayer.ts';

const CLOSE_EDITOR = '个人信息编辑/ImageInfoBack/Header/Return';
/**
 * Looked up at each call, because a new lobby scene brings a new page.
 */
const page = () => g_pRoomScene.node.getComponentsBelow(SettingLayer)[0];
const stored = (key: string) => g_the_global_data.get_config_value(key);

/**
 * Waits for the editor's own message box, checks its text and presses the answer. Notices have
 * btn_sure; the question about the price needs btn_ok.
 */
async function editorSays(text: string, answer = 'btn_sure') {
  expect(await until(() => isShown('InfoEditLayer/TipNode') && texts('InfoEditLayer/TipNode'))).toContain(text);
  go(`InfoEditLayer/TipNode/public_bg/Buttons/${answer}`);
}

test('volumes and voice hold at once, and are stored by the closing, or by what leads away', async () => {
  await offlineLobby();
  go('ButtonSet', 'TextSiChuan');
  drag('Music/Slider/Handle', { x: -400 });
  // The slider is 284 wide, so 142 to the left takes it from full to half. The 400 of the music
  // drag exceed the whole width, and the volume stops at 0.
  drag('Effect/Slider/Handle', { x: -142 });
  // The volume in memory has already changed here, while the voice reaches the store only with the
  // closing below.
  expect({ music: g_the_global_data.get_music_volume(), dub: stored('dub') }).toEqual({ music: 0, dub: '' });
  tap('SettingLayer/ImageInfoBack/Header/Return');
  expect({ music: stored('music_volume'), effects: Number(stored('effects_volume')), dub: stored('dub') }).toEqual({
    music: '0',
    effects: expect.closeTo(0.5),
    dub: '1',
  });
  pass(0.3);
  go('ButtonSet');
  drag('Music/Slider/Handle', { x: 400 });
  // Replaces the lobby without closing the page, so the storing is left to SettingLayer.onDisable.
  await openLobby();
  expect(stored('music_volume')).toBe('1');
});

test("at a table there are its switches and no account's; a voice that plays by itself is for members", async () => {
  await offlineLobby();
  // The page only asks for the current scene, so setting it is enough to get the entries of a
  // table without opening one.
  g_the_global_data.set_curr_scene(SCENE_GAME);
  // Switched on beforehand, to show that a player who is no member ends with it off.
  g_the_global_data.set_config_value('autoRecord', '1');
  go('ButtonSet');
  expect(['Button_SwitchAccount', 'Button_BindMobile'].map(isShown)).toEqual([false, false]);
  go('Button_GameSet', 'jipaiqi/Switch', 'record/Switch');
  expect(boxText()).toBe('只有会员才能使用该功能');
  go('btn_sure', 'gameSetLayer/ImageInfoBack/Header/Return');
  expect(['hideJPQ', 'hideBless', 'autoRecord'].map(stored)).toEqual(['1', '0', '0']);
});

// The two times lie just below and just above a threshold of 10 s. Both presses switch the
// account; only the longer one changes the servers.
test.each([
  [9.9, false],
  [10.1, true],
])('the account switch, held for %f s, changes to the test servers: %s', async (seconds, toTest) => {
  await offlineLobby();
  go('ButtonSet');
  const finger = press('Button_SwitchAccount');
  pass(seconds);
  finger.release();
  expect({ isSwitching: g_the_global_data.m_bIsSwitching, isTest: g_config.m_bIsTestLogin }).toEqual({
    isSwitching: true,
    isTest: toTest,
  });
  // g_config is shared by the tests of this file, so the change must not outlive this one.
  g_config.m_bIsTestLogin = false;
  // Lets the scene change finish here, so that it does not fall into the next test.
  await sceneArrives();
});

test('while the logon cannot be fetched, who wanted to leave the account keeps it, and the gate', async () => {
  await inLobbyAs('player1');
  // The failed loading is expected, so its report is muted. The usual report comes back even when
  // an expectation fails.
  const usualReport = setReport(() => {});
  onTestFinished(() => void setReport(usualReport));
  registerScenes({ LogonScene: () => Promise.reject(new Error('offline')) });
  go('ButtonSet', 'Button_SwitchAccount');
  await until(() => boxText() === '登录页加载失败，请检查网络后重试');
  go('btn_sure');
  // With the real scenes registered again the connection is dropped. The player must come back to
  // the lobby with the same account, and a later logOnAgain must still work.
  registerScenes(scenes);
  g_the_web_socket._the_game_socket.socket_fail();
  await backInLobby();
  logOnAgain();
  await logsOnAgain();
});

test('a signature is saved once; a refused nickname keeps its text; a good one is paid and comes with the next logon', async () => {
  const { account } = await inLobbyAs('player1');
  const { gold } = account;
  aboutOf(account).signature = '旧的';
  go('ButtonSet', 'Button_changeinfo');
  await until(() => texts('Form/Word').includes('旧的'));
  // Space, ampersand, plus and percent have a meaning in web addresses, so they show whether the
  // text arrives unchanged.
  type('Form/Word', '稳 & 准+%');
  tap(CLOSE_EDITOR);
  await editorSays('修改信息成功');
  expect(aboutOf(account).signature).toBe('稳 & 准+%');

  // The spy lets calls through and counts from here on. Closing an untouched editor must send
  // nothing, and neither must a nickname with a space, which is refused before sending.
  const sent = vi.spyOn(g_the_web_socket, 'sendWeb');
  go('Button_changeinfo', CLOSE_EDITOR, 'Button_changeinfo');
  const rename = (nickname: string) => {
    type('Form/Nick', nickname);
    tap(CLOSE_EDITOR);
    return editorSays('是否确定修改昵称？修改成功将扣除1000金币', 'btn_ok');
  };
  await rename('a b');
  await editorSays('昵称包含 ! @ # > ? 空格 等特殊字符，请重新填写');
  expect(sent).not.toHaveBeenCalled();
  await rename('桂花糕');
  await editorSays('这个昵称已经有人用了(1105)');
  go('Button_changeinfo');
  // The refused nickname is still in the field, so the player can correct it.
  expect(texts('Form/Nick')).toEqual(['桂花糕']);
  await rename('竹林大侠');
  await until(() => isShown('InfoEditLayer/TipNode'));
  // An invitation may lead away before the box is read.
  loadScene('LobbyScene');
  await logsOnAgain();
  expect({ nickname: ownUser()._str_nick_name_utf8, gold: ownUser()._long_gold }).toEqual({
    nickname: '竹林大侠',
    gold: gold - 1000,
  });
});

/**
 * Gives a wrong code first and then the right one. Between them 1.1 s pass, after which a code may
 * be asked for again.
 */
async function submitNumber(visit: Awaited<ReturnType<typeof inLobbyAs>>, phone: string) {
  go('ButtonSet', 'Button_BindMobile');
  type('Mobile', phone);
  tap('GetCode');
  await until(() => texts().includes('验证码已经发送至手机'));
  type('ImagePopBack/Code', '1', 'enter');
  await visit.isTold('验证码错误或已过期(1003)');
  pass(1.1);
  expect(isShown('GetCode')).toBe(true);
  type('ImagePopBack/Code', visit.code(), 'enter');
}

test('without a gate the editor lets the player go, and keeps what was typed', async () => {
  await offlineLobby();
  go('ButtonSet', 'Button_changeinfo');
  type('Form/Word', '回头再存');
  // The signature from the server arrives after the player has typed, and must not replace the new
  // text.
  g_the_web_socket.handOut('{"cmd":"reqsig","rescode":0,"sig":"旧的"}');
  go(CLOSE_EDITOR);
  await editorSays('网络未连接，操作没有提交，请稍后再试');
  go('Button_changeinfo');
  expect(texts('Form/Word')).toEqual(['回头再存']);
});

// The request cannot go out, so the button must stay and no waiting time may begin.
test('a code that was never asked for keeps nobody waiting', async () => {
  await offlineLobby();
  go('ButtonSet', 'Button_BindMobile');
  type('Mobile', '13900000002');
  go('GetCode');
  expect({ box: boxText(), mayAskAgain: isShown('GetCode') }).toEqual({
    box: '网络未连接，操作没有提交，请稍后再试',
    mayAskAgain: true,
  });
});

test('a silent gate is told, costs nothing, holds nobody, and leaves the edit for another try', async () => {
  const { account } = await inLobbyAs('player1');
  const { gold } = account;
  aboutOf(account).signature = '旧的';
  go('ButtonSet', 'Button_changeinfo');
  await until(() => texts('Form/Word').includes('旧的'));
  type('Form/Nick', '名字很长很长的十个字');
  type('Form/Word', '新的');
  go('Line/Woman');
  const save = () => {
    tap(CLOSE_EDITOR);
    return editorSays('是否确定修改昵称？修改成功将扣除1000金币', 'btn_ok');
  };
  // The socket now refuses to send, so the request gets no answer and the notice appears within
  // the 9 s that pass.
  const dead = vi.spyOn(g_the_web_socket._the_game_socket, 'send_data2').mockReturnValue(false);
  // After the first silence the form stays open for another try; after the second it lets the
  // player go.
  for (const isOpen of [true, false]) {
    await save();
    pass(9);
    await editorSays('没有收到答复，结果未知，请先查看是否已经成功');
    pass(0.3);
    expect(isShown('Form')).toBe(isOpen);
  }
  go('Button_changeinfo');
  expect({ nickname: texts('Form/Nick'), gold: account.gold }).toEqual({ nickname: ['名字很长很长的十个字'], gold });
  dead.mockRestore();
  await until(() => g_the_web_socket.m_bIsAuthSuccess);
  // These were saved all the same.
  aboutOf(account).signature = '新的';
  account.gender = 0;
  // This equals the signature loaded at the start, but the server holds another by now. The editor
  // must therefore send it and not take it for unchanged.
  type('Form/Word', '旧的');
  go('Line/Man');
  await save();
  await editorSays('修改信息成功，点击确定重新登录');
  await logsOnAgain();
  // Of three confirmed attempts only the last was carried out, so 1000 gold is taken once.
  expect({
    nickname: ownUser()._str_nick_name_utf8,
    gold: account.gold,
    signature: aboutOf(account).signature,
    gender: ownUser()._int_sex,
  }).toEqual({
    nickname: '名字很长很长的十个字',
    gold: gold - 1000,
    signature: '旧的',
    gender: 1,
  });
});

// The server has the new nickname but the client never heard of it. Either typing the old one
// again or entering the next lobby must lead to a new logon that shows it.
test.each([
  [
    'has typed the old one again',
    1,
    (before: string) => {
      type('Form/Nick', before);
      tap(CLOSE_EDITOR);
    },
  ],
  ['has lost a second answer, in the next lobby', 2, () => loadScene('LobbyScene')],
])('a nickname that was saved unheard is told by a new logon, also to who %s', async (_, losses, leave) => {
  const { account } = await inLobbyAs('player1');
  const before = account.nickname;
  go('ButtonSet', 'Button_changeinfo');
  type('Form/Nick', '竹林大侠');
  const dead = vi.spyOn(g_the_web_socket._the_game_socket, 'send_data2').mockReturnValue(false);
  for (let i = 0; i < losses; i++) {
    tap(CLOSE_EDITOR);
    await editorSays('是否确定修改昵称？修改成功将扣除1000金币', 'btn_ok');
    pass(9);
    await editorSays('没有收到答复，结果未知，请先查看是否已经成功');
  }
  dead.mockRestore();
  // Set on the server by hand, as if the request had arrived and only its answer had been lost.
  account.nickname = '竹林大侠';
  leave(before);
  await logsOnAgain();
  expect(ownUser()._str_nick_name_utf8).toBe('竹林大侠');
});

test('a free number is bound and rewarded, and with it a password is set', async () => {
  const visit = await inLobbyAs('player2');
  const { gold } = visit.account;
  await submitNumber(visit, '13900000002');
  await visit.isTold('手机绑定成功，点击确定重新登录（奖励5000金币）');
  await logsOnAgain();
  go('ButtonSet');
  expect({ button: texts('Button_BindMobile'), gold: ownUser()._long_gold }).toEqual({
    button: ['已绑定'],
    gold: gold + 5000,
  });

  // The password panel has a message box of its own, so editorSays cannot be used here.
  const answer = async (text: string) => {
    await until(() => isShown('FindPwdLayer/TipNode') && texts('FindPwdLayer/TipNode').includes(text));
    go('FindPwdLayer/TipNode/public_bg/Buttons/btn_sure');
  };
  go('Button_changeinfo', 'SetPass');
  type('FindPwdLayer/Panel/Mobile', '13900000002');
  // Moves the server's clock 60 on and holds it there before a second code is asked for. The spy
  // still calls the real clock while the argument is worked out.
  vi.spyOn(visit.server.world.clock, 'now').mockReturnValue(visit.server.world.clock.now() + 60);
  tap('GetCode');
  await answer('验证码发送成功');
  type('FindPwdLayer/Panel/Code', visit.code());
  for (const box of ['Password', 'Again']) type(box, 'bamboo7');
  tap('Submit');
  await answer('修改密码成功，请重新用新密码登录');
  await sees('agree');
  go('agree');
  // Logging on with the new password shows that the server took it.
  submitAccount('player2', 'bamboo7');
  await backInLobby();
});

// The number belongs to player1. After the question is confirmed, the next logon takes that
// account, and player3 remains without a number.
test("another account's number asks, and leads to that account", async () => {
  const visit = await inLobbyAs('player3');
  await submitNumber(visit, '13800000001');
  await sees('btn_ok');
  go('btn_ok');
  await visit.isTold('手机绑定成功，请重新登录');
  await logsOnAgain();
  expect({ account: ownUser()._str_account, phone: visit.account.phone }).toEqual({ account: 'player1', phone: '' });
});

test('a chat login that is cancelled ends the overlay; one that another account has leads there', async () => {
  const visit = await inLobbyAs('player2', 'android');
  // Gives player3 the identity of this device, so that the second chat login meets an account that
  // already has it.
  Object.assign(visit.server.world.accounts.ready('player3'), { userType: 7, outsideId: visit.device.openId });
  go('ButtonSet');
  visit.device.plan('login3rd', 'cancel');
  // Sent as a command, because the entry itself is not shown on the page.
  page().OnClickEvent(null, 'BindWeixin');
  await visit.isTold('登录失败或者取消');
  expect(g_pRoomScene.m_pLoadingLayer.node.active).toBe(false);
  page().OnClickEvent(null, 'BindWeixin');
  await visit.isTold(/已绑定其他账号/);
  await visit.isTold('微信绑定成功，请重新登录');
  await logsOnAgain();
  expect(ownUser()._str_account).toBe('player3');
});

test('the copyright comes from the server', async () => {
  await inLobbyAs('player2');
  go('ButtonSet', 'Button_SoftVersion');
  await until(() => texts('SoftwareCopyrightLayer').join().includes('PixiJS'));
});
