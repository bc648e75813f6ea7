/*
 * Runs whole hands of the three-player game through real connections and compares what each guest
 * hears with the order, cards and payments expected. A fixed deal is queued first, three guests
 * sit down and get ready, bids and plays go out as client messages, and a hand-driven clock lets
 * the server's delays and time limits pass. The bids must be settled before cards are laid. The
 * helpers share the list of players, whose entries are replaced when a player reconnects. The last
 * test leaves the table to the bots and checks a hundred hands by their statistics.
 */
import { describe, expect, test } from 'vitest';
import type { RecordClass, WireRecord } from '../../../src/base/codec/index.ts';
import { US_SIT } from '../../../src/base/messages/def/GlobalDef.ts';
import { CMD_GF_AllowLook, CMD_GF_Option } from '../../../src/base/messages/frame/GlobalFrame.ts';
import { CMD_GR_UserScore } from '../../../src/base/messages/game/CMD_Game.ts';
import { CMD_GP_TranGameGold } from '../../../src/base/messages/plaza/CMD_Plaza.ts';
import { DECK } from '../../../src/landlord/logic/cards.ts';
import * as M from '../../../src/landlord3/logic/GameMessage106.ts';
import { cards, faces } from '../../../test/fixtures/cards.ts';
import { forget, Guest, openRooms, read } from '../../../test/fixtures/roomGuests.ts';
import { auxServer } from '../../auxServer.ts';
import { allServices } from '../../services/index.ts';
import { CHAIRS, nextOf, rules } from './hand.ts';

/** Chair 0 can go out in three plays, a bomb among them; chair 2 holds the rocket. */
const WHOLE = cards('3333 444555666777 8  88 999 TTT JJJ QQQ KK 2  4567 9TJQ KK AAAA 2 wW  822');
/**
 * The cuts fall at 17, 34 and 51 of 54 cards, so the last slice holds just the three bottom cards
 * 8, 2 and 2.
 */
const HEAPS = [0, 17, 34, 51].map((from) => WHOLE.slice(from, from + 17));

const heard = <R extends WireRecord>(guest: Guest, sub: number, Record: RecordClass<R>) => guest.last(100, sub, Record);
/**
 * Zeros stand for card backs and padding, so a hand that the guest may not see yet comes out as an
 * empty list.
 */
const handOf = (guest: Guest) => heard(guest, 126, M.CMD_S_RefreshHandData).bCardData.filter(Boolean);
/**
 * Keeps the sub-numbers of the game's own messages (main number 100) in the order heard. Reading
 * the news uses it up: the next call tells only what has come since.
 */
const gameNews = (guest: Guest) =>
  guest
    .news()
    .match(/(?<=\b100\/)\d+/g)
    ?.join(' ') ?? '';

/**
 * Each entry gives the client's message number and its record. For "look", yes is action 2, the
 * blind grab, and no is action 1, a look at the cards.
 */
const BIDS = {
  look: (yes: boolean) => [1, new M.CMD_C_KanPai_MenZhua({ bAction: yes ? 2 : 1 })] as const,
  grab: (yes: boolean) => [2, new M.CMD_C_ZhuaLand({ bZhuaLand: +yes })] as const,
  redouble: (yes: boolean) => [3, new M.CMD_C_La({ bLa: +yes })] as const,
  double: (yes: boolean) => [4, new M.CMD_C_Dao({ bDao: +yes })] as const,
};
const bid = (guest: Guest, kind: keyof typeof BIDS, yes: boolean) => guest.game(BIDS[kind](yes)[0], BIDS[kind](yes)[1]);
/**
 * The count can be given apart from the cards, so that a test can claim more cards than it sends.
 * An undefined count falls back to the true length.
 */
const lay = (guest: Guest, bCardData: number[], bCardCount = bCardData.length) =>
  guest.game(5, new M.CMD_C_OutCard({ bCardData, bCardCount }));
const pass = (guest: Guest) => guest.game(6);
const trust = (guest: Guest, on: boolean) => guest.game(9, new M.CMD_C_TuoGuan({ bTuoGuan: +on }));

/**
 * Seats three players in front of the fixed deal. Without a rule they sit down in room 1; with
 * one, the first player opens a table in room 5 and the others join by its pass. The deal is
 * queued before anyone is ready, because the last "ready" starts the hand.
 */
