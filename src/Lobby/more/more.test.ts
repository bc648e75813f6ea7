/*
 * Checks the More menu in offline lobbies on several platforms: which rows it has, what its
 * version line says, and where its update row works. Each test opens its own lobby and sets any
 * version flags before it taps ButtonMore, because the menu reads them as it is shown.
 */
import { expect, test, vi } from 'vitest';
import { go, offlineLobby } from '../../../test/fixtures/lobbyVisit.ts';
import { isShown, shown, texts, until } from '../../../test/stage.ts';
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { Button } from '../../engine/index.ts';
import { platform } from '../../platform/index.ts';

test('without a new version the update entry rests; the mini-game runtime has no download', async () => {
  await offlineLobby(undefined, 'minigame');
  go('ButtonMore');
  expect([texts('TextVersion'), isShown('RedHint'), isShown('BtnDownBg')]).toEqual([['最新版本(517)'], false, false]);
});

test.each([
  ['web', '已复制公众号“Oskane游戏”，请在微信中搜索关注'],
  ['ios', '已复制公众号“Oskane游戏”，请在微信中搜索关注'],
  ['android', '已复制公众号“Oskane游戏”，请在微信中搜索关注'],
  ['minigame', undefined],
] as const)(
  'on %s the official account is copied or has its card, and only Android updates here',
  async (kind, told) => {
    await offlineLobby(undefined, kind);
    g_the_global_data.m_bHasNewVersion = true;
    // Pretends that copying worked, so that the message about it appears without a real clipboard.
    vi.spyOn(platform, 'copyText').mockReturnValue(true);
    const card = platform.miniGame && vi.spyOn(platform.miniGame, 'openCustomerServiceConversation');
    go('ButtonMore');
    expect(shown('BtnUpdateBg').need(Button).enabled).toBe(kind === 'android');
    go('BtnListBg', 'GameListLayer/ImageInfoBack/Image_base/Button');
    // In the mini-game no text is expected; there the opened customer service conversation is what
    // ends the wait.
    await until(() => (told ? texts().includes(told) : card?.mock.calls.length));
  },
);

test('on Android an announced version is dotted, and leads to the update panel', async () => {
  await offlineLobby(undefined, 'android');
  // With m_bMustUpdate set, the entry opens the update panel in mode 1.
  Object.assign(g_the_global_data, { m_bHasNewVersion: true, m_bMustUpdate: true, _str_app_server_version: '600' });
  go('ButtonMore');
  expect([texts('TextVersion'), isShown('RedHint')]).toEqual([['更新版本(600)'], true]);
  go('BtnUpdateBg');
  expect(texts('UpdateLayer')).toContain('您的版本太老啦！');
});
