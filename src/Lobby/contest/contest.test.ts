/*
 * Plays through the contest tab against a local server: the award and its payment, the paging of
 * kings and of the player's own seasons, and what shows when answers fail or come late. Most tests
 * enter by `contestAs`, which logs on and lets `openTab` wait until the award has been answered,
 * the last link of the chain. Tests of a silent or stopped server open the tab by hand, since that
 * chain would not end there.
 */
import { expect, test, vi } from 'vitest';
import type { ReadyName } from '../../../localserver/people/readyAccounts.ts';
import type { Options } from '../../../localserver/world.ts';
import { go, offlineLobby } from '../../../test/fixtures/lobbyVisit.ts';
import { boxText } from '../../../test/fixtures/messageBox.ts';
import { inLobbyAs } from '../../../test/fixtures/ownAccount.ts';
import { drag, isShown, pass, shown, tap, texts, until } from '../../../test/stage.ts';
import { g_the_game_aux as aux } from '../../base/auxServer/class_game_aux.ts';
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { CMD_Auxi_MatchInfoResp } from '../../base/messages/plaza/CMD_Plaza.ts';
import { KING_DRESS } from '../../base/vocabulary/index.ts';
import { TIMED_OUT } from '../../base/wire/listeners.ts';
import { seasonTimeText } from './CharmKingNode.ts';

const kings = () => shown('Kings/view/content').children.map(({ name }) => name);

/** Opens the tab, and waits for the end of its chain of requests. */
async function openTab(whenKingsCome?: () => void) {
  // The tap must come first, for it is what makes the panel the aux client's listener.
  tap('CheckBoxMatch');
  const panel = aux._ptr_callback;
  if (!panel) throw new Error('The panel has not registered');
  // The real handler still runs under the spy. On a second visit the same panel may be spied on
  // already, so the calls counted before are cleared, or the wait below would end at once.
  const { mock } = vi.spyOn(panel, 'on_notice_match_awards');
  mock.calls.length = 0;
  // Replaces the handler for the first page only; later pages reach the real one.
  if (whenKingsCome) vi.spyOn(panel, 'on_notice_match_kinglist').mockImplementationOnce(whenKingsCome);
  await until(() => mock.calls.length);
  // Rows come 0.07 seconds apart and then fade in, so a page of four needs a moment after its
  // answer.
  pass(0.6);
}

async function contestAs(name: ReadyName, options: Options = {}) {
  const visit = await inLobbyAs(name, 'web', options);
  await openTab();
  return visit;
}

// One second past a day changes the unit: 90_000 / 86_400 is about 1.04 and rounds up to 2天, while
// exactly 86_400 is not above the limit and stays in hours.
test.each([
  [90_000, '2天'],
  [86_400, '24小时'],
  [3601, '1小时'],
  [3600, '60分钟'],
  [59, '1分钟'],
])('%i seconds of a season read %s', (seconds, text) => expect(seasonTimeText(seconds)).toBe(text));

// The columns are the account, the line, a text of the prize, and the gold and diamonds to be
// paid.
test.each([
  ['king', '恭喜您在第10期魅力抢位赛获得第1名', '魅力之王闹钟', 0, 0],
  ['player2', '恭喜您在第10期魅力抢位赛获得第3名', '300钻石', 0, 300],
  ['player1', '恭喜您在第10期魅力抢位赛获得第57名', '50000金币', 50_000, 0],
  ['player3', '很遗憾，您在第10期魅力抢位赛中排在200名以外', '再接再厉', 0, 0],
] as const)('%s is told of the last season, and paid once', async (name, line, prize, gold, diamonds) => {
  const { account, server } = await contestAs(name);
  // Reckoned before the award is confirmed, so that a second payment would show as a difference at
  // the end.
  const paid = [account.gold + gold, account.diamonds + diamonds];
  const booked = vi.spyOn(server.world.accounts, 'book');
  expect(texts('CharmAwardNode')).toEqual(expect.arrayContaining([line, prize]));
  go('Sure');
  await until(() => booked.mock.calls.length);
  // Two arrays are never identical, so they are compared as joined text.
  await until(() => `${[g_the_global_data.get_self_gold(), g_the_global_data.get_self_diamond()]}` === `${paid}`);
  expect(KING_DRESS.every((item) => account.items[item])).toBe(name === 'king');
  // Leaves the tab and comes back, which asks for the award anew.
  go('CheckBoxGold');
  await openTab();
  expect({ hasAward: isShown('CharmAwardNode'), purse: [account.gold, account.diamonds] }).toEqual({
    hasAward: false,
    purse: paid,
  });
});

test('an award that comes after the player has left the tab waits for the next visit', async () => {
  await inLobbyAs('player1');
  // The player leaves at the moment the kings arrive, so the award finds the board hidden and is
  // not shown.
  await openTab(() => tap('CheckBoxGold'));
  expect(isShown('CharmAwardNode')).toBe(false);
  await openTab();
  expect(isShown('CharmAwardNode')).toBe(true);
});

