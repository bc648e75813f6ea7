import { expect, test } from 'vitest';
import { go, offlineLobby } from '../../../test/fixtures/lobbyVisit.ts';
import { isShown, texts } from '../../../test/stage.ts';
import { g_the_global_data } from '../../base/global/class_global_data.ts';

test('without a new version the update entry rests; the mini-game runtime has no download', async () => {
  await offlineLobby(undefined, 'minigame');
  go('ButtonMore');
  expect([texts('TextVersion'), isShown('RedHint'), isShown('BtnDownBg')]).toEqual([['最新版本(517)'], false, false]);
});

test('on Android an announced version is dotted, and leads to the update panel', async () => {
  await offlineLobby(undefined, 'android');
  Object.assign(g_the_global_data, { m_bHasNewVersion: true, m_bMustUpdate: true, _str_app_server_version: '600' });
  go('ButtonMore');
  expect([texts('TextVersion'), isShown('RedHint')]).toEqual([['更新版本(600)'], true]);
  go('BtnUpdateBg');
  expect(texts('UpdateLayer')).toContain('您的版本太老啦！');
});
