/*
 * Drives the rooms from the client's side: guests log on, sit, play and leave, and the tests read
 * what the server sent to them. News is compared as pairs of main and sub command, so the order of
 * the messages is checked too. Waiting is done by advancing the world's clock. The last two tests
 * differ: one feeds bare numbers to `payable`, the other sends thousands of random requests and
 * then counts the gold.
 */
import { describe, expect, test } from 'vitest';
import {
  tagUserInfoHead,
  US_FREE,
  US_LOOKON,
  US_NULL,
  US_OFFLINE,
  US_PLAY,
  US_READY,
  US_SIT,
} from '../../src/base/messages/def/GlobalDef.ts';
import * as GF from '../../src/base/messages/frame/GlobalFrame.ts';
import * as GR from '../../src/base/messages/game/CMD_Game.ts';
import { gbkText } from '../../src/base/text/textCodings.ts';
import { dice } from '../../test/fixtures/dice.ts';
import { forget, type Guest, openRooms } from '../../test/fixtures/roomGuests.ts';
import { payable } from './settlement.ts';

const FRIENDS = 5;
/**
 * Stands for both table and chair in the status of a user without a seat.
 */
const NOWHERE = 0xffff;
/**
 * The welcome of a guest who is alone, in the order that `welcome` builds it. Each further user in
 * the company would add another 2/100.
 */
const WELCOME = '1/100 3/100 2/100 4/103 2/320 1/102';

/**
 * Holds the guest's own arrival too, which comes first in a welcome.
 */
const arrivals = (guest: Guest) => guest.all(2, 100, tagUserInfoHead);
const logonError = (guest: Guest) => guest.last(1, 101, GR.CMD_GR_LogonError);

/**
 * Three players fill a table, and the last `ready` starts the hand. Their news up to then is
 * dropped, so a test sees only what it causes itself.
 */
function tableInPlay() {
  const rooms = openRooms();
  const players = [0, 1, 2].map(() => rooms.enter().sit().look().ready());
  forget(...players);
  return { ...rooms, players };
}

describe('the logon', () => {
  test('is answered in the order that the client needs, and nothing else is heard before it', () => {
    const { enter } = openRooms();
    const first = enter();
    expect(first.news()).toBe(WELCOME);
    // Somebody in another room, who must be missing from the arrivals below.
    enter(2);
    const second = enter();
    expect(arrivals(second).map(({ dwUserID }) => dwUserID)).toEqual([second.id, first.id]);
    // The wrong digest closes the line, so the request for a seat that follows gets no answer:
    // 1/101 is all that comes.
    const impostor = enter(1, {}, { digest: '0'.repeat(32) }).sit();
    expect({ news: impostor.news(), isClosed: impostor.channel.closed }).toEqual({ news: '1/101', isClosed: true });
  });

  test('is refused by a full room, and by any other room while a hand runs', () => {
    const { enter, players } = tableInPlay();
    expect(gbkText(logonError(enter(7)).szErrorDescribe)).toContain('已满');
    // The hand in play holds this account to its own room, so another game refuses it.
    expect(logonError(enter(2, players[0].account, { kind: 298 })).lErrorCode).toBe(106_101);
    // The refusal falls on the new line only and leaves the running visit alone.
    expect(players[0].channel.closed).toBe(false);
  });

  test('ends an older visit of the same user, whose connection can then do nothing', () => {
    const { enter } = openRooms();
    const [old, neighbour] = [enter().sit().look(), enter().sit().look()];
    forget(old, neighbour);
    expect(enter(2, old.account).news()).toBe(WELCOME);
    expect(old.last(10, 100, GR.CMD_GR_Message).wMessageType).toBe(GR.SMT_CLOSE_ROOM);
    // Sent on the replaced line. Had it any effect, the neighbour would see a seat here and not a
    // user who is gone.
    old.sit();
    expect(neighbour.placeOf(old)).toEqual([NOWHERE, NOWHERE, US_NULL]);
  });
});

