/** What a table offers a game, tried with stand-ins that do nothing by themselves. */
import { describe, expect, test, vi } from 'vitest';
import { US_FREE, US_LOOKON, US_NULL, US_PLAY, US_SIT } from '../../src/base/messages/def/GlobalDef.ts';
import * as GF from '../../src/base/messages/frame/GlobalFrame.ts';
import * as GR from '../../src/base/messages/game/CMD_Game.ts';
import { forget, type Guest, openRooms } from '../../test/fixtures/roomGuests.ts';
import type { Account } from '../people/accounts.ts';
import type { Game, GameTable, Viewer } from './game.ts';

/**
 * Each number goes to `enter` as the kind, and the invitations below begin with the same number,
 * so the two must agree.
 */
const [MAHJONG, STARING, FISH] = [298, 107, 311];
const FRIENDS = 5;
/**
 * Stands for both table and chair in the place of somebody who sits nowhere.
 */
const NOWHERE = 0xffff;

/**
 * Lays the given parts of a game over a bare one. Tables are listed in the order in which their
 * games are made, whatever their room, so a test must let the table it means to read come first.
 */
function standIn(kind: number, game: Partial<Game>, bots = false) {
  const tables: GameTable[] = [];
  const rooms = openRooms({ bots }, (table) => {
    tables.push(table);
    return { restore: (viewer) => viewer.showScene(0), ...game };
  });
  const enter = (who: Partial<Account> = {}, room = 1) => rooms.enter(room, who, { kind });
  // All sit down before the first of them is ready. Were each ready at once, a hand that needs
  // fewer than `count` could begin without the later ones.
  const play = (count: number) => Array.from({ length: count }, () => enter().sit().look()).map((one) => one.ready());
  // An empty chair gives an empty list, which `flatMap` drops. It has to be `??`, since chair 0
  // counts as taken.
  const taken = () => tables[0].seats.flatMap((player) => player?.chair ?? []);
  return { world: rooms.world, roomOf: rooms.roomOf, tables, enter, play, taken };
}

/**
 * Goes from the guest's end of the line to the table's own view of the same person, matched by
 * account. It throws for somebody who has left, so take the viewer while they are still there.
 */
function viewerOf(table: GameTable, { id }: Guest) {
  const viewer = table.viewers.find(({ account }) => account.id === id);
  if (!viewer) throw new Error(`${id} is not at the table`);
  return viewer;
}

/**
 * Every balance the guest has been told of, their own or another's, oldest first. Reading does not
 * empty it: the fishing test below reads twice and finds its 900 again.
 */
const toldGold = (guest: Guest) => guest.all(2, 102, GR.CMD_GR_UserScore).map(({ UserScore }) => UserScore.lGold);
const sitDown = (guest: Guest, wChairID: number) =>
  guest.ask(GR.SUB_GR_USER_SIT_FROM_LOOK, new GR.CMD_GR_UserSitFromLook({ wTableID: 0, wChairID }));

