/*
 * Runs two-player hands through a room and checks the records that its guests receive. `dealt`
 * seats two players on a fixed deal and returns helpers that bid and play for them by sending
 * messages; the tests then read the order of the news, the last record of a kind, or the tape.
 * Where a check concerns one step, `forget` goes before it to leave out older news. What the table
 * does after a pause happens when the test advances the clock.
 */
import { expect, test } from 'vitest';
import type { RecordClass, WireRecord } from '../../../src/base/codec/index.ts';
import { CMD_GF_AllowLook } from '../../../src/base/messages/frame/GlobalFrame.ts';
import * as M from '../../../src/landlord2/logic/GameMessage110.ts';
import { cards, faces } from '../../../test/fixtures/cards.ts';
import { forget, type Guest, openRooms, read } from '../../../test/fixtures/roomGuests.ts';
import { PATIENCE_MS } from '../../../test/patience.ts';

/** The bottom cards hold a pair. */
const WHOLE = cards('5555 666777888 999 T  TTT JJJ QQQ KKK AAA wW  226');
/**
 * Chair 0 gets the first seventeen cards and chair 1 the next; the last slice finds just 226 left,
 * which are the bottom cards.
 */
const HEAPS = [0, 17, 34].map((from) => WHOLE.slice(from, from + 17));
const HANDS = Number(process.env.HANDS ?? 10);
const KIND = { kind: M.KIND_ID };

const heard = <R extends WireRecord>(guest: Guest, sub: number, Record: RecordClass<R>) => guest.last(100, sub, Record);
/**
 * The sub numbers of the game's messages in the order of the news, with 101/101 written as
 * `scene`; undefined when there are none.
 */
const gameNews = (guest: Guest) =>
  guest
    .news()
    .match(/(?<=\b100\/)\d+|101\/101/g)
    ?.join(' ')
    .replace('101/101', 'scene');
const call = (guest: Guest, yes: number) => guest.game(1, new M.CMD_C_JiaoLand({ bJiaoLand: yes }));
const rob = (guest: Guest, yes: number) => guest.game(2, new M.CMD_C_QiangLand({ bQiangLand: yes }));

/**
 * With a rule, the first player opens a table and the second joins it by its pass; without one,
 * both simply sit down.
 */
function dealt(rule = '') {
  const rooms = openRooms();
  const { enter, world } = rooms;
  world.fixedDeals.push({ ...KIND, first: 0, heaps: HEAPS });
  const players = [0, 1].map(() => enter(rule ? 5 : 1, { gold: 500_000 }, KIND));
  if (rule) players[1].join(players[0].open(rule).tableInfo.pass);
  for (const player of players) (rule ? player : player.sit()).look();
  forget(...players);
  for (const player of players) player.ready();
  // What the chairs hold once the bids are settled: `settle` makes chair 0 the landlord, so the
  // bottom cards are counted with its heap.
  const held = [[...HEAPS[0], ...HEAPS[2]], [...HEAPS[1]]];
  return {
    ...rooms,
    players,
    /** Chair 0 calls, and is the landlord after an even number of robs. */
    settle(robs: 0 | 2 | 4) {
      call(players[0], 1);
      // Chair 1 answers the call, then the chairs alternate, and the bid after the last rob is a
      // refusal. With two robs, chair 1 robs, chair 0 robs and chair 1 declines, which leaves
      // chair 0 the landlord. An odd number would make it chair 1, against `held`.
      for (let n = 0; n <= robs; n++) rob(players[(n + 1) % 2], +(n < robs));
      world.clock.advance(1);
    },
    /** Turn by turn from the landlord; "-" passes. */
    play(turns: string) {
      for (const [n, turn] of turns.split(' ').entries()) {
        const hand = held[n % 2];
        if (turn === '-') players[n % 2].game(6);
        else {
          // A card leaves `held` as soon as it is found, so 5555 takes four different cards and no
          // later turn can use them again. A turn may name only faces that the chair still holds.
          const bCardData = [...turn].flatMap((face) => hand.splice(faces(hand).indexOf(face), 1));
          players[n % 2].game(5, new M.CMD_C_OutCard({ bCardData, bCardCount: bCardData.length }));
        }
      }
    },
  };
}