describe('where no hand holds the seats', () => {
  // Two guests share a table where no hand is running, and the first loses the line.
  const cutOff = (kind: number) => {
    const rooms = openRooms();
    const [gone, neighbour] = [0, 1].map(() => rooms.enter(1, { gold: 60_000 }, { kind }).sit().look());
    gone.channel.close();
    return { ...rooms, gone, neighbour };
  };

  test.each([311, 315])('a lost line keeps the seat for a minute at the table of game %i', (kind) => {
    const { enter, world, gone, neighbour } = cutOff(kind);
    // Two absences of 50 seconds make 100, more than the minute allowed, so the seat survives only
    // if each return starts the count afresh.
    for (let gap = 0; gap < 2; gap++) {
      world.clock.advance(50);
      expect(neighbour.placeOf(gone)).toEqual([0, 0, US_OFFLINE]);
      const back = enter(1, gone.account, { kind });
      expect(neighbour.placeOf(gone)).toEqual([0, 0, US_SIT]);
      // Cuts the line again, and after the second round the 61 seconds below are counted from
      // here.
      back.channel.close();
    }
    world.clock.advance(61);
    expect(neighbour.placeOf(gone)).toEqual([NOWHERE, NOWHERE, US_NULL]);
  });

  test('it bars nobody from another room, which ends it', () => {
    const { enter, gone, neighbour } = cutOff(311);
    // The default game is not 311, so this logon is to another room, and it has to give up the
    // seat that was being held.
    expect(enter(1, gone.account).sit().placeOf()).toEqual([0, 0, US_SIT]);
    expect(neighbour.placeOf(gone)).toEqual([NOWHERE, NOWHERE, US_NULL]);
  });
});

