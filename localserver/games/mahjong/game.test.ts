/*
 * Plays hands with chosen tiles through the messages that guests send and receive, and checks
 * their order, the payments, the fan names, the clocks and the rules. dealt() seats the guests and
 * passes the dice; act() and report() then send moves, and small readers pick packets of one kind
 * out of a guest's log. news() empties that log, so what it returns next came after the last call.
 * Time moves by pass(), so whatever waits for a clock needs one first. Where neither table nor
 * clock matters, a test builds a Hand or calls winMask() directly.
 */
import { describe, expect, test } from 'vitest';
import { CMD_GF_AllowLook, SUB_GF_ALLOWLOOK } from '../../../src/base/messages/frame/GlobalFrame.ts';
import { SUB_GR_USER_LEFT_GAME_REQ } from '../../../src/base/messages/game/CMD_Game.ts';
import { gbkText } from '../../../src/base/text/textCodings.ts';
import { type FanMask, maskText } from '../../../src/mahjong/common/fanMask.ts';
import { GetFanName } from '../../../src/mahjong/common/fanTable.ts';
import * as D from '../../../src/mahjong/common/GameData.ts';
import * as M from '../../../src/mahjong/common/GameMessage.ts';
import { act, gamePackets, type Setting, seatGuests } from '../../../test/fixtures/mahjongGuests.ts';
import { forget, type Guest } from '../../../test/fixtures/roomGuests.ts';
import { DISCARD, Hand } from './hand.ts';
import { winMask } from './judge.ts';
import { balances, checks } from './ledger.ts';
import { GOLD_RULES, Lack } from './rules.ts';
import { STAGES, tilesOf } from './staged.ts';

/** Neither ready nor able to claim a bamboo or a five. */
const JUNK = { 1: '1133468d 224679c', 2: '2244679d 113368c', 3: '1679d 134477899c' };
/**
 * Seconds to pass after the start before the players' moves are taken.
 */
const DICE = 1.7;

const power = (guest: Guest) => guest.last(100, M.ASS_ACTION_POWER, M.CMD_S_ActionPower);
/**
 * A row holds the type of the payment, then what chairs 0 to 3 gain or lose by it.
 */
const payments = (guest: Guest) =>
  guest.all(100, M.ASS_WIN_LOSE, M.CMD_S_WinLose).map(({ type, llWinLose }) => [type, ...llWinLose]);
/**
 * Zeros are backs or empty places, so a hand that may not be seen reads as an empty list.
 */
const held = (guest: Guest) => guest.last(100, M.ASS_HAND_MAH, M.CMD_S_HandMah).bMah.filter(Boolean);
const refusal = (guest: Guest) => gbkText(guest.last(100, M.SUB_S_MESSAGE, M.CMD_S_Message).szMessage);
const report = (guest: Guest, bAction: number) => guest.game(M.ASS_BAO_JIAO, new M.CMD_C_BAOJIAO({ bAction }));
/**
 * Asks first and then reads the answer, which the game gives between the end of a hand and the
 * next deal.
 */
const account = (guest: Guest) =>
  guest.game(M.ASS_REQ_HULOG, new M.CMD_C_ReqHuLog()).last(100, M.ASS_RESP_HULOG, M.CMD_S_RespHuLog);
const trustees = (guest: Guest) => guest.last(100, M.ASS_TUOGUAN_STATE, M.CMD_S_TuoGuan).bTuoGuan;
const hasEnded = (guest: Guest) => gamePackets(guest).some(({ sub }) => sub === M.SUB_S_GAMEEND2);

/**
 * Reading clears the log: two calls in a row give the packets once and then an empty string.
 */
function news(guest: Guest) {
  const subs = gamePackets(guest).map(({ sub }) => sub);
  forget(guest);
  return subs.join(' ');
}

/**
 * The stage is a parameter of its own, but a setting that names one too would win, as it is spread
 * last.
 */