describe('seating', () => {
  test('people and bots get the playing chairs only, whatever they ask for', () => {
    const start = vi.fn();
    const { enter, world, taken } = standIn(MAHJONG, { seating: { chairs: [0, 2] }, start }, true);
    const first = enter().sit(0, 1).look();
    world.clock.advance(10);
    // Chair 1 does not play, so the person who asked for it has chair 0, and a bot has come to
    // chair 2.
    expect(taken()).toEqual([0, 2]);
    // The last number is the chair asked for. Chair 3 does not play here either, so the guest gets
    // chair 2 and its bot goes. With people in both chairs, the next invitation is refused.
    const invite = (guest: Guest) => guest.join(`298.1.${first.id}.0.0.3`);
    const second = invite(enter()).look();
    expect(second.placeOf()).toEqual([0, 2, US_SIT]);
    expect(invite(enter()).refusal).toContain('没有空位');
    first.ready();
    second.ready();
    expect(start).toHaveBeenCalledOnce();
  });

  test.each([
    { bots: false, chairs: [0, 1] },
    { bots: true, chairs: [0, 1, 2, 3] },
  ])('a hand that needs two and is filled to four begins with $chairs', ({ bots, chairs }) => {
    const begun: number[][] = [];
    // `table` is read only when a hand begins, which is after the assignment. No hand is ended
    // here, so a second entry in `begun` would mean a false start.
    const table = standIn(STARING, { seating: { least: 2, fill: 4 }, start: () => begun.push(table.taken()) }, bots);
    table.play(2);
    table.world.clock.advance(60);
    expect(begun).toEqual([chairs]);
  });

  test('who asks for an empty chair in mid-hand watches it, and has it when the hand ends', () => {
    const { enter, play, tables } = standIn(STARING, { seating: { least: 2, mayWait: true }, start() {} });
    const players = play(2);
    const invited = enter().join(`107.1.${players[0].id}.0.0.4`).look();
    // Chair 4 is already promised to the invited guest, so this one waits behind chair 2, the
    // first that is free.
    const watcher = sitDown(enter().watch(players[0]).look(), 4);
    const quitter = sitDown(enter().watch(players[0]).look(), 5);
    expect([invited.placeOf(), watcher.placeOf()]).toEqual([4, 2].map((chair) => [0, chair, US_LOOKON]));
    expect(enter().sit().placeOf()).toEqual([1, 0, US_SIT]);

    for (const gone of [quitter, ...players]) gone.channel.close();
    // Clears what came on joining, so that the news checked below can only stem from the end of
    // the hand.
    forget(invited);
    tables[0].endHand();
    expect([invited.placeOf(), watcher.placeOf()]).toEqual([4, 2].map((chair) => [0, chair, US_SIT]));
    expect(tables[0].viewers).toHaveLength(2);
    expect(invited.news()).toContain('101/101');
  });

  test("a host's table is played only while a person watches, and takes nobody unasked", () => {
    const start = vi.fn();
    const { enter, world, roomOf, tables } = standIn(MAHJONG, { start }, true);
    const room = roomOf(MAHJONG);
    const host = room.bring(world.accounts.create(), { isHost: true });
    room.sitAnywhere(host, US_SIT);
    // An empty purse does not cost a host the seat: after two idle hours they are still at the
    // same table.
    host.account.gold = 0;
    world.clock.advance(3600);
    expect(start).not.toHaveBeenCalled();
    expect(enter().sit().placeOf()).toEqual([1, 0, US_SIT]);

    const watcher = enter().watch(host).look();
    world.clock.advance(10);
    expect(watcher.placeOf(host)).toEqual([0, 0, US_PLAY]);
    watcher.channel.close();
    tables[0].endHand();
    world.clock.advance(3600);
    expect({ starts: start.mock.calls.length, table: host.table }).toEqual({ starts: 1, table: tables[0] });
  });
});

describe('a game of hands', () => {
  test('pays in mid-hand as far as the purse goes, and counts the hand once, by all its stakes', () => {
    const { play, tables } = standIn(MAHJONG, { start() {} });
    const players = play(4);
    const [table] = tables;
    players[1].account.gold = 150;
    // Chair 1 owes 200 and has 150, so chair 0 gets 150 as well. Chairs left out of the stakes
    // come back as 0.
    expect(table.pay([200, -200])).toEqual([150, -150, 0, 0]);
    expect(toldGold(players[3])).toEqual([60_150, 0]);
    expect(players[0].account.experience).toBe(0);
    table.retire(0);
    // Chair 1 now gains 100, but lost more before, so its hand counts as lost. Chair 0 was counted
    // on retiring, and `settle` must not count it again.
    table.pay([0, 100, -100]);
    table.settle();
    const records = players.map(({ account: { wins, losses, draws, experience } }) => [
      wins,
      losses,
      draws,
      experience,
    ]);
    expect(records.join(' ')).toBe('1,0,0,1 0,1,0,1 0,1,0,1 0,0,1,1');
  });

  test('a retired player may leave or enter another room, yet finds the seat again after a cut', () => {
    const { enter, play, tables, taken } = standIn(MAHJONG, { start() {} });
    const [leaver, mover, cut, stayer] = play(4);
    for (const chair of [0, 1, 2]) tables[0].retire(chair);
    // Only the first of the two gets away. Chair 3 has not retired, so the hand still holds it.
    for (const player of [leaver, stayer]) player.ask(GR.SUB_GR_USER_LEFT_GAME_REQ);
    for (const player of [mover, cut]) player.channel.close();
    expect(enter(mover.account, 2).sit().placeOf()).toEqual([0, 0, US_SIT]);
    enter(cut.account);
    expect({ taken: taken(), place: stayer.placeOf(cut) }).toEqual({ taken: [2, 3], place: [0, 2, US_PLAY] });
    // Chair 0 is empty by now, yet nobody may sit down before the hand ends.
    expect(enter().sit(0, 0).refusal).toContain('没有空位');
  });

  test('takes the fixed deals of its own kind only', () => {
    const { play, tables, world } = standIn(MAHJONG, { start() {} });
    play(4);
    world.fixedDeals.push({ kind: STARING, first: 1, heaps: [[1]] }, { kind: MAHJONG, first: 3, heaps: [[2]] });
    // Chance has no say here: card 2 is taken out of the stock for the first heap, which leaves
    // card 1 for the second.
    expect(tables[0].deal([1, 2], [1, 1])).toEqual({ first: 3, heaps: [[2], [1]] });
    expect(world.fixedDeals).toMatchObject([{ kind: STARING }]);
  });
});

