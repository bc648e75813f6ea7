/*
 * Drives the face manager from the gate's `req_faceurl` reply to the picture that a sprite ends up
 * with, on the web and on simulated Android. Most tests teach the manager an address through
 * `reply`, ask for a head, and let the picture arrive or fail through `holdPictures`, so that
 * late, reordered and failed loads can be staged. What is shown is read from the frame's label or
 * from the drawn colour. On Android the picture goes through a downloaded file instead, so those
 * tests mock the device's `request`. The manager, the gate and the global data are shared objects,
 * which is why the client is started and the manager initialised before each test.
 */
import { createCanvas, loadImage } from '@napi-rs/canvas';
import { afterEach, beforeAll, beforeEach, describe, expect, onTestFinished, test, vi } from 'vitest';
import { observe, startClient } from '../../../test/fixtures/freshClient.ts';
import { signIn, useLocalServer } from '../../../test/fixtures/localServer.ts';
import { colorAt, settle, show, until } from '../../../test/stage.ts';
import { baseHeadNodeImgUI } from '../../baseHeadImg/baseHeadNodeImgUI.ts';
import { assetSource, Button, bind, loadSheets, type Node, node, Sprite, sprite } from '../../engine/index.ts';
import { GameScene311 } from '../../fishing/GameScene311.ts';
import { HeadNode } from '../../fishing/HeadNode.ts';
import { seatMarks, seatMembers, seatPanel } from '../../fishing/prefabs/seats.ts';
import { BroadcastNodeEx, broadcastRow } from '../../Public/broadcast/BroadcastNodeEx.ts';
import { CharmHead, portrait as charmPortrait, nameLine, withCharmHead } from '../../Public/charm/CharmHead.ts';
import { charmUser } from '../../Public/charm/charmUser.ts';
import { Speaker, withSpeaker } from '../../Public/chat/Speaker.ts';
import { label, palette } from '../../Public/kit/index.ts';
import { memberBadge, portrait } from '../../Public/table/headParts.ts';
import { platform } from '../../platform/index.ts';
import { Device, simulate } from '../../platform/simulated/index.ts';
import { g_the_web_socket as gate } from '../gate/class_web_socket.ts';
import { g_the_global_data as data } from '../global/class_global_data.ts';
import { struct_broadcast_data, USER_RIGHT_FACE_URL } from '../lobby_define.ts';
import { tagUserData } from '../messages/def/GlobalDef.ts';
import { CMD_GF_UserRankChatResp } from '../messages/frame/GlobalFrame.ts';
import { MSG_UPDATE_CHARM_FACE_URL, MSG_UPDATE_FACE_URL, SCENE_GAME } from '../vocabulary/index.ts';
import { g_the_face_manager as faces } from './class_face_manager.ts';
import { loadTexture } from './pictureLoader.ts';

/**
 * Solid red, so that `colorAt` can tell an uploaded face from a built-in one by a single pixel.
 * `Object.assign` returns the drawing context it was given, which lets `fillRect` follow in the
 * same expression.
 */
function redPicture() {
  const canvas = createCanvas(8, 8);
  Object.assign(canvas.getContext('2d'), { fillStyle: '#FF0000' }).fillRect(0, 0, 8, 8);
  return new Uint8Array(canvas.toBuffer('image/png'));
}

const newSprite = () => show(sprite('Head', { w: 64, h: 64 })).need(Sprite);
/**
 * The last path segment of the frame's label: `user2_05` for a built-in face, `7.png` for one from
 * outside, undefined while the sprite has no frame.
 */
const shownBy = ({ frame }: Sprite) => frame?.label?.split('/').at(-1);
/**
 * Stands in for the gate's answer. The parameters are `unknown` so that tests can also pass a
 * missing address or one that is no string.
 */
const reply = (userid: unknown, faceurl?: unknown) => faces.OnWSMessage('req_faceurl', { userid, faceurl });
/**
 * The right bit is what makes the loaders look for an address. Face 3 appears in no expectation,
 * so falling back to `faceid` would show up as `user2_03`.
 */
const uploaded = (userid: number) => ({ userid, faceid: 3, sex: 1, right: USER_RIGHT_FACE_URL });