function dealt(stage: Setting['stage'], setting: Setting = {}) {
  const table = seatGuests({ stage, ...setting });
  table.pass(DICE);
  /** Lets the clocks play the hand out, and names the chairs' fans. */
  const playOut = () => {
    // The bound of 2000 seconds ends the loop if the hand hangs; reading the result then fails.
    for (let seconds = 0; seconds < 2000 && !hasEnded(table.players[0]); seconds++) table.pass(1);
    return table.players[0]
      .last(100, M.SUB_S_GAMEEND2, M.CMD_S_GameEnd2)
      .dwHuType.map((mask) => GetFanName(maskText(mask)));
  };
  return { ...table, playOut };
}

describe('the order of messages', () => {
  test('deal, discard, pung and the next draw', () => {
    const { players, pass } = seatGuests({
      stage: { banker: 1, hands: { ...JUNK, 0: '112245578899b 5c' }, wall: '5b 3b' },
    });
    const [own, banker] = players;
    // The raw numbers catch a changed order even where each packet is right by itself.
    expect(news(own)).toBe('79 80 56 58 50 6 1 56 79 80 47 41 42 82');
    pass(DICE);
    expect(news(own)).toBe('43 60 60 60 71 6');
    act(banker, DISCARD, '5b');
    expect(news(own)).toBe('51 60 6 50');
    act(own, D.AT_PENG);
    expect(news(own)).toBe('50 49 66 45 43 6 50 78');
    act(own, DISCARD, '5c');
    expect(news(own)).toBe('50 51 43 66 42 60 6');
    // The draw after a discard comes by the clock, not with the discard itself.
    pass(1.6);
    expect(news(own)).toBe('44');
  });

  test.each([
    [1, DISCARD, '1d', '还没有轮到'],
    [0, DISCARD, '9b', '没有这张牌'],
    [0, DISCARD, '4b', '跳舞玩家'],
    [0, D.AT_HU, '', '不能这样'],
    [0, D.AT_AKONG, '1b', '不能这样'],
    [0, D.AT_TING, '1c', '不能这样'],
  ])('chair %i is refused action %i with %s', (chair, action, tile, reason) => {
    // Chair 1 is given a 1d, so its refusal is about the turn and not about a tile it lacks.
    const { players } = dealt({ ...STAGES.dancer, hands: { ...STAGES.dancer.hands, 1: '1d 22446677889c 9d' } });
    // Chair 2 has to be dancing for the 4b to be refused on a dancer's account.
    report(players[2], M.BAOJIAO_DANCE);
    // Drops the deal and the dance from the logs, so that what follows is the answer to the
    // refused move alone.
    forget(...players);
    expect(refusal(act(players[chair], action, tile))).toContain(reason);
    // The refused chair hears of it and the others' logs stay empty. Chair 0, whose turn it is,
    // gets one packet more than chair 1.
    expect(players.map(news)).toEqual(players.map((_, at) => (at === chair ? `3 43 50${chair ? '' : ' 78'}` : '')));
  });
});

