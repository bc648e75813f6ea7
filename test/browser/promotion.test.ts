/** The promotion and the activities in Chromium, where a page is a frame that posts its calls. */
import { test } from 'vitest';
import { openPage, type Player } from './harness.ts';
import { logOn } from './logOn.ts';

/**
 * Key_reinput comes first and empties the field, so each code replaces the one before: 123456789
 * typed after 100002 leaves 12345678, not a longer mix.
 */
async function enterCode(player: Player, code: string) {
  for (const key of ['reinput', ...code]) await player.tap(`Key_${key}`);
}

// The four bad codes are an empty one, the player's own, one that is too long and one that nobody
// has. The order matters, for the field is empty only at the start.
test('a code is bound after four bad ones, and a milestone brings membership to the top bar', async () => {
  const player = await logOn(await openPage(), 'player2');
  await player.tap('Button_Promote');
  await player.sees('Milestone1/Opened');
  await player.tap('TabCheck');
  await player.tap('Form/Bind');
  await player.isTold('推广码不能为空');
  await player.tap('Form/Field');
  await enterCode(player, '100002');
  await player.tap('Form/Bind');
  await player.isTold('不能输入自己的推广码');
  await enterCode(player, '123456789');
  // The ninth digit raises this box by itself, before Bind is tapped, and is dropped. The field
  // keeps 12345678, which the next question repeats.
  await player.isTold('推广码最多八位数字！');
  await player.tap('Form/Bind');
  // A code of valid form is first shown for confirmation, and its existence is judged after
  // btn_ok.
  await player.isTold('12345678，', 'btn_ok');
  await player.isTold('推广码不存在');
  await enterCode(player, '100003');
  await player.tap('Form/Bind');
  await player.isTold('100003，', 'btn_ok');
  await player.sees('Form/Bound');

  await player.tap('TabGo');
  await player.tap('Banner/Share');
  await player.reads('复制成功');
  // Straight to the chat app, a desktop that has none would show an error in the game's place.
  await player.page.locator('iframe[src="weixin://"]').waitFor({ state: 'attached' });
  await player.tap('Milestone4/Ready');
  await player.tap('SuccessCard/Content/Card/Take');
  await player.tap('GoPage/Details');
  await player.reads('1/2', 'Invitees');
  await player.tap('Pages/Next');
  await player.reads('2/2', 'Invitees');
  await player.tap('Invitees/Panel/Close');
  await player.tap('PromoteLayer2/Panel/Close');
  // The membership that came with the milestone's card shows in the top bar once the promotion is
  // closed.
  await player.reads('月1');
});

test('an activity page shows what it was given, and opens the promotion above the panel', async () => {
  const player = await logOn(await openPage(), 'player4');
  await player.tap('ButtonActive');
  await player.spot('Poster');
  await player.shot('activities');
  await player.tap('Poster');
  // A frame locator is looked up anew at each use, so this one also serves after the activity page
  // has been closed and opened again.
  const page = player.page.frameLocator('iframe');
  await page.getByText('小满').waitFor();
  await page.getByRole('button', { name: '尚未开放' }).click();
  await player.shot('activity-page');
  await player.tap('ActiveWebViewLayer/Return');
  await player.tap('Poster');
  await page.getByRole('button', { name: '推广有奖' }).click();
  await player.reads('已累计推广达成: 0人');
  // The layers are closed from the top down, for a tap waits until its node can be reached, and
  // the promotion lies above the activities.
  await player.tap('PromoteLayer2/Panel/Close');
  await player.tap('ActiveLayer/Panel/Close');
});

test("in the mini-game runtime a bot's card opens its packet, and the claim is listed", async () => {
  // The encoding keeps the card's own & and = inside the one launch parameter. Unencoded, name,
  // userid and packetid would become parameters of the page itself.
  const card = encodeURIComponent('type=3&name=Bot&userid=904003&packetid=3');
  const player = await openPage({ path: `?platform=minigame&launch=${card}` });
  await player.reaches('LogonScene');
  await player.tap('agree');
  // These two buttons belong to the page's DOM, not to the game's nodes, so they are found by role
  // and name instead of by tap.
  for (const name of ['授权登录', '确定']) await player.page.getByRole('button', { name }).click();
  await player.reaches('LobbyScene');
  await player.tapAll('Open/Seal', 'SuccessCard/Content/Card/Take');
  await player.reads('已领取：3/6');
  await player.shot('red-packet');
});
