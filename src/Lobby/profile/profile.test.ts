/*
 * Plays the profile page through as a player would, by taps and drags on named nodes, and checks
 * what is shown, what the user data hold and what the simulated service has stored. Some tests run
 * offline, others log on to an account whose server side can be read and altered. Replies are held
 * back or suppressed where the order of events matters. The arithmetic of fitting a picture is
 * tested directly.
 */
import { createCanvas, loadImage } from '@napi-rs/canvas';
import { expect, test, vi } from 'vitest';
import { go, offlineLobby } from '../../../test/fixtures/lobbyVisit.ts';
import { ownUser, sees } from '../../../test/fixtures/logonVisit.ts';
import { boxText } from '../../../test/fixtures/messageBox.ts';
import { inLobbyAs, logsOnAgain } from '../../../test/fixtures/ownAccount.ts';
import { drag, isShown, pass, shown, tap, texts, until } from '../../../test/stage.ts';
import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import { USER_RIGHT_BINDMOBILE, USER_RIGHT_FACE_URL } from '../../base/lobby_define.ts';
import { TIMED_OUT } from '../../base/wire/listeners.ts';
import { frameOf } from '../../engine/assets.ts';
import { Sprite } from '../../engine/index.ts';
import { httpReply } from '../../platform/http.ts';
import { type HttpReply, platform } from '../../platform/index.ts';
import { fitPicture } from './crop.ts';

const OPEN = 'Player/Head/Press';
const FACES = 'textures/lobby/userinfo/user2_0';

// Eleven digits keep the first two and the last four, with four stars between. A number of ten is
// shown whole. An empty number, or one without the right, counts as not bound.
test.each([
  ['13800000001', USER_RIGHT_BINDMOBILE, '手机：13****0001'],
  ['1380000000', USER_RIGHT_BINDMOBILE, '手机：1380000000'],
  ['', USER_RIGHT_BINDMOBILE, '手机：未绑定'],
  ['13800000001', 0, '手机：未绑定'],
])('the number "%s" with the rights %i reads %s', async (_str_mobile, _int_user_right, line) => {
  await offlineLobby(() => Object.assign(ownUser(), { _str_mobile, _int_user_right }));
  go(OPEN);
  // The expected button follows from the expected line: binding is offered exactly where the line
  // says that no phone is bound.
  expect({ phone: texts('TextMobile'), mayBind: isShown('ButtonBindMobile') }).toEqual({
    phone: [line],
    mayBind: line.includes('未绑定'),
  });
});

test('who is no member is asked before a face and before a nickname; the identity check can be reached', async () => {
  await offlineLobby();
  // The identity check is opened and closed first, which also shows that the page still takes
  // presses afterwards.
  go(OPEN, 'ButtonCertificate', 'CertificateNode/Panel/Close', 'ImageHead');
  expect(boxText()).toBe('只有会员才能修改头像，是否立即成为会员？');
  go('btn_cancel', 'ButtonEdit');
  go('Form/Nick');
  expect(texts('Canvas/TipNode')).toContain('只有会员才能修改昵称，是否立即成为会员？');
  go('Canvas/TipNode/public_bg/Buttons/btn_ok');
  // Agreeing in the settings must clear both the settings and the profile page away and leave the
  // shop.
  expect(['SettingLayer', '个人信息', '商城'].map(isShown)).toEqual([false, false, true]);
});

test('a picture is fitted to the screen', () => {
  // The ratios are 1280 / 2000 = 0.64 and 720 / 1000 = 0.72. The smaller wins, giving 1280 by 640,
  // and the shorter side is the square's.
  expect(fitPicture({ width: 2000, height: 1000 }, { width: 1280, height: 720 })).toEqual({
    width: 1280,
    height: 640,
    side: 640,
  });
});

/** Three squares in a row: red, green, blue. */
function flag(upright: boolean) {
  const canvas = createCanvas(upright ? 100 : 300, upright ? 300 : 100);
  const pen = canvas.getContext('2d');
  for (const [i, color] of ['#F00', '#0F0', '#00F'].entries()) {
    pen.fillStyle = color;
    pen.fillRect(upright ? 0 : 100 * i, upright ? 100 * i : 0, 100, 100);
  }
  return canvas.toBuffer('image/png');
}

// Dragging the lying flag far to the right brings its left square, red, into the cut; dragging the
// upright one far up brings its lowest, blue. Together the rows cover both axes and two ways of
// uploading.
test.each([
  ['android', false, { x: 900 }, [1, 0, 0]],
  ['ios', true, { y: 600 }, [0, 0, 1]],
] as const)('on %s the square that is panned to is the one that is stored', async (kind, upright, way, color) => {
  const visit = await inLobbyAs('player1', kind);
  visit.device.album.push(flag(upright));
  // The camera is planned to be cancelled, so the head must be pressable again before the gallery
  // is tried.
  visit.device.plan(kind === 'ios' ? 'takePhoto' : 'openCamera', 'cancel');
  go(OPEN, 'ImageHead', 'Camera', 'ImageHead', 'Gallery');
  await sees('Use');
  drag({ x: 480, y: 320 }, way);
  tap('Use');
  await visit.isTold('上传成功');
  expect({ mayUse: isShown('Use'), right: ownUser()._int_user_right & USER_RIGHT_FACE_URL }).toEqual({
    mayUse: false,
    right: USER_RIGHT_FACE_URL,
  });

  const pen = createCanvas(20, 20).getContext('2d');
  // Shrunk to 20 by 20, so that pixels 0 and 19 are opposite corners of the whole face. A
  // neighbouring square reaching into the cut would colour one of them.
  pen.drawImage(await loadImage(`http://${visit.server.host}${visit.account.faceUrl}`), 0, 0, 20, 20);
  for (const corner of [0, 19])
    expect([...pen.getImageData(corner, corner, 1, 1).data.slice(0, 3)].map((part) => Math.round(part / 255))).toEqual(
      color,
    );
});