describe('payments', () => {
  test("a singer's self-drawn flush takes 8 from the undeclared and 32 from a dancer, as each account shows", () => {
    const hands = { 0: '1234567892399b', 1: JUNK[1], 2: '123456789c 2355d', 3: '22457799d 11488c' };
    // The turn goes 0, 3, 2, 1. Chair 0 begins with the 5c, the three 6b go to chairs 3, 2 and 1,
    // and the 4b comes back to chair 0, which waits for 1b or 4b.
    const { players, pass, playOut } = dealt({ banker: 0, hands, wall: '5c 666b 4b' });
    // Chair 2 is dealt ready, waiting for 1d or 4d, so its answer is due before the first discard.
    // It declines here and dances later.
    report(players[2], M.BAOJIAO_CANCEL);
    act(players[0], D.AT_TING, '5c');
    act(players[3], DISCARD, '6b');
    act(players[2], D.AT_MTING, '6b');
    act(players[1], DISCARD, '6b');
    // A singer who draws the winning tile is offered the win and may not discard.
    expect(power(players[0])).toMatchObject({ bCanPlay: 0, dwActionType: D.AT_HU });
    act(players[0], D.AT_HU);
    // Four fans make 8 units, and the dancer pays four times that: 8 + 32 + 8 = 48 units, at 100
    // each 4800.
    expect(payments(players[1])).toEqual([[M.ZIMO, 4800, -800, -3200, -800]]);
    pass(2);
    // The hand goes on after a win, with the chair next to the winner.
    expect(power(players[3]).bCanPlay).toBe(1);
    expect(playOut()[0]).toBe('自摸 清一色 唱歌');
    expect(account(players[0])).toMatchObject({ nWinLose: 4800, nHuFan: [4, 0, 0, 0], nAllFan: 48 });
    // The loser's account shows the winner's fans as a negative number. The 4 under chair 2 is the
    // dancer's factor, and the others count once.
    expect({ fan: account(players[2]).nHuFan[0], ready: account(players[2]).bTing[0] }).toEqual({
      fan: -4,
      ready: [0, 1, 4, 1],
    });
  });

  test('concealed kongs draw from the tail and are paid at once, as far as the purse goes', () => {
    // Chair 1 has just 1000 gold, which the three kongs and the win together exceed.
    const { players, playOut } = dealt(STAGES.threeKongs, { gold: [5000, 1000] });
    expect(power(players[0]).bKong).toEqual([...tilesOf('14d 7b'), 0]);
    for (const tile of ['1d', '4d', '7b']) act(players[0], D.AT_AKONG, tile);
    act(players[0], D.AT_HU);
    const kong = [M.XIAYU, 600, -200, -200, -200];
    // Three kongs at 200 leave chair 1 with 1000 - 600 = 400. It pays that instead of 800, and the
    // winner gets 400 + 800 + 800 = 2000.
    expect(payments(players[0])).toEqual([kong, kong, kong, [M.ZIMO, 2000, -400, -800, -800]]);
    expect(playOut()[0]).toBe('自摸 杠上花*3');
  });

  test('all wins on one tile stand, whoever answers first; a winner may go, and the first is the next banker', () => {
    const { players, pass, playOut } = dealt(STAGES.twoWinners);
    for (const chair of [0, 2]) report(players[chair], M.BAOJIAO_CANCEL);
    act(players[1], DISCARD, '5b');
    act(players[2], D.AT_HU);
    // Chair 2 has already answered, but nothing is paid while chair 0 can still take the same
    // tile.
    expect(payments(players[0])).toEqual([]);
    act(players[0], D.AT_HU);
    // Both wins come as one payment: the discarder loses 400 and each winner gets 200.
    expect(payments(players[0])).toEqual([[M.FANGPAO, 200, -400, 200, 0]]);
    expect(players[3].last(100, M.ASS_HU_STATE, M.CMD_S_HuState).bHu).toEqual([2, 0, 2, 0]);
    pass(2);
    expect(power(players[1]).bCanPlay).toBe(1);
    // A chair that has won may leave while the others play on; 0xffff is what its table reads as
    // afterwards.
    expect(players[2].ask(SUB_GR_USER_LEFT_GAME_REQ).placeOf()?.[0]).toBe(0xffff);
    playOut();
    expect(players[0].last(100, M.SUB_S_CLOCK, M.CMD_S_Clock)).toMatchObject({ nID: M.IDC_START, nSec: 30 });
    // The fourth seat has to be filled again, or the next hand could not start with four.
    players[2].sit().look();
    for (const player of players) player.ready();
    // Chair 0 deals next, although chair 2 was the first to answer.
    expect(players[0].last(100, M.ASS_BANKER, M.CMD_S_Banker).nBanker).toBe(0);
  });

  test.each([
    [Lack.always, [12, -3, -3, -6]],
    [Lack.never, [12, -4, -4, -4]],
  ])("at the wall's end the unready pay the best wait, and pigs pay all: lack %i", (lack, expected) => {
    // Chair 0 is ready with two suits, chairs 1 and 2 are unready with two, and chair 3 holds all
    // three. Under Lack.never the three unready chairs pay 4 each. Under Lack.always chair 3 is a
    // pig that also pays 1 to chairs 1 and 2: they lose 4 - 1 = 3, and it loses 4 + 1 + 1 = 6.
    const hands = ['123456789d 4699b', '1357d 224466889b', '1379d 112233578b', '11d 22446688c 157b'];
    const hand = new Hand({ ...GOLD_RULES, lack }, hands.map(tilesOf), [], 0);
    hand.seats[0].declared = D.SUNG;
    expect(balances(checks(hand))).toEqual(expected);
  });
});