test('the messages come in the order that the table relies on', () => {
  const { players, world, settle, play } = dealt();
  const [me] = players;
  expect(gameNews(me)).toBe('132 105 114 102 121 113 115');
  // A restore puts the marked card (105) and the stakes (112) before the scene, in the order in
  // which `showState` tells them.
  expect(gameNews(me.look())).toBe('105 112 scene 113 121 114 118 115');
  settle(0);
  expect(gameNews(me)).toBe('103 112 115 104 112 112 107 114 129 115');
  // The bomb of fives doubles the stakes, hence the 112 amid its news. After the pass chair 0
  // leads again, but 6 and 7 make no play together, so the answer is 126, the sender's own hand.
  play('5555 - 67');
  expect(gameNews(me)).toBe('108 114 112 115 109 115 126');
  forget(me);
  // Nobody acts any more, so the clock alone has to carry the hand to its end. The last play may
  // or may not change the stakes, which is why the 112 is optional.
  world.clock.advance(600);
  expect(gameNews(me)).toMatch(/108 114 (112 )?120 110$/);
  // The hand is gone by now, so the restore lacks the marked card, the stakes and the counts.
  expect(gameNews(me.look())).toBe('scene 113 121 118');
});

// The four details are multiplied and then capped: 3 * 2 * 2 * 2 pays 24, while 5 * 2 * 2 * 2
// makes 40 and is cut to 32. The farmer wins with as many cards left as there were robs, hence the
// 2 and the 4 in the first two rows.
test.each([
  // Two robs, a pair at the bottom, a bomb, and the landlord has led only once.
  { robs: 2, turns: 'T A - TTTJJJQQQKKK - wW', left: [19, 2], detail: [3, 2, 2, 2], gain: -24 },
  { robs: 4, turns: 'T A 2 - 2 - 6 K - TTTJJJQQQ - AA', left: [16, 4], detail: [5, 2, 1, 1], gain: -10 },
  { robs: 0, turns: '5555 - 666777888999 - 22 - T - 6', left: [0, 17], detail: [1, 2, 2, 2], gain: 8 },
  { robs: 4, turns: '5555 - 666777888999 - 22 - T - 6', left: [0, 17], detail: [5, 2, 2, 2], gain: 32 },
] as const)('$robs robs and "$turns" pay $gain under a cap of 32', ({ robs, turns, left, detail, gain }) => {
  const { players, world, settle, play } = dealt('{"fd":32}');
  settle(robs);
  play(turns);
  world.clock.advance(2);
  const end = heard(players[1], 110, M.CMD_S_GameEnd);
  const { qiangBank, backCard, bomb, spring } = heard(players[1], 120, M.CMD_S_DetailGameMul).detailGameMul;
  expect({ left: end.bCardCount, detail: [qiangBank, backCard, bomb, spring], gains: end.lGameScore }).toEqual({
    left,
    detail,
    gains: [gain, -gain],
  });
  expect(heard(players[1], 112, M.CMD_S_GameMulInfo)).toMatchObject({
    dwMultiple: Math.abs(gain),
    bBenefitCardCount: robs,
  });
});

test('bids out of turn or step are dropped; after three new deals the server calls for the first caller', () => {
  const { players, world } = dealt();
  forget(...players);
  // Chair 0 has the first call, so this one is out of turn, and the rob after it comes while the
  // step is still `call`.
  call(players[1], 1);
  rob(players[0], 1);
  expect(gameNews(players[0])).toBeUndefined();
  // Both chairs decline in three deals running. Two seconds outlast the pause before a new deal,
  // whose `wCurrentUser` is the first to decline in the next round. The third new deal reaches
  // `MOST_REDEALS`, so there a call is reported that no player made.
  for (let first = 0, deal = 0; deal < 3; deal++) {
    for (const chair of [first, 1 - first]) call(players[chair], 0);
    forget(players[0]);
    world.clock.advance(2);
    const { bReStart, wCurrentUser } = heard(players[0], 102, M.CMD_S_SendCard);
    first = wCurrentUser;
    expect(bReStart).toBe(1);
    const calls = players[0]
      .all(100, 103, M.CMD_S_JiaoLand)
      .map(({ bJiaoLand, bActionUser }) => [bJiaoLand, bActionUser]);
    expect(calls).toEqual(deal < 2 ? [] : [[1, first]]);
  }
});

test('the recording alone has both hands after the deal, the bottom cards and each play, and the unused nine', () => {
  const { players, world, settle, play } = dealt('{"js":4}');
  settle(0);
  play('T A');
  const tape = world.roomUsers.get(players[1].id)?.tape ?? [];
  const bodies = tape.map(([, , body]) => body);
  const counts = bodies.flatMap((body) => (body instanceof M.struct_ming_cards ? [body._byte_hand_count] : []));
  // Read in pairs, chair 0 first: 17 and 17 after the deal, 20 and 17 with the bottom cards taken,
  // 19 and 17 after the T, 19 and 16 after the A.
  expect(counts).toEqual([17, 17, 20, 17, 19, 17, 19, 16]);
  expect(bodies.filter((body) => body instanceof M.CMD_S_FeiCards)).toHaveLength(1);
});

