/*
 * Two tests of what the lobby offers from day to day. The first walks one account through the
 * gifts, the announcement's tabs and the panels under the menu, then reloads to see what has
 * lasted. The second goes the visitor's way in the mini-game runtime and scrolls to the tasks.
 */
import { expect, test, vi } from 'vitest';
import { openPage } from './harness.ts';
import { logOn } from './logOn.ts';

// Hoisted above the imports, so that the variable stands before the harness and what it loads can
// read it.
vi.hoisted(() => {
  process.env.LOCAL_SIGNED = '0';
});

test('a day begins with the sign-in, a share and the announcement', async () => {
  const player = await logOn(await openPage(), 'player4');
  const purse = 'PanelUser/Purse/Counter/TextGold';
  const isShown = (path: string) => player.page.evaluate((path) => probe.isShown(path), path);
  await player.tap('ButtonDo');
  // The purse goes to 1000 with the sign-in and to 2000 with the share, so each gift is seen by
  // itself.
  await player.reads('1000', purse);
  await player.tap('ButtonShare');
  await player.reads('2000', purse);

  await player.sees('PanelSetH5/ButtonNotice/Hint');
  await player.tap('PanelSetH5/ButtonNotice');
  await player.reads('欢迎来到熊猫棋牌', 'NoticeLayer');
  for (const [tab, words] of Object.entries({
    充值限额: '700元',
    防沉迷: '1000万',
    礼券兑换: '200元',
    捕鱼概率: '1/120',
  })) {
    await player.tap(tab);
    await player.reads(words, 'NoticeLayer');
  }
  await player.tap('Image_Active_Back/ButtonClose');

  await player.tap('ButtonMore');
  const panels = {
    BtnHelpBg: 'HelpLayer',
    BtnListBg: 'GameListLayer',
    BtnRuleBg: 'GameRuleLayer',
    BtnDownBg: 'DownDloadLayer',
  };
  for (const [entry, panel] of Object.entries(panels)) {
    await player.tap(entry);
    await player.tap(`${panel}/ImageInfoBack/Header/Return`);
  }

  // After the reload the purse must still hold 2000 and both hints stay away.
  await player.page.reload();
  await player.reaches('LobbyScene');
  await player.tap('PanelSetH5/ButtonDay');
  await player.sees('ImageSign');
  await player.reads('2000', purse);
  expect(await Promise.all(['PanelSetH5/ButtonNotice/Hint', 'PanelSetH5/ButtonDay/Hint'].map(isShown))).toEqual([
    false,
    false,
  ]);
});

test('in the mini-game runtime the panel scrolls down to the tasks', async () => {
  const player = await openPage({ path: '?platform=minigame' });
  // The wait begins before the scrolling, for the picture's answer may come before anybody awaits
  // it.
  const picture = player.page.waitForResponse(/tasks\/3\.png/);
  await player.reaches('LogonScene');
  await player.tapAll('agree', 'ButtonVisitor');
  const { x, y } = await player.spot('ButtonFollow');
  await player.reads('灯谜大会');
  // The wheel turns whatever lies under the pointer, so the pointer first goes onto the panel.
  await player.page.mouse.move(x, y);
  await player.page.mouse.wheel(0, 4000);
  await player.spot('3/ButtonPlay');
  expect((await picture).ok()).toBe(true);
  await player.shot('daily-tasks');
});