describe('the fans of the moment', () => {
  const READY = '123456789d 2399b';
  const [FOUR] = tilesOf('4b');
  const named = (mask?: FanMask) => mask && GetFanName(maskText(mask));

  test.each([
    ['4b', '自摸 海底捞月', '海底炮'],
    ['45b', '自摸', '平胡'],
  ])('with the wall %s, its first tile wins as "%s" and its discard as "%s"', (wall, drawn, discarded) => {
    // The 5c in front of the wall becomes the banker's extra tile. It is taken out again below, so
    // that the next draw is the 4b under test.
    const hand = new Hand(GOLD_RULES, [READY, READY, JUNK[1], JUNK[2]].map(tilesOf), tilesOf(`5c ${wall}`), 0);
    hand.remove(0, ...tilesOf('5c'));
    hand.draw(0);
    // With the wall 4b the draw has emptied it, which gives both wins their extra fan. With 45b
    // one tile is left and the fans are plain.
    const open = { chair: 0, tile: FOUR, isForKong: false };
    expect([hand.winOf(0), hand.winOf(1, open)].map(named)).toEqual([drawn, discarded]);
  });

  test.each([
    ['4b', '杠上炮'],
    ['7b', '平胡'],
  ])('after a kong the banker discards %s, and the next four of bamboos is won as "%s"', (discard, name) => {
    const hands = { 0: '5555c 1478b 22468c', 1: READY, 2: JUNK[2], 3: JUNK[3] };
    // The banker starts with the 8b and takes the 6b from the tail for its kong, which leaves the
    // 4b for chair 3.
    const { players, playOut } = dealt({ banker: 0, hands, wall: '8b 4b', tail: '6b' });
    report(players[1], M.BAOJIAO_CANCEL);
    act(players[0], D.AT_AKONG, '5c');
    act(players[0], DISCARD, discard);
    // After the 7b, chair 3 draws the other 4b and throws it. That discard no longer follows the
    // kong directly, so the win is a plain one.
    if (discard !== '4b') act(players[3], DISCARD, '4b');
    act(players[1], D.AT_HU);
    expect(playOut()[1]).toBe(name);
  });

  test.each([
    ['1357d', '99b', '手把一'],
    ['1357d', '99d', '清一色手把一'],
    ['135d', '77799b', '大对子'],
  ])('the pungs %s beside %s are "%s"', (pungs, held, name) => {
    const melds = tilesOf(pungs).map(
      (tile) => new D.ComboMah({ enFlag: D.CMF_PUNG, nCount: 3, bMahs: [tile, tile, tile] }),
    );
    // No declaration and no status, so the fans come from the shape alone. Four pungs leave just a
    // pair in the hand, three leave five tiles.
    expect(named(winMask({ tiles: tilesOf(held), melds, declared: 0, status: 0 }, GOLD_RULES))).toBe(name);
  });
});

describe('passing a win', () => {
  test('leaves the discard due, and from then on getting ready must be declared', () => {
    const { players } = dealt(STAGES.heavenly);
    const [own] = players;
    act(own, D.AT_NONE);
    expect(power(own)).toMatchObject({ bCanPlay: 1, dwActionType: D.AT_TING | D.AT_MTING });
    expect(own.last(100, M.ASS_USER_STATUS, M.CMD_S_UserStatus).dwUserStatus).toEqual([D.ULS_MODA, 0, 0, 0]);
    // Throwing the 5b leaves the hand ready, so the plain discard is refused and the same tile
    // goes through with a dance.
    expect(refusal(act(own, DISCARD, '5b'))).toContain('必须');
    act(own, D.AT_MTING, '5b');
    expect(players[1].last(100, M.ASS_JIAO_MAH, M.CMD_S_JiaoMah)).toMatchObject({ nCount: 13, nTingCount: 2 });
  });

  test('of a robbed kong lets the kong be made and paid', () => {
    const { players, pass } = dealt(STAGES.robbedKong, { people: 1, bots: true });
    const [own] = players;
    while (!power(own).bCanPlay) pass(1);
    act(own, DISCARD, '1c');
    // The bots move by the clock, so the test waits until the chance to rob the kong is offered.
    while (!power(own).dwActionType) pass(1);
    act(own, D.AT_NONE);
    // Declining lets chair 3 complete its kong, and the other three pay it 100 each.
    expect(payments(own)).toEqual([[M.GUAFENG, -100, -100, -100, 300]]);
  });
});

