/** The settings in Chromium, where the boxes are the page's own inputs. */
import { expect, test } from 'vitest';
import { openPage } from './harness.ts';
import { logOn } from './logOn.ts';

const CLOSE_EDITOR = '个人信息编辑/ImageInfoBack/Header/Return';
/**
 * A longer path than the plain button names, which message boxes elsewhere use too.
 */
const EDITORS_BUTTONS = 'InfoEditLayer/TipNode/public_bg/Buttons';

test('volumes outlast a reload, and a new nickname reaches the top bar', async () => {
  const player = await logOn(await openPage());
  const { mouse } = player.page;
  const handles = ['Music/Slider/Handle', 'Effect/Slider/Handle'];
  // The handles are measured one after the other, and spot waits until each has come to rest.
  const places = async () => [(await player.spot(handles[0])).x, (await player.spot(handles[1])).x];
  await player.tap('ButtonSet');
  for (const handle of handles) {
    const { x, y } = await player.spot(handle);
    await mouse.move(x, y);
    await mouse.down();
    // Both handles are dragged to the same x of 800 at their own height, so one number serves to
    // check both after the reload.
    await mouse.move(800, y, { steps: 3 });
    await mouse.up();
  }
  await player.tap('SettingLayer/ImageInfoBack/Header/Return');
  await player.page.reload();
  await player.reaches('LobbyScene');
  await player.tap('ButtonSet');
  // A difference of less than 4 pixels is allowed, so 797 passes and 796 does not.
  for (const x of await places()) expect(Math.abs(x - 800)).toBeLessThan(4);

  await player.tap('Button_changeinfo');
  await player.type('Form/Word', '稳中求胜');
  await player.type('Form/Nick', '竹林大侠');
  // Closing the editor raises a question about the changes. After btn_ok comes the notice of a new
  // logon, which btn_sure confirms.
  await player.tapAll(CLOSE_EDITOR, `${EDITORS_BUTTONS}/btn_ok`);
  await player.reads('点击确定重新登录');
  await player.tap(`${EDITORS_BUTTONS}/btn_sure`);
  await player.reads('竹林大侠', 'Player/TextNick');
  await player.tapAll('ButtonSet', 'Button_changeinfo');
  await player.reads('稳中求胜', 'Form/Word');
});

test('who is no member is asked before a nickname, and led to the shop', async () => {
  const player = await logOn(await openPage(), 'player2');
  await player.tapAll('Player/Head/Press', 'ButtonEdit', 'Form/Nick');
  // Waiting until the button rests makes the picture show the box in its final place.
  await player.spot('btn_ok');
  await player.shot('nickname-question');
  await player.isTold('只有会员才能修改昵称', 'btn_ok');
  await player.sees('商城');
});