/** Holds every picture from outside back until the test lets it arrive or fail. */
function holdPictures() {
  // Filled as soon as a load begins, so its keys and size also tell which addresses were
  // requested. A second load of the same address replaces the first one's entry, and only the
  // newer can then be ended.
  const held = new Map<string, (arrives: boolean) => void>();
  const image = loadImage(redPicture());
  vi.spyOn(assetSource, 'image').mockImplementation(async (address) => {
    if (await new Promise((end) => held.set(address, end))) return (await image) as never;
    throw new Error('not found');
  });
  // Waits for the shared decoding first, so that `settle` has only the short chain after the
  // release to run out. An address that nobody has requested is passed over silently.
  async function end(address: string, arrives = true) {
    await image;
    held.get(address)?.(arrives);
    await settle();
  }
  return { held, end };
}

beforeAll(() => loadSheets(['heads']));
beforeEach(async () => {
  await startClient();
  faces.init();
  faces.clearAllImg();
});
// The spies sit on shared objects such as `assetSource` and `gate`, and would otherwise still be
// in place for the next test.
afterEach(() => vi.restoreAllMocks());

// The last two columns are what the face manager and the global data show, in that order. They
// differ only for face 0: `faceNumber(0, 0)` is 2, so the manager shows `user2_02`, where the
// global data shows `woman`. Other numbers are padded to two digits in both, 7 to `user2_07`.
test.each([
  [0, 0, 'user2_02', 'woman'],
  [0, 1, 'user2_01', 'man'],
  [7, 0, 'user2_07', 'user2_07'],
  [12, 1, 'user2_12', 'user2_12'],
])('face %i of gender %i is built in', (faceid, sex, ...expected) => {
  const shown = [faces, data].map((loader) => {
    const head = newSprite();
    loader.loadHeadImg(head, { userid: 1, faceid, sex, right: 0 });
    return shownBy(head);
  });
  expect(shown).toEqual(expected);
});

test('an address is asked for once, the latest wish first, one every 0.2 s, and none before the log-on is confirmed', () => {
  const send = vi.spyOn(gate, 'send');
  // Returns the total sent since the spy was set, not the number sent during these frames.
  const sentAfter = (frames: number) => {
    for (let i = 0; i < frames; i++) faces.update(1 / 60);
    return send.mock.calls.length;
  };
  // User 9 is wished for twice and must still cost one request. The second wish comes after that
  // for 8, so the order sent is 9, 8, 7.
  for (const uid of [7, 9, 8, 9]) faces.GetUserFace(uid);
  expect(sentAfter(60)).toBe(0);
  gate.m_bIsAuthSuccess = true;
  // Runs even when an expectation fails, so the confirmed state cannot reach the following tests.
  onTestFinished(() => {
    gate.m_bIsAuthSuccess = false;
  });
  expect(sentAfter(1)).toBe(1);
  reply(9, 'https://a.test/9.png');
  // The first request left one frame ago. Eleven more frames make 11/60 s, about 0.18 s, so the
  // total stays 1; the twelfth completes 0.2 s and gives 2; twelve more give 3. The last 60 frames
  // add nothing because the queue is empty.
  expect([11, 1, 12, 60].map(sentAfter)).toEqual([1, 2, 3, 3]);
  expect(send.mock.calls).toEqual([9, 8, 7].map((uid) => [`{"cmd":"req_faceurl","type":"friend","userid":${uid}}`]));
});

test("a reply is made secure and announced; the player's face is kept, and registered again when misnamed", () => {
  const [heard, relay] = [observe(MSG_UPDATE_FACE_URL), vi.spyOn(gate, 'sendWeb')];
  data._the_user_data._int_user_id = 7;
  // Neither a missing address nor an object that merely has a length may be announced; `heard`
  // below lists only the three real addresses.
  reply(8);
  reply(8, { length: 3 });
  reply(8, 'http://a.test/9.png');
  reply(7, '/faces/7.png');
  // The picture `9.png` of user 8 is misnamed too, but only the signed-in player's own face is
  // registered again. `7.png` fits user 7, so nothing is sent for it either.
  expect(relay).not.toHaveBeenCalled();
  expect([data._the_user_data._str_faceurl, data.get_version_value('face_url')]).toEqual([
    '/faces/7.png',
    '/faces/7.png',
  ]);
  // The file name has to match the user id exactly: `70.png` begins with 7 but does not belong to
  // user 7.
  reply(7, '/faces/70.png');
  expect(relay.mock.calls.map(([url]) => url)).toEqual([expect.stringMatching(/^v2\/login\/uploadhead.*numid=7&/)]);
  expect(heard.mock.calls.map(([, where]) => where)).toEqual(['https://a.test/9.png', '/faces/7.png', '/faces/70.png']);
});