function dealt({ first = 0, gold = [] as number[], rule = '' } = {}) {
  const rooms = openRooms();
  const { enter, world } = rooms;
  world.fixedDeals.push({ kind: M.KIND_ID, first, heaps: HEAPS });
  const room = rule ? 5 : 1;
  const players = CHAIRS.map((chair) => enter(room, { gold: gold[chair] ?? 60_000 }));
  for (const player of players) {
    if (!rule) player.sit();
    else if (player === players[0]) player.open(rule);
    else player.join(players[0].tableInfo.pass);
  }
  for (const player of players) player.look().ready();
  // The test's own copy of the hands. It gives the bottom cards to the first bidder at once, so
  // `play` fits only hands in which that chair becomes the landlord.
  const held = HEAPS.map((heap, chair) => (chair === first ? [...heap, ...HEAPS[3]] : [...heap]));

  return {
    ...rooms,
    players,
    /** The first bidder grabs; whoever holds the rocket has to double. */
    settle({ blind = false, redouble = false } = {}) {
      // After a blind grab the hand already asks for doubles, so the "grab" on the next line is
      // refused without effect and both ways can share this sequence.
      bid(players[first], 'look', blind);
      bid(players[first], 'grab', true);
      for (const chair of [nextOf(first), nextOf(nextOf(first))]) bid(players[chair], 'double', chair === 2);
      bid(players[first], 'redouble', redouble);
      // A settled hand does not start at once; this second brings it to the first play.
      world.clock.advance(1);
    },
    /** Plays by turns from a chair on; "-" is a pass. */
    play(from: number, ...moves: string[]) {
      moves.forEach((move, at) => {
        const chair = (from + at) % 3;
        // Removes the card from the copy as it is taken, so a sign written twice, as in "88",
        // yields two different cards.
        const take = (sign: string) => held[chair].splice(faces(held[chair]).indexOf(sign), 1);
        if (move === '-') pass(players[chair]);
        else lay(players[chair], [...move].flatMap(take));
      });
    },
    /** A new connection of the player, with nothing heard but the restore. */
    comeBack(chair: number) {
      // The new connection replaces the old one in the shared list, so later bids and plays of
      // this chair go through it.
      players[chair] = enter(room, players[chair].account);
      forget(players[chair]);
      return players[chair].look();
    },
  };
}

/**
 * The landlord's 20 cards go out in two plays: the bomb, then four triples with 8, 8, 2 and 2 as
 * wings. No farmer lays a card, which makes it a spring.
 */
const SPRING = ['3333', '-', '-', '4445556667778822'];

