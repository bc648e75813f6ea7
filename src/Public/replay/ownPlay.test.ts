/** What the player has played, found among the bills and watched again. */
import { expect, test } from 'vitest';
import { billIn, listAfter, playToEnd, startReplay } from '../../../test/fixtures/billVisit.ts';
import { go, reaches } from '../../../test/fixtures/lobbyVisit.ts';
import { backInLobby, inLobbyAs } from '../../../test/fixtures/ownAccount.ts';
import { isShown, pass, shown, texts, until } from '../../../test/stage.ts';
import { CardTable } from '../table/index.ts';

/**
 * Controls of a live table, none of which may show in a replay.
 */
const LIVE_ONLY = ['ChatBtn', 'VoiceBtn', 'FriendBtn', 'LookBtn', 'ButtonDiss', 'ToolbarLayer', 'CancelTuo'];

// Plays a series live, then checks its totals three times: in the bill, in the sum under the list
// and on the end layer of the replay.
test.for([
  ['450000', 'GameScene106'],
  ['550000', 'GameScene110'],
  ['350000', 'GameScene'],
])('the series at table %s has its bill, and its replay ends with the same totals', async ([number, scene]) => {
  const { server, account } = await inLobbyAs('monthly', 'web', { bots: true, company: false });
  const { clock, roomUsers, bills } = server.world;
  go('CheckBoxDiamond', 'ButtonFJoin', ...[...number].map((digit) => `Key_${digit}`));
  await reaches(scene);
  const table = shown('Canvas').need(CardTable);
  const user = await until(() => roomUsers.get(account.id));
  await until(() => user.hasScene);
  // Taken while the player sits at the table, and read by chair once the series is over.
  const totals = user.table?.series?.totals ?? [];

  // The player gets ready for each hand, and lets the clock play it.
  const playsOn = () => {
    // One step of the play. It returns the number of the player's bills, so `until` goes on while
    // that is 0 and stops at the first bill.
    if (!user.table?.isPlaying && !user.isReady) table.send_ready_data();
    else clock.advance(2);
    return bills.of(account.id).length;
  };
  await until(playsOn, { speed: 30 });
  // Read before the player leaves the table, while the chair is still theirs.
  const own = totals[user.chair];
  table.visit.exitGame();
  await backInLobby();

  await listAfter('CheckBoxDiamond', 'ButtonFBill');
  // A bill lists its scores in the order of `userids`, so the player's own is found through the id
  // and not through the chair.
  const { userids, vWinLose, password } = billIn(0);
  expect({ password, own: vWinLose[userids.indexOf(account.id)] }).toEqual({ password: Number(number), own });
  expect(texts('bottomNode/Total')).toEqual([`${own}`]);
  await startReplay(0, scene);
  // Some way into the replay, so that the table stands before the live controls are looked for.
  pass(14);
  expect(LIVE_ONLY.filter((name) => isShown(name))).toEqual([]);
  await playToEnd();
  expect(texts('EndLayer').map(Number)).toEqual(expect.arrayContaining(vWinLose));
});
