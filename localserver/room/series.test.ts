/** A friend table from its fee to its bill. */

import { expect, test } from 'vitest';
import { tagUserInfoHead } from '../../src/base/messages/def/GlobalDef.ts';
import * as GF from '../../src/base/messages/frame/GlobalFrame.ts';
import * as M from '../../src/landlord3/logic/GameMessage106.ts';
import { forget, type Guest, openRooms } from '../../test/fixtures/roomGuests.ts';
import { giveMembership } from '../people/grants.ts';
import { sum } from '../sum.ts';

/**
 * The id that every friend room has within its kind.
 */
const FRIENDS = 5;
/**
 * Hands the guest back, so that a check can follow in the same expression.
 */
const propose = (guest: Guest) => guest.frame(GF.SUB_GF_REQ_DISS_TABLE, new GF.CMD_GF_ReqDissTable(), 4);
/**
 * Reading does not use the bills up: the last test counts them in its loop and then reads them
 * again.
 */
const bills = (guest: Guest) => guest.all(100, M.SUB_S_GAMEEND2, M.CMD_S_GameEnd2);

// The account starts with 20 diamonds and 60000 gold, so the rows give the fee: 20 - 18 = 2
// diamonds for js 4 and 4 for js 8, or with feetype 2, 10000 and 20000 gold.
test.each([
  ['{"js":4}', 18, 60_000],
  ['{"js":8}', 16, 60_000],
  ['{"js":4,"feetype":2}', 20, 50_000],
  ['{"js":8,"feetype":2}', 20, 40_000],
])('the fee for %s is taken at once, and given back when no hand is dealt', (rule, diamonds, gold) => {
  const owner = openRooms().enter(FRIENDS).open(rule).look();
  expect(owner.account).toMatchObject({ diamonds, gold });
  // The owner is alone at the table, so the proposal closes it without the clock moving.
  expect(propose(owner).notice.closes).toBe(true);
  expect(owner.account).toMatchObject({ diamonds: 20, gold: 60_000 });
});

test('who cannot pay, or cannot sit at a table for gold, leaves nothing behind', () => {
  const { enter, world } = openRooms();
  const guest = enter(FRIENDS, { diamonds: 1, gold: 500 });
  expect(guest.open().refusal).toContain('钻石不足');
  // The number ends in 000, so a bot opens the table first, and its third digit makes the feetype
  // 1 + 1 = 2. The guest is then refused for having 500 gold where 2000 are needed, and the bot
  // and its table must go again. The one person counted below is the guest.
  expect(guest.join('451000').refusal).toContain('[2000]');
  expect({
    diamonds: guest.account.diamonds,
    people: world.roomUsers.size,
    tables: sum(world.rooms.map(({ tables }) => tables.size)),
  }).toEqual({ diamonds: 1, people: 1, tables: 0 });
});

test('a used-up quota asks for one membership after the other', () => {
  const { enter, world } = openRooms();
  const guest = enter(FRIENDS, world.accounts.ready('quota'));
  for (const [hands, term] of [
    [12, 'day'],
    [24, 'year'],
    [30, 'year'],
  ] as const) {
    // Opening and joining check the quota separately, so both are tried. The limit named is 12
    // hands at first, 24 after the day membership and 30 after the year; the second year lets the
    // guest open a table.
    for (const text of [guest.open().refusal, guest.join('450000').refusal]) expect(text).toContain(`${hands}局`);
    giveMembership(guest.account, term, 1, world.clock.now());
  }
  expect(guest.open().placeOf()).toBeDefined();
});

test('a bot that owns the table refuses once; then the series ends with its bill alone, until its players go', () => {
  const { enter, world } = openRooms({ bots: true });
  const guest = enter(FRIENDS).join('450000').look().ready();
  world.clock.advance(35);
  const watcher = enter(FRIENDS).watch(guest).look();
  propose(guest);
  world.clock.advance(3);
  // The refusal comes from the owner, which is the bot that joinBot put in charge of the series.
  expect(guest.last(101, 307, GF.CMD_GF_RespDissTable).userid).toBe(guest.tableInfo.dwTableOwner);
  // The second proposal brings no bill at once; it arrives within the next three seconds, with
  // zero for each chair.
  expect(bills(propose(guest))).toEqual([]);
  world.clock.advance(3);
  expect(bills(guest)).toMatchObject([{ nWinLoseScore: [0, 0, 0] }]);
  expect(guest.news()).not.toContain('101/300');
  // Time alone does not close the table once the series is over. The guest's leaving does, and the
  // watcher is told so.
  world.clock.advance(900);
  expect(guest.news()).toBe('');
  expect(watcher.news()).not.toContain('101/300');
  guest.channel.close();
  expect(watcher.notice).toEqual({ closes: true, text: '玩家都已离开，牌桌已解散' });
  watcher.channel.close();
  expect(world.roomUsers.size).toBe(0);
});