describe('a hand', () => {
  test('is told in the order that the table relies on', () => {
    const { players, play, world } = dealt();
    const [landlord, farmer] = players;
    // The deal tells the count alone; the faces stay zero until the player has looked.
    expect(heard(landlord, 102, M.CMD_S_SendCard)).toMatchObject({ bCardCount: 17, bCardData: Array(18).fill(0) });
    expect(gameNews(landlord)).toMatch(/102 121 114 115$/);
    expect(gameNews(bid(landlord, 'look', false))).toBe('103 126 115');
    expect(gameNews(farmer)).toMatch(/115 103 115$/);
    bid(landlord, 'grab', true);
    expect(heard(landlord, 104, M.CMD_S_ZhuaLand).bHandCardCount).toBe(20);
    expect({ hand: faces(handOf(farmer)), news: gameNews(farmer) }).toEqual({
      hand: '2KKQQQJJJTTT99988',
      news: '104 126 114 112 112 112 115',
    });
    bid(farmer, 'double', false);
    bid(players[2], 'double', true);
    // Chair 2 doubled, so the landlord, chair 0, is asked to redouble. Had both farmers declined,
    // the bids would be settled without this step.
    expect(heard(farmer, 105, M.CMD_S_Dao)).toMatchObject({ bIsNextActionLa: 1, bCurrentUser: 0 });
    forget(farmer);
    bid(landlord, 'redouble', false);
    world.clock.advance(1);
    play(0, ...SPRING);
    expect(heard(farmer, 108, M.CMD_S_OutCard).wCurrentUser).toBe(0xffff);
    world.clock.advance(1.2);
    // The 112s come in threes, one for each chair's multiple. They follow the bomb and also the
    // last play, where the spring doubles once more.
    expect(gameNews(farmer)).toBe('106 107 114 128 115 108 114 112 112 112 115 109 115 109 115 108 114 112 112 112');
    world.clock.advance(1);
    expect(farmer.placeOf()).toEqual([0, 1, US_SIT]);
    // The leftover hands lie end to end without gaps. The landlord has none, so chair 1 fills
    // places 0 to 16 and chair 2 starts at 17: places 15 to 18 hold the last two cards of one and
    // the first two of the other.
    expect(faces(heard(farmer, 110, M.CMD_S_GameEnd).bCardData.slice(15, 19))).toBe('88Ww');
    expect(farmer.news()).toBe('100/120 2/102 2/102 2/102 100/110 4/101 2/101 2/101 2/101');
  });

  test('that all decline goes blind to the first bidder, and the rocket may not decline', () => {
    const { players, comeBack, world } = dealt({ first: 2 });
    bid(players[2], 'look', false);
    // Chair 2 holds the rocket and must grab. The other two hear the report with the flag at 0,
    // since a 1 would betray the hand.
    expect(players.map((each) => heard(each, 103, M.CMD_S_KanPai_MenZhua).bIsMustZhuaLand)).toEqual([0, 0, 1]);
    expect(heard(comeBack(2), 125, M.CMD_S_ZhuaDaoStatus).bIsMustZhuaLand).toBe(1);
    forget(...players);
    expect(bid(players[2], 'grab', false).news()).toBe('');
    world.clock.advance(900);

    // A chair with the rocket or four 2s cannot decline, so this deal leaves no chair with either.
    // The bidding then runs 1, 2, 0 and comes back to chair 1.
    world.fixedDeals.push({ kind: M.KIND_ID, first: 1, heaps: [cards('w2'), [0x42, 0x12]] });
    for (const player of players) player.ready();
    for (const chair of [1, 2, 0]) bid(bid(players[chair], 'look', false), 'grab', false);
    expect(heard(players[1], 104, M.CMD_S_ZhuaLand)).toMatchObject({ noPlayerCatchLand: 1, bCurrentUser: 1 });
    forget(...players);
    // Once three have declined, a mere look is refused without a message; the blind grab is the
    // one answer taken, and it brings the hand to 17 + 3 = 20 cards.
    expect(bid(players[1], 'look', false).news()).toBe('');
    expect(heard(bid(players[1], 'look', true), 103, M.CMD_S_KanPai_MenZhua).bHandCardCount).toBe(20);
  });

  // After the landlord's 8 it is chair 1's turn. The first two cases lay the same card: chair 2
  // holds it but is not on turn, chair 1 is on turn but does not hold it.
  test.each<[string, number, number[], number?]>([
    ['out of turn', 2, [0x42]],
    ["another's card", 1, [0x42]],
    ['one card twice', 1, [0x0d, 0x0d]],
    ['no play', 1, [0x0d, 0x0c]],
    ['too low', 1, [0x18]],
    ['nothing', 1, []],
    ['a count beyond the cards', 1, [0x0d], 255],
  ])('a refused play (%s) only puts the hand back', (_, chair, laid, count) => {
    const { players, settle, play } = dealt();
    settle();
    play(0, '8');
    forget(...players);
    expect(handOf(lay(players[chair], laid, count))).toHaveLength(17);
    // The refusal is heard by the sender alone, as a fresh copy of the hand with which the client
    // can undo the play.
    expect(players.map(gameNews)).toEqual(CHAIRS.map((each) => (each === chair ? '126' : '')));
  });

  test('takes no bid out of turn or step, no pass from the leader, and shows no cards for a refusal', () => {
    const { players, settle } = dealt();
    forget(...players);
    bid(players[1], 'look', true);
    bid(players[0], 'grab', true);
    expect(players.map(gameNews)).toEqual(['', '', '']);
    // A play before the look is answered too, but the cards in the answer stay hidden. Otherwise a
    // false move would be a way to peek and still grab blind.
    expect(handOf(lay(players[0], [0x03]))).toEqual([]);
    settle();
    forget(...players);
    pass(players[0]);
    expect(players.map(gameNews)).toEqual(['126', '', '']);
  });

  test('goes on when clocks run out; the second one starts a trusteeship that the player can end', () => {
    const { players, world } = dealt();
    const [first] = players;
    world.clock.advance(14);
    expect(first.all(100, 103, M.CMD_S_KanPai_MenZhua)).toEqual([]);
    // The look has 15 seconds, so nothing has happened after 14. After 31 both the look and the
    // grab have run out: the first showed the cards, the second declined and handed the turn to
    // chair 1.
    world.clock.advance(17);
    expect(heard(first, 104, M.CMD_S_ZhuaLand).bZhuaLand).toBe(0);
    expect(heard(first, 118, M.CMD_S_TuoGuan).bTuoGuan).toEqual([1, 0, 0]);
    expect(heard(trust(first, false), 118, M.CMD_S_TuoGuan)).toMatchObject({ bTuoGuan: [0, 0, 0], currentUser: 1 });
    world.clock.advance(900);
    forget(first);
    // The hand has ended within the 900 seconds, and without a running hand a request for
    // trusteeship leaves the flags at 0.
    expect(heard(trust(first, true), 118, M.CMD_S_TuoGuan).bTuoGuan).toEqual([0, 0, 0]);
  });
});

