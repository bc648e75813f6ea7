/** The lobby in the simulated mini-game runtime, against the local server. */
import { createHash } from 'node:crypto';
import { expect, test, vi } from 'vitest';
import { CHAT_PLATFORM } from '../../../localserver/people/passes.ts';
import { go, logOnToLobby, openLobby, reaches } from '../../../test/fixtures/lobbyVisit.ts';
import { useVisit } from '../../../test/fixtures/logonVisit.ts';
import { boxText } from '../../../test/fixtures/messageBox.ts';
import { inLobbyAs, logsOnAgain } from '../../../test/fixtures/ownAccount.ts';
import { away, isShown, pass, until } from '../../../test/stage.ts';
import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { registerScenes, sceneName, setBackground } from '../../engine/index.ts';
import { platform } from '../../platform/index.ts';
import { SimulatedMiniGame } from '../../platform/simulated/miniGame.ts';
import { scenes } from '../../scenes/index.ts';
import { FriendRoads } from '../friendRooms/FriendRoads.ts';
import { g_pRoomScene } from '../LobbyScene.ts';

/**
 * Every value is a string, as in a query. The first test opens its table in the room with kind 106
 * and id 5, the same numbers as gameid and roomid here, and replaces only the pass.
 */
const CARD = {
  type: '1',
  host: 'kavlen',
  gameid: '106',
  roomid: '5',
  userid: '1',
  tableid: '0',
  chairid: '0',
  invitechair: '1',
  pass: '1',
};

/**
 * Narrows the optional miniGame for the tests. It throws unless the visit was started as
 * 'minigame', so call it after the visit has begun.
 */
function runtime() {
  if (!platform.miniGame) throw new Error('Not in the runtime');
  return platform.miniGame;
}

/**
 * Hands over the query as one string, while the spies on getLaunchOptions hand over an object. On
 * a host other than the simulated one it does nothing.
 */
function openCard(query: string) {
  const host = runtime();
  if (host instanceof SimulatedMiniGame) host.openCard({ title: '', query });
}

test('a forged card at the launch leaves a usable lobby; a true one, while running, leads to its table and bill', async () => {
  const { server, device } = await logOnToLobby({}, 'minigame');
  // Spied on before openLobby, so that the listener which the lobby registers is caught in the
  // calls.
  const shows = vi.spyOn(runtime(), 'onShow');
  vi.spyOn(runtime(), 'getLaunchOptions').mockReturnValue({ query: { ...CARD, pass: '假'.repeat(99) } });
  g_the_global_data.m_nStartTick = 1;
  await openLobby();
  expect(await until(boxText)).toContain('房间不存在');
  go('btn_sure');

  const room = server.world.rooms.find(({ info }) => info.kind === 106 && info.id === 5);
  // The first regular is seated and opens the friend table as host. The number of the table's
  // series then serves as the true pass.
  room?.openFriendTable(room.bring(server.world.accounts.troupe('regulars')[0], { isHost: true }), '');
  const table = [...(room?.tables.values() ?? [])][0];
  // The listener registered last is called by hand with the true card, as if the game had been
  // shown again.
  shows.mock.lastCall?.[0]({ query: { ...CARD, pass: table.series?.number } });
  await reaches('GameScene106');

  await until(() => table.people[0].hasScene);
  table.hands = 1;
  table.dissolve();
  await until(() => isShown('EndLayer'));
  pass(0.4);
  // The failing render goes first: the album count is a running total, so it must still be 0 after
  // the failure and 1 after the success. The code must be hidden again in both cases.
  for (const pictures of [0, 1]) {
    if (!pictures) device.plan('canvasToTempFile', 'fail');
    // Cleared in each round, or the wait below would be met by the call of the round before.
    const rendered = vi.spyOn(runtime(), 'canvasToTempFile').mockClear();
    go('CopyBtn');
    await until(() => rendered.mock.calls.length && isShown('CopyBtn'));
    expect({ pictures: device.album.length, hasCode: isShown('erweima') }).toEqual({ pictures, hasCode: false });
  }
});

