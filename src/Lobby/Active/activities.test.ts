/** The activities in the real lobby: their cache on the simulated Android host, and their pages. */

import { expect, onTestFinished, test, vi } from 'vitest';
import { roomRecord } from '../../../test/fixtures/lobbyData.ts';
import { go, offlineLobby, openLobby } from '../../../test/fixtures/lobbyVisit.ts';
import { sees } from '../../../test/fixtures/logonVisit.ts';
import { inLobbyAs } from '../../../test/fixtures/ownAccount.ts';
import { webReply } from '../../../test/fixtures/webReply.ts';
import { isShown, pass, shown, texts, until } from '../../../test/stage.ts';
import { AndroidHelper } from '../../android/AndroidHelper.ts';
import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import { g_the_global_data as data } from '../../base/global/class_global_data.ts';
import { callOn } from '../../base/host/hostAnswer.ts';
import * as pictures from '../../base/pictures/pictureLoader.ts';
import { Sprite } from '../../engine/index.ts';
import { type PageReports, setPageOpener } from '../../engine/webView.ts';
import { type PlatformKind, platform } from '../../platform/index.ts';
import { g_pRoomScene } from '../LobbyScene.ts';
import { GASHAPON } from '../plaza/roomList.ts';
import { POP_UP_ALWAYS, POP_UP_ONCE } from './Activities.ts';

const entry = (index: number, imgver = 1) => ({ index, imgver, title: `活动${index}`, img: `/a/${index}.png` });
const cached = () => data.m_MapActiveInfo.values().map(({ index, isdown }) => [index, isdown]);

/** A lobby whose service and downloads the test answers. */
async function answered(kind: PlatformKind = 'android') {
  await offlineLobby(() => data.m_MapActiveInfo.clear(), kind);
  const requests = vi.spyOn(g_the_web_socket, 'sendWeb').mockReturnValue(undefined);
  const downloads = vi.spyOn(AndroidHelper, 'downloadFile').mockReturnValue(undefined);
  onTestFinished(() => void vi.restoreAllMocks());
  const asked = () => requests.mock.calls.filter(([address]) => address.includes('/active/'));
  const answer = (resdata: unknown) => callOn(asked().at(-1)?.[1], asked().at(-1)?.[2], null, webReply(resdata));
  return {
    answer,
    /** Gives the number of requests, and the files that are fetched. */
    async visit(version: number, flag: number, list: object[] = [], startTick = 1) {
      for (const spy of [requests, downloads]) spy.mockClear();
      data.m_nStartTick = startTick;
      await openLobby();
      answer({ version, flag });
      if (asked().length > 1) answer(list);
      return [asked().length, ...downloads.mock.calls.map(([, path]) => path)];
    },
    /** The host answers its latest caller. A download without a number has failed. */
    finish(index?: number) {
      const latest = downloads.mock.lastCall?.[2];
      const path = `${platform.files.writablePath}active/${index}.png`;
      callOn(latest?.ptr, latest?.fun, ...(index ? [0, path] : [1, '下载失败']));
    },
  };
}

test('the panel says that there is nothing only when it has been told so', async () => {
  const { answer } = await answered('web');
  await openLobby();
  g_pRoomScene.m_pActiveLayer.ShowLayer(true);
  const words = () => texts('ActiveLayer')[0];
  expect(words()).toBe('活动加载中…');
  answer({ version: data.get_active_version() + 1, flag: 0 });
  expect(words()).toBe('活动加载中…');
  answer([]);
  expect(words()).toBe('暂时没有活动，敬请期待');
});

test('the panel pops up when all pictures are in, whatever their order; a failed one is fetched in the next visit', async () => {
  const { visit, finish } = await answered();
  const list = [entry(3), entry(1), { ...entry(3), title: '重复' }, entry(2)];
  expect(await visit(1, POP_UP_ALWAYS, list)).toEqual([2, 'active/3.png', 'active/1.png', 'active/2.png']);
  for (const index of [2, undefined, 3]) finish(index);
  expect({ cached: cached().join(' '), isOpen: isShown('ActiveLayer') }).toEqual({
    cached: '1,0 2,1 3,1',
    isOpen: false,
  });

  expect(await visit(1, POP_UP_ALWAYS)).toEqual([1, 'active/1.png']);
  finish(1);
  expect(texts('Rows')).toEqual(['活动1', '活动2', '活动3']);

  expect(await visit(2, POP_UP_ALWAYS, [entry(4), entry(2, 2), entry(1)])).toEqual([2, 'active/4.png', 'active/2.png']);
  finish(2);
  expect({ cached: cached().join(' '), isOpen: isShown('ActiveLayer') }).toEqual({
    cached: '1,1 2,1 4,0',
    isOpen: false,
  });
  finish(4);
  expect(isShown('ActiveLayer')).toBe(true);

  await visit(3, 0, []);
  expect({ cached: cached().length, version: data.get_active_version() }).toEqual({ cached: 3, version: 2 });
});