test('the second clock that runs out starts trusteeship, which the player ends', () => {
  const { players, pass } = dealt({ banker: 0, hands: { ...JUNK, 0: '113579b 22468b 55c' }, wall: '1b 2b 3b 4b 6b' });
  const [own] = players;
  pass(M.CLOCK_PLAYING);
  // The first clock to run out costs a discard, from 14 tiles to 13, but does not yet start
  // trusteeship.
  expect({ held: held(own).length, trustees: trustees(own) }).toEqual({ held: 13, trustees: [0, 0, 0, 0] });
  // A player whose connection is gone is played for at once, without waiting for two clocks.
  players[3].channel.close();
  // Four more clocks are enough for the turn to pass chairs 3, 2 and 1 and run out on chair 0 a
  // second time.
  pass(4 * M.CLOCK_PLAYING);
  expect(trustees(own)).toEqual([1, 0, 0, 1]);
  // A message without its flag set asks to end trusteeship. It does so for the sender and leaves
  // chair 3 as it is.
  expect(trustees(own.game(M.ASS_TUOGUAN, new M.CMD_C_TuoGuan()))).toEqual([0, 0, 0, 1]);
});

test('a watcher sees backs until they may look, and is never offered anything', () => {
  const { players, enter } = dealt(STAGES.nineWaits);
  const watcher = enter().watch(players[0]).look();
  const allow = (look: number) =>
    players[0].frame(SUB_GF_ALLOWLOOK, new CMD_GF_AllowLook({ userid: watcher.id, look }));
  expect(held(watcher)).toEqual([]);
  allow(1);
  expect(held(watcher)).toEqual(held(players[0]));
  allow(0);
  // A watcher's move has no effect: the player can still dance in the next line.
  act(watcher, DISCARD, '1d');
  act(players[0], D.AT_MTING, '5b');
  // What the dance lays open is seen even without leave to look, and no more than that.
  expect(held(watcher)).toEqual(tilesOf('2345678d'));
  expect(news(watcher)).not.toMatch(/\b(50|78|77)\b/);
});

describe('staged hands, with bots', () => {
  /** The player answers each offer with the next of their moves, and is then played for. */
  test.each<[keyof typeof STAGES, (number | [number, string])[], string[]]>([
    ['heavenly', [], ['自摸 天和']],
    ['robbedKong', [[DISCARD, '1c']], ['卡五心 抢杠']],
    ['twoWinners', [M.BAOJIAO_REPORT], ['卡五心 天叫', '卡五心 天叫']],
    ['allMissions', [M.BAOJIAO_SING], ['自摸 清七对 天叫 唱歌 地和']],
    [
      'flowerPig',
      [
        [D.AT_AKONG, '1d'],
        [D.AT_AKONG, '9c'],
        [D.AT_AKONG, '3b'],
      ],
      ['查叫 查花猪 天叫'],
    ],
  ])('%s', (name, moves, fans) => {
    const { players, pass, playOut } = dealt(STAGES[name], { people: 1, bots: true });
    for (const move of moves) {
      // Waits for a turn or for an offer on another's tile, since a move sent earlier would be
      // refused.
      while (!power(players[0]).bCanPlay && !power(players[0]).dwActionType) pass(1);
      if (typeof move === 'number') report(players[0], move);
      else act(players[0], ...move);
    }
    // Bots may have fans of their own, so other names are left out. Two equal entries ask for two
    // chairs with that name.
    expect(playOut().filter((names) => fans.includes(names))).toEqual(fans);
  });

  test('LOCAL_DEALS deals them in turn, with their missions, whose tickets are booked', () => {
    const names = Object.values(STAGES).map(({ name }) => name);
    const named: string[] = [];
    const { players, pass } = seatGuests({ people: 1, bots: true, deals: true, log: (line) => named.push(line) });
    const [own] = players;
    // Readiness is sent each second because a hand may end at any of them. The 9000 seconds bound
    // the wait for the hand with missions.
    for (let seconds = 0; !named.at(-1)?.includes('missions') && seconds < 9000; seconds++) {
      pass(1);
      own.ready();
    }
    expect(named).toEqual(names.slice(0, names.indexOf(STAGES.allMissions.name) + 1).map((name) => `Dealt: ${name}`));
    // Noted before the song, so that the difference below is what this hand's win brings.
    const { gifts } = own.account;
    pass(DICE);
    report(own, M.BAOJIAO_SING);
    pass(20);
    expect(own.last(100, M.ASS_GET_GIFT, M.CMD_S_GetGift)).toMatchObject({ chair: 0, gift: 16 });
    expect(own.account.gifts).toBe(gifts + 16);
  });

  test('the hints of nine waits count the copies that the chair has not seen', () => {
    const { players } = dealt(STAGES.nineWaits);
    const { nJiao, bMah, sJiaoInfo2 } = players[0].last(100, M.ASS_JIAO_INFO2, M.CMD_S_JiaoInfo2);
    // Of four copies the chair holds three each of 1d and 9d, which leaves 1, and one each of 2d
    // to 8d, which leaves 3. Just the first nJiao places of bMah are filled.
    expect(sJiaoInfo2[bMah.slice(0, nJiao).indexOf(0x35)]).toMatchObject({
      tingmah: tilesOf('123456789d'),
      leftcnt: [1, 3, 3, 3, 3, 3, 3, 3, 1],
      fan: [5, 3, 3, 3, 3, 3, 3, 3, 5],
    });
  });
});