describe('a picture that comes late', () => {
  const address = 'https://a.test/7.png';
  // Each case holds what happens while the picture of user 7 is under way to seat 2, and the face
  // expected once it has arrived. `user2_05` means the late picture was dropped and the earlier
  // face stayed. Seat 3 is unrelated, so changing it must not drop anything.
  const cases: [string, (head: Sprite) => void, string][] = [
    ['nothing else happens', () => {}, '7.png'],
    ['the seat is emptied', (head) => faces.loadHeadImg(head, 'user2_01', true, 0, 2), 'user2_01'],
    ['the seat is given to another user', () => faces.setViewNumidMap(2, 8), 'user2_05'],
    ['another seat changes', () => faces.setViewNumidMap(3, 8), '7.png'],
    ['a face that is not known yet is wanted', (head) => faces.loadHeadImg(head, uploaded(8)), 'user2_05'],
  ];

  test.each(cases)('when %s', async (_, meanwhile, expected) => {
    const [head, { end }] = [newSprite(), holdPictures()];
    faces.loadHeadImg(head, 'user2_05', true);
    // Ties the address to user 7, so that `uploaded(7)` at the end can find the picture by user id
    // alone.
    reply(7, address);
    faces.loadHeadImg(head, address, false, 7, 2);
    meanwhile(head);
    await end(address);
    expect(shownBy(head)).toBe(expected);

    // Nothing is awaited before the check, so the picture must come from the cache, even in the
    // cases where its arrival was not allowed to change the head.
    faces.loadHeadImg(head, uploaded(7));
    expect(shownBy(head), 'it is cached all the same').toBe('7.png');
  });

  test('never replaces that of a later request, whatever fails in between', async () => {
    const [head, { end }] = [newSprite(), holdPictures()];
    for (const name of ['1', '2', '3']) loadTexture(head, false, `https://a.test/${name}`);
    // Request 2 fails, 3 arrives, and 1 arrives last. The failure must not make the loader forget
    // that 3 is the newest, or the late 1 would be put over it.
    await end('https://a.test/2', false);
    await end('https://a.test/3');
    await end('https://a.test/1');
    expect(shownBy(head)).toBe('3');
  });
});

/**
 * Each entry builds one kind of head and returns its face sprite with a function that gives the
 * head a user, so that one test covers all three. The charm head gets the address with its values,
 * while the other two rely on what `reply` has taught the manager.
 */
const heads: [string, () => [Sprite, (uid: number) => void]][] = [
  [
    'of a result',
    () => {
      const head = show(bind(node('Head', {}, [sprite('ImageHead', { w: 64, h: 64 })]), baseHeadNodeImgUI));
      const give = (dwUserID: number) =>
        head
          .need(baseHeadNodeImgUI)
          .SetUserData({ dwUserID, wFaceID: 0, cbGender: 0, dwUserRight: USER_RIGHT_FACE_URL });
      return [head.need(baseHeadNodeImgUI).m_pImgHead.need(Sprite), give];
    },
  ],
  [
    'of the charm contest',
    () => {
      const tree = node('Row', {}, [charmPortrait({ size: 64 }), nameLine({})]);
      const head = show(withCharmHead(tree, { nameWidth: 99, memberColor: palette.ink })).need(CharmHead);
      const give = (userId: number) =>
        head.SetValue(charmUser({ userId, memberOrder: 0, nickName: '', faceUrl: `https://a.test/${userId}.png` }));
      return [head.m_pHeadSprite, give];
    },
  ],
  [
    'at the fish table',
    () => {
      const tree = node('Seats', {}, [seatPanel(0, new GameScene311()), seatMarks(0)]);
      const heads = show(bind(tree, HeadNode, (at) => ({ seats: [seatMembers(at, 0)] }))).need(HeadNode);
      const give = (dwUserID: number) =>
        heads.setUserData(0, Object.assign(new tagUserData(), { dwUserID, dwUserRight: USER_RIGHT_FACE_URL }), false);
      return [heads.seats[0].playerHead, give];
    },
  ],
];