describe('seats', () => {
  test('people are seated together, hear of each other, and really change tables', () => {
    const { enter } = openRooms();
    const [first, second] = [enter().sit().look(), enter()];
    forget(first, second);
    expect(second.sit().placeOf()).toEqual([0, 1, US_SIT]);
    // The neighbour's arrival has to come before the user's own new place.
    expect(second.news()).toBe('2/100 2/101 4/102');
    expect(arrivals(first)).toMatchObject([{ dwUserID: second.id, wChairID: 1, UserScoreInfo: { lGold: 60_000 } }]);

    // Asking again for table 0 while sitting there leads to table 1, and the one left behind hears
    // of it.
    for (const witness of [second.sit(0), first]) expect(witness.placeOf(second)).toEqual([1, 0, US_SIT]);
    // Nobody sits at the new table, so this time no arrival comes first.
    expect(second.news()).toBe('2/101 4/102');
  });

  // Each row gives the room, the gold, the request and a part of the refusal. In the first, 999 is
  // one short of the 1000 that the text names.
  test.each<[string, number, number, (guest: Guest) => unknown, string]>([
    ['too little gold', 1, 999, (guest) => guest.sit(), '[1000]金币(100)'],
    ['a taken chair', 1, 5000, (guest) => guest.sit(0, 0), '有人'],
    ['a chair that there is not', 1, 5000, (guest) => guest.sit(0, 3), '没有这个座位'],
    ['a table that there is not', 1, 5000, (guest) => guest.sit(9000), '没有这个座位'],
    ['watching nobody', 1, 5000, (guest) => guest.watch({ id: 7 }), '不在牌桌'],
    ['a friend table in a gold room', 1, 5000, (guest) => guest.open(), '不能创建'],
    ['any seat in a friend room', FRIENDS, 5000, (guest) => guest.sit(), '好友房'],
    ['an unknown number', FRIENDS, 5000, (guest) => guest.join('450999'), '不存在'],
    ['a series for gold without it', FRIENDS, 5000, (guest) => guest.open('{"feetype":2,"df":5}'), '[20000]'],
  ])('refused: %s', (_, room, gold, request, text) => {
    const { enter } = openRooms();
    // Takes chair 0 of table 0, which the row of the taken chair needs.
    enter().sit();
    const guest = enter(room, { gold });
    request(guest);
    // An undefined place means that the guest was sent no status of their own at all, not even one
    // that repeats the old place.
    expect({ refusal: guest.refusal, place: guest.placeOf() }).toEqual({
      refusal: expect.stringContaining(text),
      place: undefined,
    });
  });

  test('a hand begins only when everybody is ready and has the scene up', () => {
    const { enter } = openRooms();
    const players = [0, 1, 2].map(() => enter(6).ask(GR.SUB_GR_USER_SIT_AND_READY));
    players[0].look();
    players[1].look();
    expect(players[0].placeOf()).toEqual([0, 0, US_READY]);
    // Everybody is ready, yet no message of main command 100 or 101 may come until the third
    // player has the scene up.
    expect(players[2].news()).not.toMatch(/10[01]\//);
    expect(players[2].look().news()).toMatch(/^101\/100 101\/101 .*4\/101 .*100\/102/);
  });

  test('a seat in a running hand is kept, cannot be swapped, and is found again', () => {
    const { enter, players } = tableInPlay();
    const [gone, other] = players;
    expect(other.sit(0).refusal).toContain('没有结束');
    // Neither request frees the chair during a hand; once the line is closed, the seat is still
    // there and marked offline.
    gone.ask(GR.SUB_GR_USER_LEFT_GAME_REQ).ask(GR.SUB_GR_USER_STANDUP_REQ).channel.close();
    expect(other.placeOf(gone)).toEqual([0, 0, US_OFFLINE]);

    const back = enter(1, gone.account);
    const seen = arrivals(back).map(({ dwUserID, cbUserStatus }) => [dwUserID, cbUserStatus]);
    // The one who returns hears of all three as playing, with themselves first, which is the order
    // of `players` because they are its first.
    expect(seen).toEqual(players.map(({ id }) => [id, US_PLAY]));
    expect(other.placeOf(gone)).toEqual([0, 0, US_PLAY]);
  });

  test('who is still away when the hand ends loses the seat, and may go anywhere', () => {
    const { enter, players, world } = tableInPlay();
    players[0].channel.close();
    // Long enough for the hand to run out without the missing player.
    world.clock.advance(900);
    expect(players[1].placeOf(players[0])).toEqual([NOWHERE, NOWHERE, US_FREE]);
    expect(enter(2, players[0].account).news()).toBe(WELCOME);
  });

  test('a watcher takes an empty chair, and is sent away when the players have left', () => {
    const { enter } = openRooms();
    const player = enter().sit().look();
    // Both watch from chair 0, the chair of the player they follow.
    const [sitter, stayer] = [enter().watch(player).look(), enter().watch(player).look()];
    expect(sitter.placeOf()).toEqual([0, 0, US_LOOKON]);
    // Makes a player of the first watcher, so the table still has one after the next line, and the
    // second watcher is sent away only when this one leaves too.
    sitter.ask(GR.SUB_GR_USER_SIT_FROM_LOOK, new GR.CMD_GR_UserSitFromLook({ wTableID: 0, wChairID: 2 }));
    expect(player.placeOf(sitter)).toEqual([0, 2, US_SIT]);
    player.channel.close();
    sitter.ask(GR.SUB_GR_USER_LEFT_GAME_REQ);
    expect(stayer.notice.closes).toBe(true);
  });

  test('an invitation seats a friend at the offered chair', () => {
    const { enter } = openRooms();
    const host = enter().sit(4, 0);
    // The fourth number of the invitation is the table and the last one the chair: 4 and 2 here.
    expect(enter().join(`106.1.${host.id}.4.0.2`).placeOf()).toEqual([4, 2, US_SIT]);
  });

  test('bots keep a lone player company, and give way to a person', () => {
    const { enter, world } = openRooms({ bots: true });
    const player = enter().sit().look();
    world.clock.advance(5);
    const bots = arrivals(player).slice(1);
    // Within five seconds both empty chairs hold bots that are ready.
    expect(bots.map(({ dwUserID }) => player.placeOf({ id: dwUserID }))).toEqual([1, 2].map((at) => [0, at, US_READY]));
    // A person gets chair 1 although a bot had it, and that bot leaves the room altogether.
    expect(enter().sit().placeOf()).toEqual([0, 1, US_SIT]);
    expect(player.placeOf({ id: bots[0].dwUserID })).toEqual([NOWHERE, NOWHERE, US_NULL]);
  });

  test('a player who has run out of gold is offered a top-up in place of the next hand', () => {
    const player = openRooms().enter().sit().look();
    // Set behind the server's back after the guest has sat down, so the check that counts is the
    // one at `ready`.
    player.account.gold = 10;
    expect(player.ready().notice).toEqual({ closes: true, text: expect.stringContaining('[1000]金币(100)') });
  });
});

describe('a friend table', () => {
  function friends(rule = '{"df":2,"js":8,"feetype":1}') {
    const rooms = openRooms();
    const owner = rooms.enter(FRIENDS).open(rule).look();
    const { pass } = owner.tableInfo;
    // One guest joins by the bare number and the other by a full invitation that ends with it, so
    // each use of this helper tries both ways in.
    const guests = [pass, `106.5.${owner.id}.0.0.2.${pass}`].map((text) => rooms.enter(FRIENDS).join(text).look());
    return { ...rooms, pass, players: [owner, ...guests] };
  }
  // The `userid` in the request is a false one on purpose: the answer that is passed on below has
  // to carry the id of whoever sent it.
  const answer = (guest: Guest, opcode: number) =>
    guest.frame(GF.SUB_GF_RESP_DISS_TABLE, new GF.CMD_GF_RespDissTable({ userid: 1, opcode }));
  const propose = (guest: Guest) => guest.frame(GF.SUB_GF_REQ_DISS_TABLE, new GF.CMD_GF_ReqDissTable(), 4);
  // Just the first three places belong to chairs of this game.
  const votes = (guest: Guest) => guest.last(101, 402, GF.CMD_GF_PlayerDismissState).state.slice(0, 3);

  test('has a number that leads back to it, and no more chairs than the game', () => {
    const { enter, players, pass } = friends();
    expect(pass).toMatch(/^450\d{3}$/);
    expect(players[2].tableInfo).toMatchObject({ pass, nJS: 8, dwTableOwner: players[0].id, nFeeType: 1 });
    expect(players[2].news()).toContain('2/100 2/100 4/103 2/101 4/102');
    // The helper has already filled all three chairs.
    expect(enter(FRIENDS).join(pass).refusal).toContain('没有空位');
  });

  // Text that cannot be read, and values that are out of range or of the wrong type, all lead to
  // four hands and fee type 1.
  test.each(['', '{', 'null', '{"js":1e9,"df":-3,"feetype":"2"}'])('takes the usual terms for the rule %j', (rule) => {
    expect(friends(rule).players[0].tableInfo).toMatchObject({ nJS: 4, nFeeType: 1 });
  });

  test('is held for an owner who has gone, but not for ever', () => {
    const { enter, world } = openRooms();
    const owner = enter(FRIENDS).open();
    owner.channel.close();
    // While the table is held, its owner cannot enter another room; an hour later the hold is
    // over.
    expect(logonError(enter(1, owner.account)).lErrorCode).toBe(106_105);
    world.clock.advance(3600);
    expect(enter(1, owner.account).news()).toBe(WELCOME);
  });

  test('outlives a vote that one refuses, and ends by one that nobody answers', () => {
    const { enter, players, pass, world } = friends();
    const [first, second, third] = players;
    propose(second);
    // The proposer's own vote stands as 2, and a refusal sent afterwards does not change it. A
    // chair that has not answered shows 1, and one that refuses shows 3.
    answer(second, 0);
    expect(votes(first)).toEqual([1, 2, 1]);
    answer(third, 0);
    expect(votes(first)).toEqual([1, 2, 3]);
    expect(first.last(101, 307, GF.CMD_GF_RespDissTable)).toMatchObject({ userid: third.id, opcode: 0 });
    forget(...players);
    // Well past the minute that a vote lasts: the refused one must have left no timer behind that
    // still ends the table.
    world.clock.advance(100);
    expect(first.news()).toBe('');

    propose(first);
    world.clock.advance(20);
    const back = enter(FRIENDS, third.account).look();
    // Twenty of the sixty seconds are gone, so the one who returns is told of 40.
    expect(back.last(101, 403, GF.CMD_GF_ReqDissTableInfo)).toMatchObject({ curWaitTime: 40, dissChairID: 0 });
    // Brings the total to 61 seconds. Two players never answered, and their silence lets the table
    // be dissolved.
    world.clock.advance(41);
    for (const player of [first, second, back]) expect(player.notice).toEqual({ closes: true, text: '房间已解散' });
    expect(enter(FRIENDS).join(pass).refusal).toContain('不存在');
  });

  test('dissolved in mid-hand plays no further, and its players alone get the replay', () => {
    const { callRecordServer, enter, players, pass, world } = friends();
    // Read while the series is alive, since the way to it leads through a seat that the players
    // are about to lose.
    const dwRoundKey = world.roomUsers.get(players[0].id)?.table?.series?.key;
    const request = (guest: Guest) => {
      const which = { nUserid: guest.id, nPass: Number(pass), nKind: 106, dwRoundKey };
      return callRecordServer(guest).send(9, 1, new GR.CMD_GR_ReqRecord(which));
    };
    const [, viewer] = players;
    for (const player of players) player.ready();
    viewer.frame(GF.SUB_GF_MANAGE_LIST, new GF.CMD_GF_ManageList({ type: 2, pageNum: 1 }));
    // No bill exists during the hand, so the record server answers with its error and shows no
    // cards.
    expect(request(viewer).news()).toBe('9/4');
    for (const player of players) propose(player);
    const live = viewer.news().split(' ');
    expect({ hasPlay: live.includes('100/123'), hasNotice: live.includes('101/300') }).toEqual({
      hasPlay: true,
      hasNotice: false,
    });
    // A hand that went on behind the closed table would be heard in this time.
    world.clock.advance(900);
    expect(viewer.news()).toBe('');

    const replay = request(viewer);
    const heads = replay.all(9, 2, GR.CMD_GR_RespRecord).map(({ data }) => data.Head);
    const numbers = heads.map(({ CommandInfo }) => `${CommandInfo.wMainCmdID}/${CommandInfo.wSubCmdID}`);
    // The tape opens with a welcome for the three at the table, without the pages of items that a
    // live one has.
    expect(numbers.join(' ')).toMatch(/^1\/100 3\/100 (2\/100 ){3}4\/103 1\/102 101\/100 .*(100\/127 ){3}.*100\/123$/);
    // The votes on dissolving stay out of the replay.
    expect(numbers.filter((number) => /^101\/[34]/.test(number))).toEqual([]);
    // These three messages are in the recording alone; the live player never got them.
    expect(live).not.toContain('100/127');
    expect(world.bills.all).toMatchObject([{ dissolver: players[0].id, played: 1 }]);
    // The first record is the logon's answer, whose body is a user id of four bytes; the size
    // leaves out the head.
    expect(heads[0].CmdInfo.wDataSize).toBe(4);
    expect(replay.all(9, 3, GR.CMD_GR_RecordBatch)).toMatchObject([
      { batchType: 1, count: heads.length },
      { batchType: 2 },
    ]);
    // The number and the key are right, but this guest did not play, so there is no tape for them.
    expect(request(enter()).news()).toBe('9/4');
  });
});

// Losers pay no more than their purse holds, and the winners share what comes in by their stakes.
// In the third row 100 is paid in place of 600 and split 200 to 400, which gives 34 and 66 in
// whole gold, so the sum stays nought. A winner's empty purse does not matter.
test.each([
  { stakes: [400, -200, -200], purses: [0, 900, 900], paid: [400, -200, -200] },
  { stakes: [400, -200, -200], purses: [0, 50, 0], paid: [50, -50, 0] },
  { stakes: [200, -600, 400], purses: [0, 100, 0], paid: [34, -100, 66] },
  { stakes: [0, 0], purses: [5, 5], paid: [0, 0] },
])('stakes of $stakes with purses of $purses pay $paid', ({ stakes, purses, paid }) => {
  expect(payable(stakes, purses)).toEqual(paid);
});

test('no run of senseless requests makes a server fail or gold appear', () => {
  const { enter, world } = openRooms();
  const { below, pick, noise } = dice(8);
  const accounts = [0, 1, 2, 3, 4].map(() => enter().account);
  // The sub commands that are tried under each main command.
  const subs: Record<number, number[]> = {
    2: [1, 3, 4, 5, 6, 7, 8, 9, 10],
    100: [1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11],
    101: [200, 303, 304, 305, 306, 307, 309, 310, 313, 335, 337],
  };
  const nonsense = () => noise(pick([0, 3, 32, 32, 32, 32, 1028]), [0, 0, 0, 1, 2, 65, 255]);
  const guests = accounts.map((account) => enter(1, account));
  const sensible: ((guest: Guest) => unknown)[] = [
    (guest) => guest.sit().look().ready(),
    (guest) => guest.look().ready(),
    (guest) => guest.watch(pick(accounts)).look(),
    (guest) =>
      guest
        .join(world.roomUsers.get(pick(accounts).id)?.table?.series?.number ?? '')
        .look()
        .ready(),
    () => world.clock.advance(20),
  ];
  // About half the steps are sensible requests, so that the senseless ones also meet seated
  // players and running hands.
  for (let step = 0; step < 8000; step++) {
    const at = below(guests.length);
    // A closed line is replaced by a new logon of the same account, and the gold is thus followed
    // through all visits.
    if (guests[at].channel.closed) guests[at] = enter(pick([1, 1, FRIENDS]), accounts[at]);
    const main = pick([2, 100, 101]);
    if (below(2) === 0) pick(sensible)(guests[at]);
    else guests[at].send(main, pick(subs[main]), nonsense());
    guests[at].news();
  }
  // Experience grows only if hands were played, and without them the check on the gold would prove
  // nothing.
  expect(accounts.reduce((hands, { experience }) => hands + experience, 0)).toBeGreaterThan(40);
  // The five accounts began with 60,000 each, so 300,000 must be left between them, whoever won.
  expect(accounts.reduce((sum, { gold }) => sum + gold, 0)).toBe(5 * 60_000);
});