describe('a series', () => {
  // Gives a friend table in its first hand, with the owner on chair 0 and the other player on
  // chair 2.
  function begun(rule: string) {
    const endSeries = vi.fn();
    const rooms = standIn(MAHJONG, { seating: { chairs: [0, 2] }, start() {}, endSeries });
    const owner = rooms.enter({}, FRIENDS).open(rule).look().ready();
    const players = [owner, rooms.enter({}, FRIENDS).join(owner.tableInfo.pass).look().ready()];
    return { ...rooms, table: rooms.tables[0], players, endSeries };
  }

  test.each<[string, (series: ReturnType<typeof begun>) => unknown]>([
    ['played', ({ table, players }) => players.map((player) => player.ready()) && table.endHand()],
    ['dissolved', ({ players }) => players.map((one) => one.frame(GF.SUB_GF_REQ_DISS_TABLE))],
    ['deserted', ({ players, world }) => players.map((one) => one.channel.close()) && world.clock.advance(3600)],
  ])('tells the game that it was %s', (ending, end) => {
    const series = begun('{"js":2}');
    series.table.endHand();
    end(series);
    expect(series.endSeries.mock.calls).toMatchObject([[{ ending }]]);
  });

  test('holds a retired player, adds up what is paid, and may have an option of 0', () => {
    const { table, players, taken } = begun('{"que":0}');
    table.pay([8, 0, -8]);
    table.retire(0);
    players[0].ask(GR.SUB_GR_USER_LEFT_GAME_REQ);
    // Stakes in a series go to its totals and leave the gold alone.
    expect({ taken: taken(), totals: table.series?.totals, gold: players[0].account.gold }).toEqual({
      taken: [0, 2],
      totals: [8, 0, -8, 0],
      gold: 60_000,
    });
    // The rule's 0 comes through only where 0 is among the values passed in; otherwise the answer
    // is 2.
    expect([table.series?.option('que', 2, 2, 0), table.series?.option('que', 2, 2)]).toEqual([0, 2]);
  });

  test('can tell the recording alone', () => {
    const { table, players } = begun('');
    forget(players[0]);
    viewerOf(table, players[0]).record(77);
    expect(players[0].news()).toBe('');
    expect(table.world.roomUsers.get(players[0].id)?.tape?.at(-1)).toEqual([GF.MDM_GF_GAME, 77, undefined]);
  });
});