test('a picture that comes after its visit counts', async () => {
  const { visit, finish } = await answered();
  await visit(1, 0, [entry(1)]);
  await openLobby();
  finish(1);
  expect(cached()).toEqual([[1, 1]]);
});

test('it pops up only after a logon, and the daily kind once', async () => {
  const { visit, finish } = await answered();
  await visit(1, 0, [entry(1)]);
  finish(1);
  const poppedUp = [isShown('ActiveLayer')];
  for (const [kind, startTick] of [
    [POP_UP_ALWAYS, 0],
    [POP_UP_ONCE, 1],
    [POP_UP_ONCE, 1],
  ]) {
    await visit(1, kind, [], startTick);
    poppedUp.push(isShown('ActiveLayer'));
  }
  expect(poppedUp).toEqual([false, false, true, false]);
});

test('a panel that is opened before the list has come loads its poster', async () => {
  const { answer } = await answered('web');
  await openLobby();
  go('ButtonActive');
  const loads = vi.spyOn(pictures, 'loadTexture').mockReturnValue(undefined);
  answer({ version: 1, flag: 0 });
  answer([entry(1)]);
  expect(loads.mock.calls).toEqual([[shown('Poster/Picture').need(Sprite), false, '/a/1.png']]);
});

test('a page that never loads has a message and a way back; pages and posters lead into the lobby', async () => {
  const { account } = await atThePanel('player1');
  const pages: { url: string; reports: PageReports }[] = [];
  setPageOpener((url, reports) => {
    pages.push({ url, reports });
    return { place() {}, close() {} };
  });
  onTestFinished(() => setPageOpener());
  go('Poster');
  const values = { kindid: '298', actid: '101', numid: `${account.id}`, gift: '80', nickname: '56u55p6X5bCP5L6g' };
  expect(Object.fromEntries(new URL(pages[0].url).searchParams)).toEqual(values);
  pass(10);
  expect(texts('ActiveWebViewLayer')).toContain('网络超时，请重试');
  go('ActiveWebViewLayer/Return', 'Poster');

  for (const word of ['fireworks', 'close']) {
    expect(isShown('ActiveWebViewLayer')).toBe(true);
    pages[1].reports.takes(`ccjs://${word}`);
  }
  go('content/3', 'Poster');
  expect({ hasPage: isShown('ActiveWebViewLayer'), isOpen: isShown('ActiveLayer'), pages: pages.length }).toEqual({
    hasPage: false,
    isOpen: true,
    pages: 2,
  });

  go('content/2', 'Poster');
  await until(() => g_pRoomScene.m_pShopLayer.node.active);
  expect(isShown('ActiveLayer')).toBe(false);
});

test.each([
  ['pay', () => g_pRoomScene.m_pShopLayer],
  ['gozhuangban', () => g_pRoomScene.m_pShopLayer],
  ['exchange', () => g_pRoomScene.m_pMissionLayer],
  ['openroom', () => g_pRoomScene.m_pFriendLayer],
])('the action %s opens its window above the panel', async (word, windowOf) => {
  await atThePanel('player1');
  data.process_url(`ccjs://${word}=5`);
  pass(1);
  expect(windowOf()?.node.activeInTree).toBe(true);
  expect(() => go('Poster')).toThrow();
});

async function atThePanel(...visit: Parameters<typeof inLobbyAs>) {
  const lobby = await inLobbyAs(...visit);
  go('ButtonActive');
  await sees('content/1');
  return lobby;
}

test('"share" does nothing, nor do "redbag" on the page and "gashapon" until its room is listed', async () => {
  await atThePanel('player1');
  const enters = vi.spyOn(g_pRoomScene, 'enter_room').mockReturnValue(true);
  for (const word of ['share', 'redbag', 'gashapon']) data.process_url(`ccjs://${word}`);
  go('content/3', 'Poster');
  expect({ isOpen: isShown('ActiveLayer'), hasRedBag: isShown('RedBagLayer'), entered: enters.mock.calls }).toEqual({
    isOpen: true,
    hasRedBag: false,
    entered: [],
  });

  const room = roomRecord(GASHAPON, 1);
  data._vector_room_data.push(room);
  data.process_url('ccjs://gashapon');
  expect(enters.mock.calls).toEqual([[room]]);
});

test('"redbag" opens the player’s packet above the panel in the mini-game runtime, whatever its argument', async () => {
  await atThePanel('player1', 'minigame');
  data.process_url('ccjs://redbag=1');
  pass(1);
  expect(isShown('Send/Seal')).toBe(true);
  expect(() => go('Poster')).toThrow();
});

test("the server's switches publish the second list, whose posters it serves, and make the panel pop up", async () => {
  const { server } = await inLobbyAs('player1', 'web', { activities: 2, popup: POP_UP_ALWAYS });
  await sees('content/5');
  const list = data.m_MapActiveInfo.values();
  expect(list.map(({ index, imgver }) => `${index}:${imgver}`)).toEqual(['1:1', '2:2', '4:1', '5:1']);
  for (const { img } of list)
    expect((await fetch(`http://${server.host}${img}`)).headers.get('content-type')).toBe('image/png');
});
