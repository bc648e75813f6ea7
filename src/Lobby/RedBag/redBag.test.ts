/** Red packets in the simulated mini-game runtime, against the local server. */
import { expect, test, vi } from 'vitest';
import type { ReadyName } from '../../../localserver/people/readyAccounts.ts';
import { startClient } from '../../../test/fixtures/freshClient.ts';
import { go, openLobby } from '../../../test/fixtures/lobbyVisit.ts';
import { sees } from '../../../test/fixtures/logonVisit.ts';
import { backInLobby, inLobbyAs } from '../../../test/fixtures/ownAccount.ts';
import { isShown, openScene, pass, show, texts, until } from '../../../test/stage.ts';
import { g_the_game_aux } from '../../base/auxServer/class_game_aux.ts';
import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { SUB_AUXI_PACKET_REWARDS } from '../../base/messages/plaza/CMD_Plaza.ts';
import { g_the_face_manager } from '../../base/pictures/class_face_manager.ts';
import { canvas } from '../../engine/index.ts';
import { platform } from '../../platform/index.ts';
import { Device } from '../../platform/simulated/index.ts';
import { SimulatedMiniGame } from '../../platform/simulated/miniGame.ts';
import { g_pRoomScene } from '../LobbyScene.ts';
import { cardQuery, waitingText } from './packet.ts';

/**
 * Waits for a label with exactly this text, not one that merely contains it.
 */
const reads = (text: string) => until(() => texts().includes(text));

/**
 * Opens a card as the runtime would, while the game is already running.
 */
function openCard(query = '') {
  if (!(platform.miniGame instanceof SimulatedMiniGame)) throw new Error('Not in the runtime');
  platform.miniGame.openCard({ title: '', query });
}

/**
 * Lets 0.8 seconds pass between the node's appearance and the press, so the press does not fall at
 * the start of its entrance.
 */
async function pressWhenShown(path: string) {
  await sees(path);
  pass(0.8);
  go(path);
}

/** Ends the running application, and starts one on a device. */
async function moveTo(device: Device, name: ReadyName) {
  // The old scene and its socket go before the new client starts, so the old connection is not
  // left beside the new one.
  show(canvas([]));
  g_the_web_socket._the_game_socket.socket_close();
  await startClient('minigame', device);
  // The account must be in place before the logon scene opens, since the logon uses it.
  g_the_global_data.set_local_accout(name, '123456');
  await openScene('LogonScene');
  await backInLobby();
}

test('the words about a packet', () => {
  // Above 3600 seconds the text counts in hours; 3600 itself is still 60 minutes, and 59 seconds
  // round up to 1 minute.
  expect([3601, 3600, 59].map(waitingText)).toEqual(['1小时', '60分钟', '1分钟'].map((time) => `${time}后可发新红包`));
  // Only the five characters that matter to a query are escaped. The Chinese letter, the space and
  // the question mark stay as they are.
  expect(cardQuery(100, '甲 %&=#+?', '', 7)).toBe('type=3&userid=100&name=甲 %25%26%3D%23%2B?&faceurl=&packetid=7');
});

