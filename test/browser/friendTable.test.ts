/** What only a friend table has, in Chromium: an invitation to a seat, the ranking, the mini-game's second menu. */
import { test } from 'vitest';
import { openPage } from './harness.ts';
import { logOn } from './logOn.ts';

test('a friend is invited to an empty seat, and takes it', async () => {
  const [host, guest] = await Promise.all(['player1', 'player2'].map(async (name) => logOn(await openPage(), name)));
  await host.tapAll('CheckBoxDiamond', 'ButtonFCreate', 'TabDDZ', 'Sure');
  await host.reaches('GameScene106');
  // The empty seat opens a list of friends, in which 100002 is the guest's number. The guest then
  // only has to agree.
  await host.tapAll('Player_0/Chair/SeatBtn', '100002/Invite');
  await guest.isTold('邀请你进入', 'btn_ok');
  await guest.reaches('GameScene106');
  // The host's window must show the guest by name in the seat that was tapped.
  await host.reads('桂花糕', 'Player_0');
});

test("the mini-game's friend table for gold has the ranking, and dissolves from its menu", async () => {
  const player = await openPage({ path: '?platform=minigame' });
  await player.reaches('LogonScene');
  // In this runtime the test enters as a visitor, so no account is named.
  await player.tapAll('agree', 'ButtonVisitor');
  await player.reaches('LobbyScene');
  // The number goes in digit by digit, each as a tap on its own key.
  await player.tapAll('CheckBoxDiamond', 'ButtonFJoin', ...[...'451000'].map((digit) => `Key_${digit}`));
  await player.reaches('GameScene106');
  await player.tapAll('FreeButtons/ReadyBtn', 'RankBtn');
  await player.sees('Rank1');
  // The order matters: the ranking is closed before the toolbar is used, and the toggle brings up
  // the second menu with its entry for dissolving.
  await player.tapAll('RankBg/closeBtn', 'ToolbarLayer/Toggle', 'Menu2/Entries/disroom');
  await player.reads('是否申请解散房间');
});