describe('the score', () => {
  // Chair 0 lays one 8 and never plays again while chair 2 goes out, which is the farmers' spring.
  const LOST = '8 2 w - - 9TJQKA - - 4 - - 5 - - 6AAA - - 7 - - K - - 2 - - W'.split(' ');

  // The base is 100 and chair 2 has doubled. Bomb and spring make 2 × 2 = 4 for chair 1 and 8 for
  // chair 2, so they pay 400 and 800. Blind and redoubled multiplies both by 4. With short purses
  // chair 2 owes 1600 but pays its 1000, and the landlord gets 800 + 1000.
  test.each([
    { what: 'a spring with a bomb', moves: SPRING, paid: [1200, -400, -800] },
    { what: 'blind and redoubled', moves: SPRING, blind: true, redouble: true, paid: [4800, -1600, -3200] },
    { what: 'a spring of the farmers', moves: LOST, paid: [-600, 200, 400] },
    { what: 'no spring', moves: '8 9 - 2 - - 3333 - - 444555666777 - - 8 - - 2'.split(' '), paid: [600, -200, -400] },
    { what: 'a short purse', moves: SPRING, blind: true, gold: [1000, 1000, 1000], paid: [1800, -800, -1000] },
  ])('$what: $paid', ({ moves, paid, gold, ...bids }) => {
    const { players, settle, play, world } = dealt({ gold });
    const before = players.map(({ account }) => account.gold);
    settle(bids);
    play(0, ...moves);
    world.clock.advance(2);
    expect(heard(players[0], 110, M.CMD_S_GameEnd).lGameScore).toEqual(paid);
    expect(players.map(({ account }, chair) => account.gold - before[chair])).toEqual(paid);

    const { zhuaOrMenZhua, dao, la, bomb, spring } = heard(players[0], 120, M.CMD_S_DetailGameMul).detailGameMul[0];
    const multiples = players[0].all(100, 112, M.CMD_S_GameMulInfo).filter(({ MulChair }) => MulChair === 0);
    // The landlord's first three figures are a sum, not factors: for the spring with a bomb (2 + 1
    // + 0) × 2 × 2 = 12, which is 4 + 8. The short purse limits the gold paid but not this
    // multiple.
    expect((zhuaOrMenZhua + dao + la) * bomb * spring).toBe(multiples.at(-1)?.dwMultiple);
  });

  // At a gold table the purse is the stake, so a deposit during the hand must fail even after the
  // player's connection has closed. A series plays for points, so there the whole 60,000 may be
  // put away.
  test.each([
    { what: 'a gold table', rule: '', saved: 0 },
    { what: 'a series for points', rule: '{"df":5}', saved: 60_000 },
  ])('cannot be escaped through the safe box: $what', ({ rule, saved }) => {
    const { players, world, settle, play } = dealt({ rule });
    const { account } = players[1];
    const aux = new Guest(account, world, auxServer(allServices(world).aux));
    const deposit = () => {
      const user = { dwUserID: account.id, szPassWord1: account.digest };
      aux.send(4, 132, new CMD_GP_TranGameGold({ ...user, wKindID: 1, lGold: account.gold }));
    };
    account.safeBox = 0;
    settle();
    players[1].channel.close();
    deposit();
    expect(account.safeBox).toBe(saved);
    play(0, '3333');
    world.clock.advance(900);
    // With the hand over, the same deposit goes through, and the purse is empty at both kinds of
    // table.
    deposit();
    expect(account.gold).toBe(0);
  });

  test('of a series is capped, kept in points, and billed after the last hand', () => {
    const { players, settle, play, world } = dealt({ rule: '{"df":5,"fd":16,"js":2}' });
    settle({ blind: true, redouble: true });
    play(0, ...SPRING);
    world.clock.advance(2);
    const [owner] = players;
    // Blind, redoubled, bomb and spring give chair 1 a multiple of 16 and chair 2 one of 32, which
    // the cap cuts to 16. At 5 points each farmer loses 80, and the landlord gets the sum, 160.
    expect(owner.all(2, 102, CMD_GR_UserScore).map(({ UserScore }) => UserScore.lScore)).toEqual([160, -80, -80]);
    expect(gameNews(owner)).not.toContain('123');

    for (const player of players) player.ready();
    world.clock.advance(900);
    const second = heard(owner, 110, M.CMD_S_GameEnd).lGameScore;
    const totals = heard(owner, 123, M.CMD_S_GameEnd2).nWinLoseScore;
    // The bill adds up both hands of the series. Afterwards "ready" starts nothing more, and the
    // gold has not moved.
    expect(totals).toEqual([160 + second[0], second[1] - 80, second[2] - 80]);
    forget(owner);
    for (const player of players) player.ready();
    expect({ news: owner.news(), gold: owner.account.gold }).toEqual({ news: '', gold: 60_000 });
  });
});