describe('the rule record', () => {
  // Differs from TWO_SUITS in 789c for 789d, so a difference in pay under one rule comes from the
  // suits. With que 1 and fd 64 that is 32 against 64.
  const THREE_SUITS = { banker: 0, hands: { 0: '123456d 789c 1399b' }, wall: '2b' };
  const TWO_SUITS = { banker: 0, hands: { 0: '123456789d 1399b' }, wall: '2b' };
  test.each([
    [{ que: 2 }, THREE_SUITS, undefined],
    [{ que: 7, fd: 'x' }, TWO_SUITS, 16],
    [{ que: 0, fd: 64 }, THREE_SUITS, 32],
    [{ que: 1, fd: 64 }, THREE_SUITS, 32],
    [{ que: 1, fd: 64 }, TWO_SUITS, 64],
    [{ bkd: 1, fd: 64 }, TWO_SUITS, 64],
    [{ bkd: 1, fd: 64, mj: 11 }, TWO_SUITS, 32],
  ])('under %j a win at the deal pays as it should', (rule, stage, multiple) => {
    const [own] = dealt(stage, { rule }).players;
    // A row starts with its type, so index 2 is chair 1, the loser. With no win there is no row,
    // and the && keeps undefined as it is.
    expect(payments(act(own, D.AT_HU))[0]?.[2]).toBe(multiple && -multiple);
  });

  test('the second style shows the tile that a kong draws, and refuses a song', () => {
    const [own, other] = dealt(STAGES.threeKongs, { rule: { mj: 11 } }).players;
    for (const tile of ['1d', '4d']) act(own, D.AT_AKONG, tile);
    expect(other.all(100, M.ASS_GANG_MAH, M.CMD_S_Gang_Mah).map(({ nGangMah }) => nGangMah)).toEqual(tilesOf('349b'));
    expect(refusal(act(own, D.AT_TING, '7b'))).toContain('不能唱歌');
  });

  test('the gold room for two deals two suits to chairs 0 and 2', () => {
    const [own] = dealt(undefined, { room: 6, people: 2 }).players;
    expect(own.last(100, M.ASS_PLAYTING_USER, M.CMD_S_PlayingUser).bPlaying).toEqual([1, 0, 1, 0]);
    // Two suits have 72 tiles; both players get 13 and the banker one more, which makes 27.
    expect(own.last(100, M.ASS_WALL_MAH, M.CMD_S_WallMah).nWall).toBe(72 - 27);
  });
});