// Uses the mini-game runtime because the gender radios are active only there.
test('a face that nobody has chosen follows the gender, on the page and in the lobby', async () => {
  await offlineLobby(() => Object.assign(ownUser(), { _int_face_id: 0, _int_sex: 1 }), 'minigame');
  const frames = (head: string) => shown(head).need(Sprite).frame;
  // With the request swallowed no reply comes, so the new gender stays as shown at once.
  const noAnswer = vi.spyOn(g_the_web_socket, 'sendWeb').mockReturnValue();
  go(OPEN);
  const man = frames('ImageHead/Face');
  go('Woman', 'Bar/Return');
  const woman = frames('ImageFace');
  go(OPEN);
  // The page and the lobby draw the same gender from different pictures, hence the two kinds of
  // path.
  expect({ man, woman, own: frames('ImageHead/Face') }).toEqual({
    man: frameOf(`${FACES}1`),
    woman: frameOf('textures/lobby/woman'),
    own: frameOf(`${FACES}2`),
  });
  // From here the real send reports the missing network. The man is shown for a moment, then the
  // woman is put back, which proves the taking back.
  noAnswer.mockRestore();
  go('Man', 'Bar/Return');
  expect({ box: boxText(), face: frames('ImageFace') }).toEqual({
    box: '网络未连接，操作没有提交，请稍后再试',
    face: woman,
  });
});

test("the service's refusal is shown, and the picture stays for another try", async () => {
  const visit = await inLobbyAs('player1', 'ios');
  go(OPEN, 'ImageHead', 'Camera');
  await sees('Use');
  // Membership ends on the server only after the crop view is open, so the page has let the player
  // through and the refusal comes from the service.
  visit.account.memberUntil = 0;
  tap('Use');
  await visit.isTold('只有会员才能修改头像');
  expect({ mayUse: isShown('Use'), address: visit.account.faceUrl }).toEqual({ mayUse: true, address: '' });
});

test('a late answer closes the crop view only for its own picture', async () => {
  const visit = await inLobbyAs('player1', 'ios');
  // Holds the pending uploads in order of sending, so the test decides when each is answered.
  const uploads: ((reply: HttpReply) => void)[] = [];
  vi.spyOn(platform, 'request').mockImplementation(() => new Promise((done) => uploads.push(done)));
  const choose = async () => {
    go('ImageHead', 'Camera');
    await sees('Use');
    go('Use');
  };
  go(OPEN);
  await choose();
  pass(10);
  await visit.isTold(TIMED_OUT);
  // Using the same picture again while its upload is still open waits for that one: the view is
  // busy, but the count stays at 1.
  go('Use');
  expect({ isBusy: isShown('LoadingLayer'), uploads: uploads.length }).toEqual({ isBusy: true, uploads: 1 });
  pass(10);
  await visit.isTold(TIMED_OUT);
  go('Cancel');
  await choose();
  const stored = httpReply(200, new TextEncoder().encode('http://face'));
  // The first reply belongs to the cancelled picture, so the second one's view stays open and
  // busy. The next reply is its own and closes it.
  for (const mayUse of [true, false]) {
    uploads.shift()?.(stored);
    await visit.isTold('上传成功');
    expect({ mayUse: isShown('Use'), isBusy: isShown('LoadingLayer') }).toEqual({ mayUse, isBusy: mayUse });
  }
});

test('in the mini-game runtime the nickname comes from the chat account, and the gender is saved by leaving', async () => {
  const visit = await inLobbyAs('player1', 'minigame');
  // The consent is stored beforehand, so the synchronising can go ahead.
  visit.device.keep('scopes', { 'scope.userInfo': true });
  go(OPEN, 'Woman', 'ButtonWXSame');
  await visit.isTold('同步成功，下次登录后生效');
  expect(visit.account.nickname).toMatch(/^牌友/);
  go('Bar/Return');
  // The local value changes at once, while the account follows only when the request has arrived;
  // hence the wait below.
  expect(ownUser()._int_sex).toBe(0);
  await until(() => visit.account.gender === 0);

  // The request never leaves, so no reply comes and after the wait the outcome counts as unknown.
  const dead = vi.spyOn(g_the_web_socket._the_game_socket, 'send_data2').mockReturnValue(false);
  go(OPEN, 'Man', 'Bar/Return');
  pass(9);
  dead.mockRestore();
  // Plays a change that reached the service although its reply was lost. The page has gone back to
  // 0 by itself, so the 1 at the end can come only from logging on again.
  visit.account.gender = 1;
  await visit.isTold('没有收到答复，结果未知，请先查看是否已经成功');
  await logsOnAgain();
  expect(ownUser()._int_sex).toBe(1);
});