describe('the restore', () => {
  const statusOf = (guest: Guest) => guest.last(101, 100, CMD_GF_Option).bGameStatus;
  // The scenes of bidding, play and a free table share one message number, so the record to read
  // it with must fit the status sent before it.
  const bidding = (guest: Guest) => guest.last(101, 101, M.CMD_S_StatusScore);
  const playing = (guest: Guest) => guest.last(101, 101, M.CMD_S_StatusPlay);
  const shown = ({ bCardData }: { bCardData: number[] }) => bCardData.filter(Boolean).length;

  test("gives every step of the bidding, with the viewer's cards only once these were seen", () => {
    const { players, comeBack, world } = dealt();
    // Each row holds a move, the step's number, the chair on turn, the faces shown to chair 0 and
    // the multiples. In the last row the bids are settled: the step still goes by 106, but no
    // chair is on turn (0xffff).
    const steps: [() => unknown, number, number, number, number[]][] = [
      [() => world.clock.advance(4), 103, 0, 0, [0, 0, 0]],
      [() => bid(players[0], 'look', false), 104, 0, 17, [0, 0, 0]],
      [() => bid(players[0], 'grab', true), 105, 1, 20, [2, 1, 1]],
      [() => [bid(players[1], 'double', true), bid(players[2], 'double', true)], 106, 0, 20, [4, 2, 2]],
      [() => bid(players[0], 'redouble', true), 106, 0xffff, 20, [8, 4, 4]],
    ];
    for (const [move, wGameStatus, wCurrentUser, seen, dwGameMultiple] of steps) {
      move();
      const back = comeBack(0);
      expect(bidding(back)).toMatchObject({ wGameStatus, wCurrentUser, dwGameMultiple, bCardCount: seen || 17 });
      expect({ status: statusOf(back), seen: shown(bidding(back)) }).toEqual({ status: 100, seen });
      // Four of the 15 seconds went by before the return, and the restored clock tells what is
      // left, not the full time.
      if (wGameStatus === 103) expect(heard(back, 115, M.CMD_S_Clock)).toMatchObject({ nChair: 0, nSec: 11 });
    }
  });

  test('gives the trick in play, a new trick, the last play, and the free table', () => {
    const { settle, play, comeBack, world } = dealt();
    settle();
    play(0, '3333', '-');
    const scene = playing(comeBack(2));
    expect(scene).toMatchObject({ wLandUser: 0, wLastOutUser: 0, wCurrentUser: 2, bIsPassCard: [0, 1, 0] });
    // The bomb doubles everything: chair 1 stands at 1 × 2, chair 2 at 2 × 2, and the landlord at
    // their sum, 6.
    expect(scene).toMatchObject({ bCardCount: [16, 17, 17], bBackCard: HEAPS[3], dwGameMultiple: [6, 2, 4] });
    expect({ turned: faces(scene.bTurnCardData.filter(Boolean)), shown: shown(scene) }).toEqual({
      turned: '3333',
      shown: 17,
    });
    play(2, '-');
    expect(playing(comeBack(0))).toMatchObject({ wCurrentUser: 0, bTurnCardCount: 0, bIsPassCard: [0, 0, 0] });
    play(0, SPRING[3]);
    const back = comeBack(1);
    // After the last card the table still shows the play scene without a chair on turn; the free
    // table comes only once the clock has moved on.
    expect({ status: statusOf(back), turn: playing(back).wCurrentUser }).toEqual({ status: 101, turn: 0xffff });
    world.clock.advance(2);
    expect({ status: statusOf(back.look()), base: back.last(101, 101, M.CMD_S_StatusFree).lBaseScore }).toEqual({
      status: 0,
      base: 100,
    });
  });

  test("shows a watcher backs, until the watched player allows more, and takes no move of a watcher's", () => {
    const { players, enter, settle, play } = dealt();
    const watcher = enter().watch(players[0]).look();
    const allow = (by: Guest, look: number) => by.frame(304, new CMD_GF_AllowLook({ userid: watcher.id, look }));
    const watched = () => heard(watcher, 122, M.CMD_S_LookOnData);
    expect(watched()).toMatchObject({ bCardCount: 17, bAllow: 0 });
    // A blind grab would skip the message 104 that is read below, so its arrival also shows that
    // the watcher's bid was not taken.
    bid(watcher, 'look', true);
    settle();
    // Neither another player nor the watcher can give leave to look; it has to come from the
    // watched player.
    allow(players[1], 1);
    allow(watcher, 1);
    expect(heard(watcher, 104, M.CMD_S_ZhuaLand).bHandCardData).toEqual(Array(20).fill(0));
    expect({ own: shown(playing(watcher.look())), watched: shown(watched()), backs: watched().bCardCount }).toEqual({
      own: 0,
      watched: 0,
      backs: 20,
    });
    allow(players[0], 1);
    play(0, '3333');
    expect({ faces: shown(watched()), allowed: watched().bAllow }).toEqual({ faces: 16, allowed: 1 });
    allow(players[0], 0);
    expect(shown(watched())).toBe(0);
    expect(gameNews(watcher)).not.toContain('126');
  });
});