test('the kings come page by page, also after the detail window has asked; without a past nothing pops up', async () => {
  await contestAs('player4');
  expect({
    hasAward: isShown('CharmAwardNode'),
    season: texts('CharmKingBoard/Season'),
    kings: kings().length,
  }).toEqual({ hasAward: false, season: ['第11期', ' 剩余时间', '3天'], kings: 4 });
  // The detail window asks through the same aux client in between; the panel must still get its
  // next page afterwards.
  go('ButtonDetail', 'togRec');
  await until(() => isShown('Records/Empty'));
  go('CharmDetaiLayer/Panel/Close');
  // One page is asked for at a time, so ten kings take several drags: 4, 4 and 2.
  await until(() => {
    drag('Kings', { y: 120 });
    return kings().length >= 10;
  });
  // The exact list also rules out a page that was added twice or out of order.
  expect(kings()).toEqual([10, 9, 8, 7, 6, 5, 4, 3, 2, 1].map((season) => `King${season}`));
});

test("the player's seasons come six a page, and begin at the first again after another tab", async () => {
  await contestAs('player1');
  // The overlay's end marks the answer; the result is the number of rows followed by the texts of
  // the page bar.
  const answered = async (button: string) => {
    tap(button);
    await until(() => !isShown('LoadingLayer'));
    return [shown('Records/Rows').children.length, ...texts('Records/Pages')];
  };
  go('Sure', 'ButtonDetail');
  expect(await answered('togRec')).toEqual([6, '1/2', '下一页']);
  expect(await answered('Pages/Next')).toEqual([2, '上一页', '2/2']);
  // Ranks beyond 500 are not given exactly, and charm may be negative.
  expect(texts('Season3')).toEqual(['第3期', '魅力值-1400', '第500+名']);
  go('togRule');
  // Page 2 was open before the change of tab, yet the record starts at 1/2.
  expect(await answered('togRec')).toEqual([6, '1/2', '下一页']);
});

test.each([
  ['first', 'FirstKing', 0],
  ['settling', 'Settling', 4],
])('the season "%s" has its notice', async (season, notice, rows) => {
  await contestAs('player4', { season });
  expect({ hasNotice: isShown(notice), rows: kings().length }).toEqual({ hasNotice: true, rows });
});

test('kings that do not come are told of only while the tab is open', async () => {
  await offlineLobby();
  go('CheckBoxMatch');
  const panel = aux._ptr_callback;
  panel?.on_notice_match_info?.(new CMD_Auxi_MatchInfoResp());
  panel?.on_notice_error?.(TIMED_OUT, false);
  expect(boxText()).toBe(TIMED_OUT);
  // The same panel is told again with its board hidden, where the error must raise no box.
  go('btn_sure', 'CheckBoxGold');
  panel?.on_notice_error?.(TIMED_OUT, false);
  expect(boxText()).toBeUndefined();
});

test('of a contest that is not known nothing shows but another try, which brings it', async () => {
  const { server } = await inLobbyAs('player4');
  await server.stop();
  tap('CheckBoxMatch');
  const parts = () => ['Ground', 'Hall', 'Failure'].filter(isShown);
  // Opening hides every part until an answer brings it, so nothing stale is seen meanwhile.
  expect(parts()).toEqual([]);
  await until(boxText);
  go('btn_sure');
  expect(parts()).toEqual(['Failure']);
  await server.start();
  tap('Failure/Again');
  // Another try runs the whole opening again, which also takes away the failure notice.
  expect(parts()).toEqual([]);
  await until(() => isShown('Hall') && kings().length === 4);
  expect({ parts: parts(), season: texts('CharmKingBoard/Season')[0] }).toEqual({
    parts: ['Ground', 'Hall'],
    season: '第11期',
  });
});

test('a further page of kings that has failed comes with the next scroll', async () => {
  const { server } = await contestAs('player4');
  await server.stop();
  drag('Kings', { y: 250 });
  await until(boxText);
  go('btn_sure');
  // The kings already shown stay, and the failure notice is kept for a hall that never came.
  expect({ kings: kings().length, hasFailure: isShown('Failure') }).toEqual({ kings: 4, hasFailure: false });
  await server.start();
  // The list rests at its end, so it is moved away and back to make it scroll there again.
  for (const y of [-250, 250]) drag('Kings', { y });
  await until(() => kings().length > 4);
});

test('a dead server is told of after ten seconds', async () => {
  await offlineLobby();
  // On a busy machine an answer for the test before may still be awaited, and has its turn first.
  pass(11);
  go('CheckBoxMatch');
  pass(10);
  expect(boxText()).toBe('网络超时，请重试');
});