/** Every place for cards in a hand, as against those that are played or turned up. */
const rowsOf = (guest: Guest) => [
  ...guest.all(100, 102, M.CMD_S_SendCard).flatMap((m) => m.bCardData),
  ...guest.all(100, 104, M.CMD_S_QiangLand).map((m) => m.bHandCardData),
  ...guest.all(100, 105, M.CMD_S_FirstActionData).map((m) => [m.bRandCard]),
  ...guest.all(100, 114, M.CMD_S_HandCardCount).flatMap((m) => m.bHandCard),
  ...guest.all(100, 122, M.CMD_S_LookOnData).map((m) => m.bCardData),
  ...guest.all(100, 103, M.CMD_S_JiaoLand).map((m) => m.bHandCardData),
  ...guest.all(100, 126, M.CMD_S_RefreshHandData).map((m) => m.bCardData),
  ...guest.packets
    .filter(({ main, sub, size }) => main === 101 && sub === 101 && size > 4)
    .flatMap((packet) =>
      packet.size === 46 ? read(M.CMD_S_StatusScore, packet).bCardData : [read(M.CMD_S_StatusPlay, packet).bCardData],
    ),
];
/**
 * Zeros are dropped, because they mark empty places and not cards.
 */
const seenBy = (guest: Guest) => new Set(rowsOf(guest).flat().filter(Boolean));

test('no packet holds a card that its receiver may not see', () => {
  const { players, enter, settle } = dealt('{"js":4}');
  const watcher = enter(5, {}, KIND).watch(players[0]).look();
  settle(2);
  for (const guest of [...players, watcher]) guest.look();
  const landlords = new Set([...HEAPS[0], ...HEAPS[2]]);
  // The landlord has seen its heap and the bottom cards, the farmer its own heap, and the watcher
  // nothing until chair 0 gives leave.
  expect([...players, watcher].map(seenBy)).toEqual([landlords, new Set(HEAPS[1]), new Set()]);
  expect([...players, watcher].map(gameNews).join(' ')).not.toMatch(/128|131/);
  players[0].frame(304, new CMD_GF_AllowLook({ userid: watcher.id, look: 1 }));
  expect(seenBy(watcher)).toEqual(landlords);
});

test(`nor does one in ${HANDS} seeded hands, with a restore at every step`, {
  timeout: PATIENCE_MS + HANDS * 2000,
}, () => {
  const { enter, world } = openRooms();
  const players = [0, 1].map(() => enter(1, { gold: 50_000_000 }, KIND).sit().look());
  const watcher = enter(1, {}, KIND).watch(players[0]).look();
  const all = [...players, watcher];
  for (let hand = 0; hand < HANDS; hand++) {
    forget(...all);
    for (const player of players) player.ready();
    const first = heard(watcher, 102, M.CMD_S_SendCard).wCurrentUser;
    call(players[first], 1);
    // `hand % 5` is the number of robs, so five hands in a row go from none to four. The last bid
    // of the loop is a refusal.
    for (let n = 0; n <= hand % 5; n++) {
      for (const guest of all) guest.look();
      rob(players[(first + n + 1) % 2], +(n < hand % 5));
    }
    // With both hands given over to the server, advancing the clock is enough to finish the play.
    for (const player of players) player.game(M.SUB_C_TUOGUAN, new M.CMD_C_TuoGuan({ bTuoGuan: 1 }));
    while (!watcher.all(100, 110, M.CMD_S_GameEnd).length) {
      for (const guest of all) guest.look();
      world.clock.advance(2);
    }
    // What a chair has held is what it has played and what it has left.
    const { bCardData, bCardCount } = heard(watcher, 110, M.CMD_S_GameEnd);
    const plays = watcher.all(100, 108, M.CMD_S_OutCard);
    // The end record lists what chair 0 has left, then chair 1, then the unused cards, so these
    // splices must run in the order of the chairs.
    const held = bCardCount.map((left, chair) => [
      ...bCardData.splice(0, left),
      ...plays.flatMap((play) => (play.wOutCardUser === chair ? play.bCardData.slice(0, play.bCardCount) : [])),
    ]);
    // Equality asks for more than secrecy: a player must also have been shown every card of its
    // own. The watcher was given no leave here, so its set is empty.
    expect(all.map(seenBy)).toEqual([...held, []].map((own) => new Set(own)));
    expect(all.map(gameNews).join(' ')).not.toMatch(/128|131/);
  }
});