test.each(heads)(
  'a head %s shows a plain face until the new user’s has come, and a known one at once',
  async (_, make) => {
    const [[face, give], { end }] = [make(), holdPictures()];
    const seen: unknown[] = [];
    // User 7's picture arrives and user 8's fails. After the failure the plain face must stay,
    // since going back to the previous picture would show 7's face on 8's head.
    for (const uid of [7, 8]) {
      reply(uid, `https://a.test/${uid}.png`);
      give(uid);
      seen.push(shownBy(face));
      await end(`https://a.test/${uid}.png`, uid === 7);
      seen.push(shownBy(face));
    }
    // Read without any wait, so the known picture has to be set within the call itself.
    give(7);
    expect([...seen, shownBy(face)]).toEqual(['user2_01', '7.png', 'user2_01', 'user2_01', '7.png']);
  },
);

/**
 * In the table below, `??` only chains two calls: `reply` gives back nothing, so the right side
 * runs after it. If `OnWSMessage` ever returned a value, the head would not be asked for and the
 * test would wait in vain.
 */
const address = 'https://a.test/7.png';
test.each<[string, number, (head: Sprite) => void]>([
  ['a face', 1024, (head) => reply(7, address) ?? faces.getUserUrlFaceImg(head, 7)],
  ['a face in the charm room', 1024, (head) => faces.getCharmUrlFaceImg(head, 7, address)],
  ['a face beside a broadcast', 1024, (head) => reply(7, address) ?? data.loadHeadImg(head, uploaded(7))],
  ['a poster', 2048, (head) => loadTexture(head, false, address)],
])('%s that is huge when decoded is held at %i pixels', async (_, side, showOn) => {
  const head = newSprite();
  vi.spyOn(assetSource, 'image').mockResolvedValue(createCanvas(4096, 1024) as never);
  showOn(head);
  await until(() => head.frame);
  // The 4096 × 1024 source keeps its 4:1 shape: a face becomes 1024 × 256, a poster 2048 × 512.
  expect({ width: head.frame?.width, height: head.frame?.height }).toEqual({ width: side, height: side / 4 });
});

test('only http(s) and page-relative addresses are loaded', () => {
  const [head, { held }] = [newSprite(), holdPictures()];
  // The leading space and the address that cannot be parsed are there because a plain comparison
  // of the first characters would judge them differently from a URL parser.
  const hostile = ['javascript:alert(1)', ' data:image/png;base64,AA', 'file:///etc/1.png', 'blob:1', 'http://['];
  for (const address of [...hostile, 'faces/1']) {
    loadTexture(head, false, address);
    faces.getCharmUrlFaceImg(head, 7, address);
    reply(7, address);
    faces.getUserUrlFaceImg(head, 7);
  }
  // The one relative address is resolved against the page's own. It is loaded by several routes,
  // but the map holds each address once.
  expect([...held.keys()]).toEqual(['http://127.0.0.1/faces/1']);
});

test('a face that fails keeps the old picture, and is registered again only at a table and only once', async () => {
  const [head, { end }, relay] = [newSprite(), holdPictures(), vi.spyOn(gate, 'sendWeb')];
  faces.loadHeadImg(head, 'user2_05', true);
  // The scene changes only at the end of the first round. User 6 therefore fails away from a table
  // and is not registered, 7 fails at one and is, and 8 fails there too but comes after the single
  // registration.
  for (const uid of [6, 7, 8]) {
    reply(uid, `https://a.test/${uid}.png`);
    faces.getUserUrlFaceImg(head, uid);
    await end(`https://a.test/${uid}.png`, false);
    data.set_curr_scene(SCENE_GAME);
  }
  expect(relay.mock.calls.map(([url]) => url)).toEqual([expect.stringContaining('&numid=7&')]);
  // Only the user who was registered again is forgotten; the addresses of 6 and 8 stay known.
  expect([shownBy(head), ...faces.m_mapUserFace.keys()]).toEqual(['user2_05', '6', '8']);

  // With uploaded faces switched off the head gets the default face, although the address of user
  // 8 is still known.
  data.m_nShowUrlFace = 0;
  faces.getUserUrlFaceImg(head, 8);
  expect(shownBy(head)).toBe('user2_01');
});