test('a card is followed once, after the new logon if the player was away too long', async () => {
  await inLobbyAs('player2', 'minigame');
  // Replaced by nothing, so that no room is entered and only the arguments are recorded.
  const followed = vi.spyOn(FriendRoads.prototype, 'doEnterRoomByParams').mockReturnValue();
  vi.spyOn(runtime(), 'getLaunchOptions').mockReturnValue({ query: CARD });
  // The rows run in order within one visit and depend on it. The launch options give CARD
  // throughout, so the empty second row shows that a launch card is spent after one use. The last
  // row shows that coming back without a card does not cancel the one still waiting.
  const returns: [how: string, comeBack: () => void, follows: string[]][] = [
    ['to a game that a card has launched', () => away(601), [CARD.pass]],
    ['again', () => away(601), []],
    [
      'by a card, told before the page is back',
      () => {
        setBackground(true);
        openCard('type=1&host=kavlen&pass=2');
        away(601);
      },
      ['2'],
    ],
    [
      'by a card, told afterwards, and once more without one',
      () => [away(601), openCard('type=1&host=kavlen&pass=3'), openCard('')],
      ['3'],
    ],
  ];
  for (const [how, comeBack, follows] of returns) {
    followed.mockClear();
    comeBack();
    // The card has to wait for the new logon; following it at once would fail here.
    expect(followed).not.toHaveBeenCalled();
    await logsOnAgain();
    // The pass is the last argument. The name of the case stands in both arrays, so that a failure
    // tells which row it was.
    expect([how, ...followed.mock.calls.map((fields) => fields.at(-1))]).toEqual([how, ...follows]);
  }
  // The spy sits on the prototype and would otherwise reach into the tests below.
  followed.mockRestore();
});

test('the companion gets a credential that the servers can check', async () => {
  const { device, account } = await logOnToLobby({}, 'minigame');
  await g_pRoomScene.jumpToMiniProgram('recharge');
  const { sign, ...record } = JSON.parse(device.opened[0].split('gameCustom=')[1]);
  // The sign is the time and the hash, joined by a hyphen. The hash covers id, time, digest and
  // app sign, joined without separators in that order.
  const [time, hash] = sign.split('-');
  expect(record).toEqual({ kindid: 298, numid: `${account.id}`, jump: 'recharge' });
  expect(hash).toBe(
    createHash('sha256')
      .update(`${account.id}${time}${account.digest}${g_the_global_data._str_app_sign}`)
      .digest('hex'),
  );
  expect(g_pRoomScene.reloadFlag).toBe(2);
});

test('a seasoned guest must tie the account, and keeps all that it owns', async () => {
  const { server, device, launch } = await useVisit('minigame');
  // Made before the launch and under the device's own openId, so that the guest logon finds this
  // account. Its id and its 777 gold are looked for again at the end.
  const guest = server.world.accounts.create({ userType: 1, outsideId: device.openId, experience: 5, gold: 777 });
  registerScenes(scenes);
  await launch();
  await until(() => isShown('agree') && g_the_global_data.m_strVisitorToken);
  pass(0.5);
  go('agree', 'ButtonVisitor');
  await until(() => isShown('syncWXTip') && g_the_web_socket.m_bIsAuthSuccess);
  // Without a close button the guest cannot put off tying the account.
  expect(isShown('closeBtn')).toBe(false);
  // The guest is refused this red packet, but the card is kept: once the account is tied, the same
  // card opens it.
  openCard('type=3&userid=904001&packetid=1');
  expect(boxText()).toBe('游客用户不能领取红包');
  pass(0.5);
  go('btn_sure');
  await until(() => device.screen.overlays.some(({ kind }) => kind === 'button'));
  device.screen.press('授权登录');
  // Read anew at each call, so that the wait sees user data that was replaced meanwhile.
  const user = () => g_the_global_data._the_user_data;
  await until(() => sceneName() === 'LobbyScene' && user()._int_user_type === CHAT_PLATFORM);
  expect(user()).toMatchObject({ _int_user_id: guest.id, _long_gold: 777 });
  // The red packet that a guest could not have.
  await until(() => isShown('RedBagLayer/Open'));
});