test('in a hundred hands the bots play every kind of play, spare their partner, and favour no side', () => {
  const { enter, world } = openRooms({ bots: true });
  const player = enter(1, { gold: 1e6 }).sit().look();
  const types = new Set<number>();
  let landlordWins = 0;
  let gained = 0;

  for (let round = 0; round < 100; round++) {
    forget(player);
    player.ready();
    // The bots take their time to get ready, so the clock moves on until the cards are out.
    while (!player.all(100, 102, M.CMD_S_SendCard).length) world.clock.advance(1);
    trust(player, true);
    world.clock.advance(300);

    const landlord = heard(player, 107, M.CMD_S_GameStart).wLandUser;
    const counts: number[] = CHAIRS.map((chair) => (chair === landlord ? 20 : 17));
    const end = heard(player, 110, M.CMD_S_GameEnd);
    const winner = heard(player, 108, M.CMD_S_OutCard).wOutCardUser;
    const seen = end.bCardData.filter(Boolean);
    // The chair whose play has to be beaten, or undefined when the next play opens a trick.
    let toBeat: number | undefined;
    for (const packet of player.packets.filter(({ main }) => main === 100)) {
      if (packet.sub === 109 && read(M.CMD_S_PassCard, packet).bNewTurn) toBeat = undefined;
      if (packet.sub !== 108) continue;
      const { wOutCardUser: chair, bCardData, bCardCount } = read(M.CMD_S_OutCard, packet);
      const laid = bCardData.slice(0, bCardCount);
      seen.push(...laid);
      types.add(rules.playOf(laid)?.type ?? 0);
      counts[chair] -= bCardCount;
      const beatsPartner = toBeat !== undefined && toBeat !== landlord && chair !== landlord;
      const covers = nextOf(chair) === landlord && bCardCount <= 2;
      // A farmer may beat the other farmer in three cases: with one or two cards from the seat
      // just before the landlord, as the farmer who goes out in the end, or when the landlord is
      // down to a single card.
      if (beatsPartner) expect(covers || chair === winner || counts[landlord] === 1).toBe(true);
      toBeat = chair;
    }
    // Cards laid and cards left over must make up the deck exactly, so none was lost, doubled or
    // invented.
    expect(seen.toSorted()).toEqual(DECK.toSorted());
    expect(end.lGameScore[0] + end.lGameScore[1] + end.lGameScore[2]).toBe(0);
    landlordWins += +(counts[landlord] === 0);
    gained += end.lGameScore[0];
  }
  expect([...types].sort((a, b) => a - b)).toEqual([1, 2, 3, 4, 5, 6, 8, 9, 11, 12, 13]);
  expect(landlordWins).toBeGreaterThan(33);
  expect(landlordWins).toBeLessThan(67);
  expect(player.account.gold).toBe(1e6 + gained);
});