describe('a game that runs on', () => {
  test('hears who comes and goes, holds nobody, and stops with the last person', () => {
    const heard: string[] = [];
    const { enter, tables, world } = standIn(FISH, {
      join: ({ chair }) => heard.push(`+${chair}`),
      leave: (_, chair) => heard.push(`-${chair}`),
    });
    const [first, second, third] = [0, 1, 2].map(() => enter().sit().look().ready());
    const tick = vi.fn();
    tables[0].every(1, tick);
    // A watcher comes and goes without a trace in `heard`, since `join` and `leave` are for
    // players.
    enter().watch(first).channel.close();
    world.clock.advance(2.5);
    second.channel.close();
    viewerOf(tables[0], third).sendAway('请休息一下');
    expect({ notice: third.notice, place: third.placeOf() }).toEqual({
      notice: { closes: true, text: '请休息一下' },
      place: [NOWHERE, NOWHERE, US_FREE],
    });
    // The last person gets up in order to sit down again. That closes the table and ends its
    // timer, so ten more seconds add no tick to the two from before.
    first.sit(0);
    world.clock.advance(10);
    expect(heard.join(' ')).toBe('+0 +1 +2 -1 -2 -0 +0');
    expect(tick).toHaveBeenCalledTimes(2);
  });

  test('has bots who come, take turns to go, and give way to people', () => {
    const come: Viewer[] = [];
    const { enter, world, taken } = standIn(FISH, { join: (player) => come.push(player) }, true);
    const first = enter().sit().look();
    world.clock.advance(5);
    expect({ taken: taken(), come: come.length }).toEqual({ taken: [0, 1, 2, 3], come: 4 });
    expect(enter().sit().placeOf()).toEqual([0, 1, US_SIT]);
    expect(first.placeOf(come[1].account)).toEqual([NOWHERE, NOWHERE, US_NULL]);
    world.clock.advance(200);
    // Seven have joined: two people, the three bots that came first, and two more in place of bots
    // that left.
    expect({ taken: taken(), come: come.length }).toEqual({ taken: [0, 1, 2, 3], come: 7 });
  });

  test('books against the house at once, and tells of it as seldom as it likes, but always at the leaving', () => {
    const { enter, tables, world } = standIn(FISH, {});
    const guest = enter({ gold: 1000 }).sit().look();
    const player = viewerOf(tables[0], guest);
    const noticed = vi.spyOn(world.gate, 'noticeWealth');
    // The first score goes out at once, with 900. The other two fall within the same second and
    // wait.
    for (const gold of [-100, -100, -100]) {
      player.book({ gold });
      player.showScore(1);
    }
    // One more than the 700 that are left, so the whole booking fails and the 5 gifts are not
    // given either.
    expect({ booked: player.book({ gold: -701, gifts: 5 }), told: toldGold(guest) }).toEqual({
      booked: false,
      told: [900],
    });
    // Now the waiting score goes out, with 700. The next has to wait again, but leaving sends it
    // at once, with 750, and nothing follows in the five seconds after.
    world.clock.advance(1);
    player.book({ gold: 50, gifts: 3 });
    player.showScore(1);
    guest.ask(GR.SUB_GR_USER_LEFT_GAME_REQ);
    world.clock.advance(5);
    expect({ told: toldGold(guest), noticed: noticed.mock.calls.length }).toEqual({
      told: [900, 700, 750],
      noticed: 3,
    });
    expect(guest.account).toMatchObject({ gold: 750, gifts: 3, wins: 0, experience: 0 });
  });
});

describe('messages', () => {
  test("a watcher's requests get through, and their moves do not", () => {
    const [move, emotion] = [vi.fn(), vi.fn()];
    const { enter } = standIn(STARING, {
      moves: () => ({ 103: move }),
      requests: (viewer) => ({ [GF.MDM_GF_GAME]: { 110: () => emotion(viewer.isWatching) } }),
    });
    const player = enter().sit().look();
    for (const guest of [player, enter().watch(player).look()]) guest.game(103).game(110);
    expect({ moves: move.mock.calls.length, emotions: emotion.mock.calls }).toEqual({
      moves: 1,
      emotions: [[false], [true]],
    });
  });

  test('a frame request, even before the scene asks for the table, can spend an item and reach the whole room', () => {
    const ITEM = 11_001;
    const echo = () => {
      // `tables` is set further down, which is early enough, as this runs only on a request.
      for (const viewer of tables[0].present) viewer.send([GF.MDM_GF_FRAME, 329]);
    };
    const { enter, tables } = standIn(FISH, {
      requests: (viewer) => ({
        [GF.MDM_GF_FRAME]: { 312: () => viewer.spend(ITEM, 1, { currency: 'diamonds', amount: 1 }, echo) },
      }),
    });
    // One item and no diamonds: the first request uses up the item, and the second finds nothing
    // to pay with. Without `look`, the scene has not been asked for.
    const writer = enter({ diamonds: 0, items: { [ITEM]: { count: 1, until: 0 } } }).sit();
    const [afar, elsewhere] = [enter().sit(7, 0).look(), enter({}, 2).sit().look()];
    forget(writer, afar, elsewhere);
    // The echo comes before the message about the wallet or items, because `onPaid` runs first.
    // Reading the news also empties it, so the next check sees only what the refused request
    // brings.
    expect([writer.frame(312).news(), afar.news(), elsewhere.news()]).toEqual(['101/329 2/320', '101/329', '']);
    expect({ notice: writer.frame(312).notice.text, afar: afar.news() }).toEqual({
      notice: expect.stringContaining('钻石数量不足'),
      afar: '',
    });
  });
});