test("the scene's end gives pictures from outside back, and takes none from a sprite", async () => {
  const [head, { end, held }, address] = [newSprite(), holdPictures(), 'https://a.test/7.png'];
  faces.getCharmUrlFaceImg(head, 7, address);
  await end(address);
  // Emptied so that the next check counts only new loads. The empty address then has to be served
  // from the picture already remembered for user 7.
  held.clear();
  faces.getCharmUrlFaceImg(head, 7, '');
  expect({ shown: shownBy(head), held: held.size }).toEqual({ shown: '7.png', held: 0 });

  // The memory is emptied, but the sprite must go on drawing its red picture. Asking for the same
  // address afterwards starts a new load, which shows that the picture was really let go.
  faces.clearAllImg();
  expect({ color: colorAt(head.node.toWorld()), kept: faces.m_mapCharmUserFace.size() }).toEqual({
    color: '#FF0000',
    kept: 0,
  });
  faces.getCharmUrlFaceImg(head, 7, address);
  expect(held.size).toBe(1);
});

test('a button takes its pictures up to the first that is left out; a missing resource empties a sprite', async () => {
  const head = newSprite();
  const button = head.node.addComponent(Button);
  // The empty third name ends the list, so the fourth is never used and only `normal` and
  // `pressed` are set.
  loadTexture(button, true, 'textures/lobby/man', 'textures/lobby/woman', '', 'textures/lobby/man');
  expect([shownBy(head), ...Object.keys(button.pictures)]).toEqual(['man', 'normal', 'pressed']);
  // Unlike a failed picture from outside, which leaves the old one in place, a missing resource
  // clears the frame.
  loadTexture(head, true, 'nothing');
  await until(() => !head.frame);
});

test('on Android a face is downloaded once, by its own name only, and taken from the disk after a restart', async () => {
  const device = await startClient('android');
  const download = vi
    .spyOn(device, 'request')
    .mockResolvedValue({ status: 200, timedOut: false, bytes: redPicture(), text: '' });
  const [heard, heardCharm] = [observe(MSG_UPDATE_FACE_URL), observe(MSG_UPDATE_CHARM_FACE_URL)];
  // `456.png` does not carry the id 123 and must not be fetched. The repeated `123.png` must not
  // start a second download.
  for (const name of ['456.png', '123.png', '123.png']) reply(123, `http://a.test/${name}`);
  reply(5, 'file:///5.png');
  faces.getCharmUrlFaceImg(newSprite(), 9, 'http://a.test/9.png');
  await until(() => heard.mock.lastCall && heardCharm.mock.lastCall);
  expect(heardCharm.mock.calls.map(([uid]) => uid)).toEqual([9]);
  faces.clearAllImg();
  // Here the entry outlives `clearAllImg`, unlike on the web, because it names a file on the disk
  // and not a loaded picture.
  expect(faces.m_mapCharmUserFace.find(9)).toBe('9.png');

  // The same device is passed on, so the files written before the restart are still there.
  await startClient('android', device);
  faces.init();
  reply(123, 'http://a.test/123.png');
  const head = newSprite();
  const { frame } = head;
  faces.getCharmUrlFaceImg(head, 9, 'http://a.test/9.png');
  await until(() => head.frame !== frame);
  const announced = [123, `${platform.files.writablePath}face/123.png`];
  expect(heard.mock.calls.map((args) => args.slice(0, 2))).toEqual([announced, announced]);
  // Two requests in all, counted across the restart, so neither face was downloaded again.
  expect(download.mock.calls.map(([, { url }]) => url)).toEqual(['http://a.test/123.png', 'http://a.test/9.png']);
});

test('on Android a download that has failed is tried again when the head is next asked for', async () => {
  const device = await startClient('android');
  const file = `${platform.files.writablePath}face/123.png`;
  const answer = { status: 500, timedOut: false, bytes: redPicture(), text: '' };
  const download = vi.spyOn(device, 'request').mockImplementation(async () => {
    // Leaves the first 9 bytes behind, as a broken transfer would. The later attempt must not take
    // this stump for a finished file, and must end with the complete bytes in its place.
    platform.files.write(file, answer.bytes.slice(0, 9));
    return answer;
  });
  reply(123, 'http://a.test/123.png');
  faces.DoDownload('http://a.test/123.png', 'face/123.png');
  // The failed entry has to leave the map, or the next reply would count the face as already known
  // and never fetch it.
  await until(() => !faces.m_mapUserFace.has(123));
  download.mockResolvedValue({ ...answer, status: 200 });
  reply(123, 'http://a.test/123.png');
  await until(() => faces.m_mapUserFace.find(123) === '123.png');
  expect(platform.files.read(file)).toEqual(answer.bytes);
});