// The wait for a missing player ends somewhere between 50 and 70 seconds. Entering another room
// gives up the kept seat, and the bill with it, even with no time passed.
test.each([
  { comes: 'in time', away: 50, room: FRIENDS, billed: 1 },
  { comes: 'too late', away: 70, room: FRIENDS, billed: 0 },
  { comes: 'to another room', away: 0, room: 1, billed: 0 },
])('who has missed the end and comes $comes gets $billed bill, and leaves nothing behind', ({ away, room, billed }) => {
  const { enter, world } = openRooms({ bots: true });
  const guest = enter(FRIENDS).join('450000').look().ready();
  world.clock.advance(35);
  guest.channel.close();
  // The closed channel leaves the user in the map, because a seat at an unfinished friend table is
  // kept; that is how the table can still be reached here.
  world.roomUsers.get(guest.id)?.table?.dissolve();
  world.clock.advance(away);
  const back = enter(room, guest.account).look();
  expect(bills(back)).toHaveLength(billed);
  expect(back.news()).toContain('1/100');
  back.channel.close();
  expect(world.roomUsers.size).toBe(0);
});

test('who comes back for the bill meets those on it who have left, and sees them go after it', () => {
  const { enter, world } = openRooms({ bots: true });
  const guest = enter(FRIENDS).join('450000').look().ready();
  world.clock.advance(35);
  guest.channel.close();
  const table = world.roomUsers.get(guest.id)?.table;
  table?.dissolve();
  const bots = table?.players.filter(({ isBot }) => isBot) ?? [];
  // Ids and chairs are noted before the bots are released, to compare with what the returning
  // guest is shown.
  const seats = bots.map(({ id, chair }) => [id, chair]);
  for (const bot of bots) table?.release(bot);
  const back = enter(FRIENDS, guest.account);
  forget(back);
  back.look();
  const met = back.all(2, 100, tagUserInfoHead).map(({ dwUserID, wChairID }) => [dwUserID, wChairID]);
  expect(met).toEqual(seats);
  // Two others at a table of three make two 2/100 messages at the start. The lookahead allows no
  // further one, then comes the bill, and the two 2/101 messages must be the very last.
  expect(back.news()).toMatch(/^2\/100 2\/100 (?!.*2\/100).*100\/123 2\/101 2\/101$/);
});

test.each([
  { away: 1, billed: 1 },
  { away: 50, billed: 1 },
  { away: 70, billed: 0 },
])('who is cut off for $away s between the last result and the bill gets $billed bill', ({ away, billed }) => {
  const { enter, world } = openRooms({ bots: true });
  const guest = enter(FRIENDS).join('450000').look();
  const series = world.roomUsers.get(guest.id)?.table?.series;
  // Steps of one second stop the loop soon after the series ends, while the bill is still to come.
  // Larger steps could jump over that gap.
  for (let seconds = 0; seconds < 3600 && !series?.isOver; seconds++) {
    guest.ready();
    world.clock.advance(1);
  }
  // Makes sure that the gap was really met: the series was played out and no bill has arrived yet.
  // Without this the counts below would prove little.
  expect({ ending: series?.ending, bills: bills(guest) }).toEqual({ ending: 'played', bills: [] });
  guest.channel.close();
  world.clock.advance(away);
  const back = enter(FRIENDS, guest.account).look();
  // After one second away the bill may still be pending, so it is given time to arrive.
  world.clock.advance(3);
  expect(bills(back)).toHaveLength(billed);
  back.channel.close();
  expect(world.roomUsers.size).toBe(0);
});

test('over twenty series the bill is the sum of the hands, and each fee is taken once', () => {
  const { enter, world } = openRooms({ bots: true });
  const { account } = enter(FRIENDS, { diamonds: 100 });
  // The same account enters for all twenty series, so its diamonds carry over: 98 after the first
  // and 100 - 2 * 20 = 60 after the last.
  for (let series = 1; series <= 20; series++) {
    const owner = enter(FRIENDS, account).open().look();
    for (let waited = 0; !bills(owner).length && waited < 500; waited++) {
      // Both requests are repeated in each round, so that the hands go on without the test
      // choosing any cards. The limit of 500 rounds keeps a series that fails to end from looping
      // forever.
      owner.ready().game(M.SUB_C_TUOGUAN, new M.CMD_C_TuoGuan({ bTuoGuan: 1 }));
      world.clock.advance(10);
    }
    const hands = owner.all(100, M.SUB_S_GAME_END, M.CMD_S_GameEnd);
    // Adds up each chair's scores over the hands, as a reckoning independent of the bill. The
    // three totals must also cancel out to a balance of 0.
    const totals = [0, 1, 2].map((chair) => sum(hands.map(({ lGameScore }) => lGameScore[chair])));
    expect(bills(owner)).toMatchObject([{ nWinLoseScore: totals }]);
    owner.channel.close();
    expect({
      hands: hands.length,
      balance: sum(totals),
      diamonds: account.diamonds,
      people: world.roomUsers.size,
    }).toEqual({ hands: 4, balance: 0, diamonds: 100 - 2 * series, people: 0 });
  }
});