test('one device sends a packet under a crafty name, another claims once, and the owner takes the reward', async () => {
  const { server, device, account, isTold } = await inLobbyAs('player2', 'minigame', { company: true });
  const { accounts, clock } = server.world;
  // Unescaped, this name would add a second packetid to the card. The guest must later read it as
  // a plain name.
  g_the_global_data._the_user_data._str_nick_name_utf8 = '&packetid=1';
  go('ButtonRedBag', 'Send/Seal');
  const card = await until(() => device.shared[0]);
  // The card's picture has to be one that the server really delivers.
  expect((await fetch(card.imageUrl ?? '')).status).toBe(200);
  await reads('红包已发出');
  await reads('还没有人领取，快分享给好友吧');
  // After sending, the claims have replaced the envelope and the same packet can be shared again.
  expect({ maySend: isShown('Send'), mayShare: isShown('Claims/Envelope/Share') }).toEqual({
    maySend: false,
    mayShare: true,
  });
  // Asks for the reward directly, since no button offers it yet, to see the server itself refuse.
  g_pRoomScene.m_pRedBagLayer.doConnectAux(SUB_AUXI_PACKET_REWARDS);
  await isTold('红包还没有被领完');
  clock.advance(76);

  const guest = accounts.ready('player3');
  await moveTo(new Device({ pageAddress: device.pageAddress }), 'player3');
  await until(() => g_the_game_aux._my_packet_id === 0);
  openCard(card.query);
  await reads('&packetid=1');
  await pressWhenShown('Open/Seal');
  await reads('已领取：6/6，剩余金币：0');
  // The sum on the success card must equal the guest's gain over 80,000 in the server's account.
  expect(texts('SuccessCard')).toContain(`+${guest.gold - 80_000}`);
  // The reply itself adds nothing to the purse, so the client's figure is awaited until it agrees
  // with the server's.
  await until(() => g_the_global_data.get_self_gold() === guest.gold);
  await pressWhenShown('Take');
  // Somebody else's empty packet offers to send one's own and marks exactly one claimer as
  // luckiest.
  expect({
    mayShare: isShown('ShareMine'),
    luckiest: texts('Claims').filter((text) => text === '手气最佳').length,
  }).toEqual({ mayShare: true, luckiest: 1 });
  go('Claims/Close');
  // A used card gives only a toast. The window, closed just before, must not open again.
  openCard(card.query);
  await reads('您已经领取过该红包');
  expect(isShown('RedBagLayer')).toBe(false);

  await moveTo(device, 'player2');
  // Pressed earlier, with the id still 0, the button would show the envelope for sending instead
  // of the claims.
  await until(() => g_the_game_aux._my_packet_id !== 0);
  go('ButtonRedBag');
  await pressWhenShown('Claims/Envelope/Reward');
  await pressWhenShown('Take');
  // Taking the reward swaps the button for the waiting time at once.
  expect(texts('Waiting')).toEqual(['1小时后可发新红包']);
  // A day of membership in seconds. The precision of -1 allows a difference of less than 5.
  expect(account.memberUntil - clock.now()).toBeCloseTo(86_400, -1);

  // Opened before the next lobby has been told of the packet.
  (await openLobby()).m_pRedBagLayer.showNode(true);
  // Here showNode first has to ask for the state, and its answer leads on to the list.
  await sees('Claims');
  expect(texts('Waiting')).toEqual(['1小时后可发新红包']);
});

test('forged cards give nothing and lend no face; five true ones fill two pages of records', async () => {
  const { account, isTold } = await inLobbyAs('player4', 'minigame');
  const asks = vi.spyOn(g_the_game_aux, 'begin');
  // A fraction, a word, and 2 to the power of 32 plus 1, which would turn into packet 1 if cut to
  // 32 bits.
  for (const ids of ['userid=904001&packetid=1.5', 'userid=x&packetid=1', 'userid=904001&packetid=4294967297'])
    openCard(`type=3&${ids}`);
  // Such ids have to be dropped in the client, before any request begins.
  expect(asks).not.toHaveBeenCalled();
  asks.mockRestore();

  // A card is opened over whatever the player has left open.
  g_pRoomScene.m_pSetLayer.ShowLayer(true);
  g_pRoomScene.OnShowVipTipNode();
  // The ids are well formed but the packet does not exist, and the card gives a face for user
  // 100001.
  openCard('type=3&userid=100001&packetid=1&faceurl=/portraits/904001.png');
  await pressWhenShown('Open/Seal');
  await isTold('红包不存在');
  // Showing the card's face must not make it the known face of that user.
  expect(g_the_face_manager.m_mapUserFace.has(100_001)).toBe(false);

  // Each card has another owner and packet. The success card is taken away each time before the
  // next one opens.
  for (let packet = 1; packet <= 5; packet++) {
    openCard(`type=3&userid=90400${packet}&packetid=${packet}`);
    await pressWhenShown('Open/Seal');
    await sees('Claims');
    await pressWhenShown('Take');
  }
  go('List/Entries/MyRecords');
  // Five records at four a page make two pages.
  await reads('1/2');
  // The total must equal what the account has gained over 500, and the first page fills its last
  // row.
  expect({ received: texts('Received/Value'), hasMore: isShown('Record3') }).toEqual({
    received: [`${account.gold - 500}`],
    hasMore: true,
  });
  go('Records/ImageInfoBack/Image_base/Pages/Next');
  await reads('2/2');
  // Only the fifth record is left for page 2, so the second row has to be hidden again.
  expect({ first: isShown('Record0'), second: isShown('Record1') }).toEqual({ first: true, second: false });
});