const chatRow = () =>
  withSpeaker(node('Row', {}, [portrait(64), memberBadge({ x: 200 }), label('Name', { x: 300 })]), palette.ink);

test('on Android a row that brings the address of its face along fetches the file', async () => {
  const device = await startClient('android');
  vi.spyOn(device, 'request').mockResolvedValue({ status: 200, timedOut: false, bytes: redPicture(), text: '' });
  const row = show(chatRow());
  // No `reply` comes first: the address given with the row is all the manager has, and
  // `GetUserFace` must afterwards answer with the stored file.
  row.need(Speaker).showListed(7, '小雨点', 'https://a.test/7.png');
  await until(() => colorAt(row.toWorld()) === '#FF0000');
  expect(faces.GetUserFace(7)).toBe(`${platform.files.writablePath}face/7.png`);
});

// Each entry names a row, builds it and fills it for user 7. A broadcast line carries no address,
// so its `reply` follows the line and the face arrives later; the chat message brings its own
// `faceUrl`.
test.each<[string, () => Node, (row: Node) => Sprite]>([
  [
    'of the broadcasts',
    () => broadcastRow(400),
    (row) => {
      const line = { _int_numid: 7, _int_right: USER_RIGHT_FACE_URL };
      row.need(BroadcastNodeEx).SetChat(Object.assign(new struct_broadcast_data(), line));
      reply(7, address);
      return row.need(BroadcastNodeEx).m_pImgHead;
    },
  ],
  [
    "of the charm room's chat",
    chatRow,
    (row) => {
      row.need(Speaker).showSender(new CMD_GF_UserRankChatResp({ dwSendUserID: 7, faceUrl: address }));
      return row.need(Speaker).m_pImgHead;
    },
  ],
])(
  'a row %s shows a face that came while it was hidden, and none where they are switched off',
  async (_, make, fill) => {
    const device = await startClient('android');
    vi.spyOn(device, 'request').mockResolvedValue({ status: 200, timedOut: false, bytes: redPicture(), text: '' });
    const row = show(make());
    const { node: face } = fill(row);
    const isUploaded = () => colorAt(face.toWorld()) === '#FF0000';
    row.active = false;
    // The two rows record the face in different maps, so either one counts. Waiting here makes
    // sure that the download ends while the row is hidden, and that the row has to catch up when
    // it is shown again.
    await until(() => [faces.m_mapUserFace, faces.m_mapCharmUserFace].some((known) => known.find(7)));
    row.active = true;
    await until(isUploaded);

    data.m_nShowUrlFace = 0;
    fill(row);
    expect(isUploaded()).toBe(false);
    // Hiding and showing the row runs that same catching up once more, which must respect the
    // switch as well.
    row.active = false;
    row.active = true;
    expect(isUploaded()).toBe(false);
  },
);

test.each(['web', 'android'] as const)('on %s an uploaded face goes from the server to a head', async (kind) => {
  const server = await useLocalServer();
  // The page address is read before `simulate` replaces the platform, so the Android device talks
  // to the same local server as the web client.
  if (kind === 'android') await simulate(kind, new Device({ pageAddress: platform.pageAddress }));
  const { id } = await signIn(server.world.accounts.byName('player1'));
  const body = new FormData();
  body.append('userid', `${id}`);
  body.append('fileData', new Blob([redPicture()]));
  await platform.request({ url: data.make_url2(data._str_face_upload_url), method: 'POST', body });

  const head = show(bind(node('Head', {}, [sprite('ImageHead', { w: 64, h: 64 })]), baseHeadNodeImgUI));
  head.need(baseHeadNodeImgUI).SetUserData({ dwUserID: id, wFaceID: 0, cbGender: 0, dwUserRight: USER_RIGHT_FACE_URL });
  // No frame loop is relied on: each pass moves the gate and the face manager on by 1/60 s, which
  // the queued address request needs in order to leave and be answered.
  await until(() => {
    gate.update(1 / 60);
    faces.update(1 / 60);
    return colorAt(head.toWorld()) === '#FF0000';
  });
});
